/*
 * Moves the hand under the node it should tap and loops one tapping motion there. StopAnimation
 * undoes this, and also works when nothing was started.
 */
#include "liveops/events/preparation/screen/EventPreparationTutorialHand.h"

#include "engine/Node.h"
#include "engine/drawing/Canvas.h"

namespace vellicor::preparation {

void EventPreparationTutorialHand::StartAnimation(Node& parent, float delay) {
    constexpr float Beat = 0.3f, PressScale = 0.8f, EndDelay = 2;
    constexpr Vec3 StartPosition{26, -24, 0};
    if (_sequence) return;

    Node* hand = GetNode();
    // Remembered for StopAnimation. The check above matters here: a second start would store the
    // target as the hand's own parent.
    _defaultParent = hand->Parent();
    hand->SetParent(&parent, false);
    hand->SetActive(true);
    hand->SetScale(1);
    _image->SetAlpha(0);
    // The delay is part of the loop and returns in each round. With a delay of 2 a round takes 2 +
    // 4 * 0.3 + 2 = 5.2 seconds.
    _sequence = Sequence::Make()
                    ->AppendInterval(delay)
                    ->Append(Tween::MoveTo(hand, {}, Beat)->From(StartPosition))
                    ->Join(Tween::FadeTo(_image, 1, Beat))
                    ->Append(Tween::ScaleTo(hand, PressScale, Beat))
                    ->Append(Tween::ScaleTo(hand, 1, Beat))
                    ->Append(Tween::FadeTo(_image, 0, Beat))
                    ->AppendInterval(EndDelay)
                    ->SetLoops(-1)
                    ->SetLink(this);
}

void EventPreparationTutorialHand::StopAnimation() {
    SafeKill(std::exchange(_sequence, nullptr));
    if (_defaultParent) GetNode()->SetParent(_defaultParent.Get(), false);
    GetNode()->SetActive(false);
}

void EventPreparationTutorialHand::ConfigureSortingOrder(int sortingOrder) {
    Canvas& canvas = *GetNode()->GetOrAdd<Canvas>();
    canvas.SetOverrideSorting(true);
    // One above the window, so the hand is drawn over the button it taps.
    canvas.SetSortingOrder(sortingOrder + 1);
}

}  // namespace vellicor::preparation
