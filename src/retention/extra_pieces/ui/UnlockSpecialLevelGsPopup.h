/*
 * Declares a popup about the progress towards one special level, with a countdown. The settings
 * are a snapshot of the counts, except for the time left, which is a function. The controller
 * passes them on to the view, which writes them into its controls and keeps no copy of its own.
 */
#pragma once

#include "ui/controls/Countdown.h"
#include "ui/controls/FillBar.h"
#include "ui/controls/JexoButton.h"
#include "ui/windows/core/AbstractWindowController.h"
#include "ui/windows/core/AbstractWindowView.h"

namespace vellicor::retention {

struct UnlockSpecialLevelGsPopupSettings {
    int LevelIndex = 0;
    int CompletedPiecesCount = 0, MaxPiecesCount = 0;
    // The countdown receives this when the popup opens, so whatever it captures must stay valid
    // until HideLogic stops the timer.
    std::function<TimeSpan()> GetTimeLeft;
};

class UnlockSpecialLevelGsPopupView : public ui::AbstractWindowView {
public:
    static void Describe(auto& fields) {
        using Self = UnlockSpecialLevelGsPopupView;
        fields.template Class<Self, AbstractWindowView>();
        fields("closeButton", &Self::CloseButton);
        fields("timer", &Self::_timer);
        fields("progressBar", &Self::_progressBar);
        fields("levelNumber", &Self::_levelNumber);
        fields("progressText", &Self::_progressText);
    }

    Ref<ui::JexoButton> CloseButton;

    void Open(const UnlockSpecialLevelGsPopupSettings& settings);

private:
    void OnUnsubscribe() override { CloseButton->UnsubscribeAll(); }
    void HideLogic(Action onComplete) override;

    Ref<ui::Countdown> _timer;
    Ref<ui::FillBar> _progressBar;
    Ref<Text> _levelNumber, _progressText;
};

// Explains the extra pieces to a player who taps the present on the game screen.
class UnlockSpecialLevelGsPopupController : public ui::AbstractWindowController<UnlockSpecialLevelGsPopupView>,
                                            public ui::IOpen<UnlockSpecialLevelGsPopupSettings> {
public:
    // The popup over the gallery returns the same id; the placement sent with each event tells the
    // two apart.
    std::string ScreenId() const override { return "special_level_unlock"; }
    void Open(UnlockSpecialLevelGsPopupSettings settings) override;

private:
    void OnShow(bool playAnimation, Action onComplete) override;
    void OnSubscribe() override;
    void OnCloseClick();
};

}  // namespace vellicor::retention
