#pragma once

#include "engine/Routine.h"
#include "liveops/tournaments/TournamentsSubControllerBase.h"
#include "liveops/tournaments/records/TournamentsFiles.h"
#include "liveops/tournaments/server/RequestReason.h"
#include "platform/app/IJexoAppController.h"

namespace vellicor::tournaments {

class BackendControllerBase;
class SavedGamesProvider;
class TournamentsManagerData;
class TournamentsRequestManager;

// Decides when the client talks to the server: after a level, when a screen asks, when a session starts, and at the
// time that the last answer named. It logs the user in and out, and announces every answer once it is stored.
class TournamentsBackendController : public TournamentsSubControllerBase {
public:
    TournamentsBackendController(TournamentsController& controller, std::shared_ptr<SavedGamesProvider> gamesProvider);
    void Initialize();  // may log in and announce the stored answer before it returns

    Event<const std::string&> OnUserLogIn;  // with the token
    Event<> OnUserLogOut;
    Event<const TournamentsResponseData&> OnResponseUpdated;  // with a copy of the stored answer
    // Only one result is stored, so the next one takes its place, even if the player hasn't seen it.
    Event<const TournamentsResponseTournamentData&> OnResultReplaced;
    Event<> OnTournamentSingleUpdatedFailed;

    // A request is dropped while another one is on its way, or while nobody is logged in.
    void TrySendRequestToServer(RequestReason reason);
    // The callback runs once, with the next answer or failure, whichever request brings it.
    void RequestTournamentInfo(RequestReason reason, std::function<void(bool success)> callback = {});

    // ---- For the event controller ----

    void OnTournamentAssetsLoaded(const TournamentsResponseData& response);
    // Leaves the result of any other tournament.
    void ClearTournamentFinishData(const std::string& uuid);
    void FinishCurrentTournament();  // announces an answer without a tournament
    void PrepareNextTournament();    // announces the stored answer again

    // ---- The user's games that the server has not confirmed, oldest first ----

    SavedGameResults GetLocalGameResults() const;
    std::shared_ptr<TournamentsSavedGameResultData> GetLastLocalGameResult() const;  // may be null
    int GetLocalPlayedGamesCount() const { return static_cast<int>(GetLocalGameResults().size()); }

private:
    void OnAuth();
    void UserSession(const std::string& token);
    void CreateAndSubscribeRequestManager(const std::string& token);
    void UserLogOut();
    void SendSavedGameResultsForPreviousUsers(const std::string& token);

    void OnSessionStateChanged(platform::JexoSessionState state);
    void OnAppStateChanged(platform::JexoAppState state);
    void OnTimeStampReceived();
    void OnLevelCompleted(int score);

    void OnTournamentResponse(const TournamentsResponseData& answer);
    void OnTournamentFail(int64_t statusCode);
    void OnTournamentRetry();
    void Announce(TournamentsResponseData response);
    void ScheduleNextSingleRequest(const TournamentsResponseData& response);
    void FinishTournamentMigration();

    std::shared_ptr<TournamentsManagerData> _data;
    std::shared_ptr<SavedGamesProvider> _gamesProvider;
    std::shared_ptr<BackendControllerBase> _backendController;
    std::shared_ptr<TournamentsRequestManager> _manager;  // null while nobody is logged in
    std::vector<std::function<void(bool)>> _waitingCallers;
    RoutineHandle _scheduledRequest;
    bool _hasTournamentIdToMigrate = false;
    bool _isUpgrading = false;
};

}  // namespace vellicor::tournaments
