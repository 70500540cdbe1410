#pragma once

#include "liveops/events/kit/EventTypeInfo.h"

namespace vellicor::postcardleaderboards {

const events::TimedTypeInfo& PostcardsLeaderboardsType();

// The sounds of an event's resources package, by their ids.
enum class PostcardCommonSoundPlacement { event_postcard_win, event_postcards_leaderboards_coin };

// Returns the device's offset from UTC as the server and analytics take it: whole hours, from -12 to 12.
int TimeZoneHours();

}  // namespace vellicor::postcardleaderboards
