/*
 * Measures the banners and sizes the outer scroll area around them and the list. Show listens for
 * scrolling and for changes of the goals widget, UpdateLayout recomputes everything from the
 * current sizes, and the cached scroll offset carries the position from one layout to the next.
 */
#include "screens/main/MainWindowLayoutController.h"

#include <algorithm>

#include "ui/banners/LayoutApiMarkup.h"

namespace vellicor::screens {

ITodaysGoalsMainScreenWidget* MainWindowLayoutController::TodaysGoalsWidget() const {
    return _bannersContainer->GetInChildren<ITodaysGoalsMainScreenWidget>(true);
}

void MainWindowLayoutController::Show() {
    // Drops the handlers of an earlier Show, so that a second one doesn't add them twice.
    Hide();
    _galleryMainScroll->OuterMoved.Add(this, &MainWindowLayoutController::CachePosition);
    if (auto* goals = TodaysGoalsWidget()) {
        goals->OnWidgetStateChanged.Add(this, &MainWindowLayoutController::UpdateLayout);
        goals->OnWidgetUpdateHeight.Add(this, &MainWindowLayoutController::UpdateLayout);
    }
}

void MainWindowLayoutController::Hide() {
    _galleryMainScroll->OuterMoved.RemoveAll(this);
    if (auto* goals = TodaysGoalsWidget()) {
        goals->OnWidgetStateChanged.RemoveAll(this);
        goals->OnWidgetUpdateHeight.RemoveAll(this);
    }
}

void MainWindowLayoutController::UpdateLayout() {
    _safeArea->ApplyForce();
    // The order matters: this sets the carousel's height alone, the goals widget then enlarges it
    // by its own, and the scroll layout reads the sum.
    FitBanners();
    if (auto* goals = TodaysGoalsWidget()) goals->UpdateLayout();
    UpdateGalleryScrollLayout();
    Updated();
}

float MainWindowLayoutController::ListHeightAbove(const Rectangle& bar) const {
    const Rectangle& list = *_galleryMainScroll->Viewport();
    // Both edges are compared in the list's own coordinates: a list top at 0 and a bar top at -700
    // give 700.
    return list.Local().MaxY() - list.GetNode()->ToLocal({0, bar.WorldBounds().MaxY()}).y;
}

void MainWindowLayoutController::FitBanners() {
    constexpr float ShadowRoom = 12;
    const float height = _carousel->ScrollController->Markup()->BannerSize().y + ShadowRoom;
    _carousel->GetRectangle()->SetHeight(height);
    _bannersContainer->SetHeight(height);
}

void MainWindowLayoutController::UpdateGalleryScrollLayout() {
    const float banners = _bannersContainer->Size().y, visible = _galleryMainScroll->GetRectangle()->Size().y;
    Rectangle &content = _galleryMainScroll->OuterContent(), &list = *_galleryMainScroll->Viewport();
    content.SetSizeDelta({0, banners - 1 + visible});
    const float x = content.AnchoredPosition().x;
    // Shorter banners leave less to scroll, so the offset is capped: 300 cached with a range of
    // 180 gives 180.
    content.SetAnchoredPosition({x, std::min(_galleryScrollPosYCached, _galleryMainScroll->OuterRange())});
    list.SetAnchoredPosition({x, -banners});
    list.SetSizeDelta({0, visible});
}

}  // namespace vellicor::screens
