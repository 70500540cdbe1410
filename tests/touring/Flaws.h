#pragma once

#include <string>
#include <vector>

#include "tests/support/Player.h"

namespace vellicor::tests {

// Returns what is plainly wrong with the screen, each as "path: what": a text key or mask shown raw, a text that is left
// in English, mirrored or larger than its box, a visible image whose sprite is missing, a button outside the screen and
// its lists.
std::vector<std::string> FindFlaws(const Player& player);

}  // namespace vellicor::tests
