#pragma once

#include <map>

#include "core/time/JexoId.h"
#include "engine/Event.h"
#include "liveops/tournaments/model/PlayerEntryData.h"
#include "liveops/tournaments/model/TournamentEventData.h"
#include "liveops/tournaments/model/TournamentsAvatarInfo.h"
#include "ui/banners/JexoBannerId.h"
#include "ui/cards/JexoWidgetId.h"

namespace vellicor::tournaments {

enum class TournamentState { Pending, Active, Finished };

// One tournament as the client sees it. The event controller creates it from the server's record and updates it from
// every later one; screens only read its fields. All times are Unix seconds on the server's clock.
class TournamentEvent : public Object {
public:
    TournamentEvent(const TournamentsResponseData& response, TournamentsController& controller);

    const std::string Id;
    const uint32_t IdHash;
    const core::JexoId JexoId;
    const ui::cards::JexoWidgetId WidgetId;
    const ui::banners::JexoBannerId JexoBannerId;

    std::string Name;
    int64_t StartDate = 0, FinishDate = 0;
    bool Silent = false;  // it runs without any screen
    int ScoreGroup = 0, TimeZone = 0;

    TournamentState State = TournamentState::Pending;  // by the clock
    bool IsFinished = false;                           // the server's result has arrived
    bool WaitingForUpdate = false;                     // the server has not confirmed what is shown

    // How the finish is shown. Only the event controller sets these.
    bool ForceShowFinishPopUp = false;  // even if there is nothing to report
    bool SkipTournamentUpdate = false;  // answers are ignored while the finish popup shows

    int CalibrationGamesLeft = 0;  // as the server counts them
    bool HasPoints = false;
    std::vector<LeaderboardData> Leaderboards;  // the total score comes first; index 0 is the main one

    std::map<LeaderboardType, std::vector<TrophyInfo>> AvailableTrophies;  // the best trophy comes first
    std::map<LeaderboardType, std::vector<TournamentsAvatarInfo>> AvailableAvatars;
    std::vector<AchievementInfo> Achievements;  // these two are empty until the result arrives
    std::vector<TournamentsAchievementAvatarInfo> AchievedAvatars;

    TournamentEventData Data;
    Event<> OnTournamentUpdated;

    // ---- Queries ----

    bool IsCalibrated() const { return CalibrationGamesLeft == 0; }
    bool HasLeaderboards() const { return !Leaderboards.empty(); }
    bool HasAchievements() const { return !Achievements.empty(); }
    bool HasAchievedAvatars() const { return !AchievedAvatars.empty(); }
    bool HasTotalScoreLeaderboard() const { return _hasTotalScoreLeaderboard; }
    bool HasMaxScoreLeaderboard() const { return _hasMaxScoreLeaderboard; }

    // These return -1 for an index that is no leaderboard's. A rank counts from 0.
    int GetPlayerRank(int index) const { return _playerData.GetRank(index); }
    int GetPlayerScore(int index) const { return _playerData.GetScore(index); }
    int GetRankDelta(int index) const { return _playerData.GetRankDelta(index); }

    // The player's places, from 1. A place is -1 during the calibration, and without that leaderboard.
    struct Places {
        int Sum = -1, Best = -1;
    };
    Places GetPlaces() const;

    int GetCalibratedScore() const;  // on the main leaderboard, with the extra scores that are still on their way
    uint32_t GetCalibrationScoreForOneLeaderboard() const;
    int GetLocalCalibrationGamesLeft() const;  // counts the games that the server has not confirmed, too

    // Whether the rank has changed since the player saw that leaderboard. Any other index asks for all of them.
    bool LeaderboardProgressDiffers(int pos) const;
    bool NeedShowBannerBadge() const { return LeaderboardProgressDiffers(-1); }

    // ---- What the screens report ----

    void ResetRanksDelta() { _playerData.ResetRanksDelta(); }
    void OnLeaderboardVisited(int index);
    // The banner is reported once a session, when it is both shown and in focus.
    void OnBannerShown();
    void OnBannerShown_Analytics();
    void OnFocusChanged(bool isFocus);
    void ResetSessionFlag();

    // ---- For the event controller ----

    void UpdateWithResponse(const TournamentsResponseTournamentData& record, bool isUpdatedFromServer);
    void UpdateWithResponse_Finished(const TournamentsResponseTournamentData& result);
    void AddPendingScore(int score);
    void UpdateState();
    void CalculateState();     // updates the state and raises OnTournamentUpdated
    void TryCalculateState();  // the same, unless the state is locked
    void LockState(bool isLocked) { _isStateLocked = isLocked; }
    void SetState(TournamentState state) { State = state; }
    void OnDestroyed();

private:
    int64_t Now() const;
    void TakeInfo(const TournamentsResponseTournamentData& record);
    void TakeCalibration(const TournamentsResponseTournamentData& record);
    SavedGameResults UnconfirmedGames() const;
    void TakeLeaderboards(const LeaderboardRows& rows, const SavedGameResults& unconfirmedGames);
    void ApplyLocalGamesToLeaderboards(const SavedGameResults& results);
    void UpdateRanks();

    void ReportOnce(bool TournamentsEventProgressData::*wasSent, const Action& report);
    void ReportNewTournament();
    void ReportCalibration();
    void FinishTournament();
    void TryReportBanner();
    void ReportBanner() const;

    Ref<TournamentsController> _controller;
    PlayerEntryData _playerData;
    int _calibratedScore = 0;
    bool _hasTotalScoreLeaderboard = false, _hasMaxScoreLeaderboard = false;
    bool _isStateLocked = false;
    bool _isShown = false, _isFocus = false, _isSendBannerFocusOnCurrentSession = false;
};

}  // namespace vellicor::tournaments
