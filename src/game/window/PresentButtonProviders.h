#pragma once

#include "app/common/PriorityRegistry.h"
#include "app/features/OptionalObjectsProvider.h"
#include "game/deck/DeckBase.h"

namespace vellicor::game {

// Gives the template of the game screen's present button, which leads to an extra level.
class IPresentButtonProvider {
public:
    virtual ~IPresentButtonProvider() = default;
    // Null leaves the choice to others.
    virtual std::shared_ptr<Template> GetPresentButtonTemplate(DeckType deckType) = 0;
};

// The usual buttons, of the optional objects.
class DefaultPresentButtonProvider : public IPresentButtonProvider {
public:
    explicit DefaultPresentButtonProvider(std::shared_ptr<app::OptionalObjectsProvider> objects)
        : _objectsProvider(std::move(objects)) {}
    std::shared_ptr<Template> GetPresentButtonTemplate(DeckType deckType) override {
        const bool isWide = deckType == DeckType::Vertical3Line;
        return _objectsProvider->GetOptionalObjectTemplate(isWide
                                                               ? app::OptionalObjectType::ExtraLevelPresentVertical3Line
                                                               : app::OptionalObjectType::ExtraLevelPresent);
    }

private:
    std::shared_ptr<app::OptionalObjectsProvider> _objectsProvider;
};

// Asks those of the highest priority first, and at last the usual one. The first at a priority stays.
class PresentButtonProviderAggregate : public Object, public IPresentButtonProvider {
public:
    struct Priority {
        static constexpr int SoftHint = 1, IapEconomy = 3;
    };

    explicit PresentButtonProviderAggregate(std::shared_ptr<app::OptionalObjectsProvider> objects)
        : _default(std::move(objects)) {}
    void AddProvider(int priority, std::shared_ptr<IPresentButtonProvider> provider) {
        _providers.Add(priority, std::move(provider));
    }
    void RemoveProvider(int priority) { _providers.Remove(priority); }
    std::shared_ptr<Template> GetPresentButtonTemplate(DeckType deckType) override {
        std::shared_ptr<Template> found;
        _providers.HighestThat([&](IPresentButtonProvider& provider) {
            found = provider.GetPresentButtonTemplate(deckType);
            return found != nullptr;
        });
        return found ? found : _default.GetPresentButtonTemplate(deckType);
    }

private:
    app::PriorityRegistry<IPresentButtonProvider, app::TakenPriority::FirstStays, int> _providers;
    DefaultPresentButtonProvider _default;
};

}  // namespace vellicor::game
