/*
 * Keeps one tournament current from the server's records and the games played on the device. A
 * record is taken in a fixed order: its info, the calibration, then the leaderboards, which depend
 * on the flags and the start date from the info. Unconfirmed games are laid over the server's rows
 * before the player's ranks and score are derived from them. The state follows from the clock
 * unless the tournament was finished by a result, and listeners are then notified. Flags in the
 * stored progress keep one-time reports from being repeated.
 */
#include "liveops/tournaments/model/TournamentEvent.h"

#include "core/extensions/StableSort.h"
#include "liveops/tournaments/TournamentsAnalytics.h"
#include "liveops/tournaments/TournamentsConstants.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/model/TournamentsHelper.h"
#include "liveops/tournaments/model/TournamentsStatsEventsController.h"
#include "liveops/tournaments/server/SavedExtraScoresProvider.h"
#include "liveops/tournaments/server/TimeStampController.h"
#include "liveops/tournaments/server/TournamentsBackendController.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"

namespace vellicor::tournaments {

// Members are initialised in the order of their declaration, whatever the order here. Id, IdHash
// and JexoId must therefore be declared in this sequence, before the ids that are built from them.
TournamentEvent::TournamentEvent(const TournamentsResponseData& response, TournamentsController& controller)
    : Id(response.GetActualTournamentResponse()->Uuid),
      IdHash(TournamentsHelper::HashOf(Id)),
      JexoId(Constants::SystemId, Constants::SubsystemId, IdHash),
      WidgetId(ui::cards::JexoWidgetId::FromJexoId(JexoId)),
      JexoBannerId(ui::banners::JexoBannerId::FromJexoId(JexoId)),
      Data(*this, controller),
      _controller(&controller) {
    // The report below needs the name and the dates that are taken here.
    TakeInfo(*response.GetActualTournamentResponse());
    ReportNewTournament();
}

int64_t TournamentEvent::Now() const {
    return _controller->TimeStampController->ServerTimeStamp();
}

// ---- Queries ----

TournamentEvent::Places TournamentEvent::GetPlaces() const {
    Places places;
    for (int index = 0; IsCalibrated() && index < std::ssize(Leaderboards); ++index) {
        // Ranks count from 0 and places from 1, so rank 4 on the total board makes Sum 5. Without
        // calibration both places keep their defaults.
        int& place = Leaderboards[index].type == LeaderboardType::total_score ? places.Sum : places.Best;
        if (GetPlayerRank(index) >= 0) place = GetPlayerRank(index) + 1;
    }
    return places;
}

int TournamentEvent::GetCalibratedScore() const {
    if (!_hasTotalScoreLeaderboard || !_controller->CanCountExtraScores()) return _calibratedScore;
    // The sum is made in 64 bits and capped, because 2,147,483,000 + 1,000 would overflow an int.
    // Extra scores count only towards a total score.
    const int64_t sum = int64_t{_calibratedScore} + _controller->ExtraScoresProvider->GetSummaryScore();
    return static_cast<int>(std::min<int64_t>(sum, std::numeric_limits<int>::max()));
}

uint32_t TournamentEvent::GetCalibrationScoreForOneLeaderboard() const {
    // The total score takes precedence if the tournament has both leaderboards.
    if (_hasTotalScoreLeaderboard) return Data.Progress().CalibrationScoreTotal;
    return _hasMaxScoreLeaderboard ? Data.Progress().CalibrationScoreMax : 0;
}

int TournamentEvent::GetLocalCalibrationGamesLeft() const {
    // The server's number doesn't include the local games yet. With 3 games left and 5 played
    // locally the result is 0, not -2.
    return std::max(0, CalibrationGamesLeft - _controller->BackendController->GetLocalPlayedGamesCount());
}

bool TournamentEvent::LeaderboardProgressDiffers(int pos) const {
    const std::vector<int32_t>& seen = Data.Progress().SeenPlayerRanks;
    const int boards = _playerData.Count();
    if (!Data.VisitedLeaderboards() || seen.empty() || boards == 0) return false;
    // If the number of leaderboards has changed, the seen ranks can't be matched by index, so this
    // counts as a difference.
    if (std::ssize(seen) != boards) return true;

    // An index that is no leaderboard's asks about all of them. With seen ranks 3 and -1 and
    // present ranks 2 and 5, index -1 gives true, but index 1 gives false, since a negative seen
    // rank is skipped.
    const bool asksForAll = pos < 0 || pos >= boards;
    for (int index = 0; index < boards; ++index) {
        if ((asksForAll || index == pos) && seen[index] >= 0 && seen[index] != GetPlayerRank(index)) return true;
    }
    return false;
}

// ---- Updates ----

void TournamentEvent::UpdateWithResponse(const TournamentsResponseTournamentData& record, bool isUpdatedFromServer) {
    WaitingForUpdate = !isUpdatedFromServer;
    TakeInfo(record);
    TakeCalibration(record);
    const int initialGames = Data.Progress().InitialGamesToCalibrate;
    if (!IsCalibrated() && initialGames == 0) {
        // The first record with games left fixes the starting number. Later records have fewer
        // games left and must not replace it, hence the check for 0.
        Data.Progress().InitialGamesToCalibrate = CalibrationGamesLeft;
        Data.OnProgressChanged();
    }
    // A starting number above 0 shows that an earlier record still found the player uncalibrated,
    // so the calibration ended in this tournament.
    if (IsCalibrated() && initialGames > 0 && !Data.WasCalibrationShown())
        Data.SetNeedShowCalibration(State == TournamentState::Active);
    TakeLeaderboards(record.Scores, UnconfirmedGames());
    CalculateState();
    _controller->StatsEventsController->ProceedTournamentUpdated(*this);
}

void TournamentEvent::UpdateWithResponse_Finished(const TournamentsResponseTournamentData& result) {
    WaitingForUpdate = false;
    // From now on UpdateState gives Finished even if the clock hasn't reached the finish date.
    IsFinished = true;
    TakeInfo(result);
    TakeCalibration(result);
    // No local games are added to a final result.
    TakeLeaderboards(result.Scores, {});
    Achievements = TournamentsHelper::RetrieveAchievementsFromResponse(result);
    AchievedAvatars = TournamentsHelper::RetrieveAchievedAvatarsFromResponse(result);
    State = TournamentState::Finished;
    // The report reads the achievements and the places, so it has to follow the lines that set
    // them.
    FinishTournament();
    OnTournamentUpdated();
}

// A record that lists no trophies or no avatars leaves the known ones in place.
void TournamentEvent::TakeInfo(const TournamentsResponseTournamentData& record) {
    const auto info = record.Info();
    if (!info) return;
    Name = info->Name;
    StartDate = info->StartTime;
    FinishDate = info->EndTime;
    Silent = info->IsSilent;
    _hasTotalScoreLeaderboard = info->HasTotalScore;
    _hasMaxScoreLeaderboard = info->HasMaxScore;

    if (!info->Trophies.empty()) AvailableTrophies.clear();
    for (const auto& trophy : info->Trophies)
        AvailableTrophies[ParseLeaderboardType(trophy.Type)].push_back(TrophyInfo::Create(trophy));
    // Trophies with the same MaxPlace keep the record's order, because the sort is stable.
    for (auto& [type, trophies] : AvailableTrophies) StableSortBy(trophies, std::mem_fn(&TrophyInfo::MaxPlace));

    if (!info->Avatars.empty()) AvailableAvatars.clear();
    for (const auto& avatar : info->Avatars)
        AvailableAvatars[ParseLeaderboardType(avatar.BoardType)].push_back(TournamentsAvatarInfo::Create(avatar));
}

void TournamentEvent::TakeCalibration(const TournamentsResponseTournamentData& record) {
    CalibrationGamesLeft = record.GamesLeft;
    ScoreGroup = record.ScoreGroup;
    TimeZone = record.TimeZone;
    // The report contains the score group and the time zone, so both must be set first.
    ReportCalibration();
}

// Even a fresh answer lacks the games that were won since it was asked for, or before the server's time was known.
// Games of an earlier tournament don't count in this one.
SavedGameResults TournamentEvent::UnconfirmedGames() const {
    SavedGameResults games = _controller->BackendController->GetLocalGameResults();
    // This edits a copy, so the backend controller keeps its full list. A game at exactly the
    // start date stays in.
    std::erase_if(games, [this](const auto& game) { return game->Result.GameInfo.Time < StartDate; });
    return games;
}

void TournamentEvent::TakeLeaderboards(const LeaderboardRows& rows, const SavedGameResults& unconfirmedGames) {
    // A record without rows leaves the former leaderboards, ranks and score in place.
    if (rows.empty() || !(_hasTotalScoreLeaderboard || _hasMaxScoreLeaderboard)) return;
    Leaderboards.clear();
    // The total scores go in first, so index 0 is the main leaderboard, from which UpdateRanks
    // takes the player's score.
    if (_hasTotalScoreLeaderboard) Leaderboards.push_back(LeaderboardData::Of(LeaderboardType::total_score, rows));
    if (_hasMaxScoreLeaderboard) Leaderboards.push_back(LeaderboardData::Of(LeaderboardType::max_score, rows));
    // The server sends the rows once, in the order of the main leaderboard.
    if (Leaderboards.size() > 1) Leaderboards.back().Sort();

    ApplyLocalGamesToLeaderboards(unconfirmedGames);
    UpdateRanks();
}

void TournamentEvent::ApplyLocalGamesToLeaderboards(const SavedGameResults& results) {
    for (LeaderboardData& board : Leaderboards) {
        const auto player = std::ranges::find_if(board.data, &LeaderboardUserData::IsPlayer);
        // The player's new score may move the row, and a rank is a row's position, so the board is
        // sorted before UpdateRanks reads it.
        if (player != board.data.end() && (*player)->UpdatePendingScores(results)) board.Sort();
    }
}

void TournamentEvent::UpdateRanks() {
    // The former standings go into the new ones, so changes of rank add up over several updates.
    _playerData = PlayerEntryData(Leaderboards, _playerData);
    // If the main leaderboard lacks the player, the last known score and HasPoints are kept.
    if (GetPlayerRank(0) < 0) return;
    _calibratedScore = GetPlayerScore(0);
    HasPoints = _calibratedScore > 0;
}

void TournamentEvent::AddPendingScore(int score) {
    if (State == TournamentState::Pending) return;
    WaitingForUpdate = true;
    // Without a calibrated player or a leaderboard there is no row to change, so the score is
    // added to the calibration instead.
    if (!IsCalibrated() || !HasLeaderboards()) return Data.AddCalibrationScore(score);

    // A negative score was not saved, so the last game would be an earlier one.
    const auto game = score >= 0 ? _controller->BackendController->GetLastLocalGameResult() : nullptr;
    if (!game) return;
    // Only the newest game is passed on. TakeLeaderboards applies the whole unconfirmed list when
    // a record arrives.
    ApplyLocalGamesToLeaderboards({game});
    UpdateRanks();
}

void TournamentEvent::UpdateState() {
    const int64_t now = Now();
    // The finish date itself is already Finished, while the start date itself is still Pending.
    // With 100 and 200 as the dates, 100 gives Pending, 101 Active and 200 Finished.
    if (IsFinished || now >= FinishDate) {
        State = TournamentState::Finished;
    } else {
        State = now > StartDate ? TournamentState::Active : TournamentState::Pending;
    }
}

void TournamentEvent::CalculateState() {
    UpdateState();
    // Listeners are called even if the state is the same as before.
    OnTournamentUpdated();
}

void TournamentEvent::TryCalculateState() {
    if (!_isStateLocked) CalculateState();
}

void TournamentEvent::OnLeaderboardVisited(int index) {
    if (index >= 0 && index < _playerData.Count()) Data.SetSeen(index, GetPlayerRank(index), GetPlayerScore(index));
}

void TournamentEvent::OnDestroyed() {
    OnTournamentUpdated.Clear();
    Data.DeleteProgress();
}

// ---- What is reported once for a tournament ----

void TournamentEvent::ReportOnce(bool TournamentsEventProgressData::*wasSent, const Action& report) {
    // The flag is set before the report runs, so a nested call can't send it twice. If it was
    // already set, the progress doesn't count as changed.
    if (std::exchange(Data.Progress().*wasSent, true)) return;
    report();
    Data.OnProgressChanged();
}

void TournamentEvent::ReportNewTournament() {
    if (Now() >= FinishDate) return;
    ReportOnce(&TournamentsEventProgressData::NewTournamentEventSend,
               [&] { TournamentsAnalytics::NewTournament(Name, Now() < StartDate ? "wait" : "active"); });
}

void TournamentEvent::ReportCalibration() {
    // Returning before ReportOnce leaves the flag unset, so a later record can still send the
    // report.
    if (!IsCalibrated()) return;
    ReportOnce(&TournamentsEventProgressData::CalibrationEventSend, [&] {
        TournamentsAnalytics::TournamentCalibrationFinish(Name, Data.Progress().InitialGamesToCalibrate, ScoreGroup,
                                                          TimeZone);
    });
}

void TournamentEvent::FinishTournament() {
    ReportOnce(&TournamentsEventProgressData::FinishEventSend, [&] {
        _controller->StatsEventsController->ProceedTournamentFinished(*this);
        std::string medalSum, medalBest;
        // The words stay empty if the player wasn't calibrated or there are no leaderboards, while
        // "none" stands for an achievement without a medal. A later achievement of the same kind
        // replaces the earlier word.
        for (const AchievementInfo& won : Achievements) {
            if (!IsCalibrated() || !HasLeaderboards()) break;
            (won.Type == LeaderboardType::total_score ? medalSum : medalBest) =
                won.Medal == TrophyType::None ? "none" : WordOf(won.Medal);
        }
        const Places places = GetPlaces();
        TournamentsAnalytics::TournamentFinish(Name, medalSum, places.Sum, medalBest, places.Best);
    });
}

// ---- The banner ----

void TournamentEvent::OnBannerShown() {
    if (!Data.IsBannerShown()) {
        Data.SetBannerShown();
        // The UI controller hears only of the first showing, but the analytics call below runs on
        // each one.
        _controller->UiController->OnBannerShown();
    }
    OnBannerShown_Analytics();
}

void TournamentEvent::OnBannerShown_Analytics() {
    _isShown = true;
    TryReportBanner();
}

void TournamentEvent::OnFocusChanged(bool isFocus) {
    // A repeated focus value is ignored. Losing the focus sends nothing either, because
    // TryReportBanner requires it.
    if (std::exchange(_isFocus, isFocus) != isFocus) TryReportBanner();
}

void TournamentEvent::ResetSessionFlag() {
    if (!_isFocus) {
        // The next return of the focus can then report the banner again. With the focus held, a
        // banner that was shown is reported at once and the flag stays as it is.
        _isSendBannerFocusOnCurrentSession = false;
    } else if (_isShown) {
        ReportBanner();
    }
}

void TournamentEvent::TryReportBanner() {
    // The flag is exchanged last, so it is set only when a report is really sent. If the focus or
    // the banner is missing, the chance is kept for later.
    if (_isFocus && _isShown && !std::exchange(_isSendBannerFocusOnCurrentSession, true)) ReportBanner();
}

void TournamentEvent::ReportBanner() const {
    // The condition is read at each report, so the same tournament can be reported as locked at
    // first and as active in a later session.
    const bool isOpen = Data.Progress().HasFlag(TournamentFlags::GradualConditionsPassed);
    TournamentsAnalytics::ShowBannerFirst(Name, isOpen ? "active" : "locked");
}

}  // namespace vellicor::tournaments
