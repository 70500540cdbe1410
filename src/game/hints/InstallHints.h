#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::game {

void InstallHintClasses();

// Binds the registries of hints and the count of pieces per minute; after the board and the save files.
void InstallHints(core::ContextBase& context);

}  // namespace vellicor::game
