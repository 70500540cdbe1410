#include "ui/banners/FocusStateController.h"

#include <algorithm>

namespace vellicor::ui::banners {

void FocusStateController::Initialize(const std::vector<BannerHolderPointer>& banners) {
    if (_banners) return;
    _banners = &banners;
    if (ScrollRect) ScrollRect->Scrolled.Add(this, &FocusStateController::OnScrolled);
}

void FocusStateController::Dispose() {
    _banners = nullptr;
    if (ScrollRect) ScrollRect->Scrolled.RemoveAll(this);
}

// This runs in every frame of a scroll, so it copies no list. A view that is told may change the list, though: the walk
// then starts over, which is cheap, since only a change is told.
void FocusStateController::UpdateFocusStates() {
    for (size_t i = 0; _banners && ScrollRect && i < _banners->size();) {
        BannerHolderPointer holder = (*_banners)[i++];
        IBannerView* view = holder->BannerView();
        if (!view) continue;
        bool isFocus = IsInFocus(*holder->SelfRt());
        if (isFocus == view->IsFocus()) continue;
        view->SetFocus(isFocus);
        NearFocus(holder.get());
        if (_banners && (i > _banners->size() || (*_banners)[i - 1] != holder)) i = 0;
    }
}

bool FocusStateController::IsInFocus(const Rectangle& banner) const {
    const Rectangle& viewport = *ScrollRect->Viewport();
    auto inViewport = [&](float x) { return viewport.GetNode()->ToLocal(banner.GetNode()->ToWorld({x, 0})).x; };
    float a = inViewport(banner.Local().x), b = inViewport(banner.Local().MaxX());
    float left = std::min(a, b), right = std::max(a, b);
    float overlap = std::min(right, viewport.Local().MaxX()) - std::max(left, viewport.Local().x);
    return std::max(overlap, 0.0f) >= (right - left) * BannerPercentToFocus;
}

}  // namespace vellicor::ui::banners
