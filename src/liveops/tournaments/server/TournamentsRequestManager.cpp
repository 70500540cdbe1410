#include "liveops/tournaments/server/TournamentsRequestManager.h"

#include "core/extensions/TextExtensions.h"
#include "engine/DateTime.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/server/SavedGamesProvider.h"
#include "liveops/tournaments/server/TimeStampController.h"
#include "liveops/tournaments/server/TournamentsManagerData.h"

namespace vellicor::tournaments {

namespace {

constexpr int MaxErrorMessageLength = 256;

// Keeps only what is safe in a header.
std::string CleanErrorMessage(std::string_view body) {
    std::string message;
    for (int count = 0; count < MaxErrorMessageLength && !body.empty(); ++count) {
        const char32_t c = TakeCharacter(body);
        const bool isLetter = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
        if (isLetter || (c >= '0' && c <= '9') || c == ' ') message += static_cast<char>(c);
    }
    return message;
}

}  // namespace

void AddGamesToRequest(SavedGamesProvider& provider, const SavedGameResults& games, TournamentsRequestData& request) {
    provider.AppToPending(games);
    for (const auto& game : games) request.Games.push_back(game->Result.GameInfo);
}

TournamentsRequestManager::TournamentsRequestManager(TournamentsController& controller, std::string token,
                                                     BackendControllerBase& backend, TournamentsManagerData& data,
                                                     SavedGamesProvider& games)
    : TournamentsSubControllerBase(controller),
      _token(std::move(token)),
      _backend(backend),
      _data(data),
      _games(games) {}

// ---- Sending ----

// The first exchange after a tournament's end settles its result, so it must carry all that was won before. What was won
// without a connection lacks the server's time, and can't be sent until that is known.
void TournamentsRequestManager::SendRequestToServer(RequestReason reason) {
    if (_active) return;
    const auto exchange = _active = std::make_shared<Exchange>(Exchange{.Reason = reason});
    if (!_games.HasGamesWithoutServerTime(_token) && !Controller.ExtraScoresProvider->HasScoresWithoutServerTime())
        return SendExchange();
    const int64_t question =
        _backend.RequestGet({.AuthToken = _token}, WhileAlive(this, &TournamentsRequestManager::OnTimeAnswer));
    if (question != 0) {
        exchange->RequestId = question;
    } else if (_active == exchange && exchange->RequestId == 0) {
        SendExchange();
    }
}

// Only a server that can't be reached holds the exchange up. One that answers without a time never has any.
void TournamentsRequestManager::OnTimeAnswer(const net::WebRequestResponse& response) {
    const bool hasTime = Controller.TimeStampController->HasServerTimeStamp();
    if (!hasTime && liveops::RetryBands::IsPassingFailure(response.Code)) return OnAnswer(response);
    SendExchange();
}

void TournamentsRequestManager::SendExchange() {
    const auto exchange = _active;
    exchange->Request = CreateRequestWithGeneralData();
    exchange->Games = _games.GetGameResultsToSendPerUser(true, true)[_token];
    exchange->ExtraScores = Controller.ExtraScoresProvider->GetScores();
    AddGamesToRequest(_games, exchange->Games, exchange->Request);
    Controller.ExtraScoresProvider->AddToPending(exchange->ExtraScores);
    for (const auto& score : exchange->ExtraScores) exchange->Request.ExtraScores.push_back(*score);

    // A request that is refused is answered inside this call.
    exchange->RequestId = _backend.Request(CreateHeadersInfo(exchange->Reason), exchange->Request,
                                           WhileAlive(this, &TournamentsRequestManager::OnAnswer));
    if (exchange->RequestId == 0 && _active == exchange) EndExchange(false, 0);
}

TournamentsRequestData TournamentsRequestManager::CreateRequestWithGeneralData() const {
    const DateTime now = DateTime::UtcNow();
    const int timeZone = std::clamp((now.ToLocalTime() - now).Hours(), -12, 12);
    const int scoreGroup = Data.AppStateSender->ScoreGroup();
    const LastRequestData& known = _data.LastRequestData();
    return {.TimeZone = timeZone == known.TimeZone ? Protocol::DefaultIntValue : timeZone,
            .ScoreGroup = scoreGroup < 1 || scoreGroup == known.ScoreGroup ? Protocol::DefaultIntValue : scoreGroup};
}

// An answer is also rejected if a kill has left the echoed state and the stored tournament apart. Naming the stored
// tournament brings the two together again.
HeadersInfo TournamentsRequestManager::CreateHeadersInfo(RequestReason reason) const {
    const bool namesTournament =
        reason == RequestReason::click || reason == RequestReason::upgrade || _wasAnswerRejected;
    const std::string tournamentId = namesTournament ? _data.SingleResponse().GetLastTournamentUuid() : "";
    if (reason == RequestReason::upgrade && tournamentId.empty()) reason = RequestReason::session;
    return {_token, _data.LastRequestData().ServerState, reason, tournamentId, _lastErrorCode, _lastErrorMessage};
}

void TournamentsRequestManager::Abort() {
    if (_active) _backend.Abort(EndExchange(false, 0)->RequestId);
}

std::shared_ptr<TournamentsRequestManager::Exchange> TournamentsRequestManager::EndExchange(bool success,
                                                                                            int64_t statusCode) {
    const auto exchange = std::exchange(_active, nullptr);
    _games.RemoveFromPending(success, exchange->Games, statusCode);
    Controller.ExtraScoresProvider->RemoveFromPending(success, exchange->ExtraScores);
    return exchange;
}

// ---- Answers ----

// Only an accepted answer proves that the server has the results. To send them again does no harm.
void TournamentsRequestManager::OnAnswer(const net::WebRequestResponse& response) {
    const auto answer = response.Success ? _data.BuildResponseData(response.Bytes) : nullptr;
    const auto exchange = EndExchange(answer != nullptr, response.Code);
    if (!response.Success) {
        OnResponseFail(response.Code);
        if (exchange->Reason != RequestReason::empty) _retries.Reset();  // only timed repeats count towards the limit
        return RegisterFail(response);
    }
    _retries.Reset();
    _lastErrorCode = -1;
    _wasAnswerRejected = !answer;
    if (!answer) {
        OnResponseFail(0);
        return OnResponseRetry();
    }
    UpdateLastRequestData(exchange->Request, response.Headers);
    OnResponseSuccess(*answer);
}

void TournamentsRequestManager::UpdateLastRequestData(const TournamentsRequestData& request,
                                                      const HttpHeaders& headers) {
    LastRequestData& known = _data.LastRequestData();
    if (request.TimeZone != Protocol::DefaultIntValue) known.TimeZone = request.TimeZone;
    if (request.ScoreGroup != Protocol::DefaultIntValue) known.ScoreGroup = request.ScoreGroup;
    known.ServerState = headers.Get(Protocol::StateHeader);
    _data.SaveLastRequestData();
}

void TournamentsRequestManager::RegisterFail(const net::WebRequestResponse& response) {
    if (response.Code < 0) return OnResponseRetry();  // the request never left the device
    SetLastErrorData(response.Code, TextOf(response.Bytes));
    if (liveops::RetryBands::IsPassingFailure(response.Code)) return DefaultRetry();

    if (!BackendControllerBase::RetrieveTimeHeader(response.Headers, Protocol::NextUpdateTimeHeader)) {
        _retries.SkipToLastBand();
        DefaultRetry();
    } else if (response.Code >= 400 && response.Code <= 599) {
        _retries.Reset();
        OnResponseRetry();  // at the time that the server has named
    }
}

void TournamentsRequestManager::SetLastErrorData(int64_t code, std::string_view body) {
    _lastErrorCode = code;
    if (!body.empty()) _lastErrorMessage = CleanErrorMessage(body);
}

void TournamentsRequestManager::DefaultRetry() {
    const auto delay = _retries.NextDelaySeconds();
    if (!delay) return;
    TimeStampController& clock = *Controller.TimeStampController;
    clock.UpdateNextUpdateTimeStamp(clock.ServerTimeStamp() + *delay);
    OnResponseRetry();
}

}  // namespace vellicor::tournaments
