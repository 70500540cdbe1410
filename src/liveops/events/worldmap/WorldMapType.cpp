/*
 * Builds the description of the world map event type: its config checks, reminders, onboarding
 * steps, level settings and lifecycle. Three helpers in the unnamed namespace each build one
 * table, and WorldMapType() gathers them into a function-local static. They therefore run once, on
 * the first call, and callers share a reference to the same constant object. Nearly everything
 * here is data, so a change usually means editing a row rather than logic.
 */
#include "liveops/events/worldmap/WorldMapType.h"

#include "liveops/events/core/Constants.h"
#include "liveops/events/worldmap/records/WorldMapRecords.h"

namespace vellicor::worldmap {

namespace {

events::ConfigRules WorldMapConfigRules() {
    using enum events::ConfigNeed;
    using enum events::EventPackageType;
    events::ConfigRules rules{{{Awards, "{0}", "awards are null or empty. ev id: {0}"},
                               {AwardIds, "{0}", "award is null or AwardId is 0. ev id: {0}"},
                               {Packages, "{0}", "packages are null or empty. ev id: {0}"}}};
    // Each of these four types gets a rule of its own, so that the message can name the package
    // that is null. The type is also stored in the rule as its last field, which the three rules
    // above leave out.
    for (events::EventPackageType type : {Banner, Resources, Localization, Levels}) {
        rules.Rules.push_back({Package, "{0}", EnumName(type) + " package null. ev id: {0}", type});
    }
    return rules;
}

events::ReminderRules WorldMapReminders() {
    using enum events::ReminderKind;
    auto row = [](events::ReminderKind kind, const std::string& name) {
        // The name "start" gives the id "worldmap_notiffication_start_" and the keys
        // "um_worldmap_notiffication_start_title" and "um_worldmap_notiffication_start_body". The
        // spelling of the prefix is part of all three, so changing one letter here changes the id
        // and both text keys.
        const std::string id = "worldmap_notiffication_" + name + "_";
        return events::ReminderRow{kind, id, "um_" + id + "title", "um_" + id + "body"};
    };
    return {.TimeOfDay = TimeSpan(18, 58, 0),
            .Rows = {row(Start, "start"), row(LastDay, "1dayleft"), row(SecondDay, "day_2"),
                     row(ThreeDaysLeft, "3daysleft"), row(FiveDaysLeft, "5daysleft")},
            .LastDayNeedsProgress = true,
            .LeastDaysForMiddleReminders = 7};
}

events::OnboardingTable WorldMapOnboarding() {
    using enum events::OnboardingTrigger;
    // The numbers of the rows form a chain: the third number of one row is where a later row
    // begins, and the last is 6, the same as TotalSteps. StartLevel spans 2 to 3, so it covers
    // both the state before OpenTutorial and the one after it. OpenEventScreen has two rows, which
    // differ by their numbers: 1 and 5.
    return {.TotalSteps = 6,
            .TutorialStep = 3,
            .Rows = {{BannerClick, 0, 0, 1, "1.1"},
                     {WidgetClick, 0, 0, 1, "1.2"},
                     {PromoPopupClick, 0, 0, 1, "1.3"},
                     {DeeplinkClick, 0, 0, 1, "1.4"},
                     {OpenEventScreen, 1, 1, 2, "2"},
                     {OpenTutorial, 2, 2, 3, ""},
                     {StartLevel, 2, 3, 4, "4"},
                     {CompleteLevel, 4, 4, 5, "5"},
                     {OpenEventScreen, 5, 5, 6, "6"}}};
}

}  // namespace

const events::TimedTypeInfo& WorldMapType() {
    using namespace events;
    using enum RetireStep;
    // Designated initializers must follow the order in which the struct declares its fields, so a
    // new entry goes where its field stands there, not simply at the end.
    static const TimedTypeInfo info{
        .Type = {.Id = EventTypeIds::WorldMapId,
                 .Name = "world-map",
                 .Version = "1.0.0",
                 .ModuleDirectory = "com.talvenor.events.worldmap",
                 .EnableKey = "world_map_module",  // an object; see WorldMapConfigParams
                 .Config = WorldMapConfigRules(),
                 .Cached = CachedIds::Started,
                 .Levels = {.Hears = {LevelMoment::Started, LevelMoment::Won}, .HearsEveryStart = true},
                 .OwnLevels = {.Mode = "world-map"},
                 .Reminders = WorldMapReminders(),
                 .Deeplink = {.Target = "worldmap",
                              .Placement = "g_deeplink",
                              .Onboarding = DeeplinkRules::Contact::BeforeOpening},
                 .Onboarding = WorldMapOnboarding(),
                 .Rewarded = {.Key = "rewarded_ticket"},
                 .Texts = {.Prefix = "um_worldmap_",
                           .ReportsFailure = true,
                           .AllFallBack = true,
                           .TimerPrefix = "um_timer_"}},
        .Lifecycle = {.DurationFixedByBalance = true,
                      .LateStartCountsScreen = true,
                      .WatchesCompletionLast = true,
                      .BannerRetires = false,
                      .OpenChecks = {OpenCheck::Terminated, OpenCheck::NotPlayable, OpenCheck::ConditionsPending,
                                     OpenCheck::FinishPopupShown},
                      .Retire = {NotifyFinished, Announce, HideBanner, ClosePopups, StopWork, StopSounds, Unregister,
                                 Drop, WithdrawWidget, CloseScreens}},
        .Packages = {.LocalizationAsset = "WorldMapLocalizationFiles_Full.asset", .FallbackSegment = 1},
        .PromoShownFlag = WorldMapCommonFlags::PromoPopupShown};
    return info;
}

}  // namespace vellicor::worldmap
