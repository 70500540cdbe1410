#pragma once

#include "liveops/events/kit/EventTypeInfo.h"

namespace vellicor::worldmap {

const events::TimedTypeInfo& WorldMapType();

// The reason of a report about something that should be impossible.
inline constexpr const char* LogicErrorReason = "logic_error";

// Analytics sends the names of these three.
enum class ScreenType { ge_screen, g_get_more_tickets };
enum class ScreenAction { play, back, cancel, get_more };
enum class TicketSource { game_finish, inapp, rewarded };

// The sounds that an event's package may bring.
enum class Sounds { WorldMapTakeOff, WorldMapTickets };

}  // namespace vellicor::worldmap
