/*
 * Passes the target rate to the Android plugin before the splash screen. A standard exception from
 * that call is logged and goes no further, so the start can continue.
 */
#include "app/device/FrameRateConfigurator.h"

#include "engine/Log.h"
#include "platform/transport/AndroidInvoker.h"

namespace vellicor::app {

using namespace platform;

void FrameRateConfigurator::OnInitializeBeforeSplashScreen() {
    try {
        AndroidInvoker::CallStatic(AndroidModule::EnginePlugin, "SetPreferredRefreshRate", "[framerate]",
                                   {TargetFrameRate});
    } catch (const std::exception& error) {
        LogError(std::string("[framerate] Failed to set preferred refresh rate: ") + error.what());
    }
}

}  // namespace vellicor::app
