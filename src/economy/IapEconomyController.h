#pragma once

#include "app/config/params/IapEconomyParams.h"
#include "economy/IapEconomyPresentButtonProvider.h"
#include "economy/purchases/PurchaseItemConstructor.h"
#include "economy/resources/IapEconomyResourcesManager.h"
#include "game/analytics/ICurrencyEvents.h"
#include "screens/main/MainWindowServices.h"

namespace vellicor::app {
class AdsVellicorManager;
class DateController;
}  // namespace vellicor::app
namespace vellicor::levels {
class LevelModel;
class LevelModelData;
}  // namespace vellicor::levels
namespace vellicor::platform {
class IJexoAppController;
enum class JexoSessionState : int32_t;
}  // namespace vellicor::platform
namespace vellicor::ui {
class IWindowsManager;
class WindowsManager;
}  // namespace vellicor::ui

namespace vellicor::economy {

class IapEconomyDataController;
class StoreCurrencyHeader;
class WasShownInterInFinishedGameTracker;
struct WalletChange;

// What a listener and the analytics are told about a credit.
struct CreditOrigin {
    PurchaseSource Source = PurchaseSource::Other;
    PurchasePlacement Placement = PurchasePlacement::Other;
    std::string BundleName;
    std::string Reason = "purchase";
};

// How an item was paid.
struct Payment {
    PurchasePlacement Placement = PurchasePlacement::Other;
    std::string Reason = "purchase";
    std::optional<PurchaseItemCurrencyValue> Debit;  // for a price in a currency of the wallet
    std::string DebitType;                           // tells the analytics what that was spent on
    std::string OrderId;                             // for real money
};

// The heart of the economy: the wallet with its events, the starter pack's time, and focus mode.
// Every change of the wallet is saved as a whole before any event is raised.
//
// The economy can go on and off during a run (the bundle arrives, adverts are bought away), so ask IsFeatureEnabled at
// the moment of acting.
class IapEconomyController : public game::ICurrencyEvents, public IPresentButtonEconomy {
public:
    struct Services {
        std::shared_ptr<IapEconomyDataController> DataController;
        Ref<app::AdsVellicorManager> AdsManager;
        std::shared_ptr<PurchaseItemConstructor> ItemConstructor;
        std::shared_ptr<WasShownInterInFinishedGameTracker> InterTracker;
        std::shared_ptr<IapEconomyResourcesManager> ResourcesManager;
        Ref<platform::IJexoAppController> AppController;
        Ref<app::DateController> Date;
    };

    IapEconomyController(Services services, const app::IapEconomyParams& params);
    void Initialize();  // may raise ResourcesLoaded before it returns

    Event<PurchaseItemCurrencyId, int> CurrencyCountChanged;  // with the new count
    Event<const IapEconomyResources&> ResourcesLoaded;
    Event<> StarterPackPurchased;

    // ---- State ----
    bool IsFeatureEnabled() const;
    bool IsEnabled() override { return IsFeatureEnabled(); }
    bool IsFeatureEnabledAndHasStoreSections() const override;
    bool IsShopActivated() const;
    bool IsResourcesLoaded() const override { return _resources != nullptr; }
    bool HintsShopNewDesign() const override { return _params.HintsShopNewDesign == 1; }
    bool HasSkipitsFeature() const { return _params.IapEconomy == 2; }
    bool HasAutoCollectWinScreen() const { return _params.HasAutoCollectWinScreen(); }
    bool HasFocusFeature() const { return _params.FocusModeEnabled == 1; }
    bool OnlyHintShopAvailable() const { return _params.HintsOnlyShop == 1; }
    int ShopActivationDelayHours() const { return _params.ShopActivationDelayHours; }
    int StarterPackDurationHours() const { return _params.StarterPackDurationHours; }
    int GetCoinsPerLevel() const { return _params.CoinsPerLevel; }
    bool CanShowStoreTab();
    bool IsBadgeActive() const { return false; }

    // ---- Resources. These return null until the bundle is loaded. ----
    std::shared_ptr<ShopBundleGraphicProvider> GraphicProvider() const;
    std::shared_ptr<Sprite> GetSkipitBoostIcon() const;
    std::shared_ptr<Template> ExtraLevelPresentIapEconomy() const override;
    std::shared_ptr<Template> ExtraLevelPresentVertical3LineIapEconomy() const override;
    // Returns the scene's manager, after telling it about the economy's windows.
    ui::WindowsManager* WindowsManager() const;
    // Returns the id of the window on top; it is empty if there is no manager or no window.
    static std::string TopScreenId(const ui::IWindowsManager* windowsManager);

    // ---- The wallet ----
    int GetCurrency(PurchaseItemCurrencyId id) const;
    BalanceSnapshot GetBalanceSnapshot() const;
    void AddCurrency(PurchaseItemCurrencyId id, int amount, const CreditOrigin& origin);
    void AddCurrencies(std::vector<PurchaseItemCurrencyValue> currencies, const CreditOrigin& origin);
    void RemoveCurrency(PurchaseItemCurrencyId id, int amount, const std::string& type);
    // Pays for the win screen's boost. What `grant` stashes is saved together with the payment.
    void OnSkipitUsed(const Action& grant);
    // The stash holds what a level has earned until a screen can show it arriving.
    void AddStashedCurrency(PurchaseItemCurrencyId id, uint32_t amount);
    void AddCoinsForCompletedLevel();
    // A level that was completed before the economy came has earned no coins, so its win screen must not show any.
    void NoteLevelWithCoins(const levels::LevelModelData& level);
    bool HasJustEarnedCoins(const levels::LevelModelData& level) const { return _lastLevelWithCoins == &level; }
    void ApplyStashedCurrencies();

    // ---- Purchases ----
    // Takes the payment, credits the content and starts the item's cooldown.
    void ApplyPurchaseReward(const PurchaseItem& item, const Payment& payment);
    bool WasOrderDelivered(const std::string& orderId) const;
    bool IsPurchaseItemAvailable(const PurchaseItem& item) const;  // its cooldown is over
    // The starter pack is sold once, and the payment of an earlier attempt may arrive while a window still offers it.
    bool IsSoldOut(const PurchaseItem& item) const;
    void SetLastPurchaseTime(const PurchaseItem& item, DateTime time);
    DateTime GetLastPurchaseTime(const std::string& productId) const;  // 1970 if never; it may lie in the future
    std::shared_ptr<PurchaseItemCoins> FreeCoinsItem();                // may be null
    bool IsFreeCoinsOfferAvailable();

    // ---- The starter pack ----
    bool NeedToShowStarterPack();  // in the gallery's widget and in the shops
    bool NeedToShowStarterPackPopup();
    bool HasStarterPackContent();
    TimeSpan GetStarterPackTimeLeft() const;
    DateTime GetStarterPackShowDate() const;  // now, if it was never shown
    DateTime GetStarterPackEndDate() const;
    int GetStarterPackRotationIndex() const;
    // Returns the pack that is on offer now, or null if the configuration has none for this time.
    std::shared_ptr<PurchaseItemBundleStarter> GetStarterPack() const;
    void StartStarterPackOffer();  // stores the time of the first showing; later calls change nothing
    screens::ModulesPopupResult OpenStarterPackPopup(ui::IWindowsManager& windowsManager, Action onClosed);
    bool HasStarterPackNoFocusWindow() const;
    bool WasPurchasedStarterPack() const;
    void SetWasPurchasedStarterPack(bool wasPurchased);

    // ---- Focus mode (focus/FocusModeOperations.cpp) ----
    bool IsFocusMode(const levels::LevelModel& level) const;
    void AddLevelToFocusMode(const levels::LevelModel& level, bool free);  // costs a pass, unless it is free
    void MarkLevelForFocusModeRemove(const levels::LevelModel& level);
    void ApplyMarkedFocusModeRemovals();
    void OnGalleryShown();  // settles what the last level has left
    int GetFocusPassCount() const { return GetCurrency(PurchaseItemCurrencyId::FocusPass); }
    bool IsFocusPassActive() const { return _isFocusModeActive && GetFocusPassCount() > 0; }
    void SetFocusModeActive(bool isActive) { _isFocusModeActive = isActive; }
    bool NeedToShowFocusModeTutorial() const;
    void SetFocusModeTutorialShown(bool wasShown);
    bool CanShowOpenGameInFocusModePopup() const;
    bool NeedToShowFocusModeUnlockedPopup() const;
    // Returns false if the window can't be opened, so that nobody will be asked.
    bool OpenFocusModeGamePopup(std::shared_ptr<levels::LevelModel> level, const std::string& title, Action onPlayClick,
                                Action onCloseClick);
    screens::ModulesPopupResult OpenFocusModeUnlockedPopup(ui::IWindowsManager& windowsManager, Action onClosed);
    void OnTryFocusModeClick(ui::IWindowsManager& windowsManager);
    void StartNextGameFromFocusModePopup();

    // ---- The currency header (ui/header) ----
    StoreCurrencyHeader* GetOrCreateStoreHeader();  // null while there is no shop or no windows manager
    void UpdateCurrencyHeaderValue(PurchaseItemCurrencyId id);

private:
    void OnResourcesReceived(const IapEconomyResources::Pointer& resources);
    void CorrectTimes();
    void StartFreeCoinsCooldown();
    void SendShopUnlockEventIfNeeded();
    void OnSessionStateChanged(platform::JexoSessionState state);
    void SendCurrencyStatusIfNeeded() const;
    void Commit(WalletChange change, const CreditOrigin& origin, const std::string& debitType = {});
    void TellDebit(const PurchaseItemCurrencyValue& debit, const std::string& type);
    void TellCredit(const PurchaseItemCurrencyValue& credit, const CreditOrigin& origin);

    void GrantFirstFocusPass();
    void OnClaimFocusModeClick(ui::IWindowsManager& windowsManager);

    Services _services;
    app::IapEconomyParams _params;
    IapEconomyResources::Pointer _resources;
    Ref<StoreCurrencyHeader> _storeHeader;  // it ends with its scene
    Ref<const levels::LevelModelData> _lastLevelWithCoins;
    std::shared_ptr<PurchaseItemCoins> _freeCoinsItem;
    bool _wasShownStarterPackThisSession = false;
    bool _isFocusModeActive = false;
    bool _wasShopSectionsMissingReported = false, _wasStarterPackMissingReported = false;
};

}  // namespace vellicor::economy
