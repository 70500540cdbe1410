/*
 * Splits the device queries into an interface and a static front that forwards to whichever
 * implementation is current. Callers need no object of their own, and a substitute set through
 * SetImplementation serves the calls that follow.
 */
#pragma once

#include <memory>
#include <string>

#include "core/json/JsonValue.h"

namespace vellicor::platform {

// The device facts and commands that are needed before or outside the services.
class IJexoStaticUtils {
public:
    virtual ~IJexoStaticUtils() = default;
    virtual bool IsDarkMode() = 0;
    virtual float GetDeviceScale() = 0;
    virtual std::string GetLaunchParametersJson() = 0;
    virtual std::string GetDeeplink() = 0;  // the pending link, empty when there is none
    virtual void ResetDeeplink() = 0;
    virtual bool IsDebugBuild() = 0;
    virtual bool IsDebugModuleApi() = 0;
    virtual void RestartApp() = 0;
};

// Has no state: the forwarding calls look the implementation up anew, so a replacement takes
// effect at once.
class JexoStaticUtils {
public:
    // The reference is good until the implementation is replaced, so fetch it again instead of
    // keeping it.
    static IJexoStaticUtils& Implementation();
    // Takes a share in the ownership; set it before the first query if the Android one should not
    // be made at all.
    static void SetImplementation(std::shared_ptr<IJexoStaticUtils> implementation);

    static bool IsDarkMode() { return Implementation().IsDarkMode(); }
    static float GetDeviceScale() { return Implementation().GetDeviceScale(); }
    static std::string GetLaunchParametersJson() { return Implementation().GetLaunchParametersJson(); }
    static JsonValue GetLaunchParametersDictionary();  // an object, or none
    static std::string GetDeeplink() { return Implementation().GetDeeplink(); }
    static void ResetDeeplink() { Implementation().ResetDeeplink(); }
    static bool IsDebugBuild() { return Implementation().IsDebugBuild(); }
    static bool IsDebugModuleApi() { return Implementation().IsDebugModuleApi(); }
    static void RestartApp() { Implementation().RestartApp(); }
};

}  // namespace vellicor::platform
