/*
 * Sends stage results to the leaderboard server and passes each answer on. SendRequest lists an
 * Exchange with its callbacks, and it stays listed until OnReply or the last OnFailure removes it,
 * or a newer request for the same stage replaces it. A reply first updates the polls and the
 * server time, then the board, the award and the stored results, and only then are the event and
 * the callers told. Stored results are sent again by Initialize and whenever the game regains
 * focus.
 */
#include "liveops/events/postcardleaderboards/backend/SubBackendController.h"

#include "liveops/events/core/HostServices.h"
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsController.h"
#include "liveops/events/postcardleaderboards/backend/PostcardsLeaderboardsBackendRequestHelper.h"
#include "net/http/ENetwork.h"
#include "storage/local/LocalStorage.h"

namespace vellicor::postcardleaderboards {

namespace {

// Returns null for a body that can't be read, and for a leaderboard on which the player has no row.
std::shared_ptr<StageResponse> ReadStageResponse(storage::ByteView body) {
    std::shared_ptr<StageResponse> response;
    storage::JexoSerializer::TryDeserialize(body, response, nullptr);
    return response && response->Leaderboard.HasPlayer() ? response : nullptr;
}

}  // namespace

SubBackendController::SubBackendController(PostcardsLeaderboardsController& controller)
    : _controller(controller),
      _serverTime(std::make_shared<PostcardsLeaderboardsServerTimestampController>(controller)),
      _polls(std::make_shared<PostcardsLeaderboardsBackendUpdateRequestController>(
          [this](uint32_t eventId, uint32_t stage) {
              RequestTournamentInfo(eventId, stage, RequestReason::update_result);
          })) {}

void SubBackendController::Initialize() {
    ProceedFinishedEventsData();
    _controller.InitializationData().AppController->EngineFocusChanged.AddCall(this, [this](bool hasFocus) {
        if (hasFocus) ProceedFinishedEventsData();
    });
}

bool SubBackendController::IsInternetConnection() {
    return net::ENetwork::HasInternet();
}

// ---- Stored results ----

void SubBackendController::AddRequest(const StageRequest& request) {
    std::vector<StageRequest>& saved = _controller.CommonData().RequestsForSend;
    // Keeps one stored result for each event and stage: the newest.
    std::erase_if(saved, [&](const StageRequest& older) { return older.IsOf(request.EventId, request.Stage); });
    saved.push_back(request);
    _controller.Ledger().SaveCommon();
}

bool SubBackendController::IsRequestSaved(uint32_t eventId, uint32_t stage) const {
    return std::ranges::any_of(_controller.CommonData().RequestsForSend,
                               [&](const StageRequest& saved) { return saved.IsOf(eventId, stage); });
}

void SubBackendController::ProceedFinishedEventsData() {
    std::vector<StageRequest>& saved = _controller.CommonData().RequestsForSend;
    const auto isExpired = [now = events::LocalNowUnix()](const StageRequest& request) {
        // For an event that finished at 1000 and a limit of 500 seconds, the result is still sent
        // at 1500 and dropped at 1501.
        return request.EventFinishTimeStamp + events::EventLifecycle::TerminationAfterSeconds < now;
    };
    if (std::erase_if(saved, isExpired) > 0) _controller.Ledger().SaveCommon();
    // Walks a copy, since a request can fail inside SendRequest, and whoever hears of it may
    // change the stored list.
    for (const StageRequest& request : std::vector(saved)) SendRequest(request, RequestReason::send_saved);
}

// ---- Sending ----

void SubBackendController::RequestTournamentInfo(uint32_t eventId, uint32_t stage, RequestReason reason,
                                                 RequestCallback callback) {
    const auto event = _controller.GetEvent(eventId);
    if (event) SendRequest(event->BackendController().GetRequest(stage), reason, std::move(callback));
}

void SubBackendController::SendRequest(const StageRequest& request, RequestReason reason, RequestCallback callback) {
    const auto& data = _controller.InitializationData();
    // Shared with the network callbacks, which may still need it after it has left the list.
    const auto exchange = std::make_shared<Exchange>(Exchange{request, reason});
    const auto older = std::ranges::find_if(
        _currentRequests, [&](const auto& other) { return other->Request.IsOf(request.EventId, request.Stage); });
    if (older != _currentRequests.end()) {
        const ExchangePointer replaced = *older;
        _currentRequests.erase(older);  // first, since the abortion may call somebody who asks again
        data.Network->Abort(replaced->Id);
        if (!replaced->HasFailed) exchange->Callbacks = std::move(replaced->Callbacks);  // they still wait
    }
    if (callback) exchange->Callbacks.push_back(std::move(callback));
    // Listed before Post, because the check after Post takes a missing exchange for one that has
    // been replaced or has ended.
    _currentRequests.push_back(exchange);

    // The inner lambda copies the exchange and the flag, as it outlives this call.
    const auto onFailure = [&](bool isFinal) {
        return WhileAlive(this, [this, exchange, isFinal](const net::ENetworkRequestFailedResult& failure) {
            OnFailure(exchange, failure.ResponseCode, isFinal);
        });
    };
    net::ENetworkRequestModel model = PostcardsLeaderboardsBackendRequestHelper(data).ForStage(request);
    model.OnSuccess = WhileAlive(
        this, [this, exchange](const net::ENetworkRequestSucceedResult& reply) { OnReply(exchange, reply); });
    model.OnFailedAttempt = onFailure(false);
    model.OnFailed = onFailure(true);
    // The id is still 0 while Post runs, so a newer request made in that time can't abort this one
    // by its id. The check below does it instead.
    exchange->Id = data.Network->Post(std::move(model));
    // Without a network the first attempt fails inside Post, and a caller may have asked again by now.
    if (std::ranges::count(_currentRequests, exchange) == 0) data.Network->Abort(exchange->Id);
}

// ---- Answers ----

void SubBackendController::OnReply(const ExchangePointer& exchange, const net::ENetworkRequestSucceedResult& reply) {
    // Removed before anybody is told. Otherwise a caller who asks for this stage again would abort
    // the answered exchange and take over its callbacks.
    std::erase(_currentRequests, exchange);
    const StageRequest& request = exchange->Request;
    _retries.Reset();
    _polls->RegisterNextTimeTimestamp(reply.ResponseHeaders, request.EventId, request.Stage);
    _serverTime->RegisterServerTimestamp(reply.ResponseHeaders);

    // This answer confirms the stored board and brings no new one, so the response stays null and
    // TakeResponse is skipped, but the event is still notified.
    const bool isUnchanged = reply.ResponseCode == Protocol::NotModified;
    const auto response = isUnchanged ? nullptr : ReadStageResponse(reply.DownloadHandler->Data());
    if (response) {
        _controller.MaintenanceController().SetMaintenanceState(false);
        // TakeResponse can change the board, the awards and the stored results. Saving them as a
        // group keeps the three in step.
        _controller.Setup().LocalStorage->SaveTogether(
            [&] { TakeResponse(request, *response, reply.ResponseHeaders.Get(Protocol::StateHeader)); });
    }
    const auto event = _controller.GetEvent(request.EventId);
    if (event && (response || isUnchanged)) event->BackendController().NotifyTournamentUpdated();
    // Callers hear true even if the body couldn't be read, since the server has answered.
    for (const RequestCallback& callback : exchange->Callbacks) callback(true);
}

void SubBackendController::TakeResponse(const StageRequest& request, const StageResponse& response,
                                        const std::string& state) {
    if (const auto event = _controller.GetEvent(request.EventId)) {
        // The levels are those that this request reported. The player may have completed more
        // since it was sent.
        event->BackendController().SetResponseData(request.Stage, response, state, request.Data.Levels);
    }
    if (const auto& board = response.Leaderboard; IsMedal(board.Medal)) {
        _controller.Core().Awards->ClaimAward(response.AwardId, true, AwardParamsOf({board.Place, board.Medal}));
    }
    const auto isAnswered = [&](const StageRequest& saved) { return saved.IsOf(request.EventId, request.Stage); };
    // Only the answer to a completed result removes the stored one. A request sent before the
    // stage was completed can be answered afterwards, and the server hasn't heard of the
    // completion then.
    if (request.Data.IsCompleted && std::erase_if(_controller.CommonData().RequestsForSend, isAnswered) > 0) {
        _controller.Ledger().SaveCommon();
    }
}

void SubBackendController::OnFailure(const ExchangePointer& exchange, int64_t code, bool isFinal) {
    // After an attempt that isn't the last, the exchange stays listed, so that a newer request can
    // still find and replace it.
    if (isFinal) std::erase(_currentRequests, exchange);
    // Set before the callbacks run. If one of them asks for this stage again, SendRequest sees the
    // flag and doesn't move the callbacks away while the loop below walks them.
    exchange->HasFailed = true;
    _controller.MaintenanceController().OnRequestFailed(code);
    ScheduleTimeRequestAfter(code, exchange->Reason);
    RequestAttemptFailed(exchange->Request.EventId);
    // The event ends here, and its callers aren't called.
    if (isFinal && code == Protocol::Unpublished) return TerminateUnpublished(exchange->Request.EventId);
    for (const RequestCallback& callback : exchange->Callbacks) callback(false);
}

void SubBackendController::ScheduleTimeRequestAfter(int64_t code, RequestReason reason) {
    // Only requests with the empty reason move on through the bands from one failure to the next;
    // any other starts them over. The skip comes after this reset, which would undo it. If no
    // delay is returned, no time request is scheduled.
    if (reason != RequestReason::empty) _retries.Reset();
    if (!liveops::RetryBands::IsPassingFailure(code)) _retries.SkipToLastBand();
    if (const std::optional<int64_t> seconds = _retries.NextDelaySeconds()) _serverTime->DoTimeStampRequestIn(*seconds);
}

void SubBackendController::TerminateUnpublished(uint32_t eventId) {
    if (const auto event = _controller.GetEvent(eventId)) event->Lifecycle().Terminate();
}

}  // namespace vellicor::postcardleaderboards
