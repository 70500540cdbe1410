#pragma once

#include <cstdint>
#include <string_view>

namespace vellicor::platform {

// Server times as the configuration module writes them. Unreadable texts and times that aren't positive answer false.
struct ServerTimeJson {
    static bool TryParseActualDate(std::string_view json, int64_t& unixTimestampSeconds, bool& isReliable);
    static bool TryParseServerTimeUpdate(std::string_view json, int64_t& unixTimestampSeconds);
};

}  // namespace vellicor::platform
