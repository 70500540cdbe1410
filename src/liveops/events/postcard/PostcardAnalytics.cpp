/*
 * Fills in and sends the postcard event's analytics. Reports on currency, levels, migration and
 * sync are put together here, while those on widgets get their additions from the event and go out
 * through its Report(). The static methods take an id instead of an event, because they report on
 * stored records, and so read the name and version of the type from PostcardType().
 */
#include "liveops/events/postcard/PostcardAnalytics.h"

#include <fmt/format.h>

#include "liveops/events/postcard/PostcardEvent.h"

namespace vellicor::postcard {

namespace {

using platform::TalvenorAnalytics;

// Starts a report with the id and type. Nothing is sent until the caller ends its chain with
// Send(), so more parameters can still be added.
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
    // The value is this one gain, and currency_count is what the event holds when the report is
    // built. It includes the gain only if that was credited before the call.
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
    // A level without an id is reported without the parameter, not with an empty one. The event's
    // own additions come last.
    if (!level.Id.empty()) args.emplace_back("level_id", level.Id);
    std::ranges::copy(_event.Additions(events::ReportKind::Level), std::back_inserter(args));
    TalvenorAnalytics::SendEvent(name, args);
}

void PostcardAnalytics::WidgetShow(Word type, int position, int amount, bool rewardedEnable) const {
    // The flag turns into a word, or into null if it is off. WidgetAction uses another word for
    // it, so the two reports can't be matched by that value.
    _event.Report().WidgetShow(_event.WidgetAdditions(type, position, amount, rewardedEnable ? "rewarded" : nullptr));
}

void PostcardAnalytics::WidgetAction(Word action, Word type, int position, int amount, bool clickOnRewarded) const {
    _event.Report().WidgetAction(
        action, _event.WidgetAdditions(type, position, amount, clickOnRewarded ? "double_currency" : nullptr));
}

void PostcardAnalytics::OnEventMigration(uint32_t eventId, Standing standing) {
    WithStanding(PostcardStateReport("lo_migrated", eventId, events::GeneralState::Active), standing).Send();
}

void PostcardAnalytics::OnFinishedEventMigration(uint32_t eventId) {
    PostcardStateReport("lo_migrated", eventId, events::GeneralState::Finished).Send();
}

// The parameters carry the standing after the sync, and the message keeps the one before it as
// text: a level of 5, stage 1 and segment 2 give "segment_id:2, stage:1, level_num:5".
void PostcardAnalytics::OnSyncCurrent(uint32_t eventId, events::GeneralState state, Standing after, Standing before) {
    WithStanding(PostcardStateReport("lo_synced", eventId, state), after)
        .AddParam("message",
                  fmt::format("segment_id:{}, stage:{}, level_num:{}", before.Segment, before.Stage, before.LevelNum))
        .Send();
}

}  // namespace vellicor::postcard
