#pragma once

namespace vellicor::app {

// Asks the device to refresh its screen as often as the engine draws, since another rate would give uneven frames.
struct FrameRateConfigurator {
    static constexpr float TargetFrameRate = 60;

    static void OnInitializeBeforeSplashScreen();
};

}  // namespace vellicor::app
