/*
 * Sends the events of a level's course, from preview and start to finish, win or quit, and updates
 * the counters they report. CreateLevelEvent adds what describes the level, AddGameCounts adds the
 * running totals, and ModifyLevelEvent handles the event last, just before Send. Starting and
 * finishing raise their counters first, so the event includes the current game. Quitting stores
 * the time from which SendGameContinue measures the break.
 */
#include "game/analytics/GGameEventsSender.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "app/common/AnalyticsConstants.h"
#include "app/common/OptionalService.h"
#include "app/events/IAppStateSenders.h"
#include "core/json/IJsonProvider.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "game/analytics/LevelAnalytics.h"
#include "levels/model/LevelModel.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "savedata/player/AnalyticParamsController.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::game {

using app::AnalyticsConstants;
using levels::LevelModel;
using platform::TalvenorAnalytics;
using savedata::PlayerData;

namespace {

// Usage is looked up by level id and lasts until SendGameFinish removes it, so it has to be read
// before that.
std::string BoostersUsageJson(const LevelModel& level) {
    const auto usage = ProjectContext::GetInstance<PlayerData>()->GetBoostersUsage(level.Data->OrvilId);
    return ProjectContext::GetInstance<IJsonProvider>()->ToJson(usage);
}

// Holds for the listed early counts, then for every 50th from 100 to 1000. So 75, 100 and 150 are
// milestones, but 40, 125 and 1050 are not.
bool IsSolvedMilestone(int completed) {
    constexpr std::array early = {1, 2, 3, 5, 10, 20, 30, 50, 75};
    return std::ranges::count(early, completed) > 0 || (completed >= 100 && completed <= 1000 && completed % 50 == 0);
}

// One count can send several events. 150 sends those for every 1, 5, 10, 30, 50 and 75 games,
// though not for 100, and then solved150.
void SendMilestones(int completed) {
    for (int every : {1, 5, 10, 30, 50, 75, 100}) {
        if (completed % every != 0) continue;
        TalvenorAnalytics::Create(fmt::format("every{}game", every)).AddParam("level_complete", completed).Send();
    }
    if (IsSolvedMilestone(completed)) TalvenorAnalytics::Create(fmt::format("solved{}", completed)).Send();
}

}  // namespace

// Returns the event itself, so callers may go on adding to it by either the result or their own
// reference.
TalvenorAnalytics& GGameEventsSender::CreateLevelEvent(const char* name, const LevelModel& level) {
    return AddLevelInfoParams(TalvenorAnalytics::Create(name), level)
        .AddParam("finished_cnt", _counters->GetCompletions(level.Data->OrvilId))
        .AddParam("unfinished_levels", ProjectContext::GetInstance<PlayerData>()->InProgressLevelsCount());
}

TalvenorAnalytics& GGameEventsSender::AddGameCounts(TalvenorAnalytics& event) {
    return event.AddParam("game_number_open", _counters->GetGameOpenings())
        .AddParam("game_number_complete", _counters->GetGameCompletes());
}

void GGameEventsSender::SendGameStart(LevelModel& level) {
    // Must precede AddGameCounts: if 4 games were opened before, this one reports 5.
    _counters->IncreaseGameOpenings();
    auto& event = CreateLevelEvent(AnalyticsConstants::GGameStart, level);
    AddGameCounts(event)
        .AddParam("system_sound", ProjectContext::GetInstance<PlayerData>()->IsSoundDisabled() ? "off" : "on")
        .AddParam("magnet_force", LevelAnalytics::GetMagnetForce());
    ModifyLevelEvent(event, AnalyticsConstants::GGameStart, level).Send();
}

void GGameEventsSender::SendGameContinue(LevelModel& level) {
    auto& event = CreateLevelEvent(AnalyticsConstants::GGameContinue, level);
    // Whole seconds since the last quit, with the fraction cut off: a quit at 100.0 and a return
    // at 112.9 give 12.
    event.AddParam("time_1s", static_cast<int>(App().GetClock().RealTime() - _lastQuitTime));
    AddGameCounts(event).AddParam("magnet_force", LevelAnalytics::GetMagnetForce());
    ModifyLevelEvent(event, AnalyticsConstants::GGameContinue, level).Send();
}

// A preview is not a game yet, so it neither raises nor reports the game counts.
void GGameEventsSender::SendGamePreview(LevelModel& level) {
    auto& event = CreateLevelEvent(AnalyticsConstants::GGamePreview, level);
    ModifyLevelEvent(event, AnalyticsConstants::GGamePreview, level).Send();
}

void GGameEventsSender::SendGamePreInter(const std::string& contentId, bool isEmoji) {
    TalvenorAnalytics::Create(AnalyticsConstants::GGameMessage)
        .AddParam("content_id", contentId)
        .AddParam("type", isEmoji ? "ads_emotion" : "ads_animation")
        .Send();
}

void GGameEventsSender::SendGameFinish(LevelModel& level, int time, int pieceAmount, bool swipeDeck, int matchFailed) {
    // The total over all levels, kept for the milestones below. The next line counts completions
    // of this level alone.
    const int completed = _counters->IncreaseGameCompletes();
    _counters->IncreaseCompletions(level.Data->OrvilId);

    // Created only after both counters have gone up, since CreateLevelEvent reads the completions
    // of this level and AddGameCounts the total.
    auto& event = CreateLevelEvent(AnalyticsConstants::GGameFinish, level).AddParam("time_1s", time);
    AddGameCounts(event)
        .AddParam("hint_usage", LevelAnalytics::GetHintUsage(level))
        .AddParamWithValidation("boosters", BoostersUsageJson(level))
        .AddParam("piece_amount", pieceAmount)
        .AddParam("swipe_deck", swipeDeck)
        .AddParam("match_failed", matchFailed)
        .AddParam("group_finished", level.Data->TotalGroupsCount)
        .AddParam("magnet_force", LevelAnalytics::GetMagnetForce());
    auto& tournaments = app::OptionalService<app::ITournamentsWrapper>();
    // The stars are added only while there is a tournament; otherwise the event lacks the key.
    if (tournaments.HasTournament()) event.AddParam("stars", tournaments.GetStarsCount(level));
    ModifyLevelEvent(event, AnalyticsConstants::GGameFinish, level).Send();

    SendMilestones(completed);
    // Has to stay behind the event above, which reports this usage. Once it is removed, a replay
    // of the level starts counting afresh.
    ProjectContext::GetInstance<PlayerData>()->RemoveBoosterUsageCounterData(level.Data->OrvilId);
}

// Leaves the counters alone, because SendGameFinish raises them; doing it here too would count a
// game twice.
void GGameEventsSender::SendGameWin(LevelModel& level, int time, const std::string& screenId) {
    auto& event = CreateLevelEvent(AnalyticsConstants::GGameWin, level);
    AddGameCounts(event)
        .AddParam("time_1s", time)
        .AddParam("screen", screenId)
        .AddParam("magnet_force", LevelAnalytics::GetMagnetForce());
    ModifyLevelEvent(event, AnalyticsConstants::GGameWin, level).Send();
}

void GGameEventsSender::SendGameQuit(const app::GameQuitData& quit) {
    // Taken from the same real-time clock that SendGameContinue reads, so the difference between
    // the two is meaningful.
    _lastQuitTime = App().GetClock().RealTime();
    // The level is dereferenced without a check, so the caller must provide one.
    LevelModel& level = *quit.LevelModel;
    auto& event = CreateLevelEvent(AnalyticsConstants::GGameQuit, level).AddParam("time_1s", quit.Time);
    AddGameCounts(event)
        .AddParamWithValidation("boosters", BoostersUsageJson(level))
        .AddParam("hint_usage", LevelAnalytics::GetHintUsage(level))
        .AddParam("piece_amount", quit.PieceAmount)
        .AddParam("piece_spawn", quit.PieceSpawn)
        .AddParam("match_success", quit.MatchSuccess)
        .AddParam("piece_available", quit.PieceAvailable)
        .AddParam("swipe_deck", quit.SwipeDeck)
        .AddParam("match_failed", quit.MatchFailed)
        .AddParam("group_started", quit.GroupStarted)
        .AddParam("group_finished", quit.GroupFinished)
        .AddParam("magnet_force", LevelAnalytics::GetMagnetForce());
    ModifyLevelEvent(event, AnalyticsConstants::GGameQuit, level).Send();
}

}  // namespace vellicor::game
