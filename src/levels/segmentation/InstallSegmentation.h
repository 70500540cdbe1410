/*
 * Declares the two setup steps; installing must come before starting.
 */
#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::levels {

void InstallLevelsSegmentation(core::ContextBase& context);
void StartLevelsSegmentation(core::ContextBase& context);

}  // namespace vellicor::levels
