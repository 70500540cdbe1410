/*
 * Declares the popup that lists the special levels of the event, together with its view. The view
 * offers its buttons and panel to the controller, which subscribes to them, while it keeps the
 * timer and the button's text to itself. The controller holds the event and the selected index
 * from Open onwards.
 */
#pragma once

#include "presentation/localization/LocalizedTmpTextField.h"
#include "retention/extra_pieces/ExtraPieceController.h"
#include "retention/extra_pieces/ui/LevelsPanel.h"
#include "ui/controls/Countdown.h"
#include "ui/windows/core/AbstractWindowController.h"
#include "ui/windows/core/AbstractWindowView.h"

namespace vellicor::retention {

struct UnlockSpecialLevelPopupSettings {
    // Must not be null, because Open uses it at once.
    Ref<ExtraPieceController> Controller;
};

class UnlockSpecialLevelPopupView : public ui::AbstractWindowView {
public:
    static void Describe(auto& fields) {
        using Self = UnlockSpecialLevelPopupView;
        // The base class describes its fields first. The methods use the references below without
        // a null check, so each one has to be filled before the window opens.
        fields.template Class<Self, AbstractWindowView>();
        fields("closeButton", &Self::CloseButton);
        fields("playButton", &Self::PlayButton);
        fields("playText", &Self::_playText);
        fields("timer", &Self::_timer);
        fields("panel", &Self::Panel);
    }

    Ref<ui::JexoButton> CloseButton, PlayButton;
    Ref<LevelsPanel> Panel;

    void StartTimer(std::function<TimeSpan()> timeLeft);
    void ChangeSelection(int index, bool isUnlocked);

private:
    void OnUnsubscribe() override;
    void HideLogic(Action onComplete) override;

    Ref<presentation::LocalizedTmpTextFieldV2> _playText;
    Ref<ui::Countdown> _timer;
};

// The event's popup over the gallery. Its button plays the selected special level or, while that is still locked, the
// next regular one.
class UnlockSpecialLevelPopupController : public ui::AbstractWindowController<UnlockSpecialLevelPopupView>,
                                          public ui::IOpen<UnlockSpecialLevelPopupSettings> {
public:
    std::string ScreenId() const override { return "special_level_unlock"; }
    void Open(UnlockSpecialLevelPopupSettings settings) override;

private:
    void OnSubscribe() override;
    void Select(int index);
    void OnItemClick(int index);
    void OnPlayClick();
    void OnCloseClick();
    void PlayNextRegularLevel();

    // Set by Open; selecting and both kinds of click that lead to a level rely on it.
    Ref<ExtraPieceController> _event;
    // Counts from zero. Select is the one place that changes it, which keeps it in step with the
    // panel and the button's text.
    int _currentSelectedIndex = 0;
};

}  // namespace vellicor::retention
