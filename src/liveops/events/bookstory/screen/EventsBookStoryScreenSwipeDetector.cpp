#include "liveops/events/bookstory/screen/EventsBookStoryScreenSwipeDetector.h"

#include "engine/Node.h"

namespace vellicor::bookstory {

Vec2 EventsBookStoryScreenSwipeDetector::TravelOf(const PointerEvent& event) const {
    const Vec3 travel = GetNode()->ToLocal(event.World()) - GetNode()->ToLocal(event.ToWorld(event.PressPosition));
    return {travel.x, travel.y};
}

std::optional<FlipMode> EventsBookStoryScreenSwipeDetector::SwipeOf(Vec2 travel) const {
    const float length = travel.Length();
    if (std::abs(travel.y) > _swipeYMaxDetection * length || std::abs(travel.x) <= _swipeXMinDetection * length) return {};
    return travel.x < 0 ? FlipMode::RightToLeft : FlipMode::LeftToRight;
}

void EventsBookStoryScreenSwipeDetector::OnBeginDrag(PointerEvent& event) {
    if (!_finger) _finger = event.Finger;
}

void EventsBookStoryScreenSwipeDetector::OnDrag(PointerEvent& event) {
    if (_finger != event.Finger) return;
    const Vec2 travel = TravelOf(event);
    if (const std::optional<FlipMode> swipe = SwipeOf(travel)) Pulled(*swipe, std::abs(travel.x));
}

void EventsBookStoryScreenSwipeDetector::OnEndDrag(PointerEvent& event) {
    if (_finger != event.Finger) return;
    _finger.reset();
    Released(event.Cancelled ? std::nullopt : SwipeOf(TravelOf(event)));
}

}  // namespace vellicor::bookstory
