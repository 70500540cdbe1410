#pragma once

#include "app/features/OptionalObjectsProvider.h"

namespace vellicor::app {
class IConfigValueProvider;
}  // namespace vellicor::app
namespace vellicor::game {
class PresentButtonProviderAggregate;
class HintBoosterAggregator;
class HintViewAggregator;
class NavBarProviderAggregate;
}  // namespace vellicor::game
namespace vellicor::savedata {
class SaveDataStorage;
}

namespace vellicor::variants {

// The soft hint guides in two stages: first to the part of the deck that holds the piece, and on request from the piece
// to its place. The usual HintBooster still keeps count of the hints; this feature only gives it another visual.
class SoftHintWrapper : public Object {
public:
    struct Services {
        app::IConfigValueProvider& AbController;
        game::HintBoosterAggregator& Boosters;
        game::NavBarProviderAggregate& NavBars;
        game::HintViewAggregator& HintViews;
        game::PresentButtonProviderAggregate& PresentButtons;
        savedata::SaveDataStorage& Storage;
    };

    explicit SoftHintWrapper(Ref<app::OptionalObjectsProvider> objects) : _objects(std::move(objects)) {}

    // Reads the configuration once; later changes count from the next start.
    void Initialize(const Services& services);

private:
    Ref<app::OptionalObjectsProvider> _objects;
};

}  // namespace vellicor::variants
