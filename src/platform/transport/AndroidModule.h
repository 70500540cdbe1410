#pragma once

#include <cstdint>

namespace vellicor::platform {

// The native modules. Each but EngineUtils is one native class with static methods.
enum class AndroidModule : int32_t {
    Lifecycle = 0,
    Consent = 1,
    Ads = 2,
    Ab = 3,
    Analytics = 4,
    Rate = 5,
    EngineUtils = 6,
    CrossPromo = 7,
    Config = 8,
    EnginePlugin = 9,
    Id = 10,
    Stability = 11,
    JexoUtils = 12,
    Store = 13,
    Zendesk = 14,
    WrapperAndroid = 15,
    Crashlytics = 16,
    AppUpdatePlugin = 17,
    MetricsPlugin = 18,
};

}  // namespace vellicor::platform
