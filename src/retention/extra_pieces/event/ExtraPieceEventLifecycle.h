#pragma once

#include "core/time/JexoId.h"
#include "engine/Event.h"
#include "retention/extra_pieces/event/ExtraPieceEventSchedule.h"
#include "retention/extra_pieces/event/SpecialLevelSegmentation.h"

namespace vellicor::retention {

// The event's number among the systems that have banners and cards.
inline constexpr uint32_t ExtraPiecesSystemId = 14;

// Starts an event when its schedule offers one and the conditions hold, notices when its time is up, and clears it away
// once the player has been told.
//
//     NotStarted -> Progress -> FinishedButNotDisposed (while the last popup is open) -> NotStarted
class ExtraPieceEventLifecycle : public Object {
public:
    using StartCondition = std::function<bool()>;

    ExtraPieceEventLifecycle(Ref<ExtraPieceDataProvider> data, uint32_t firstEventStart,
                             std::unique_ptr<ISpecialLevelSegmentation> segmentation);

    Event<int> EventStarted;
    Event<EventState> EventStateChanged;
    Event<JexoId> BannerHideRequested;
    Event<> RequestShowPopup;  // once an event and run
    Event<> EventDisposed;

    // May dispose of a finished event and start a new one.
    void Initialize(StartCondition mayStart);

    bool IsInActiveEventPeriod() const;
    bool IsTimeUp() const;  // of an event in progress
    TimeSpan GetFeatureTimeLeft() const;
    DateTime GetEventStartTime() const;
    DateTime GetEventEndTime() const;  // never in the past
    float PieceFactor() const;
    JexoId BannerId() const;

    void FinishEvent();
    void HandlePopupClosed();

private:
    std::unique_ptr<IExtraPieceEventSchedule> CreateSchedule(savedata::EventSchedulerType type,
                                                             const savedata::SegmentParams& params) const;
    void Tick();
    void CorrectTimes();
    void TryStartEvent();
    void DisposeEvent();

    Ref<ExtraPieceDataProvider> _data;
    uint32_t _firstEventStart;
    std::unique_ptr<ISpecialLevelSegmentation> _segmentation;
    std::unique_ptr<IExtraPieceEventSchedule> _schedule;
    StartCondition _mayStart;
    bool _hasRequestedPopup = false;
};

}  // namespace vellicor::retention
