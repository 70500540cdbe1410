#pragma once

#include "app/ads/HintFreeStatusAggregator.h"
#include "economy/IapEconomyController.h"
#include "game/hints/HintBoosterAggregator.h"
#include "game/hints/HintViewAggregator.h"
#include "game/hints/IIapEconomyWrapper.h"
#include "game/hints/StoreBoosterBase.h"
#include "game/modifiers/GameplayModifiers.h"

// What the economy changes about the hint button.
namespace vellicor::economy {

// Opens the hint shop when the player has no hint, and otherwise lets the next booster work.
class HintIapEconomyStoreBooster : public game::StoreBoosterBase {
public:
    HintIapEconomyStoreBooster(const game::HintBoosterData& data, std::shared_ptr<Booster> next)
        : StoreBoosterBase(data, std::move(next)) {}

protected:
    void ShowStore() override;
};

class IapEconomyHintBoosterProvider : public game::IHintBoosterProvider {
public:
    bool CanProvide(const game::HintBoosterData&) override { return true; }
    bool IsFinal() const override { return false; }
    std::shared_ptr<game::Booster> Chain(std::shared_ptr<game::Booster> next,
                                         const game::HintBoosterData& data) override {
        return std::make_shared<HintIapEconomyStoreBooster>(data, std::move(next));
    }
};

// Shows the number of hints, or a plus that leads to the hint shop. A level that began before the bundle arrived has no
// such shop, and keeps the sign of a video.
class IapEconomyHintViewProvider : public game::GameplayModifierBase, public game::IHintViewLogic {
public:
    explicit IapEconomyHintViewProvider(Ref<IapEconomyController> controller) : _controller(std::move(controller)) {}

    bool CanShow(app::IAdsVellicorManager&, game::HintView&, int) override { return _controller->IsResourcesLoaded(); }
    void UpdateHintView(app::IAdsVellicorManager& ads, game::HintView& hintView, int availableHints) override;

protected:
    void OnInitialize() override;
    void OnUnInitialize() override { _initializedOnLevelStart = false; }

private:
    Ref<IapEconomyController> _controller;
    bool _initializedOnLevelStart = false;
};

// Redraws the hint button when hints are bought during a level.
class UpdateHintsCountFromInApp : public game::GameplayModifierBase {
public:
    explicit UpdateHintsCountFromInApp(Ref<IapEconomyController> controller) : _controller(std::move(controller)) {}

protected:
    void OnInitialize() override;
    void OnUnInitialize() override;

private:
    void OnCurrencyCountChanged(PurchaseItemCurrencyId id, int count);

    Ref<IapEconomyController> _controller;
};

class IapEconomyHintDecorator : public game::IIapEconomyHintDecorator {
public:
    IapEconomyHintDecorator(Ref<IapEconomyController> controller, Ref<app::OptionalObjectsProvider> optionalObjects)
        : _controller(std::move(controller)), _optionalObjects(std::move(optionalObjects)) {}

    std::shared_ptr<Template> GetLampIconTemplate() override;

private:
    Ref<IapEconomyController> _controller;
    Ref<app::OptionalObjectsProvider> _optionalObjects;
};

// A game that sells hints never gives them away, not even to a player without adverts.
class IapEconomyHintFreeStatusProvider : public app::DefaultHintFreeStatusProvider {
public:
    void SetFreeStatus(engagement::RewardedManager& rewardedManager, bool) override {
        DefaultHintFreeStatusProvider::SetFreeStatus(rewardedManager, false);
    }
};

}  // namespace vellicor::economy
