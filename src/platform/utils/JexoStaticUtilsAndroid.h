/*
 * Declares the Android answers to the static device queries; the commands and facts are fetched by
 * the .cpp without keeping anything here.
 */
#pragma once

#include "platform/utils/JexoStaticUtils.h"

namespace vellicor::platform {

class JexoStaticUtilsAndroid : public IJexoStaticUtils {
public:
    bool IsDarkMode() override;
    float GetDeviceScale() override;
    std::string GetLaunchParametersJson() override;
    std::string GetDeeplink() override;
    void ResetDeeplink() override;
    bool IsDebugBuild() override;  // as the application was built
    // Has no native question of its own and follows the build flag.
    bool IsDebugModuleApi() override { return IsDebugBuild(); }
    void RestartApp() override;
};

}  // namespace vellicor::platform
