#pragma once

#include "economy/ui/header/ICurrencyAnimationTarget.h"
#include "economy/ui/parts/CurrencyTemplates.h"
#include "engine/Routine.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/text/Text.h"

// The parts of the purchase animation.
namespace vellicor::economy {

// One currency of a purchase: it pops up with its amount, and then its icon flies to the counter.
class ShopPurchaseItemView : public Component {
public:
    struct Reward {
        Ref<ICurrencyAnimationTarget> Target;
        int StartAmount = 0, RewardAmount = 0;
        float Delay = 0;      // before it pops up, and again before it flies
        float StayDelay = 0;  // while the amount can be read
        Action OnComplete;    // when it has landed
    };

    static void Describe(auto& fields) {
        using Self = ShopPurchaseItemView;
        fields.template Class<Self, Component>();
        fields("rootGroup", &Self::_rootGroup);
        fields("iconGroup", &Self::_iconGroup);
        fields("iconBackground", &Self::_iconBackground);
        fields("amountText", &Self::_amountText);
        fields("textGroup", &Self::_textGroup);
    }

    void Initialize() { _rootGroup->SetAlpha(0); }
    Routine Animate(Reward reward);

private:
    Tween::Pointer AnimateRise();
    Tween::Pointer AnimateFly(const Rectangle& target);

    Ref<CanvasGroup> _rootGroup;
    Ref<Node> _iconGroup;
    Ref<CanvasGroup> _iconBackground;
    Ref<Text> _amountText;
    Ref<CanvasGroup> _textGroup;
};

// Holds the items in two rows.
class ShopPurchaseItemViewContainer : public Component {
public:
    static void Describe(auto& fields) {
        using Self = ShopPurchaseItemViewContainer;
        fields.template Class<Self, Component>();
        fields("firstRow", &Self::_firstRow);
        fields("secondRow", &Self::_secondRow);
        fields("itemsPerRow", &Self::_itemsPerRow);
    }

    ShopPurchaseItemView* InsertItemView(const Template& item);  // throws std::length_error if both rows are full
    void ClearAll();

private:
    Ref<Node> _firstRow, _secondRow;
    int _itemsPerRow = 3;
    std::vector<Ref<Node>> _items;
};

// A counter for a currency that the header doesn't show. It is only there while its reward flies.
class ShopPurchaseTargetView : public Component, public ICurrencyAnimationTarget {
public:
    static void Describe(auto& fields) {
        using Self = ShopPurchaseTargetView;
        fields.template Class<Self, Component>();
        fields("canvasGroup", &Self::_canvasGroup);
        fields("icon", &Self::_icon);
        fields("amountText", &Self::_amountText);
    }

    Rectangle& Target() const override { return *_icon; }
    void SetAmount(int amount) override { _amountText->SetText(std::to_string(amount)); }
    void AnimateAmount(int from, int to, float time) override;
    void PrepareShow() override;
    void Hide() override { GetNode()->SetActive(false); }
    Tween::Pointer AnimateShow() override;
    Tween::Pointer AnimateHide() override;

private:
    Ref<CanvasGroup> _canvasGroup;
    Ref<Rectangle> _icon;
    Ref<Text> _amountText;
};

// The item and target templates of each currency.
class ShopPurchasePrefabProvider : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<ShopPurchasePrefabProvider, Asset>();
        fields("items", &ShopPurchasePrefabProvider::_items);
        fields("targets", &ShopPurchasePrefabProvider::_targets);
    }

    // These return null for a currency that has no entry.
    std::shared_ptr<Template> GetItemPrefab(PurchaseItemCurrencyId type) const { return TemplateOf(_items, type); }
    std::shared_ptr<Template> GetTargetPrefab(PurchaseItemCurrencyId type) const { return TemplateOf(_targets, type); }

private:
    std::vector<CurrencyTemplate> _items, _targets;
};

}  // namespace vellicor::economy
