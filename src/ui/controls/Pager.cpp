/*
 * Brings the strip to rest with the current page's left edge at the view's left. Steps, returns
 * and new page sets all end in MoveContentToSlideIndex, which stops whatever moves the strip
 * before it places it or starts a slide. A drag is measured from OnDragStarted to OnDragEnded,
 * which chooses between a step and a return. The scroll view's enabled state follows from _slide,
 * so it is worked out anew whenever a slide begins or ends.
 */
#include "ui/controls/Pager.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace vellicor::ui {

ScrollView& Pager::View() const {
    return *Ref(Get<ScrollView>());
}

void Pager::OnCreated() {
    auto* listener = GetNode()->GetOrAdd<DragListener>();
    listener->DragStarted.Add(this, &Pager::OnDragStarted);
    listener->DragEnded.Add(this, &Pager::OnDragEnded);
}

// Whatever was under way, the strip stands on its page when it is seen again.
void Pager::OnDisabled() {
    if (!IsDestroyed() && (_slide || _isDragging)) MoveContentToSlideIndex(_current, false, true);
}

// ---- Pages ----

void Pager::SetPages(std::vector<float> widths) {
    _widths = std::move(widths);
    Rectangle& strip = *Strip();
    strip.SetAnchors({0, 0}, {0, 1});
    strip.SetPivot({0, 0.5f});
    // StartOf counts a gap after the last page too, which is taken off: three pages of 100 with
    // gaps of 10 give 330 - 10 = 320. Without pages the result would be negative, hence the max.
    strip.SetSizeDelta({std::max(StartOf(Count()) - Gap, 0.0f), 0});
    MoveContentToSlideIndex(0, false, true);
}

float Pager::StartOf(int index) const {
    return std::accumulate(_widths.begin(), _widths.begin() + index, Gap * static_cast<float>(index));
}

void Pager::Place(Rectangle& page, int index) const {
    page.SetAnchors({0, 0}, {0, 1});
    page.SetPivot({0, 0.5f});
    page.SetSizeDelta({_widths.at(index), 0});
    page.SetAnchoredPosition({StartOf(index), 0});
}

// ---- Slides ----

void Pager::MoveContentToSlideIndex(int index, bool animated, bool silent) {
    // Without pages the upper bound would be -1, below the lower one, which clamp doesn't allow.
    int to = std::clamp(index, 0, std::max(Count() - 1, 0));
    int from = std::exchange(_current, to);
    // Cleared before the drag is cancelled, so that a drag end arriving from here on is ignored by
    // OnDragEnded.
    _isDragging = _isAborted = false;
    View().CancelDrag();
    View().StopMovement();
    SafeKill(std::exchange(_slide, nullptr));
    Vec2 place{-StartOf(to), 0};
    if (animated) {
        _slide = Tween::AnchoredTo(Strip(), place, Duration)
                     ->SetEase(Ease::OutQuad)
                     ->SetUnscaled(UnscaledTime)
                     ->SetLink(this)
                     ->OnComplete(this, &Pager::EndSlide);
    } else {
        Strip()->SetAnchoredPosition(place);
    }
    UpdateScrollView();
    // Silence covers PageChanged and Moved; an animated slide still raises Arrived at its end.
    if (silent) return;
    // The events come last, when the state is complete, so a listener may start another move.
    if (from != to) PageChanged(from, to);
    Moved(from, to);
}

void Pager::EndSlide() {
    _slide = nullptr;
    View().StopMovement();
    UpdateScrollView();
    Arrived();
}

void Pager::Step(int direction) {
    int next = _current + direction;
    if (next >= 0 && next < Count()) return MoveContentToSlideIndex(next, true);
    // A drag that stopped a slide has left the strip between pages, so it must go back even
    // without SnapsBackAtEnds.
    if (_isAborted || SnapsBackAtEnds) ReturnToCurrentSlide();
}

// ---- Swipes ----

void Pager::SetSwipeEnabled(bool isEnabled) {
    _isSwipeEnabled = isEnabled;
    if (!isEnabled && _isDragging) MoveContentToSlideIndex(_current, true, true);
    UpdateScrollView();
}

void Pager::UpdateScrollView() {
    View().SetEnabled(_isSwipeEnabled && (DragAbortsSlide || !_slide));
}

void Pager::OnDragStarted() {
    // With DragAbortsSlide off, the view is disabled during a slide, and this turns the drag away.
    if (!View().Enabled()) return;
    _isDragging = true;
    // Has to be read before the next line clears the slide.
    _isAborted = IsSliding();
    SafeKill(std::exchange(_slide, nullptr));
    _dragStartX = Strip()->AnchoredPosition().x;
}

void Pager::OnDragEnded() {
    if (!std::exchange(_isDragging, false)) return;
    float travel = Strip()->AnchoredPosition().x - _dragStartX;
    if (Measures == Measure::Finger) {
        const auto* listener = Get<DragListener>();
        travel = listener->IsHorizontal() ? listener->Travel().x : 0;
    }
    // With a threshold of 50, a travel of -30 slides back and -80 goes to the next page. A travel
    // of 0 needs a slide back only if the drag stopped a slide.
    if (std::abs(travel) < Threshold || (travel == 0 && _isAborted)) return ReturnToCurrentSlide();
    if (travel != 0) Step(travel < 0 ? 1 : -1);
}

}  // namespace vellicor::ui
