#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::game {

// Registers the components that a level's content may carry.
void InstallBoardClasses();
void InstallFieldAnimation(core::ContextBase& context);
void InstallPreWinAnimations(core::ContextBase& context);
// Binds the event hubs, materials and optional objects of a level in play.
void InstallBoard(core::ContextBase& context);

}  // namespace vellicor::game
