/*
 * Declares a dialog with a text field, a save button and a close button for entering a nickname.
 * The caller passes only a placement, which goes to analytics, and the dialog finds the tournament
 * by itself. Each change of the field leads to UpdateSaveButtonState, which decides whether Save
 * can be pressed.
 */
#pragma once

#include "core/extensions/TextExtensions.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextInput.h"
#include "liveops/tournaments/TournamentsConstants.h"
#include "liveops/tournaments/promo/PopupPanelLayout.h"
#include "ui/windows/core/AbstractWindowViewController.h"

namespace vellicor::tournaments {

// A forward declaration is enough here, since the class is used only through a shared_ptr. The
// .cpp includes the full type.
class TournamentEvent;

struct TournamentsChangeNicknamePopupSettings {
    std::string Placement;
};

// Lets the player choose the name on their own row.
class TournamentsChangeNicknamePopupVc : public ui::AbstractWindowViewController,
                                         public ui::IOpen<TournamentsChangeNicknamePopupSettings> {
public:
    static void Describe(auto& fields) {
        using Self = TournamentsChangeNicknamePopupVc;
        fields.template Class<Self, AbstractWindowViewController>();
        fields("input", &Self::_nicknameInputField);
        fields("placeholder", &Self::_inputFieldPlaceholder);
        fields("closeButton", &Self::_closeButton);
        fields("saveButton", &Self::_saveButton);
        fields("layout", &Self::_layout);
    }

    std::string ScreenId() const override { return Constants::Screens::ChangeNickname; }
    void Open(TournamentsChangeNicknamePopupSettings settings) override;

protected:
    void ShowLogic(Action onComplete) override;
    void OnSubscribe() override;
    void OnUnsubscribe() override;

private:
    // Judges the trimmed text, so a field of three spaces keeps the button disabled, while " Al "
    // enables it. The text itself isn't changed.
    void UpdateSaveButtonState(std::string value) { _saveButton->SetInteractable(!core::Trim(value).empty()); }
    void Save();
    void Close();

    Ref<TextInput> _nicknameInputField;
    Ref<Text> _inputFieldPlaceholder;
    Ref<Button> _closeButton, _saveButton;
    PopupPanelLayout _layout{.BaseHeight = 275, .TitleLineHeight = 28, .DescriptionLineHeight = 13};

    std::shared_ptr<TournamentEvent> _tournament;  // analytics are sent only if there is one
};

}  // namespace vellicor::tournaments
