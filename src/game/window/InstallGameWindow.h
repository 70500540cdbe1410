#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::game {

// Tells the assets about the components and settings of the game screen.
void InstallGameWindowClasses();

// Binds the places where variants bring their own layouts, colours, bars and markers.
void InstallGameWindow(core::ContextBase& context);

}  // namespace vellicor::game
