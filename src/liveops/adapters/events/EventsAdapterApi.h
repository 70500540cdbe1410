#pragma once

#include <memory>
#include <optional>
#include <string>

#include "app/events/IEventsAdapterApi.h"
#include "liveops/events/core/PublicApi.h"

namespace vellicor::adapters {

class EventsAdapterLevels;
class EventsAdapterTutorial;

// The game's way to the live events. It holds the one thing that joins the two sides: the request whose level is being
// played, from the moment the level opens until the player leaves it or its win screen.
class EventsAdapterApi : public app::IEventsAdapterApi {
public:
    using Request = events::EventPlayRequest;

    explicit EventsAdapterApi(Ref<events::SubControllerPublicApi> moduleApi);
    void Init(Ref<EventsAdapterTutorial> tutorialAdapter, Ref<EventsAdapterLevels> levelsAdapter);

    events::SubControllerPublicApi& ModuleApi() const { return *_moduleApi; }

    const Request* CurrentRequest() override { return _currentRequest ? &*_currentRequest : nullptr; }
    void SetCurrentEventPlayRequest(Request request) { _currentRequest = std::move(request); }
    void ResetCurrentEventPlayRequest() override { _currentRequest.reset(); }

    // ---- Levels ----
    void AnyLevelStarted(const std::string& id, int levelType) override;
    void AnyLevelCompleted(const std::string& id, int levelType, const events::AnyLevelResult& result) override;
    void OnTotalCompletedLevelsCountChanged() override;
    void ClientTutorialCompleted() override;
    void EventLevelStarted();
    void EventLevelProgressChanged(float progress) override;
    void EventLevelCompleted(int timeSec, const Boosters& boosters) override;
    storage::Bytes GetBytesFromLevelPack(const Request& request) override;
    storage::Bytes GetBalanceBytesFromLevelPack(uint32_t eventType, uint32_t eventId, const std::string& fileName);

    // ---- Screens ----
    Event<> ShowPopupRequest;
    bool TryShowPopup(const Action& onPopupClosed) { return _moduleApi->Ui.TryShowPopup(onPopupClosed); }
    std::shared_ptr<events::EventWinScreenData> GetWinScreenData() override;
    events::WidgetCards GetWinScreenWidgets(int levelType) override;
    events::WidgetWallets GetWinScreenWallets(int levelType) override;
    bool OpenEventScreen(const Request& request, events::OpenPlacement placement) override;
    bool OpenEventScreenWithCurrentRequest(const std::string& placement);
    bool TryOpenDeeplink(const std::string& deeplink) { return _moduleApi->Events.TryOpenByDeeplink(deeplink); }

    // ---- Events ----
    std::vector<events::EventPlayInfo> GetAvailableEvents() override { return _moduleApi->Events.GetEventsInfos(); }
    bool IsOverForGood(uint32_t eventId) override { return _moduleApi->Events.IsOverForGood(eventId); }
    std::vector<events::EventNotificationData> GetNotifications() { return _moduleApi->Events.GetNotifications(); }

private:
    Ref<events::SubControllerPublicApi> _moduleApi;
    Ref<EventsAdapterTutorial> _tutorialAdapter;
    Ref<EventsAdapterLevels> _levelsAdapter;
    std::optional<Request> _currentRequest;  // the types get copies, since a call may lead to the next request
};

}  // namespace vellicor::adapters
