/*
 * Connects the logged-in user, the causes of requests and the stored response. OnAuth compares the
 * current token with the stored one and starts, resumes or ends the user's session, for which it
 * creates or drops the request manager. Completed levels, sessions and timed repeats all ask that
 * manager to send, and its events bring back the outcome. A success updates the stored response,
 * and Announce then tells the listeners first and the waiting callers after them.
 */
#include "liveops/tournaments/server/TournamentsBackendController.h"

#include "liveops/common/CallAfterSeconds.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/server/AppInfoProvider.h"
#include "liveops/tournaments/server/SavedGamesProvider.h"
#include "liveops/tournaments/server/TimeStampController.h"
#include "liveops/tournaments/server/TournamentsMaintenanceController.h"
#include "liveops/tournaments/server/TournamentsManagerData.h"
#include "liveops/tournaments/server/TournamentsRequestManager.h"

namespace vellicor::tournaments {

TournamentsBackendController::TournamentsBackendController(TournamentsController& controller,
                                                           std::shared_ptr<SavedGamesProvider> gamesProvider)
    : TournamentsSubControllerBase(controller),
      _data(std::make_shared<TournamentsManagerData>(*Data.LocalStorage)),
      _gamesProvider(std::move(gamesProvider)),
      _backendController(std::make_shared<BackendControllerBase>(controller)),
      _hasTournamentIdToMigrate(TournamentInfoDataWrapper::Create(*Data.LocalStorage)->IsExistsOnDisk()) {
    // Levels completed before Initialize are already saved, but no request goes out for them while
    // there is no manager.
    Controller.LevelCompleted.Add(this, &TournamentsBackendController::OnLevelCompleted);
    Controller.TimeStampController->OnTimestamp.Add(this, &TournamentsBackendController::OnTimeStampReceived);
}

void TournamentsBackendController::Initialize() {
    OnAuth();
    Data.AppController->SessionStateChanged.Add(this, &TournamentsBackendController::OnSessionStateChanged);
    Data.AppController->AppStateChanged.Add(this, &TournamentsBackendController::OnAppStateChanged);
}

// ---- The user ----

void TournamentsBackendController::OnAuth() {
    const std::string& token = Controller.AppInfoProvider->Zolm;
    // This is a copy, because UserLogOut clears the stored data while the old token is still
    // compared below.
    const std::string stored = _data->UserToken();
    if (!token.empty()) {
        // The tokens are filled in first. Otherwise results without an owner would be sent below
        // as those of a previous user with an empty token.
        _gamesProvider->OverrideEmptyTokensForSavedGameResults(token);
        SendSavedGameResultsForPreviousUsers(token);
    }
    // If A is stored and B is current, A is logged out and B gets a new manager and a request. If
    // A is stored and no token is current, only the logout happens. If both are A, the session
    // resumes.
    if (!stored.empty() && stored != token) UserLogOut();
    if (token.empty()) return;
    if (stored == token) return UserSession(token);
    CreateAndSubscribeRequestManager(token);
    TrySendRequestToServer(RequestReason::session);
}

// The stored tournament shows at once. The event controller asks the server when its content is ready.
void TournamentsBackendController::UserSession(const std::string& token) {
    if (!_manager) CreateAndSubscribeRequestManager(token);
    TournamentsResponseData& stored = _data->SingleResponse();
    // If a request is already running, the upgrade is passed over for now. ShouldUpgradeEvent
    // stays set, so a later session tries again.
    if (Controller.CommonData->Data()->ShouldUpgradeEvent && stored.Tournament() && !_manager->HasActiveRequest()) {
        _isUpgrading = true;
        return TrySendRequestToServer(RequestReason::upgrade);
    }
    // OnTournamentAssetsLoaded reads this flag and asks the server when it is false.
    stored.IsUpdatedFromServer = false;
    Announce(stored);
}

void TournamentsBackendController::CreateAndSubscribeRequestManager(const std::string& token) {
    _manager =
        std::make_shared<TournamentsRequestManager>(Controller, token, *_backendController, *_data, *_gamesProvider);
    _manager->OnResponseSuccess.Add(this, &TournamentsBackendController::OnTournamentResponse);
    _manager->OnResponseFail.Add(this, &TournamentsBackendController::OnTournamentFail);
    _manager->OnResponseRetry.Add(this, &TournamentsBackendController::OnTournamentRetry);
    _data->SaveUserToken(token);
    Controller.ExtraScoresProvider->SetUser(token);
    // Listeners are told last, when the manager, the stored token and the user of the extra scores
    // are all in place.
    OnUserLogIn(token);
}

void TournamentsBackendController::UserLogOut() {
    FinishTournamentMigration();
    _scheduledRequest.Stop();
    // The member is emptied before the abort, so anything that runs during Abort finds no manager
    // and can't send another request for this user.
    if (const auto manager = std::exchange(_manager, nullptr)) manager->Abort();
    _isUpgrading = false;

    // The progress is this user's, whether it belongs to the running tournament or to one that waits for its finish.
    TournamentsEventProgressDataWrapper::Create(*Data.LocalStorage)->Delete();
    _data->Clear();
    Controller.ExtraScoresProvider->SetUser("");
    OnUserLogOut();
}

// Nothing is repeated here, and the answer is not read: what fails waits for the next session.
void TournamentsBackendController::SendSavedGameResultsForPreviousUsers(const std::string& token) {
    // The first argument skips results that another request is carrying. The second leaves out
    // those on the device's clock, except during a maintenance.
    for (const auto& [owner, games] : _gamesProvider->GetGameResultsToSendPerUser(true, true)) {
        if (owner == token) continue;
        TournamentsRequestData request{Protocol::DefaultIntValue, Protocol::DefaultIntValue};
        AddGamesToRequest(*_gamesProvider, games, request);
        // The answer may come after the loop has moved on, so the callback holds its own list. The
        // entries in it are still those of the queue.
        const auto onAnswer = [this, games = games](const net::WebRequestResponse& response) {
            _gamesProvider->RemoveFromPending(response.Success, games, response.Code);
        };
        const HeadersInfo headers{.AuthToken = owner, .Reason = RequestReason::game};
        // With 0 the callback may never run, so the results are released here. If it has run
        // already, this second release finds nothing pending and changes nothing.
        if (_backendController->Request(headers, request, WhileAlive(this, onAnswer)) == 0)
            _gamesProvider->RemoveFromPending(false, games);
    }
}

// ---- What causes a request ----

void TournamentsBackendController::OnSessionStateChanged(platform::JexoSessionState state) {
    if (state != platform::JexoSessionState::started) return;
    // From here until the next answer, new results are noted on the device's clock and converted
    // later.
    Controller.TimeStampController->ResetTimeStamp();
    OnAuth();
}

// The player may have set the device's clock while the game was away.
void TournamentsBackendController::OnAppStateChanged(platform::JexoAppState state) {
    if (state != platform::JexoAppState::foreground) return;
    Controller.TimeStampController->ResetTimeStamp();
    // A request that is already running will bring the time with its answer, so the extra one is
    // sent only when there is none.
    if (_manager && !_manager->HasActiveRequest()) _backendController->RequestGet({.AuthToken = _data->UserToken()});
}

void TournamentsBackendController::OnTimeStampReceived() {
    // This runs while an answer's headers are being read, so the queues are converted before that
    // request's callback sees them.
    _gamesProvider->TryApplyServerTimestamp();
    Controller.ExtraScoresProvider->TryApplyServerTimestamp();
}

void TournamentsBackendController::OnLevelCompleted(int score) {
    // Saving comes first, so the result is on disk even if no request can be sent. Without a user
    // its token is empty until OnAuth fills it in.
    _gamesProvider->SavePassedLevel(score, _data->UserToken());
    TrySendRequestToServer(RequestReason::game);
}

void TournamentsBackendController::TrySendRequestToServer(RequestReason reason) {
    // The local pointer keeps the manager alive during the call, even if a listener logs the user
    // out and empties the member.
    if (const auto manager = _manager) manager->SendRequestToServer(reason);
}

// The caller waits before the request goes out, because a refused request fails at once.
void TournamentsBackendController::RequestTournamentInfo(RequestReason reason, std::function<void(bool)> callback) {
    if (callback) _waitingCallers.push_back(std::move(callback));
    TrySendRequestToServer(reason);
}

void TournamentsBackendController::OnTournamentAssetsLoaded(const TournamentsResponseData& response) {
    const auto tournament = response.GetActualTournamentResponse();
    if (!tournament || !tournament->IsValid()) return;
    ScheduleNextSingleRequest(response);
    // A response that came from the server only plans the next repeat, while a stored one also
    // causes a request at once.
    if (!response.IsUpdatedFromServer) TrySendRequestToServer(RequestReason::session);
}

// There are repeats only while a tournament is running.
void TournamentsBackendController::ScheduleNextSingleRequest(const TournamentsResponseData& response) {
    // Stopping the old timer first keeps at most one repeat planned.
    _scheduledRequest.Stop();
    const int64_t delay = Controller.TimeStampController->GetNextRequestDelay();
    // The delay is 0 until an answer has set it, so nothing is planned before that.
    if (response.IsFinished() || !response.Tournament() || delay <= 0) return;
    _scheduledRequest =
        liveops::CallAfterSeconds(delay, WhileAlive(this, [this] { TrySendRequestToServer(RequestReason::empty); }));
}

// ---- Outcomes ----

void TournamentsBackendController::OnTournamentResponse(const TournamentsResponseData& answer) {
    Controller.MaintenanceController->SetMaintenanceState(false);
    FinishTournamentMigration();
    const auto unseen = _data->SingleResponse().TournamentResult(), result = answer.TournamentResult();
    // This must run before the new answer is stored. If result A is still held and the answer
    // brings result B, listeners hear of A while it is available.
    if (unseen && result && unseen->Uuid != result->Uuid) OnResultReplaced(*unseen);
    _data->ProceedSingleResponse(answer);
    // The upgrade is marked as done only after a successful answer, so a failed one leaves
    // ShouldUpgradeEvent set on disk.
    if (std::exchange(_isUpgrading, false)) {
        Controller.CommonData->Data()->ShouldUpgradeEvent = false;
        Controller.CommonData->Write();
    }
    Announce(_data->SingleResponse());
}

void TournamentsBackendController::OnTournamentFail(int64_t statusCode) {
    Controller.MaintenanceController->OnRequestFailed(statusCode);
    // The list is emptied before anyone is called, so a caller who asks again from its callback
    // waits for the next outcome and doesn't disturb the loop.
    const auto callers = std::exchange(_waitingCallers, {});
    OnTournamentSingleUpdatedFailed();
    for (const auto& caller : callers) caller(false);
}

void TournamentsBackendController::OnTournamentRetry() {
    // A retry is not an outcome: the waiting callers stay in the list, and only the timed repeat
    // is planned anew.
    ScheduleNextSingleRequest(_data->SingleResponse());
}

// The response is a copy, because listeners change the stored one.
void TournamentsBackendController::Announce(TournamentsResponseData response) {
    // A caller added by a listener during OnResponseUpdated is not in this list, so it waits for
    // the answer to its own request.
    const auto callers = std::exchange(_waitingCallers, {});
    OnResponseUpdated(response);
    for (const auto& caller : callers) caller(true);
}

void TournamentsBackendController::FinishTournamentMigration() {
    // The file stays until the first successful answer or a logout. The exchange makes later calls
    // do nothing.
    if (std::exchange(_hasTournamentIdToMigrate, false))
        TournamentInfoDataWrapper::Create(*Data.LocalStorage)->Delete();
}

// ---- The end of a tournament ----

void TournamentsBackendController::ClearTournamentFinishData(const std::string& uuid) {
    TournamentsResponseData& stored = _data->SingleResponse();
    // A finish is cleared only for the matching id, so a late call for A leaves the result of B in
    // place. A forced kill is cleared whatever the id.
    if (!stored.IsFinished() || (stored.TournamentResult()->Uuid != uuid && !stored.IsForceKill())) return;
    stored.ClearFinish();
    _data->SaveSingleResponseData();
}

void TournamentsBackendController::FinishCurrentTournament() {
    // Only the announced response is blank; the stored one stays as it is, and
    // PrepareNextTournament can announce it afterwards.
    Announce({.IsUpdatedFromServer = true});
}

void TournamentsBackendController::PrepareNextTournament() {
    Announce(_data->SingleResponse());
}

// ---- Unconfirmed games ----

SavedGameResults TournamentsBackendController::GetLocalGameResults() const {
    // Both arguments are false, so results that are being sent or are still on the device's clock
    // are included. A user without results gets an empty list.
    return _gamesProvider->GetGameResultsToSendPerUser(false, false)[_data->UserToken()];
}

std::shared_ptr<TournamentsSavedGameResultData> TournamentsBackendController::GetLastLocalGameResult() const {
    const SavedGameResults games = GetLocalGameResults();
    // SavePassedLevel appends new ids, so the last entry is the one added most recently.
    return games.empty() ? nullptr : games.back();
}

}  // namespace vellicor::tournaments
