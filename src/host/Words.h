#pragma once

#include <string>

namespace vellicor::host {

// Returns a text of assets/texts, since the device speaks the game's language. Before the game has one, it is the key.
std::string Words(const std::string& key);

}  // namespace vellicor::host
