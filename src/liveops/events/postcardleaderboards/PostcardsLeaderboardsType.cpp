/*
 * Holds the fixed description of this event type, which the shared event code reads in place of
 * type-specific code. It covers the identity, levels, reminders, deeplink, onboarding, life cycle
 * and packages. The table is built once from constants and two helpers: one adapts the common
 * onboarding steps, the other adds the time zone to state reports. TimeZoneHours is shared with
 * the requests to the leaderboard server, so both report the same offset.
 */
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsType.h"

#include "liveops/events/core/common/EventsTimerBehaviour.h"
#include "liveops/events/kit/stages/StageReminders.h"

namespace vellicor::postcardleaderboards {

namespace {

// Starts from the common six-step table and edits the local copy, so a change to the common steps
// carries over to this type.
events::OnboardingTable LeaderboardsOnboarding() {
    using enum events::OnboardingTrigger;
    events::OnboardingTable table = events::OnboardingTable::SixSteps();
    table.TotalSteps = 7;
    // Takes out all the rows for the promo popup click; the row for opening the leaderboard screen
    // is then added at the end.
    std::erase_if(table.Rows, [](const events::OnboardingRow& row) { return row.Trigger == PromoPopupClick; });
    table.Rows.push_back({OpenLeaderboardScreen, 6, 6, 7, "7"});
    return table;
}

// The table stores this function and not its result, so the offset is worked out at each call and
// follows a change of the device's time zone.
platform::EventArgs TimeZoneOfState() {
    return {{"time_zone", TimeZoneHours()}};
}

}  // namespace

int TimeZoneHours() {
    // Some zones lie beyond the accepted range: an offset of +13 or +14 hours is sent as 12.
    return std::clamp(events::LocalUtcOffset().Hours(), -12, 12);
}

const events::TimedTypeInfo& PostcardsLeaderboardsType() {
    using namespace events;
    using enum RetireStep;
    using enum LevelMoment;
    // A local static is built on the first call, and the language makes that safe across threads.
    // The reference returned stays valid until the program ends, so callers may keep it.
    static const TimedTypeInfo info{
        .Type = {.Id = EventTypeIds::PostcardLeaderboardsId,
                 .Name = "postcard-leaderboards",
                 .Version = "1.5.0",
                 .ModuleDirectory = "com.talvenor.events.postcards-leaderboards",
                 .EnableKey = "events_postcards_leaderboards_enabled",
                 .Config = ConfigRules::FourPackages(false),
                 .Counts = FinishedCount::AllAndWon,
                 .Backing = RecordBacking::StorageFromPlain,
                 .ReportsCodecErrors = true,
                 .Levels = {.Hears = {Started, Won, PreLose, Lost}},
                 .OwnLevels = {"postcardleaderboard", "pl_"},
                 .Income = {.ForcesOneOnZeroBase = false, .ReportsZero = false},
                 .Reminders =
                     StageReminders(TimeSpan(17, 58, 0), "postcard_leaderboards_", "um_postcards_leaderboards_"),
                 .Deeplink = {.Target = "postcardsleaderboards",
                              .Placement = "g_event_reminder",
                              .NeedsLaunch = true,
                              .NeedsTimeLeft = true,
                              .ReportsRefusedEvent = false},
                 .Onboarding = LeaderboardsOnboarding(),
                 .Awards = AwardPick::ByStage,
                 .Rewarded = {.Key = "postcards_leaderboards_keys_rewarded",
                              .NoPopupKey = "postcards_leaderboards_keys_rewarded_no_popup"},
                 .Texts = {.Prefix = "um_postcards_leaderboards_"},
                 .StateAdditions = TimeZoneOfState},
        .Lifecycle = {.OpenChecks = {OpenCheck::Terminated, OpenCheck::ConditionsPending, OpenCheck::FinishPopupShown,
                                     OpenCheck::SeenFinished},
                      .OpenerChecksDiskSpace = true,
                      .Retire = {HideBanner, Announce, StopWork, Unregister, Drop, CloseScreens, ClosePopups,
                                 WithdrawWidget}},
        .Packages = {.LocalizationAsset = "PostcardsLeaderboardsLocalizationFiles_Full.asset",
                     .SwapAsset = "PostcardsLeaderboardsLocalizationSwapDictData.asset",
                     .FallbackSegment = 0,
                     .FallbackIsAlwaysStored = true,
                     .HasCrossCheck = true}};
    return info;
}

}  // namespace vellicor::postcardleaderboards
