#pragma once

#include "economy/purchases/PurchaseItem.h"
#include "economy/storefront/StoreFrontConfig.h"

namespace vellicor::app {
class StoreController;
}

namespace vellicor::economy {

class StoreFront;

// Turns the store front's current configuration into what each screen sells. Items come in the order of the document.
// Where there is nothing to sell, the result is null or empty.
class PurchaseItemConstructor : public Object {
public:
    using LastPurchaseTimes = std::function<DateTime(const std::string& productId)>;

    PurchaseItemConstructor(Ref<StoreFront> storeFront, Ref<app::StoreController> storeController)
        : _storeFront(std::move(storeFront)), _storeController(std::move(storeController)) {}

    bool HasContainer(ContainerId id) const { return FindContainer(id) != nullptr; }
    bool HasShopSections() const { return HasContainer(ContainerId::bundles) && HasContainer(ContainerId::coins); }

    // ---- The shop ----
    ItemList<PurchaseItemBundle> GetContentShopBundles(int starterPackRotationIndex, bool includeStarterPack,
                                                       DateTime starterPackStartDate,
                                                       int starterPackDurationHours) const;
    ItemList<PurchaseItemSkipits> GetContentShopSkipits() const;
    ItemList<PurchaseItemCoins> GetContentShopCoins(const BalanceSnapshot& balance,
                                                    const LastPurchaseTimes& getLastPurchaseTime) const;
    // These two leave CooldownEndDate unset.
    std::shared_ptr<PurchaseItemCoins> GetContentShopCoinsItem(const std::string& productId,
                                                               const BalanceSnapshot& balance) const;
    std::shared_ptr<PurchaseItemCoins> GetFreeCoinsItem() const;

    // ---- Popups ----
    std::shared_ptr<PurchaseItemBundleStarter> GetContentStarterPack(int rotationIndex, DateTime startDate,
                                                                     int durationHours) const;
    std::shared_ptr<PurchaseItemBundle> GetContentHintShopBundle() const;
    ItemList<PurchaseItemHint> GetContentHintShopHintsRow() const;
    std::shared_ptr<PurchaseItemHint> GetContentHintShopHintSingle(const BalanceSnapshot& balance) const;
    PurchaseItem::Pointer GetContentFocusPassPopup() const { return QuickPurchase(ContainerId::focus_quick_popup); }
    PurchaseItem::Pointer GetContentSkipitsPopup() const { return QuickPurchase(ContainerId::skipit_quick_popup); }

    // Returns what this product of the device's store brings, for a payment that no screen awaits. If the shop no longer
    // sells it, that is what the game itself knows of it. It is null for the products of other features, and as long as
    // the service may still name other amounts.
    PurchaseItem::Pointer GetItemOfProduct(const std::string& iapId) const;

private:
    using StoreItems = std::vector<const StoreItem*>;

    const Container* FindContainer(ContainerId id) const;
    StoreItems ItemsOf(PlacementId id) const;
    StoreItems ItemsOfFirstPlacement(ContainerId id) const;
    StoreItems ItemsOfAllPlacements(ContainerId id) const;

    template <class Item>
    std::shared_ptr<Item> Create(const StoreItem& source, const BalanceSnapshot* balance = nullptr,
                                 const char* rewardedPlacement = "") const;
    template <class Bundle = PurchaseItemBundle>
    std::shared_ptr<Bundle> CreateBundle(const StoreItem& source) const;
    std::shared_ptr<PurchaseItemCoins> CreateCoinsItem(const StoreItem& source, const BalanceSnapshot& balance) const;
    PurchaseItem::Pointer QuickPurchase(ContainerId id) const;
    PurchaseItem::Pointer FindItemOfProduct(const StoreFrontConfig& config, const std::string& iapId) const;
    PurchaseItem::Pointer ReadCatalogue(const std::string& iapId) const;

    Ref<StoreFront> _storeFront;
    Ref<app::StoreController> _storeController;
};

}  // namespace vellicor::economy
