/*
 * Runs the window that offers focus mode before a level. Open stores the settings, switches focus
 * mode off and fills the view; showing the window then starts listening for changes in the
 * currency counts. The lotus switches focus mode on and off, or leads to the pass popup when there
 * is no pass, and Play adds the level to focus mode only if the pass is active at that moment. The
 * view holds no choice of its own: the controller reads the state from the economy and passes it
 * on.
 */
#include "economy/ui/focus/FocusModeOpenGameWindow.h"

#include "economy/IapEconomyAnalytics.h"
#include "economy/ui/EconomyWindows.h"
#include "economy/ui/parts/ShopTools.h"
#include "ui/windows/core/CloseWindow.h"

namespace vellicor::economy {

// ---- The view ----

void FocusModeOpenGameWindowView::Initialize(const FocusModeOpenGameWindowSettings& settings) {
    _title->SetText(settings.Title);
    _tutorial->Init();
    StopSwitchOnAnimation();
}

void FocusModeOpenGameWindowView::UpdateView(bool isFocusPassActive, int focusPassCount) {
    // When the lotus is off, both ends get the same colour and the button looks flat.
    _playButtonGradient->Color1 = isFocusPassActive ? _selectedLotusPlayColor1 : _unselectedLotusPlayColor;
    _playButtonGradient->Color2 = isFocusPassActive ? _selectedLotusPlayColor2 : _unselectedLotusPlayColor;
    _playButtonGradient->ManualUpdate();
    for (const Ref<Image>& frame : {_lotusFrame, _countFrame}) {
        frame->SetColor(isFocusPassActive ? _selectedLotusFrameColor : _unselectedLotusFrameColor);
    }
    _checkmark->SetActive(isFocusPassActive);
    // Only one of the three marks shows at a time. An active pass shows the checkmark; otherwise a
    // count of 0 shows the plus sign and a count of 2 shows the number 2.
    _plusSign->SetActive(!isFocusPassActive && focusPassCount < 1);
    _focusPassText->GetNode()->SetActive(!isFocusPassActive && focusPassCount >= 1);
    _focusPassText->SetText(std::to_string(focusPassCount));
}

void FocusModeOpenGameWindowView::OnSubscribe(Action onPlayClick, Action onLotusClick, Action onCloseClick) {
    // Every button gets two subscriptions, so any press also hides the tutorial.
    auto connect = [this](ui::JexoButton& button, Action action) {
        button.Subscribe(_tutorial.Get(), &FocusModeTutorial::Hide);
        button.Subscribe(WithClickSound(std::move(action)));
    };
    connect(*_playButton, std::move(onPlayClick));
    connect(*_lotusButton, std::move(onLotusClick));
    connect(*_closeButton, std::move(onCloseClick));
}

void FocusModeOpenGameWindowView::OnUnsubscribe() {
    for (const auto& button : {_playButton, _lotusButton, _closeButton}) button->UnsubscribeAll();
}

void FocusModeOpenGameWindowView::PlaySwitchOnAnimation() {
    _switchOnParticles->Play();
}

void FocusModeOpenGameWindowView::StopSwitchOnAnimation() {
    _switchOnParticles->StopAndClear();
}

// ---- The controller ----

void FocusModeOpenGameWindowController::Open(FocusModeOpenGameWindowSettings settings) {
    _settings = std::move(settings);
    // This comes before UpdateView, which reads the economy's state, so a choice left from an
    // earlier window is not carried over.
    Economy().Controller()->SetFocusModeActive(false);
    _view->Initialize(_settings);
    UpdateView();
    IapEconomyAnalytics::SendScreenDisplay(ScreenId(), _settings.Placeholder);
}

void FocusModeOpenGameWindowController::OnShow(bool playAnimation, Action onComplete) {
    // Removing first leaves a single subscription even if the window is shown again without having
    // been hidden.
    Economy().Controller()->CurrencyCountChanged.RemoveAll(this);
    Economy().Controller()->CurrencyCountChanged.Add(this, &FocusModeOpenGameWindowController::OnCurrencyCountChanged);
    // Taking the flag out and clearing it means that showing the window again does not repeat the
    // tutorial.
    const bool showsTutorial = std::exchange(_settings.ShowTutorial, false);
    // The callback captures the view and not the controller, and tests it after onComplete, which
    // may have closed the window.
    AbstractWindowController::OnShow(playAnimation, [view = _view, showsTutorial, onComplete = std::move(onComplete)] {
        Call(onComplete);
        if (showsTutorial && view) view->ShowTutorial();
    });
}

void FocusModeOpenGameWindowController::OnSubscribe() {
    using Self = FocusModeOpenGameWindowController;
    _manager->SetOnEscape(WhileAlive(this, &Self::OnCloseClick));
    _view->OnSubscribe(WhileAlive(this, &Self::OnPlayClick), WhileAlive(this, &Self::OnLotusClick),
                       WhileAlive(this, &Self::OnCloseClick));
}

void FocusModeOpenGameWindowController::OnHide(bool playAnimation, Action onComplete) {
    Economy().Controller()->CurrencyCountChanged.RemoveAll(this);
    _view->StopSwitchOnAnimation();
    AbstractWindowController::OnHide(playAnimation, std::move(onComplete));
}

void FocusModeOpenGameWindowController::UpdateView() {
    _view->UpdateView(Economy().Controller()->IsFocusPassActive(), Economy().Controller()->GetFocusPassCount());
}

void FocusModeOpenGameWindowController::OnCurrencyCountChanged(PurchaseItemCurrencyId id, int) {
    // Changes in other currencies do not affect this window. The count that comes with the event
    // is ignored, as UpdateView reads it afresh.
    if (id == PurchaseItemCurrencyId::FocusPass && _view) UpdateView();
}

void FocusModeOpenGameWindowController::OnLotusClick() {
    IapEconomyController& economy = *Economy().Controller();
    // Without a pass there is nothing to switch on, so the press opens the popup and returns
    // before the toggle.
    if (economy.GetFocusPassCount() < 1) {
        OpenFocusPassPopup();
        return IapEconomyAnalytics::SendScreenAction(ScreenId(), "request_topup");
    }
    const bool isOn = !economy.IsFocusPassActive();
    // The economy changes before UpdateView reads it back; in the other order the view would show
    // the old state.
    economy.SetFocusModeActive(isOn);
    isOn ? _view->PlaySwitchOnAnimation() : _view->StopSwitchOnAnimation();
    UpdateView();
}

void FocusModeOpenGameWindowController::OnPlayClick() {
    IapEconomyController& economy = *Economy().Controller();
    // The lotus stays as it is, also when its last pass is spent now.
    economy.CurrencyCountChanged.RemoveAll(this);
    if (economy.IsFocusPassActive()) {
        economy.AddLevelToFocusMode(*_settings.LevelModel, false);
        IapEconomyAnalytics::SendScreenAction(ScreenId(), "activate_focus_mode");
    }
    // A copy is called, so the action stays whole even if it closes this window and its settings
    // go away.
    Call(Action(_settings.OnPlayClick));
}

void FocusModeOpenGameWindowController::OnCloseClick() {
    Call(_settings.OnCloseClick);
    ui::CloseWindow(*_manager, this);
    IapEconomyAnalytics::SendScreenAction(ScreenId(), "close");
}

// The level opens without its offer, or nobody could ever play it.
void FocusModeOpenGameWindowController::AnswerAsClosed() {
    // The action is taken out of the settings before the window closes, so it can still run
    // afterwards, and the settings no longer hold it for a second call.
    const Action play = std::exchange(_settings.OnPlayClick, {});
    ui::CloseWindow(*_manager, this);
    Call(play);
}

bool OpenFocusWindow(ui::IWindowsManager& windowsManager, FocusModeOpenGameWindowSettings settings) {
    return windowsManager.Open<FocusModeOpenGameWindowController>(std::move(settings), true);
}

}  // namespace vellicor::economy
