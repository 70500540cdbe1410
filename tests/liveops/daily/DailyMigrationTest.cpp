/*
 * Checks that progress and packs kept by older versions are taken over when the game starts. Each
 * test writes the old preferences, and where needed old files, before Begin, because the migration
 * runs during the start. It then reads the calendar, the days' progress and the pack texts through
 * the current classes. Faulty data, a write that fails and repeated starts follow, none of which
 * may cost the player a solved day.
 */
#include <fmt/format.h>

#include <filesystem>

#include "core/utils/ApplicationUtils.h"
#include "engine/Preferences.h"
#include "liveops/daily/content/DailyChallengeResourcesProvider.h"
#include "net/kiv/KivWriter.h"
#include "tests/liveops/daily/DailyTest.h"

namespace vellicor::daily {
namespace {

namespace fs = std::filesystem;

class DailyMigrationTest : public DailyTest {
protected:
    static void PutOldFile(const fs::path& path, storage::ByteView bytes) {
        fs::create_directories(path.parent_path());
        WriteWholeFile(path, bytes);
    }
    static void PutOldProgress(const std::string& firstMonthRaw) {
        // The doubled braces are fmt's way of writing a single one; only {0} is replaced, in both
        // dates. November has day 1 solved and day 2 half done, December is empty, and the key
        // "soon" is no month at all.
        constexpr const char* Data = R"({{"InstallDateRaw": "{0}", "FirstMonthRaw": "{0}", "IsTutorialShown": true,
            "Months": {{"11_2025": {{"IsAwardReceived": true, "_days": [1, 0.5]}}, "12_2025": {{}}, "soon": {{}}}}}})";
        App().GetPreferences().Set("DailyChallenge_Data", fmt::format(Data, firstMonthRaw));
    }
    static std::string OldPackText(const DateTime& month) {
        return Daily().ResourcesProvider().GetResourceString(month, "name").value_or("-");
    }

    // This marks a local time, whose ticks are universal.
    const std::string RawNovember = std::to_string(DateTime(2025, 11, 20).Ticks() | INT64_MIN);
};

TEST_F(DailyMigrationTest, ProgressAndPacksOfTheOldestVersionSurvive) {
    PutOldProgress(RawNovember);
    const fs::path oldPacks = ApplicationUtils::PersistentDirectory() + "/Talvenor/com.talvenor.dailychallenge";
    // Each pack's text is its own month's name, so a pack that ended up under the wrong month
    // would be noticed.
    for (const char* month : {"12_2025", "11_2025"}) {
        PutOldFile(oldPacks / month, net::KivWriter().Add("name", BytesOf(month)).Finish());
    }
    const fs::path outside = ApplicationUtils::OpsResources() + "/other";
    PutOldFile(outside, BytesOf("of another module"));
    // The path "../other" leads out of the old pack folder to the file of another module, which
    // the clean-up after the migration must leave alone.
    App().GetPreferences().Set("DailyChallengeCacheManager.Data", R"({
        "DailyChallengeContents": {"12_2025": {"dc_path": "b"}, "10_2025": {"dc_path": "x"}, "11_2025": {"dc_path": "a"}},
        "CacheManagerContentsToUpdate": {"11_2025": {"CurrentPackPath": "../other"}}})");
    App().GetPreferences().Set("DailyChallengeResourceManager.Data", R"({"Cdn": ["http://old.localhost"],
        "Content": [{"date": "11_2025", "award_id": 202511, "updated_at": "2025-10-01T00:00:00"}, {"date": "12_2025"}]})");

    // With the service down nothing replaces the old packs, so the texts below can only come from
    // the migrated files.
    Begin([] { Server().Fail("daily", Fault::Down); });
    EXPECT_EQ(CalendarPages().front(), "2025-11");
    EXPECT_EQ(Daily().GetProgressForDay({2025, 11, 2}), 0.5f);
    EXPECT_EQ(ProgressStore().GetCompletedCupsCount(), 1);
    EXPECT_TRUE(Daily().Data().IsTutorialShown);
    // November to March makes five months; the entry "soon" has been dropped.
    EXPECT_EQ(Daily().Data().Months.size(), 5u);
    EXPECT_EQ(OldPackText({2025, 11, 1}), "11_2025");
    EXPECT_EQ(OldPackText({2025, 12, 1}), "12_2025");
    EXPECT_NE(LevelIdOn({2026, 3, 14}), 0);
    EXPECT_TRUE(fs::exists(outside));
    EXPECT_FALSE(fs::exists(DailyChallengeDataProvider::CacheSavesPath() + "/CacheManagerData"));

    // The old data is not taken a second time, and the service's packs replace the old ones.
    LevelSender().OnLevelCompleted({2025, 11, 2}, 1);
    Restart();
    EXPECT_EQ(CupState(202511), "Locked 2/30");
    // The old packs held only a name, so a level id for November shows that the service's pack is
    // now in use.
    EXPECT_NE(LevelIdOn({2025, 11, 3}), 0);
}

TEST_F(DailyMigrationTest, UnreadableDatesAndContentDoNotCostTheProgress) {
    PutOldProgress("yesterday");
    App().GetPreferences().Set("DailyChallengeCacheManager.Data", "{broken");
    Begin();
    // The unreadable first month falls back to a default, and the calendar begins in December. The
    // solved day of November is kept even so.
    EXPECT_EQ(CalendarPages().front(), "2025-12");
    EXPECT_EQ(Daily().GetProgressForDay({2025, 11, 1}), 1);
    EXPECT_THAT(Sent.Take("game_handled_exception"), testing::Contains(testing::HasSubstr("use default date")));
}

TEST_F(DailyMigrationTest, ProgressThatCannotBeWrittenIsMigratedAtTheNextStart) {
    PutOldProgress(RawNovember);
    const fs::path obstacle = DailyChallengeDataProvider::CacheSavesPath() + "/ModuleData";
    // A folder in the place of the record's file makes writing that record fail.
    fs::create_directories(obstacle);
    ExpectLogged("Migrate dc data to 3.0.0 failed");
    Begin();

    // On a full disk the module's own record has not been written either.
    Player.Stop();
    // Removes the whole folder of saves, and with it the obstacle. The old preferences are still
    // there, so the next start can migrate from them.
    fs::remove_all(obstacle.parent_path());
    Player.Start();
    Begin();
    EXPECT_EQ(Daily().GetProgressForDay({2025, 11, 2}), 0.5f);
}

TEST_F(DailyMigrationTest, ProgressThatIsMigratedLateJoinsWhatWasPlayedMeanwhile) {
    PutOldProgress(RawNovember);
    fs::create_directories(DailyChallengeDataProvider::CacheSavesPath() + "/ModuleData");
    ExpectLogged("Migrate dc data to 3.0.0 failed");
    Begin();
    // Played after the failed migration, so this day exists only in the new progress and the
    // November days only in the old.
    LevelSender().OnLevelCompleted({2026, 3, 14}, 1);
    // The first run joins the two; the second checks that another start neither loses nor changes
    // anything.
    for (int run = 0; run < 2; ++run) {
        Restart();
        EXPECT_EQ(CalendarPages().front(), "2025-11");
        EXPECT_EQ(Daily().GetProgressForDay({2025, 11, 2}), 0.5f);
        EXPECT_EQ(Daily().GetProgressForDay({2026, 3, 14}), 1);
    }
}

}  // namespace
}  // namespace vellicor::daily
