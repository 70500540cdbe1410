#pragma once

#include "app/common/Constants.h"
#include "app/navigation/ScreenManager.h"
#include "economy/ui/parts/PurchasingWindowController.h"
#include "economy/ui/shop/ShopView.h"

namespace vellicor::economy {

// The shop, either as a tab of the menu or as a popup over another screen.
class ShopController : public PurchasingWindowController<ShopView>, public ui::IOpen<ShopSettings> {
public:
    static constexpr const char* Id = app::Constants::Windows::Store;

    std::string ScreenId() const override { return Id; }
    void Open(ShopSettings settings) override;

    // Returns what the analytics call an item of the shop; it is empty for an item that they don't know.
    static std::string GetItemName(const PurchaseItem& item);

protected:
    void OnShow(bool playAnimation, Action onComplete) override;
    void OnSubscribe() override;
    void OnHide(bool playAnimation, Action onComplete) override;
    void OnWaitingChanged(bool isWaiting) override { _view->SetPurchaseAwaiterActive(isWaiting); }
    void OnEscape() override;

private:
    void CacheItems();
    void RebuildCoinsButtons();
    void OnCurrencyCountChanged(PurchaseItemCurrencyId, int) { RebuildCoinsButtons(); }
    void OnItemClicked(const std::string& productId);
    void OnPurchaseSuccess(const PurchaseItem::Pointer& item);
    void OnTabBarClicked(ui::TabBarButtonType button);
    void OnDoneClicked();

    ShopSettings _settings;
    bool _wereOffersShown = false;
    std::map<std::string, PurchaseItem::Pointer> _itemsCache;
    app::ScreenType _screenBeneath = app::ScreenType::Library;
};

}  // namespace vellicor::economy
