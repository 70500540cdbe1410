#pragma once

#include "core/time/JexoId.h"
#include "liveops/events/core/EventsCoreAnalytics.h"
#include "liveops/events/ui/EventUiSettings.h"
#include "ui/windows/core/IWindowsManager.h"

namespace vellicor::platform {
class IJexoZendesk;
}

namespace vellicor::events {

class EventsController;
class IEventsAdapterUi;

// One of the three standard alerts, as an event asks for it.
struct EventAlert {
    EventsAlertPopupType Type = EventsAlertPopupType::SomethingWrong;
    Action OnClickButton1, OnClickButton2;  // OK and "contact us"; the back key counts as OK
    std::string Placement;
    AnalyticsEventMeta Meta;
    uint32_t Segment = 0;
    platform::EventArgs Additions;
    SortingOverride Sorting;
    bool UseBack = true;  // the buttons close the alert; otherwise their callbacks must
};

// The event types' only door to the game's windows. Whatever needs a windows manager returns false without one.
//
//     CommonPromoPopupSettings promo;
//     …
//     ui.OpenCommon<CommonPromoPopupVc>(promo);
class SubControllerUi : public Object {
public:
    explicit SubControllerUi(EventsController* controller) : _controller(controller) {}

    void Initialize(std::shared_ptr<EventCoreSettingsSceneScriptable> settingsScene,
                    std::shared_ptr<EventCoreSettingsUiScriptable> settingsUi,
                    std::shared_ptr<IEventsAdapterUi> adapterUi, Ref<platform::IJexoZendesk> zendesk);

    // ---- The game ----

    ui::IWindowsManager* GetWindowsManager() const;  // null between scenes
    void OpenStartScreen() const;
    void ReturnToWinScreen() const;
    void RequestShowPopup() const;
    void OnTerminateWidgetRequest(const JexoId& id) const;

    // ---- Settings and templates ----

    const EventCoreSettingsUiScriptable& Settings() const { return *_settingsUi; }
    SortingOverride GetOverrideSettings() const;
    SortingOverride GetParticlesOverrideSettings() const;  // its index is a sorting layer

    // Call it before opening a window of an event: it decides whose templates are used.
    void SetCurrent(uint32_t eventType, uint32_t eventId);
    void AddSceneSettingsSub(uint32_t eventType, std::shared_ptr<ui::UiSceneSettingsBase> settings);
    void AddSceneSettingsEvent(uint32_t eventType, uint32_t eventId, std::shared_ptr<ui::UiSceneSettingsBase> settings);
    void RemoveSceneSettingsEvent(uint32_t eventType, uint32_t eventId);

    // ---- Windows ----

    bool ShowAlertPopup(const EventAlert& alert);
    bool ShowLoadingScreen(Action onClosed, const AnalyticsEventMeta& meta);
    bool CloseLoadingScreen();

    // Opens one of the popups of ui/popups/, or one that a type has derived from them. It refuses a popup that is open
    // already, since that would drop the callbacks of one of the two callers.
    template <class Popup, class Settings>
    bool OpenCommon(Settings settings, bool animated = true) {
        return OpenPopup(ui::ControllerType::Of<Popup>(), ui::MakeOpenCall<Popup>(std::move(settings)), animated);
    }
    template <class Window>
    bool CloseCommon(bool withOpenPrevious) {
        ui::IWindowsManager* windows = GetWindowsManager();
        return windows && windows->Close<Window>(withOpenPrevious);
    }

    // The next event window that asks opens and closes without an animation.
    void SetOffIsAnimatedOnce() { _isAnimatedOpen = false; }
    void ResetIsAnimatedOnce() { _isAnimatedOpen = true; }
    bool IsAnimatedOpen() { return std::exchange(_isAnimatedOpen, true); }

private:
    bool OpenPopup(const ui::ControllerType& type, ui::OpenCall settings, bool animated);

    EventsController* _controller;
    std::shared_ptr<EventsUiSceneSettingsProcessor> _settingsProcessor =
        std::make_shared<EventsUiSceneSettingsProcessor>();
    std::shared_ptr<EventCoreSettingsSceneScriptable> _settingsScene;  // held, so that every scene finds this instance
    std::shared_ptr<EventCoreSettingsUiScriptable> _settingsUi;
    std::shared_ptr<IEventsAdapterUi> _adapterUi;
    Ref<platform::IJexoZendesk> _zendesk;
    bool _isAnimatedOpen = true;
};

}  // namespace vellicor::events
