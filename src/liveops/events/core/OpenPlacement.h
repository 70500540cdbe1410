#pragma once

namespace vellicor::liveops {

// From where an event's screen is opened.
enum class OpenPlacement { g_event_winscreen = 4, g_event_gamescreen = 5 };

}  // namespace vellicor::liveops
