#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::game {

// Binds the registries through which features take part in a level.
void InstallModifiers(core::ContextBase& context);

}  // namespace vellicor::game
