/*
 * Runs or hides a win card's countdown, sets a locked text's distance from the lower edge, and
 * works out how long a clip plays.
 */
#include "liveops/events/teamgoal/ui/TeamGoalCardParts.h"

#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Rectangle.h"
#include "liveops/events/kit/KitEvent.h"

namespace vellicor::teamgoal {

void TeamGoalWinScreenWidgetTimer::OnShow() {
    _event->IsFinished() ? Countdown().ManualHide() : Countdown().OnShow(*_event);
}

void WidgetLockedTextFixer::OnStarted() {
    // Passing the present height back in keeps the size, so only the position changes.
    GetRectangle()->SetInsetAndSize(Edge::Bottom, static_cast<float>(BottomOffset), GetRectangle()->Size().y);
}

float AnimationData::GetAnimationDuration(const Animator& animator) const {
    const Clock& clock = App().GetClock();
    const std::shared_ptr<AnimationClip> clip = animator.Find(Name);
    // A clip of 3 seconds at time scale 1.5 takes 2 seconds.
    return clip ? clip->Length() / clock.TimeScale() : clock.DeltaTime();
}

}  // namespace vellicor::teamgoal
