/*
 * Takes the server's time from a reply header, whether the reply answers the request made here or
 * another one, stores it in the common record and tells the subscribers. One flag covers a request
 * from before it is sent until it succeeds, fails or is refused.
 */
#include "liveops/events/postcardleaderboards/backend/PostcardsLeaderboardsServerTimestampController.h"

#include "core/extensions/ParseWhole.h"
#include "liveops/common/CallAfterSeconds.h"
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsController.h"
#include "liveops/events/postcardleaderboards/backend/PostcardsLeaderboardsBackendRequestHelper.h"
#include "net/http/ENetwork.h"

namespace vellicor::postcardleaderboards {

std::optional<DateTime> PostcardsLeaderboardsServerTimestampController::ServerTime() const {
    if (!_serverTimeUpdated) return {};
    return FromUnixTimestamp(_controller.CommonData().ServerTimestamp);
}

void PostcardsLeaderboardsServerTimestampController::DoTimeStampRequest() {
    if (std::exchange(_requestInProgress, true)) return;
    const auto& data = _controller.InitializationData();
    net::ENetworkRequestModel model = PostcardsLeaderboardsBackendRequestHelper(data).ForTime();
    model.OnSuccess = WhileAlive(this, [this](const net::ENetworkRequestSucceedResult& reply) {
        // Cleared before the time is registered, so that a subscriber may ask again at once.
        _requestInProgress = false;
        RegisterServerTimestamp(reply.ResponseHeaders);
    });
    model.OnFailed = WhileAlive(this, [this](const net::ENetworkRequestFailedResult&) { _requestInProgress = false; });
    // An id of 0 also has to clear the flag, or no later request would get past the check at the
    // top.
    if (data.Network->Get(std::move(model)) == 0) _requestInProgress = false;
}

void PostcardsLeaderboardsServerTimestampController::DoTimeStampRequestIn(int64_t seconds) {
    if (_requestInProgress || _scheduled.IsRunning()) return;
    _scheduled = liveops::CallAfterSeconds(seconds, WhileAlive(this, [this] { DoTimeStampRequest(); }));
}

void PostcardsLeaderboardsServerTimestampController::RegisterServerTimestamp(const HttpHeaders& reply) {
    if (!ParseWhole(reply.Get(Protocol::ServerTimestampHeader), _controller.CommonData().ServerTimestamp)) return;
    // Set before the event is raised, because subscribers read ServerTime(), which returns nothing
    // until then.
    _serverTimeUpdated = true;
    _controller.Ledger().SaveCommon();
    OnUpdateServerDateTime();
}

}  // namespace vellicor::postcardleaderboards
