#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::game {

// Binds the registries through which features take part in a level.
void InstallModifiers(core::ContextBase& context);
// Binds the modifiers of what live events and tournaments pay out.
void InstallLiveModifiers(core::ContextBase& context);

}  // namespace vellicor::game
