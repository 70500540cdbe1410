#pragma once

#include <optional>

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/input/Handlers.h"
#include "liveops/events/bookstory/screen/PageCurl.h"

namespace vellicor::bookstory {

// Follows a finger across the book. It measures in its own space, so the directions are mirrored with the window. A drag
// that the story's scroll view takes never reaches it.
class EventsBookStoryScreenSwipeDetector : public Component, public IDragHandler {
public:
    static void Describe(auto& fields) {
        using Self = EventsBookStoryScreenSwipeDetector;
        fields.template Class<Self, Component>();
        fields("swipeXMinDetection", &Self::_swipeXMinDetection);
        fields("swipeYMaxDetection", &Self::_swipeYMaxDetection);
    }

    Event<FlipMode, float> Pulled;            // with the distance, whenever the finger moves in a swipe's direction
    Event<std::optional<FlipMode>> Released;  // with the turn that the whole drag asks for

    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnDisabled() override { _finger.reset(); }

private:
    Vec2 TravelOf(const PointerEvent& event) const;
    std::optional<FlipMode> SwipeOf(Vec2 travel) const;

    float _swipeXMinDetection = 0.5f, _swipeYMaxDetection = 0.4f;  // of the direction's unit vector
    std::optional<int> _finger;
};

}  // namespace vellicor::bookstory
