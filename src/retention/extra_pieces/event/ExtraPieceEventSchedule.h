#pragma once

#include <optional>

#include "engine/DateTime.h"
#include "savedata/records/ExtraPiecesData.h"

namespace vellicor::retention {

// The times are true Unix seconds, unlike those of the live events: the time zone is applied.
struct ScheduledEventData {
    int EventId = 0;
    int64_t StartUnix = 0, EndUnix = 0, NextStartUnix = 0;
};

int64_t LocalTimeToUnix(DateTime local);
DateTime UnixToLocalTime(int64_t seconds);

// Moves an event that began by a wrong clock to now. It keeps its length, and the next one its distance. Returns whether
// anything has changed.
bool CorrectEventTimes(savedata::ExtraPiecesData& data, DateTime now);

// Says when events take place. All dates are readings of the device's clock.
class IExtraPieceEventSchedule {
public:
    virtual ~IExtraPieceEventSchedule() = default;

    virtual bool IsReadyToStartEvent(DateTime now) const = 0;
    virtual DateTime GetEventStartTime(int eventId) const = 0;
    virtual DateTime GetEventEndTime(int eventId) const = 0;

    virtual std::optional<ScheduledEventData> TryStartEvent(DateTime now, const savedata::SegmentParams& params) = 0;
    virtual void CommitEventStart(savedata::ExtraPiecesData& data, const ScheduledEventData& event) const;
    static void CommitEventFinish(savedata::ExtraPiecesData& data);
};

// Cycles of equal length from a fixed date on, each a break and then an event. An event's id is the number of its
// cycle, so it is the same on every device.
class ExtraPieceEventScheduleEndless : public IExtraPieceEventSchedule {
public:
    // The start's date and time in UTC count as local ones.
    ExtraPieceEventScheduleEndless(uint32_t firstStart, int periodDays, int breakDays);

    std::optional<int> TryGetCurrentEventId(DateTime now) const;
    bool IsReadyToStartEvent(DateTime now) const override { return TryGetCurrentEventId(now).has_value(); }
    DateTime GetEventStartTime(int eventId) const override;
    DateTime GetEventEndTime(int eventId) const override;

    std::optional<ScheduledEventData> TryStartEvent(DateTime now, const savedata::SegmentParams& params) override;
    void CommitEventStart(savedata::ExtraPiecesData& data, const ScheduledEventData& event) const override;

private:
    DateTime DayOfSchedule(int64_t day) const;

    DateTime _firstStart;
    int _breakDays, _cycleDays;
};

// One event at a time, from the midnight before the player qualifies. The ids count this device's events.
class ExtraPieceEventScheduleSegmented : public IExtraPieceEventSchedule {
public:
    explicit ExtraPieceEventScheduleSegmented(const savedata::ExtraPiecesData& data);

    bool IsReadyToStartEvent(DateTime now) const override;
    DateTime GetEventStartTime(int) const override { return UnixToLocalTime(_current.StartUnix); }
    DateTime GetEventEndTime(int) const override { return UnixToLocalTime(_current.EndUnix); }

    std::optional<ScheduledEventData> TryStartEvent(DateTime now, const savedata::SegmentParams& params) override;
    void CommitEventStart(savedata::ExtraPiecesData& data, const ScheduledEventData& event) const override;

private:
    ScheduledEventData _current;
};

}  // namespace vellicor::retention
