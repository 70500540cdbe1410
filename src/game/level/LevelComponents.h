#pragma once

namespace vellicor::game {

// What a level's content may carry.
void InstallLevelComponents();

}  // namespace vellicor::game
