#pragma once

#include <cstdint>

#include "engine/Event.h"

namespace vellicor::platform {

// A platform that knows the time of its servers.
class IServerTimeSource {
public:
    virtual ~IServerTimeSource() = default;
    virtual bool TryGetServerTime(int64_t& unixTimestampSeconds, bool& isReliable) = 0;
    Event<int64_t> ServerTimeUpdateReceived;  // Unix seconds
};

}  // namespace vellicor::platform
