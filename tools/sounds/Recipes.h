#pragma once

#include <string_view>
#include <vector>

#include "Synth.h"

namespace vellicor::tools {

/// A sound of the game: its file's name and how it is made.
struct Recipe {
    std::string_view Name;
    Recording (*Make)();
};

/// Every sound of the game. All keep to the notes c, d, e, g and a, so that any two of them go together.
const std::vector<Recipe>& Recipes();

}  // namespace vellicor::tools
