/*
 * Offers the same calculation in two ways: ApplyScore stores its result for the two getters, while
 * CalculateScore only returns the points. A preview therefore never disturbs what the getters
 * report.
 */
#pragma once

#include "engagement/modifiers/ModifiersApplier.h"

namespace vellicor::tournaments {

// Changes the points of a level by the host's modifiers, and remembers the last earning for the wallet.
class TournamentsModifiersApplier : public Object {
public:
    // Both values are equal when no modifiers are applied.
    struct EarnedScore {
        int Initial = 0, Modified = 0;
    };

    TournamentsModifiersApplier(Ref<engagement::IModifierController> modifierController, bool canCountExtraScores)
        : _modifierController(std::move(modifierController)), _canCountExtraScores(canCountExtraScores) {}

    int ApplyScore(int score, const JexoId& id);
    int CalculateScore(int score, const JexoId& id) const { return Modify(score, id).Score.Modified; }  // keeps nothing

    EarnedScore GetLastEarnedScore() const { return _last.Score; }
    // The reference points into the stored earning, so the next ApplyScore changes what it shows.
    const std::vector<ui::cards::JexoWalletModifierData>& GetWalletModifiersData() const { return _last.Modifiers; }

private:
    struct Earning {
        EarnedScore Score;
        std::vector<ui::cards::JexoWalletModifierData> Modifiers;
    };
    Earning Modify(int score, const JexoId& id) const;

    Ref<engagement::IModifierController> _modifierController;
    const bool _canCountExtraScores;
    // Zeros and an empty list until the first ApplyScore.
    Earning _last;
};

}  // namespace vellicor::tournaments
