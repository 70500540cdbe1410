#pragma once

#include "app/common/PriorityRegistry.h"
#include "game/hints/Booster.h"
#include "game/hints/HintBoosterData.h"

namespace vellicor::game {

// Brings a booster into the chain behind the hint buttons.
class IHintBoosterProvider {
public:
    virtual ~IHintBoosterProvider() = default;
    virtual bool CanProvide(const HintBoosterData& data) = 0;
    virtual bool IsFinal() const = 0;  // does the work itself, instead of wrapping another
    // A final one gets no current booster; the others answer one whose Next is the current one.
    virtual std::shared_ptr<Booster> Chain(std::shared_ptr<Booster> current, const HintBoosterData& data) = 0;
};

// Makes the chain for every game screen: those that wrap, the highest priority outermost, around the highest final one,
// or around the usual hint. Whoever comes to a taken priority is left out.
class HintBoosterAggregator : public Object {
public:
    struct Priority {
        static constexpr int SoftHint = 1, HintOffer = 2, Store = 3;
    };

    void AddProvider(int priority, std::shared_ptr<IHintBoosterProvider> provider) {
        _providers.Add(priority, std::move(provider));
    }
    void RemoveProvider(int priority) { _providers.Remove(priority); }
    std::shared_ptr<Booster> GetRootBooster(const HintBoosterData& data) const;

private:
    app::PriorityRegistry<IHintBoosterProvider, app::TakenPriority::FirstStays, int> _providers;
};

}  // namespace vellicor::game
