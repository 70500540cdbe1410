#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::game {

void InstallGameWindowClasses();
// Binds the places where variants bring their own colours, background animation and mistake marker.
void InstallGameBackground(core::ContextBase& context);
void InstallGameScreenLayout(core::ContextBase& context);
// Binds the opener of the game screen and the places where features bring their own bars and buttons.
void InstallGameWindow(core::ContextBase& context);

}  // namespace vellicor::game
