/*
 * Brings the economy into the app in three steps: its component classes go into the asset
 * registry, its wrapper into the context, and then the wrapper is started. StartEconomy fetches
 * the wrapper that InstallEconomy has bound, so it has to come after it.
 */
#include "economy/InstallEconomy.h"

#include "core/di/ContextBase.h"
#include "economy/IapEconomyWrapper.h"
#include "economy/prices/PriceButtons.h"
#include "economy/storefront/StoreFront.h"
#include "economy/ui/InstallShop.h"
#include "economy/ui/focus/FocusModeOpenGameWindow.h"
#include "economy/ui/focus/FocusModeUnlocked.h"
#include "economy/ui/focus/FocusPassPopup.h"
#include "economy/ui/starter/StarterPackPopup.h"
#include "economy/ui/starter/StarterPackWidget.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "screens/common/PriceButtonConfigurator.h"

namespace vellicor::economy {

void InstallEconomyClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<StoreFrontServerLink, IapEconomyBundleData, IapEconomyWalletData, ShopBundleGraphicProvider>();
    registry.Add<PriceButtonView, PriceButtonAutomatic, screens::PriceButtonConfigurator>();
    registry.Add<StarterPackWidgetView, StarterPackPopupView, StarterPackPopupNoFocusView>();
    registry.Add<FocusModeOpenGameWindowView, FocusModeTutorial, FocusModeTooltip, FocusModeUnlockedView,
                 FocusPassPopupView>();
    InstallShopClasses();
}

void InstallEconomy(ContextBase& context) {
    // StartEconomy looks the wrapper up by its own class, so a binding under the interface alone
    // would not be enough.
    context.BindWithImplementation<game::IIapEconomyWrapper>(std::make_shared<IapEconomyWrapper>());
}

void StartEconomy(ContextBase& context) {
    const Ref<IapEconomyWrapper> economy = context.GetInstance<IapEconomyWrapper>();
    economy->Initialize(context);
    // Initialize has to run before this, since it builds the controller. The controller stays null
    // if the feature is off for this player; a plain ICurrencyEvents is then bound, so that
    // whoever asks for the events still gets an object.
    const std::shared_ptr<game::ICurrencyEvents> events = economy->Controller();
    context.Bind<game::ICurrencyEvents>(events ? events : std::make_shared<game::ICurrencyEvents>());
}

}  // namespace vellicor::economy
