/*
 * Declares the focus window's view and its controller. The view draws what it is told and forwards
 * presses through three actions; the controller owns the settings and makes the decisions.
 * Initialize is meant to come before UpdateView, as Open does it, and both come before the
 * tutorial, which waits until the window has finished showing.
 */
#pragma once

#include "economy/EconomyTypes.h"
#include "economy/focus/FocusModeWindowSettings.h"
#include "economy/ui/focus/FocusModeTutorial.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/TwoColorGradient.h"
#include "engine/text/Text.h"
#include "ui/controls/JexoButton.h"
#include "ui/windows/core/AbstractWindowController.h"
#include "ui/windows/core/AbstractWindowView.h"
#include "ui/windows/core/BrokenWindow.h"

namespace vellicor::economy {

// Keeps neither the pass count nor the lotus state, so the controller has to call UpdateView after
// each change of either.
class FocusModeOpenGameWindowView : public ui::AbstractWindowView {
public:
    // Pairs names with members, colours included. The view's own code gives none of these members
    // a value; it only uses them.
    static void Describe(auto& fields) {
        using Self = FocusModeOpenGameWindowView;
        fields.template Class<Self, AbstractWindowView>();
        fields("title", &Self::_title);
        fields("focusPassText", &Self::_focusPassText);
        fields("playButton", &Self::_playButton);
        fields("lotusButton", &Self::_lotusButton);
        fields("closeButton", &Self::_closeButton);
        fields("lotusFrame", &Self::_lotusFrame);
        fields("countFrame", &Self::_countFrame);
        fields("checkmark", &Self::_checkmark);
        fields("plusSign", &Self::_plusSign);
        fields("playButtonGradient", &Self::_playButtonGradient);
        fields("tutorial", &Self::_tutorial);
        fields("switchOnParticles", &Self::_switchOnParticles);
        fields("unselectedLotusFrameColor", &Self::_unselectedLotusFrameColor);
        fields("selectedLotusFrameColor", &Self::_selectedLotusFrameColor);
        fields("selectedLotusPlayColor1", &Self::_selectedLotusPlayColor1);
        fields("selectedLotusPlayColor2", &Self::_selectedLotusPlayColor2);
        fields("unselectedLotusPlayColor", &Self::_unselectedLotusPlayColor);
    }

    void Initialize(const FocusModeOpenGameWindowSettings& settings);
    void UpdateView(bool isFocusPassActive, int focusPassCount);
    // Adds to the buttons' subscriptions without clearing old ones; OnUnsubscribe is the
    // counterpart that removes them, the tutorial's included.
    void OnSubscribe(Action onPlayClick, Action onLotusClick, Action onCloseClick);
    void PlaySwitchOnAnimation();
    void StopSwitchOnAnimation();
    void ShowTutorial() { _tutorial->Show(); }

protected:
    void OnUnsubscribe() override;

private:
    Ref<Text> _title, _focusPassText;
    Ref<ui::JexoButton> _playButton, _lotusButton, _closeButton;
    Ref<Image> _lotusFrame, _countFrame;
    Ref<Node> _checkmark, _plusSign;
    Ref<TwoColorGradient> _playButtonGradient;
    Ref<FocusModeTutorial> _tutorial;
    Ref<Particles> _switchOnParticles;
    // The frame colours apply to the lotus and the count alike. The play button has two colours
    // for the selected state, which form its gradient, and one for the unselected state.
    Color _unselectedLotusFrameColor, _selectedLotusFrameColor;
    Color _selectedLotusPlayColor1, _selectedLotusPlayColor2, _unselectedLotusPlayColor;
};

// Comes before a level and offers to play it in focus. The pass is spent only when Play is pressed with the lotus on.
class FocusModeOpenGameWindowController : public ui::AbstractWindowController<FocusModeOpenGameWindowView>,
                                          public ui::IOpen<FocusModeOpenGameWindowSettings>,
                                          public ui::IOwesAnswer {
public:
    std::string ScreenId() const override { return "pre_level_focus_popup"; }
    void Open(FocusModeOpenGameWindowSettings settings) override;
    // Closes the window and runs the play action without adding the level to focus mode, so no
    // pass is used on this path.
    void AnswerAsClosed() override;

protected:
    void OnShow(bool playAnimation, Action onComplete) override;
    void OnSubscribe() override;
    void OnHide(bool playAnimation, Action onComplete) override;

private:
    // Reads both values from the economy on every call, so nothing here can fall out of step with
    // it.
    void UpdateView();
    void OnCurrencyCountChanged(PurchaseItemCurrencyId id, int count);
    void OnPlayClick();
    void OnLotusClick();
    void OnCloseClick();

    // Kept after Open because the buttons' actions and the level are needed only on a later press.
    // Showing the window clears the tutorial flag in it, and AnswerAsClosed empties the play
    // action.
    FocusModeOpenGameWindowSettings _settings;
};

}  // namespace vellicor::economy
