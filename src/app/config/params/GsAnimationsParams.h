/*
 * Holds six switches, listed once in Flags as pairs of a key and a member pointer. Describe,
 * IsAnyOn and Validate all walk that table, so a new switch needs its field and one pair there.
 */
#pragma once

#include <algorithm>
#include <array>

#include "app/config/ParamsCheck.h"
#include "engine/Describe.h"

namespace vellicor::app {

// Which of the game screen's animations have their other form, as the configuration has it; 1 is on.
struct GsAnimationsParams {
    int LevelOpen = 0, BestMove = 0, WrongPlace = 0, PiecePlaced = 0, StageChange = 0, WinTransition = 0;

    static auto Flags() {
        // The array deduces its type from the pairs, so all fields listed must be of the same
        // type, int.
        return std::array{
            std::pair{"level_open", &GsAnimationsParams::LevelOpen},
            std::pair{"best_move", &GsAnimationsParams::BestMove},
            std::pair{"wrong_place", &GsAnimationsParams::WrongPlace},
            std::pair{"piece_placed", &GsAnimationsParams::PiecePlaced},
            std::pair{"stage_change", &GsAnimationsParams::StageChange},
            std::pair{"win_transition", &GsAnimationsParams::WinTransition},
        };
    }
    static void Describe(auto& fields) {
        fields.template Class<GsAnimationsParams>();
        for (auto [name, flag] : Flags()) fields(name, flag, Public);
    }
    static GsAnimationsParams Android() { return {}; }
    static GsAnimationsParams Ios() { return {}; }

    bool IsAnyOn() const {
        // Only an exact 1 counts: before Validate, a stray 2 is not on.
        return std::ranges::any_of(Flags(), [this](const auto& flag) { return this->*flag.second == 1; });
    }
    void Validate(const GsAnimationsParams& defaults) {
        ParamsCheck check("gs_animations", "GsAnimationsParams");
        // Each switch is judged alone: with best_move at 5 and level_open at 1, only best_move
        // returns to its default.
        for (auto [name, flag] : Flags()) check.Range(name, this->*flag, defaults.*flag, 0, 1);
    }
};

}  // namespace vellicor::app
