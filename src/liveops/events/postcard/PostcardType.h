#pragma once

#include "liveops/events/kit/EventTypeInfo.h"

namespace vellicor::postcard {

const events::TimedTypeInfo& PostcardType();

// The sounds of an event's resources package, by their ids.
enum class PostcardCommonSoundPlacement { event_postcard_win, event_postcard_coin };

}  // namespace vellicor::postcard
