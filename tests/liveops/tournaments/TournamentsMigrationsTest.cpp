/*
 * Checks how data of older installations and of a host's own import ends up in the module's stored
 * records. The tests put old values under the host's data provider keys, or fill a migration
 * record, and then run the migration alone or as part of a boot. What they look at afterwards is
 * storage, through freshly created wrappers, and the headers and scores of the next request.
 * Stored version and migration record last from one run to the next, so a test that migrates twice
 * has to reset them itself.
 */
#include <fmt/format.h>

#include "liveops/tournaments/migration/TournamentsMigrations.h"
#include "tests/liveops/tournaments/TournamentsLogicTest.h"

namespace vellicor::tournaments {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct TournamentsMigrationsTest : TournamentsLogicTest {
    // Returns a copy taken through a new wrapper, so later writes don't change a value that a test
    // already holds.
    template <class Wrapper>
    auto Stored() {
        return *Wrapper::Create(*Host.LocalStorage)->Data();
    }
    // The change works on the record as it is stored now; fields it doesn't touch keep their
    // values unless it assigns the whole record.
    template <class Wrapper>
    void Store(const auto& change) {
        const auto file = Wrapper::Create(*Host.LocalStorage);
        change(*file->Data());
        file->Write();
    }
    // Runs the migration without booting the module, so no request or answer can alter the records
    // before they are checked.
    void Migrate() {
        MigrateStoredData(*Host.DataProvider, *Host.LocalStorage,
                          *CommonPersistentDataWrapper::Create(*Host.LocalStorage));
    }
    std::vector<int> StoredScores() {
        std::vector<int> scores;
        for (const auto& game : Stored<TournamentsSavedGameResultsDataWrapper>().GameResults)
            scores.push_back(game->Result.GameInfo.Score);
        return scores;
    }
};

TEST_F(TournamentsMigrationsTest, AnOldInstallationGoesOnWithItsTournament) {
    // The values are of mixed quality on purpose: "maybe" is no boolean, yet its key has to
    // disappear like the others.
    const std::pair<std::string, std::string> old[] = {
        {"TournamentsUserToken", "ann"},
        {"TournamentsTournament", R"({"id": "a"})"},
        {"TournamentsTutorialShown", "True"},
        {"TournamentsBannerShown", "maybe"},
        {"TournamentsSingleRequestInfo", R"({"timezone": 5, "score_group": 2, "serverState": "old"})"},
        {"TournamentsSingleRequest", R"({"tournament": {"uuid": "a", "info": {"name": "cup"}}})"},
        {"TournamentsSavedGameResults",
         R"([{"ResultId": 1, "Token": "ann", "Result": {"GameInfo": {"time": 9, "score": 2}, "hasServerTimeStamp": true}}])"},
        {"TournamentGamesMigratedKey", "True"},
    };
    for (const auto& [key, value] : old) Host.DataProvider->SetValue(key, value);
    // The old progress has ranks for two leaderboards but no scores, which is why two zero scores
    // are expected once the tournament is there.
    Host.LegacyProgressGetter = [](const std::string& id) {
        return std::make_shared<TournamentsEventProgress>(TournamentsEventProgress{.SeenPlayerRanks = {2, 1}});
    };
    Boot();
    for (const auto& [key, value] : old) EXPECT_FALSE(Host.DataProvider->HasKey(key)) << key;
    EXPECT_TRUE(Stored<TournamentsUiDataWrapper>().IsTutorialShown);
    EXPECT_TRUE(Stored<TournamentsResponseDataWrapper>().Tournament()->Info()->HasTotalScore);
    EXPECT_EQ(Asked().Header("X-Jexo-Action"), "upgrade");
    EXPECT_EQ(Asked().Header("X-Jexo-Tournament"), "a");
    EXPECT_EQ(Asked().Header("X-Jexo-State"), "(none)");
    EXPECT_THAT(Asked().Scores(), ElementsAre(2));

    // The upgrade request fails here, so the next boot has to ask for the upgrade again; it
    // becomes a plain "session" only after an answer.
    Fail(0);
    Host.DataProvider->SetValue(old[0].first, old[0].second);  // as if the game had been killed before it was deleted
    Boot();
    EXPECT_FALSE(Host.DataProvider->HasKey(old[0].first));
    EXPECT_EQ(Asked().Header("X-Jexo-Action"), "upgrade");
    Answer(Standings(20));
    EXPECT_THAT(Current()->Data.Progress().SeenPlayerScores, ElementsAre(0, 0));
    EXPECT_EQ(Stored<TournamentInfoDataWrapper>().Id, "");
    Boot();
    EXPECT_EQ(Asked().Header("X-Jexo-Action"), "session");
}

TEST_F(TournamentsMigrationsTest, OnlyValidOldGamesAreKept) {
    // Builds a saved game whose time and score are strings. Time 0, a negative score, a score that
    // is no number and an empty object each drop just their own entry, so of the five only the
    // game with score 4 survives.
    const auto game = [](const char* time, const char* score) {
        return fmt::format(
            R"({{"ResultId": 1, "Token": "ann", "Result": {{"RequestInfo": {{"time": "{}", "score": "{}"}}}}}})", time,
            score);
    };
    Host.DataProvider->SetValue("TournamentsSavedGameResults", R"({"Results": [)" + game("0", "1") + "," +
                                                                   game("5", "-1") + "," + game("5", "x") + ", {}, " +
                                                                   game("5", "4") + "]}");
    Migrate();
    EXPECT_THAT(StoredScores(), ElementsAre(4));
    EXPECT_THAT(Sent.Take("game_handled_exception"), IsEmpty());

    // Without its record the migration runs again and meets the broken text. That is reported once
    // and its key is deleted, while the game stored by the first run stays.
    TournamentsMigrationDataWrapper::Create(*Host.LocalStorage)->Delete();
    Host.DataProvider->SetValue("TournamentsSavedGameResults", "[{");
    Migrate();
    EXPECT_THAT(StoredScores(), ElementsAre(4));
    EXPECT_THAT(Sent.Take("game_handled_exception"), ElementsAre(HasSubstr("Could not restore saved games")));
    EXPECT_FALSE(Host.DataProvider->HasKey("TournamentsSavedGameResults"));
}

TEST_F(TournamentsMigrationsTest, TheStoredVersionDecidesWhichFixesRun) {
    struct Case {
        const char* Version;
        bool Upgrades, SkipsCalibrationPopup;
    };
    // Versions compare by number, not as text: 2.10.0 counts as later than 2.8.0 and gets no fix.
    // An empty version gets both fixes, one that can't be parsed gets none, and 2.1.5 needs the
    // upgrade although the earlier 2.0.9 doesn't.
    const Case cases[] = {{"", true, true},        {"2.0.9", false, true},  {"2.1.5", true, true},
                          {"2.1.8", false, true},  {"2.8.0", false, false}, {"2.10.0", false, false},
                          {"latest", false, false}};
    // Even an empty change writes the file, so the record exists with its default values.
    Store<LastRequestDataWrapper>([](auto&) {});
    Store<TournamentsResponseDataWrapper>([&](auto& record) { record.SetTournament(Standings(20)); });
    for (const Case& c : cases) {
        SCOPED_TRACE(c.Version);
        // Assigning the whole record also resets ShouldUpgradeEvent, which would otherwise carry
        // over from the case before.
        Store<CommonPersistentDataWrapper>([&](auto& record) { record = {.ModuleVersion = c.Version}; });
        Store<TournamentsEventProgressDataWrapper>([](auto& record) { record = {}; });
        Migrate();
        EXPECT_EQ(Stored<CommonPersistentDataWrapper>().ShouldUpgradeEvent, c.Upgrades);
        EXPECT_EQ(Stored<TournamentsEventProgressDataWrapper>().WasCalibrationFinishedPopupShown,
                  c.SkipsCalibrationPopup);
        EXPECT_EQ(Stored<CommonPersistentDataWrapper>().ModuleVersion, "2.13.0");
    }
}

TEST_F(TournamentsMigrationsTest, AHostsImportGoesAsFarAsItsDataReaches) {
    const auto gameOf = [](const char* token, int score) {
        return std::make_shared<TournamentsSavedGameResultData>(TournamentsSavedGameResultData{1, token, {{5, score}}});
    };
    TournamentsMigrationData old{.IsTutorialPopUpShown = true,
                                 .SavedGames = std::make_shared<TournamentsSavedGameResultsData>(),
                                 .SavedTournament = "a",
                                 .SavedTournamentProgress = std::make_shared<TournamentsEventProgressData>()};
    // Of these three entries only the last is kept: the first has no token and the second is null.
    old.SavedGames->GameResults = {gameOf("", 1), nullptr, gameOf("ann", 2)};
    old.SavedTournamentProgress->VisitedLeaderboards = true;
    TournamentsController::MigrateToTournamentsModule(&old, *Host.LocalStorage);
    EXPECT_THAT(StoredScores(), ElementsAre(2));
    EXPECT_FALSE(Stored<TournamentsUiDataWrapper>().IsTutorialShown);

    // Without a user token the import stopped after the saved games. With one it also brings over
    // the tutorial flag and the progress, which shows up once tournament "a" is answered.
    old.SavedUserToken = "ann";
    TournamentsController::MigrateToTournamentsModule(&old, *Host.LocalStorage);
    EXPECT_TRUE(Stored<TournamentsUiDataWrapper>().IsTutorialShown);
    Boot();
    TellTime();
    Answer(Standings(20));
    EXPECT_TRUE(Current()->Data.VisitedLeaderboards());
}

}  // namespace
}  // namespace vellicor::tournaments
