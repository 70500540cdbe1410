/*
 * Takes one event at a time through its states by polling. Each tick corrects wrong times, tries
 * to start an event and, once the time is up, asks for the last popup. The schedule says when
 * events take place, and the stored record keeps the state between runs. FinishEvent marks the
 * end, and HandlePopupClosed clears the event away and may start the next one at once.
 */
#include "retention/extra_pieces/event/ExtraPieceEventLifecycle.h"

#include <algorithm>

#include "core/time/ETime.h"
#include "engine/tween/Tween.h"

namespace vellicor::retention {

namespace {

constexpr float TickSeconds = 0.5f;

}  // namespace

// The schedule is built through a member function that reads _data and _firstEventStart, so both
// must stay declared before _schedule.
ExtraPieceEventLifecycle::ExtraPieceEventLifecycle(Ref<ExtraPieceDataProvider> data, uint32_t firstEventStart,
                                                   std::unique_ptr<ISpecialLevelSegmentation> segmentation)
    : _data(std::move(data)),
      _firstEventStart(firstEventStart),
      _segmentation(std::move(segmentation)),
      _schedule(CreateSchedule(_data->Data().SchedulerType, _data->Data().SegmentParams)) {}

std::unique_ptr<IExtraPieceEventSchedule> ExtraPieceEventLifecycle::CreateSchedule(
    savedata::EventSchedulerType type, const savedata::SegmentParams& params) const {
    if (type == savedata::EventSchedulerType::Segmented) {
        // This schedule copies the stored times when it is built. After the record's times are
        // corrected, it has to be built anew, or it would go on with the old ones.
        return std::make_unique<ExtraPieceEventScheduleSegmented>(_data->Data());
    }
    return std::make_unique<ExtraPieceEventScheduleEndless>(_firstEventStart, params.Period, params.BreakDays);
}

// The condition is stored first because TryStartEvent calls it. A finished event is disposed of
// before that, since a new one starts from NotStarted alone.
void ExtraPieceEventLifecycle::Initialize(StartCondition mayStart) {
    _mayStart = std::move(mayStart);
    CorrectTimes();
    if (_data->Data().EventState >= EventState::FinishedButNotDisposed) DisposeEvent();  // its popup was never closed
    TryStartEvent();
    // Tick books its own successor, so this begins an endless chain. A second Initialize would
    // begin another one beside it.
    Tween::Call(TickSeconds, this, &ExtraPieceEventLifecycle::Tick)->SetUnscaled();
}

void ExtraPieceEventLifecycle::Tick() {
    Tween::Call(TickSeconds, this, &ExtraPieceEventLifecycle::Tick)->SetUnscaled();
    CorrectTimes();
    TryStartEvent();
    // The flag is set only when the time is really up, as the left side is checked first. It stays
    // set until HandlePopupClosed, so later ticks don't ask again.
    if (IsTimeUp() && !std::exchange(_hasRequestedPopup, true)) RequestShowPopup();
}

// ---- Times ----

void ExtraPieceEventLifecycle::CorrectTimes() {
    savedata::ExtraPiecesData& data = _data->Data();
    if (!CorrectEventTimes(data, ETime::Now())) return;
    _schedule = CreateSchedule(data.SchedulerType, data.SegmentParams);
    _data->Save();
}

bool ExtraPieceEventLifecycle::IsInActiveEventPeriod() const {
    return _schedule->IsReadyToStartEvent(ETime::Now());
}

bool ExtraPieceEventLifecycle::IsTimeUp() const {
    // The time left is cut off at zero, so an overdue event shows exactly zero here.
    return _data->IsInProgress() && GetFeatureTimeLeft() <= TimeSpan();
}

TimeSpan ExtraPieceEventLifecycle::GetFeatureTimeLeft() const {
    const DateTime end = GetEventEndTime();
    return std::max(end - ETime::Now(), TimeSpan());
}

DateTime ExtraPieceEventLifecycle::GetEventStartTime() const {
    return _schedule->GetEventStartTime(_data->Data().EventId);
}

DateTime ExtraPieceEventLifecycle::GetEventEndTime() const {
    const savedata::ExtraPiecesData& data = _data->Data();
    const DateTime now = ETime::Now();
    DateTime end = _schedule->GetEventEndTime(data.EventId);
    // A journey west, a later start date or a corrected clock can put now before a running event. It then ends as it was
    // promised.
    if (now < GetEventStartTime() && data.CurrentEventEndTimestamp != 0) {
        // The earlier end wins: if the schedule now says the 20th but the 12th was stored, the
        // event ends on the 12th.
        end = std::min(end, UnixToLocalTime(data.CurrentEventEndTimestamp));
    }
    return std::max(end, now);
}

float ExtraPieceEventLifecycle::PieceFactor() const {
    const float stored = _data->Data().SegmentParams.PieceFactor;
    // A factor of 0 or less counts as not set and becomes 1.
    return stored > 0 ? stored : 1;
}

JexoId ExtraPieceEventLifecycle::BannerId() const {
    const savedata::ExtraPiecesData& data = _data->Data();
    return JexoId(ExtraPiecesSystemId, static_cast<uint32_t>(data.SchedulerType), static_cast<uint32_t>(data.EventId));
}

// ---- States ----

void ExtraPieceEventLifecycle::TryStartEvent() {
    savedata::ExtraPiecesData& data = _data->Data();
    if (data.EventState != EventState::NotStarted) return;
    if (!IsInActiveEventPeriod() || !_mayStart() || !_segmentation->HasSegmentCalculated()) return;
    const DateTime now = ETime::Now();
    // An event may be finished before its period is over, and the endless schedule would then
    // offer the same id again. The stored start of the next event prevents that.
    if (LocalTimeToUnix(now) < data.NextEventStartTimestamp) return;

    const savedata::SegmentParams params = _segmentation->GetSegmentParams();
    // The check above asked the old schedule. The segment's parameters may differ from the stored
    // ones, so a schedule built from them has to offer the event as well. Ids begin at 1, and
    // anything lower is refused.
    _schedule = CreateSchedule(_segmentation->SchedulerType(), params);
    const std::optional<ScheduledEventData> event = _schedule->TryStartEvent(now, params);
    if (!event || event->EventId < 1) return;

    _schedule->CommitEventStart(data, *event);
    data.SegmentParams = params;
    data.EventState = EventState::Progress;
    data.EventId = event->EventId;
    data.BannerState = savedata::ExtraPieceBannerState::NotShown;
    // The record is complete and saved before anyone is told, so listeners already find the new id
    // and state in it.
    _data->Save();
    _segmentation->TrySendSegmentChangeEvent(params.SegmentIndex);
    EventStarted(event->EventId);
    EventStateChanged(EventState::Progress);
}

void ExtraPieceEventLifecycle::FinishEvent() {
    _data->Data().EventState = EventState::FinishedButNotDisposed;
    _data->Save();
    EventStateChanged(EventState::FinishedButNotDisposed);
}

void ExtraPieceEventLifecycle::HandlePopupClosed() {
    _hasRequestedPopup = false;
    // The banner's id is made from the record, so it is needed before DisposeEvent clears that.
    BannerHideRequested(BannerId());
    DisposeEvent();
    TryStartEvent();
}

void ExtraPieceEventLifecycle::DisposeEvent() {
    // Listeners are told first, while the record still describes the old event.
    EventDisposed();
    IExtraPieceEventSchedule::CommitEventFinish(_data->Data());
    _data->Data().ClearAll();
    _data->Save();
}

}  // namespace vellicor::retention
