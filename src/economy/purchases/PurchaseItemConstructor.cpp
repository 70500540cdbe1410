/*
 * Builds purchase items from the store front's configuration, and finds what a paid store product
 * brings. A screen's request goes from a container to its placements and on to the store items,
 * and Create turns each of those into a record with the one price that SelectPrice picks. Badges
 * and images are added on top. Lookups hand out pointers into the live configuration, so they are
 * used up within the call, while finished records hold copies. A late payment takes another path:
 * by product id through the current configuration, then the built-in one, then the device's
 * catalogue.
 */
#include "economy/purchases/PurchaseItemConstructor.h"

#include <algorithm>

#include "app/common/Constants.h"
#include "app/store/StoreController.h"
#include "core/time/ETime.h"
#include "economy/storefront/StoreFront.h"

namespace vellicor::economy {

namespace {

// Returns the first element whose member has this value, or null.
template <class T, class Value>
const T* FirstWith(const std::vector<T>& list, Value T::*member, const Value& value) {
    // The result points into the list itself, so it must not be kept once the list changes or goes
    // away. Among equal elements the first wins, which makes the order of the document count.
    const auto found = std::ranges::find(list, value, member);
    return found == list.end() ? nullptr : &*found;
}

const StoreItemPrice* PriceOfType(const StoreItem& item, PriceType type) {
    return FirstWith(item.Price, &StoreItemPrice::Type, type);
}

const Badge* BadgeOfType(const StoreItem& item, BadgeType type) {
    return FirstWith(item.Style.Badges, &Badge::Type, type);
}

// Relies on both enumerations listing the wallet's currencies in the same order, one apart: within
// the range, number 2 becomes 3. A new currency has to keep that offset. Anything outside the
// range comes back as Free, so ToPriceType checks the result before it uses it as a price.
PurchaseItemCurrencyId ToWalletCurrency(VirtualCurrencyId id) {
    if (id < VirtualCurrencyId::Coins || id > VirtualCurrencyId::Focus) return PurchaseItemCurrencyId::Free;
    return static_cast<PurchaseItemCurrencyId>(static_cast<int>(id) + 1);
}

// A price that this version doesn't understand must not make the item free. The purchase handler refuses this value.
constexpr auto UnknownPriceType = static_cast<PurchaseItemCurrencyId>(-1);

PurchaseItemCurrencyId ToPriceType(const StoreItemPrice& price) {
    switch (price.Type) {
        case PriceType::store:
            return PurchaseItemCurrencyId::InApp;
        case PriceType::free:
            return PurchaseItemCurrencyId::Free;
        case PriceType::rewarded:
            return PurchaseItemCurrencyId::Rewarded;
        case PriceType::internal: {
            // A price without a currency counts as coins. SelectPrice never takes such a price as
            // affordable, so it gets here only as the first price that is shown for want of a
            // better one.
            const PurchaseItemCurrencyId id = ToWalletCurrency(price.Currency.value_or(VirtualCurrencyId::Coins));
            return IsWalletCurrency(id) ? id : UnknownPriceType;
        }
    }
    // Reached when the type matches none of the cases above.
    return UnknownPriceType;
}

// Returns null only for an item without prices.
const StoreItemPrice* SelectPrice(const StoreItem& item, const BalanceSnapshot* balance) {
    // A store price wins over all others, wherever it stands in the list and whatever the wallet
    // holds.
    if (const StoreItemPrice* store = PriceOfType(item, PriceType::store)) return store;
    // The first price that is free or affordable wins, and only after that a video. With 500 coins
    // or a video as prices, a player with 600 coins is shown the coins, and one with 300 the
    // video. Without a balance no wallet price counts as affordable.
    for (const StoreItemPrice& price : item.Price) {
        const bool isAffordable = price.Type == PriceType::internal && price.Currency && balance &&
                                  balance->Has(ToWalletCurrency(*price.Currency), price.Value);
        if (price.Type == PriceType::free || isAffordable) return &price;
    }
    if (const StoreItemPrice* rewarded = PriceOfType(item, PriceType::rewarded)) return rewarded;
    // The player can afford none of them. The first is shown, and buying fails for lack of it.
    return item.Price.empty() ? nullptr : &item.Price.front();
}

// A starter pack is known by its place, the first placement of the popup's container, not by its
// kind. The configuration is a parameter because FindItemOfProduct also searches the built-in one.
bool IsStarterPack(const StoreFrontConfig& config, const StoreItem& item) {
    const Container* popup = FirstWith(config.Containers, &Container::Id, ContainerId::starter_pack_popup);
    if (!popup || popup->Placements.empty()) return false;
    const Placement* packs = FirstWith(config.Placements, &Placement::Id, popup->Placements.front());
    return packs && std::ranges::count(packs->Items, item.Id) > 0;
}

// Looks at the store prices only and skips those without an id. An empty result means that the
// item has no product to ask a price for.
std::string StoreProductOf(const StoreItem& item) {
    for (const StoreItemPrice& price : item.Price) {
        if (price.Type == PriceType::store && !price.IapId.empty()) return price.IapId;
    }
    return {};
}

}  // namespace

// ---- Finding items ----

const Container* PurchaseItemConstructor::FindContainer(ContainerId id) const {
    return FirstWith(_storeFront->Config().Containers, &Container::Id, id);
}

// Walks the store items rather than the placement's ids, which gives the order of the document. If
// the placement lists b, a, a and the document has a before b, the result is a, b. Ids without a
// store item are passed over, and an unknown placement gives an empty list.
PurchaseItemConstructor::StoreItems PurchaseItemConstructor::ItemsOf(PlacementId id) const {
    const StoreFrontConfig& config = _storeFront->Config();
    const Placement* placement = FirstWith(config.Placements, &Placement::Id, id);
    StoreItems items;
    for (const StoreItem& item : config.StoreItems) {
        if (placement && std::ranges::count(placement->Items, item.Id) > 0) items.push_back(&item);
    }
    return items;
}

PurchaseItemConstructor::StoreItems PurchaseItemConstructor::ItemsOfFirstPlacement(ContainerId id) const {
    const Container* container = FindContainer(id);
    return container && !container->Placements.empty() ? ItemsOf(container->Placements.front()) : StoreItems();
}

// Goes placement by placement, so an item that stands in two of them comes up twice. The callers
// here stop at the first match.
PurchaseItemConstructor::StoreItems PurchaseItemConstructor::ItemsOfAllPlacements(ContainerId id) const {
    StoreItems items;
    if (const Container* container = FindContainer(id)) {
        for (PlacementId placement : container->Placements) {
            std::ranges::copy(ItemsOf(placement), std::back_inserter(items));
        }
    }
    return items;
}

// ---- Building records ----

template <class Item>
std::shared_ptr<Item> PurchaseItemConstructor::Create(const StoreItem& source, const BalanceSnapshot* balance,
                                                      const char* rewardedPlacement) const {
    auto item = std::make_shared<Item>();
    item->ProductId = source.Id;
    item->Cooldown = source.Cooldown;
    if (const StoreItemPrice* price = SelectPrice(source, balance)) {
        item->IapId = price->IapId;
        item->Price = price->Value;
        item->PriceType = ToPriceType(*price);
        if (price->Type == PriceType::rewarded) item->RewardedPlacement = rewardedPlacement;
    }
    // Entries are copied one for one and not merged, so a currency may appear more than once.
    for (const VirtualCurrencyAmount& amount : source.Content) {
        item->Content.Items.push_back({ToWalletCurrency(amount.Currency), amount.Value});
    }
    // The function owns its reference to the store and a copy of the product id. It therefore
    // works after the configuration has been replaced, and asks the store anew at each call.
    item->InAppPriceSource = [store = _storeController, product = StoreProductOf(source)] {
        return store && !product.empty() ? store->GetPrice(product, true) : "";
    };
    return item;
}

// Passes no balance, so a bundle's wallet price is chosen only if it comes first and there is no
// store, free or video price.
template <class Bundle>
std::shared_ptr<Bundle> PurchaseItemConstructor::CreateBundle(const StoreItem& source) const {
    auto bundle = Create<Bundle>(source);
    bundle->TitleLocKey = source.Style.Title;
    bundle->MainIconId = source.Style.Image;
    bundle->StyleType = source.Style.Type;
    if (const Badge* more = BadgeOfType(source, BadgeType::more)) {
        bundle->HasBadge = true;
        bundle->MoreLabelLocKey = more->LocalizationKey;
        bundle->MoreLabelCount = more->Value;
    }
    return bundle;
}

std::shared_ptr<PurchaseItemCoins> PurchaseItemConstructor::CreateCoinsItem(const StoreItem& source,
                                                                            const BalanceSnapshot& balance) const {
    auto coins = Create<PurchaseItemCoins>(source, &balance, app::Constants::AdsPlacements::SkipRewardedStore);
    coins->MainIconId = source.Style.Image;
    if (const Badge* more = BadgeOfType(source, BadgeType::more)) coins->MoreLabelCount = more->Value;
    if (const Badge* popular = BadgeOfType(source, BadgeType::most_popular)) {
        coins->IsMostPopular = true;
        coins->MostPopularBadgeLocKey = popular->LocalizationKey;
    }
    return coins;
}

// ---- The shop ----

ItemList<PurchaseItemBundle> PurchaseItemConstructor::GetContentShopBundles(int starterPackRotationIndex,
                                                                            bool includeStarterPack,
                                                                            DateTime starterPackStartDate,
                                                                            int starterPackDurationHours) const {
    const Container* container = FindContainer(ContainerId::bundles);
    if (!container) return {};
    ItemList<PurchaseItemBundle> bundles;
    // The starter pack appears where its placement stands among the others, so the configuration
    // decides its position.
    for (PlacementId id : container->Placements) {
        if (id != PlacementId::starter_pack) {
            for (const StoreItem* item : ItemsOf(id)) bundles.push_back(CreateBundle(*item));
        } else if (includeStarterPack && FirstWith(_storeFront->Config().Placements, &Placement::Id, id)) {
            // The starter_pack placement only marks the spot. The pack itself is taken from the
            // popup's container by rotation index, and an index without a pack adds nothing to the
            // list.
            auto pack = GetContentStarterPack(starterPackRotationIndex, starterPackStartDate, starterPackDurationHours);
            if (pack) bundles.push_back(std::move(pack));
        }
    }
    return bundles;
}

ItemList<PurchaseItemSkipits> PurchaseItemConstructor::GetContentShopSkipits() const {
    ItemList<PurchaseItemSkipits> packs;
    for (const StoreItem* item : ItemsOfFirstPlacement(ContainerId::skipit)) {
        const auto& pack = packs.emplace_back(Create<PurchaseItemSkipits>(*item));
        if (const Badge* best = BadgeOfType(*item, BadgeType::best_value)) {
            pack->IsBestValue = true;
            pack->BestValueBadgeLocKey = best->LocalizationKey;
        }
    }
    return packs;
}

ItemList<PurchaseItemCoins> PurchaseItemConstructor::GetContentShopCoins(
    const BalanceSnapshot& balance, const LastPurchaseTimes& getLastPurchaseTime) const {
    ItemList<PurchaseItemCoins> packs;
    for (const StoreItem* item : ItemsOfFirstPlacement(ContainerId::coins)) {
        const auto& pack = packs.emplace_back(CreateCoinsItem(*item, balance));
        // Without a lookup or a cooldown the pack can be bought at any time, so no end date is
        // needed.
        if (!getLastPurchaseTime || item->Cooldown <= 0) continue;
        const DateTime lastPurchase = getLastPurchaseTime(item->Id);
        const DateTime end = lastPurchase.AddMinutes(item->Cooldown);
        // MinValue stands for a pack that was never bought. With a cooldown of 60 minutes and a
        // purchase at 10:00, the end is set to 11:00 while it is 10:45, and left unset from 11:00
        // on.
        if (lastPurchase != DateTime::MinValue() && end > ETime::Now()) pack->CooldownEndDate = end;
    }
    return packs;
}

// Searches every placement of the container, so it also finds packs that GetContentShopCoins,
// which reads just the first, doesn't list.
std::shared_ptr<PurchaseItemCoins> PurchaseItemConstructor::GetContentShopCoinsItem(
    const std::string& productId, const BalanceSnapshot& balance) const {
    for (const StoreItem* item : ItemsOfAllPlacements(ContainerId::coins)) {
        if (item->Id == productId) return CreateCoinsItem(*item, balance);
    }
    return nullptr;
}

std::shared_ptr<PurchaseItemCoins> PurchaseItemConstructor::GetFreeCoinsItem() const {
    for (const StoreItem* item : ItemsOfAllPlacements(ContainerId::coins)) {
        // The empty balance can't afford any wallet price above zero, so such a price can't win
        // over the free one by standing earlier in the list.
        if (PriceOfType(*item, PriceType::free)) return CreateCoinsItem(*item, {});
    }
    return nullptr;
}

// ---- Popups ----

std::shared_ptr<PurchaseItemBundleStarter> PurchaseItemConstructor::GetContentStarterPack(int rotationIndex,
                                                                                          DateTime startDate,
                                                                                          int durationHours) const {
    const StoreItems items = ItemsOfFirstPlacement(ContainerId::starter_pack_popup);
    // With three packs the indexes 0 to 2 are valid. If the container is missing the list is
    // empty, and every index gives null.
    if (rotationIndex < 0 || rotationIndex >= std::ssize(items)) return nullptr;
    auto pack = CreateBundle<PurchaseItemBundleStarter>(*items[rotationIndex]);
    pack->RotationIndex = rotationIndex;
    pack->StartDate = startDate;
    pack->DurationHours = durationHours;
    return pack;
}

std::shared_ptr<PurchaseItemBundle> PurchaseItemConstructor::GetContentHintShopBundle() const {
    const StoreItems items = ItemsOfFirstPlacement(ContainerId::hint_popup_bundle);
    return items.empty() ? nullptr : CreateBundle(*items.front());
}

ItemList<PurchaseItemHint> PurchaseItemConstructor::GetContentHintShopHintsRow() const {
    ItemList<PurchaseItemHint> packs;
    for (const StoreItem* item : ItemsOfFirstPlacement(ContainerId::hint_popup_row)) {
        const auto& pack = packs.emplace_back(Create<PurchaseItemHint>(*item));
        if (const Badge* off = BadgeOfType(*item, BadgeType::off)) {
            pack->HasBadge = true;
            pack->BadgeLocKey = off->LocalizationKey;
            pack->BadgeValue = off->Value;
        }
    }
    return packs;
}

std::shared_ptr<PurchaseItemHint> PurchaseItemConstructor::GetContentHintShopHintSingle(
    const BalanceSnapshot& balance) const {
    const StoreItems items = ItemsOfFirstPlacement(ContainerId::hint_popup_single);
    if (items.empty()) return nullptr;
    // The balance and the video placement let this hint be sold for currency or for a video,
    // unlike the row above, which passes neither.
    return Create<PurchaseItemHint>(*items.front(), &balance, app::Constants::AdsPlacements::GameHintRewarded);
}

// Makes a plain item of the placement's first entry, without badges or images.
PurchaseItem::Pointer PurchaseItemConstructor::QuickPurchase(ContainerId id) const {
    const StoreItems items = ItemsOfFirstPlacement(id);
    return items.empty() ? nullptr : Create<PurchaseItem>(*items.front());
}

// ---- Late payments ----

PurchaseItem::Pointer PurchaseItemConstructor::GetItemOfProduct(const std::string& iapId) const {
    PurchaseItem::Pointer item = FindItemOfProduct(_storeFront->Config(), iapId);
    // A product that the current configuration lacks is looked up further only once that
    // configuration is up to date. Until then the answer is null, since the amounts found below
    // might differ from those still to come.
    if (item || !_storeFront->IsUpToDate()) return item;
    // The record copies what it needs, so it may outlive the built-in configuration, which is held
    // only for this statement.
    if (const auto builtIn = _storeFront->BuiltInConfig()) item = FindItemOfProduct(*builtIn, iapId);
    return item ? item : ReadCatalogue(iapId);
}

PurchaseItem::Pointer PurchaseItemConstructor::FindItemOfProduct(const StoreFrontConfig& config,
                                                                 const std::string& iapId) const {
    for (const StoreItem& item : config.StoreItems) {
        const StoreItemPrice* price = PriceOfType(item, PriceType::store);
        if (!price || price->IapId != iapId) continue;
        // Tested before the kind, so that a starter pack keeps its own type. Its rotation index
        // and duration stay at 0, because a product id doesn't tell them.
        if (IsStarterPack(config, item)) return CreateBundle<PurchaseItemBundleStarter>(item);
        return item.Kind == StoreItemKind::bundle ? CreateBundle(item) : Create<PurchaseItem>(item);
    }
    return nullptr;
}

// The device's catalogue only has the amount of packs that bring a single currency.
PurchaseItem::Pointer PurchaseItemConstructor::ReadCatalogue(const std::string& iapId) const {
    constexpr std::pair<const char*, PurchaseItemCurrencyId> Currencies[] = {
        {"coins", PurchaseItemCurrencyId::Coin},
        {"hints", PurchaseItemCurrencyId::Hint},
        {"skipits", PurchaseItemCurrencyId::Skipit}};
    const auto product = _storeController->GetProductInfo(iapId);
    for (const auto& [type, currency] : Currencies) {
        if (!product || product->GameProductType != type) continue;
        auto item = std::make_shared<PurchaseItem>();
        // No store front id is known here, so the product's id serves as both.
        item->ProductId = item->IapId = iapId;
        item->PriceType = PurchaseItemCurrencyId::InApp;
        // A product of type hints with an amount of 10 becomes a single entry of 10 hints.
        // InAppPriceSource stays unset, so GetInAppPrice returns an empty text for this item.
        item->Content.Items = {{currency, product->ProductAmount}};
        return item;
    }
    return nullptr;
}

}  // namespace vellicor::economy
