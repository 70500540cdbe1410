/*
 * Defines optional interfaces, one for each kind of extra work that an event type can take on, and
 * the data they exchange. The framework asks a type for a feature by its interface and skips the
 * type if it gets null, as EventsController does for win screen widgets. Methods with an empty
 * body or an empty result may be left alone by a type; the pure ones must be written by whoever
 * supplies that feature.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/Object.h"
#include "liveops/events/core/records/EventRecords.h"

// The parts that an event type may supply: it registers them with AddFeature.

namespace vellicor::engagement {
struct RewardedDynamicContentData;
}
namespace vellicor::ui::cards {
struct JexoWalletDataPair;
struct JexoWidgetDataPair;
// WidgetSetups holds this type by value, so code that fills, reads or destroys such a vector must
// include the full definition. The shared pointers to the other card types don't need that.
struct JexoWidgetSetup;
}  // namespace vellicor::ui::cards

namespace vellicor::events {

class EventDeeplink;
class EventNotificationIntent;
class EventWinScreenWidgetBase;

// Hears about the levels of the main game.
class IEventTypeFeatureAnyLevels {
public:
    virtual ~IEventTypeFeatureAnyLevels() = default;
    // The four calls do nothing by default, so a type overrides only the stages of a level that
    // matter to it.
    virtual void AnyLevelStarted(const AnyLevel& level) {}
    virtual void AnyLevelCompleted(const AnyLevel& level, const AnyLevelResult& result) {}
    virtual void AnyLevelPreLose(const AnyLevel& level, const AnyLevelResult& result) {}
    virtual void AnyLevelLose(const AnyLevel& level, const AnyLevelResult& result) {}
};

class IEventTypeFeatureScorePoints {
public:
    virtual ~IEventTypeFeatureScorePoints() = default;
    virtual void LevelScorePointsAchieved(const AnyLevel& level, uint32_t points, const AnyLevelResult& result) {}
};

class IEventTypeFeatureDeeplink {
public:
    virtual ~IEventTypeFeatureDeeplink() = default;
    virtual bool TryOpenByDeeplink(const EventDeeplink& deeplink) = 0;
};

class IEventTypeFeatureNotifications {
public:
    virtual ~IEventTypeFeatureNotifications() = default;
    virtual std::vector<EventNotificationData> GetNotifications() { return {}; }
    // The default false reports that the notification opened nothing.
    virtual bool TryOpenFromNotification(const EventNotificationIntent& intent) { return false; }
};

class IEventTypeFeaturePreWinScreenAnimation {
public:
    virtual ~IEventTypeFeaturePreWinScreenAnimation() = default;
    virtual bool TryShowPreWinScreenAnimation(Action onDone) = 0;
};

using RewardedContents = std::vector<std::shared_ptr<engagement::RewardedDynamicContentData>>;

class IEventTypeFeatureRewardedPopupContent {
public:
    virtual ~IEventTypeFeatureRewardedPopupContent() = default;
    virtual RewardedContents GetRewardedPopupData(EventRewardedPopupReason reason, int gameMode) = 0;
};

// A widget for a game that builds its win screen without cards.
struct WinScreenWidgetPair {
    std::shared_ptr<EventWinScreenWidgetBase> WidgetTemplate;
    std::shared_ptr<Object> Data;
    bool IsWallet = false;     // what the template says of itself
    uint32_t EventTypeId = 0;  // the public API fills it in
};

using WidgetCards = std::vector<std::shared_ptr<ui::cards::JexoWidgetDataPair>>;
using WidgetWallets = std::vector<std::shared_ptr<ui::cards::JexoWalletDataPair>>;
using WidgetSetups = std::vector<ui::cards::JexoWidgetSetup>;

class IEventTypeFeatureWinScreenWidgets {
public:
    virtual ~IEventTypeFeatureWinScreenWidgets() = default;
    // EventsController calls this right after the type's own start, and only if the game supplied
    // a setup under that type's id. A type must therefore work without it.
    virtual void SetupWidgetLogic(const WidgetSetups& setup) {}
    virtual WidgetCards GetWidgetsList(int gameMode) { return {}; }
    virtual WidgetWallets GetWalletsList(int gameMode) { return {}; }
    virtual std::vector<WinScreenWidgetPair> GetWidgets(int gameMode) { return {}; }
};

}  // namespace vellicor::events
