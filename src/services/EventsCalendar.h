#pragma once

#include <algorithm>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/DateTime.h"
#include "liveops/events/core/records/MasterConfig.h"

// When which live event runs. The build writes these records from assets/served/events (tools/packages/Events.h).

namespace vellicor::services {

struct CalendarAward {
    // Each run of an event has an award of its own: the id below, plus the number of its week.
    static constexpr uint32_t FirstId = 1'000'000, LastId = 1'999'999, IdsOfOne = 1000;

    uint32_t Id = 0;
    uint32_t Value = 0;
    std::string Picture;                       // a folder of the served awards
    std::map<std::string, std::string> Title;  // by language

    static void Describe(auto& fields) {
        fields.template Class<CalendarAward>(ClassId(11));
        fields("Id", &CalendarAward::Id, At(1));
        fields("Value", &CalendarAward::Value, At(2));
        fields("Picture", &CalendarAward::Picture, At(3));
        fields("Title", &CalendarAward::Title, At(4));
    }
};

// One authored event, which may run again and again.
struct CalendarEvent {
    std::string Name;
    uint32_t Type = 0;
    uint32_t Days = 7;
    events::EventConditions Conditions;  // besides its date
    events::EventPackageList Packages;   // without ids and versions
    std::vector<CalendarAward> Awards;
    std::vector<uint8_t> Specific;

    static void Describe(auto& fields) {
        fields.template Class<CalendarEvent>(ClassId(12));
        fields("Name", &CalendarEvent::Name, At(1));
        fields("Type", &CalendarEvent::Type, At(2));
        fields("Days", &CalendarEvent::Days, At(3));
        fields("Conditions", &CalendarEvent::Conditions, At(4));
        fields("Packages", &CalendarEvent::Packages, At(5));
        fields("Awards", &CalendarEvent::Awards, At(6));
        fields("Specific", &CalendarEvent::Specific, At(7));
    }
};

// A day on which an event starts, at midnight on the player's clock. Its events are of one type, and take turns.
struct CalendarSlot {
    uint32_t Week = 1;
    DayOfWeek Day = DayOfWeek::Monday;
    std::vector<std::string> Events;

    static void Describe(auto& fields) {
        fields.template Class<CalendarSlot>(ClassId(13));
        fields("Week", &CalendarSlot::Week, At(1));
        fields("Day", &CalendarSlot::Day, At(2));
        fields("Events", &CalendarSlot::Events, At(3));
    }
};

// A round of weeks that repeats for ever. While it has four, one round began on Monday, 9 March 2026.
struct EventsCalendar {
    static constexpr const char* ServedPath = "events/calendar";
    // Another number moves all events to other dates: then the scenarios' dates and those named in docs/ move, too.
    static constexpr uint32_t WeeksOfRound = 4, LongestDays = 28;
    static constexpr uint32_t TypeIds = 1000;  // an event's id is its first day since 1970, times this, plus its type

    std::vector<CalendarSlot> Slots;
    std::vector<CalendarEvent> Events;
    int64_t DaysLater = 0;  // than the round says

    static EventsCalendar Shipped();
    // Has all events of this run of the application take place so many days later.
    static void Postpone(int64_t days);

    const CalendarEvent* Find(const std::string& name) const {
        const auto found = std::ranges::find(Events, name, &CalendarEvent::Name);
        return found == Events.end() ? nullptr : &*found;
    }

    // Returns the events that run somewhere on earth at this moment or begin within two days, the oldest first.
    std::vector<events::MasterConfigEvent> EventsAround(DateTime utc) const;
    std::optional<events::MasterConfigEvent> EventOfId(uint32_t eventId) const;

    static void Describe(auto& fields) {
        fields.template Class<EventsCalendar>(ClassId(10), ContainerId(1));
        fields("Slots", &EventsCalendar::Slots, At(1));
        fields("Events", &EventsCalendar::Events, At(2));
    }

private:
    std::optional<events::MasterConfigEvent> EventStartingOn(int64_t day) const;
};

}  // namespace vellicor::services
