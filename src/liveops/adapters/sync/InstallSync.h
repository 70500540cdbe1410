/*
 * Declares the steps that register, bind and start cloud sync; InstallSync must precede StartSync.
 */
#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::adapters {

void InstallSyncClasses();
void InstallSync(core::ContextBase& context);
void StartSync(core::ContextBase& context);
void StartGameServiceEvents(core::ContextBase& context);

}  // namespace vellicor::adapters
