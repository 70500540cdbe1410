#pragma once

#include "app/common/PriorityRegistry.h"
#include "engine/Object.h"

namespace vellicor::app {
class IAdsVellicorManager;
}

namespace vellicor::game {

class HintView;

// How a hint button shows how many hints there are. The first argument tells whether adverts are part of the game.
class IHintViewLogic {
public:
    virtual ~IHintViewLogic() = default;
    virtual bool CanShow(app::IAdsVellicorManager& ads, HintView& hintView, int availableHints) = 0;
    virtual void UpdateHintView(app::IAdsVellicorManager& ads, HintView& hintView, int availableHints) = 0;
};

// The logic of the highest priority that can show the button, or the usual one. The first at a priority stays.
class HintViewAggregator : public Object {
public:
    struct Priority {
        static constexpr int SoftHint = 1, HintOffer = 2, IapEconomy = 3;
    };

    HintViewAggregator();
    void AddProvider(int priority, std::shared_ptr<IHintViewLogic> logic) {
        _providers.Add(priority, std::move(logic));
    }
    void RemoveProvider(int priority) { _providers.Remove(priority); }
    std::shared_ptr<IHintViewLogic> GetHintViewLogic(app::IAdsVellicorManager& ads, HintView& hintView,
                                                     int availableHints) const;

private:
    app::PriorityRegistry<IHintViewLogic, app::TakenPriority::FirstStays, int> _providers;
    std::shared_ptr<IHintViewLogic> _default;
};

}  // namespace vellicor::game
