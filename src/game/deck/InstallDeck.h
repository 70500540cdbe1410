#pragma once

namespace vellicor::game {

// The components of the deck's template.
void InstallDeckClasses();

}  // namespace vellicor::game
