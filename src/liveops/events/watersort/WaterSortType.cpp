/*
 * Describes water sort to the kit as one constant table of names, keys and rules. The controller's
 * constructor passes it to its base, so that much of how the type behaves is set here as data, and
 * the controller and event classes add the code that is particular to water sort. Some entries are
 * relied on by that code and have to change together with it.
 */
#include "liveops/events/watersort/WaterSortType.h"

#include "liveops/events/watersort/records/WaterSortRecords.h"

namespace vellicor::watersort {

// Returns the same object on each call, so callers may keep the reference for the whole run.
const events::TimedTypeInfo& WaterSortType() {
    using namespace events;
    using enum RetireStep;
    // Built on the first call, which keeps it independent of the order in which other statics are
    // set up. Members must stay in the order of their declaration, and those left out take their
    // defaults. OnLevel() treats whatever is not a win as an estimate, so a moment added to Levels
    // would be estimated too. DeletesProgress removes the saved record with the event, and so
    // SaveProgress() must not write after termination. The reminders' time of day is half past
    // ten.
    static const TimedTypeInfo info{
        .Type = {.Id = EventTypeIds::WaterSortId,
                 .Name = "watersort",
                 .Version = "1.10.2",
                 .ModuleDirectory = "com.talvenor.events.watersort",
                 .EnableKey = "events_watersort_enabled",
                 .Config = ConfigRules::FourPackages(true),
                 .Cached = CachedIds::Started,
                 .Gradual = GradualRules{},
                 .Levels = {.Hears = {LevelMoment::Won, LevelMoment::PreLose},
                            .AfterTimeout = {LevelMoment::Won, LevelMoment::PreLose}},
                 .Income = {.IgnoresNegativeCoefficient = true, .ReportsZero = false},
                 .Reminders = {.TimeOfDay = TimeSpan(10, 30, 0),
                               .Rows = {{ReminderKind::Start, "watersort_notiffication_start_",
                                         "um_sort_notification_start_title", "um_sort_notification_start_body"},
                                        {ReminderKind::LastDay, "watersort_notiffication_1dayleft_",
                                         "um_sort_notification_1dleft_title", "um_sort_notification_1dleft_body"}}},
                 .Deeplink = {.Target = "watersort",
                              .Placement = "g_deeplink",
                              .NeedsUnlock = DeeplinkRules::Unlock::Passed,
                              .LockedEndsSearch = true,
                              .Onboarding = DeeplinkRules::Contact::AfterSearch},
                 .Onboarding = OnboardingTable::FiveSteps(),
                 .Rewarded = {.Key = "watersort_moves_rewarded",
                              .NoPopupKey = "watersort_moves_rewarded_no_popup",
                              .NoAdsKey = "watersort_moves_noads_rewarded",
                              .HasEventLook = true},
                 .Texts = {.Prefix = "um_sort_"}},
        .Lifecycle = {.DurationFixedByBalance = true,
                      .LateStartCountsScreen = true,
                      .SeenAtFinish = LifecycleRules::AlsoSeen::Completion,
                      .OpenChecks = {OpenCheck::Terminated, OpenCheck::NotActive, OpenCheck::NotLaunched,
                                     OpenCheck::ConditionsPending, OpenCheck::FinishPopupShown,
                                     OpenCheck::SeenFinished},
                      .Retire = {NotifyFinished, HideBanner, Announce, StopWork, Unregister, Drop, WithdrawWidget,
                                 ClosePopups, CloseScreens},
                      .DeletesProgress = true},
        .Packages = {.LocalizationAsset = "WaterSortLocalizationFiles_Full.asset", .FallbackSegment = 1},
        .PromoShownFlag = WaterSortCommonFlags::PromoPopupShown};
    return info;
}

}  // namespace vellicor::watersort
