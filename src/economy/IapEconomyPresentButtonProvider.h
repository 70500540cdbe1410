#pragma once

#include "game/window/PresentButtonProviders.h"

namespace vellicor::economy {

// What the present button needs to know of the economy's controller.
class IPresentButtonEconomy {
public:
    virtual ~IPresentButtonEconomy() = default;
    virtual bool IsResourcesLoaded() const = 0;
    virtual bool IsFeatureEnabledAndHasStoreSections() const = 0;
    virtual bool HintsShopNewDesign() const = 0;
    // These are asked only once the resources are loaded.
    virtual std::shared_ptr<Template> ExtraLevelPresentIapEconomy() const = 0;
    virtual std::shared_ptr<Template> ExtraLevelPresentVertical3LineIapEconomy() const = 0;
};

// Gives the game screen the present button that matches the shop's look, while that look is in use.
class IapEconomyPresentButtonProvider : public game::IPresentButtonProvider {
public:
    explicit IapEconomyPresentButtonProvider(Ref<IPresentButtonEconomy> controller)
        : _controller(std::move(controller)) {}

    std::shared_ptr<Template> GetPresentButtonTemplate(game::DeckType deckType) override {
        if (!_controller->IsResourcesLoaded()) return nullptr;
        if (!_controller->IsFeatureEnabledAndHasStoreSections() && !_controller->HintsShopNewDesign()) return nullptr;
        return deckType == game::DeckType::Vertical3Line ? _controller->ExtraLevelPresentVertical3LineIapEconomy()
                                                         : _controller->ExtraLevelPresentIapEconomy();
    }

private:
    Ref<IPresentButtonEconomy> _controller;
};

}  // namespace vellicor::economy
