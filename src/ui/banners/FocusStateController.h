#pragma once

#include <vector>

#include "engine/ui/ScrollView.h"
#include "ui/banners/IBannerHolder.h"

namespace vellicor::ui::banners {

// Tells each view whether most of it lies inside the viewport, whenever the carousel has moved.
class FocusStateController : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<FocusStateController, Component>();
        fields("scrollRect", &FocusStateController::ScrollRect);
        fields("bannerPercentToFocus", &FocusStateController::BannerPercentToFocus);
    }

    Ref<ScrollView> ScrollRect;
    float BannerPercentToFocus = 0;   // the share of its width, 0 to 1
    Event<IBannerHolder*> NearFocus;  // its view has just gained or lost the focus

    // The list is the carousel's own and must last until Dispose.
    void Initialize(const std::vector<BannerHolderPointer>& banners);
    void UpdateFocusStates();
    void Dispose();

private:
    void OnScrolled(Vec2) { UpdateFocusStates(); }
    bool IsInFocus(const Rectangle& banner) const;

    const std::vector<BannerHolderPointer>* _banners = nullptr;
};

}  // namespace vellicor::ui::banners
