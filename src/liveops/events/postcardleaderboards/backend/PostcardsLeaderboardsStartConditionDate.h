#pragma once

#include "liveops/events/core/common/StartConditions.h"
#include "liveops/events/postcardleaderboards/backend/PostcardsLeaderboardsServerTimestampController.h"

namespace vellicor::postcardleaderboards {

// Waits for a date by the server's clock, so that setting the device's doesn't start an event early. From each time
// that the server sends, it counts the seconds that are left.
class PostcardsLeaderboardsStartConditionDate : public events::EventStartConditionBase {
public:
    // A local date is a reading of the clock in the device's time zone, and any other is UTC.
    PostcardsLeaderboardsStartConditionDate(PostcardsLeaderboardsServerTimestampController& clock, uint32_t startDate,
                                            bool isLocal)
        : _clock(&clock), _startDate(startDate), _isLocal(isLocal) {}

    std::optional<DateTime> TryGetStartDate() const override;

private:
    void OnStart() override;
    void OnStop() override;
    void OnServerTime();

    Ref<PostcardsLeaderboardsServerTimestampController> _clock;
    const uint32_t _startDate;
    const bool _isLocal;
    RoutineHandle _timer;
};

}  // namespace vellicor::postcardleaderboards
