#pragma once

#include <string>
#include <vector>

#include "app/config/params/DeckParamsValues.h"

namespace vellicor::variants {

// The groups of the decks' A/B test, as a tester can choose them.
struct DeckParamsAbTest {
    struct Group {
        std::string Name;
        int DeckParams = 0;
        app::DeckParamsValues Deck;
    };

    static constexpr const char* Name = "ab_custom_deck_2_new";

    static std::vector<Group> Groups(int defaultDeckParams, const app::DeckParamsValues& defaultDeck);
};

}  // namespace vellicor::variants
