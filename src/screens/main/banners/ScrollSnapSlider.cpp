/*
 * Moves a two-banner strip from page to page and tells the banners which of them are in view.
 * Drags, resizes and changes in the number of active banners all lead to MoveToSlideIndex, which
 * stores the current page and then slides or jumps to it. The pages live in application-wide
 * state, while the drag and animation state belongs to each slider. When a slide completes,
 * CheckBannersFocus notifies the listeners.
 */
#include "screens/main/banners/ScrollSnapSlider.h"

#include <algorithm>
#include <cmath>

#include "engine/Application.h"

namespace vellicor::screens {

namespace {

struct SliderPages {
    int CurrentSlideIndex = -1;
    int UserSlideIndex = -1;  // where the last swipe led
    bool IsFirstMoveComplete = false;
};

SliderPages& SharedPages() {
    return App().Shared<SliderPages>();
}

}  // namespace

int ScrollSnapSlider::GetActiveBannersCount() const {
    auto isActive = [](const Ref<LayoutElement>& banner) { return banner && banner->GetNode()->Active(); };
    return static_cast<int>(std::ranges::count_if(_banners, isActive));
}

void ScrollSnapSlider::UpdateSize(float bannerWidth) {
    _bannerWidth = bannerWidth;
    for (const Ref<LayoutElement>& banner : _banners) {
        if (!banner) continue;
        banner->SetMinWidth(bannerWidth);
        banner->SetPreferredWidth(bannerWidth);
    }
    // The exchange yields false on the first call, which animates the move, and true afterwards,
    // which forces a jump. An unset page of -1 becomes 0.
    MoveToSlideIndex(std::max(SharedPages().UserSlideIndex, 0), std::exchange(SharedPages().IsFirstMoveComplete, true));
}

void ScrollSnapSlider::MoveToSlideIndex(int targetSlideIndex, bool isForce) {
    constexpr float HalfGap = 4, SnapSeconds = 0.33f;
    const int count = GetActiveBannersCount();
    // Wraps a target past the end, so 5 among 4 banners gives page 1. The check for zero avoids
    // dividing by it.
    const int page = count > 0 ? targetSlideIndex % count : targetSlideIndex;
    SharedPages().CurrentSlideIndex = page;
    if (page >= count - 1) return;  // no page begins with the last banner

    // A page is half the strip plus half the gap: a strip of 700 gives 354, so page 2 stands at x
    // = -708.
    const float step = std::floor(std::floor(_topBanners->Size().x) / 2) + HalfGap;
    const float x = -step * static_cast<float>(std::max(page, 0));
    StopAnimation();
    _scrollRect->StopMovement();
    if (isForce) return Content().SetAnchoredPosition({x, Content().AnchoredPosition().y});
    _bannerScrollAnimation = Tween::AnchoredTo(&Content(), {x, 0}, SnapSeconds)
                                 ->SetEase(Ease::OutQuad)
                                 ->SetUnscaled()
                                 ->SetLink(this)
                                 ->OnComplete(this, &ScrollSnapSlider::CheckBannersFocus);
}

void ScrollSnapSlider::MoveToNextSlide() {
    const int page = SharedPages().CurrentSlideIndex;
    // The last page is count - 2, as it shows two banners. With 5 banners page 3 is the last, and
    // moving to it again snaps the strip back.
    page + 2 == GetActiveBannersCount() ? MoveToSlideIndex(page, false) : Step(1);
}

void ScrollSnapSlider::MoveToPreviousSlide() {
    const int page = SharedPages().CurrentSlideIndex;
    page < 1 ? MoveToSlideIndex(page, false) : Step(-1);
}

void ScrollSnapSlider::Step(int by) {
    MoveToSlideIndex(SharedPages().CurrentSlideIndex + by, false);
    // Read back after the move, since the target may have been wrapped.
    SharedPages().UserSlideIndex = SharedPages().CurrentSlideIndex;
}

void ScrollSnapSlider::CheckBannersFocus() {
    // On page 2 the active children get places -2, -1, 0, 1 and so on, so the third and fourth are
    // in focus.
    int place = -SharedPages().CurrentSlideIndex;  // from the left of the page
    // Walks a copy, so a listener may change the children meanwhile; those destroyed on the way
    // are skipped.
    for (const auto& child : std::vector(Content().GetNode()->Children())) {
        if (child->IsDestroyed() || !child->ActiveSelf()) continue;
        for (auto* listener : child->GetAll<IBannerFocusListener>()) listener->FocusChanged(place == 0 || place == 1);
        ++place;
    }
}

void ScrollSnapSlider::Subscribe() {
    Unsubscribe();
    _dragListener->DragStarted.Add(this, &ScrollSnapSlider::OnDragStarted);
    _dragListener->DragEnded.Add(this, &ScrollSnapSlider::OnDragEnded);
    _scrollRect->SetEnabled(true);
}

void ScrollSnapSlider::Unsubscribe() {
    _dragListener->DragStarted.RemoveAll(this);
    _dragListener->DragEnded.RemoveAll(this);
    _scrollRect->SetEnabled(false);
}

void ScrollSnapSlider::OnDragStarted() {
    if (!IsSnapping()) _dragStartX = Content().AnchoredPosition().x;
}

void ScrollSnapSlider::OnDragEnded() {
    if (IsSnapping()) return;
    // Positive travel means that the content moved right, towards the previous page.
    const float x = Content().AnchoredPosition().x, travel = x - std::exchange(_dragStartX, 0);
    if (_bannerWidth > 0 && std::abs(travel) >= 1.5f * _bannerWidth) {
        // A long swipe goes to the nearest banner instead of one page on. With 300 wide banners it
        // takes 450 of travel, and ending at x = -640 gives 2.13, so page 2.
        MoveToSlideIndex(x >= 0 ? 0 : static_cast<int>(std::nearbyint(-x / _bannerWidth)), false);
    } else if (travel > 0) {
        MoveToPreviousSlide();
    } else if (travel < 0) {
        MoveToNextSlide();
    }
}

Routine ScrollSnapSlider::WatchBannersCount() {
    while (true) {
        co_await Wait(0.5);
        const int count = GetActiveBannersCount(), before = std::exchange(_previousBannerActiveCount, count);
        // The stored page may now lie past the end, so it is wrapped and moved to again: page 3
        // with 3 banners left becomes 0. Added banners don't move the strip and only need their
        // focus updated.
        if (count < before) MoveToSlideIndex(SharedPages().CurrentSlideIndex, false);
        if (count > before) CheckBannersFocus();
    }
}

}  // namespace vellicor::screens
