/*
 * Makes the shop's classes known to the component registry, in groups that follow the folders of
 * the shop's parts, header, cards, purchase animation and windows.
 */
#include "economy/ui/InstallShop.h"

#include "economy/ui/animation/AnimatePurchaseWindow.h"
#include "economy/ui/header/FreeCoins.h"
#include "economy/ui/header/HeaderAnimations.h"
#include "economy/ui/hints/HintShopView.h"
#include "economy/ui/parts/RestrictedContentSizeFitter.h"
#include "economy/ui/parts/ShopBooster.h"
#include "economy/ui/parts/SkewedGradientTMP.h"
#include "economy/ui/parts/SmartCenteringGroup.h"
#include "economy/ui/popups/SkipitPopup.h"
#include "economy/ui/shop/ShopView.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"

namespace vellicor::economy {

void InstallShopClasses() {
    // The registry belongs to the application's assets, so the application has to exist before
    // this is called.
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry
        .Add<SmartCenteringGroup, RestrictedContentSizeFitter, SkewedGradientTMP, ShopBooster, ShopBoosterProvider>();
    registry.Add<StoreCurrencyHeader, StoreCurrencyItem, StoreCurrencyCollectAnimation, FocusModeGameAnimation,
                 FreeCoinsIndicator, FreeCoinsTooltipViewController>();
    registry.Add<BundleShopItemView, BundleBoosterView, CoinsShopItemView, SkipitShopItemView, HintShopItemView,
                 HintShopSingleItemView>();
    // The window's view is registered with its parts here and not with the windows below.
    // ShopPurchasePrefabProvider is an Asset rather than a Component; the registry takes both.
    registry.Add<AnimatePurchaseWindowView, ShopPurchaseItemView, ShopPurchaseItemViewContainer, ShopPurchaseTargetView,
                 ShopPurchasePrefabProvider>();
    registry.Add<ShopView, HintShopView, SkipitPopupView>();
}

}  // namespace vellicor::economy
