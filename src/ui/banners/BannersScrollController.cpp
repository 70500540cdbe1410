/*
 * Brings a banner or a place in the content into view, and keeps the snap index in step with where
 * the content lies. Snaps and focus requests meet in FocusOnPosition, which jumps or starts a
 * tween. A drag runs through the scroll view instead and joins that path at its end, when
 * OnPointerReleased picks the banner to snap to. A drag kills the tween, and no tween starts while
 * a finger drags. Initialize has to come before scrolling is switched on, as that sets the
 * content's width from the markup.
 */
#include "ui/banners/BannersScrollController.h"

#include <algorithm>
#include <cmath>

#include "engine/input/Handlers.h"
#include "ui/controls/Curves.h"

namespace vellicor::ui::banners {

void BannersScrollController::Initialize(std::shared_ptr<LayoutApiMarkup> markup,
                                         std::shared_ptr<BannersRegistry> bannersRegistry) {
    _markup = std::move(markup);
    _registry = std::move(bannersRegistry);
}

void BannersScrollController::Dispose() {
    // The markup goes first: killing the scroll below calls UpdateSnapIndex, which then finds the
    // controller invalid and raises no event.
    _markup = nullptr;
    _registry = nullptr;
    SetScrollEnabled(false);
}

void BannersScrollController::SetScrollEnabled(bool isEnabled) {
    _isScrollEnabled = isEnabled;
    if (Enabled()) UpdateWidth();
    if (isEnabled) return;
    if (std::exchange(_finger, std::nullopt) && _scrollRect) _scrollRect->CancelDrag();
    KillScroll();
}

// ---- The snap index ----

void BannersScrollController::SetSnapIndex(int index) {
    if (index == _snapIndex || BannersCount() < 1) return;
    // Callers may pass an index past the end: with 5 banners, BannersCount() from
    // OnPointerReleased becomes 4.
    _snapIndex = std::clamp(index, 0, BannersCount() - 1);
    OnSnapIndexChanged(_snapIndex);
}

void BannersScrollController::UpdateSnapIndex() {
    if (IsControllerValid()) SetSnapIndex(FindBestRightSnapIndex());
}

// Walks right while the next banner's right corner is no farther from the margin. With the margin
// at 500 and corners at 200, 400 and 600 the distances are 300, 100 and 100, so the tie goes to
// index 2.
int BannersScrollController::FindBestRightSnapIndex() const {
    const Node& content = *Content()->GetNode();
    float margin = Viewport()->Local().MaxX() - content.Position().x - _markup->DynamicPadding();
    auto distance = [&](int i) { return std::abs(margin - content.Scale().x * _markup->GetRightCornerPosition(i)); };
    int best = 0;
    while (best + 1 < BannersCount() && distance(best + 1) <= distance(best)) ++best;
    return best;
}

// ---- Scrolling by code ----

void BannersScrollController::DoSnap(bool instant, const Curve& curveOverride) {
    if (!_isScrollEnabled) return;
    UpdateSnapIndex();
    SnapRightTo(_snapIndex, instant, curveOverride);
}

void BannersScrollController::SnapToBanner(int index, bool instant, const Curve& curveOverride) {
    if (!IsControllerValid()) return;
    SetSnapIndex(index);
    const Node& content = *Content()->GetNode();
    float center = content.Scale().x * _markup->GetCenterPosition(index) + content.Position().x;
    SnapToMargin(index, center > Viewport()->Local().Center().x ? 1 : -1, instant, curveOverride);
}

void BannersScrollController::SnapLeftTo(int index, bool instant, const Curve& curveOverride) {
    SnapToMargin(index, -1, instant, curveOverride);
}

void BannersScrollController::SnapRightTo(int index, bool instant, const Curve& curveOverride) {
    SnapToMargin(index, 1, instant, curveOverride);
}

// Centres the screenful of banners whose last one on a side (-1 left, 1 right) is `index`.
void BannersScrollController::SnapToMargin(int index, int side, bool instant, const Curve& curveOverride) {
    if (!IsControllerValid()) return;
    float half = Viewport()->Size().x / 2;
    // With 3 banners on screen, index 5 on the right pairs with 3 and on the left with 7; the
    // middle between the two centers is the focus.
    int otherEnd = index - side * (_markup->MaxBannersOnScreen() - 1);
    float focus = (_markup->GetCenterPosition(index) + _markup->GetCenterPosition(otherEnd)) / 2;
    // For the outer banners the ends of the content decide; with a single banner the check for 0
    // wins.
    if (index == BannersCount() - 1) focus = _markup->ContentSize() - half;
    if (index == 0) focus = half;
    FocusOnPosition(focus, instant, curveOverride);
}

void BannersScrollController::FocusOnBanner(int index, bool instant, const Curve& curveOverride) {
    if (IsControllerValid()) FocusOnPosition(_markup->GetCenterPosition(index), instant, curveOverride);
}

void BannersScrollController::FocusOnPosition(float position, bool instant, const Curve& curveOverride) {
    if (!_isScrollEnabled || _finger || !IsControllerValid()) return;
    KillScroll();
    float end = CalculateFocusedScrollPosition(position);
    if (instant) return _scrollRect->SetHorizontalPosition(end);
    // Kept as a place in the content, so that OnOrientationChanged can work out a new end for it
    // from the new sizes.
    _targetFocusDestination = position;
    _scrollRect->StopMovement();
    // The content is moved in its own units: a normalized position would jump when the row's width changes meanwhile.
    float hidden = std::max(Content()->Size().x * Content()->GetNode()->Scale().x - Viewport()->Size().x, 0.0f);
    _scroll = Tween::MoveXTo(Content(), Viewport()->Local().x - hidden * end, ScrollDuration)
                  ->SetEase(curveOverride.Empty() ? Curves::Default() : curveOverride)
                  ->SetLink(this)
                  ->OnUpdate(_scrollRect.Get(), &ScrollView::StopMovement)
                  ->OnKill(this, &BannersScrollController::UpdateSnapIndex);
}

float BannersScrollController::CalculateFocusedScrollPosition(float focus) const {
    float scale = Content()->GetNode()->Scale().x, viewport = Viewport()->Size().x;
    float hidden = Content()->Size().x * scale - viewport;
    // At scale 1, content of 1000 in a viewport of 400 hides 600, so focus 500 gives (500 - 200) /
    // 600 = 0.5, and focus 100 is clamped to 0. When nothing is hidden the present position stays.
    return hidden > 0 ? Clamp01((scale * focus - viewport / 2) / hidden) : _scrollRect->Position().x;
}

void BannersScrollController::KillScroll() {
    // The member is emptied before the kill, so that code reached from the OnKill callback finds
    // no running scroll.
    SafeKill(std::exchange(_scroll, nullptr));
}

void BannersScrollController::UpdateWidth() {
    if (IsControllerValid()) Content()->SetWidth(_markup->ContentSize());
}

bool BannersScrollController::NeedActiveScroll() const {
    return Content()->Size().x > Viewport()->Size().x;
}

void BannersScrollController::ResetScrollPosition() {
    KillScroll();
    if (!IsControllerValid()) return;
    _scrollRect->SetHorizontalPosition(0);
    SetSnapIndex(_markup->MaxBannersOnScreen());
}

void BannersScrollController::ShiftScrollDragSafe(Vec2 delta) {
    if (!IsControllerValid()) return;
    _scrollRect->ShiftContent(delta);
    UpdateSnapIndex();
}

void BannersScrollController::OnOrientationChanged() {
    UpdateWidth();
    if (!_isScrollEnabled || !IsControllerValid()) return;
    if (!NeedActiveScroll()) {
        _finger.reset();
        _scrollRect->CancelDrag();
        ResetScrollPosition();
    } else if (_scroll && _scroll->IsActive()) {
        // The tween's end was computed for the old width, so it starts again towards the same
        // place, with the default curve and the full duration.
        FocusOnPosition(_targetFocusDestination, false);
    } else {
        DoSnap(false);
    }
}

// ---- Dragging ----

// In pixels, growing towards the later banners: windows are mirrored for Arabic.
float BannersScrollController::FingerX(const PointerEvent& event) const {
    return GetNode()->WorldScale().x < 0 ? -event.Position.x : event.Position.x;
}

void BannersScrollController::OnPotentialDrag(PointerEvent& event) {
    if (_scrollRect) _scrollRect->OnPotentialDrag(event);
}

// An upright drag, and any drag on a carousel that doesn't scroll, belongs to the list around it.
void BannersScrollController::OnBeginDrag(PointerEvent& event) {
    if (_finger || !_scrollRect) return;
    Node* outer = FindHandler<IDragHandler>(_scrollRect->GetNode()->Parent());
    bool isUpright = std::abs(event.Movement().y) > std::abs(event.Movement().x);
    if (!_isScrollEnabled || !IsControllerValid() || (isUpright && outer)) {
        _dragReceiver = outer;
        return SendTo(_dragReceiver, &IDragHandler::OnBeginDrag, event);
    }
    KillScroll();
    _finger = event.Finger;
    _dragStartX = _recalculationX = FingerX(event);
    // Measured afresh before it is remembered, as OnPointerReleased compares with it to see
    // whether the drag itself has changed the banner.
    UpdateSnapIndex();
    _snapIndexOnBeginDrag = _snapIndex;
    _scrollRect->OnBeginDrag(event);
}

void BannersScrollController::OnDrag(PointerEvent& event) {
    if (_finger != event.Finger) return SendTo(_dragReceiver, &IDragHandler::OnDrag, event);
    _scrollRect->OnDrag(event);
    // At a banner width of 300 and a share of 0.5 the index is updated after more than 150 pixels,
    // and counting starts again there.
    if (std::abs(FingerX(event) - _recalculationX) <= _markup->BannerSize().x * SnapRecalculationDragThreshold) return;
    _recalculationX = FingerX(event);
    UpdateSnapIndex();
}

void BannersScrollController::OnEndDrag(PointerEvent& event) {
    if (_finger != event.Finger) return SendTo(std::exchange(_dragReceiver, nullptr), &IDragHandler::OnEndDrag, event);
    // Must be cleared before OnPointerReleased, since FocusOnPosition refuses to scroll while a
    // finger is set.
    _finger.reset();
    _scrollRect->OnEndDrag(event);
    OnPointerReleased(event);
}

void BannersScrollController::OnPointerReleased(const PointerEvent& event) {
    if (!NeedActiveScroll()) return SetSnapIndex(BannersCount());
    float travel = FingerX(event) - _dragStartX;
    bool isSwipe = std::abs(travel) > _markup->BannerSize().x * SwipeDragThreshold;
    // A swipe adds a step when the drag left the index as it was: from 4, a short pull to the left
    // gives 5, but a drag that has already reached 6 stays there. With 3 banners on screen,
    // stepping back ends at 2.
    if (isSwipe && _snapIndex == _snapIndexOnBeginDrag) {
        if (travel < 0 && _snapIndex < BannersCount() - 1) SetSnapIndex(_snapIndex + 1);
        if (travel > 0 && _snapIndex > _markup->MaxBannersOnScreen() - 1) SetSnapIndex(_snapIndex - 1);
    }
    SnapRightTo(_snapIndex, false);
}

}  // namespace vellicor::ui::banners
