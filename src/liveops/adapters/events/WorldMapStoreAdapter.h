#pragma once

#include "app/store/StoreController.h"
#include "liveops/events/worldmap/WorldMapSettings.h"
#include "liveops/events/worldmap/store/IWorldMapPurchasesAdapter.h"
#include "net/http/InternetStateProvider.h"

namespace vellicor::adapters {

// Sells the world map's ticket packs in the game's store: one purchase at a time, with its reports and the popups of a
// failure. It credits nothing; see IWorldMapPurchasesAdapter::Purchase.
class WorldMapStoreAdapter : public Object, public worldmap::IWorldMapPurchasesAdapter {
public:
    WorldMapStoreAdapter(Ref<app::StoreController> store, Ref<net::IInternetStateProvider> internet,
                         std::shared_ptr<worldmap::WorldMapSettingsScriptable> settings);

    bool IsProductsLoaded() const override { return _store->IsInitialized() && _store->IsProductsLoaded(); }
    void LoadProducts() override { _store->LoadProducts(); }
    std::string GetPrice(const std::string& productId) override { return _store->GetPrice(productId, true); }
    InternetWait DoWithInternetAvailable(Action onAvailable) override;
    void CancelWaitInternet(InternetWait wait) override;
    void Purchase(const std::string& productId, std::function<void(bool isPurchased)> onResult) override;
    void ForgetPurchase() override {
        _pendingProductId.clear();
        _onResult = nullptr;
    }

private:
    void SendAction(const std::string& productId) const;
    void OnPurchaseComplete(const platform::ProductList& products);
    void OnPurchaseFailed(const platform::JexoStoreErrorMessage& error);
    void SendResult(bool isSuccess) const;
    void Finish(bool isPurchased);

    Ref<app::StoreController> _store;
    Ref<net::IInternetStateProvider> _internet;
    std::shared_ptr<worldmap::WorldMapSettingsScriptable> _settings;
    std::string _pendingProductId;  // empty while no purchase runs
    std::function<void(bool)> _onResult;
};

}  // namespace vellicor::adapters
