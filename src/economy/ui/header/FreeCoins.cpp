/*
 * Drives two hints about waiting free coins: a mark that is polled and a tooltip that fades in
 * over the gallery. For the tooltip, OnEnabled decides whether it appears, OnUpdate watches for a
 * tap, and a routine switches the node off once the finger is up. _fade holds the tween in
 * progress, which is killed before another one takes over the alpha.
 */
#include "economy/ui/header/FreeCoins.h"

#include "app/common/Constants.h"
#include "economy/ui/parts/ShopTools.h"
#include "economy/ui/shop/ShopController.h"
#include "engine/Application.h"
#include "engine/input/Input.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::economy {

namespace {

constexpr float TooltipFadeDuration = 0.2f;

struct FreeCoinsTooltipState {
    bool WasShownThisSession = false;
};

bool AreFreeCoinsWaiting() {
    IapEconomyController* economy = TryGetEconomyController();
    return economy && economy->IsFreeCoinsOfferAvailable();
}

std::string ScreenOnTop() {
    return IapEconomyController::TopScreenId(Economy().Controller()->WindowsManager());
}

}  // namespace

Routine FreeCoinsIndicator::Refresh() {
    for (;;) {
        // The state is polled, so the mark follows a change at the next pass and not at once. The
        // loop has no end of its own; OnDisabled stops it.
        _indicator->SetActive(AreFreeCoinsWaiting());
        co_await Wait(1);
    }
}

void FreeCoinsTooltipViewController::OnEnabled() {
    HideAtOnce();
    bool& wasShown = App().Shared<FreeCoinsTooltipState>().WasShownThisSession;
    // The flag is set after all three tests, so being enabled over another screen or without
    // waiting coins doesn't use up the one showing. AreFreeCoinsWaiting is false without a
    // controller and stands before ScreenOnTop, which needs one.
    if (wasShown || !AreFreeCoinsWaiting() || ScreenOnTop() != app::Constants::Windows::GalleryScreen) return;
    wasShown = true;
    _tooltip->SetAlpha(0);
    _tooltip->GetNode()->SetActive(true);
    _fade = Tween::FadeTo(_tooltip, 1, TooltipFadeDuration);
}

void FreeCoinsTooltipViewController::OnUpdate() {
    if (!_tooltip->GetNode()->ActiveSelf() || !App().GetInput().TapBegan()) return;
    const std::string screen = ScreenOnTop();
    // A tap on any other screen, such as a popup over the gallery, leaves the tooltip where it is.
    if (screen != app::Constants::Windows::GalleryScreen && screen != ShopController::Id && screen != "dc_calendar") {
        return;
    }
    // The tap may come while the tooltip still fades in, and two tweens would then pull the alpha
    // in opposite directions.
    SafeKill(_fade);
    _fade =
        Tween::FadeTo(_tooltip, 0, TooltipFadeDuration)->OnComplete(this, [this] { StartRoutine(HideAfterTouch()); });
}

// Gone sooner, it would leave a slow tap on it without effect.
Routine FreeCoinsTooltipViewController::HideAfterTouch() {
    co_await Until([] { return !App().GetInput().PointerIsDown(); });
    HideAtOnce();
}

void FreeCoinsTooltipViewController::HideAtOnce() {
    SafeKill(std::exchange(_fade, nullptr));
    if (_tooltip) _tooltip->GetNode()->SetActive(false);
}

}  // namespace vellicor::economy
