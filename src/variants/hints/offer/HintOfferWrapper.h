#pragma once

#include <memory>

#include "variants/hints/offer/HintOfferController.h"

namespace vellicor::app {
class HintFreeStatusAggregator;
class IConfigValueProvider;
}  // namespace vellicor::app
namespace vellicor::game {
class HintViewAggregator;
}
namespace vellicor::presentation {
class ISoundEngineSettings;
}

namespace vellicor::variants {

// With the hint offer, a player who has no hint left chooses between a video and two packs, in place of getting the
// video at once.
class HintOfferWrapper : public Object {
public:
    struct Services {
        app::IConfigValueProvider& AbController;
        std::shared_ptr<presentation::ISoundEngineSettings> Sound;
        platform::JexoStoreProjectControllerBase& Store;
        app::InAppRestoreController& Purchases;
        savedata::PlayerData& PlayerData;
        savedata::SaveDataStorage& Storage;
        game::HintBoosterAggregator& Boosters;
        game::HintViewAggregator& HintViews;
        app::HintFreeStatusAggregator& FreeStatus;
    };

    // Reads the configuration once; later changes count from the next start.
    void Initialize(const Services& services);
    IHintOfferController& Controller() const { return *_controller; }

private:
    std::shared_ptr<IHintOfferController> _controller = std::make_shared<DefaultOfferController>();
    std::shared_ptr<HintOfferController> _packs;  // also while the offer is off, for late payments
};

}  // namespace vellicor::variants
