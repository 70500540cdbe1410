/*
 * Sends the events for displays of and actions on screens, settings and thumbnails. A display
 * raises the saved counter of its screen, while an action only reads it, so the actions after a
 * display carry the number of that display. That holds only if SendDisplay, or
 * IncreaseDisplayNumber for a caller that sends its own event, comes first.
 */
#include "game/analytics/ScreenEventsSender.h"

#include "game/analytics/LevelAnalytics.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "savedata/player/AnalyticParamsController.h"

namespace vellicor::game {

using platform::TalvenorAnalytics;

int ScreenEventsSender::IncreaseDisplayNumber(const std::string& screenId) {
    return _counters->IncreaseWindowOpenings(screenId);
}

void ScreenEventsSender::SendDisplay(const std::string& screenId, const std::string& placement) {
    // The counter is raised before the event is built, and the value that comes back is the one
    // sent.
    const int number = IncreaseDisplayNumber(screenId);
    TalvenorAnalytics::Create("g_screen_display")
        .AddParam("screen", screenId)
        .AddParam("placement", placement)
        .AddParam("number", number)
        .Send();
}

void ScreenEventsSender::SendAction(const std::string& screenId, const std::string& action, int completedLevelsCount) {
    // A negative completedLevelsCount leaves level_completed out, while 0 is a real count and is
    // sent.
    TalvenorAnalytics::Create("g_screen_action")
        .AddParam("screen", screenId)
        .AddParam("action", action)
        .AddParam("number", _counters->GetWindowOpenings(screenId))
        .AddOptionalParam("level_completed", completedLevelsCount >= 0, completedLevelsCount)
        .Send();
}

void ScreenEventsSender::SendDeckSwipe(levels::LevelModel& level, float seconds) {
    // A swipe uses the same event name as a screen action, but it has the level's details in place
    // of a screen and a display number.
    TalvenorAnalytics::Create("g_screen_action")
        .AddParam("action", "swipe_deck")
        .AddParam("level_id", LevelAnalytics::GetLevelId(level))
        .AddParam("level_num", LevelAnalytics::GetLevelNum(level))
        .AddParam("content_id", LevelAnalytics::GetLevelContentId(level))
        .AddParam("time_1s", seconds)
        .Send();
}

// This display doesn't raise the counter. The number moves on only if the caller has already
// called IncreaseDisplayNumber with the same screenId.
void ScreenEventsSender::SendSettingsDisplayFromMe(const std::string& screenId) {
    TalvenorAnalytics::Create("g_settings_display")
        .AddParam("placement", "me")
        .AddParam("number", _counters->GetWindowOpenings(screenId))
        .Send();
}

// The screenId only selects the counter and isn't sent itself, and the event names the placement
// "me" instead.
void ScreenEventsSender::SendSettingsActionFromMe(const std::string& screenId, const std::string& action) {
    TalvenorAnalytics::Create("g_settings_action")
        .AddParam("placement", "me")
        .AddParam("action", action)
        .AddParam("number", _counters->GetWindowOpenings(screenId))
        .Send();
}

void ThumbnailEventsSender::SendTap(const std::string& type, const std::string& loaded, int levelId) {
    // The level's id is sent as the caller gives it, without the change of sign that GetLevelId
    // makes.
    TalvenorAnalytics::Create("g_thumbnail_tap")
        .AddParam("type", type)
        .AddParam("loaded", loaded)
        .AddParam("level_id", levelId)
        .Send();
}

void ThumbnailEventsSender::SendActionList(const std::string& action) {
    // The receiver knows the event under this spelling.
    TalvenorAnalytics::Create("tubnail_actionlist").AddParam("action", action).Send();
}

}  // namespace vellicor::game
