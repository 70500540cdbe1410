/*
 * Turns a repeating round of weeks into events with dates and ids. All of it follows from a day's
 * number since 1970: the day selects a slot, the count of rounds selects the event whose turn it
 * is, and RunOf stamps a copy of that event. An id contains its day, so a run can be rebuilt from
 * its id without being stored. A postponement is shared through the application and read when the
 * shipped calendar is loaded, so it must be set before that.
 */
#include "services/EventsCalendar.h"

#include "engine/Application.h"
#include "engine/Files.h"
#include "services/ContentService.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::services {

namespace {

constexpr int64_t SecondsOfCalendarDay = 24 * 60 * 60;
constexpr int64_t DaysAnnounced = 2;
constexpr int64_t LastZoneSeconds = 12 * 60 * 60;  // how far behind the westernmost clocks are
// Even the longest event must end within 32 bits of seconds: 49710 whole days fit, so the last
// start is day 49682.
constexpr int64_t LastCalendarDay = UINT32_MAX / SecondsOfCalendarDay - EventsCalendar::LongestDays;

struct Postponement {
    int64_t Days = 0;
};

// Day 20521, which is 9 March 2026, and type 3 give the id 20521003.
events::MasterConfigEvent RunOf(const CalendarEvent& event, int64_t day, int64_t week) {
    const auto id = static_cast<uint32_t>(day * EventsCalendar::TypeIds + event.Type);
    const auto start = static_cast<uint32_t>(day * SecondsOfCalendarDay);
    events::MasterConfigEvent run{.Meta = {{.EventType = event.Type,
                                            .EventId = id,
                                            .UpdatedAtUnix = start,
                                            .AnalyticsId = event.Name,
                                            .DurationSec = static_cast<uint32_t>(event.Days * SecondsOfCalendarDay),
                                            .StartConditions = event.Conditions}},
                                  .Packages = event.Packages,
                                  .SpecificConfigData = event.Specific};
    run.Meta->StartConditions[static_cast<uint32_t>(events::EventConditionType::DateLocal)] = start;
    // Eight ids belong to each run, so package types must stay below 8, and an event can have one
    // package of each type. The version lies up to 30 days before the start, by an amount that the
    // checksum decides.
    for (events::MasterConfigEventPackage& package : run.Packages) {
        // A run that ends deletes its packages, so it must not share them with the next one.
        package.PackageId = id * 8 + static_cast<uint32_t>(package.PackageType);
        // A client fetches a package again when its version changes, which it must do whenever its content does.
        package.UpdatedAtUnix = start - package.Crc % (30 * SecondsOfCalendarDay);
    }
    // Week 2932 adds 932 to the award's id. The ids come round again after 1000 weeks.
    for (const CalendarAward& award : event.Awards) {
        run.Awards.push_back({award.Id + static_cast<uint32_t>(week % CalendarAward::IdsOfOne), award.Value});
    }
    return run;
}

}  // namespace

EventsCalendar EventsCalendar::Shipped() {
    const std::string path = ServedFolder() + "/" + ServedPath;
    EventsCalendar calendar = *storage::JexoSerializer::Deserialize<EventsCalendar>(ReadWholeFile(path));
    // The delay isn't among the described fields, so the file can't bring it along.
    calendar.DaysLater = App().Shared<Postponement>().Days;
    return calendar;
}

// A calendar that is already loaded keeps its old delay.
void EventsCalendar::Postpone(int64_t days) {
    App().Shared<Postponement>().Days = days;
}

std::optional<events::MasterConfigEvent> EventsCalendar::EventStartingOn(int64_t day) const {
    if (day < 0 || day > LastCalendarDay) return std::nullopt;
    // Only the choice of the event looks back to the undelayed day. The run's id and dates use the
    // real one.
    const int64_t listed = day - DaysLater;
    if (listed < 0) return std::nullopt;
    // The first day of 1970 was a Thursday, and its week was the first of a round.
    const int64_t week = (listed + 3) / 7;
    // Day 0 gives 4, a Thursday. In the line above, the 3 makes weeks change on Mondays: day 4 is
    // the first of week 1.
    const auto weekday = static_cast<DayOfWeek>((listed + 4) % 7);
    for (const CalendarSlot& slot : Slots) {
        if (slot.Day != weekday || slot.Week != week % WeeksOfRound + 1) continue;
        // Week 2932 is in round 733, so of two events the second has its turn.
        const size_t turn = static_cast<size_t>(week / WeeksOfRound) % slot.Events.size();
        return RunOf(*Find(slot.Events[turn]), day, week);
    }
    return std::nullopt;
}

std::vector<events::MasterConfigEvent> EventsCalendar::EventsAround(DateTime utc) const {
    const int64_t now = utc.UnixSeconds(), today = now / SecondsOfCalendarDay;
    std::vector<events::MasterConfigEvent> around;
    for (int64_t day = today - LongestDays - 1; day <= today + DaysAnnounced; ++day) {
        std::optional<events::MasterConfigEvent> event = EventStartingOn(day);
        // An event of seven days from day 20521 stays listed until noon UTC on day 20528, when it
        // has ended on the westernmost clocks, too.
        if (event && now < day * SecondsOfCalendarDay + event->Meta->DurationSec + LastZoneSeconds) {
            around.push_back(std::move(*event));
        }
    }
    return around;
}

std::optional<events::MasterConfigEvent> EventsCalendar::EventOfId(uint32_t eventId) const {
    // The division drops the type, so the whole id is compared afterwards: an id whose type
    // doesn't start on that day finds nothing.
    std::optional<events::MasterConfigEvent> event = EventStartingOn(eventId / TypeIds);
    return event && event->Id() == eventId ? event : std::nullopt;
}

}  // namespace vellicor::services
