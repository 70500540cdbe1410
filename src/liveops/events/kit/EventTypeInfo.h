#pragma once

#include <optional>
#include <string>
#include <vector>

#include "liveops/events/kit/ConfigRules.h"
#include "liveops/events/kit/EventRecordFile.h"
#include "liveops/events/kit/GradualGate.h"
#include "liveops/events/kit/Income.h"
#include "liveops/events/kit/Onboarding.h"
#include "liveops/events/kit/Reminders.h"

namespace vellicor::events {

// The events that the service is asked to keep in this device's configuration.
enum class CachedIds { All, Started, Active };
// The finished events that a type counts when the game asks.
enum class FinishedCount { None, AllOnly, AllAndWon };

enum class LevelMoment { Started, Won, PreLose, Lost, Scored };

// Which levels of the main game reach a type's events.
struct AnyLevelRules {
    std::vector<LevelMoment> Hears;
    std::vector<LevelMoment> AfterTimeout;  // one of these still counts after the time has run out
    bool NoModesMeansAll = true;            // if the game gives no list of counted modes
    bool HearsEveryStart = false;           // also of a level whose mode doesn't count
};

// What the game's analytics call the levels of the events' own that are played on its board.
struct OwnLevelWords {
    std::string Mode;       // if it is empty, they are of the mode "event_level"
    std::string NumPrefix;  // before the level's number; if it is empty, they have none
};

struct DeeplinkRules {
    enum class Unlock { NotNeeded, Passed, PassedOrUngated };
    enum class Contact { NotCounted, AfterSearch, BeforeOpening };  // the link as the onboarding's first step

    std::string Target, Placement;
    bool NeedsLaunch = false, NeedsTimeLeft = false;
    Unlock NeedsUnlock = Unlock::NotNeeded;
    bool LockedEndsSearch = false;    // for a link without an id; otherwise a locked event is skipped
    bool ReportsRefusedEvent = true;  // a link whose event can't be opened is reported with that event's id
    Contact Onboarding = Contact::NotCounted;
};

enum class AwardPick { First, ByStage, All, LowestValue };

struct RewardedRules {
    std::string Key, NoPopupKey;
    std::string NoAdsKey;  // for the popup of a player without adverts; if it is empty, NoPopupKey serves
    // The amount is written as the event's counter and the popup is sorted like the event's own. Otherwise the amount
    // is a plain "+5", and the popup lies just over the framework's.
    bool HasEventLook = false;
    bool NoAdsStartsLevel = true;
};

struct TextRules {
    std::string Prefix;           // of the type's keys, as in "um_sort_"
    bool PartsByPackage = false;  // each package's texts are a part under its name, all of the same priority
    bool ReportsFailure = false;  // to register them
    std::string LockedWidgetMask = "widget_levels_mask";
    bool AllFallBack = false;  // the game's own text stands in for any missing one
    std::string TimerPrefix;   // of a countdown's unit words; if it is empty, the type's prefix and "timer_"
};

// How the ids of an event's sounds are told from those of other events. Unmarked sounds are the game's own.
enum class SoundMarker { Event, EventAndPart, None };

// Everything in which one type of event differs from the others, except for code. A type has one constant of this.
struct EventTypeInfo {
    uint32_t Id = 0;
    std::string Name, Version, ModuleDirectory;
    std::string EnableKey;  // of the remote configuration; the type runs if its value is 1

    VersionRule Compatibility;
    ConfigRules Config;
    CachedIds Cached = CachedIds::All;
    FinishedCount Counts = FinishedCount::None;
    RecordBacking Backing = RecordBacking::Plain;
    bool ReportsCodecErrors = false;  // why a record in the local storage could not be decoded or encoded

    std::optional<GradualRules> Gradual;  // if there is none, its events are never locked
    AnyLevelRules Levels;
    OwnLevelWords OwnLevels;
    IncomeRules Income;
    ReminderRules Reminders;
    DeeplinkRules Deeplink;
    OnboardingTable Onboarding;
    AwardPick Awards = AwardPick::First;
    RewardedRules Rewarded;
    TextRules Texts;
    SoundMarker Sounds = SoundMarker::Event;
    platform::EventArgs (*StateAdditions)() = [] { return platform::EventArgs(); };  // to the report of each state

    AnalyticsEventMeta AnalyticsMeta(uint32_t eventId) const { return {eventId, Name, Version}; }
    void ReportFailure(const std::string& source, const AnalyticsWord& reason, const std::string& subject,
                       const std::string& message) const {
        EventsCoreAnalytics::GameHandledException(Name, Version, source, reason, subject, message);
    }
};

// What is done when an event goes away. The types differ in the order.
enum class RetireStep {
    NotifyFinished,  // if a type leaves it out, the game hears of the finish when the banner has gone
    HideBanner,
    Announce,  // raises EventTerminated
    StopWork,  // the opener, the downloads, the start conditions and the timers
    StopSounds,
    Unregister,
    Drop,  // moves the record to the finished list, and deletes the packages
    WithdrawWidget,
    ClosePopups,
    CloseScreens,
};

// A reason not to open an event's screen.
enum class OpenCheck {
    Terminated,
    NotActive,
    NotLaunched,
    NotPlayable,
    ConditionsPending,
    FinishPopupShown,
    SeenFinished
};

struct LifecycleRules {
    // A player has seen an event if its banner or its screen was shown. This also counts when it finishes.
    enum class AlsoSeen { Nothing, Completion, LockedProgress };
    // A running event stands still while its configuration forbids a launch.
    enum class Freeze { Never, Any, Synced };

    bool DurationFixedByBalance = false;     // otherwise each start takes the configured duration
    // An active event that is found over at the start still launches before it finishes: what has happened in time,
    // while the game was closed, may have won it.
    bool CatchesUpWhenOver = false;
    bool LateStartCountsScreen = false;      // an event found over at the start was seen by its screen, too
    bool RestartsWaitingConditions = false;  // the start conditions are checked again at each start, until the launch
    Freeze Freezes = Freeze::Never;
    bool WatchesCompletionLast = false;  // of all steps of the launch
    AlsoSeen SeenAtFinish = AlsoSeen::Nothing;
    bool IgnoresLateWin = false;  // otherwise a completion after the timeout turns the event into a won one
    bool FinishClosesPromo = false;
    // The finish popup hides the banner, and the event retires once that is gone, or when it shows again. Otherwise the
    // event retires as soon as the popup closes.
    bool BannerRetires = true;
    std::vector<OpenCheck> OpenChecks;
    bool OpenerChecksDiskSpace = false;
    std::vector<RetireStep> Retire;
    bool DeletesProgress = false;  // once the event can't come back
};

struct PackageRules {
    std::string LocalizationAsset;
    std::string SwapAsset;                   // the localization's table of swapped keys, if the type has one
    std::optional<uint8_t> FallbackSegment;  // whose balance serves if the player's own can't be used
    bool FallbackIsAlwaysStored = false;     // otherwise only the first balance may change the event's segment
    bool HasCrossCheck = false;
};

// The description of a type whose events are TimedEvents.
struct TimedTypeInfo {
    EventTypeInfo Type;
    LifecycleRules Lifecycle;
    PackageRules Packages;
    uint64_t PromoShownFlag = 0;  // among the flags of the common record; a type without one has no promo popup
};

}  // namespace vellicor::events
