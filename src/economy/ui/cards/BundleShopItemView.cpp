/*
 * Fills a bundle's card from its item data and from the graphics that the shop's controller
 * provides. Initialize runs the base's step first and the price button last, because the price is
 * read from the item that the base has stored by then. In between it sets the colours, badge,
 * timer, title, contents and main icon. Coins have a text of their own, and the other currencies
 * are sorted into the booster slots.
 */
#include "economy/ui/cards/BundleShopItemView.h"

#include "core/extensions/StableSort.h"
#include "economy/ui/parts/ShopTools.h"

namespace vellicor::economy {

namespace {

// A lower rank comes earlier. Currencies not named here share rank 3, and the stable sort leaves
// those in the order of the bundle's content.
int SlotRank(const PurchaseItemCurrencyValue& value) {
    using enum PurchaseItemCurrencyId;
    return value.Id == Hint ? 0 : value.Id == Skipit ? 1 : value.Id == FocusPass ? 2 : 3;
}

}  // namespace

void BundleBoosterView::Initialize(std::shared_ptr<Sprite> icon, int value) {
    // The null test must come before the move on the next line, which leaves the parameter empty.
    _icon->SetEnabled(icon != nullptr);
    _icon->SetSprite(std::move(icon));
    _icon->SetNativeSize();
    _valueText->SetText("x" + std::to_string(value));
    GetNode()->SetActive(true);
}

void BundleShopItemView::Initialize(const PurchaseItemBundle& data) {
    ShopItemView::Initialize(data);
    const ShopBundleGraphicProvider& graphics = *Economy().Controller()->GraphicProvider();
    ShowColors(data, graphics);
    ShowBadge(*_badgeObject, *_badgeText, data.HasBadge, LabelText(data.MoreLabelLocKey, data.MoreLabelCount));
    if (const auto* starterPack = dynamic_cast<const PurchaseItemBundleStarter*>(&data)) {
        _timer->StartTimer(starterPack->EndDate());
    } else {
        _timer->StopTimer(true);
    }
    _titleText->SetText(LabelText(data.TitleLocKey));
    ShowContent(data.Content, graphics);

    // The card can be initialized again, so the previous icon goes first; otherwise the two would
    // sit in the container together.
    if (_mainIcon) _mainIcon->Destroy();
    _mainIcon = graphics.GetBundleIconPrefab(data.MainIconId)->Instantiate(_mainIconContainer.Get());
    InitializePriceButton();
}

void BundleShopItemView::ShowColors(const PurchaseItemBundle& data, const ShopBundleGraphicProvider& graphics) {
    const BundleColorMapping& colors = graphics.GetBundleColors(data.StyleType);
    _backgroundGradient->InnerColor = colors.InnerGradientColor;
    _backgroundGradient->OuterColor = colors.OuterGradientColor;
    _backgroundGradient->UpdateGradient();
    if (_priceButtonView) {
        _priceButtonView->SetColors(colors.PriceButtonShadowFirstColor, colors.PriceButtonShadowSecondColor,
                                    colors.PriceButtonHighlightColor);
    }
    if (_coinsShadow) _coinsShadow->SetColor(colors.CoinsShadowColor);
}

void BundleShopItemView::ShowContent(const PurchaseItemRewardData& content, const ShopBundleGraphicProvider& graphics) {
    const PurchaseItemCurrencyValue* coins = content.GetCurrencyValue(PurchaseItemCurrencyId::Coin);
    _coinsText->SetText(coins ? GroupedNumber(coins->Value) : "");
    _coinsIcon->SetActive(coins != nullptr);

    std::vector<PurchaseItemCurrencyValue> others = content.Items;
    std::erase_if(others, [](const auto& value) { return value.Id == PurchaseItemCurrencyId::Coin; });
    StableSortBy(others, SlotRank);
    // Content of Skipit, Coin and Hint with three slots gives Hint in slot 0, Skipit in slot 1 and
    // a hidden slot 2. Currencies beyond the last slot are not shown.
    for (size_t i = 0; i < _boosters.size(); ++i) {
        if (i < others.size()) {
            _boosters[i]->Initialize(graphics.GetCurrencySprite(others[i].Id), others[i].Value);
        } else {
            _boosters[i]->GetNode()->SetActive(false);
        }
    }
}

}  // namespace vellicor::economy
