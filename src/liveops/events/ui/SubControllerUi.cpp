/*
 * Links the events to the game's windows: it shows alerts and the loading screen, opens popups,
 * and passes on which templates and sorting orders event windows use. Windows are reached through
 * the adapter's manager; without one, the methods that show or close a window return false. Scene
 * settings go to _settingsProcessor, which Initialize shares with the object that looks the
 * templates up. Alerts and the loading screen are reported to analytics only once they have
 * opened.
 */
#include "liveops/events/ui/SubControllerUi.h"

#include "engine/tween/Tween.h"
#include "liveops/events/core/EventsController.h"
#include "liveops/events/core/PublicApi.h"
#include "platform/helpdesk/IJexoZendesk.h"
#include "ui/windows/popups/JexoPopupController.h"
#include "ui/windows/popups/LoadingScreen.h"

namespace vellicor::events {

namespace {

struct AlertKind {
    EventsAlertPopupType Type;
    const char* ScreenId;  // its texts are "um_", this, and "_title" or "_text"
    EventScreenType Screen;
};

// ShowAlertPopup returns false for a type without a row here, so a new alert type needs one, along
// with texts for its keys.
constexpr AlertKind AlertKinds[] = {
    {EventsAlertPopupType::SomethingWrong, "smth_wrong_popup", EventScreenType::g_event_smth_wrong},
    {EventsAlertPopupType::NoInternet, "no_internet_popup", EventScreenType::g_event_no_connection},
    {EventsAlertPopupType::NoDiskSpace, "storage_full_popup", EventScreenType::g_event_full_storage},
};

Action AlertButtonAction(const EventAlert& alert, EventScreenType screen, ScreenActionType action, Action onClick,
                         Ref<ui::IWindowsManager> windows) {
    // The lambda copies the alert because the click may come after the caller's object is gone,
    // and the windows manager is tested at the click for the same reason. Analytics comes first,
    // then the caller's action, then Back.
    return [=] {
        EventsCoreAnalytics::ScreenAction(alert.Meta, alert.Segment, screen, action, alert.Additions);
        Call(onClick);
        if (alert.UseBack && windows) windows->Back();
    };
}

std::shared_ptr<ui::JexoPopupData> GetJexoPopupData(const AlertKind& kind, const EventAlert& alert,
                                                    ui::IWindowsManager* windows, Ref<platform::IJexoZendesk> zendesk) {
    // NoInternet gives "um_no_internet_popup_title" and "um_no_internet_popup_text".
    const std::string keys = std::string("um_") + kind.ScreenId;
    const Action ok = AlertButtonAction(alert, kind.Screen, ScreenActionType::ok, alert.OnClickButton1, windows);
    auto data = std::make_shared<ui::JexoPopupData>(keys + "_title", keys + "_text", kind.ScreenId,
                                                    ui::JexoPopupButtonData{"common_ok", ok});
    data->OverrideSorting = alert.Sorting.IsOverride;
    data->SortingOrder = alert.Sorting.Index;
    // Only SomethingWrong has a second button, so OnClickButton2 is ignored for the other types.
    if (kind.Type != EventsAlertPopupType::SomethingWrong) return data;

    const Action contactUs = [onClick = alert.OnClickButton2, zendesk] {
        constexpr float HelpDeskDelay = 0.05f;
        Call(onClick);
        // The delay lets the rest of the click finish first: it reports analytics, runs
        // OnClickButton2 and goes back if UseBack is set; 0.05 seconds later the help desk opens,
        // if it is still there.
        Tween::Call(HelpDeskDelay, [zendesk] {
            if (zendesk) zendesk->ShowUserTickets(0);
        });
    };
    data->Button2Data = {keys + "_button",
                         AlertButtonAction(alert, kind.Screen, ScreenActionType::contact_us, contactUs, windows)};
    return data;
}

}  // namespace

void SubControllerUi::Initialize(std::shared_ptr<EventCoreSettingsSceneScriptable> settingsScene,
                                 std::shared_ptr<EventCoreSettingsUiScriptable> settingsUi,
                                 std::shared_ptr<IEventsAdapterUi> adapterUi, Ref<platform::IJexoZendesk> zendesk) {
    _settingsScene = std::move(settingsScene);
    _settingsUi = std::move(settingsUi);
    _adapterUi = std::move(adapterUi);
    _zendesk = std::move(zendesk);
    // settingsScene must not be null. A missing adapterUi is handled by GetWindowsManager alone;
    // OpenStartScreen and ReturnToWinScreen need one.
    _settingsScene->SetProcessor(_settingsProcessor);
}

// ---- The game ----

ui::IWindowsManager* SubControllerUi::GetWindowsManager() const {
    return _adapterUi ? _adapterUi->GetWindowsManager() : nullptr;
}

void SubControllerUi::OpenStartScreen() const {
    _adapterUi->OpenStartScreen();
}

void SubControllerUi::ReturnToWinScreen() const {
    _adapterUi->ReturnToWinScreen();
}

void SubControllerUi::RequestShowPopup() const {
    _controller->PublicApi().Ui.RequestShowPopup();
}

void SubControllerUi::OnTerminateWidgetRequest(const JexoId& id) const {
    _controller->PublicApi().Ui.OnTerminateWidgetRequest(id);
}

// ---- Settings and templates ----

SortingOverride SubControllerUi::GetOverrideSettings() const {
    // Plus on the result gives a raised copy: an order of 100 becomes 102 with Plus(2), while the
    // asset keeps 100.
    return {_settingsUi->IsOverrideSorting, _settingsUi->SortingIndex};
}

SortingOverride SubControllerUi::GetParticlesOverrideSettings() const {
    return {_settingsUi->IsOverrideParticlesSortingLayer, _settingsUi->ParticlesSortingLayer};
}

void SubControllerUi::SetCurrent(uint32_t eventType, uint32_t eventId) {
    _settingsProcessor->SetCurrent(eventType, eventId);
}

void SubControllerUi::AddSceneSettingsSub(uint32_t eventType, std::shared_ptr<ui::UiSceneSettingsBase> settings) {
    _settingsProcessor->AddSettingsSub(eventType, std::move(settings));
}

void SubControllerUi::AddSceneSettingsEvent(uint32_t eventType, uint32_t eventId,
                                            std::shared_ptr<ui::UiSceneSettingsBase> settings) {
    _settingsProcessor->AddSettingsEvent(eventType, eventId, std::move(settings));
}

void SubControllerUi::RemoveSceneSettingsEvent(uint32_t eventType, uint32_t eventId) {
    _settingsProcessor->RemoveSettingsEvent(eventType, eventId);
}

// ---- Windows ----

bool SubControllerUi::ShowAlertPopup(const EventAlert& alert) {
    ui::IWindowsManager* windows = GetWindowsManager();
    const AlertKind* kind = std::ranges::find(AlertKinds, alert.Type, &AlertKind::Type);
    // Both tests come before *kind is read, as find returns the end of the table for an unlisted
    // type.
    if (!windows || kind == std::end(AlertKinds)) return false;
    if (!windows->Open<ui::JexoPopupController>(GetJexoPopupData(*kind, alert, windows, _zendesk), true)) return false;
    EventsCoreAnalytics::Screen(alert.Meta, alert.Segment, kind->Screen, alert.Placement, alert.Additions);
    return true;
}

bool SubControllerUi::ShowLoadingScreen(Action onClosed, const AnalyticsEventMeta& meta) {
    ui::IWindowsManager* windows = GetWindowsManager();
    // Without a manager onClosed is dropped without being called, so the caller has to act on
    // false.
    if (!windows || !windows->Open<ui::LoadingScreen>(std::move(onClosed), false)) return false;
    EventsCoreAnalytics::ShowLoading(meta);
    return true;
}

bool SubControllerUi::CloseLoadingScreen() {
    ui::IWindowsManager* windows = GetWindowsManager();
    // False can also mean that no loading screen was open.
    return windows && windows->IsOpened<ui::LoadingScreen>() && windows->Close<ui::LoadingScreen>(true);
}

bool SubControllerUi::OpenPopup(const ui::ControllerType& type, ui::OpenCall settings, bool animated) {
    if (!animated) SetOffIsAnimatedOnce();
    ui::IWindowsManager* windows = GetWindowsManager();
    if (windows && !windows->IsOpened(type) && windows->Open(type, std::move(settings), nullptr, true)) return true;
    // No window was opened to use the one-time switch, so it is reset here and can't carry over to
    // a later one. A popup that is already open also ends up here and gives false.
    ResetIsAnimatedOnce();
    return false;
}

}  // namespace vellicor::events
