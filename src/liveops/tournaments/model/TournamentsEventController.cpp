/*
 * Runs the current tournament from the server's first answer to its removal. An answer with a new
 * tournament waits for its content, then creates the event; later answers update it or finish it,
 * and a timer wakes the controller after the start and the end. OnStateChange stands before these
 * steps and delays them until the bundle is loaded. Calls made on the way can clear or replace the
 * current tournament, so methods hold their own pointer and compare it with the member before they
 * go on.
 */
#include "liveops/tournaments/model/TournamentsEventController.h"

#include "liveops/common/CallAfterSeconds.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/content/TournamentsResourceLoader.h"
#include "liveops/tournaments/model/TournamentsAwardsController.h"
#include "liveops/tournaments/model/TournamentsHelper.h"
#include "liveops/tournaments/popups/TournamentsPopUps.h"
#include "liveops/tournaments/server/TimeStampController.h"
#include "liveops/tournaments/server/TournamentsBackendController.h"
#include "liveops/tournaments/ui/TournamentsBannersProvider.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"

namespace vellicor::tournaments {

namespace {

void OpenGradualGate(TournamentEventData& data, bool skipsAnimations) {
    data.Progress().SetFlag(TournamentFlags::GradualConditionsPassed);
    // With nothing to animate, both animations are marked as shown, so that the opened gate
    // doesn't leave them due.
    if (skipsAnimations) {
        data.Progress().SetFlag(TournamentFlags::GradualAnimationShown);
        data.Progress().SetFlag(TournamentFlags::GradualBannerAnimationShown);
    }
    data.OnProgressChanged();
}

}  // namespace

TournamentsEventController::TournamentsEventController(TournamentsController& controller)
    : TournamentsSubControllerBase(controller),
      ResourcesLoader(std::make_shared<TournamentsResourceLoader>(controller)),
      GradualLaunchController(std::make_shared<TournamentsGradualLaunchController>(Data.GradualController)) {}

// The server's answers are not subscribed to here: that happens at login and is undone at logout.
void TournamentsEventController::Initialize(Action tournamentUpdateCallback, Action userChangeCallback) {
    _tournamentUpdatedCallback = std::move(tournamentUpdateCallback);
    _userChangedCallback = std::move(userChangeCallback);
    Controller.BackendController->OnUserLogIn.Add(this, &TournamentsEventController::OnUserLogIn);
    Controller.BackendController->OnUserLogOut.Add(this, &TournamentsEventController::OnUserLogOut);
    Controller.BackendController->OnResultReplaced.Add(this, &TournamentsEventController::OnResultReplaced);
    // These two concern the current tournament, and there is one only while a user is logged in.
    Controller.TimeStampController->OnTimestamp.Add(this, &TournamentsEventController::OnTimestamp);
    Controller.LevelCompleted.Add(this, &TournamentsEventController::OnLevelCompleted);
}

// ---- The user ----

void TournamentsEventController::OnUserLogIn(const std::string& token) {
    _currentUser = token;
    SubscribeBackend(true);
}

// The tournament goes first, so the callbacks below already find none. Dropping the stored answer
// makes a download that ends after the logout clean up, and not create an event.
void TournamentsEventController::OnUserLogOut() {
    ClearCurrentTournament();
    _currentUser.clear();
    _lastResponse.reset();
    SubscribeBackend(false);
    Call(_userChangedCallback);
    ResourcesLoader->ClearAllData();
}

void TournamentsEventController::SubscribeBackend(bool isSubscribe) {
    auto& responses = Controller.BackendController->OnResponseUpdated;
    // Removing first keeps a second login from handling every answer twice.
    responses.RemoveAll(this);
    if (isSubscribe) responses.Add(this, &TournamentsEventController::OnResponseUpdated);
}

void TournamentsEventController::OnTimestamp() {
    // The copy keeps the event alive if its own update notice leads to its removal.
    if (const auto current = _current) current->TryCalculateState();
}

void TournamentsEventController::OnLevelCompleted(int score) {
    if (_current) _current->AddPendingScore(score);
}

// ---- Answers ----

void TournamentsEventController::OnResponseUpdated(const TournamentsResponseData& response) {
    if (_current && _current->SkipTournamentUpdate) return;
    // The finish comes before the record. An answer with the current tournament's result stops
    // here, even if it also carries a next tournament.
    if (TryFinishOrForceKill(response)) return;

    const auto record = response.GetActualTournamentResponse();
    if (!record || !record->Info()) {
        ClearCurrentTournament();
        // Only an answer that didn't come from the server leads to a request. Asking again after
        // an empty server answer could go round without end.
        if (!response.IsUpdatedFromServer) Controller.BackendController->TrySendRequestToServer(RequestReason::session);
    } else if (_current) {
        TryUpdateCurrentTournament(response);
    } else {
        // A newer answer that arrives during the download replaces this one, so the event is
        // created from the latest.
        _lastResponse = response;
        ResourcesLoader->DownloadTournamentResources(
            response, WhileAlive(this, &TournamentsEventController::OnContentDownloaded));
    }
}

void TournamentsEventController::OnContentDownloaded(const std::string& resourceId) {
    const auto response = std::exchange(_lastResponse, std::nullopt);
    if (_currentUser.empty() || !response) return ResourcesLoader->CleanUpAfterDownload(resourceId);
    _current = std::make_shared<TournamentEvent>(*response, Controller);
    _current->OnTournamentUpdated.Add(this, &TournamentsEventController::OnTournamentEventUpdated);
    // The answer that creates the event may already hold its result, or a force kill, and then
    // there is nothing to update.
    if (!TryFinishOrForceKill(*response)) TryUpdateCurrentTournament(*response);
}

void TournamentsEventController::TryUpdateCurrentTournament(const TournamentsResponseData& response) {
    const auto record = response.GetActualTournamentResponse();
    // The record was checked in OnResponseUpdated before either path leads here. An answer about
    // another tournament is left alone while this one is current.
    if (record->Uuid != _current->Id) return;
    // The update runs even if the content failed to load, so the scores and dates stay current.
    OnStateChange(true, [this, response, record](bool) {
        const auto current = _current;
        current->UpdateWithResponse(*record, response.IsUpdatedFromServer);
        // The update can end this tournament; the steps below would then arm a timer and load
        // pictures for the wrong one, or for none.
        if (current != _current) return;
        TryScheduleStateChange();
        Controller.AwardsController->TryLoadTrophyAssets(*record);
        Controller.BackendController->OnTournamentAssetsLoaded(response);
    });
}

// Loads the content of a tournament that has begun. The continuation is dropped if the tournament ends meanwhile.
void TournamentsEventController::OnStateChange(bool checkStartTime, Continuation then) {
    // Before the start nothing is loaded and the continuation runs at once. A finish passes false
    // to skip this test.
    if (checkStartTime && Controller.TimeStampController->ServerTimeStamp() < _current->StartDate) return then(true);
    CheckGradualConditionsFlags();
    if (ResourcesLoader->BundleDataController->CurrentBundleData()) return then(true);

    // Until the bundle arrives, TryCalculateState leaves the state as it is, so a clock tick can't
    // activate a tournament whose content isn't there.
    _current->LockState(true);
    const auto onLoaded = [this, waiting = Ref<TournamentEvent>(_current), then = std::move(then)](bool isLoaded) {
        if (!_current || waiting != _current.get()) return;
        _current->LockState(false);
        // The first check ran without the bundle; its gradual settings and popup can be judged
        // only now.
        if (isLoaded) CheckGradualConditionsFlags();
        then(isLoaded);
    };
    ResourcesLoader->LoadBundleData(_current->Name, WhileAlive(this, onLoaded));
}

// Only the next of the two dates is awaited. The answer after the start arms the timer for the end.
void TournamentsEventController::TryScheduleStateChange() {
    _stateChange.Stop();
    const int64_t now = Controller.TimeStampController->ServerTimeStamp();
    if (now >= _current->FinishDate) return;
    // With a start of 1000 and a finish of 2000, a call at 900 waits 101 seconds and one at 1500
    // waits 501. The extra second takes the timer past the date: at exactly 1000 the start would
    // still be chosen as the target.
    const int64_t target = now <= _current->StartDate ? _current->StartDate : _current->FinishDate;
    _stateChange =
        liveops::CallAfterSeconds(target - now + 1, WhileAlive(this, &TournamentsEventController::OnStartOrEndPassed));
}

void TournamentsEventController::OnStartOrEndPassed() {
    // This needs a current tournament, which is why ClearCurrentTournament stops the timer.
    OnStateChange(true, [this](bool) { OnTimestamp(); });
}

void TournamentsEventController::OnTournamentEventUpdated() {
    // ClearCurrentTournament calls this too, so listeners must cope with there being no
    // tournament.
    Call(_tournamentUpdatedCallback);
    Controller.PopUps->TryRequestPopups(CurrentTournament());
}

// ---- The gradual launch ----

void TournamentsEventController::CheckGradualConditionsFlags() {
    if (_current->IsFinished) return;
    TournamentsGradualLaunchController& gate = *GradualLaunchController;
    const TournamentsBundleDataController& bundle = *ResourcesLoader->BundleDataController;
    gate.Start(_current->IdHash);
    const bool canShow = Controller.UiController->CanShowUi();
    if (canShow && !bundle.HasGradualSettings()) gate.UnlockWithoutGradualSettings();
    // An opened gate is saved in the progress and isn't locked again by later checks.
    if (_current->Data.Progress().HasFlag(TournamentFlags::GradualConditionsPassed)) return;

    // The gate can hold the player back only if there are conditions and, where the screens can be
    // shown, a popup to explain them. Conditions without such a popup open the gate at once, with
    // the animations marked as shown.
    const bool canBeLocked = gate.IsConditionsExist() && (!canShow || bundle.HasGradualPopup());
    if (!canBeLocked) return OpenGradualGate(_current->Data, true);
    if (gate.IsReached()) return GradualLaunchConditionsReached();
    // This check runs on many answers, so an earlier subscription is removed to have the handler
    // called once.
    gate.OnReached.RemoveAll(this);
    gate.OnReached.Add(this, &TournamentsEventController::GradualLaunchConditionsReached);
}

void TournamentsEventController::GradualLaunchConditionsReached() {
    // The gate may report after its tournament has ended or been cleared.
    if (!_current || _current->IsFinished) return;
    // A player who never saw the lock needn't see it open.
    OpenGradualGate(_current->Data, _current->Data.Progress().GradualLaunchShownValues.size() == 0);
    _current->ResetSessionFlag();
}

// ---- The finish ----

bool TournamentsEventController::TryFinishOrForceKill(const TournamentsResponseData& response) {
    // A force kill needs neither a result nor a current tournament, and it skips the popup and the
    // content.
    if (response.IsForceKill()) {
        FinishEventAndClearFinishData();
        return true;
    }
    const auto result = response.TournamentResult();
    // A result of some other tournament doesn't count as handled, so the caller goes on with the
    // rest of the answer.
    if (!result || !_current || _current->Id != result->Uuid) return false;
    _stateChange.Stop();
    // True is returned even while the content is still loading; the finish itself then follows in
    // the continuation.
    OnStateChange(false, [this, result](bool isLoaded) { UpdateFinishedTournament(*result, isLoaded); });
    return true;
}

void TournamentsEventController::UpdateFinishedTournament(const TournamentsResponseTournamentData& result,
                                                          bool isContentLoaded) {
    const auto current = _current;
    // The finish popup is already up, and a repeated result must not start the finish again.
    if (current->SkipTournamentUpdate) return;
    current->UpdateWithResponse_Finished(result);
    if (current != _current) return;
    if (current->Silent) return FinishEventAndClearFinishData();

    // A player with no trophy and no points who never opened the leaderboards gets no popup unless
    // it is forced. News alone isn't enough either: the content must be loaded and the calibration
    // over. On the popup's path the rewards are applied in OnEventEndedPopUpShown.
    const bool hasNews = current->HasAchievements() || current->HasPoints || current->Data.VisitedLeaderboards() ||
                         current->ForceShowFinishPopUp;
    if (hasNews && isContentLoaded && current->IsCalibrated())
        return Controller.PopUps->ProceedEventFinish(current->ForceShowFinishPopUp);
    ApplyRewards();  // a trophy is the player's even if no popup can show it
    FinishEventAndClearFinishData();
}

void TournamentsEventController::ApplyRewards() {
    if (_current->Data.AchievementsApplied()) return;
    const auto current = _current;
    Controller.AwardsController->ApplyAchievements(current->Achievements);
    Controller.AwardsController->ApplyAchievedAvatars(current->AchievedAvatars);
    // The mark comes last, so a kill halfway leads to the rewards being applied again, not lost.
    current->Data.SetAchievementsApplied();
}

// Its popup may still come in this run, but a kill would lose it.
void TournamentsEventController::OnResultReplaced(const TournamentsResponseTournamentData& result) {
    // The result may belong to a tournament that isn't current. Its rewards are then taken
    // straight from the record, and there is no progress to mark.
    const auto current = _current && _current->Id == result.Uuid ? _current : nullptr;
    if (current && current->Data.AchievementsApplied()) return;
    Controller.AwardsController->ApplyAchievements(TournamentsHelper::RetrieveAchievementsFromResponse(result));
    Controller.AwardsController->ApplyAchievedAvatars(TournamentsHelper::RetrieveAchievedAvatarsFromResponse(result));
    if (current) current->Data.SetAchievementsApplied();
}

void TournamentsEventController::ShowFinishToPlayer() {
    _current->ForceShowFinishPopUp = true;
    Controller.PopUps->ShowFinishPopUp();
}

void TournamentsEventController::OnEventEndedPopUpShown() {
    const auto current = _current;
    if (!current) return;
    // From here OnResponseUpdated drops the answers, until FinishEvent lifts the flag.
    current->SkipTournamentUpdate = true;
    // The rewards are applied and marked before the stored result is cleared. In the other order,
    // a kill in between would leave nothing to claim them from.
    ApplyRewards();
    Controller.BackendController->ClearTournamentFinishData(current->Id);
}

void TournamentsEventController::OnAwardPopUpClosed(const std::shared_ptr<TournamentEvent>& tournament) {
    // A popup can close after its tournament has been cleared or replaced, and must not end the
    // next one.
    if (!tournament || tournament != _current) return;
    Controller.BannersProvider->RequestBannerHide();
    // A result that stayed in the store would bring the tournament back, and finish it again.
    OnEventEndedPopUpShown();
    FinishEvent();
}

void TournamentsEventController::FinishEventAndClearFinishData() {
    // The result is cleared first, while the current tournament can still give its id.
    Controller.BackendController->ClearTournamentFinishData(_current ? _current->Id : "");
    FinishEvent();
}

void TournamentsEventController::FinishEvent() {
    // Read before the clearing below, which asks the banner to hide. While the banner is active
    // the content stays, and UnloadResources is left to a later call.
    const bool keepsContent = IsBannerActive;
    const auto ended = _current;
    // Lifted before the backend is told, since OnResponseUpdated would otherwise ignore the answer
    // that this may bring.
    if (ended) ended->SkipTournamentUpdate = false;
    Controller.BackendController->FinishCurrentTournament();
    // That answer may already have cleared or replaced the tournament, and a new one must not be
    // removed here.
    if (ended && ended == _current) ClearCurrentTournament();  // the loading screen has taken that answer
    if (!keepsContent) UnloadResources();
}

void TournamentsEventController::UnloadResources() {
    ResourcesLoader->ClearAllData();
    GradualLaunchController->Dispose();
    // The next tournament is prepared last, so that its content can't be swept away with the old.
    Controller.BackendController->PrepareNextTournament();
}

void TournamentsEventController::ClearCurrentTournament() {
    // The member is emptied before anything is told of it. Listeners then see no tournament, a
    // nested call has nothing to destroy twice, and a bundle load still under way drops its
    // continuation.
    const auto cleared = std::exchange(_current, nullptr);
    if (cleared) cleared->OnDestroyed();
    _stateChange.Stop();
    OnTournamentEventUpdated();
    Controller.BannersProvider->RequestBannerHide(cleared ? cleared->Id : "");
}

}  // namespace vellicor::tournaments
