/*
 * Computes the points after modifiers in Modify, which ApplyScore also stores as the last earning.
 */
#include "liveops/tournaments/model/TournamentsModifiersApplier.h"

#include <algorithm>
#include <limits>

namespace vellicor::tournaments {

int TournamentsModifiersApplier::ApplyScore(int score, const JexoId& id) {
    _last = Modify(score, id);
    return _last.Score.Modified;
}

TournamentsModifiersApplier::Earning TournamentsModifiersApplier::Modify(int score, const JexoId& id) const {
    // A negative score must not reach the unsigned cast below, where -1 would become 4294967295.
    if (!_canCountExtraScores || !_modifierController || score < 0) return {{score, score}};
    auto result = engagement::ModifiersApplier::ApplyModifiers(static_cast<uint32_t>(score),
                                                               _modifierController->GetModifiers(id));
    // The cap keeps the result a positive int: 3000000000 becomes 2147483647.
    const auto modified = static_cast<int>(std::min<uint32_t>(result.ResultAmount, std::numeric_limits<int>::max()));
    return {{static_cast<int>(result.StartAmount), modified}, std::move(result.ModifierDataList)};
}

}  // namespace vellicor::tournaments
