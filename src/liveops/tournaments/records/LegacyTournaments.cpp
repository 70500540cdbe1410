/*
 * Converts the records of older versions into the current ones, from the whole response down to
 * its trophies, scores and achievements. BackendSingleResponse starts the chain and passes the max
 * score flag down to each tournament's info, where the new format keeps it. Event progress is
 * converted separately. The old objects aren't changed, and each conversion returns a new one.
 */
#include "liveops/tournaments/records/LegacyTournaments.h"

#include "core/extensions/ParseWhole.h"

namespace vellicor::tournaments {

namespace {

uint32_t AwardIdOfLegacyText(const std::string& text) {
    uint32_t id = 0;
    // "12" gives 12, while a text that ParseWhole rejects, such as "12a", gives 0.
    return ParseWhole(text, id) ? id : 0;
}

}  // namespace

std::shared_ptr<TournamentsResponseTournamentInfoData> TournamentInfoResponse::ToTournamentInfoResponseData(
    bool hasMaxScore) const {
    // The values are matched by position, so their order must follow the fields of the current
    // record. The same holds for the other braced lists without names below.
    TournamentsResponseTournamentInfoData info{Name, Brolt, IsSilent, StartTime, EndTime, hasMaxScore};
    for (const TournamentTrophyResponse& old : Trophies)
        info.Trophies.push_back({AwardIdOfLegacyText(old.Award), old.Type, old.Medal, old.MaxPlace});
    return std::make_shared<TournamentsResponseTournamentInfoData>(std::move(info));
}

std::shared_ptr<TournamentsResponseTournamentData> TournamentResponse::ToTournamentResponseData(
    bool hasMaxScore) const {
    using Row = TournamentsResponseTournamentLeaderboardData;
    TournamentsResponseTournamentData tournament{Uuid, Status, GamesLeft, TimeZone, ScoreGroup};
    // A tournament without info stays without it, and the max score flag is then dropped, as only
    // the info carries it.
    if (Info) tournament.SetInfo(Info->ToTournamentInfoResponseData(hasMaxScore));
    for (const TournamentLeaderboardResponse& old : Scores)
        tournament.Scores.push_back(std::make_shared<Row>(Row{old.U, old.P, old.Ms, old.Mt, old.Ts, old.Tt}));
    for (const AchievementResponse& old : Achievements) {
        tournament.Achievements.push_back(
            {old.Trophy, AwardIdOfLegacyText(old.Award), old.Type, old.Medal, old.IsSilent, old.ClaimedAt});
    }
    return std::make_shared<TournamentsResponseTournamentData>(std::move(tournament));
}

std::shared_ptr<TournamentsResponseData> BackendSingleResponse::ToBackendSingleResponseData() const {
    // False if the application part is absent. One flag serves both the running tournament and the
    // result.
    const bool hasMaxScore = Application && Application->HasMaxScore;
    auto response = std::make_shared<TournamentsResponseData>();
    // Either tournament may be absent, and its place in the new response is then left unset.
    if (Tournament) response->SetTournament(Tournament->ToTournamentResponseData(hasMaxScore));
    if (TournamentResult) response->SetTournamentResult(TournamentResult->ToTournamentResponseData(hasMaxScore));
    return response;
}

std::shared_ptr<TournamentsEventProgressData> TournamentsEventProgress::ToTournamentsEventProgressData() const {
    TournamentsEventProgressData progress{
        .SeenPlayerRanks = SeenPlayerRanks,
        .SeenPlayerScores = SeenPlayerScores,
        .VisitedTournamentScreen = VisitedTournamentScreen,
        .VisitedLeaderboards = VisitedLeaderboards,
        .InitialGamesToCalibrate = InitialGamesToCalibrate,
        .CalibrationEventSend = CalibrationEventSend,
        .NewTournamentEventSend = NewTournamentEventSend,
        .FinishEventSend = FinishEventSend,
    };
    // The old list may repeat a key, and the last entry wins: "a" with "1" and then "a" with "2"
    // becomes "2".
    for (const auto& [key, value] : CustomValues) progress.CustomValues[key] = value;
    return std::make_shared<TournamentsEventProgressData>(std::move(progress));
}

}  // namespace vellicor::tournaments
