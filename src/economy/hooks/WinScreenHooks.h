#pragma once

#include "economy/IapEconomyController.h"
#include "economy/ui/EconomyWindows.h"
#include "game/modifiers/GameplayModifiers.h"
#include "levels/flow/ClientEventsCoreLikeProviders.h"
#include "screens/win/flows/WinScreenFlowProvider.h"
#include "ui/cards/wallets/JexoWalletsWidgetData.h"

// What the economy adds to the win screen.
namespace vellicor::economy {

// Shows a level's coins among the win screen's wallets. They wait in the stash, where a boost adds to them, until they
// fly to the header.
class IapEconomyWalletProvider : public game::GameplayModifierBase, public levels::IEventsCoreLikeWalletProvider {
public:
    IapEconomyWalletProvider(Ref<IapEconomyController> controller, std::shared_ptr<IapEconomyWalletData> look)
        : _controller(std::move(controller)), _look(std::move(look)) {}

    std::optional<Entries> GetWinScreenEntries(levels::LevelModelData& level) override;
    void OnCollectWallets(int widgetCount);

protected:
    void OnInitialize() override;
    void OnUnInitialize() override;

private:
    struct Wallet {
        std::shared_ptr<ui::cards::JexoWalletData> Data;
        int64_t StartAmount = 0, EndAmount = 0;
        int64_t AmountChange = 0;  // by purchases on the win screen
        bool IsFixingWidgetValue = false, IsMultiplierApplied = false;
    };

    void WalletCollectReward(ui::cards::JexoWalletData& data);
    int UpdateAmount() const;
    void OnCurrencyCountChanged(PurchaseItemCurrencyId id, int count);

    Ref<IapEconomyController> _controller;
    std::shared_ptr<IapEconomyWalletData> _look;
    Wallet _wallet;
};

// Lets the player pay for the win screen's boost with a skipit in place of a video.
class IapEconomyWalletWidgetSkipit : public ui::cards::IJexoWalletsWidgetSkipIt {
public:
    IapEconomyWalletWidgetSkipit(Ref<IapEconomyController> controller, Ref<PurchaseItemConstructor> itemConstructor)
        : _controller(std::move(controller)), _itemConstructor(std::move(itemConstructor)) {}

    void Init(Ref<IapEconomyWalletProvider> provider) { _walletProvider = std::move(provider); }
    void UpdateWalletsCount(int count) { _walletsCountCached = count; }

    bool CanSkip() override;
    bool CanPurchaseSkip() override;
    void PurchaseSkip(Action onComplete) override { OpenSkipitPopup(std::move(onComplete)); }
    void Apply(const Action& grant) override { _controller->OnSkipitUsed(grant); }
    void PlayCollectAnimation() override;
    ui::cards::JexoWalletsCollectScreenAdsButtonIconData GetIcon() override;

private:
    bool HasSkipits() const { return _controller->IsFeatureEnabled() && _controller->HasSkipitsFeature(); }

    Ref<IapEconomyController> _controller;
    Ref<PurchaseItemConstructor> _itemConstructor;
    Ref<IapEconomyWalletProvider> _walletProvider;  // null until the bundle is loaded
    int _walletsCountCached = 0;
};

// Makes room for the currency header in another layout.
class IapEconomyWinScreenLayoutDecorator : public screens::IWinScreenLayoutProvider {
public:
    explicit IapEconomyWinScreenLayoutDecorator(std::shared_ptr<IWinScreenLayoutProvider> base)
        : _base(std::move(base)) {}
    screens::WinScreenLayout GetLayout() const override;

private:
    std::shared_ptr<IWinScreenLayoutProvider> _base;
};

// Decorates the layout that the other providers would have chosen, and leaves the flow to them.
class IapEconomyWinScreenFlowProvider : public screens::IWinScreenFlowProvider {
public:
    IapEconomyWinScreenFlowProvider(Ref<IapEconomyController> controller, Ref<screens::WinScreenFlowProvider> registry)
        : _controller(std::move(controller)), _registry(std::move(registry)) {}

    bool IsSuitable(levels::LevelModelData&) override {
        return !_isCalculatingBaseLayout && _controller->IsFeatureEnabledAndHasStoreSections();
    }
    std::shared_ptr<screens::IWinScreenShowFlow> GetFlow(const screens::WinScreenShowFlowSettings&) override {
        return nullptr;
    }
    std::shared_ptr<screens::IWinScreenLayoutProvider> GetLayout(
        levels::LevelModelData& level, const screens::WinScreenLayoutContainer& layouts,
        const screens::WinScreenTitleProviderAggregate& titles) override;

private:
    Ref<IapEconomyController> _controller;
    Ref<screens::WinScreenFlowProvider> _registry;
    bool _isCalculatingBaseLayout = false;
};

}  // namespace vellicor::economy
