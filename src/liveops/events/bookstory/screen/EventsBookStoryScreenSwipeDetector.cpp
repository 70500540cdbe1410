/*
 * Sorts the drag of one finger into a scroll of the story or a swipe that turns pages. OnBeginDrag
 * decides once which it is, and OnDrag and OnEndDrag keep to that until the drag ends. A scroll is
 * handed to _scroll; a swipe is measured afresh with every move and goes out through Pulled and
 * Released.
 */
#include "liveops/events/bookstory/screen/EventsBookStoryScreenSwipeDetector.h"

#include "engine/Node.h"
#include "engine/Rectangle.h"

namespace vellicor::bookstory {

using SwipeDetector = EventsBookStoryScreenSwipeDetector;

bool SwipeDetector::IsOverStory(Vec3 worldPoint) const {
    return _scroll->IsActive() && _scroll->GetRectangle()->ContainsWorld(worldPoint);
}

Vec2 SwipeDetector::TravelOf(const PointerEvent& event) const {
    const Vec3 travel = GetNode()->ToLocal(event.World()) - GetNode()->ToLocal(event.ToWorld(event.PressPosition));
    return {travel.x, travel.y};
}

// A travel of (-60, 20) is about 63 long: 20 is within 0.4 of that and 60 is over 0.5, so by the
// default limits it is a RightToLeft swipe. No travel at all gives no swipe, since 0 > 0 fails.
std::optional<FlipMode> SwipeDetector::SwipeOf(Vec2 travel) const {
    const float length = travel.Length();
    const bool isLevel =
        std::abs(travel.y) <= _swipeYMaxDetection * length && std::abs(travel.x) > _swipeXMinDetection * length;
    if (!TurnsPages || !isLevel) return std::nullopt;
    return travel.x < 0 ? FlipMode::RightToLeft : FlipMode::LeftToRight;
}

void SwipeDetector::OnPotentialDrag(PointerEvent& event) {
    if (IsOverStory(event.World())) _scroll->OnPotentialDrag(event);
}

void SwipeDetector::OnBeginDrag(PointerEvent& event) {
    // A second finger is ignored until the first one's drag ends or the detector is disabled.
    if (_finger) return;
    _finger = event.Finger;
    const Vec2 travel = TravelOf(event);
    _isScrolling = IsOverStory(event.ToWorld(event.PressPosition)) &&
                   std::abs(travel.y) > _scrollYMinDetection * travel.Length() &&
                   std::abs(travel.x) < _scrollXMaxDetection * travel.Length();
    if (_isScrolling) _scroll->OnBeginDrag(event);
}

void SwipeDetector::OnDrag(PointerEvent& event) {
    if (_finger != event.Finger) return;
    if (_isScrolling) return _scroll->OnDrag(event);
    const Vec2 travel = TravelOf(event);
    if (const std::optional<FlipMode> swipe = SwipeOf(travel)) Pulled(*swipe, std::abs(travel.x));
}

void SwipeDetector::OnEndDrag(PointerEvent& event) {
    if (_finger != event.Finger) return;
    _finger.reset();
    if (_isScrolling) return _scroll->OnEndDrag(event);
    Released(event.Cancelled ? std::nullopt : SwipeOf(TravelOf(event)));
}

void SwipeDetector::OnWheel(PointerEvent& event) {
    if (_scroll->IsActive()) _scroll->OnWheel(event);
}

}  // namespace vellicor::bookstory
