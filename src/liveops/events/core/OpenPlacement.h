#pragma once

namespace vellicor::events {

// From where an event's screen is opened. Analytics sends the names.
enum class OpenPlacement {
    ge_banner_coming_soon = 0,
    g_startscreen = 1,
    g_event_banner_active = 2,
    g_event_reminder = 3,
    g_event_winscreen = 4,
    g_event_gamescreen = 5,
    ge_screen = 6,
    g_event_no_connection = 7,
    g_event_smth_wrong = 8,
    g_event_full_storage = 9,
};

}  // namespace vellicor::events
