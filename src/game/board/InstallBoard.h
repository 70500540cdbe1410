#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::game {

// Tells the assets about the components that a level's content may carry.
void InstallBoardClasses();

// Binds what a level in play is made with: event hubs, modifiers, materials and the animations that variants replace.
void InstallBoard(core::ContextBase& context);

}  // namespace vellicor::game
