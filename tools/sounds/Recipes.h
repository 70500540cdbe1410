#pragma once

#include <string_view>
#include <vector>

#include "Synth.h"

namespace vellicor::tools {

// A sound of the game: its file's name and how it is made.
struct Recipe {
    std::string_view Name;
    Recording (*Make)();
};

// Every sound of the game. All keep to the notes c, d, e, g and a, so that any two of them go together.
inline std::vector<Recipe>& Recipes() {
    static std::vector<Recipe> recipes;
    return recipes;
}

// Each file of recipes/ defines one of these, which adds the sounds of a feature to the list.
struct RecipeBook {
    RecipeBook(std::initializer_list<Recipe> recipes) { Recipes().insert(Recipes().end(), recipes); }
};

}  // namespace vellicor::tools
