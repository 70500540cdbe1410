/*
 * Declares the two steps of the sound setup, binding and then starting.
 */
#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::app {

void InstallSound(core::ContextBase& context);
void StartSound(core::ContextBase& context);

}  // namespace vellicor::app
