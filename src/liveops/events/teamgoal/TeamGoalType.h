#pragma once

#include "liveops/events/kit/EventTypeInfo.h"

namespace vellicor::teamgoal {

const events::TimedTypeInfo& TeamGoalType();

// The sounds of an event's resources package, by their ids.
enum class Sounds {
    TeamGoalBlockDestruction,
    TeamGoalGemFlight,
    TeamGoalGemRevealStart,
    TeamGoalGemRevealEnd,
    TeamGoalMagicStars,
    TeamGoalTransitionStart,
    TeamGoalTransitionEnd,
    TeamGoalCoin,
};

}  // namespace vellicor::teamgoal
