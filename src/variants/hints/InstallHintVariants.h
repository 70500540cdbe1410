#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::variants {

void InstallHintVariantClasses();

// Each variant decides at its start, once for the whole run, whether it is on.
void InstallHintOffer(core::ContextBase& context);
void StartHintOffer(core::ContextBase& context);
void InstallSoftHint(core::ContextBase& context);
void StartSoftHint(core::ContextBase& context);

}  // namespace vellicor::variants
