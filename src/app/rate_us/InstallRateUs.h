#pragma once

namespace vellicor::core {
class ContextBase;
}  // namespace vellicor::core

namespace vellicor::app {

// Tells the assets about the windows and settings of the rate-us module.
void InstallRateUsClasses();
void InstallRateUs(core::ContextBase& context);  // binds RateUsController, and RateUsWrapper also as IRateUsWrapper
void StartRateUs(core::ContextBase& context);

}  // namespace vellicor::app
