#pragma once

#include "economy/ui/animation/ShopPurchaseViews.h"
#include "economy/ui/header/StoreCurrencyHeader.h"
#include "ui/SortingOrders.h"
#include "ui/windows/core/AbstractWindowController.h"
#include "ui/windows/core/AbstractWindowView.h"

namespace vellicor::economy {

struct CurrencyChangeConfig {
    int From = 0, To = 0;
    PurchaseItemCurrencyId Type{};
    Ref<ICurrencyAnimationTarget> OverrideTarget;  // without one, the window creates a counter
    Action OnAnimationComplete;                    // when this currency has landed
};

struct AnimatePurchaseWindowSettings {
    Action OnComplete;  // after the window has gone
    std::vector<CurrencyChangeConfig> Configs;
    int SortingOrder = ui::SortingOrders::Windows + 1;
};

// The whole show is the window's show animation, so the back key can't cut it short.
class AnimatePurchaseWindowView : public ui::AbstractWindowView, public ui::IShowAnimation, public ui::IHideAnimation {
public:
    static void Describe(auto& fields) {
        using Self = AnimatePurchaseWindowView;
        fields.template Class<Self, ui::AbstractWindowView>();
        fields("canvas", &Self::_canvas);
        fields("fadeGroup", &Self::_fadeGroup);
        fields("container", &Self::_container);
        fields("prefabProvider", &Self::_prefabProvider);
        fields("targetsParent", &Self::_targetsParent);
    }

    // `onComplete` is called when the animation is over, however it ends. The header may be null.
    void Initialize(const AnimatePurchaseWindowSettings& settings, Action onComplete, StoreCurrencyHeader* header);

    void PlayShow(Action showLogic, Action onComplete) override;
    void PlayHide(Action hideLogic, Action onComplete) override;

protected:
    void HideLogic(Action onComplete) override;
    void OnUnsubscribe() override {}

private:
    struct Flight {
        Ref<ShopPurchaseItemView> Item;  // null if a template is missing; the counter is then set without a flight
        Ref<ICurrencyAnimationTarget> Target;
        CurrencyChangeConfig Change;
    };

    void CreateContent(const std::vector<CurrencyChangeConfig>& configs);
    ICurrencyAnimationTarget* CreateTarget(PurchaseItemCurrencyId type);
    ShopPurchaseItemView* CreateItem(PurchaseItemCurrencyId type);
    Routine Animate();
    Routine CreateRewards();

    Ref<Canvas> _canvas;
    Ref<CanvasGroup> _fadeGroup;
    Ref<ShopPurchaseItemViewContainer> _container;
    std::shared_ptr<ShopPurchasePrefabProvider> _prefabProvider;
    Ref<Node> _targetsParent;

    std::vector<Flight> _flights;
    Action _onComplete;
    Ref<StoreCurrencyHeader> _header;
    HeaderClaim _headerClaim;
};

// Shows what a purchase has brought flying to its counters, and closes itself.
class AnimatePurchaseWindowController : public ui::AbstractWindowController<AnimatePurchaseWindowView>,
                                        public ui::IOpen<AnimatePurchaseWindowSettings> {
public:
    std::string ScreenId() const override { return "animate_purchase_window"; }
    void Open(AnimatePurchaseWindowSettings settings) override;

protected:
    void OnSubscribe() override {}
    void OnHide(bool playAnimation, Action onComplete) override;
    void OnFinalize() override;

private:
    Action _onComplete;
    Ref<StoreCurrencyHeader> _header;
};

}  // namespace vellicor::economy
