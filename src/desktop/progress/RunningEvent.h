#pragma once

#include <stdexcept>

#include "services/EventsCalendar.h"

namespace vellicor::desktop {

// Returns the id of the calendar's latest event of this type that has begun. Throws if none runs today.
inline uint32_t RunningEventOfType(uint32_t type) {
    using services::EventsCalendar;
    const auto today = DateTime::Now().UnixSeconds() / (24 * 60 * 60);
    uint32_t latest = 0;
    for (const auto& event : EventsCalendar::Shipped().EventsAround(DateTime::UtcNow())) {
        const uint32_t id = event.Id();
        if (id % EventsCalendar::TypeIds == type && id / EventsCalendar::TypeIds <= today) latest = id;
    }
    return latest ? latest : throw std::runtime_error("no event of type " + std::to_string(type) + " runs today");
}

}  // namespace vellicor::desktop
