#pragma once

#include <functional>

#include "engine/Event.h"
#include "engine/Routine.h"
#include "liveops/events/kit/EventRecordFile.h"
#include "liveops/events/postcardleaderboards/LeaderboardData.h"

namespace vellicor::postcardleaderboards {

class PostcardsLeaderboardsEvent;

// Why a request is sent. The server never hears of it.
enum class RequestReason { click, update_result, send_saved, send_synced, empty };

// It is told false after each failed attempt, and a later attempt may still succeed. True means that the server has
// answered, also if nothing has changed. Wrap it in WhileAlive, since an answer can be minutes away.
using RequestCallback = std::function<void(bool isAnswered)>;

// The leaderboards of one event: what the server has last said about each stage, and when to ask it again.
class PostcardsLeaderboardsEventBackendController : public Object {
public:
    explicit PostcardsLeaderboardsEventBackendController(PostcardsLeaderboardsEvent& event);

    Event<> TournamentUpdated;  // the server has sent a leaderboard, or has confirmed the stored one

    // The player's result is under way. A failure leaves this true.
    bool WaitingForUpdate() const { return _waitingForUpdate; }

    // ---- What is known ----
    std::shared_ptr<StoredLeaderboard> FindLeaderboard(uint32_t stage) const;  // may return null
    // Adds a placeholder if the server has sent none. The board of the result always has a row for the player.
    StoredLeaderboard& GetLeaderboardByStage(uint32_t stage);
    LeaderboardData GetLeaderboardData(uint32_t stage);  // the same, for a screen
    // The same, but in maintenance with the score that the server has not heard of.
    LeaderboardData GetBoardToShow(uint32_t stage);
    std::vector<TrophyInfo> GetAvailableTrophies();  // of the current stage; empty for a placeholder
    // Returns where the player would stand on the last known board after completing the stage.
    PlaceAndMedal GetPlaceAndMedalOnMaintenance(uint32_t stage);

    // ---- What the player has seen. These save. ----
    void UpdateSeenRank(uint32_t stage, int seenRank, uint32_t seenScore);
    void SetLeaderboardVisited(uint32_t stage);

    // ---- Asking ----
    void RequestTournamentInfo(uint32_t stage, RequestReason reason, RequestCallback callback = {});
    void DoCurrentStageRequest();  // unless its place is final
    void RequestTournamentInfoOnEventLaunch();

    // ---- For the client ----
    StageRequest GetRequest(uint32_t stage) const;
    void SetResponseData(uint32_t stage, const StageResponse& response, const std::string& state,
                         uint32_t levelsReported);
    void NotifyTournamentUpdated();

private:
    void OnLevelCompleted(uint32_t stage, bool isCompleteStage, bool isDebug);
    void DoCacheCompletedStageScore(uint32_t stage);
    void SendForgottenResults();
    void ReportNews(uint32_t stage, const StageResponse& response);
    StoredLeaderboard& AddLeaderboard(uint32_t stage);

    PostcardsLeaderboardsEvent& _event;
    const events::EventRecordFile<PostcardsLeaderboardsBackendEventData> _file;
    bool _waitingForUpdate = false;
    RoutineHandle _firstRequest;
};

}  // namespace vellicor::postcardleaderboards
