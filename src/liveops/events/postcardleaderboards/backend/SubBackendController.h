#pragma once

#include "liveops/common/RetryBands.h"
#include "liveops/events/postcardleaderboards/backend/PostcardsLeaderboardsBackendUpdateRequestController.h"
#include "liveops/events/postcardleaderboards/backend/PostcardsLeaderboardsEventBackendController.h"
#include "liveops/events/postcardleaderboards/backend/PostcardsLeaderboardsServerTimestampController.h"

namespace vellicor::net {
class ENetwork;
struct ENetworkRequestSucceedResult;
}  // namespace vellicor::net

namespace vellicor::postcardleaderboards {

// The client of the leaderboard server. Every request reports the player's result in one stage and brings back that
// stage's leaderboard. A stage has one request under way at most: a newer one takes its place.
//
// The result of a completed stage is also stored, and sent again at each start and each return to the game, until the
// server has answered it or the event has been over for two days. Its medal is claimed even if the event has gone.
class SubBackendController : public Object {
public:
    explicit SubBackendController(PostcardsLeaderboardsController& controller);

    Event<uint32_t> RequestAttemptFailed;  // with the event's id

    void Initialize();

    PostcardsLeaderboardsServerTimestampController& ServerTime() const { return *_serverTime; }
    static bool IsInternetConnection();

    // For an event that has gone this does nothing, and doesn't call back.
    void RequestTournamentInfo(uint32_t eventId, uint32_t stage, RequestReason reason, RequestCallback callback = {});
    void SendRequest(const StageRequest& request, RequestReason reason, RequestCallback callback = {});

    void AddRequest(const StageRequest& request);  // to those that are stored
    bool IsRequestSaved(uint32_t eventId, uint32_t stage) const;

private:
    struct Exchange {
        StageRequest Request;
        RequestReason Reason;
        std::vector<RequestCallback> Callbacks;
        uint64_t Id = 0;
        bool HasFailed = false;  // so its callers have had an answer
    };
    using ExchangePointer = std::shared_ptr<Exchange>;

    void ProceedFinishedEventsData();
    void OnReply(const ExchangePointer& exchange, const net::ENetworkRequestSucceedResult& reply);
    void OnFailure(const ExchangePointer& exchange, int64_t code, bool isFinal);
    void TakeResponse(const StageRequest& request, const StageResponse& response, const std::string& state);
    void ScheduleTimeRequestAfter(int64_t code, RequestReason reason);
    void TerminateUnpublished(uint32_t eventId);

    PostcardsLeaderboardsController& _controller;
    const std::shared_ptr<PostcardsLeaderboardsServerTimestampController> _serverTime;
    const std::shared_ptr<PostcardsLeaderboardsBackendUpdateRequestController> _polls;
    liveops::RetryBands _retries;
    std::vector<ExchangePointer> _currentRequests;
};

}  // namespace vellicor::postcardleaderboards
