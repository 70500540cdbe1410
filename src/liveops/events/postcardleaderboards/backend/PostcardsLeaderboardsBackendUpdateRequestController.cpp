/*
 * Keeps a due time for each stage and polls once that time has come. Replies feed
 * RegisterNextTimeTimestamp, which starts a single routine on demand; the routine wakes every
 * second and calls the poll function for the stages that are due.
 */
#include "liveops/events/postcardleaderboards/backend/PostcardsLeaderboardsBackendUpdateRequestController.h"

#include "core/extensions/ParseWhole.h"
#include "core/threading/RoutineManager.h"
#include "engine/Application.h"
#include "engine/DateTime.h"
#include "engine/Random.h"
#include "liveops/events/postcardleaderboards/records/PostcardsLeaderboardsMessages.h"

namespace vellicor::postcardleaderboards {

namespace {

int64_t NextPollTimeOf(const HttpHeaders& reply) {
    constexpr int Hour = 3600;
    const int64_t now = DateTime::UtcNow().UnixSeconds();
    // Starts at 0, so a header that yields no number falls through to the random delay.
    uint32_t named = 0;
    ParseWhole(reply.Get(Protocol::NextRequestHeader), named);
    // A time that is not in the future would cause a poll at once, so it is replaced by a random
    // one 5 to 7 hours ahead, which also spreads the players out.
    return named > now ? named : now + App().GetRandom().Range(5 * Hour, 7 * Hour);
}

}  // namespace

void PostcardsLeaderboardsBackendUpdateRequestController::RegisterNextTimeTimestamp(const HttpHeaders& reply,
                                                                                    uint32_t eventId, uint32_t stage) {
    // A new entry starts at 0, which means not scheduled, so the first reply just registers the
    // stage.
    const auto [entry, isFirst] = _nextRequestTimestamps.try_emplace({eventId, stage});
    if (isFirst) return;
    entry->second = NextPollTimeOf(reply);
    if (!_watch.IsRunning()) _watch = RoutineManager::Instance()->StartCor(Watch(this));
}

Routine PostcardsLeaderboardsBackendUpdateRequestController::Watch(
    Ref<PostcardsLeaderboardsBackendUpdateRequestController> self) {
    for (;;) {
        co_await Wait(1);
        // The controller may have been destroyed during the wait, so the reference is tested
        // before each use.
        if (!self) co_return;
        self->PollWhatIsDue();
    }
}

void PostcardsLeaderboardsBackendUpdateRequestController::PollWhatIsDue() {
    const int64_t now = DateTime::UtcNow().UnixSeconds();
    for (auto& [stage, due] : _nextRequestTimestamps) {
        if (due == 0 || due > now) continue;
        // Cleared before the call, so the stage is not polled again every second while the reply
        // is on its way, and a new time set during the call is not wiped.
        due = 0;
        _poll(stage.first, stage.second);
    }
}

}  // namespace vellicor::postcardleaderboards
