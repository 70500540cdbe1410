#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::game {

void InstallHintClasses();
void InstallHints(core::ContextBase& context);

}  // namespace vellicor::game
