#pragma once

#include "app/common/PriorityRegistry.h"
#include "engine/assets/Template.h"
#include "game/deck/DeckBase.h"

namespace vellicor::levels {
class LevelModel;
}

namespace vellicor::game {

// Gives the game screen another bar at its top.
class IGameNavBarProvider {
public:
    virtual ~IGameNavBarProvider() = default;
    // Null leaves the choice to others.
    virtual std::shared_ptr<Template> GetNavBarTemplate(levels::LevelModel& level, DeckType deckType) = 0;
};

// Asks those of the highest priority first. The first at a priority stays.
class NavBarProviderAggregate : public Object, public IGameNavBarProvider {
public:
    struct Priority {
        static constexpr int SoftHint = 1, IapEconomy = 3, HintsShopNewDesign = 4;
    };

    void AddProvider(int priority, std::shared_ptr<IGameNavBarProvider> provider) {
        _providers.Add(priority, std::move(provider));
    }
    void RemoveProvider(int priority) { _providers.Remove(priority); }
    std::shared_ptr<Template> GetNavBarTemplate(levels::LevelModel& level, DeckType deckType) override {
        std::shared_ptr<Template> found;
        _providers.HighestThat([&](IGameNavBarProvider& provider) {
            found = provider.GetNavBarTemplate(level, deckType);
            return found != nullptr;
        });
        return found;
    }

private:
    app::PriorityRegistry<IGameNavBarProvider, app::TakenPriority::FirstStays, int> _providers;
};

}  // namespace vellicor::game
