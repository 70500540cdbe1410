#pragma once

namespace vellicor::platform {

// The bridge's own identity, as its failure reports carry it.
struct WrapperConstants {
    static constexpr const char* Name = "wrappers";
    static constexpr const char* Version = "2.20.0";
    static constexpr const char* EmptyJson = "{}";
    static constexpr const char* Dev = "DEV";
    static constexpr const char* NoModule = "NO_MODULE";
};

struct AndroidModuleVersions {
    static constexpr const char* V4_20 = "4.20";
};

}  // namespace vellicor::platform
