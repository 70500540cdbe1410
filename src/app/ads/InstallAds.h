#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::app {

// Binds the device's adverts and what the game makes of them.
void InstallAds(core::ContextBase& context);

}  // namespace vellicor::app
