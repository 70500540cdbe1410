/*
 * Shows the player's settings as switches and writes each change back to the player data or the
 * sound manager. ShowLogic fills in the values and picks the visible rows, and OnSubscribe then
 * connects the switches and the cloud permission's events. Progress sync differs from the rest:
 * its truth is the permission state, which UpdatePermission copies into both the switch and the
 * player data. OnInit has to run before all of this, because it fetches the player data.
 */
#include "screens/me/SettingsForMeWindow.h"

#include "app/common/Constants.h"
#include "game/pieces/PlaceOnReleaseWrapper.h"
#include "savedata/player/PlayerData.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::screens {

namespace {

using SettingsActions = app::Constants::AnalyticsParams;

constexpr int CloudAlertSortingIndex = 2;

savedata::ISyncPermission& CloudPermission() {
    return app::OptionalService<savedata::ISyncPermission>();
}

}  // namespace

std::string SettingsForMeWindow::ScreenId() const {
    return app::Constants::Windows::Settings;
}

void SettingsForMeWindow::OnInit(const std::any&) {
    _playerData = ProjectContext::GetInstance<savedata::PlayerData>();
}

void SettingsForMeWindow::ShowLogic() {
    app::OptionalService<app::IScreenEventsSender>().SendSettingsDisplayFromMe(ScreenId());
    // Sound is stored as "disabled", so the value is inverted here and again when OnSoundToggle
    // saves it.
    _sound->SetStartValue(!_playerData->IsSoundDisabled());
    _vibration->SetStartValue(_playerData->IsVibrationEnabled());
    _syncProgress->SetStartValue(_playerData->IsSyncProgressEnabled());
    _pieceOnRelease->SetStartValue(_playerData->IsPieceOnReleaseEnabled());
    ChooseRows();
    // Comes after the start values, so that the permission state overrides the stored sync value.
    UpdatePermission();
    _syncFootnote->SetKey(SyncFootnoteTextGp);
    GetNode()->SetActive(true);
}

// Hides the rows that this device or player has no use for, then gives the remaining rows of the
// group their backgrounds by position. With three rows left they get the first sprite, none and
// the last sprite; with two, the first and the last; with one, the single sprite, which stands for
// both ends.
void SettingsForMeWindow::ChooseRows() {
    _vibration->SetActive(app::OptionalService<app::IVibration>().IsSupported() && !ScreenUtils::IsTablet());
    _pieceOnRelease->SetActive(ProjectContext::GetInstance<game::PlaceOnReleaseWrapper>()->IsChoiceOffered());

    // On tablets the page is first shown inside a window that is still inactive, so only the rows' own state counts.
    std::vector<Ref<SettingsToggle>> shown = _firstGroup;
    // Works on a copy, so _firstGroup keeps its hidden rows and they can return the next time the
    // page is shown. The order of the rest is kept, which front and back rely on.
    std::erase_if(shown, [](const Ref<SettingsToggle>& row) { return !row->GetNode()->ActiveSelf(); });
    if (shown.empty()) return;
    if (shown.size() == 1) return shown.front()->SetBackgroundSprite(_singleSprite);
    for (const Ref<SettingsToggle>& row : shown) row->SetBackgroundSprite(nullptr);
    shown.front()->SetBackgroundSprite(_firstSprite);
    shown.back()->SetBackgroundSprite(_lastSprite);
}

void SettingsForMeWindow::OnSubscribe() {
    _sound->Subscribe(WhileAlive(this, &SettingsForMeWindow::OnSoundToggle));
    _vibration->Subscribe(WhileAlive(this, &SettingsForMeWindow::OnVibrationToggle));
    _pieceOnRelease->Subscribe(WhileAlive(this, &SettingsForMeWindow::OnPieceOnReleaseToggle));
    _syncProgress->Subscribe(WhileAlive(this, &SettingsForMeWindow::OnSyncProgressToggle));
    CloudPermission().StateUpdated.Add(this, &SettingsForMeWindow::UpdatePermission);
    CloudPermission().Alert.Add(this, &SettingsForMeWindow::OnAlert);
    // Picks up a change of state that happened after ShowLogic but before the handler was added.
    UpdatePermission();
}

void SettingsForMeWindow::OnUnsubscribe() {
    CloudPermission().Alert.RemoveAll(this);
    for (const Ref<SettingsToggle>& row : {_sound, _vibration, _pieceOnRelease, _syncProgress}) row->Unsubscribe();
    CloudPermission().StateUpdated.RemoveAll(this);
}

// The switch can't be used while the state is NotInitialized, and it is on only for Allowed. Any
// other state also stores sync as disabled in the player data.
void SettingsForMeWindow::UpdatePermission() {
    const savedata::SyncCloudPermissionState state = CloudPermission().PermissionState();
    const bool isAllowed = state == savedata::SyncCloudPermissionState::Allowed;
    _syncProgress->SetIsInteractable(state != savedata::SyncCloudPermissionState::NotInitialized);
    _syncProgress->SetValue(isAllowed);
    _playerData->SetIsSyncProgressEnabled(isAllowed);
}

// Each setting changes before the feedback, so that the player hears or feels it only when switching it on.
void SettingsForMeWindow::OnSoundToggle(bool isOn) {
    constexpr auto Reason = app::MuteReasonType::DisabledInSettings;
    auto& sound = app::OptionalService<app::ISoundManager>();
    // Adds or removes only this page's own reason for muting and leaves other reasons alone.
    isOn ? sound.RemoveSoundMuteReason(Reason) : sound.AddSoundMuteReason(Reason);
    _playerData->SetIsSoundDisabled(!isOn);
    PlayTouchFeedback();
    // Reports what the sound manager says after the change, not the position of the switch.
    SendAction(sound.SoundMute() ? SettingsActions::SoundOff : SettingsActions::SoundOn);
}

void SettingsForMeWindow::OnVibrationToggle(bool isOn) {
    _playerData->SetIsVibrationEnabled(isOn);
    PlayTouchFeedback();
    SendAction(isOn ? SettingsActions::TapticOn : SettingsActions::TapticOff);
}

void SettingsForMeWindow::OnPieceOnReleaseToggle(bool isOn) {
    _playerData->SetIsPieceOnReleaseEnabled(isOn);
    PlayTouchFeedback();
    SendAction(isOn ? SettingsActions::ManualPlacementOn : SettingsActions::ManualPlacementOff);
}

// Only asks for the permission. The stored value isn't written here but in UpdatePermission, when
// StateUpdated is raised.
void SettingsForMeWindow::OnSyncProgressToggle(bool isOn) {
    PlayTouchFeedback();
    CloudPermission().SetSyncPermission(isOn);
    SendAction(isOn ? SettingsActions::SyncOn : SettingsActions::SyncOff);
}

void SettingsForMeWindow::OnAlert(savedata::SyncCloudAlertType type) {
    CloudPermission().ShowAlert(type, *ProjectContext::GetInstance<ui::WindowsManager>(), &PlayTouchFeedback, true,
                                CloudAlertSortingIndex);
}

}  // namespace vellicor::screens
