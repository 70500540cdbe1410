#include "liveops/events/postcard/PostcardAnalytics.h"

#include <fmt/format.h>

#include <span>

#include "liveops/events/postcard/PostcardEvent.h"

namespace vellicor::postcard {

namespace {

using platform::TalvenorAnalytics;

constexpr size_t MostSyncedIdsInReport = 20;

TalvenorAnalytics& PostcardReport(const char* name, uint32_t eventId) {
    return TalvenorAnalytics::Create(name).AddParam("uid", eventId).AddParam("lo_type", PostcardType().Type.Name);
}

TalvenorAnalytics& PostcardStateReport(const char* name, uint32_t eventId, events::GeneralState state) {
    return PostcardReport(name, eventId)
        .AddParam("state", EnumName(state))
        .AddParam("module_ver", PostcardType().Type.Version);
}

TalvenorAnalytics& WithStanding(TalvenorAnalytics& report, PostcardAnalytics::Standing standing) {
    return report.AddParam("level_num", standing.LevelNum)
        .AddParam("stage", standing.Stage)
        .AddParam("segment_id", standing.Segment);
}

}  // namespace

void PostcardAnalytics::CurrencyGot(uint32_t value, const events::IncomeSource& source) const {
    PostcardReport("lo_currency_got", _event.EventId())
        .AddParam("segment_id", _event.Segment())
        .AddParam("value", value)
        .AddParam("currency_count", _event.Data().ProgressData.Currency)
        .AddParam("source", source.Source)
        .AddParam("module_ver", _event.Info().Version)
        .AddOptionalParam("boosters", !source.Boosters.empty(), source.Boosters)
        .Send();
}

void PostcardAnalytics::SendAnyLevel(const char* name, const events::AnyLevel& level) const {
    platform::EventArgs args = {{"uid", _event.EventId()},
                                {"lo_type", _event.Info().Name},
                                {"segment_id", _event.Segment()},
                                {"stage", _event.Progress().CurrentStageIndex()},
                                {"difficulty_level", level.Difficulty},
                                {"module_ver", _event.Info().Version}};
    if (!level.Id.empty()) args.emplace_back("level_id", level.Id);
    std::ranges::copy(_event.Additions(events::ReportKind::Level), std::back_inserter(args));
    TalvenorAnalytics::SendEvent(name, args);
}

void PostcardAnalytics::WidgetShow(Word type, int position, int amount, bool rewardedEnable) const {
    _event.Report().WidgetShow(GetWidgetAdditions(type, position, amount, rewardedEnable ? "rewarded" : nullptr));
}

void PostcardAnalytics::WidgetAction(Word action, Word type, int position, int amount, bool clickOnRewarded) const {
    _event.Report().WidgetAction(
        action, GetWidgetAdditions(type, position, amount, clickOnRewarded ? "double_currency" : nullptr));
}

platform::EventArgs PostcardAnalytics::GetWidgetAdditions(Word type, int position, int amount,
                                                          const char* boosters) const {
    const events::StageProgress& progress = _event.Progress();
    platform::EventArgs args = {
        {"position", std::to_string(position)},
        {"progress", progress.IsComplete() ? progress.LevelsTotal() : progress.CurrentLevelIndexGlobal()},
        {"segment_id", _event.Segment()},
        {"stage", progress.CurrentStageIndex()},
        {"state", EnumName(_event.Meta().GeneralState)},
        {"type", type.Text},
        {"lo_progress_source", std::string(_event.ProgressSource())}};
    if (amount >= 0) args.emplace_back("value", amount);
    if (boosters) args.emplace_back("boosters", std::string(boosters));
    if (_event.IsThroughProgress()) args.emplace_back("currency_count", progress.Data().Currency);
    return args;
}

void PostcardAnalytics::OnEventMigration(uint32_t eventId, Standing standing) {
    WithStanding(PostcardStateReport("lo_migrated", eventId, events::GeneralState::Active), standing).Send();
}

void PostcardAnalytics::OnFinishedEventMigration(uint32_t eventId) {
    PostcardStateReport("lo_migrated", eventId, events::GeneralState::Finished).Send();
}

void PostcardAnalytics::OnSyncCurrent(uint32_t eventId, events::GeneralState state, Standing after, Standing before) {
    WithStanding(PostcardStateReport("lo_synced", eventId, state), after)
        .AddParam("message",
                  fmt::format("segment_id:{}, stage:{}, level_num:{}", before.Segment, before.Stage, before.LevelNum))
        .Send();
}

void PostcardAnalytics::OnSyncFinished(const std::vector<uint32_t>& syncedIds) {
    if (syncedIds.empty()) return;
    const auto listed = std::span(syncedIds).first(std::min(syncedIds.size(), MostSyncedIdsInReport));
    TalvenorAnalytics::Create("lo_synced")
        .AddParam("lo_type", PostcardType().Type.Name)
        .AddParam("state", EnumName(events::GeneralState::Finished))
        .AddParam("module_ver", PostcardType().Type.Version)
        .AddParam("message", fmt::format("{}", fmt::join(listed, ", ")))
        .Send();
}

}  // namespace vellicor::postcard
