#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "economy/EconomyTypes.h"
#include "engine/DateTime.h"

namespace vellicor::economy {

// What one purchase gives.
struct PurchaseItemRewardData {
    std::vector<PurchaseItemCurrencyValue> Items;

    // Returns the first entry of that currency, or null.
    const PurchaseItemCurrencyValue* GetCurrencyValue(PurchaseItemCurrencyId id) const {
        for (const PurchaseItemCurrencyValue& item : Items) {
            if (item.Id == id) return &item;
        }
        return nullptr;
    }
    int AmountOf(PurchaseItemCurrencyId id, int fallback = 0) const {
        const PurchaseItemCurrencyValue* item = GetCurrencyValue(id);
        return item ? item->Value : fallback;
    }
};

// A thing on sale, with the one price that was chosen for it.
struct PurchaseItem {
    using Pointer = std::shared_ptr<PurchaseItem>;
    virtual ~PurchaseItem() = default;

    std::string ProductId;  // the store front's id; cooldowns are stored under it
    std::string IapId;      // the product in the device's store, if the price names one
    int Price = 0;
    PurchaseItemRewardData Content;
    PurchaseItemCurrencyId PriceType = PurchaseItemCurrencyId::Free;
    std::string RewardedPlacement;  // set for a price that is paid with a video
    int Cooldown = 0;               // minutes
    std::function<std::string()> InAppPriceSource;

    // Returns the price as the device's store writes it. It is empty until the store has loaded its products, and asking
    // starts that.
    std::string GetInAppPrice() const { return InAppPriceSource ? InAppPriceSource() : ""; }
};

struct PurchaseItemBundle : PurchaseItem {
    std::string StyleType;
    bool HasBadge = false;
    std::string MoreLabelLocKey;
    int MoreLabelCount = 0;
    std::string TitleLocKey, MainIconId;
};

struct PurchaseItemBundleStarter : PurchaseItemBundle {
    int RotationIndex = 0;
    DateTime StartDate;
    int DurationHours = 0;

    DateTime EndDate() const { return StartDate.AddHours(DurationHours); }
};

struct PurchaseItemCoins : PurchaseItem {
    int MoreLabelCount = 0;
    bool IsMostPopular = false;
    std::string MostPopularBadgeLocKey, MainIconId;
    std::optional<DateTime> CooldownEndDate;  // set only while a cooldown runs
};

struct PurchaseItemHint : PurchaseItem {
    bool HasBadge = false;
    std::string BadgeLocKey;
    int BadgeValue = 0;
};

struct PurchaseItemSkipits : PurchaseItem {
    bool IsBestValue = false;
    std::string BestValueBadgeLocKey;
};

template <class Item>
using ItemList = std::vector<std::shared_ptr<Item>>;

// The wallet's amounts at one moment. Hints are not among them.
struct BalanceSnapshot {
    std::map<PurchaseItemCurrencyId, int> Amounts;
    bool FeatureEnabled = true;

    int GetAmount(PurchaseItemCurrencyId id) const { return Amounts.contains(id) ? Amounts.at(id) : 0; }
    bool Has(PurchaseItemCurrencyId id, int requiredAmount) const {
        return FeatureEnabled && GetAmount(id) >= requiredAmount;
    }
};

}  // namespace vellicor::economy
