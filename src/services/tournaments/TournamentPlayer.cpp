/*
 * Keeps a player's tournaments in the database and answers as of one moment, the time given to the
 * constructor. The constructor finds or creates the player and an entry in the running tournament,
 * which the other methods rely on. Take stores the settings and counts new results; a player whose
 * calibration games are used up gets a seat in a league. Standings describes the running
 * tournament, and ResultOf settles one that has ended by storing its answer. The tables of
 * CreateTables must exist before a player is made.
 */
#include "services/tournaments/TournamentPlayer.h"

#include <algorithm>
#include <map>

#include "core/data/HashUtils.h"
#include "services/server/Database.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::services {

namespace {

// Reads four columns: the best score, its time, the total and its time.
TournamentRow RowOfColumns(const Database::Row& columns) {
    // FindEntry and RowsOf both select these four columns first and in this order; further columns
    // must come after them.
    return {.Ms = static_cast<int32_t>(columns[0].Integer()),
            .Mt = columns[1].Integer(),
            .Ts = static_cast<int32_t>(columns[2].Integer()),
            .Tt = columns[3].Integer()};
}

}  // namespace

// May run again on a database that has the tables. An existing table keeps its columns, so a
// change to a definition here doesn't reach it.
void TournamentPlayer::CreateTables(Database& database) {
    database.Run(
        "CREATE TABLE IF NOT EXISTS tournament_players (id INTEGER PRIMARY KEY, token_hash TEXT UNIQUE, name TEXT, "
        "time_zone INTEGER DEFAULT 0, score_group INTEGER DEFAULT 1)");
    // A league of 0 means that the player has no seat yet, and a result that is NULL means that
    // the entry isn't settled.
    database.Run(
        "CREATE TABLE IF NOT EXISTS tournament_entries (player INTEGER, tournament INTEGER, games_left INTEGER, "
        "league INTEGER DEFAULT 0, best INTEGER DEFAULT 0, best_at INTEGER DEFAULT 0, total INTEGER DEFAULT 0, "
        "total_at INTEGER DEFAULT 0, result BLOB, PRIMARY KEY (player, tournament))");
    database.Run("CREATE INDEX IF NOT EXISTS tournament_entries_by_league ON tournament_entries (league)");
    database.Run(
        "CREATE TABLE IF NOT EXISTS tournament_leagues (id INTEGER PRIMARY KEY, tournament INTEGER, "
        "score_group INTEGER, opened_at INTEGER, players INTEGER DEFAULT 0)");
    database.Run(
        "CREATE INDEX IF NOT EXISTS tournament_leagues_by_group ON tournament_leagues (tournament, score_group)");
    // The key spans all columns, which is what makes a repeated result collide with its first
    // copy.
    database.Run(
        "CREATE TABLE IF NOT EXISTS tournament_results (player INTEGER, kind INTEGER, time INTEGER, score INTEGER, "
        "repetition INTEGER, PRIMARY KEY (player, kind, time, score, repetition)) WITHOUT ROWID");
}

TournamentPlayer::TournamentPlayer(Database& database, const std::string& token, int64_t now)
    : _database(database), _now(now), _running(Tournament::At(now)) {
    // The token is all that identifies a player, so only its hash is stored.
    const std::string hash = HashUtils::GetHashUtf8Encoding(token, HashAlgorithmType::SHA256);
    auto row =
        _database.First("SELECT id, time_zone, score_group FROM tournament_players WHERE token_hash = ?", {hash});
    if (!row) {
        // RETURNING gives the same columns as the SELECT above, so the code below reads either
        // row. The name is made from the first 16 hex digits of the hash, which are just the 64
        // bits that stoull can hold.
        row = _database.First(
            "INSERT INTO tournament_players (token_hash, name) VALUES (?, ?) RETURNING id, time_zone, score_group",
            {hash, PlayerNameOf(std::stoull(hash.substr(0, 16), nullptr, 16))});
    }
    _id = row->at(0).Integer();
    _timeZone = static_cast<int32_t>(row->at(1).Integer());
    _scoreGroup = static_cast<int32_t>(row->at(2).Integer());

    if (FindEntry(_running)) return;
    // Having had a seat in any earlier tournament is what counts. A player who entered before but
    // never finished calibration still starts with the first number of games.
    const bool hadSeat =
        _database.First("SELECT 1 FROM tournament_entries WHERE player = ? AND league > 0 LIMIT 1", {_id}).has_value();
    _database.Run("INSERT INTO tournament_entries (player, tournament, games_left) VALUES (?, ?, ?)",
                  {_id, _running.Number, hadSeat ? LaterCalibrationGames : FirstCalibrationGames});
}

// A result has no id on the wire, so its time and score identify it. Equal results of one request are numbered: the
// client repeats all that is unconfirmed, so they get the same numbers when they come again.
void TournamentPlayer::CountNew(Kind kind, const auto& results) {
    std::map<std::pair<int64_t, int32_t>, int> repetitions;
    for (const auto& result : results) {
        if (!result.IsValid()) continue;
        // Two games with time 100 and score 5 in one request get the numbers 0 and 1. When the
        // client sends both again, they meet the same two keys and are ignored.
        const int repetition = repetitions[{result.Time, result.Score}]++;
        // One statement both stores and tests: an ignored insert returns no row, so nothing is
        // counted. The key has the time as the client sent it, while counting uses it capped at
        // now, so that a clock running ahead can't pick a future tournament.
        if (_database.First("INSERT OR IGNORE INTO tournament_results VALUES (?, ?, ?, ?, ?) RETURNING 1",
                            {_id, static_cast<int>(kind), result.Time, result.Score, repetition}))
            Count(kind, result.Score, std::min(result.Time, _now));
    }
}

void TournamentPlayer::Take(const tournaments::TournamentsRequestData& request) {
    // A value out of range leaves the stored setting as it was.
    const bool hasTimeZone = tournaments::Protocol::IsTimeZone(request.TimeZone);
    const bool hasScoreGroup = request.ScoreGroup >= 1;
    if (hasTimeZone) _timeZone = request.TimeZone;
    if (hasScoreGroup) _scoreGroup = request.ScoreGroup;
    // The settings come before the results, because a game counted below may take a seat, and
    // TakeSeat looks for a league of _scoreGroup.
    if (hasTimeZone || hasScoreGroup) {
        _database.Run("UPDATE tournament_players SET time_zone = ?, score_group = ? WHERE id = ?",
                      {_timeZone, _scoreGroup, _id});
    }
    CountNew(Kind::Game, request.Games);
    CountNew(Kind::Extra, request.ExtraScores);
}

// A result belongs to the tournament in which it was won. If the player never entered that one, or already has its
// result, the points go to the running tournament and are not lost.
void TournamentPlayer::Count(Kind kind, int32_t score, int64_t time) {
    std::optional<Entry> entry = FindEntry(Tournament::At(time));
    if (!entry || entry->IsSettled) {
        // This entry exists since the constructor made sure of it, and it can't be settled, as
        // ResultOf settles only what has ended.
        entry = FindEntry(_running);
        // The original time lies in an earlier tournament, so the points count as won now.
        time = _now;
    }
    if (kind == Kind::Extra) {
        CountPoints(entry->Row, score, time);
    } else {
        CountGame(entry->Row, score, time);
        // The game that brings the count from 1 to 0 takes the seat. Later games find 0 and skip
        // this, so a player gets one seat in a tournament. Extra points don't bring it nearer.
        if (entry->GamesLeft > 0 && --entry->GamesLeft == 0) entry->League = TakeSeat(entry->Of, time);
    }
    Save(*entry);
}

int64_t TournamentPlayer::TakeSeat(Tournament tournament, int64_t time) {
    auto league = _database.First(
        "SELECT id, players FROM tournament_leagues WHERE tournament = ? AND score_group = ? ORDER BY id DESC LIMIT 1",
        {tournament.Number, _scoreGroup});
    // Looking at the newest league is enough, because another is opened only when that one is
    // full.
    if (!league || league->at(1).Integer() >= PlayersOfALeague) {
        // The time of the game that opens the league is stored with it; RowsOf passes it on to the
        // made-up rivals.
        league = _database.First(
            "INSERT INTO tournament_leagues (tournament, score_group, opened_at) VALUES (?, ?, ?) RETURNING id",
            {tournament.Number, _scoreGroup, time});
    }
    // Counts real players only. The rivals are never stored, so they take no seats here.
    _database.Run("UPDATE tournament_leagues SET players = players + 1 WHERE id = ?", {league->at(0)});
    return league->at(0).Integer();
}

std::optional<TournamentPlayer::Entry> TournamentPlayer::FindEntry(Tournament tournament) {
    // Asks only whether there is a result, which spares reading the blob for each counted game.
    const auto row = _database.First(
        "SELECT best, best_at, total, total_at, games_left, league, result IS NOT NULL FROM tournament_entries "
        "WHERE player = ? AND tournament = ?",
        {_id, tournament.Number});
    if (!row) return std::nullopt;
    return Entry{tournament, static_cast<int32_t>(row->at(4).Integer()), row->at(5).Integer(), RowOfColumns(*row),
                 row->at(6).Integer() != 0};
}

void TournamentPlayer::Save(const Entry& entry) {
    const TournamentRow& row = entry.Row;
    // Leaves out the result, which ResultOf alone writes. The entry must exist already: an UPDATE
    // of a missing one would change nothing and report no error.
    _database.Run(
        "UPDATE tournament_entries SET best = ?, best_at = ?, total = ?, total_at = ?, games_left = ?, league = ? "
        "WHERE player = ? AND tournament = ?",
        {row.Ms, row.Mt, row.Ts, row.Tt, entry.GamesLeft, entry.League, _id, entry.Of.Number});
}

std::shared_ptr<TournamentPlayer::TournamentData> TournamentPlayer::Standings() {
    return Describe(FindEntry(_running).value(), "running");
}

std::shared_ptr<TournamentPlayer::TournamentData> TournamentPlayer::ResultOf(const std::string& uuid) {
    const std::optional<Tournament> ended = Tournament::Named(uuid);
    // A name that doesn't parse, a tournament still running and one that the player never entered
    // all get the same answer. The end is exclusive: at that very second the next tournament is
    // running.
    const std::optional<Entry> entry = ended && ended->End() <= _now ? FindEntry(*ended) : std::nullopt;
    if (!entry) {
        return std::make_shared<TournamentData>(
            TournamentData{.Uuid = uuid, .Status = tournaments::Protocol::NotFoundStatus});
    }
    // A settled result is given back as it was stored, even if the league's rows have changed
    // since.
    if (entry->IsSettled) {
        const auto row = _database.First("SELECT result FROM tournament_entries WHERE player = ? AND tournament = ?",
                                         {_id, ended->Number});
        return storage::JexoSerializer::Deserialize<TournamentData>(row->at(0).Blob());
    }
    const auto result = Describe(*entry, "finished");
    // Works on the rows that Describe has just added. Without a seat there are none, and no trophy
    // is won.
    result->Achievements = ended->TrophiesWon(result->Scores);
    // From here on the entry counts as settled, so Count sends results that arrive late to the
    // running tournament instead.
    _database.Run("UPDATE tournament_entries SET result = ? WHERE player = ? AND tournament = ?",
                  {storage::JexoSerializer::Serialize(result), _id, ended->Number});
    return result;
}

std::shared_ptr<TournamentPlayer::TournamentData> TournamentPlayer::Describe(const Entry& entry, std::string status) {
    auto data = std::make_shared<TournamentData>(
        TournamentData{entry.Of.Uuid(), std::move(status), entry.GamesLeft, _timeZone, _scoreGroup});
    data->SetInfo(entry.Of.Info());
    // Until the calibration games are played there is no league, and the answer goes out without
    // rows.
    if (entry.League != 0) data->Scores = RowsOf(entry);
    return data;
}

tournaments::LeaderboardRows TournamentPlayer::RowsOf(const Entry& entry) {
    // Needs an entry with a seat, which Describe checks; for league 0 there would be no row and
    // value() would throw.
    const int64_t openedAt =
        _database.First("SELECT opened_at FROM tournament_leagues WHERE id = ?", {entry.League}).value()[0].Integer();
    // The tournament fills the upper 32 bits and the league the lower ones: tournament 2 and
    // league 5 give 2 * 4,294,967,296 + 5 = 8,589,934,597. Neither the player nor the time goes
    // in, so all members of a league pass the same seed.
    const auto seed = static_cast<uint64_t>(entry.Of.Number << 32 | entry.League);
    // The replay stops at the tournament's last second, so a result first asked for a week later
    // has no games from after the end.
    auto rows = RivalsAt(seed, entry.Of.Start(), openedAt, std::min(_now, entry.Of.End() - 1));
    // The join adds the real members of the league, the asking player among them, whose own row is
    // told by the id.
    for (const Database::Row& columns :
         _database.Run("SELECT best, best_at, total, total_at, name, id FROM tournament_entries "
                       "JOIN tournament_players ON id = player WHERE league = ? ORDER BY id",
                       {entry.League})) {
        auto row = std::make_shared<TournamentRow>(RowOfColumns(columns));
        row->U = columns[4].Text();
        row->P = columns[5].Integer() == _id;
        rows.push_back(std::move(row));
    }
    // Until here the rivals stand before the real players; this mixes them by total score.
    SortRows(rows, tournaments::LeaderboardType::total_score);
    return rows;
}

}  // namespace vellicor::services
