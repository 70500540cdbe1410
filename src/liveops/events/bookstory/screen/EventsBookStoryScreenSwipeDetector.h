#pragma once

#include <optional>

#include "engine/Event.h"
#include "engine/ui/ScrollView.h"
#include "liveops/events/bookstory/screen/PageCurl.h"

namespace vellicor::bookstory {

// Follows a finger across the book. It measures in its own space, so the directions are mirrored with the window.
//
// It lies over the pages, whose parts come and go under the finger, and passes upright drags on to the story.
class EventsBookStoryScreenSwipeDetector : public Component, public IDragHandler, public IWheelHandler {
public:
    static void Describe(auto& fields) {
        using Self = EventsBookStoryScreenSwipeDetector;
        fields.template Class<Self, Component>();
        fields("scroll", &Self::_scroll);
        fields("swipeXMinDetection", &Self::_swipeXMinDetection);
        fields("swipeYMaxDetection", &Self::_swipeYMaxDetection);
        fields("scrollYMinDetection", &Self::_scrollYMinDetection);
        fields("scrollXMaxDetection", &Self::_scrollXMaxDetection);
    }

    bool TurnsPages = true;                   // otherwise it only scrolls
    Event<FlipMode, float> Pulled;            // with the distance, whenever the finger moves in a swipe's direction
    Event<std::optional<FlipMode>> Released;  // with the turn that the whole drag asks for

    void OnPotentialDrag(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnWheel(PointerEvent& event) override;
    void OnDisabled() override { _finger.reset(); }

private:
    bool IsOverStory(Vec3 worldPoint) const;
    Vec2 TravelOf(const PointerEvent& event) const;
    std::optional<FlipMode> SwipeOf(Vec2 travel) const;

    Ref<ScrollView> _scroll;
    // These are parts of the direction's unit vector.
    float _swipeXMinDetection = 0.5f, _swipeYMaxDetection = 0.4f;
    float _scrollYMinDetection = 0.7f, _scrollXMaxDetection = 0.7f;

    std::optional<int> _finger;
    bool _isScrolling = false;
};

}  // namespace vellicor::bookstory
