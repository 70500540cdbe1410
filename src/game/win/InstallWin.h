#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::game {

// Tells the assets about the components of this folder and of the effects.
void InstallWinClasses();

// Binds how stages and levels are completed, and the frames around pictures.
void InstallWin(core::ContextBase& context);

}  // namespace vellicor::game
