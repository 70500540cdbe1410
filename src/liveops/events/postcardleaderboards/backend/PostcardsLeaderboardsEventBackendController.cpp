/*
 * Stores the leaderboard of each stage on the device and decides when to ask the server for a
 * newer one. Launch and completed levels lead to requests, which go through the controller of the
 * event type. Its answers come back through SetResponseData, which saves the board and passes new
 * medals on to the progress record. Screens read the stored boards, with a placeholder where the
 * server has not answered yet. Boards and progress are in two separate files, each with its own
 * save.
 */
#include "liveops/events/postcardleaderboards/backend/PostcardsLeaderboardsEventBackendController.h"

#include "engine/Random.h"
#include "liveops/common/CallAfterSeconds.h"
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsController.h"

namespace vellicor::postcardleaderboards {

namespace {

constexpr size_t RowsOfPlaceholder = 20;
constexpr int FirstRequestWithinSeconds = 60;

events::RecordPlace LeaderboardsPlaceOf(const events::KitEvent& event) {
    events::RecordPlace place = events::RecordPlace::Progress(event.Info().Id, event.EventId());
    // The suffix keeps the boards from sharing a path with the event's progress record.
    place.Path += "_bd";
    return place;
}

PostcardsLeaderboardsResponseLeaderboardDataModel PlaceholderBoard(uint32_t score) {
    PostcardsLeaderboardsResponseLeaderboardDataModel board{.Place = 1, .Scores = {{"Me", score}}};
    // The player's row comes first and 19 empty rows fill the board up to 20.
    board.Scores.resize(RowsOfPlaceholder, {PlaceholderName, 0});
    return board;
}

}  // namespace

PostcardsLeaderboardsEventBackendController::PostcardsLeaderboardsEventBackendController(
    PostcardsLeaderboardsEvent& event)
    : _event(event), _file(event.Controller(), LeaderboardsPlaceOf(event)) {}

// ---- What is known ----

std::shared_ptr<StoredLeaderboard> PostcardsLeaderboardsEventBackendController::FindLeaderboard(uint32_t stage) const {
    const auto found = std::ranges::find(_file->Leaderboards, stage, &StoredLeaderboard::Stage);
    return found == _file->Leaderboards.end() ? nullptr : *found;
}

// Does not look for an existing record, so callers try FindLeaderboard first; otherwise a stage
// could get two. It does not save either.
StoredLeaderboard& PostcardsLeaderboardsEventBackendController::AddLeaderboard(uint32_t stage) {
    return *_file->Leaderboards.emplace_back(
        std::make_shared<StoredLeaderboard>(StoredLeaderboard{.Stage = static_cast<uint8_t>(stage)}));
}

StoredLeaderboard& PostcardsLeaderboardsEventBackendController::GetLeaderboardByStage(uint32_t stage) {
    const auto found = FindLeaderboard(stage);
    StoredLeaderboard& stored = found ? *found : AddLeaderboard(stage);
    auto& board = stored.LeaderboardResponse.Leaderboard;
    // Fills in just the board when it lacks the player, and leaves the medals and state of the
    // record alone. The placeholder is put into the stored record itself, so it is written out
    // with the next save.
    if (!board.HasPlayer()) board = PlaceholderBoard(_event.Progress().GetStageScore(stage));
    return stored;
}

LeaderboardData PostcardsLeaderboardsEventBackendController::GetLeaderboardData(uint32_t stage) {
    return LeaderboardData::Of(GetLeaderboardByStage(stage), _event.Progress().LevelsByStages(stage));
}

LeaderboardData PostcardsLeaderboardsEventBackendController::GetBoardToShow(uint32_t stage) {
    const bool isMaintenance = _event.Type().MaintenanceController().IsOnMaintenance();
    // In maintenance the server cannot count new levels, so the player's score is raised to the
    // local one: with 7 on the board and 9 levels done, 9 is shown. Otherwise the minimum is 0 and
    // the board's score stands.
    return GetLeaderboardData(stage).WithPlayerScoreOfAtLeast(isMaintenance ? _event.Progress().GetStageScore(stage)
                                                                            : 0);
}

std::vector<TrophyInfo> PostcardsLeaderboardsEventBackendController::GetAvailableTrophies() {
    return GetLeaderboardByStage(_event.Progress().CurrentStageIndex()).LeaderboardResponse.Medals;
}

PlaceAndMedal PostcardsLeaderboardsEventBackendController::GetPlaceAndMedalOnMaintenance(uint32_t stage) {
    // The player is placed with the full length of the stage as score, since an award is claimed
    // for a finished stage.
    const LeaderboardData board = GetLeaderboardData(stage).WithPlayerScore(_event.Progress().LevelsByStages(stage));
    // PlayerRank counts from 0 and a place from 1, so rank 2 becomes place 3, while the medal is
    // looked up by the rank.
    return {static_cast<uint32_t>(board.PlayerRank + 1), board.MedalAt(board.PlayerRank)};
}

void PostcardsLeaderboardsEventBackendController::UpdateSeenRank(uint32_t stage, int seenRank, uint32_t seenScore) {
    const auto stored = FindLeaderboard(stage);
    // With no record there is nothing that the player could have seen, so none is created.
    // SetLeaderboardVisited, in contrast, creates one if needed.
    if (!stored) return;
    stored->SeenPlayerRank = seenRank;
    stored->SeenPlayerScore = seenScore;
    _file.Save();
}

void PostcardsLeaderboardsEventBackendController::SetLeaderboardVisited(uint32_t stage) {
    GetLeaderboardByStage(stage).VisitedTournamentScreen = true;
    _file.Save();
}

// ---- Asking ----

StageRequest PostcardsLeaderboardsEventBackendController::GetRequest(uint32_t stage) const {
    // Takes a snapshot: score and completion are those of this moment. The state from the last
    // reply goes back to the server, or an empty one if there has been none.
    const auto stored = FindLeaderboard(stage);
    return {.EventFinishTimeStamp = _event.FinishDate(),
            .JexoState = stored ? stored->JexoState : "",
            .EventId = _event.EventId(),
            .Stage = stage,
            .Data = {.TimeZone = TimeZoneHours(),
                     .Segment = static_cast<int32_t>(_event.Segment()),
                     .IsCompleted = _event.Progress().IsStageCompleted(stage),
                     .Levels = _event.Progress().GetStageScore(stage),
                     .Time = _event.Type().CommonData().ServerTimestamp}};
}

void PostcardsLeaderboardsEventBackendController::RequestTournamentInfo(uint32_t stage, RequestReason reason,
                                                                        RequestCallback callback) {
    _event.Type().BackendController().RequestTournamentInfo(_event.EventId(), stage, reason, std::move(callback));
}

void PostcardsLeaderboardsEventBackendController::DoCurrentStageRequest() {
    if (!_event.IsCanShowFullUi()) return;
    const uint32_t stage = _event.Progress().CurrentStageIndex();
    // A stage that already has its final result is not asked for again.
    if (const auto stored = FindLeaderboard(stage); stored && stored->IsReportedFinished) return;
    // This request replaces the delayed one from launch, which would otherwise repeat it, for
    // example after a level completed within the first minute.
    _firstRequest.Stop();
    // Raised before the request, so an answer that comes during the call can still lower it.
    _waitingForUpdate = true;
    RequestTournamentInfo(stage, RequestReason::send_saved);
}

// All players launch a new event at the same moment, so their first requests are spread over a minute.
void PostcardsLeaderboardsEventBackendController::RequestTournamentInfoOnEventLaunch() {
    _event.Progress().OnLevelCompleted.Add(this, &PostcardsLeaderboardsEventBackendController::OnLevelCompleted);
    // Runs before the check for activity, so results of an event that is no longer active are
    // still sent.
    SendForgottenResults();
    if (!_event.IsActive()) return;
    // Sets the flag and tests its old value in one step. If it was already set, this is a later
    // launch and the request goes out at once.
    if (std::exchange(_event.Data().ProgressData.FirstTimeRequestData, true)) return DoCurrentStageRequest();
    // Saved before the wait, so if the game is closed during the delay, the next launch asks
    // without delay.
    _event.SaveProgress();
    // The callback is tied to this object's life, so it does nothing if the event is gone when the
    // time is up.
    _firstRequest = liveops::CallAfterSeconds(App().GetRandom().Range(0, FirstRequestWithinSeconds),
                                              WhileAlive(this, [this] { DoCurrentStageRequest(); }));
}

// A stage can be complete without a stored result: the game was killed in between, or a new balance has shortened it.
void PostcardsLeaderboardsEventBackendController::SendForgottenResults() {
    const auto& progress = _event.Progress();
    // Stages are completed in order, so the loop can stop at the first one that is not.
    for (uint32_t stage = 0; stage < progress.StageCount() && progress.IsStageCompleted(stage); ++stage) {
        const auto stored = FindLeaderboard(stage);
        // A result counts as delivered if the stage has its final result or the last reported
        // score equals its present length. If 12 levels were reported and a new balance has 10,
        // the two differ and the result is sent again.
        const bool isAnswered =
            stored && (stored->IsReportedFinished || stored->LastReportedScore == progress.LevelsByStages(stage));
        // A result that is already waiting in the type's controller is not added twice.
        if (isAnswered || _event.Type().BackendController().IsRequestSaved(_event.EventId(), stage)) continue;
        DoCacheCompletedStageScore(stage);
        RequestTournamentInfo(stage, RequestReason::send_saved);
    }
}

void PostcardsLeaderboardsEventBackendController::OnLevelCompleted(uint32_t stage, bool isCompleteStage, bool isDebug) {
    if (isDebug) return;
    // The final result is handed over before any request is made, so it is already held there when
    // the sending starts.
    if (isCompleteStage) DoCacheCompletedStageScore(stage);
    _waitingForUpdate = true;
    RequestTournamentInfo(stage, RequestReason::update_result);
    // When a stage is finished, the stage that is then current gets a request of its own, unless
    // the whole event is complete and none is left.
    if (isCompleteStage && !_event.IsComplete()) DoCurrentStageRequest();
}

void PostcardsLeaderboardsEventBackendController::DoCacheCompletedStageScore(uint32_t stage) {
    const auto stored = FindLeaderboard(stage);
    if (!stored || !stored->IsReportedFinished) _event.Type().BackendController().AddRequest(GetRequest(stage));
}

// ---- Answers ----

void PostcardsLeaderboardsEventBackendController::SetResponseData(uint32_t stage, const StageResponse& response,
                                                                  const std::string& state, uint32_t levelsReported) {
    const auto found = FindLeaderboard(stage);
    StoredLeaderboard& stored = found ? *found : AddLeaderboard(stage);
    // The player's first climb starts at the bottom.
    if (!found) stored.SeenPlayerRank = static_cast<int32_t>(response.Leaderboard.Scores.size()) - 1;
    stored.LeaderboardResponse = response;
    // This is the score that the request carried, not the present one, as the player may have
    // completed more levels since. SendForgottenResults relies on it.
    stored.LastReportedScore = levelsReported;
    stored.IsReportedFinished = response.Leaderboard.Medal != MedalSubType::None;
    // A reply without a state keeps the previous one, so the next request still has something to
    // send back.
    if (!state.empty()) stored.JexoState = state;
    // The board is stored before the news is reported, since reporting works on the other record
    // and saves that separately.
    _file.Save();
    ReportNews(stage, response);
}

void PostcardsLeaderboardsEventBackendController::ReportNews(uint32_t stage, const StageResponse& response) {
    const auto& board = response.Leaderboard;
    std::vector<uint32_t>& calibrated = _event.Data().ProgressData.Analytics.CalibrationFinishedStage;
    // The list of stages is part of the saved progress, so the first board of a stage is reported
    // once and not again after a restart.
    const bool isFirstBoard = std::ranges::count(calibrated, stage) == 0;
    if (isFirstBoard) {
        calibrated.push_back(stage);
        _event.Analytics().SendCalibrationFinish(board.Id, stage);
    }
    // NoteMedal runs only for a real medal and returns false for a result that is already
    // recorded, so repeated replies do not report the same medal again.
    const bool isNewMedal =
        IsMedal(board.Medal) && _event.Progress().NoteMedal(response.AwardId, {board.Place, board.Medal});
    if (isNewMedal) _event.Analytics().RewardsClaimWithCustomMessage(response.AwardId, board.Medal, board.Place);
    // One save covers both the new stage in the list and the noted medal, and a reply without news
    // writes nothing here.
    if (isFirstBoard || isNewMedal) _event.SaveProgress();
}

void PostcardsLeaderboardsEventBackendController::NotifyTournamentUpdated() {
    // Lowered before the signal, so listeners see the wait as over, and a request that one of them
    // starts can raise it again.
    _waitingForUpdate = false;
    TournamentUpdated();
}

}  // namespace vellicor::postcardleaderboards
