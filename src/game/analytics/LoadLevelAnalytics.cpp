/*
 * Measures how long a level takes to load and then reports its download and the beginning of its
 * play. StartLoadLevel stores a start time, and SendAnalytics subtracts it, so the two calls must
 * come in pairs, with one load at a time.
 */
#include "game/analytics/LoadLevelAnalytics.h"

#include "app/analytics/EventsSenders.h"
#include "app/analytics/IGameEventsSender.h"
#include "app/common/OptionalService.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "game/analytics/LevelAnalytics.h"
#include "levels/assets/AssetsManager.h"
#include "levels/model/LevelModel.h"
#include "levels/model/RegularLevelsData.h"

namespace vellicor::game {

using app::OptionalService;

namespace {

bool WasOnTheDevice(const levels::LevelModelData& level) {
    // A level counts as present when it is downloaded, or when it is one of the first progression
    // levels. With a LocalLevelsCount of 20, index 19 is local and index 20 is not.
    if (ProjectContext::GetInstance<levels::AssetsManager>()->IsLevelDownloaded(level.OrvilId)) return true;
    return level.Type == levels::LevelType::Progression &&
           level.IndexInScroll < ProjectContext::GetInstance<levels::RegularLevelsData>()->LocalLevelsCount;
}

}  // namespace

void LoadLevelAnalytics::StartLoadLevel(levels::LevelModel&) {
    _startTime = App().GetClock().RealTime();
}

void LoadLevelAnalytics::SendAnalytics(levels::LevelModel& level) {
    // The global game id is set first, so that it already names this level when the events below
    // are sent.
    OptionalService<app::IEventsSender>().SetGameIdGlobalParameter(level.Data->ContentId());
    if (!WasOnTheDevice(*level.Data)) {
        // The cast drops the fraction, so 3.9 seconds are sent as 3.
        const int seconds = static_cast<int>(App().GetClock().RealTime() - _startTime);
        OptionalService<app::IContentEventsSender>().SendLevelDownloaded(LevelAnalytics::GetLevelId(level), seconds,
                                                                         "current");
    }

    auto& game = OptionalService<app::IGameEventsSender>();
    // Win is tested first, so a level in that mode is a preview even if it is also in process.
    if (level.Data->Mode == levels::LevelMode::Win) {
        game.SendGamePreview(level);
    } else if (level.Data->IsInProcess()) {
        game.SendGameContinue(level);
    } else {
        game.SendGameStart(level);
    }
}

}  // namespace vellicor::game
