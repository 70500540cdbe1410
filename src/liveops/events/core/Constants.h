#pragma once

#include <cstdint>

namespace vellicor::events {

struct CoreModule {
    static constexpr const char* Name = "events.core";
    static constexpr const char* Version = "1.22.0";
    static constexpr const char* Directory = "com.talvenor.events.core";
};

// The ids by which the configuration, the public API and the stored lists address the event types.
struct EventTypeIds {
    static constexpr uint32_t PreparationForHolidayId = 101;
    static constexpr uint32_t StoryBookId = 103;
    static constexpr uint32_t PostcardId = 107;
    static constexpr uint32_t WaterSortId = 111;
    static constexpr uint32_t PostcardLeaderboardsId = 112;
    static constexpr uint32_t TeamGoalId = 113;
    static constexpr uint32_t WorldMapId = 122;
};

}  // namespace vellicor::events
