#pragma once

#include "screens/main/MainWindowServices.h"
#include "screens/main/list/GalleryMainScroll.h"
#include "ui/banners/ClientBannersController.h"
#include "ui/windows/layout/SafeAreaFitter.h"

namespace vellicor::screens {

// Stacks the banners above a list that is exactly as tall as the visible area, so that the banners can scroll away.
// How far they have done so outlasts every new layout.
class MainWindowLayoutController : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<MainWindowLayoutController, Component>();
        fields("galleryMainScroll", &MainWindowLayoutController::_galleryMainScroll);
        fields("bannersContainer", &MainWindowLayoutController::_bannersContainer);
        fields("carousel", &MainWindowLayoutController::_carousel);
        fields("safeArea", &MainWindowLayoutController::_safeArea);
    }

    Event<> Updated;

    ITodaysGoalsMainScreenWidget* TodaysGoalsWidget() const;  // may return null
    Event<>& Resized() const { return _galleryMainScroll->Resized; }

    void Show();
    void Hide();
    void UpdateLayout();
    // Returns how much of the list is in sight above this bar.
    float ListHeightAbove(const Rectangle& bar) const;

private:
    void FitBanners();
    void UpdateGalleryScrollLayout();
    void CachePosition() { _galleryScrollPosYCached = _galleryMainScroll->OuterContent().AnchoredPosition().y; }

    Ref<GalleryMainScroll> _galleryMainScroll;
    Ref<Rectangle> _bannersContainer;
    Ref<ui::banners::ClientBannersController> _carousel;
    Ref<ui::SafeAreaContent> _safeArea;
    float _galleryScrollPosYCached = 0;
};

}  // namespace vellicor::screens
