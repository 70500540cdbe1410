/*
 * Gathers the win screen's cards and wallets from two sources, the live events service and the
 * client's own providers, and wraps them in adapters for the widget queue. A level that is a
 * tutorial or not a first completion gives no cards. Otherwise the cards of both sources are
 * sorted together, while the wallets are merged into one card that goes in front. That card is
 * only made if a wallet has an earning, and WalletsUsed reports this after the call.
 */
#include "screens/win/widgets/EventsCoreWidgetProvider.h"

#include <algorithm>

#include "app/ads/IAdsVellicorManager.h"
#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "app/events/IEventsAdapterApi.h"
#include "app/sound/ISoundManager.h"
#include "core/extensions/StableSort.h"
#include "game/hints/IIapEconomyWrapper.h"
#include "levels/flow/ClientEventsCoreLikeProviders.h"
#include "levels/model/LevelModelData.h"
#include "screens/win/WinScreenView.h"
#include "screens/win/widgets/WidgetAdapters.h"
#include "ui/SortingOrders.h"
#include "ui/cards/wallets/JexoWalletsWidgetData.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::screens {

using ui::cards::JexoWalletDataPair;
using ui::cards::JexoWidgetDataPair;

namespace {

// WidgetProviderAggregate sorts priorities upwards, so the wallets card comes before the cards of
// every provider with a priority above 0.
constexpr int WalletsPriority = 0;

// Orders 0 first, and all other values from the largest down.
std::pair<bool, int64_t> ZeroFirstThenDescending(uint32_t value) {
    return {value != 0, -static_cast<int64_t>(value)};
}

template <class Entry>
std::vector<std::shared_ptr<Entry>> ClientEntries(levels::LevelModelData& level) {
    // The provider may return no list at all, which counts as an empty one.
    auto entries =
        ProjectContext::GetInstance<levels::ClientEventsCoreLikeProvider<Entry>>()->GetWinScreenEntries(level);
    return entries.value_or(std::vector<std::shared_ptr<Entry>>());
}

// Only the client's wallets are sorted here. Those of the events follow them in the order in which
// the service returns them. The order matters beyond display, because the first wallet gives the
// shared card its id.
std::vector<JexoWalletDataPair> CollectWallets(levels::LevelModelData& level, app::IEventsAdapterApi& events) {
    auto ofClient = ClientEntries<JexoWalletDataPair>(level);
    WidgetStartDateSort::OrderWalletsToSystemIdDesc(ofClient);
    std::vector<JexoWalletDataPair> wallets;
    for (const auto& wallet : ofClient) wallets.push_back(*wallet);
    for (const auto& wallet : events.GetWinScreenWallets(static_cast<int>(level.Type))) wallets.push_back(*wallet);
    return wallets;
}

ui::cards::JexoWalletWidgetRewardedData WalletsRewardedData(game::IIapEconomyWrapper& economy) {
    const bool hasAds = app::OptionalService<app::IAdsVellicorManager>().IsAdsEnabled();
    return {
        .RewardedManager = ProjectContext::TryGetInstance<ui::cards::IRewardedManager>(),
        .RewardedKey = app::Constants::AdsPlacements::WinScreenDoubleReward,
        .NoAds = !hasAds || economy.IsWinScreenRewardedDisabled(),
        .Mode = economy.GetWalletsAnimationStyle(),
        .MultipliersSettings =
            Shared(ProjectContext::GetInstance<ui::cards::JexoWidgetsRewardedMultipliersSettings>().Get()),
    };
}

}  // namespace

void WidgetStartDateSort::OrderWidgetsToStartDateDesc(std::vector<std::shared_ptr<JexoWidgetDataPair>>& widgets) {
    core::StableSortBy(widgets, [](const std::shared_ptr<JexoWidgetDataPair>& widget) {
        const auto& data = widget->Data;
        const bool isWorldMap = data && data->JexoId.SubsystemId == app::IEventsAdapterApi::WorldMapEventType;
        // False sorts before true, so a world map card comes last even if its start is 0. A card
        // without data counts as an ordinary one with start 0 and therefore lands in the first
        // group.
        return std::pair(isWorldMap, ZeroFirstThenDescending(data ? data->AdditionalData.StartDataUnix : 0));
    });
}

void WidgetStartDateSort::OrderWalletsToSystemIdDesc(std::vector<std::shared_ptr<JexoWalletDataPair>>& wallets) {
    core::StableSortBy(wallets, [](const std::shared_ptr<JexoWalletDataPair>& wallet) {
        return ZeroFirstThenDescending(wallet->Data->JexoId.SystemId);
    });
}

EventsCoreWidgetProvider::EventsCoreWidgetProvider(int priority, WinScreenView& winScreenView)
    : _priority(priority), _winScreenView(&winScreenView) {}

std::vector<WidgetData> EventsCoreWidgetProvider::GetWidgetsForWinScreen(levels::LevelModelData& level) {
    if (!level.IsFirstComplete || level.IsTutorial()) return {};
    auto& events = app::OptionalService<app::IEventsAdapterApi>();
    const int gameMode = static_cast<int>(level.Type);

    auto cards = events.GetWinScreenWidgets(gameMode);
    // The client's cards are added before sorting, so that they mix with the events' cards by
    // start date instead of following them as a block.
    std::ranges::move(ClientEntries<JexoWidgetDataPair>(level), std::back_inserter(cards));
    WidgetStartDateSort::OrderWidgetsToStartDateDesc(cards);
    const std::vector<JexoWalletDataPair> wallets = CollectWallets(level, events);

    std::vector<WidgetData> widgets;
    // One wallet with an earning brings in the whole list, including wallets without one. An empty
    // list gives false here, which ensures that MakeWalletsWidget has a first wallet to read.
    _walletsUsed = std::ranges::any_of(wallets, [](const auto& wallet) { return wallet.Data->HasEarning(); });
    if (_walletsUsed) widgets.push_back(MakeWalletsWidget(wallets, gameMode));
    for (const auto& card : cards) {
        auto adapter =
            std::make_shared<EventCoreWidgetAdapter>(*card, _winScreenView->WidgetAnimationQueue(), _priority);
        widgets.push_back({adapter, WidgetType::EventCore});
    }
    return widgets;
}

// Needs at least one wallet, since the card takes its id from the first.
WidgetData EventsCoreWidgetProvider::MakeWalletsWidget(const std::vector<JexoWalletDataPair>& wallets,
                                                       int gameMode) const {
    auto& economy = app::OptionalService<game::IIapEconomyWrapper>();
    auto analytics = std::make_shared<ui::cards::JexoWidgetAnalyticsData>();
    analytics->GameMode = gameMode;
    analytics->WidgetPosition = 1;

    auto data = std::make_shared<ui::cards::JexoWalletsWidgetData>(wallets.front().Data->JexoId,
                                                                   _winScreenView->GetFullscreenWidth(), wallets,
                                                                   WalletsRewardedData(economy), analytics);
    data->ClickSound = [] { app::OptionalService<app::ISoundManager>().PlayButtonClick(); };
    data->GetWindowsManager = [] { return ProjectContext::TryGetInstance<ui::WindowsManager>().Get(); };
    data->IsOverrideSorting = true;
    data->SortingIndex = ui::SortingOrders::Deck;  // the economy lifts its coin counter just above this
    data->ShowWinScreenButtons = WhileAlive(_winScreenView, &WinScreenView::ShowWinScreenButtons);
    data->HideWinScreenButtons = WhileAlive(_winScreenView, &WinScreenView::HideWinScreenButtons);
    data->SkipIt = economy.GetWalletsWidgetSkipIt(static_cast<int>(wallets.size()));
    data->AnimationSettings = economy.GetWalletsAnimationSettings();

    const JexoWidgetDataPair card{_winScreenView->GetWidgetReferenceContainer().WalletsWidgetController, data};
    // The type keeps its default, Wallets. If all wallets are hidden the card is still added,
    // because it was chosen by earnings, but it asks for no empty space below it.
    return {
        .WidgetAdapter =
            std::make_shared<EventCoreWidgetAdapter>(card, _winScreenView->WidgetAnimationQueue(), WalletsPriority),
        .NeedEmptySpace = std::ranges::any_of(wallets, [](const auto& wallet) { return !wallet.Data->IsHidden; }),
    };
}

}  // namespace vellicor::screens
