#pragma once

#include "engine/Routine.h"
#include "liveops/tournaments/TournamentsSubControllerBase.h"
#include "liveops/tournaments/model/TournamentEvent.h"
#include "liveops/tournaments/model/TournamentsGradualLaunchController.h"

namespace vellicor::tournaments {

class TournamentsResourceLoader;

// Owns the current tournament. It turns each answer of the server into a new, an updated or a finished one, has its
// content loaded before it shows, and leads it through the finish popups to its end. An answer about another tournament
// never replaces the current one.
class TournamentsEventController : public TournamentsSubControllerBase {
public:
    explicit TournamentsEventController(TournamentsController& controller);
    void Initialize(Action tournamentUpdateCallback, Action userChangeCallback);

    const std::shared_ptr<TournamentsResourceLoader> ResourcesLoader;
    const std::shared_ptr<TournamentsGradualLaunchController> GradualLaunchController;
    bool IsBannerActive = false;

    std::shared_ptr<TournamentEvent> CurrentTournament() const { return _current; }  // may be null
    bool HasTournament() const { return _current && !_current->Silent; }
    bool HasActiveAndVisibleTournament() const { return HasTournament() && _current->State == TournamentState::Active; }

    // The loading screen listens to the server itself, and hands the answer over when it is ready for it.
    void SubscribeBackend(bool isSubscribe);
    void OnResponseUpdated(const TournamentsResponseData& response);

    // ---- The finish ----

    void ShowFinishToPlayer();      // who asks for it, and so sees it even if there is nothing to report
    void OnEventEndedPopUpShown();  // pays the rewards, once, and drops the stored result
    // These end the tournament, unless it has ended already.
    void OnAwardPopUpClosed(const std::shared_ptr<TournamentEvent>& tournament);
    void OnNextTimePopUpClosed(const std::shared_ptr<TournamentEvent>& tournament) { OnAwardPopUpClosed(tournament); }
    void FinishEventAndClearFinishData();  // ends it without a popup

private:
    using Continuation = std::function<void(bool isContentLoaded)>;

    void OnUserLogIn(const std::string& token);
    void OnUserLogOut();
    void OnTimestamp();
    void OnLevelCompleted(int score);
    void OnResultReplaced(const TournamentsResponseTournamentData& result);

    void OnContentDownloaded(const std::string& resourceId);
    void TryUpdateCurrentTournament(const TournamentsResponseData& response);
    void OnStateChange(bool checkStartTime, Continuation then);
    void TryScheduleStateChange();
    void OnStartOrEndPassed();

    void CheckGradualConditionsFlags();
    void GradualLaunchConditionsReached();

    bool TryFinishOrForceKill(const TournamentsResponseData& response);
    void UpdateFinishedTournament(const TournamentsResponseTournamentData& result, bool isContentLoaded);
    void ApplyRewards();
    void FinishEvent();
    void UnloadResources();
    void ClearCurrentTournament();
    void OnTournamentEventUpdated();

    std::string _currentUser;
    std::shared_ptr<TournamentEvent> _current;
    std::optional<TournamentsResponseData> _lastResponse;  // a copy of the answer that waits for its download
    RoutineHandle _stateChange;
    Action _tournamentUpdatedCallback, _userChangedCallback;
};

}  // namespace vellicor::tournaments
