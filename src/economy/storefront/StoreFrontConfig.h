/*
 * Holds the shop document as plain records that refer to each other by id. A container lists
 * placements by PlacementId, a placement lists items by the text of StoreItem::Id, and an item
 * carries its content, its prices and its look. Each record's Describe ties its members to their
 * JSON keys, so a key is changed there and not at the member. The version can be read alone
 * through StoreFrontConfigVersionHolder before the whole document is read, and Validate then
 * checks that the filled record isn't missing its main parts.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/Describe.h"

// The document that says what the shop sells and where. The enumerators are spelled as in its JSON.
namespace vellicor::economy {

enum class StoreItemKind { single = 0, bundle = 1 };
enum class PriceType { store = 0, internal = 1, free = 2, rewarded = 3 };
enum class BadgeType { more = 0, off = 1, best_value = 2, most_popular = 3 };
// Since documents hold the numbers, renumbering would turn one currency into another in every
// document already written: 3 has to stay Focus.
enum class VirtualCurrencyId { Coins = 0, Hint = 1, Skipit = 2, Focus = 3 };  // written as numbers

enum class PlacementId {
    starter_pack = 0,
    bundle_regular = 1,
    skipit_pass = 2,
    focus_pass = 3,
    skipit_row = 4,
    coins_grid = 5,
    hints_row = 6,
    hint_single = 7,
    hints_bundle = 8
};

// The numbers don't line up with PlacementId: skipit is 1 here, while skipit_row is 4 there.
// Container::Placements makes the link, so never cast one id to the other.
enum class ContainerId {
    bundles = 0,
    skipit = 1,
    coins = 2,
    hint_popup_bundle = 3,
    hint_popup_row = 4,
    hint_popup_single = 5,
    focus_quick_popup = 6,
    skipit_quick_popup = 7,
    starter_pack_popup = 8
};

struct VirtualCurrencyAmount {
    // A default-made amount is 0 Coins, because Coins is the enumerator with the value 0; there is
    // no enumerator for no currency.
    VirtualCurrencyId Currency{};
    int Value = 0;

    static void Describe(auto& fields) {
        fields.template Class<VirtualCurrencyAmount>();
        fields("vc_id", &VirtualCurrencyAmount::Currency, Public);
        fields("vc_value", &VirtualCurrencyAmount::Value, Public);
    }
};

// One record serves all price types, so look at Type before using the other members: a store price
// goes by IapId, an internal one by Currency and Value.
struct StoreItemPrice {
    PriceType Type{};
    std::string IapId;                          // the product of a store price
    // Optional because a plain default would be 0, which is Coins; left empty, it tells a price
    // without a currency from a price in coins.
    std::optional<VirtualCurrencyId> Currency;  // of an internal price
    int Value = 0;

    static void Describe(auto& fields) {
        fields.template Class<StoreItemPrice>();
        fields("type", &StoreItemPrice::Type, Public);
        fields("iap_id", &StoreItemPrice::IapId, Public);
        fields("vc_id", &StoreItemPrice::Currency, Public);
        fields("vc_value", &StoreItemPrice::Value, Public);
    }
};

struct Badge {
    BadgeType Type{};
    std::string LocalizationKey;
    int Value = 0;

    static void Describe(auto& fields) {
        fields.template Class<Badge>();
        fields("type", &Badge::Type, Public);
        fields("lkey", &Badge::LocalizationKey, Public);
        fields("val", &Badge::Value, Public);
    }
};

struct StoreItemStyle {
    std::string Title;  // a text key
    std::string Type, Image, BackgroundImage;
    std::vector<Badge> Badges;

    static void Describe(auto& fields) {
        fields.template Class<StoreItemStyle>();
        fields("title", &StoreItemStyle::Title, Public);
        fields("type", &StoreItemStyle::Type, Public);
        fields("img", &StoreItemStyle::Image, Public);
        fields("bg_img", &StoreItemStyle::BackgroundImage, Public);
        fields("badges", &StoreItemStyle::Badges, Public);
    }
};

struct StoreItem {
    std::string Id;
    StoreItemKind Kind{};
    std::vector<VirtualCurrencyAmount> Content;
    int Cooldown = 0;                   // minutes
    std::vector<StoreItemPrice> Price;  // alternatives
    StoreItemStyle Style;

    static void Describe(auto& fields) {
        fields.template Class<StoreItem>();
        fields("si_id", &StoreItem::Id, Public);
        fields("si_kind", &StoreItem::Kind, Public);
        fields("si_content", &StoreItem::Content, Public);
        fields("si_cooldown", &StoreItem::Cooldown, Public);
        fields("si_price", &StoreItem::Price, Public);
        fields("si_style", &StoreItem::Style, Public);
    }
};

// A named group of items.
struct Placement {
    PlacementId Id{};
    std::string Title;
    // These are StoreItem::Id texts. Whoever drops an item from StoreItems has to take its id out
    // here too, as FocusModeDisabledConfigReader does.
    std::vector<std::string> Items;

    static void Describe(auto& fields) {
        fields.template Class<Placement>();
        fields("id", &Placement::Id, Public);
        fields("title", &Placement::Title, Public);
        fields("items", &Placement::Items, Public);
    }
};

// A section of the shop, or a popup.
struct Container {
    economy::ContainerId Id{};
    std::vector<PlacementId> Placements;

    static void Describe(auto& fields) {
        fields.template Class<Container>();
        fields("id", &Container::Id, Public);
        fields("placements", &Container::Placements, Public);
    }
};

// It is read first, since a document of another version may not fit the records.
struct StoreFrontConfigVersionHolder {
    int Version = 0;

    static void Describe(auto& fields) {
        fields.template Class<StoreFrontConfigVersionHolder>();
        // The same key as in StoreFrontConfig, so both records can be read from one text.
        fields("version", &StoreFrontConfigVersionHolder::Version, Public);
    }
};

struct StoreFrontConfig {
    // Validate doesn't compare Version with this. A default-made record has version 0 and so
    // doesn't match it.
    static constexpr int RequiredVersion = 1;

    int Version = 0;
    std::string BroltResourceId;  // of the economy's resource bundle
    std::vector<StoreItem> StoreItems;
    std::vector<Placement> Placements;
    std::vector<Container> Containers;

    static void Describe(auto& fields) {
        fields.template Class<StoreFrontConfig>();
        fields("version", &StoreFrontConfig::Version, Public);
        // The key and the member have different names, and Validate reports the same string as
        // StoreBroltResources.
        fields("brolt_id_prefix", &StoreFrontConfig::BroltResourceId, Public);
        fields("store_items", &StoreFrontConfig::StoreItems, Public);
        fields("placements", &StoreFrontConfig::Placements, Public);
        fields("containers", &StoreFrontConfig::Containers, Public);
    }

    // Reports the first member that is empty and returns false.
    bool Validate() const;

    // The game brings along one document for each economy type.
    static std::string BuiltInName(int economyType) {
        // Economy type 2 gives DefaultStoreFrontConfig_android_2, from which BuiltInPath makes
        // Configs/DefaultStoreFrontConfig_android_2.json.
        return "DefaultStoreFrontConfig_android_" + std::to_string(economyType);
    }
    static std::string BuiltInPath(int economyType) { return "Configs/" + BuiltInName(economyType) + ".json"; }
};

}  // namespace vellicor::economy
