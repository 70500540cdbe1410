#pragma once

#include "economy/IapEconomyController.h"
#include "economy/purchases/IapEconomyPurchaseHandler.h"
#include "economy/purchases/IapEconomyPurchaseRunner.h"
#include "game/hints/IIapEconomyWrapper.h"

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::screens {
class IPopupProvider;
}

namespace vellicor::economy {

class IapEconomyHintDecorator;
class IapEconomyHintViewProvider;
class IapEconomyWalletWidgetSkipit;

// The way into the economy. If the feature is on for this player, Initialize builds it and hooks it into the game;
// otherwise the accessors return null and the game gets the answers of a game without a shop.
//
//     ProjectContext::GetInstance<IapEconomyWrapper>()->Purchase(item, PurchasePlacement::MainStore, {.Awaiter = this});
class IapEconomyWrapper : public game::IIapEconomyWrapper {
public:
    void Initialize(ContextBase& context);

    const std::shared_ptr<IapEconomyController>& Controller() const { return _controller; }
    const std::shared_ptr<PurchaseItemConstructor>& ItemConstructor() const { return _itemConstructor; }
    const std::shared_ptr<IapEconomyPurchaseHandler>& PurchaseHandler() const { return _purchaseHandler; }
    const std::shared_ptr<IapEconomyPurchaseRunner>& PurchaseRunner() const { return _purchaseRunner; }

    // Has the handler pay for the item and the runner show it. The listeners may be called before this returns.
    void Purchase(PurchaseItem::Pointer item, PurchasePlacement placement, PurchaseListeners listeners);

    bool IsFocusMode(const levels::LevelModel& level) const;
    // Gives the side inset of the tablet's game screen. It returns false while the economy's bar needs the room.
    bool TryGetFixedSpaceGs(float& fixedSpace) const;

    game::IIapEconomyHintDecorator* HintDecorator() override;
    ui::cards::JexoWalletWidgetRewardedMode GetWalletsAnimationStyle() override;
    ui::cards::JexoWalletsWidgetAnimationSettings GetWalletsAnimationSettings() override;
    bool IsWinScreenRewardedDisabled() override;
    std::shared_ptr<ui::cards::IJexoWalletsWidgetSkipIt> GetWalletsWidgetSkipIt(int walletsCount) override;

private:
    bool HasShop() const { return _controller && _controller->IsFeatureEnabledAndHasStoreSections(); }

    void BuildStoreFront(ContextBase& context);
    void BuildController(ContextBase& context);
    void BuildPurchases(ContextBase& context);
    void CountStarterPackSession();
    void AddMenuHooks(ContextBase& context);
    void AddLevelHooks(ContextBase& context);
    void AddWinScreenHooks(ContextBase& context);
    void AddGalleryPopup(const std::shared_ptr<screens::IPopupProvider>& provider);
    void AddFocusModeHooks(ContextBase& context);
    void OnResourcesLoaded(const IapEconomyResources& resources);

    app::IapEconomyParams _params;
    std::shared_ptr<StoreFront> _storeFront;
    std::shared_ptr<PurchaseItemConstructor> _itemConstructor;
    std::shared_ptr<IapEconomyDataController> _dataController;
    std::shared_ptr<IapEconomyController> _controller;
    std::shared_ptr<IapEconomyPurchaseHandler> _purchaseHandler;
    std::shared_ptr<IapEconomyPurchaseRunner> _purchaseRunner;
    std::shared_ptr<IapEconomyWalletWidgetSkipit> _walletsWidgetSkipIt;
    std::shared_ptr<IapEconomyHintDecorator> _hintDecorator;
    std::shared_ptr<IapEconomyHintViewProvider> _hintViewProvider;
    std::vector<std::shared_ptr<screens::IPopupProvider>> _popupProviders;  // their registry doesn't own them
    int _sessionOnStart = 1;  // counts runs, up to the starter pack's first
};

}  // namespace vellicor::economy
