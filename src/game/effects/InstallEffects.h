#pragma once

namespace vellicor::game {

// Tells the assets about the components of this folder.
void InstallEffectClasses();

}  // namespace vellicor::game
