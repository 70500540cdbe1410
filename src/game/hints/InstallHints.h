#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::game {

void InstallHintClasses();
// Binds the registries of hints and the count of pieces per minute.
void InstallHints(core::ContextBase& context);
void StartPiecesPerMinute(core::ContextBase& context);

}  // namespace vellicor::game
