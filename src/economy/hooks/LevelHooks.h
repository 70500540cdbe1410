#pragma once

#include "economy/IapEconomyController.h"
#include "game/modifiers/AnalyticsModifierCollection.h"
#include "game/modifiers/GameplayModifiers.h"
#include "game/window/NavBarProviderAggregate.h"

// What the economy changes about a level, apart from its hints and the currency header.
namespace vellicor::economy {

// Gives the game screen a bar with room for the currency header.
class IapEconomyNavBarProvider : public game::IGameNavBarProvider {
public:
    explicit IapEconomyNavBarProvider(Ref<IapEconomyController> controller) : _controller(std::move(controller)) {}
    std::shared_ptr<Template> GetNavBarTemplate(levels::LevelModel& level, game::DeckType deckType) override;

private:
    Ref<IapEconomyController> _controller;
};

// The hint shop's new design has that bar too, also where nothing but hints is sold.
class HintsShopNewDesignNavBarProvider : public game::IGameNavBarProvider {
public:
    explicit HintsShopNewDesignNavBarProvider(Ref<IapEconomyController> controller)
        : _controller(std::move(controller)) {}
    std::shared_ptr<Template> GetNavBarTemplate(levels::LevelModel& level, game::DeckType deckType) override;

private:
    Ref<IapEconomyController> _controller;
};

// Stashes the coins for a picture that is completed for the first time.
class IapEconomyAddCoinsForLevelModifier : public game::GameplayModifierBase {
public:
    explicit IapEconomyAddCoinsForLevelModifier(Ref<IapEconomyController> controller)
        : _controller(std::move(controller)) {}

protected:
    void OnInitialize() override;
    void OnUnInitialize() override;

private:
    void OnLevelComplete(levels::LevelModel* level, bool wasUsedHint);

    Ref<IapEconomyController> _controller;
};

// Adds the number of coins to the events about a level's start and end.
class IapEconomyAnalyticsModifier : public game::ILevelAnalyticsModifier {
public:
    explicit IapEconomyAnalyticsModifier(Ref<IapEconomyController> controller) : _controller(std::move(controller)) {}

    bool IsModifierOfEvent(const std::string& eventName, levels::LevelModel& level) override;
    void Modify(platform::TalvenorAnalytics& event, levels::LevelModel& level) override;

private:
    Ref<IapEconomyController> _controller;
};

}  // namespace vellicor::economy
