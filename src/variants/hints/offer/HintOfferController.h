#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "app/store/InAppRestoreController.h"
#include "engine/Event.h"
#include "game/hints/HintBoosterAggregator.h"
#include "platform/store/JexoStoreProjectController.h"
#include "savedata/player/DeliveredOrders.h"

namespace vellicor::savedata {
class PlayerData;
}

namespace vellicor::variants {

// One way to get more hints.
struct HintOfferData {
    std::string OfferId;        // the product of a pack
    bool RewardedItem = false;  // it is paid by watching a video
    uint8_t Count = 0;
    std::string AnalyticsId;
    std::function<std::string()> GetPrice;  // returns an empty text while the price is not known
    Action OnClick;
    Ref<platform::JexoStoreProjectControllerBase> Store;
};

class IHintOfferController : public Object {
public:
    virtual std::vector<HintOfferData> GetHintOffers() = 0;
};

// Stands in while the feature is off.
class DefaultOfferController : public IHintOfferController {
public:
    std::vector<HintOfferData> GetHintOffers() override { return {}; }
};

// Offers a hint for a video and two packs from the store. It credits a pack whenever its payment arrives, also when the
// window or the whole game was closed in between, or when the offer is off by now.
class HintOfferController : public IHintOfferController,
                            public game::IHintBoosterProvider,
                            public app::IInAppRestoreHandler {
public:
    static constexpr const char* HintPack1 = "vellicor_hints_pack1";
    static constexpr const char* HintPack2 = "vellicor_hints_pack2";

    // Without a type the offer is off, and only late payments are credited.
    HintOfferController(std::optional<int> offerType, Ref<platform::JexoStoreProjectControllerBase> store,
                        Ref<savedata::PlayerData> playerData, savedata::SaveDataStorage& storage)
        : _offerType(offerType),
          _store(std::move(store)),
          _playerData(std::move(playerData)),
          _deliveredOrders(storage, "hint_pack_journal") {}

    Event<const std::string&> PackDelivered;  // raised with the product, once its hints are saved
    Ref<Object> Buyer;                        // is set while a window waits for a purchase

    std::vector<HintOfferData> GetHintOffers() override;
    uint8_t GetHintAmount(const std::string& productId) const;
    platform::JexoStoreProjectControllerBase& Store() const { return *_store; }

    bool CanProvide(const game::HintBoosterData&) override { return true; }
    bool IsFinal() const override { return false; }
    std::shared_ptr<game::Booster> Chain(std::shared_ptr<game::Booster> next,
                                         const game::HintBoosterData& data) override;

    bool TryRestore(const app::PaidPurchase& purchase) override;

private:
    HintOfferData Pack(const char* productId, const char* analyticsId) const;
    int HintsIn(const std::string& productId) const;

    std::optional<int> _offerType;
    Ref<platform::JexoStoreProjectControllerBase> _store;
    Ref<savedata::PlayerData> _playerData;
    savedata::DeliveredOrders<0> _deliveredOrders;
};

}  // namespace vellicor::variants
