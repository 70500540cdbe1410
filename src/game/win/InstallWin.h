#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::game {

void InstallWinClasses();
void InstallGameBorder(core::ContextBase& context);
// Binds how stages and levels are completed.
void InstallWinHandlers(core::ContextBase& context);
void InstallWinScreenBorder(core::ContextBase& context);

}  // namespace vellicor::game
