/*
 * Builds the analytics arguments of the leaderboard event and sends the reports that are its own.
 * Small groups of arguments (identity, progress source, standing in the current stage) are joined
 * into one list per report. Some methods return such a list for a report that is sent elsewhere,
 * some send through TalvenorAnalytics directly, and the widget ones go through the event's
 * Report(). No state is kept apart from the reference to the event, so the values are those of the
 * moment of the call.
 */
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsAnalytics.h"

#include <fmt/format.h>

#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsEvent.h"

namespace vellicor::postcardleaderboards {

namespace {

using platform::EventArgs;
using platform::TalvenorAnalytics;

// Keeps the order of the groups and doesn't merge equal names: if two groups share an argument, it
// appears twice in the result.
EventArgs Joined(std::initializer_list<EventArgs> groups) {
    EventArgs all;
    for (const EventArgs& group : groups) all.insert(all.end(), group.begin(), group.end());
    return all;
}

EventArgs ArgsOfOne(const char* name, platform::EventValue value) {
    return {{name, std::move(value)}};
}

// The names of enumerators are only known for small values.
const char* CrownName(MedalSubType crown) {
    using enum MedalSubType;
    // White is also the answer for None, so a caller has to ask IsMedal() first, as
    // RewardsClaimWithCustomMessage() does.
    return crown == Gold ? "Gold" : crown == Silver ? "Silver" : crown == Bronze ? "Bronze" : "White";
}

}  // namespace

// "id" is the analytics id from the event's meta, while "uid" is the id of this event.
EventArgs PostcardsLeaderboardsAnalytics::Identity() const {
    return {{"id", _event.Report().Meta().AnalyticsId}, {"uid", _event.EventId()}, {"lo_type", _event.Info().Name}};
}

EventArgs PostcardsLeaderboardsAnalytics::GetAdditionsDict() const {
    return ArgsOfOne("lo_progress_source", std::string(_event.ProgressSource()));
}

// Both values are 0 until a leaderboard is stored for the current stage, so a place of 0 means
// that there is no standing yet. Real places start at 1.
EventArgs PostcardsLeaderboardsAnalytics::GetTeamIdAndPlace() const {
    const auto stored = _event.BackendController().FindLeaderboard(_event.Progress().CurrentStageIndex());
    return {{"team_id", stored ? stored->LeaderboardResponse.Leaderboard.Id : 0},
            {"place", stored ? stored->LeaderboardResponse.Leaderboard.Place : 0}};
}

// Picks the extra arguments by the kind of report. An alert gets none, and a kind without a line
// of its own still gets the progress source.
EventArgs PostcardsLeaderboardsAnalytics::Additions(events::ReportKind report) const {
    using enum events::ReportKind;
    if (report == Alert) return {};
    if (report == Banner) return Joined({ArgsOfOne("time_zone", TimeZoneHours()), GetAdditionsDict()});
    if (report == RewardClaim) return Joined({ArgsOfOne("place", 0), GetAdditionsDict()});
    if (report == Level) return Joined({GetTeamIdAndPlace(), GetAdditionsDict()});
    if (report == Finish) return Joined({GetTeamIdAndPlace(), GetAdditionsDict(), _event.KeyTotals()});
    return GetAdditionsDict();
}

// Here the "team" is the number of the stage, and not the id of its leaderboard.
EventArgs PostcardsLeaderboardsAnalytics::ScreenShowAdditions() const {
    const uint32_t stage = _event.Progress().CurrentStageIndex();
    const auto stored = _event.BackendController().FindLeaderboard(stage);
    // Completion is tested first, so an event that was completed and has also run out is reported
    // as "completed".
    const std::string state = _event.IsComplete() ? "completed" : _event.IsFinished() ? "time_out" : "active";
    // On the third postcard the index is 2: "team_id" is 2 if its leaderboard is stored, and
    // "stage" is 3, counted from 1.
    const EventArgs standing = {{"team_id", stored ? stage : 0},
                                {"place", stored ? stored->LeaderboardResponse.Leaderboard.Place : 0},
                                {"stage", stage + 1},
                                {"progress", _event.Data().ProgressData.Analytics.CompletedLevelsCount},
                                {"state", state}};
    return Joined({standing, GetAdditionsDict()});
}

// The team and place are read from the current stage, whatever the stage argument says. They
// describe the finished postcard only if this is called before the progress moves on.
void PostcardsLeaderboardsAnalytics::StageFinish(uint32_t stage, uint32_t timeSec) const {
    const EventArgs own = {{"time_1s", timeSec},
                           {"segment_id", _event.Segment()},
                           {"stage", stage},
                           {"module_ver", _event.Info().Version}};
    TalvenorAnalytics::SendEvent("lo_stage_finish", Joined({Identity(), own, GetTeamIdAndPlace()}));
}

void PostcardsLeaderboardsAnalytics::RewardsClaimWithCustomMessage(uint32_t awardId, MedalSubType crown,
                                                                   uint32_t rank) const {
    std::string message = fmt::format("award:{}", awardId);
    // Award 7 with a gold crown at rank 1 gives "award:7,crown:Gold,rank:1". Without a medal the
    // message is just "award:7", though the rank still goes out as "place".
    if (IsMedal(crown)) message += fmt::format(",crown:{},rank:{}", CrownName(crown), rank);
    const EventArgs own = {{"time_1s", _event.Report().SecondsSinceStart()},
                           {"segment_id", _event.Segment()},
                           {"place", rank},
                           {"message", message},
                           {"module_ver", _event.Info().Version}};
    TalvenorAnalytics::SendEvent("lo_reward_claim", Joined({Identity(), own, GetAdditionsDict()}));
}

void PostcardsLeaderboardsAnalytics::SendCalibrationFinish(uint32_t teamId, uint32_t stage) const {
    TalvenorAnalytics::SendEvent("lo_calibration_finish", {{"id", _event.EventId()},
                                                           {"lo_type", _event.Info().Name},
                                                           {"segment_id", _event.Segment()},
                                                           {"team_id", teamId},
                                                           {"time_zone", TimeZoneHours()},
                                                           {"stage", stage}});
}

// "currency_count" is the stored total at the time of the call, so it includes the new value only
// if that was added before.
void PostcardsLeaderboardsAnalytics::CurrencyGot(uint32_t value, const events::IncomeSource& source,
                                                 events::StageLevelResult result) const {
    EventArgs own = {{"segment_id", _event.Segment()},
                     {"value", value},
                     {"currency_count", _event.Data().ProgressData.Currency},
                     {"source", source.Source},
                     {"module_ver", _event.Info().Version}};
    // Income that doesn't come from a level's result arrives with None, and the argument is then
    // left out instead of being sent empty. The same goes for the boosters.
    if (result != events::StageLevelResult::None) own.emplace_back("result", EnumName(result));
    if (!source.Boosters.empty()) own.emplace_back("boosters", source.Boosters);
    TalvenorAnalytics::SendEvent("lo_currency_got", Joined({Identity(), own}));
}

// Shared by the start, finish and lose reports, which differ in name only. The stage is the index
// from 0 here, unlike in ScreenShowAdditions().
void PostcardsLeaderboardsAnalytics::SendAnyLevel(const char* name, const events::AnyLevel& level) const {
    const EventArgs own = {{"segment_id", _event.Segment()},
                           {"stage", _event.Progress().CurrentStageIndex()},
                           {"difficulty_level", level.Difficulty},
                           {"module_ver", _event.Info().Version}};
    TalvenorAnalytics::SendEvent(name, Joined({Identity(), own, GetAdditionsDict()}));
}

void PostcardsLeaderboardsAnalytics::WidgetShow(Word type, int position, int amount, bool rewardedEnable) const {
    const EventArgs widget = _event.WidgetAdditions(type, position, amount, rewardedEnable ? "rewarded" : nullptr);
    _event.Report().WidgetShow(Joined({GetTeamIdAndPlace(), widget}));
}

// The flag travels in the boosters argument of WidgetAdditions(), as "double_currency" for a tap
// and as "rewarded" in WidgetShow(). A null stands for neither.
void PostcardsLeaderboardsAnalytics::WidgetAction(Word action, Word type, int position, int amount,
                                                  bool clickOnRewarded) const {
    const char* boosters = clickOnRewarded ? "double_currency" : nullptr;
    _event.Report().WidgetAction(
        action, Joined({GetTeamIdAndPlace(), _event.WidgetAdditions(type, position, amount, boosters)}));
}

}  // namespace vellicor::postcardleaderboards
