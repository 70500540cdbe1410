/*
 * Looks up icons, colours and sprites in the lists of a loaded asset, and checks that the asset is
 * complete. The lookups are linear searches in which the first match wins. They differ in what a
 * miss gives: icons and bundle colours have their own fallback, hint styles fall back to the
 * default entry, and a currency sprite is null. IsValid has to pass before the icon and colour
 * fallbacks can be relied on.
 */
#include "economy/resources/ShopBundleGraphicProvider.h"

#include <fmt/format.h>

#include <algorithm>

namespace vellicor::economy {

namespace {

constexpr const char* GraphicProviderSource = "ShopBundleGraphicProvider";

// An entry whose prefab is null counts as not found. With entries "a" (prefab set) and "b" (null),
// "a" gives its prefab, while "b" and an unlisted "c" are reported and give the fallback. An empty
// id gives the fallback without a report.
std::shared_ptr<Template> FindIconPrefab(const std::vector<ShopBundleGraphicProvider::IconPrefab>& icons,
                                         const std::string& id, std::shared_ptr<Template> fallback,
                                         std::string_view itemKind) {
    if (id.empty()) return fallback;
    const auto found = std::ranges::find(icons, id, &ShopBundleGraphicProvider::IconPrefab::Id);
    if (found != icons.end() && found->Prefab) return found->Prefab;
    app::EDebugUtils::LogToLocalAndAnalytics(
        GraphicProviderSource, id,
        fmt::format("{}: No main icon with name {} in client's scriptable object. Using fallback!", itemKind, id),
        GameHandledReason::no_file);
    return fallback;
}

// `name` is spelled as the accessor, "StoreHeader"; the report's object is then "_storeHeader".
bool CheckMember(bool isThere, std::string name, std::string_view lack) {
    if (isThere) return true;
    // The message is built before the first letter is lowered, because it quotes the accessor's
    // spelling. The name must not be empty.
    const std::string message = fmt::format("{} is {}.", name, lack);
    name[0] = static_cast<char>(std::tolower(name[0]));
    app::EDebugUtils::LogToLocalAndAnalytics(GraphicProviderSource, "_" + name, message,
                                             GameHandledReason::invalid_value);
    return false;
}

}  // namespace

std::shared_ptr<Template> ShopBundleGraphicProvider::GetBundleIconPrefab(const std::string& iconId) const {
    return FindIconPrefab(_bundleIconPrefabs, iconId, _fallbackBundleIconPrefab, "Bundle Shop Item");
}

std::shared_ptr<Template> ShopBundleGraphicProvider::GetCoinsIconPrefab(const std::string& iconId) const {
    return FindIconPrefab(_coinIconPrefabs, iconId, _fallbackCoinsIconPrefab, "Coin shop item");
}

const BundleColorMapping& ShopBundleGraphicProvider::GetBundleColors(const std::string& styleType) const {
    const auto found = std::ranges::find(_bundleColors, styleType, &BundleColorMapping::StyleType);
    // Without a fallback value() throws std::bad_optional_access, which IsValid rules out. The
    // reference points into this provider and must not outlive it. Unlike an unknown icon, an
    // unknown style isn't reported.
    return found != _bundleColors.end() ? *found : _fallbackBundleColors.value();
}

const SingleHintColorMapping* ShopBundleGraphicProvider::GetSingleShopHintStyle(
    SingleHintShopStyleType styleType) const {
    // If PurpleNewDesign has no entry, the second round finds that of Default. If Default itself
    // is wanted, the second round only repeats the search.
    for (SingleHintShopStyleType wanted : {styleType, SingleHintShopStyleType::Default}) {
        const auto found = std::ranges::find(_singleHintColorMappings, wanted, &SingleHintColorMapping::StyleType);
        if (found != _singleHintColorMappings.end()) return &*found;
    }
    return nullptr;
}

std::shared_ptr<Sprite> ShopBundleGraphicProvider::GetCurrencySprite(PurchaseItemCurrencyId type) const {
    const auto found = std::ranges::find(_currencySprites, type, &CurrencySprite::Type);
    // Null means either that the type has no entry or that its entry has no sprite.
    return found != _currencySprites.end() ? found->Sprite : nullptr;
}

// The chain stops at the first failure, so one call reports one member even if several are
// missing. A list passes with a single entry, whatever that holds. The hint styles aren't checked,
// which is why their lookup can return null in a valid provider.
bool ShopBundleGraphicProvider::IsValid() const {
    auto isFilled = [](const auto& list, const char* name) {
        return CheckMember(!list.empty(), name, "null or empty");
    };
    auto isSet = [](const auto& member, const char* name) {
        return CheckMember(static_cast<bool>(member), name, "null");
    };
    // clang-format off
    return isFilled(_currencySprites, "CurrencySprites") &&
           isFilled(_bundleIconPrefabs, "BundleIconPrefabs") &&
           isSet(_fallbackBundleIconPrefab, "FallbackBundleIconPrefab") &&
           isFilled(_coinIconPrefabs, "CoinIconPrefabs") &&
           isSet(_fallbackCoinsIconPrefab, "FallbackCoinsIconPrefab") &&
           isFilled(_bundleColors, "BundleColors") &&
           isSet(_fallbackBundleColors, "FallbackBundleColors") &&
           isSet(SkipitBoostIcon, "SkipitBoostIcon") &&
           isSet(WalletData, "WalletData") &&
           isSet(StarterPackWidgetViewPrefab, "StarterPackWidgetViewPrefab") &&
           isSet(ExtraLevelPresentIapEconomy, "ExtraLevelPresentIapEconomy") &&
           isSet(ExtraLevelPresentVertical3LineIapEconomy, "ExtraLevelPresentVertical3LineIapEconomy") &&
           isSet(NavBarIapEconomyPhone, "NavBarIapEconomyPhone") &&
           isSet(NavBarIapEconomyTablet, "NavBarIapEconomyTablet") &&
           isSet(HintButtonLampGsIpadIapEconomy, "HintButtonLampGsIpadIapEconomy") &&
           isSet(StoreHeader, "StoreHeader");
    // clang-format on
}

}  // namespace vellicor::economy
