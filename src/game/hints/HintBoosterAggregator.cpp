/*
 * Builds the chain from the inside out: one pass over the providers finds the core and gathers the
 * wrappers, which are then applied in reverse.
 */
#include "game/hints/HintBoosterAggregator.h"

#include "game/hints/HintBooster.h"
#include "game/hints/HintBoosterVisual.h"

namespace vellicor::game {

std::shared_ptr<Booster> HintBoosterAggregator::GetRootBooster(const HintBoosterData& data) const {
    std::vector<IHintBoosterProvider*> wrapping;  // from the outermost
    // A wrapper answers false, so the search goes on past it until a final provider turns up.
    auto final = _providers.HighestThat([&](IHintBoosterProvider& provider) {
        if (!provider.CanProvide(data)) return false;
        if (!provider.IsFinal()) wrapping.push_back(&provider);
        return provider.IsFinal();
    });
    std::shared_ptr<Booster> booster =
        final ? final->Chain(nullptr, data)
              : std::make_shared<HintBooster>(data, std::make_shared<HintBoosterVisual>(data));
    // With A and B gathered in that order, B wraps the core and A wraps B, which leaves A
    // outermost.
    for (auto provider = wrapping.rbegin(); provider != wrapping.rend(); ++provider) {
        booster = (*provider)->Chain(std::move(booster), data);
    }
    return booster;
}

}  // namespace vellicor::game
