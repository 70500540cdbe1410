#include "variants/hints/offer/HintOfferController.h"

#include "app/features/FeatureExtensions.h"
#include "core/di/ProjectContext.h"
#include "engine/Application.h"
#include "engine/MainThread.h"
#include "savedata/player/PlayerData.h"
#include "variants/hints/offer/HintStoreBooster.h"

namespace vellicor::variants {

std::vector<HintOfferData> HintOfferController::GetHintOffers() {
    return {
        {.RewardedItem = true, .Count = 1, .GetPrice = [] { return std::string(); }, .Store = _store},
        Pack(HintPack1, "going_to_buy_small_bundle"),
        Pack(HintPack2, "going_to_buy_big_bundle"),
    };
}

HintOfferData HintOfferController::Pack(const char* productId, const char* analyticsId) const {
    return {.OfferId = productId,
            .Count = GetHintAmount(productId),
            .AnalyticsId = analyticsId,
            .GetPrice = [store = _store, productId] { return store->GetPrice(productId, true); },
            .Store = _store};
}

uint8_t HintOfferController::GetHintAmount(const std::string& productId) const {
    const bool isGenerous = _offerType == 2;
    if (productId == HintPack2) return isGenerous ? 30 : 15;
    return productId == HintPack1 && isGenerous ? 10 : 5;
}

std::shared_ptr<game::Booster> HintOfferController::Chain(std::shared_ptr<game::Booster> next,
                                                          const game::HintBoosterData& data) {
    return std::make_shared<HintStoreBooster>(data, *this, std::move(next));
}

// The offer has amounts of its own. What it doesn't sell brings as much as the catalogue says.
int HintOfferController::HintsIn(const std::string& productId) const {
    if (_offerType && (productId == HintPack1 || productId == HintPack2)) return GetHintAmount(productId);
    const auto product = _store->GetProductInfo(productId);
    return product && product->GameProductType == "hints" ? product->ProductAmount : 0;
}

bool HintOfferController::TryRestore(const app::PaidPurchase& purchase) {
    const int hints = HintsIn(purchase.ProductId);
    if (hints <= 0) return false;
    if (_deliveredOrders.Contains(purchase.OrderId)) return true;
    // The economy's shop sells the same products with amounts of its own, and may be waiting for this one.
    if (!Buyer && app::FeatureExtensions::Enabled(app::Feature::IapEconomy)) return false;

    ProjectContext::GetInstance<storage::LocalStorage>()->SaveTogether([&] {
        _deliveredOrders.Add(purchase.OrderId);
        _playerData->AddBooster(savedata::BoosterType::Hint, hints, "purchase");
    });
    // A listener that fails must not make a delivered pack look undelivered.
    App().GetMainThread().Post(WhileAlive(this, [this, product = purchase.ProductId] { PackDelivered(product); }));
    return true;
}

}  // namespace vellicor::variants
