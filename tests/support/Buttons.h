#pragma once

#include <vector>

#include "tests/support/Player.h"

namespace vellicor::tests {

// Whether a finger on the node's middle would reach it now.
bool IsTouchable(const Player& player, Node* node);

// Whether the node takes a tap at this moment, and all that do.
bool IsButton(const Player& player, Node* node);
std::vector<Node*> FindButtons(const Player& player);

}  // namespace vellicor::tests
