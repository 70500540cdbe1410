#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "engine/Event.h"
#include "engine/Math.h"
#include "engine/Namespaces.h"
#include "liveops/events/core/EventPlayRequest.h"

// What passes between the game, the framework and the event types.

namespace vellicor::events {

class IFastThemesAccess;

enum class EventFinishFilter : int32_t { All = 0, Win = 1 };
enum class EventsRewardType : int32_t { Hints = 1, Coins = 2, Custom = 3 };
enum class EventRewardedPopupReason : int32_t { GameOver = 0 };
enum class EventsAlertPopupType : int32_t { SomethingWrong = 0, NoInternet = 1, NoDiskSpace = 2 };

// The arguments are the event's type, its id and the player's segment in it.
using EventInfoEvent = Event<uint32_t, uint32_t, uint32_t>;

// The names of the boosters that were used in a level, and how often, in decimal.
using Boosters = std::map<std::string, std::string>;

// A level of the main game.
struct AnyLevel {
    std::string Id;  // in the catalogue, in decimal
    int Mode = 0;    // the number of the level's type
    int Difficulty = 0;
};

enum class RoundLogic { CeilToInt = 0, FloorToInt = 1, RoundToInt = 2 };

// How much of an event's usual income a level brings.
struct LevelIncome {
    float RewardCoefficient = 1;
    RoundLogic Round = RoundLogic::RoundToInt;
    bool ForceRoundToOne = false;
};

// How a level of the main game ended. The events of all types hear the same.
struct AnyLevelResult {
    int TimeSec = 0;
    events::Boosters Boosters;
    int Score = 0;
    bool IsDraw = false;  // a lost level that counts as a tie
    LevelIncome Income;
};

// How a level of an event ended.
struct EventLevelResult {
    uint32_t TimeSec = 0;
    events::Boosters Boosters;
    std::shared_ptr<Object> AdditionalData;
};

// The summary of a running event.
struct EventPlayInfo {
    uint32_t EventTypeId = 0;
    uint32_t EventId = 0;
    uint32_t FinishDateUnixSec = 0;
    uint32_t AvailableLevels = 0;  // 0 if the type does not count them
    EventLevelMode LevelsMode = EventLevelMode::Self;

    bool IsAnyLevels() const { return LevelsMode == EventLevelMode::Any; }
};

// A reminder that an event asks the game to schedule.
struct EventNotificationData {
    std::string NotificationId;  // one for each kind of reminder
    uint32_t TimeUnixSec = 0;
    std::string Title, Text;  // translated already
    std::string Intent;       // see EventNotificationIntent; may be empty
    uint32_t EventType = 0;
    uint32_t EventId = 0;
};

struct EventsFinishesInfo {
    uint32_t Total = 0;
    std::map<uint32_t, uint32_t> FinishesBySubs;  // by type id
};

struct EventsReward {
    EventsRewardType RewardType = EventsRewardType::Hints;
    uint32_t Amount = 0;
    std::string SpecificData;  // says what a custom reward is

    bool operator==(const EventsReward&) const = default;
};

// The colours of the win screen after a level of an event.
struct EventWinScreenData {
    Color GradientTop, GradientCenter, GradientBottom, OverlayTop, OverlayBottom, ButtonFill, Shadow;
    std::shared_ptr<IFastThemesAccess> ThemesAccess;
};

struct EventActionSheetData {
    Color TextDefault, TextDisabled, SheetBackground, BackgroundPressed, Separator;
};

}  // namespace vellicor::events
