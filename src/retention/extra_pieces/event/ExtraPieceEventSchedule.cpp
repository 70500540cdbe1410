/*
 * Works out when events take place and translates between the device's local time and Unix
 * seconds. The endless schedule calculates each event from a fixed date and the length of a cycle,
 * while the segmented one carries a single event's times and counts on from them. TryStartEvent
 * finds the times without touching the record, and CommitEventStart then writes them there
 * together with the schedule's type. CorrectEventTimes repairs stored times that a wrong clock has
 * left behind.
 */
#include "retention/extra_pieces/event/ExtraPieceEventSchedule.h"

#include <algorithm>

#include "core/time/WrongClock.h"

namespace vellicor::retention {

namespace {

// What is stored may be damaged, and then no number may be too much for the calendar.
constexpr int MostDays = 36'500;  // of an event or a break
constexpr int DefaultPeriodDays = 7;
constexpr int64_t SecondsPerDay = TimeSpan::TicksPerDay / TimeSpan::TicksPerSecond;

}  // namespace

int64_t LocalTimeToUnix(DateTime local) {
    // WithKind sets the kind without shifting the reading, and the conversion then applies the
    // time zone. At two hours ahead of UTC, 12:00 becomes 10:00 UTC.
    return local.WithKind(DateTimeKind::Local).ToUniversalTime().UnixSeconds();
}

DateTime UnixToLocalTime(int64_t seconds) {
    // A damaged number is brought to the nearest date the calendar knows.
    const int64_t first = DateTime::MinValue().UnixSeconds(), last = DateTime::MaxValue().UnixSeconds();
    return DateTime::FromUnixSeconds(std::clamp(seconds, first, last)).ToLocalTime();
}

bool CorrectEventTimes(savedata::ExtraPiecesData& data, DateTime now) {
    int64_t& start = data.CurrentEventStartTimestamp;
    // The old start is kept because MoveToNowIfWrong changes start in place, and the difference
    // then shifts the other two times. If a start on day 110 moves to day 100, an end on day 117
    // becomes 107 and a next start on day 120 becomes 110.
    const int64_t today = LocalTimeToUnix(now.Date()), oldStart = start;
    if (MoveToNowIfWrong(start, today)) {
        data.CurrentEventEndTimestamp += start - oldStart;
        data.NextEventStartTimestamp += start - oldStart;
        return true;
    }
    // After an event, the next one waits for at most the rest of the cycle.
    int64_t& next = data.NextEventStartTimestamp;
    const savedata::SegmentParams& cycle = data.SegmentParams;
    // The sum is made in 64 bits, so damaged values can't overflow it. A period of 5 and a break
    // of 3 give 8 days, and a sum below 7 counts as 7.
    const int64_t days = std::clamp<int64_t>(int64_t{cycle.Period} + cycle.BreakDays, DefaultPeriodDays, MostDays);
    // Going back one cycle from the next start shows when the finished event would have begun.
    // With a cycle of 10 days and a next start 12 days ahead, that would be 2 days from now. A
    // running event, whose start isn't 0, is left alone here.
    if (start != 0 || next <= today || IsBelievable(next - days * SecondsPerDay, today)) return false;
    next = today;
    return true;
}

void IExtraPieceEventSchedule::CommitEventStart(savedata::ExtraPiecesData& data,
                                                const ScheduledEventData& event) const {
    data.CurrentEventStartTimestamp = event.StartUnix;
    data.CurrentEventEndTimestamp = event.EndUnix;
    data.NextEventStartTimestamp = event.NextStartUnix;
}

void IExtraPieceEventSchedule::CommitEventFinish(savedata::ExtraPiecesData& data) {
    // A start of 0 means that no event is running, which CorrectEventTimes relies on. The next
    // start is kept, as the wait for the next event depends on it.
    data.CurrentEventStartTimestamp = data.CurrentEventEndTimestamp = 0;
}

// ---- Endless ----

ExtraPieceEventScheduleEndless::ExtraPieceEventScheduleEndless(uint32_t firstStart, int periodDays, int breakDays)
    : _firstStart(DateTime::FromUnixSeconds(firstStart, DateTimeKind::Local)),
      _breakDays(std::clamp(breakDays, 0, MostDays)),
      _cycleDays(_breakDays + (periodDays < 1 ? DefaultPeriodDays : std::min(periodDays, MostDays))) {}

std::optional<int> ExtraPieceEventScheduleEndless::TryGetCurrentEventId(DateTime now) const {
    if (now < _firstStart) return {};
    const int days = (now - _firstStart).Days();
    // The break comes first in a cycle. With a break of 3 days and a period of 7, days 0 to 2 have
    // no event, days 3 to 9 belong to event 1, and day 13 is the first of event 2.
    if (days % _cycleDays < _breakDays) return {};
    return days / _cycleDays + 1;
}

DateTime ExtraPieceEventScheduleEndless::GetEventStartTime(int eventId) const {
    // In the same example, event 2 starts on day 1 * 10 + 3 = 13 and ends on day 2 * 10 = 20. For
    // an id below 1, start and end lie at opposite ends of the calendar, so no moment falls
    // between them.
    return eventId < 1 ? DateTime::MaxValue() : DayOfSchedule(int64_t{eventId - 1} * _cycleDays + _breakDays);
}

DateTime ExtraPieceEventScheduleEndless::GetEventEndTime(int eventId) const {
    return eventId < 1 ? DateTime::MinValue() : DayOfSchedule(int64_t{eventId} * _cycleDays);
}

DateTime ExtraPieceEventScheduleEndless::DayOfSchedule(int64_t day) const {
    // A day beyond the calendar becomes its last one, so a huge id can't make AddDays leave the
    // range.
    const int64_t last = (DateTime::MaxValue() - _firstStart).Days();
    return _firstStart.AddDays(static_cast<double>(std::min(day, last)));
}

std::optional<ScheduledEventData> ExtraPieceEventScheduleEndless::TryStartEvent(DateTime now,
                                                                                const savedata::SegmentParams&) {
    const std::optional<int> id = TryGetCurrentEventId(now);
    if (!id) return {};
    // The next start is that of the following id, one break after this end. The parameters passed
    // in aren't needed, as the constructor already has the cycle.
    return ScheduledEventData{*id, LocalTimeToUnix(GetEventStartTime(*id)), LocalTimeToUnix(GetEventEndTime(*id)),
                              LocalTimeToUnix(GetEventStartTime(*id + 1))};
}

void ExtraPieceEventScheduleEndless::CommitEventStart(savedata::ExtraPiecesData& data,
                                                      const ScheduledEventData& event) const {
    IExtraPieceEventSchedule::CommitEventStart(data, event);
    // The stored type decides which schedule is built from the record later.
    data.SchedulerType = savedata::EventSchedulerType::Endless;
}

// ---- Segmented ----

ExtraPieceEventScheduleSegmented::ExtraPieceEventScheduleSegmented(const savedata::ExtraPiecesData& data)
    : _current{data.LastUsedEventId, data.CurrentEventStartTimestamp, data.CurrentEventEndTimestamp,
               data.NextEventStartTimestamp} {}

bool ExtraPieceEventScheduleSegmented::IsReadyToStartEvent(DateTime now) const {
    // A next start of 0 lies in the past, so a record without earlier events is ready at once.
    return LocalTimeToUnix(now) >= _current.NextStartUnix;
}

std::optional<ScheduledEventData> ExtraPieceEventScheduleSegmented::TryStartEvent(
    DateTime now, const savedata::SegmentParams& params) {
    if (!IsReadyToStartEvent(now)) return {};
    // The schedule itself moves on here, so its start and end already describe the new event,
    // while the record changes only with CommitEventStart.
    ++_current.EventId;
    // Counting begins at midnight. An event of 7 days started on day 10 at 15:00 runs from the
    // beginning of day 10 to that of day 17, and a break of 3 days puts the next start on day 20.
    _current.StartUnix = LocalTimeToUnix(now.Date());
    _current.EndUnix = _current.StartUnix + params.Period * SecondsPerDay;
    _current.NextStartUnix = _current.EndUnix + params.BreakDays * SecondsPerDay;
    return _current;
}

void ExtraPieceEventScheduleSegmented::CommitEventStart(savedata::ExtraPiecesData& data,
                                                        const ScheduledEventData& event) const {
    IExtraPieceEventSchedule::CommitEventStart(data, event);
    data.SchedulerType = savedata::EventSchedulerType::Segmented;
    // The constructor continues from this number, so after event 4 the next one gets id 5.
    data.LastUsedEventId = event.EventId;
}

}  // namespace vellicor::retention
