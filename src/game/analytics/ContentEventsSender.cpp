/*
 * Sends events about the supply of levels: a changed catalogue, finished or failed downloads, and
 * the points where content runs out. Each method builds one event and sends it straight away. The
 * game counts are only read here, so sending an event doesn't alter them.
 */
#include "game/analytics/ContentEventsSender.h"

#include "app/common/OptionalService.h"
#include "game/analytics/LevelAnalytics.h"
#include "levels/catalogue/IContentPacks.h"
#include "levels/model/LevelModel.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "savedata/player/AnalyticParamsController.h"

namespace vellicor::game {

using levels::LevelModel;
using platform::TalvenorAnalytics;

namespace {

// Reads the id directly from the level's data, so a negative one stays negative. The level id of
// SendDeadEnd goes through LevelAnalytics instead.
TalvenorAnalytics& CreateDownloadEvent(const char* name, const LevelModel& level) {
    return TalvenorAnalytics::Create(name)
        .AddParam("id", level.Data->OrvilId)
        .AddParam("mode", LevelAnalytics::GetLevelMode(level));
}

}  // namespace

void ContentEventsSender::SendCatalogChanged(int oldValue, int newValue) {
    TalvenorAnalytics::Create("g_catalog_changed")
        .AddParam("old_value", oldValue)
        .AddParam("new_value", newValue)
        .Send();
}

void ContentEventsSender::SendLevelDownloaded(int levelId, int seconds, const std::string& type) {
    TalvenorAnalytics::Create("g_level_loaded")
        .AddParam("level_id", levelId)
        .AddParam("time_1s", seconds)
        .AddParam("type", type)
        .Send();
}

void ContentEventsSender::SendContentFinish() {
    TalvenorAnalytics::Create("g_content_finish")
        .AddParam("game_number_open", _counters->GetGameOpenings())
        .AddParam("game_number_complete", _counters->GetGameCompletes())
        .AddParam("mode", "bonus_dc")
        .Send();
}

// The finished_cnt of this event is the number of completed daily challenge levels. In the level
// events of GGameEventsSender the same key holds the completions of one level.
void ContentEventsSender::SendDeadEnd(LevelModel& level) {
    TalvenorAnalytics::Create("g_deadend")
        .AddParam("level_id", LevelAnalytics::GetLevelId(level))
        .AddParam("level_num", LevelAnalytics::GetLevelNum(level))
        .AddParam("game_number_complete", _counters->GetGameCompletes())
        .AddParam("finished_cnt", app::OptionalService<levels::IDailyChallengeLevels>().GetCompletedLevelsCount())
        .Send();
}

void DownloadEventsSender::SendDownloadError(LevelModel& level, app::DownloadErrorReason reason) {
    CreateDownloadEvent("g_download_error", level).AddParam("reason", reason).Send();
}

void DownloadEventsSender::SendDownloadSuccess(LevelModel& level, int seconds) {
    // A time of 0 or less makes the condition false, while 3 is passed on as 3.
    CreateDownloadEvent("g_download_success", level).AddOptionalParam("time_1s", seconds > 0, seconds).Send();
}

}  // namespace vellicor::game
