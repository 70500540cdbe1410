#pragma once

#include "services/tournaments/Rivals.h"
#include "services/tournaments/Tournament.h"

namespace vellicor::services {

class Database;

// What the database holds of one player, during one exchange. The caller provides the transaction.
class TournamentPlayer {
public:
    using TournamentData = tournaments::TournamentsResponseTournamentData;

    static constexpr int FirstCalibrationGames = 3;
    static constexpr int LaterCalibrationGames = 1;  // for a player who has had a seat before
    static constexpr int PlayersOfALeague = 10;      // besides the rivals

    static void CreateTables(Database& database);

    // Registers a new player, and enters the player for the running tournament.
    TournamentPlayer(Database& database, const std::string& token, int64_t now);

    // Stores the request's settings, and counts those of its results that are new.
    void Take(const tournaments::TournamentsRequestData& request);
    std::shared_ptr<TournamentData> Standings();
    // The first call settles the result of an ended tournament for good. Any other id is reported as withdrawn.
    std::shared_ptr<TournamentData> ResultOf(const std::string& uuid);

private:
    enum class Kind { Game, Extra };

    // The player's part in one tournament.
    struct Entry {
        Tournament Of;
        int32_t GamesLeft = 0;
        int64_t League = 0;  // 0 during the calibration
        TournamentRow Row;
        bool IsSettled = false;
    };

    std::optional<Entry> FindEntry(Tournament tournament);
    void Save(const Entry& entry);
    void CountNew(Kind kind, const auto& results);
    void Count(Kind kind, int32_t score, int64_t time);
    int64_t TakeSeat(Tournament tournament, int64_t time);
    std::shared_ptr<TournamentData> Describe(const Entry& entry, std::string status);
    tournaments::LeaderboardRows RowsOf(const Entry& entry);

    Database& _database;
    int64_t _now;
    Tournament _running;
    int64_t _id = 0;
    int32_t _timeZone = 0, _scoreGroup = 0;
};

}  // namespace vellicor::services
