#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/time/JexoId.h"
#include "liveops/events/core/EventTypeFeatures.h"
#include "liveops/events/core/EventTypeProviders.h"
#include "net/kiv/KivStream.h"

// The game's only way to the event types. An operation that names a type reaches it if it is enabled. One that asks all
// types asks them in the game's order, and leaves out those that are hidden for the time being unless it says otherwise.
// While the framework is off there are no types, so every operation does nothing and returns an empty result.

namespace vellicor::events {

class IEventsAdapterLevels;
class SubControllerEventsProcessor;

class EventsPublicApiLevels {
public:
    explicit EventsPublicApiLevels(const SubControllerEventsProcessor& types) : _types(types) {}

    void AnyLevelStarted(const AnyLevel& level) const;
    void AnyLevelCompleted(const AnyLevel& level, const AnyLevelResult& result) const;
    void AnyLevelPreLose(const AnyLevel& level, const AnyLevelResult& result) const;
    void AnyLevelLose(const AnyLevel& level, const AnyLevelResult& result) const;
    void LevelScorePointsAchieved(const AnyLevel& level, uint32_t points, const AnyLevelResult& result) const;

    void EventLevelStarted(const EventPlayRequest& request) const;
    void EventsLevelProgressChanged(const EventPlayRequest& request, float progress) const;
    void EventLevelCompleted(const EventPlayRequest& request, const EventLevelResult& result) const;
    void EventLevelPreLose(const EventPlayRequest& request, const EventLevelResult& result) const;
    void EventLevelLose(const EventPlayRequest& request, const EventLevelResult& result) const;
    void ClearEventsLevelsProgress(uint32_t eventType, bool onlyLevelsInProgress) const;

    // The file is given by its name or by the hash of that. A missing file reads as empty.
    storage::Bytes GetBytesFromLevelPack(uint32_t eventType, uint32_t eventId, net::KivKey file) const;
    std::string GetStringFromLevelPack(uint32_t eventType, uint32_t eventId, net::KivKey file) const;

private:
    const SubControllerEventsProcessor& _types;
};

class EventsPublicApiUi {
public:
    explicit EventsPublicApiUi(const SubControllerEventsProcessor& types) : _types(types) {}

    Event<> ShowPopupRequest;                     // the game answers with TryShowPopup when it can
    Event<const JexoId&> TerminateWidgetRequest;  // the game removes that card or wallet
    void RequestShowPopup() const { ShowPopupRequest(); }
    void OnTerminateWidgetRequest(const JexoId& id) const { TerminateWidgetRequest(id); }

    // These stop at the first type that shows something.
    bool TryShowPopup(const Action& onPopupClosed) const;
    bool TryShowPopupOnWinScreen(const Action& onPopupClosed) const;
    bool TryShowPreWinScreenAnimation(const Action& onAnimationDone) const;

    std::string GetEventTitle(uint32_t eventType, uint32_t eventId) const;
    std::shared_ptr<EventWinScreenData> GetWinScreenData(uint32_t eventType, uint32_t eventId) const;
    std::shared_ptr<EventActionSheetData> GetActionSheetData(uint32_t eventType, uint32_t eventId) const;
    bool OpenEventScreen(uint32_t eventType, uint32_t eventId, const std::string& placement,
                         bool isBackToWinScreen = false) const;

    void SetupWidgetLogic(const WidgetSetups& setup) const;  // includes hidden types
    void SetupWidgetLogic(const WidgetSetups& setup, uint32_t eventTypeId) const;
    WidgetWallets GetWalletsList(int gameMode) const;
    WidgetCards GetWinScreenWidgetsList(int gameMode) const;
    std::vector<WinScreenWidgetPair> GetWinScreenWidgets(int gameMode) const;
    RewardedContents GetRewardedPopupData(EventRewardedPopupReason reason, int gameMode) const;

private:
    const SubControllerEventsProcessor& _types;
};

class EventsPublicApiEvents {
public:
    explicit EventsPublicApiEvents(SubControllerEventsProcessor& types) : _types(types) {}

    EventInfoEvent EventLaunched;
    EventInfoEvent EventFinished;
    EventInfoEvent EventLevelsValidated;

    bool IsEventLevelsValidated(uint32_t eventType, uint32_t eventId) const;
    std::vector<EventPlayInfo> GetEventsInfos() const;                          // includes hidden types
    EventsFinishesInfo GetFinishedEventsCount(EventFinishFilter filter) const;  // likewise
    bool IsOverForGood(uint32_t eventId) const;  // false if no type that is switched on knows the event

    std::vector<EventNotificationData> GetNotifications() const;
    bool TryOpenFromNotification(const std::string& intent) const;
    bool TryOpenByDeeplink(const std::string& deeplink) const;

    // `isEnabled` lifts the restriction.
    void SetSubsDisabledNewEventsState(const std::vector<uint32_t>& eventTypeIds, bool isEnabled) const;
    void SetSubsTemporarilyDisabledState(const std::vector<uint32_t>& eventTypeIds, bool isEnabled) const;

private:
    SubControllerEventsProcessor& _types;
};

class SubControllerPublicApi : public Object {
public:
    explicit SubControllerPublicApi(std::shared_ptr<SubControllerEventsProcessor> types);

    // Passes on what the types raise: their wishes to start a level, and the changes of their events.
    void Initialize(IEventsAdapterLevels& adapterLevels);

    EventsPublicApiLevels Levels;
    EventsPublicApiUi Ui;
    EventsPublicApiEvents Events;

private:
    std::shared_ptr<SubControllerEventsProcessor> _types;
};

}  // namespace vellicor::events
