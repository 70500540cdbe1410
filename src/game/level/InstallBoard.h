#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::game {

// Binds what a level in play is made with: event hubs, modifiers, materials and the animations that variants replace.
void InstallBoard(core::ContextBase& context);

}  // namespace vellicor::game
