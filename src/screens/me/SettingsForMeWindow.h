/*
 * Declares the settings page, whose switches, sprites and footnote are filled in from the asset
 * through Describe. The window drives it through the overridden methods: OnInit once the page has
 * its parts, ShowLogic to fill them, and OnSubscribe and OnUnsubscribe around the time in which it
 * reacts to the player.
 */
#pragma once

#include "presentation/localization/LocalizedTmpTextField.h"
#include "savedata/sync/ISyncPermission.h"
#include "screens/common/JexoToggle.h"
#include "screens/me/MePage.h"

namespace vellicor::savedata {
class PlayerData;
}  // namespace vellicor::savedata

namespace vellicor::screens {

// The player's switches. The page keeps no state: it reads every value anew when it is shown.
class SettingsForMeWindow : public MePage {
public:
    static constexpr const char* SyncFootnoteTextGp = "um_sync_back_up_progress_text_gp";

    // These names are the keys under which the asset stores the parts, so renaming one here means
    // changing the asset too.
    static void Describe(auto& fields) {
        fields.template Class<SettingsForMeWindow, MePage>();
        fields("sound", &SettingsForMeWindow::_sound);
        fields("vibration", &SettingsForMeWindow::_vibration);
        fields("pieceOnRelease", &SettingsForMeWindow::_pieceOnRelease);
        fields("syncProgress", &SettingsForMeWindow::_syncProgress);
        fields("syncFootnote", &SettingsForMeWindow::_syncFootnote);
        fields("firstGroup", &SettingsForMeWindow::_firstGroup);
        fields("firstSprite", &SettingsForMeWindow::_firstSprite);
        fields("singleSprite", &SettingsForMeWindow::_singleSprite);
        fields("lastSprite", &SettingsForMeWindow::_lastSprite);
    }

    std::string ScreenId() const override;
    void OnInit(const std::any& data) override;
    void ShowLogic() override;
    void OnSubscribe() override;
    void OnUnsubscribe() override;

private:
    void ChooseRows();
    void UpdatePermission();
    void OnSoundToggle(bool isOn);
    void OnVibrationToggle(bool isOn);
    void OnPieceOnReleaseToggle(bool isOn);
    void OnSyncProgressToggle(bool isOn);
    void OnAlert(savedata::SyncCloudAlertType type);

    Ref<SettingsToggle> _sound, _vibration, _pieceOnRelease, _syncProgress;
    Ref<presentation::LocalizedTmpTextFieldV2> _syncFootnote;
    // The order matters: the first and the last visible row get the rounded-off ends of the group.
    std::vector<Ref<SettingsToggle>> _firstGroup;  // the rows that look like one card
    // For the top row, for a row that stands alone and for the bottom row. Rows in between have no
    // sprite.
    std::shared_ptr<Sprite> _firstSprite, _singleSprite, _lastSprite;

    // Empty until OnInit; ShowLogic and the handlers use it without a check.
    Ref<savedata::PlayerData> _playerData;
};

}  // namespace vellicor::screens
