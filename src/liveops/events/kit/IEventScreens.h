#pragma once

#include <memory>
#include <string>

#include "liveops/events/core/EventTypeProviders.h"
#include "liveops/events/ui/EventUiSettings.h"

namespace vellicor::engine {
class Template;
}

namespace vellicor::events {

class KitEvent;

// The windows that an event knows to be open, so that it can close them when it goes away.
enum class EventWindow { FinishPopup, WinPopup, PromoPopup, WelcomePopup, GetMorePopup, Leaderboard, Screen };

enum class EventPopup { Promo, Win, Lose };

struct PopupRequest {
    std::string Placement;
    Action OnOpen, OnClosed;  // each is called once if the popup opens
};

// Everything that the logic of an event type asks of its screens. It is also the type's UI provider for the framework.
// As it stands, it shows nothing.
class IEventScreens : public IEventTypeProviderUi {
public:
    // Is called once, if the type is switched on, before its first event is created.
    virtual void Initialize() {}

    // Asks the game to call TryShowPopup when it can.
    virtual void OfferPopups() {}
    virtual bool OpenPopup(KitEvent& event, EventPopup popup, PopupRequest request) { return false; }
    // Opens the event's screen, or the loading screen or an alert in its place. Returns whether anything opened.
    virtual bool TryOpenEventScreen(KitEvent& event, const std::string& placement) { return false; }
    virtual void Close(KitEvent& event, EventWindow window) {}
    virtual void OpenStartScreen() {}
    virtual void WithdrawWidget(KitEvent& event) {}

    virtual std::shared_ptr<Template> BannerView(KitEvent& event) { return nullptr; }
    virtual SortingOverride SortingOfPopups(KitEvent& event) { return {}; }

    std::string GetEventTitle(uint32_t eventId) override { return {}; }
    std::shared_ptr<EventWinScreenData> GetWinScreenData(uint32_t eventId) override { return nullptr; }
    std::shared_ptr<EventActionSheetData> GetActionSheetData(uint32_t eventId) override { return nullptr; }
    bool TryShowPopup(Action onPopupClosed) override { return false; }
    bool OpenEventScreen(uint32_t eventId, const std::string& placement, bool isBackToWinScreen) override {
        return false;
    }
};

}  // namespace vellicor::events
