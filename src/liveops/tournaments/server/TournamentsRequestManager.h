#pragma once

#include "liveops/common/RetryBands.h"
#include "liveops/tournaments/server/BackendControllerBase.h"
#include "liveops/tournaments/server/SavedExtraScoresProvider.h"

namespace vellicor::tournaments {

class SavedGamesProvider;
class TournamentsManagerData;

// Makes the exchanges of the user who is logged in, one at a time, and decides when a failed one is worth repeating.
class TournamentsRequestManager : public TournamentsSubControllerBase {
public:
    TournamentsRequestManager(TournamentsController& controller, std::string token, BackendControllerBase& backend,
                              TournamentsManagerData& data, SavedGamesProvider& games);

    Event<const TournamentsResponseData&> OnResponseSuccess;  // with the accepted answer, which is not merged yet
    Event<int64_t> OnResponseFail;                            // with the status; 0 or less if there is none
    Event<> OnResponseRetry;                                  // the clock's next-update delay says when

    bool HasActiveRequest() const { return _active != nullptr; }
    void SendRequestToServer(RequestReason reason);  // does nothing while a request is on its way
    void Abort();                                    // what the request carried waits for the next one

private:
    struct Exchange {
        RequestReason Reason;
        TournamentsRequestData Request;
        SavedGameResults Games;
        SavedExtraScoresProvider::ExtraScores ExtraScores;
        int64_t RequestId = 0;
    };

    void OnTimeAnswer(const net::WebRequestResponse& response);
    void SendExchange();
    TournamentsRequestData CreateRequestWithGeneralData() const;
    HeadersInfo CreateHeadersInfo(RequestReason reason) const;
    std::shared_ptr<Exchange> EndExchange(bool success, int64_t statusCode);

    void OnAnswer(const net::WebRequestResponse& response);
    void UpdateLastRequestData(const TournamentsRequestData& request, const HttpHeaders& headers);
    void RegisterFail(const net::WebRequestResponse& response);
    void SetLastErrorData(int64_t code, std::string_view body);
    void DefaultRetry();

    const std::string _token;
    BackendControllerBase& _backend;
    TournamentsManagerData& _data;
    SavedGamesProvider& _games;
    std::shared_ptr<Exchange> _active;

    liveops::RetryBands _retries;
    int64_t _lastErrorCode = -1;
    std::string _lastErrorMessage;
    bool _wasAnswerRejected = false;
};

// Marks the games as pending, and puts them into the request.
void AddGamesToRequest(SavedGamesProvider& provider, const SavedGameResults& games, TournamentsRequestData& request);

}  // namespace vellicor::tournaments
