/*
 * Builds complete sets of event rules for the tests, several of them by copying another sample and
 * changing what differs. SampleCards is spelled out in full and feeds SampleRace and SampleBook,
 * and SampleBook feeds SampleHoliday; SampleMoves takes the rules of water sort and feeds
 * SampleTeam and SampleMap. A change to one sample therefore reaches those built on it, unless
 * they overwrite the same option. The functions return by value and share no state, so a test may
 * alter its copy.
 */
#include "tests/liveops/events/kit/SampleTypes.h"

#include "liveops/events/watersort/WaterSortType.h"

namespace vellicor::events {

namespace {

// Rows differ in kind and in the name taken from it, but share one title and body, so a test can't
// tell them apart by text. Options other than the time of day keep their defaults until the caller
// sets them on the result.
ReminderRules FiveSampleReminders(TimeSpan timeOfDay) {
    using enum ReminderKind;
    ReminderRules rules{.TimeOfDay = timeOfDay};
    for (ReminderKind kind : {Start, LastDay, SecondDay, ThreeDaysLeft, FiveDaysLeft}) {
        rules.Rows.push_back({kind, EnumName(kind), "title", "body"});
    }
    return rules;
}

OnboardingTable SampleMapOnboarding() {
    using enum OnboardingTrigger;
    // The braces fill the table by position, so the values must follow the order of the fields. A
    // trigger may stand in more than one row: OpenEventScreen comes with 1, 1, 2 and again, after
    // CompleteLevel, with 5, 5, 6.
    return {6,
            3,
            {{BannerClick, 0, 0, 1, "1.1"},
             {DeeplinkClick, 0, 0, 1, "1.4"},
             {OpenEventScreen, 1, 1, 2, "2"},
             {OpenTutorial, 2, 2, 3, ""},
             {StartLevel, 2, 3, 4, "4"},
             {CompleteLevel, 4, 4, 5, "5"},
             {OpenEventScreen, 5, 5, 6, "6"}}};
}

}  // namespace

TimedTypeInfo SampleCards() {
    using enum RetireStep;
    // Designated initializers must keep the order in which the fields are declared, and a field
    // left out here takes its default.
    TimedTypeInfo info{.Type = {.Name = "cards",
                                .Version = "1.8.4",
                                .Compatibility = {"1.5.0"},
                                .Config = ConfigRules::FourPackages(false),
                                .Counts = FinishedCount::AllAndWon,
                                .Backing = RecordBacking::Storage,
                                .Gradual = GradualRules{.UnlockResetsBannerReport = true},
                                .Levels = {.Hears = {LevelMoment::Started, LevelMoment::Won},
                                           .AfterTimeout = {LevelMoment::Won},
                                           .HearsEveryStart = true},
                                .Reminders = FiveSampleReminders(TimeSpan(18, 58, 0)),
                                .Deeplink = {.Target = "cards",
                                             .Placement = "g_event_reminder",
                                             .NeedsLaunch = true,
                                             .NeedsTimeLeft = true,
                                             .NeedsUnlock = DeeplinkRules::Unlock::Passed,
                                             .LockedEndsSearch = true},
                                .Onboarding = OnboardingTable::SixSteps(),
                                .Awards = AwardPick::ByStage,
                                .Rewarded = {.Key = "picture", .NoPopupKey = "plain", .NoAdsStartsLevel = false},
                                .Texts = {.Prefix = "cards_"}},
                       .Lifecycle = {.RestartsWaitingConditions = true,
                                     .Freezes = LifecycleRules::Freeze::Synced,
                                     .SeenAtFinish = LifecycleRules::AlsoSeen::LockedProgress,
                                     .FinishClosesPromo = true,
                                     .OpenChecks = {OpenCheck::Terminated, OpenCheck::ConditionsPending,
                                                    OpenCheck::FinishPopupShown, OpenCheck::SeenFinished},
                                     .OpenerChecksDiskSpace = true,
                                     .Retire = {HideBanner, NotifyFinished, Announce, StopWork, StopSounds, Unregister,
                                                Drop, ClosePopups, CloseScreens, WithdrawWidget}},
                       .Packages = {.FallbackSegment = 0, .HasCrossCheck = true},
                       .PromoShownFlag = 2};
    info.Type.Reminders.LastDayNeedsProgress = true;
    info.Type.Reminders.LeastDaysForMiddleReminders = 7;
    return info;
}

TimedTypeInfo SampleRace() {
    TimedTypeInfo info = SampleCards();
    EventTypeInfo& type = info.Type;
    type.Name = type.Deeplink.Target = "race";
    type.Compatibility = {};
    type.Backing = RecordBacking::StorageFromPlain;
    // An empty Gradual leaves this type without a lock, which is why NeedsUnlock below becomes
    // NotNeeded.
    type.Gradual.reset();
    // Replaces the whole set, so HearsEveryStart, which SampleCards turns on, goes back to its
    // default.
    type.Levels = {.Hears = {LevelMoment::Started, LevelMoment::Won, LevelMoment::PreLose, LevelMoment::Lost},
                   .AfterTimeout = {LevelMoment::Won, LevelMoment::Lost}};
    type.Deeplink.NeedsUnlock = DeeplinkRules::Unlock::NotNeeded;
    type.Rewarded.NoAdsStartsLevel = true;
    type.Onboarding.TotalSteps = 7;
    // Without a promo popup there is no click on it to wait for. The row pushed next ends at 7, in
    // line with the new TotalSteps.
    std::erase_if(type.Onboarding.Rows, [](auto& row) { return row.Trigger == OnboardingTrigger::PromoPopupClick; });
    type.Onboarding.Rows.push_back({OnboardingTrigger::OpenLeaderboardScreen, 6, 6, 7, "7"});

    LifecycleRules& life = info.Lifecycle;
    // The right side is built in full before the assignment, so it still reads the old OpenChecks
    // and Retire. Options not named here, such as Freezes and FinishClosesPromo, fall back to
    // their defaults.
    life = {.OpenChecks = life.OpenChecks, .OpenerChecksDiskSpace = true, .Retire = life.Retire};
    std::erase(life.Retire, RetireStep::NotifyFinished);
    info.PromoShownFlag = 0;
    return info;
}

TimedTypeInfo SampleMoves() {
    TimedTypeInfo info = watersort::WaterSortType();
    info.Type.Name = info.Type.Deeplink.Target = "moves";
    info.Type.EnableKey = "events_sample_enabled";
    return info;
}

TimedTypeInfo SampleTeam() {
    TimedTypeInfo info = SampleMoves();
    info.Type.Name = info.Type.Deeplink.Target = "team";
    info.Type.Gradual = {.ScreenSkipsGate = false, .ShownBannerIsOfferedAtLaunch = false};
    info.Type.Levels.AfterTimeout = {LevelMoment::Won};
    info.Type.Deeplink.NeedsUnlock = DeeplinkRules::Unlock::PassedOrUngated;
    info.Type.Deeplink.LockedEndsSearch = false;
    info.Lifecycle.Freezes = LifecycleRules::Freeze::Any;
    info.Lifecycle.SeenAtFinish = LifecycleRules::AlsoSeen::LockedProgress;
    info.Lifecycle.IgnoresLateWin = true;
    std::erase(info.Lifecycle.Retire, RetireStep::NotifyFinished);
    // No fallback segment at all, which differs from segment 0, the value that SampleCards uses.
    info.Packages.FallbackSegment.reset();
    return info;
}

TimedTypeInfo SampleMap() {
    TimedTypeInfo info = SampleMoves();
    info.Type.Name = "map";
    info.Type.Gradual.reset();
    info.Type.Levels = {};
    // Replaces the link rules as a whole, so the target has to be given again and nothing set by
    // water sort stays.
    info.Type.Deeplink = {.Target = "map",
                          .Placement = "g_deeplink",
                          .ReportsRefusedEvent = false,
                          .Onboarding = DeeplinkRules::Contact::BeforeOpening};
    info.Type.Onboarding = SampleMapOnboarding();
    info.Type.Texts.ReportsFailure = true;
    info.Type.Sounds = SoundMarker::EventAndPart;
    info.Lifecycle.WatchesCompletionLast = true;
    info.Lifecycle.SeenAtFinish = LifecycleRules::AlsoSeen::Nothing;
    info.Lifecycle.BannerRetires = false;
    info.Lifecycle.OpenChecks = {OpenCheck::Terminated, OpenCheck::NotPlayable};
    info.Packages.FallbackIsAlwaysStored = true;
    info.PromoShownFlag = 1;
    return info;
}

TimedTypeInfo SampleBook() {
    using enum EventPackageType;
    TimedTypeInfo info = SampleCards();
    EventTypeInfo& type = info.Type;
    type.Name = "book";
    type.Compatibility = {"1.12.0", false};
    // Replaces the four-package rules of SampleCards: this type asks for a banner and levels, and
    // the lack of either gives no_data.
    type.Config = {{{ConfigNeed::Package, "banner", "no banner in {0}", Banner, ExceptionReason::no_data},
                    {ConfigNeed::Package, "levels", "no levels in {0}", Levels, ExceptionReason::no_data}}};
    type.Cached = CachedIds::Active;
    type.Counts = FinishedCount::None;
    type.Levels = {.Hears = {LevelMoment::Started, LevelMoment::Won, LevelMoment::Lost, LevelMoment::Scored},
                   .NoModesMeansAll = false};
    // Starts from fresh rules, so LastDayNeedsProgress and the limit of 7 days from SampleCards
    // are gone. CountsFromLastReminder has to be set after this line, or it would be lost too.
    type.Reminders = FiveSampleReminders(TimeSpan(18, 28, 0));
    type.Reminders.CountsFromLastReminder = true;
    type.Texts.PartsByPackage = true;
    type.Sounds = SoundMarker::None;
    return info;
}

TimedTypeInfo SampleHoliday() {
    TimedTypeInfo info = SampleBook();
    info.Type.Name = "holiday";
    info.Type.Counts = FinishedCount::AllOnly;
    // Goes in front of the two package rules of SampleBook, so the list has the specific data
    // first, then the banner, then the levels.
    info.Type.Config.Rules.insert(info.Type.Config.Rules.begin(), {ConfigNeed::SpecificData, "ev_{0}", "no data"});
    return info;
}

}  // namespace vellicor::events
