/*
 * Plays through the first starts of the game after an update, on a device that still holds
 * preferences, save files and downloaded content in their old places. A test first lays these out
 * with Prefs, Put or PutRecord while the game itself is not running, then starts it and waits for
 * one of two points: the early migrations, or all services. After that it reads the records
 * through Stored and looks at what is left on disk. Several tests start the game again, because a
 * migration must neither repeat what it has done nor forget what it could not finish.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "core/di/ProjectContext.h"
#include "core/utils/ApplicationUtils.h"
#include "desktop/Launch.h"
#include "engine/Files.h"
#include "engine/Preferences.h"
#include "net/brolt/ResourcesProvider.h"
#include "net/vunt/VuntCacheController.h"
#include "savedata/migration/LegacySaveFileMigration.h"
#include "savedata/migration/MigrationFlagsWrapper.h"
#include "savedata/migration/PrefsMigrationSteps.h"
#include "savedata/player/AnalyticParamsController.h"
#include "savedata/player/PlayerData.h"
#include "savedata/records/AssetsManagerDataContainer.h"
#include "savedata/records/BoostersDataContainer.h"
#include "savedata/records/EventLevelsIdsContainer.h"
#include "savedata/records/LevelsDataContainer.h"
#include "savedata/records/MiscDataContainer.h"
#include "savedata/records/NotificationsDataContainer.h"
#include "savedata/records/OrvilDataContainer.h"
#include "savedata/records/PlayerDataContainer.h"
#include "savedata/records/SyncPlayerDataContainer.h"
#include "savedata/records/TooltipDataContainer.h"
#include "savedata/records/WorldMapDataContainer.h"
#include "tests/support/Game.h"

namespace vellicor::savedata {
namespace {

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::FieldsAre;
using testing::Pair;
using Flags = MigrationFlagsContainer;

// A device on which an older version has left things. Update starts the whole game on it.
struct MigrationsTest : testing::Test {
    // Decides whether a start of the device also launches the game. It stands before Device, since
    // members are initialised in that order and Begin reads it.
    bool IsUpdated = false;
    tests::GamePlayer Device{{.Scale = 0.25f, .Begin = [this] {
                                  if (IsUpdated) desktop::Launch();
                              }}};

    void Restart() {
        // Has to be set before the restart, because Begin looks at it while the device starts.
        IsUpdated = true;
        Device.Restart();
    }
    void Update() {
        Restart();
        Device.WaitUntil("the services", desktop::HaveServicesStarted);
    }
    // Stops before the owners of the records have changed anything.
    void UpdateUntilMigrated() {
        Restart();
        // Any start after this flag was saved passes the wait at once. A test that needs the
        // result of a later start has to wait for something else.
        Device.WaitUntil("the early migrations", [] { return IsDone(&Flags::Dc300Migrated); });
    }
    // Gives a case an empty device. With IsUpdated back at false the new start does not launch the
    // game, so old files can be laid out before any migration sees them. The device is stopped
    // before its folder is deleted.
    void Uninstall() {
        IsUpdated = false;
        Device.Stop();
        fs::remove_all(Device.DataFolder());
        fs::create_directories(Device.DataFolder());
        Device.Start();
    }

    static Preferences& Prefs() { return App().GetPreferences(); }
    // Old and Resources are the two ends of the moves tested below: files are laid out in the
    // persistent directory and expected in the game's resources.
    static fs::path Old(const std::string& name) { return fs::path(ApplicationUtils::PersistentDirectory()) / name; }
    static fs::path Resources(const std::string& name) { return fs::path(ApplicationUtils::GameResources()) / name; }
    static void Put(const fs::path& file, storage::ByteView bytes, int hoursAgo = 0) {
        fs::create_directories(file.parent_path());
        WriteWholeFile(file, bytes);
        // Taken once and kept for the whole run, so ages given in separate calls are measured from
        // the same moment. Files put 8 and 5 hours back are exactly 3 hours apart.
        static const auto Now = fs::file_time_type::clock::now();
        fs::last_write_time(file, Now - std::chrono::hours(hoursAgo));
    }
    // Writes the file directly, past the storage. The name alone thus decides how the game sees
    // it: boosters_data is a legacy file, boosters_data_back00 a copy made by the storage.
    static void PutRecord(const std::string& name, const auto& record, int hoursAgo = 0) {
        Put(Old("save/" + name), storage::JexoSerializer::Serialize(record), hoursAgo);
    }
    static void PutCoins(int coins) {
        PutRecord("player_data", SyncPlayerDataContainer{
                                     std::make_shared<SyncPlayerDataModel>(SyncPlayerDataModel{.CoinsCount = coins})});
    }
    static BoostersDataContainer WithHints(int hints) { return {{{BoosterType::Hint, hints}}}; }

    template <class Wrapper>
    static auto Stored() {
        // Returns a copy of the record, so a test can change or index it without touching the
        // game's own data. The game must have been launched, since the storage comes from its
        // context.
        return *Wrapper::Create(*ProjectContext::GetInstance<SaveDataStorage>())->Data();
    }
    static bool IsDone(MigrationFlag flag) {
        // Early in a start the flags may not be there yet. That counts as not done, which lets
        // this serve as a condition to wait on from the first frame.
        Ref<MigrationFlagsWrapper> flags = ProjectContext::TryGetInstance<MigrationFlagsWrapper>();
        return flags && flags->IsSet(flag);
    }
    static int Hints() { return Stored<BoostersDataWrapper>().BoostersCount[BoosterType::Hint]; }
};

TEST_F(MigrationsTest, AFreshInstallIsDoneAfterOneStart) {
    Update();
    for (MigrationFlag flag : {&Flags::AllPrefsMigrated, &Flags::LiveOpsCleanerMigrated, &Flags::Dc300Migrated,
                               &Flags::OrvilCatalogsMoveMigrated, &Flags::WorldMapLegacyCleared}) {
        EXPECT_TRUE(Stored<MigrationFlagsDataWrapper>().*flag);
    }
    // This step belongs to iOS. Elsewhere its flag stays unset, even when all the other migrations
    // are done.
    EXPECT_FALSE(IsDone(&Flags::IosPushNotifMigrated));
    EXPECT_EQ(ProjectContext::GetInstance<PlayerData>()->GetBoosterCount(BoosterType::Hint), 1);
    EXPECT_EQ(Device.Mistakes, "");
}

TEST_F(MigrationsTest, PreferencesBecomeRecordsOnce) {
    const std::pair<const char*, const char*> old[] = {
        {"AbWinScreenShowCount", "11"},
        {"AbWinScreenTooltipShowCount", "3"},
        {"AbWinScreenNumberToShowTooltip", ""},
        {"data",
         "assets_manager_downloaded_levels_ids : [14,15,14] : System.String ; broken ; "
         "assets_manager_levels_ids_to_remove : [15] : System.String"},
        {"events_game_number_open", "40"},
        {"events_game_number_complete", "30"},
        {"lo_screen_openings_number", "6"},
        {"orvil.default_bonus_catalog_applied", "True"},
        {"orvil.progress_catalog_etag", "regular"},
        {"orvil.bonus_catalog_etag", "bonus"},
        {"local_notifications_app_install_date_month", "7"},
        {"local_notifications_app_install_date_day", ""},
        {"local_notifications_daily_notification_index", "2"},
        {"AwardsManager.ClientData.160-200.Migrated", "true"},
    };
    // Nearly all old values are texts, numbers and truth values included, and the latter come both
    // as "True" and as "true". The switch after the loop is stored as a number.
    for (const auto& [key, value] : old) Prefs().Set(key, value);
    Prefs().Set("sync_progress_enabled", 1);
    UpdateUntilMigrated();

    // The last value, 2, is the one a new tooltip record starts with.
    EXPECT_THAT(Stored<TooltipDataWrapper>(), FieldsAre(11, 3, 2));
    // The entry "broken" has no separators and is passed over without losing the one after it.
    // Level 14 is listed twice in the old text and once in the record.
    EXPECT_THAT(Stored<AssetsManagerDataWrapper>(), FieldsAre(ElementsAre(14, 15), ElementsAre(15)));
    EXPECT_THAT(Stored<OrvilDataWrapper>(), FieldsAre(false, true, "regular", "bonus", 0));
    EXPECT_THAT(Stored<NotificationsDataWrapper>(), FieldsAre(false, 7, 14, -1, 2));
    EXPECT_TRUE(Stored<MiscDataWrapper>().Awards160To200Migrated);
    EXPECT_THAT(Stored<PlayerDataWrapper>().PlayerData, FieldsAre(0, false, false, 5, true));
    auto counters = ProjectContext::GetInstance<AnalyticParamsController>();
    EXPECT_EQ(counters->GetGameCompletes(), 30);
    EXPECT_EQ(counters->GetWindowOpenings("lo_screen"), 6);
    // Moves the counter on from the migrated 40, so that a second migration would be noticed.
    EXPECT_EQ(counters->IncreaseGameOpenings(), 41);

    Update();
    // Still 41 after another start. The old preference stays in place with its 40, so only the
    // saved flags keep it from being copied over the newer count.
    EXPECT_EQ(Stored<GameStatsDataWrapper>().GameNumberOpen, 41);
    EXPECT_EQ(Prefs().Text("events_game_number_open"), "40");
}

TEST_F(MigrationsTest, OnIosTheRequestForNotificationsIsRemembered) {
    Prefs().Set("RequestPushNotifications", 1);
    UpdateUntilMigrated();
    for (bool isIos : {false, true}) {
        // The run is built by hand so that the platform can be chosen. The pass without iOS comes
        // first and must leave the request unread and its step open; otherwise the second pass
        // would find nothing to do.
        MigrationRun run{{.Flags = *ProjectContext::GetInstance<MigrationFlagsWrapper>(),
                          .Storage = *ProjectContext::GetInstance<SaveDataStorage>(),
                          .IsIos = isIos},
                         "PrefsMigrationStep"};
        EXPECT_TRUE(MigratePreferences(run));
        EXPECT_EQ(Stored<NotificationsDataWrapper>().IosPushNotificationsRequested, isIos);
    }
}

TEST_F(MigrationsTest, AFailedStepHoldsUpNoOtherAndGoesOnAtTheNextStart) {
    Prefs().Set("AbWinScreenShowCount", "11");
    // This text is not a number, so the tooltip step fails there. What it read before, the 11, is
    // kept, and the failed field stays 0.
    Prefs().Set("AbWinScreenTooltipShowCount", "three");
    Prefs().Set("events_game_number_open", "40");
    Put(Old("OrvilSavedCatalog"), BytesOf("old"));
    // A plain file under the folder's name makes it impossible to create the folder, so the move
    // of the catalogue fails.
    Put(Resources("orvil"), BytesOf("a file where the folder belongs"));
    ExpectLogged("Migration step 'TooltipPrefsMigrationStep' failed 2. ");
    ExpectLogged("Migration step 'OrvilCatalogsMoveMigrationStep'; Error during file migration: ");
    UpdateUntilMigrated();
    EXPECT_FALSE(IsDone(&Flags::AllPrefsMigrated));
    EXPECT_THAT(Stored<TooltipDataWrapper>(), FieldsAre(11, 0, 2));
    // The counters were migrated in spite of the failed step. Raising the count to 41 shows later
    // whether their step ran a second time.
    EXPECT_EQ(ProjectContext::GetInstance<AnalyticParamsController>()->IncreaseGameOpenings(), 41);

    Prefs().Set("AbWinScreenTooltipShowCount", "3");
    fs::remove(Resources("orvil"));
    Restart();
    // The flag of the early migrations is already set from the first start, so UpdateUntilMigrated
    // would return too soon. The catalogue's flag can only come from this second try.
    Device.WaitUntil("the second try", [] { return IsDone(&Flags::OrvilCatalogsMoveMigrated); });
    EXPECT_TRUE(IsDone(&Flags::AllPrefsMigrated));
    EXPECT_THAT(Stored<TooltipDataWrapper>(), FieldsAre(11, 3, 2));
    // Steps are remembered one by one. Although AllPrefsMigrated was still unset, the counter step
    // was not repeated, or this would be 40 again.
    EXPECT_EQ(Stored<GameStatsDataWrapper>().GameNumberOpen, 41);
    EXPECT_EQ(TextOf(ReadWholeFile(Resources("orvil/OrvilSavedCatalog"))), "old");
}

TEST_F(MigrationsTest, CoinsAndOtherBoostersBecomeHints) {
    const struct {
        int Version, Coins, Hints, CoinsLeft;
    } cases[] = {{3, 10, 4, 0}, {3, 11, 5, 0}, {3, 12, 6, 0}, {0, 23, 7, 0}, {4, 23, 1, 23}};
    for (const auto& [version, coins, hints, coinsLeft] : cases) {
        SCOPED_TRACE(coins);
        // Without this the flags saved by the case before would keep the conversion from running
        // again.
        Uninstall();
        Prefs().Set("migration_version", version);
        PutCoins(coins);
        PutRecord("boosters_data",
                  BoostersDataContainer{{{BoosterType::Hint, 1}, {BoosterType::Focus, 2}, {BoosterType::Outline, 1}}});
        UpdateUntilMigrated();
        EXPECT_EQ(Hints(), hints);
        EXPECT_EQ(Stored<BoostersDataWrapper>().BoostersCount[BoosterType::Focus], version > 3 ? 2 : 0);
        EXPECT_EQ(Stored<SyncPlayerDataWrapper>().SyncPlayerData->CoinsCount, coinsLeft);
    }
}

TEST_F(MigrationsTest, AConversionThatIsInterruptedBetweenItsTwoSavesPaysOnce) {
    Prefs().Set("migration_version", 3);
    PutCoins(22);
    const fs::path obstacle = Old("save/player_data_back~new");
    // A folder with something in it cannot be replaced or removed like a file, so saving
    // player_data fails. The hints are saved by then, but the coins are still there.
    fs::create_directories(obstacle / "in the way");
    ExpectLogged("Migration step 'FourthMigrationStep' failed. player_data was not saved");
    AllowLogged("player_data");
    UpdateUntilMigrated();
    EXPECT_EQ(Hints(), 2);

    fs::remove_all(obstacle);
    Update();
    // The second start finishes the conversion: it takes the 22 coins away without paying another
    // 2 hints for them.
    EXPECT_EQ(Hints(), 2);
    EXPECT_EQ(Stored<SyncPlayerDataWrapper>().SyncPlayerData->CoinsCount, 0);
}

TEST_F(MigrationsTest, OldRecordsAreTidied) {
    LevelsDataContainer levels;
    // Three levels of two pieces each: not begun, half done and complete. Only the half done one,
    // level 1, is worth keeping.
    for (size_t matched : {0u, 1u, 2u}) {
        auto level = levels.LevelsData[static_cast<int>(matched)] = std::make_shared<LevelDataModel>();
        level->MatchedPiecesIds.assign(matched, "piece");
        level->PiecesCount = 2;
    }
    PutRecord("levels_data", levels);
    PutRecord("event_levels_ids",
              EventLevelsIdsContainer{{{"LiveOps", {{"a", {1}}, {"b", {2}}}}, {"EventCore", {{"b", {3}}}}}});
    UpdateUntilMigrated();
    EXPECT_THAT(Stored<LevelsDataWrapper>().LevelsData, ElementsAre(testing::Key(1)));
    // LiveOps is merged into EventCore and disappears. Where both have an entry, as with "b", the
    // one in EventCore wins and keeps 3; "a" exists only in LiveOps and is added at the end.
    EXPECT_THAT(
        Stored<EventLevelsIdsWrapper>().Events,
        ElementsAre(Pair("EventCore", ElementsAre(FieldsAre("b", ElementsAre(3)), FieldsAre("a", ElementsAre(1))))));
}

TEST_F(MigrationsTest, ACatalogueInTheNewFolderWinsOverTheOldOne) {
    Put(Old("OrvilSavedCatalog"), BytesOf("old"));
    Put(Old("OrvilSavedBonusCatalog"), BytesOf("old bonus"));
    Put(Resources("orvil/OrvilSavedCatalog"), BytesOf("new"));
    UpdateUntilMigrated();
    EXPECT_TRUE(IsDone(&Flags::OrvilCatalogsMoveMigrated));
    EXPECT_EQ(TextOf(ReadWholeFile(Resources("orvil/OrvilSavedCatalog"))), "new");
    EXPECT_EQ(TextOf(ReadWholeFile(Resources("orvil/OrvilSavedBonusCatalog"))), "old bonus");
    // The old file goes even though it was not used. The bonus catalogue has no newer counterpart
    // and is moved.
    EXPECT_FALSE(fs::exists(Old("OrvilSavedCatalog")));
}

TEST_F(MigrationsTest, DownloadedContentMovesWithItsIndex) {
    Put(Old("vunt_cache/old/picture.bundle"), BytesOf("picture"));
    // The old folder takes the place of the new one as a whole, so what lay there before must be
    // gone afterwards.
    Put(Resources("vunt_cache/stale"), BytesOf("stale"));
    Prefs().Set("vunt.cached_content", R"(["old/picture.bundle"])");
    Update();
    net::VuntCacheController cache(FileDataType::GameContent, Resources("vunt_cache"));
    EXPECT_TRUE(cache.HasContent("old/picture.bundle"));
    EXPECT_FALSE(fs::exists(Resources("vunt_cache/stale")));
    EXPECT_FALSE(fs::exists(Old("vunt_cache")));
}

TEST_F(MigrationsTest, DownloadedContentThatCannotMoveLeavesTheNewerAlone) {
    // Through the link made below, this file is also vunt_cache/newer in the resources folder. The
    // target of the move thus lies inside its source, and the move has to fail. The newer content
    // may therefore not be deleted before the move has succeeded.
    Put(Old("vunt_cache/here/vunt_cache/newer"), BytesOf("newer"));
    const fs::path resources = ApplicationUtils::GameResources();
    fs::create_directories(resources.parent_path());
    fs::create_directory_symlink(Old("vunt_cache/here"), resources);  // no folder moves into itself
    Update();
    EXPECT_TRUE(fs::exists(Resources("vunt_cache/newer")));
}

TEST_F(MigrationsTest, TheOldWorldMapIsClearedAway) {
    // The cache entries are made on a device that is already updated. They are valid for an hour,
    // so none can vanish merely by expiring.
    Update();
    const auto cache = std::make_shared<net::CacheController>();
    const char* const resources[] = {"world_map_resources", "balance", "world_map_balance_18d", "of another feature"};
    for (const char* id : resources)
        cache->CacheResource(id, {1}, {.ExpirationSeconds = 3600, .LastAccessTimeUtc = DateTime::UtcNow().ToText()},
                             [](bool) {});
    Device.Frames(2);
    // The record names the resource "balance" and the level 900. Both have to go with it, though
    // neither name shows that it belongs to the world map.
    PutRecord("world_map_data_v2", WorldMapDataContainer{.Event = {.Progress = {{900, 1}}}, .BalanceName = "balance"});
    PutRecord("assets_manager_back00", AssetsManagerDataContainer{{900}, {}});
    for (const auto& file : fs::directory_iterator(Old("save"))) {
        // The first start has already marked the clearing as done. Without its flags the next
        // start takes the device for one that has not been migrated.
        if (file.path().filename().string().starts_with("migration_flags")) fs::remove(file);
    }
    Update();
    Device.Frame();
    for (const char* id : resources) {
        EXPECT_EQ(ProjectContext::GetInstance<net::ResourcesProvider>()->IsResourceCached(id), id == resources[3])
            << id;
    }
    EXPECT_FALSE(Stored<AssetsManagerDataWrapper>().IsLevelDownloaded(900));
    EXPECT_FALSE(WorldMapDataWrapper::Create(*ProjectContext::GetInstance<SaveDataStorage>())->IsExistsOnDisk());
}

TEST_F(MigrationsTest, TheLaterOfLegacyFileAndStorageWins) {
    using Files = std::vector<std::pair<const char*, int>>;  // and their age in hours, which is also their hints
    const struct {
        Files Found;
        int Hints;
        const char* Report;
    } cases[] = {
        {{{"boosters_data_backup", 9}, {"boosters_data", 8}, {"boosters_data_back1x", 2}}, 8, nullptr},
        {{{"boosters_data", 8}, {"boosters_data_back00", 5}}, 5, "legacy deleted"},
        {{{"boosters_data", 3}, {"boosters_data_back00", 6}, {"boosters_data_back01", 5}}, 3, "storage deleted"},
    };
    for (const auto& [files, hints, report] : cases) {
        Uninstall();
        for (const auto& [name, age] : files) PutRecord(name, WithHints(age), age);
        // This text is no record at all. Legacy files under this key are removed without being
        // read into one.
        Put(Old("save/ab_gallery_data_backup"), BytesOf("retired"));
        if (report) ExpectLogged(report);
        UpdateUntilMigrated();
        EXPECT_EQ(Hints(), hints);
        for (const char* key : {"boosters_data", "ab_gallery_data"}) {
            EXPECT_FALSE(LegacySaveFileMigration::HasLegacyFiles(Old("save"), key)) << key;
        }
    }
}

TEST_F(MigrationsTest, ALaterLegacyFileWinsOverCopiesThatCannotBeDeleted) {
    PutRecord("boosters_data", WithHints(3), 3);
    const fs::path stuck = Old("save/boosters_data_back00");
    fs::create_directories(stuck / "in the way");
    // Set last, because creating the folder inside has just changed this time. At 6 hours the copy
    // is older than the legacy file, which therefore has to win although the copy stays.
    fs::last_write_time(stuck, fs::file_time_type::clock::now() - std::chrono::hours(6));
    ExpectLogged("can't delete files");
    UpdateUntilMigrated();
    EXPECT_EQ(Hints(), 3);
    AllowLogged("boosters_data");
    // The folder is still in the way at the next start, and the hints must come through that as
    // well.
    Update();
    EXPECT_EQ(Hints(), 3);
}

TEST_F(MigrationsTest, ALegacyFileThatCannotBeMovedStopsTheStartAndStays) {
    Update();
    PutRecord("ppm_data", WithHints(1));
    storage::Migration& mover = ProjectContext::GetInstance<storage::LocalStorage>()->Migration();
    LegacySaveFileMigration migration(mover, fs::relative(Old("save")));  // the mover refuses a relative folder
    ExpectLogged("legacy save files are not migrated and storage is empty, start stopped");
    // Going on would start the game with an empty record while the player's data still lies in the
    // old file. The exception stops that, and the file stays for a later try.
    EXPECT_THROW(migration.MigrateAll(), std::runtime_error);
    EXPECT_TRUE(fs::exists(Old("save/ppm_data")));
}

TEST(LegacyTable, IsRead) {
    // Entries have the form key : value : type, and a backslash takes the meaning from a separator
    // or another backslash. Empty entries and those without a type, like "short", are dropped. For
    // a key that comes twice the later value counts, so "n" is 2. A type that is not known, as
    // with "odd", keeps the key but not its value.
    EXPECT_THAT(ParseLegacyTable(R"(a\:b : x \; y\\z : System.String ;  ; n : 1 : System.Int32 ; n : 2 : System.Int64)"
                                 " ; odd : 1 : System.Guid ; short : 1"),
                ElementsAre(Pair("a:b", R"(x ; y\z)"), Pair("n", "2"), Pair("odd", "")));
}

}  // namespace
}  // namespace vellicor::savedata
