/*
 * Holds the fixed description of the postcard event type: its ids and keys, package rules,
 * reminders, deeplink, lifecycle and localization assets. It is nearly all plain data, built once
 * and handed out by reference; PostcardSync, for one, reports its failures through the Type part.
 */
#include "liveops/events/postcard/PostcardType.h"

#include "liveops/events/kit/stages/StageReminders.h"
#include "liveops/events/postcard/PostcardRecords.h"

namespace vellicor::postcard {

// The description is built on the first call, which also spares it any dependence on the order in
// which globals of different source files are initialized. Nothing that the initializer calls may
// call PostcardType again, as entering it anew during the initialization is undefined.
const events::TimedTypeInfo& PostcardType() {
    using namespace events;
    using enum RetireStep;
    // Designated initializers must follow the order in which the members are declared, so a new
    // entry can't be put just anywhere. A member that isn't named gets its default. The local
    // using lines allow short names such as HideBanner in the Retire list.
    static const TimedTypeInfo info{
        .Type = {.Id = EventTypeIds::PostcardId,
                 .Name = "postcard",
                 .Version = "1.8.4",
                 .ModuleDirectory = "com.talvenor.events.postcard",
                 .EnableKey = "events_postcard_enabled",
                 .Compatibility = {.OldestCompatible = "1.5.0"},
                 .Config = ConfigRules::FourPackages(false),
                 .Counts = FinishedCount::AllAndWon,
                 .Backing = RecordBacking::Storage,
                 .Gradual = GradualRules{.UnlockResetsBannerReport = true},
                 .Levels = {.Hears = {LevelMoment::Started, LevelMoment::Won}},
                 .OwnLevels = {"postcard", "postcard_"},
                 .Reminders = StageReminders(TimeSpan(18, 58, 0), "postcard_", "um_postcard_"),
                 .Deeplink = {.Target = "postcard",
                              .Placement = "g_event_reminder",
                              .NeedsLaunch = true,
                              .NeedsTimeLeft = true,
                              .NeedsUnlock = DeeplinkRules::Unlock::Passed,
                              .LockedEndsSearch = true,
                              .ReportsRefusedEvent = false},
                 .Onboarding = OnboardingTable::SixSteps(),
                 .Awards = AwardPick::ByStage,
                 .Rewarded = {.Key = "postcard_keys_rewarded",
                              .NoPopupKey = "postcard_keys_rewarded_no_popup",
                              .NoAdsStartsLevel = false},
                 .Texts = {.Prefix = "um_postcard_"}},
        .Lifecycle = {.RestartsWaitingConditions = true,
                      .Freezes = LifecycleRules::Freeze::Synced,
                      .SeenAtFinish = LifecycleRules::AlsoSeen::LockedProgress,
                      .FinishClosesPromo = true,
                      .OpenChecks = {OpenCheck::Terminated, OpenCheck::ConditionsPending, OpenCheck::FinishPopupShown,
                                     OpenCheck::SeenFinished},
                      .OpenerChecksDiskSpace = true,
                      .Retire = {HideBanner, Announce, StopWork, Unregister, Drop, ClosePopups, NotifyFinished,
                                 CloseScreens, WithdrawWidget}},
        .Packages = {.LocalizationAsset = "PostcardLocalizationFiles_Full.asset",
                     .SwapAsset = "PostcardLocalizationSwapDictData.asset",
                     .FallbackSegment = 0,
                     .FallbackIsAlwaysStored = true,
                     .HasCrossCheck = true},
        .PromoShownFlag = PostcardCommonFlags::PromoPopupShown};
    // The object lives until the program's statics are destroyed, so callers may keep the
    // reference.
    return info;
}

}  // namespace vellicor::postcard
