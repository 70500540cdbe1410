/*
 * Opens the screen that a stored link asks for. The storage signals a new link, and the controller
 * checks that the game is ready, takes the link out of the storage, checks that the player is
 * free, and then offers it to the adapters. The point where the link is cleared separates waiting
 * from dropping: a return before it leaves the link for a later call, and a return after it loses
 * the link.
 */
#include "liveops/adapters/events/DeeplinkController.h"

#include <algorithm>

#include "app/ads/AdsVellicorManager.h"
#include "app/ads/CrossPromoController.h"
#include "app/common/OptionalService.h"
#include "app/config/VellicorAbController.h"
#include "app/navigation/IAwardsScreen.h"
#include "screens/main/MainWindowController.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::adapters {

namespace {

bool IsAdsPlaying() {
    const auto ads = ProjectContext::TryGetInstance<app::AdsVellicorManager>();
    const auto crossPromo = ProjectContext::TryGetInstance<app::CrossPromoController>();
    // Ads count as playing while there is no ads manager, but a missing cross promotion controller
    // doesn't block the link.
    return !ads || ads->IsInterstitialShown() || ads->IsRewardedShown() || (crossPromo && crossPromo->IsShown());
}

bool InMainMenuOnTop(bool force) {
    const auto windows = ProjectContext::TryGetInstance<ui::WindowsManager>();
    if (!windows || app::OptionalService<app::IAwardsScreen>().IsOnTop(*windows)) return false;
    const auto* gallery = dynamic_cast<screens::MainWindowController*>(windows->GetTop());
    // `force` waives only the test for the gallery; a missing windows manager or an awards screen
    // on top still refuses the link.
    return force || (gallery && gallery->IsShown());
}

}  // namespace

DeeplinkController::DeeplinkController(std::vector<Adapter> adapters) : _deeplinkAdapters(std::move(adapters)) {
    _storage->Initialize();
    _storage->Subscribe(WhileAlive(this, [this] { TryOpenScreenFromNativeDeeplink(false); }));
}

bool DeeplinkController::TryOpenScreenFromNativeDeeplink(bool force) {
    // The window gets its first focus while the game still starts. The link then waits for the gallery.
    const auto groups = ProjectContext::TryGetInstance<app::VellicorAbController>();
    if (!groups || !groups->IsInitialized() || !ProjectContext::TryGetInstance<ui::WindowsManager>()) return false;

    const std::string link = _storage->GetDeeplink();
    if (link.empty()) return false;
    _storage->ClearDeepLink();
    if (IsAdsPlaying() || !InMainMenuOnTop(force)) return false;
    // The adapters are asked in list order and the first that returns true ends the search, so a
    // narrow adapter belongs before a broad one.
    return std::ranges::any_of(_deeplinkAdapters, [&](const Adapter& tryOpen) { return tryOpen(link); });
}

}  // namespace vellicor::adapters
