/*
 * Runs a window that asks for one of two answers. Open stores the settings and reports the
 * display, a tap on either button leads to Choose, and OnHide hands on the closing callback. All
 * callbacks come from the settings, so Open has to run before a tap or a hide can lead anywhere.
 */
#include "economy/ui/focus/FocusModeUnlocked.h"

#include "economy/IapEconomyAnalytics.h"
#include "economy/ui/parts/ShopTools.h"

namespace vellicor::economy {

void FocusModeUnlockedView::OnSubscribe(Action onTryClick, Action onClaimClick) {
    _tryButton->Subscribe(WithClickSound(std::move(onTryClick)));
    _claimButton->Subscribe(WithClickSound(std::move(onClaimClick)));
}

void FocusModeUnlockedView::OnUnsubscribe() {
    _tryButton->UnsubscribeAll();
    _claimButton->UnsubscribeAll();
}

void FocusModeUnlockedController::Open(FocusModeUnlockedSettings settings) {
    _settings = std::move(settings);
    _hasChosen = false;
    IapEconomyAnalytics::SendScreenDisplay(ScreenId(), _settings.Placeholder);
}

void FocusModeUnlockedController::OnSubscribe() {
    _view->OnSubscribe(WhileAlive(this, [this] { Choose(_settings.OnTryClick, "try_now"); }),
                       WhileAlive(this, [this] { Choose(_settings.OnClaimClick, "claim"); }));
}

void FocusModeUnlockedController::Choose(const Action& choice, const char* analyticsAction) {
    // The exchange sets the flag and yields its old value, so after a tap on one button a second
    // tap on either is ignored until the next Open.
    if (std::exchange(_hasChosen, true)) return;
    // The parameter refers into _settings. Calling a copy keeps the running function alive even if
    // the callback opens this window again and replaces the settings.
    Call(Action(choice));
    IapEconomyAnalytics::SendScreenAction(ScreenId(), analyticsAction);
}

void FocusModeUnlockedController::OnHide(bool playAnimation, Action onComplete) {
    // A hide while the window still counts as open keeps OnClose for a later one. Otherwise it is
    // moved out, so that no second hide can run it again.
    const Action onClose = IsStillOpen() ? Action() : std::exchange(_settings.OnClose, {});
    AbstractWindowController::OnHide(playAnimation, [onComplete = std::move(onComplete), onClose] {
        Call(onComplete);
        Call(onClose);
    });
}

bool OpenFocusWindow(ui::IWindowsManager& windowsManager, FocusModeUnlockedSettings settings) {
    return windowsManager.Open<FocusModeUnlockedController>(std::move(settings), true);
}

}  // namespace vellicor::economy
