/*
 * Reads values of older versions from the preferences and writes them into today's record files,
 * one group of keys after another. Each step reads through Take, which treats an unreadable value
 * as missing, and stores through ChangeRecord, which edits one record and writes it. The progress
 * record ties the steps together: its two flags tell Execute whether the games, or all the data,
 * have already been moved. It is written after the other records and before the old keys are
 * deleted.
 */
#include "liveops/tournaments/migration/TournamentsMigrateToLocalStorageCommand.h"

#include <map>

#include "core/extensions/ParseWhole.h"
#include "core/json/JsonValue.h"
#include "liveops/tournaments/TournamentsAnalytics.h"
#include "liveops/tournaments/records/LegacyTournaments.h"

namespace vellicor::tournaments {

namespace {

// Reads nothing but the id, which is all that MoveUser keeps of the old tournament.
struct OldTournamentName {
    std::string Id;

    static void Describe(auto& fields) {
        fields.template Class<OldTournamentName>();
        fields("id", &OldTournamentName::Id, Public);
    }
};

struct OldResourceList {
    std::vector<std::string> Resources;

    static void Describe(auto& fields) {
        fields.template Class<OldResourceList>();
        fields("Resources", &OldResourceList::Resources, Public);
    }
};

// The first shape of a saved game kept its numbers as texts. One that is no number makes the game invalid.
TournamentsRequestGameData GameOfFirstShape(const JsonValue& result) {
    // The invalid defaults matter: operator[] gives an empty text for a missing key, so a missing
    // number fails to parse just as a malformed one does.
    TournamentsRequestGameData game{.Time = 0, .Score = -1};
    std::map<std::string, std::string> texts;
    result["RequestInfo"].TryTo(texts);
    ParseWhole(texts["time"], game.Time);
    ParseWhole(texts["score"], game.Score);
    return game;
}

TournamentsRequestGameData GameOfSecondShape(const JsonValue& result) {
    // A result without GameInfo becomes a default request, and the validity check in ValidOldGames
    // then decides on it like on the others.
    const auto game =
        result["GameInfo"].IsNone() ? TournamentsGameRequest{} : result["GameInfo"].To<TournamentsGameRequest>();
    return {game.Time, game.Score};
}

// The first shape is an object with a list, and the second a bare list.
SavedGameResults ValidOldGames(const JsonValue& document) {
    // The shape is decided once for the whole document. It selects both where the list is and how
    // each game's numbers are read.
    const bool isFirstShape = document.IsObject();
    SavedGameResults games;
    for (const JsonValue& old : (isFirstShape ? document["Results"] : document).Items()) {
        const JsonValue& result = old["Result"];
        TournamentsSavedGameResultData game;
        old["ResultId"].TryTo(game.ResultId);
        old["Token"].TryTo(game.Token);
        result["hasServerTimeStamp"].TryTo(game.Result.HasServerTimeStamp);
        game.Result.GameInfo = isFirstShape ? GameOfFirstShape(result) : GameOfSecondShape(result);
        // Each game is judged alone, so an invalid one is left out and the valid ones are kept.
        if (game.IsValid()) games.push_back(std::make_shared<TournamentsSavedGameResultData>(game));
    }
    return games;
}

// The change edits the record's present data, so a field that it doesn't touch is written back
// with its former value.
template <class Wrapper>
void ChangeRecord(storage::LocalStorage& storage, const auto& change) {
    const auto file = Wrapper::Create(storage);
    change(*file->Data());
    file->Write();
}

// The game may be killed before it gets here, so every later start looks for them again.
void DeleteOldKeys(IDataProvider& preferences) {
    for (const char* key : {"TournamentsUserToken", "TournamentsTournament", "TournamentsTutorialShown",
                            "TournamentsBannerShown", "TournamentsAppVersion", "TournamentsCachedResources",
                            "TournamentsSingleRequestInfo", "TournamentsSingleRequest", "TournamentsSavedGameResults",
                            "TournamentGamesMigratedKey"}) {
        if (preferences.HasKey(key)) preferences.Delete(key);
    }
}

}  // namespace

template <class T>
std::optional<T> TournamentsMigrateToLocalStorageCommand::Take(const std::string& key) {
    if (!_dataProvider.HasKey(key)) return std::nullopt;
    try {
        return _dataProvider.GetValue<T>(key);
    } catch (const std::exception&) {
        // A value that can't be converted counts as missing, so one broken key doesn't keep the
        // others from being moved.
        return std::nullopt;
    }
}

void TournamentsMigrateToLocalStorageCommand::Execute() {
    const auto progress = TournamentsMigrationDataWrapper::Create(_storage);
    if (progress->Data()->IsDataMigratedToLocalStorage) return DeleteOldKeys(_dataProvider);
    MoveUser();
    MoveUiFlags();
    MoveCachedResources();
    MoveLastExchange();
    // ImportGames in TournamentsMigrations.cpp sets this flag once it has stored the host's games.
    // MoveSavedGames replaces the whole list, so running it then would overwrite them.
    if (!progress->Data()->AreGamesMigrated) MoveSavedGames();

    *progress->Data() = {.AreGamesMigrated = true, .IsDataMigratedToLocalStorage = true};
    // If this write fails, the old keys stay, and the next start can move everything from them
    // again.
    if (progress->Write().IsSuccess) DeleteOldKeys(_dataProvider);
}

void TournamentsMigrateToLocalStorageCommand::MoveUser() {
    // An empty or missing token writes nothing, so a token that the record already holds is kept.
    // The tournament's id below follows the same rule.
    if (const auto token = Take<std::string>("TournamentsUserToken"); token && !token->empty())
        ChangeRecord<UserTokenDataWrapper>(_storage, [&](auto& record) { record.Value = *token; });
    if (const auto old = Take<OldTournamentName>("TournamentsTournament"); old && !old->Id.empty())
        ChangeRecord<TournamentInfoDataWrapper>(_storage, [&](auto& record) { record.Id = old->Id; });
}

void TournamentsMigrateToLocalStorageCommand::MoveUiFlags() {
    ChangeRecord<TournamentsUiDataWrapper>(_storage, [&](auto& record) {
        // The fallback is the record's own flag, so a missing key doesn't reset it. The record is
        // written in either case.
        record.IsTutorialShown = Take<bool>("TournamentsTutorialShown").value_or(record.IsTutorialShown);
        record.IsBannerShown = Take<bool>("TournamentsBannerShown").value_or(record.IsBannerShown);
    });
}

void TournamentsMigrateToLocalStorageCommand::MoveCachedResources() {
    ChangeRecord<CachedResourcesDataWrapper>(_storage, [&](auto& record) {
        // The version and the list are taken independently of each other, and whichever is missing
        // keeps its value in the record.
        record.CachedAppVersion = Take<std::string>("TournamentsAppVersion").value_or(record.CachedAppVersion);
        if (const auto old = Take<OldResourceList>("TournamentsCachedResources"))
            record.CachedResources = old->Resources;
    });
}

void TournamentsMigrateToLocalStorageCommand::MoveLastExchange() {
    if (const auto old = Take<LastRequestDataOld>("TournamentsSingleRequestInfo")) {
        ChangeRecord<LastRequestDataWrapper>(_storage, [&](auto& record) {
            // The values are assigned by position, so a change to the order of the record's fields
            // must be matched here.
            record = {old->TimeZone, old->ScoreGroup, old->ServerState};
        });
    }
    if (const auto old = Take<BackendSingleResponse>("TournamentsSingleRequest")) {
        ChangeRecord<TournamentsResponseDataWrapper>(
            _storage, [&](auto& record) { record = *old->ToBackendSingleResponseData(); });
    }
}

void TournamentsMigrateToLocalStorageCommand::MoveSavedGames() {
    // The games were stored as JSON text inside a string value, so the text has to be parsed
    // separately after it was read.
    const std::string text = Take<std::string>("TournamentsSavedGameResults").value_or("");
    if (text.empty()) return;
    try {
        const SavedGameResults games = ValidOldGames(JsonValue::Parse(text));
        // Nothing is written without a valid game, so an empty result can't replace games that the
        // record already holds.
        if (games.empty()) return;
        ChangeRecord<TournamentsSavedGameResultsDataWrapper>(_storage,
                                                             [&](auto& record) { record.GameResults = games; });
    } catch (const JsonError& error) {
        // The error ends here and Execute goes on to mark the games as migrated, so a text that
        // can't be parsed is reported and then given up.
        TournamentsAnalytics::GameHandledException(
            "tournaments_migration", TournamentsAnalytics::ExceptionReason::invalid_value, "TournamentsSavedGameResult",
            std::string("Could not restore saved games from model v1. Exception ") + error.what());
    }
}

}  // namespace vellicor::tournaments
