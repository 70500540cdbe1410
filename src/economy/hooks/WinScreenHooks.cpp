/*
 * Carries a level's coins from the stash to the currency header on the win screen.
 * GetWinScreenEntries creates a hidden wallet entry and keeps its figures in _wallet; a collected
 * boost raises both the stash and the end amount, and a change of the coin balance shifts what is
 * shown. OnCollectWallets, which the skipit widget calls for its collect animation, credits the
 * stash and lets the header count up. The layout part wraps whatever layout the other providers
 * choose and sets the heights of two rows around the header.
 */
#include "economy/hooks/WinScreenHooks.h"

#include <cmath>
#include <limits>

#include "app/features/Feature.h"
#include "core/di/ProjectContext.h"
#include "core/screen/ScreenUtils.h"
#include "economy/ui/header/StoreCurrencyHeader.h"
#include "engine/Log.h"
#include "levels/model/LevelModelData.h"
#include "screens/win/WinScreenController.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::economy {

using ui::cards::JexoWalletData;

namespace {

constexpr int MostCoins = std::numeric_limits<int>::max();

// Returns what a boost adds to an earning. A multiplier below 1 adds nothing.
uint32_t BoostOf(const JexoWalletData& wallet) {
    // With an amount of 10, one modifier of 5 and a multiplier of 1.5 the extra is half of 15, so
    // 7.5, rounded up to 8. The cap keeps the cast in range for huge values.
    double amount = wallet.Amount;
    for (const ui::cards::JexoWalletModifierData& modifier : wallet.ModifiersData) amount += modifier.Amount;
    const double extra = std::ceil((wallet.RewardedMultiplier - 1) * amount);
    return extra > 0 ? static_cast<uint32_t>(std::min<double>(extra, MostCoins)) : 0;
}

ui::LayoutElementSettings FixedHeight(float height) {
    return {.MinHeight = height, .PreferredHeight = height, .FlexibleHeight = 0, .LayoutPriority = 1};
}

}  // namespace

// ---- The wallet of coins ----

void IapEconomyWalletProvider::OnInitialize() {
    // An empty wallet has no Data, so coin changes are ignored until GetWinScreenEntries fills it
    // for this level.
    _wallet = {};
    _controller->CurrencyCountChanged.Add(this, &IapEconomyWalletProvider::OnCurrencyCountChanged);
}

void IapEconomyWalletProvider::OnUnInitialize() {
    if (!_controller) return;
    // The handler goes first, so that a count change raised by the credit isn't taken for a
    // purchase. Coins still in the stash because nobody collected them on the win screen are
    // credited here.
    _controller->CurrencyCountChanged.RemoveAll(this);
    _controller->ApplyStashedCurrencies();
}

std::optional<IapEconomyWalletProvider::Entries> IapEconomyWalletProvider::GetWinScreenEntries(
    levels::LevelModelData& level) {
    if (!_controller->IsFeatureEnabledAndHasStoreSections()) return {};
    if (!level.IsFirstComplete || !_controller->HasJustEarnedCoins(level)) return {};
    auto data = std::make_shared<JexoWalletData>();
    data->JexoId = JexoId(static_cast<uint32_t>(app::Feature::IapEconomy), 0, 0);
    data->Icon = _look->BadgeIcon;
    data->StartAmount = _controller->GetCurrency(PurchaseItemCurrencyId::Coin);
    data->Amount = _controller->GetCoinsPerLevel();
    data->RewardedEnable = true;
    data->IsHidden = true;  // the header counts the coins
    data->WalletCollectReward = WhileAlive(this, &IapEconomyWalletProvider::WalletCollectReward);
    data->UpdateAmountRequest = [self = Ref(this)](JexoWalletData&) { return self ? self->UpdateAmount() : -1; };
    data->AnalyticsData = std::make_shared<ui::cards::JexoWalletAnalyticsData>();
    data->AnalyticsData->GameMode = static_cast<int>(level.Type);

    // The sum is formed in 64 bits, since a balance close to the int limit plus the level's coins
    // would overflow.
    _wallet = {.Data = data, .StartAmount = data->StartAmount, .EndAmount = int64_t{data->StartAmount} + data->Amount};
    _controller->UpdateCurrencyHeaderValue(PurchaseItemCurrencyId::Coin);
    using Pair = ui::cards::JexoWalletDataPair;
    return Entries{std::make_shared<Pair>(Pair{_look->ChipsPrefab, _look->BadgePrefab, data})};
}

void IapEconomyWalletProvider::WalletCollectReward(JexoWalletData& data) {
    const uint32_t extra = BoostOf(data);
    _controller->AddStashedCurrency(PurchaseItemCurrencyId::Coin, extra);
    _wallet.EndAmount += extra;
    _wallet.IsMultiplierApplied = true;
}

int IapEconomyWalletProvider::UpdateAmount() const {
    // Starting from 100 with 10 coins earned this gives 110. After a purchase of 50 it gives 100 +
    // 50 = 150, and once a boost has added 10 more it gives 120 + 50 = 170.
    const bool showsStart = _wallet.IsFixingWidgetValue && !_wallet.IsMultiplierApplied;
    const int64_t amount = _wallet.AmountChange + (showsStart ? _wallet.StartAmount : _wallet.EndAmount);
    return static_cast<int>(std::min<int64_t>(amount, MostCoins));
}

void IapEconomyWalletProvider::OnCurrencyCountChanged(PurchaseItemCurrencyId id, int count) {
    if (id != PurchaseItemCurrencyId::Coin || !_wallet.Data) return;
    _wallet.IsFixingWidgetValue = true;
    // The change is measured from the balance at the wallet's creation, which stays fixed in
    // _wallet while the copy in Data moves on. So going from 100 to 150 to 180 gives 80, not 30.
    _wallet.AmountChange = count - _wallet.StartAmount;
    _wallet.Data->StartAmount = count;
    const Ref<ui::WindowsManager> windows = ProjectContext::TryGetInstance<ui::WindowsManager>();
    if (!windows || !windows->IsOpened<screens::WinScreenController>()) return;
    windows->GetController<screens::WinScreenController>()->ForceUpdateWalletData(_wallet.Data->JexoId);
}

void IapEconomyWalletProvider::OnCollectWallets(int widgetCount) {
    // Without a wallet the stash stays as it is until OnUnInitialize credits it.
    if (!_wallet.Data) return;
    // Must be read before the stash is credited, because the header's animation needs both the old
    // and the new balance.
    const int before = _controller->GetCurrency(PurchaseItemCurrencyId::Coin);
    _controller->ApplyStashedCurrencies();
    if (StoreCurrencyHeader* header = _controller->GetOrCreateStoreHeader()) {
        header->PlayWinScreenAnimation(widgetCount, before, _controller->GetCurrency(PurchaseItemCurrencyId::Coin));
    }
}

// ---- Skipits ----

bool IapEconomyWalletWidgetSkipit::CanSkip() {
    return HasSkipits() && _controller->GetCurrency(PurchaseItemCurrencyId::Skipit) > 0;
}

bool IapEconomyWalletWidgetSkipit::CanPurchaseSkip() {
    const PurchaseItem::Pointer offer = HasSkipits() ? _itemConstructor->GetContentSkipitsPopup() : nullptr;
    return offer && _controller->GetBalanceSnapshot().Has(offer->PriceType, offer->Price);
}

void IapEconomyWalletWidgetSkipit::PlayCollectAnimation() {
    if (_walletProvider) _walletProvider->OnCollectWallets(_walletsCountCached);
}

ui::cards::JexoWalletsCollectScreenAdsButtonIconData IapEconomyWalletWidgetSkipit::GetIcon() {
    return {.Icon = _controller->GetSkipitBoostIcon(),
            .OverrideSizeAndPosition = true,
            .Size = {49, 45},
            .Position = {0, -0.8f},
            .MirrorForRtl = true};
}

// ---- The layout ----

screens::WinScreenLayout IapEconomyWinScreenLayoutDecorator::GetLayout() const {
    screens::WinScreenLayout layout = _base->GetLayout();
    layout.CurrencyHeader = FixedHeight(28);
    layout.BottomCurrencyHeaderEmptySpace = FixedHeight(!ScreenUtils::IsTablet()     ? 32
                                                        : ScreenUtils::IsLandscape() ? 30
                                                                                     : 66);
    return layout;
}

std::shared_ptr<screens::IWinScreenLayoutProvider> IapEconomyWinScreenFlowProvider::GetLayout(
    levels::LevelModelData& level, const screens::WinScreenLayoutContainer& layouts,
    const screens::WinScreenTitleProviderAggregate& titles) {
    // The registry may ask this provider too. IsSuitable refuses while the flag is up, which keeps
    // the registry from choosing it again and recursing without end.
    _isCalculatingBaseLayout = true;
    std::shared_ptr<screens::IWinScreenLayoutProvider> base;
    Contain([&] { base = _registry->GetLayout(level, layouts, titles); });
    _isCalculatingBaseLayout = false;
    return base ? std::make_shared<IapEconomyWinScreenLayoutDecorator>(std::move(base)) : nullptr;
}

}  // namespace vellicor::economy
