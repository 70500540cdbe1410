/*
 * Describes the team goal to the common event code as one constant table. The Type part holds its
 * identity, level signals, reminders, deeplink, onboarding and rewarded keys, and the Lifecycle
 * part holds the rules for starting, finishing and retiring. There is no logic here, so a change
 * of behaviour is a change of a value.
 */
#include "liveops/events/teamgoal/TeamGoalType.h"

#include "liveops/events/teamgoal/records/TeamGoalRecords.h"

namespace vellicor::teamgoal {

// Callers get a reference to one shared object, which lives until the program ends, so they may
// keep the reference.
const events::TimedTypeInfo& TeamGoalType() {
    using namespace events;
    using enum RetireStep;
    // Built on the first call, and just once even if several threads call together, as the
    // language ensures for a local static. The initializers must stay in the order in which the
    // structs declare their members. The lists differ on purpose: wins and pre-loses are heard,
    // but AfterTimeout names the win alone. Both reminder rows share one time of day, 10:30.
    static const TimedTypeInfo info{
        .Type = {.Id = EventTypeIds::TeamGoalId,
                 .Name = "team-goal",
                 .Version = "1.6.1",
                 .ModuleDirectory = "com.talvenor.events.teamgoal",
                 .EnableKey = "events_teamgoal_enabled",
                 .Config = ConfigRules::FourPackages(true),
                 .Cached = CachedIds::Started,
                 .Gradual = GradualRules{.ScreenSkipsGate = false, .ShownBannerIsOfferedAtLaunch = false},
                 .Levels = {.Hears = {LevelMoment::Won, LevelMoment::PreLose}, .AfterTimeout = {LevelMoment::Won}},
                 .Income = {.IgnoresNegativeCoefficient = true, .ReportsZero = false},
                 .Reminders =
                     {.TimeOfDay = TimeSpan(10, 30, 0),
                      .Rows = {{ReminderKind::Start, "teamgoal_notiffication_start_",
                                "um_team_goal_notification_start_title", "um_team_goal_notification_start_body"},
                               {ReminderKind::LastDay, "teamgoal_notiffication_1dayleft_",
                                "um_team_goal_notification_1dleft_title", "um_team_goal_notification_1dleft_body"}}},
                 .Deeplink = {.Target = "team-goal",
                              .Placement = "g_deeplink",
                              .NeedsUnlock = DeeplinkRules::Unlock::PassedOrUngated,
                              .Onboarding = DeeplinkRules::Contact::AfterSearch},
                 .Onboarding = OnboardingTable::FiveSteps(),
                 .Rewarded = {.Key = "teamgoal_moves_rewarded",
                              .NoPopupKey = "teamgoal_moves_rewarded_no_popup",
                              .HasEventLook = true},
                 .Texts = {.Prefix = "um_team_goal_"}},
        .Lifecycle = {.DurationFixedByBalance = true,
                      .CatchesUpWhenOver = true,
                      .LateStartCountsScreen = true,
                      .Freezes = LifecycleRules::Freeze::Any,
                      .SeenAtFinish = LifecycleRules::AlsoSeen::LockedProgress,
                      .IgnoresLateWin = true,
                      .OpenChecks = {OpenCheck::Terminated, OpenCheck::NotActive, OpenCheck::NotLaunched,
                                     OpenCheck::ConditionsPending, OpenCheck::FinishPopupShown,
                                     OpenCheck::SeenFinished},
                      .Retire = {HideBanner, Announce, StopWork, Unregister, Drop, ClosePopups, CloseScreens,
                                 WithdrawWidget},
                      .DeletesProgress = true},
        .Packages = {.LocalizationAsset = "TeamGoalLocalizationFiles_Full.asset"},
        .PromoShownFlag = TeamGoalCommonFlags::PromoPopupShown};
    return info;
}

}  // namespace vellicor::teamgoal
