/*
 * Computes the horizontal places and widths in the bar by blending a collapsed pose with an
 * expanded one. The setters store a value and call Solve, which works from stored measurements and
 * not from where the moved items stand now, so repeated calls don't drift. CaptureCollapsedPose
 * goes the other way and reads those measurements from the items, so it belongs at a moment when
 * they stand in their usual places.
 */
#include "game/window/NavBarProgressExpandLayout.h"

#include <algorithm>

namespace vellicor::game {

namespace {

// In the bar, from its left edge.
float LeftOf(const Rectangle& rectangle, float barWidth) {
    // The anchor plus the offset gives the pivot's place, and the pivot's share of the width leads
    // back to the left edge. In a bar of 400, anchor 0.5, offset 10, pivot 0.5 and width 100 give
    // 200 + 10 - 50 = 160.
    return rectangle.AnchorMin().x * barWidth + rectangle.AnchoredPosition().x -
           rectangle.Pivot().x * rectangle.Size().x;
}
float RightOf(const Rectangle& rectangle, float barWidth) {
    return LeftOf(rectangle, barWidth) + rectangle.Size().x;
}
float CenterOf(const Rectangle& rectangle, float barWidth) {
    return LeftOf(rectangle, barWidth) + rectangle.Size().x / 2;
}
void PutCenter(Rectangle& rectangle, float center, float barWidth) {
    const float width = rectangle.Size().x;
    // Inverse of CenterOf, using the rectangle's present width.
    const float x = center - width / 2 + rectangle.Pivot().x * width - rectangle.AnchorMin().x * barWidth;
    rectangle.SetAnchoredPosition({x, rectangle.AnchoredPosition().y});
}

}  // namespace

float NavBarProgressExpandLayout::HintRightX() const {
    return _navBar->Size().x - _hintRightMargin;
}

bool NavBarProgressExpandLayout::HasPresent() const {
    if (!_presentContainer || !_presentContainer->GetNode()->Active()) return false;
    const auto& children = _presentContainer->GetNode()->Children();
    // A container whose children are all inactive or destroyed counts as empty and takes no room.
    return std::any_of(children.begin(), children.end(),
                       [](const auto& child) { return !child->IsDestroyed() && child->ActiveSelf(); });
}

float NavBarProgressExpandLayout::MaxHintWidth() const {
    if (!_navBar || !_backButton) return _collapsedHintWidth;
    // With the back button's right edge at 50 and the default inset, gap and minimum width, taken
    // is 50 - 6 + 8 + 102 + 8 = 162. In a bar of 400 without a present, the hint may then be 391 -
    // (162 - 6) = 235 wide.
    float taken = RightOf(*_backButton, _navBar->Size().x) - _backVisualInset + _gap + _minBarWidth + _gap;
    if (HasPresent()) taken += _presentContainer->Size().x - 2 * _presentVisualInset + _gap;
    return std::max(_collapsedHintWidth, HintRightX() - (taken - _hintVisualInset));
}

void NavBarProgressExpandLayout::SetPreferredBarWidth(float width) {
    _preferredBarWidth = width;
    Solve();
}

void NavBarProgressExpandLayout::SetExpandedHintWidth(float width) {
    _expandedHintWidth = std::clamp(width, _collapsedHintWidth, MaxHintWidth());
    Solve();
}

void NavBarProgressExpandLayout::SetExpandProgress(float progress) {
    _expandProgress = std::clamp(progress, 0.0f, 1.0f);
    Solve();
}

void NavBarProgressExpandLayout::OnUpdate() {
    // A present can come or go without a resize, so this is polled. Solve records the new answer,
    // which ends the repeats.
    if (HasPresent() != _lastHasPresent) Solve();
}

void NavBarProgressExpandLayout::Solve() {
    if (!_navBar || !_backButton || !_progressBlock || !_progressSlider || !_hintButton) return;
    const float bar = _navBar->Size().x;
    if (bar <= 0) return;
    const float progress = std::clamp(_expandProgress, 0.0f, 1.0f);
    const float right = HintRightX();
    _lastHasPresent = HasPresent();
    const float present = _presentContainer ? _presentContainer->Size().x : 0;

    const float hintWidth = Lerp(_collapsedHintWidth, _expandedHintWidth, progress);
    // The width is set before the position because PutCenter reads it; with a pivot other than the
    // middle, the old width would misplace the button.
    _hintButton->SetWidth(hintWidth);
    PutCenter(*_hintButton, right - hintWidth / 2, bar);

    // What the progress may take once the hint button is wide.
    float limit = right - _expandedHintWidth + _hintVisualInset;
    const float collapsedPresentRight = bar - _collapsedPresentRightMargin;
    float presentRight = collapsedPresentRight;
    if (_lastHasPresent) {
        // With right at 391, an expanded hint of 155 and its inset of 6, limit starts at 242. A
        // present 50 wide with no inset then ends at 234, and limit drops to 184.
        presentRight = limit - _gap + _presentVisualInset;
        limit = presentRight - present + _presentVisualInset;
    }
    const float from = RightOf(*_backButton, bar) - _backVisualInset + _gap;
    const float to = limit - _gap;

    float usualWidth = _preferredBarWidth > 0 ? _preferredBarWidth : _collapsedBarWidth;
    if (_lastHasPresent) {
        const float presentLeft = collapsedPresentRight - present + _presentVisualInset;
        // The block stays centred, so its width is twice the room on its right. In a bar of 300
        // with the default margins and a present of 50, that is 2 * (191 - 8 - 145.5) = 75.
        usualWidth = std::min(usualWidth, 2 * (presentLeft - _gap - (bar / 2 + _collapsedBarCenterOffset)));
    }
    // Never below the minimum, since std::clamp needs its upper bound to be no less than its lower
    // one.
    const float available = std::max(_minBarWidth, to - from);
    // The minimum applies only to the expanded end; at progress 0 the usual width stands even if
    // it is smaller.
    const float width = Lerp(usualWidth, std::clamp(usualWidth, _minBarWidth, available), progress);
    const float center = Lerp(bar / 2 + _collapsedBarCenterOffset, (from + to) / 2, progress);
    if (_presentContainer) {
        PutCenter(*_presentContainer, Lerp(collapsedPresentRight, presentRight, progress) - present / 2, bar);
    }
    PutCenter(*_progressBlock, center, bar);
    _progressSlider->SetWidth(width);
}

void NavBarProgressExpandLayout::CaptureCollapsedPose() {
    if (!_navBar || !_hintButton || !_progressBlock || !_progressSlider) return;
    const float bar = _navBar->Size().x;
    // Progress is reset without solving, so nothing moves before it is measured.
    _expandProgress = 0;
    _collapsedBarCenterOffset = CenterOf(*_progressBlock, bar) - bar / 2;
    _collapsedBarWidth = _progressSlider->Size().x;
    _collapsedHintWidth = _hintButton->Size().x;
    _hintRightMargin = bar - RightOf(*_hintButton, bar);
    if (_presentContainer) _collapsedPresentRightMargin = bar - RightOf(*_presentContainer, bar);
}

}  // namespace vellicor::game
