#pragma once

#include "engine/DateTime.h"
#include "engine/Event.h"

namespace vellicor::core {

// The device's clock, which the player can set.
struct ETime {
    static DateTime Now() { return DateTime::Now(); }
    static DateTime UtcNow() { return DateTime::UtcNow(); }
};

// Where the server's time comes from.
class IServerTimeProvider {
public:
    virtual ~IServerTimeProvider() = default;
    virtual bool IsReliable() const = 0;
    virtual DateTime UtcNow() const = 0;
    Event<int64_t> ServerTimeUpdated;  // Unix seconds
};

// The server's clock; the device's until there is a provider, and then IsReliable is false.
struct EServerTime {
    static constexpr const char* Tag = "[server_time]";

    // Replaces the provider from before.
    static void Initialize(std::shared_ptr<IServerTimeProvider> provider);
    static bool IsReliable();
    static DateTime UtcNow();
    static DateTime Now();
    static Event<int64_t>& ServerTimeUpdated();  // Unix seconds, from whichever provider is installed
};

}  // namespace vellicor::core
