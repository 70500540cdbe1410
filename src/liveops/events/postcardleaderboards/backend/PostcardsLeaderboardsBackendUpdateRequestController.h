#pragma once

#include <functional>
#include <map>

#include "core/web/HttpHeaders.h"
#include "engine/Routine.h"

namespace vellicor::postcardleaderboards {

// Asks for each stage's leaderboard again at the time that the server names. Only a reply schedules a poll, so a stage
// whose poll fails rests until something else asks for it.
class PostcardsLeaderboardsBackendUpdateRequestController : public Object {
public:
    using Poll = std::function<void(uint32_t eventId, uint32_t stage)>;

    explicit PostcardsLeaderboardsBackendUpdateRequestController(Poll poll) : _poll(std::move(poll)) {}

    // The first reply for a stage schedules nothing.
    void RegisterNextTimeTimestamp(const HttpHeaders& reply, uint32_t eventId, uint32_t stage);

private:
    static Routine Watch(Ref<PostcardsLeaderboardsBackendUpdateRequestController> self);
    void PollWhatIsDue();

    const Poll _poll;
    // By event and stage, in UTC seconds. 0 is not scheduled.
    std::map<std::pair<uint32_t, uint32_t>, int64_t> _nextRequestTimestamps;
    RoutineHandle _watch;
};

}  // namespace vellicor::postcardleaderboards
