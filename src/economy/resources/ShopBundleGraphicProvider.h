/*
 * Declares the settings asset that holds the economy's pictures, colours and templates, together
 * with the records that its lists are made of. Each class and struct has a Describe that pairs
 * field names with members for the object passed in. The lists and fallbacks are private and
 * reached through lookups, while the single pictures and templates are public. Call IsValid before
 * using the provider: it vouches for the public pointers and the fallbacks, but not for the
 * entries of the lists.
 */
#pragma once

#include "economy/EconomyTypes.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Sprite.h"

namespace vellicor::economy {

// How coins look among the wallets of the win screen.
class IapEconomyWalletData : public Asset {
public:
    // A member is known to the fields object only through its line here, so a new member needs one
    // too.
    static void Describe(auto& fields) {
        fields.template Class<IapEconomyWalletData, Asset>();
        fields("chipsPrefab", &IapEconomyWalletData::ChipsPrefab);
        fields("badgePrefab", &IapEconomyWalletData::BadgePrefab);
        fields("badgeIcon", &IapEconomyWalletData::BadgeIcon);
    }

    // The provider's IsValid checks only that there is wallet data at all. These three may still
    // be null.
    std::shared_ptr<Template> ChipsPrefab, BadgePrefab;
    std::shared_ptr<Sprite> BadgeIcon;
};

// The colours of a bundle's card.
struct BundleColorMapping {
    // No base is named here, unlike in the assets, because this is a plain record that the
    // provider holds by value.
    static void Describe(auto& fields) {
        fields.template Class<BundleColorMapping>();
        fields("styleType", &BundleColorMapping::StyleType);
        fields("innerGradientColor", &BundleColorMapping::InnerGradientColor);
        fields("outerGradientColor", &BundleColorMapping::OuterGradientColor);
        fields("priceButtonShadowFirstColor", &BundleColorMapping::PriceButtonShadowFirstColor);
        fields("priceButtonShadowSecondColor", &BundleColorMapping::PriceButtonShadowSecondColor);
        fields("priceButtonHighlightColor", &BundleColorMapping::PriceButtonHighlightColor);
        fields("coinsShadowColor", &BundleColorMapping::CoinsShadowColor);
    }

    // The key for GetBundleColors, compared exactly, so case counts. The fallback mapping is used
    // without a look at its own StyleType.
    std::string StyleType;
    Color InnerGradientColor, OuterGradientColor;
    Color PriceButtonShadowFirstColor, PriceButtonShadowSecondColor, PriceButtonHighlightColor;
    Color CoinsShadowColor;
};

// A style without a mapping is no error: GetSingleShopHintStyle gives the colours of Default for
// it.
enum class SingleHintShopStyleType { Default = 0, PurpleNewDesign = 1 };

// The colours of the hint shop's single offer.
struct SingleHintColorMapping {
    static void Describe(auto& fields) {
        fields.template Class<SingleHintColorMapping>();
        fields("styleType", &SingleHintColorMapping::StyleType);
        fields("frameInnerGradientColor", &SingleHintColorMapping::FrameInnerGradientColor);
        fields("frameOuterGradientColor", &SingleHintColorMapping::FrameOuterGradientColor);
        fields("backgroundInnerGradientColor", &SingleHintColorMapping::BackgroundInnerGradientColor);
        fields("backgroundOuterGradientColor", &SingleHintColorMapping::BackgroundOuterGradientColor);
        fields("backgroundGradientCenter", &SingleHintColorMapping::BackgroundGradientCenter);
        fields("backgroundGradientSize", &SingleHintColorMapping::BackgroundGradientSize);
        fields("buttonShadowImageFirstColor", &SingleHintColorMapping::ButtonShadowImageFirstColor);
        fields("buttonShadowImageSecondColor", &SingleHintColorMapping::ButtonShadowImageSecondColor);
        fields("buttonHighlightImageColor", &SingleHintColorMapping::ButtonHighlightImageColor);
    }

    // An entry that sets no style counts as Default and can thus serve as the fallback for the
    // other style. Of several Default entries the first is used.
    SingleHintShopStyleType StyleType = SingleHintShopStyleType::Default;
    Color FrameInnerGradientColor, FrameOuterGradientColor;
    Color BackgroundInnerGradientColor, BackgroundOuterGradientColor;
    Vec2 BackgroundGradientCenter, BackgroundGradientSize;
    Color ButtonShadowImageFirstColor, ButtonShadowImageSecondColor, ButtonHighlightImageColor;
};

// The pictures, colours and templates of the economy's resource bundle.
class ShopBundleGraphicProvider : public Asset {
public:
    struct CurrencySprite {
        static void Describe(auto& fields) {
            fields.template Class<CurrencySprite>();
            fields("type", &CurrencySprite::Type);
            fields("sprite", &CurrencySprite::Sprite);
        }
        PurchaseItemCurrencyId Type{};
        // The type is qualified because the member has the same name and hides it inside this
        // struct.
        std::shared_ptr<engine::Sprite> Sprite;
    };
    struct IconPrefab {
        static void Describe(auto& fields) {
            fields.template Class<IconPrefab>();
            fields("id", &IconPrefab::Id);
            fields("prefab", &IconPrefab::Prefab);
        }
        // The first entry with an id decides. A duplicate further down is not reached, even if the
        // first one has no prefab.
        std::string Id;
        std::shared_ptr<Template> Prefab;
    };

    // The names leave out the underscore of the private members. A new member that the game can't
    // do without needs a line here and a check in IsValid.
    static void Describe(auto& fields) {
        using Self = ShopBundleGraphicProvider;
        fields.template Class<Self, Asset>();
        fields("currencySprites", &Self::_currencySprites);
        fields("bundleIconPrefabs", &Self::_bundleIconPrefabs);
        fields("fallbackBundleIconPrefab", &Self::_fallbackBundleIconPrefab);
        fields("coinIconPrefabs", &Self::_coinIconPrefabs);
        fields("fallbackCoinsIconPrefab", &Self::_fallbackCoinsIconPrefab);
        fields("bundleColors", &Self::_bundleColors);
        fields("fallbackBundleColors", &Self::_fallbackBundleColors);
        fields("skipitBoostIcon", &Self::SkipitBoostIcon);
        fields("walletData", &Self::WalletData);
        fields("starterPackWidgetViewPrefab", &Self::StarterPackWidgetViewPrefab);
        fields("extraLevelPresentIapEconomy", &Self::ExtraLevelPresentIapEconomy);
        fields("extraLevelPresentVertical3LineIapEconomy", &Self::ExtraLevelPresentVertical3LineIapEconomy);
        fields("navBarIapEconomyPhone", &Self::NavBarIapEconomyPhone);
        fields("navBarIapEconomyTablet", &Self::NavBarIapEconomyTablet);
        fields("hintButtonLampGsIpadIapEconomy", &Self::HintButtonLampGsIpadIapEconomy);
        fields("storeHeader", &Self::StoreHeader);
        fields("singleHintColorMappings", &Self::_singleHintColorMappings);
    }

    // IsValid demands each pointer from here to StoreHeader, so users of a valid provider needn't
    // test them for null.
    std::shared_ptr<Sprite> SkipitBoostIcon;
    std::shared_ptr<IapEconomyWalletData> WalletData;
    std::shared_ptr<Template> StarterPackWidgetViewPrefab;
    std::shared_ptr<Template> ExtraLevelPresentIapEconomy, ExtraLevelPresentVertical3LineIapEconomy;
    std::shared_ptr<Template> NavBarIapEconomyPhone;
    std::shared_ptr<Template> NavBarIapEconomyTablet;  // for the deck of three columns, on whatever device
    std::shared_ptr<Template> HintButtonLampGsIpadIapEconomy;
    std::shared_ptr<Template> StoreHeader;

    // These two return a fallback for an empty id, and report an unknown id before they do the same.
    std::shared_ptr<Template> GetBundleIconPrefab(const std::string& iconId) const;
    std::shared_ptr<Template> GetCoinsIconPrefab(const std::string& iconId) const;
    const BundleColorMapping& GetBundleColors(const std::string& styleType) const;  // the provider must be valid
    // Falls back to the default style, and returns null if that is missing too.
    const SingleHintColorMapping* GetSingleShopHintStyle(SingleHintShopStyleType styleType) const;
    // Neither a missing entry nor an empty one is reported, so the caller has to handle null
    // itself.
    std::shared_ptr<Sprite> GetCurrencySprite(PurchaseItemCurrencyId type) const;  // may be null

    // Reports the first member that is missing and returns false.
    bool IsValid() const;

private:
    std::vector<CurrencySprite> _currencySprites;
    // An id is searched only in the list of its kind, so the same id may stand in both with
    // different prefabs.
    std::vector<IconPrefab> _bundleIconPrefabs, _coinIconPrefabs;
    std::shared_ptr<Template> _fallbackBundleIconPrefab, _fallbackCoinsIconPrefab;
    std::vector<BundleColorMapping> _bundleColors;
    // Optional, so that a missing fallback can be told from one that merely has default colours.
    // GetBundleColors needs it when a style is unknown.
    std::optional<BundleColorMapping> _fallbackBundleColors;
    // May be empty in a valid provider. GetSingleShopHintStyle returns pointers into this vector,
    // which a change of its contents could leave dangling.
    std::vector<SingleHintColorMapping> _singleHintColorMappings;
};

}  // namespace vellicor::economy
