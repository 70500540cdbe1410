/*
 * Checks the saved records from two sides: the bytes they are written as, and what their own
 * methods do at the edges. A table fixes the description of each supported record class, and the
 * facade's own list must match that table in both directions. The tests that go through files
 * change a record by way of Player or a wrapper, harm a file or offer something that cannot be
 * written, and then read the record back, often after a restart. Failed reads and writes are
 * judged by two things together, the value that is left and the text that was reported. The other
 * tests call a record's methods in memory.
 */
#include <gmock/gmock.h>

#include "savedata/records/AdditionalLevelsDataContainer.h"
#include "savedata/records/AffirmationDataContainer.h"
#include "savedata/records/AssetsManagerDataContainer.h"
#include "savedata/records/BestMoveDataContainer.h"
#include "savedata/records/BoostersDataContainer.h"
#include "savedata/records/ClientAdditionalLevelsCatalog.h"
#include "savedata/records/CrashLevelReloaderContainer.h"
#include "savedata/records/DailyStreakDataContainer.h"
#include "savedata/records/EventLevelsIdsContainer.h"
#include "savedata/records/ExtraPiecesData.h"
#include "savedata/records/GameStatsDataContainer.h"
#include "savedata/records/GsFirstInterDataContainer.h"
#include "savedata/records/HistoryDataContainer.h"
#include "savedata/records/IapEconomyDataContainer.h"
#include "savedata/records/InstallVersionDataContainer.h"
#include "savedata/records/LevelsDataContainer.h"
#include "savedata/records/LevelsVisibilityDataContainer.h"
#include "savedata/records/MagnetGridBalanceDataContainer.h"
#include "savedata/records/MigrationFlagsContainer.h"
#include "savedata/records/MiscDataContainer.h"
#include "savedata/records/NotificationsDataContainer.h"
#include "savedata/records/OrvilDataContainer.h"
#include "savedata/records/PiecesPerMinuteDataContainer.h"
#include "savedata/records/PlayerDataContainer.h"
#include "savedata/records/PostcardStubDataContainer.h"
#include "savedata/records/SoftHintTipDataContainer.h"
#include "savedata/records/StoreFrontDataContainer.h"
#include "savedata/records/SyncPlayerDataContainer.h"
#include "savedata/records/TooltipDataContainer.h"
#include "savedata/records/WorldMapDataContainer.h"
#include "storage/serializer/RecordPlan.h"
#include "tests/savedata/SaveDataTest.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::savedata {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Writes each byte as two capital hex digits, the high half first, so 12 becomes 0C. The leading
// zero matters: without it neighbouring bytes would run together and two different blocks could
// give the same text.
std::string HexOf(storage::ByteView bytes) {
    std::string text;
    for (uint8_t byte : bytes) {
        text += "0123456789ABCDEF"[byte / 16];
        text += "0123456789ABCDEF"[byte % 16];
    }
    return text;
}

// Players' files are in this form, and so are their copies in the cloud: class ids, indexes and types of the fields may
// be added to, never changed.
TEST(SaveRecords, KeepTheirFormForGood) {
    // The expected form of one record class. It is written out by hand and not computed from the
    // class, so that a change in the class shows as a difference.
    struct Row {
        const ClassInfo* Record;
        int ContainerId;
        std::string Description;
    };
    // A new record class needs a row here. When a class gains a field, its text changes with it;
    // an old field that comes out differently means that files already written no longer fit the
    // class.
    const Row rows[] = {
        {&ClassOf<AdditionalLevelsDataContainer>(), 12, "120401D21302D3CCCD03CC04CC130201CC02CC"},
        {&ClassOf<AffirmationDataContainer>(), 35, "2D0300CC01CC02CD"},
        {&ClassOf<AssetsManagerDataContainer>(), 23, "240200D2CC01D2CC"},
        {&ClassOf<BestMoveDataContainer>(), 42, "410100D3CCD2D0"},
        {&ClassOf<BoostersDataContainer>(), 9, "0D0301D3C9CC03CC04D20E0E0201CC02D3C9CC"},
        {&ClassOf<ClientAdditionalLevelsCatalog>(), 13, "140101D215150201CC02CD"},
        {&ClassOf<CrashLevelReloaderContainer>(), 30, "2B0100CC"},
        {&ClassOf<DailyStreakDataContainer>(), 36, "2E0200CC01CD"},
        {&ClassOf<EventLevelsIdsContainer>(), 2, "030101D3D0D204040201D002D2CC"},
        {&ClassOf<ExtraPiecesData>(), 20,
         "211300D2D001D22202C903C804D2C905C90DD2CC0ED2CC0FCC10CC11C912CC134814CE15CE16CE17CC1BC91CCC220200D001D0480400C"
         "C01CC02CC03D5"},
        {&ClassOf<GameStatsDataContainer>(), 8, "0C0401D3CCC902CC03CC04D3D0CC"},
        {&ClassOf<GsFirstInterDataContainer>(), 31, "2C0200D501C8"},
        {&ClassOf<HistoryDataContainer>(), 26, "260100D227270200CC01CD"},
        {&ClassOf<IapEconomyDataContainer>(), 41,
         "300E00D23103C804CC05C806CD07C808D3C9CD09D3D0CD0AC80BC80CD2310DD3C9CD0ECD0FC8310200CC01C9"},
        {&ClassOf<InstallVersionDataContainer>(), 29, "350200D001D2D0"},
        {&ClassOf<LevelsDataContainer>(), 1,
         "010401D3CC0202CC03D3CC0204D3CCCD020801CC02D2D003CC04C805C806CC07D2D008D3D0CC"},
        {&ClassOf<LevelsVisibilityDataContainer>(), 46, "4A0400D3CACC01C902C803C8"},
        {&ClassOf<MagnetGridBalanceDataContainer>(), 34, "370100D238380200D501CC"},
        {&ClassOf<MigrationFlagsContainer>(), 16,
         "181200C801C802C803C804C805C806C807C808C809C80AC80CC80DC80EC80FC810C811C812C8"},
        {&ClassOf<MiscDataContainer>(), 25, "250100C8"},
        {&ClassOf<NotificationsDataContainer>(), 21, "340500C801CC02CC03CC04CC"},
        {&ClassOf<OrvilDataContainer>(), 24, "240500C801C802D003D004CC"},
        {&ClassOf<PiecesPerMinuteDataContainer>(), 33, "390100D23A3A0300CC01CA02CC"},
        {&ClassOf<PlayerDataContainer>(), 11, "10010111110501CC02C803C804CC05C8"},
        {&ClassOf<PostcardStubDataContainer>(), 45, "490100C8"},
        {&ClassOf<SoftHintTipDataContainer>(), 47, "4B0200CD01C8"},
        {&ClassOf<StoreFrontDataContainer>(), 40, "400100D0"},
        {&ClassOf<SyncPlayerDataContainer>(), 3, "05010106060901CC02CC03CC04CC05C806C807CC08CC09C9"},
        {&ClassOf<TooltipDataContainer>(), 22, "230300CC01CC02CC"},
        {&ClassOf<WorldMapDataContainer>(), 37,
         "3B0500C801CD023C03D004C83C0800CD01CD02CC03CC04D23D05C906C807C83D0200CC01C9"},
    };
    // EXPECT lets the loop go on after a difference, so one run names every class that has
    // changed.
    for (const Row& row : rows) {
        EXPECT_EQ(row.Record->containerId, row.ContainerId) << row.Record->name;
        EXPECT_EQ(row.Record->containerVersion, 1) << row.Record->name;
        EXPECT_EQ(HexOf(storage::RecordPlan::Of(*row.Record).descriptionBlock), row.Description) << row.Record->name;
        EXPECT_TRUE(LevelDataFacade().IsTypeSupported(*row.Record)) << row.Record->name;
    }
    // The loop shows that what is in the table is supported, and the equal count shows that
    // nothing else is. A class known to the facade but missing from the table fails here.
    EXPECT_EQ(LevelDataFacade().SupportedTypes().size(), std::size(rows));

    // The description from this record's row, 250100C8, comes back inside the full output, so a
    // file carries the form in which it was written.
    MiscDataContainer misc{true};
    EXPECT_EQ(HexOf(storage::JexoSerializer::Serialize(misc)), "01190001001300000004001700000001000000250100C82501");
    // SerializeFields gives the values without the description. Numbers stand low byte first: 1201
    // is 0x04B1 and comes out as B1040000, and 1000 comes out as E8030000.
    AdditionalLevelsDataContainer levels{{{3, 1201}}, {{1201, 1000}}, 7};
    EXPECT_EQ(HexOf(storage::JexoSerializer::SerializeFields(levels)),
              "010003000000B10400000100B1040000E803000007000000FFFFFFFF");
}

struct SaveFilesTest : SaveDataTest {
    // Overwrites each file whose name begins with the key, so numbered copies such as
    // player_data_back01 are hit too. Opening the stream empties the file before the text goes in.
    // The folder has to exist, because the directory iterator throws otherwise, so something must
    // have been saved first.
    static void Damage(const std::string& key) {
        for (const auto& file : std::filesystem::directory_iterator(Folder())) {
            if (file.path().filename().string().starts_with(key)) std::ofstream(file.path()) << "damaged";
        }
    }
};

// The fields checked here start with something other than zero. A record that was merely zeroed
// when its file is absent would fail.
TEST_F(SaveFilesTest, StartWithTheirOwnValues) {
    EXPECT_EQ(Stored<TooltipDataWrapper>()->NextTooltipShowAt, 2);
    EXPECT_EQ(Stored<CrashLevelReloaderDataWrapper>()->OrvilId, -1);
    EXPECT_EQ(Stored<ExtraPiecesDataWrapper>()->LastSentSegmentIndex, -1);
    auto notifications = Stored<NotificationsDataWrapper>();
    EXPECT_EQ(notifications->AppInstallDay, DateTime::Now().Day());
    EXPECT_EQ(notifications->AppInstallMonth, DateTime::Now().Month());
    EXPECT_EQ(notifications->LastPhraseIndexSRNotif, -1);
    EXPECT_EQ(notifications->LastPhraseIndexDailyNotif, -1);
    EXPECT_FALSE(std::filesystem::exists(Folder()));  // reading writes nothing
}

TEST_F(SaveFilesTest, AreReadFromAnOlderCopyOrStartAnewWhenDamaged) {
    ExpectLogged("Required version not equal to supported");
    // Two changes in a row give the storage an older copy to fall back on. After the restart only
    // the first change is checked, since a copy made before the second one holds it as well.
    Player->SetIsVibrationEnabled(false);
    Player->SetLevelsAttempts(2);
    std::ofstream(Folder() + "/player_data_back01") << "damaged";
    Restart();
    EXPECT_FALSE(Player->IsVibrationEnabled());
    // The 100 in the report equals the character code of 'd', the first byte of the damaged text.
    EXPECT_THAT(Reports(), ElementsAre("SyncPlayerDataContainer Container/invalid_value/SyncPlayerDataContainer/"
                                       "[Serializer] Required version not equal to supported. required 100"));
    // Now no copy can be read, so the record starts anew with vibration on. The save and restart
    // that follow show that damaged files do not keep new ones from being written and read.
    Damage("player_data");
    Restart();
    EXPECT_TRUE(Player->IsVibrationEnabled());
    Player->SetLevelsAttempts(3);
    Restart();
    EXPECT_EQ(Player->LevelsAttempts(), 3);
}

TEST_F(SaveFilesTest, ReportWhatCannotBeWrittenAndKeepTheFile) {
    ExpectLogged("too long string");
    auto wrapper = OrvilDataWrapper::Create(*Storage);
    wrapper->Data()->ETagBonus = "kept";
    wrapper->Write();
    Native->TakeCalls();
    // One byte over the limit of 65535, the largest number that two bytes can hold. Neither Write
    // nor GetBytes throws: one returns a failed result, the other empty bytes. Each is used for
    // the reports because their number does not matter, only that they all say the same.
    wrapper->Data()->ETagBonus = std::string(65536, 'x');
    EXPECT_FALSE(wrapper->Write().IsSuccess);
    EXPECT_THAT(wrapper->GetBytes(), IsEmpty());
    EXPECT_THAT(Reports(), testing::Each("OrvilDataContainer Container/invalid_value/OrvilDataContainer/Try serialize "
                                         "too long string. length (bytes): 65536. limit: 65535"));
    EXPECT_EQ(Stored<OrvilDataWrapper>()->ETagBonus, "kept");
}

TEST_F(SaveFilesTest, RefuseRecordsThatAreNotTheGames) {
    ExpectLogged("'HistoryRecord' is not supported");
    // HistoryRecord is an element of HistoryDataContainer and has no row in the table, so it
    // cannot be stored by itself. The refusal shows as empty bytes and a report, not as an
    // exception.
    auto foreign = std::make_shared<HistoryRecord>();
    EXPECT_THAT(BinaryDataFacadeDecorator::Serialize(foreign), IsEmpty());
    EXPECT_THAT(Reports(), ElementsAre("HistoryRecord Container/invalid_value/HistoryRecord/Type 'HistoryRecord' is "
                                       "not supported by 'LevelDataFacade' facade"));
}

// ---- What records do by themselves ----

TEST_F(SaveFilesTest, HistoryCountsTheLastSevenDays) {
    HistoryDataContainer history;
    auto now = static_cast<uint32_t>(DateTime::Now().UnixSeconds());
    // The ages lie on both sides of the limit. Eight days and exactly seven days (604800 seconds)
    // are out, one second less than seven days and 0 are in, which makes 2.
    for (uint32_t age : {8 * 86400, 7 * 86400, 7 * 86400 - 1, 0}) history.History.push_back({1, now - age});
    EXPECT_EQ(history.Last7DaysCount(), 2);
    // The text is in UTC and puts the month before the day: this is 3 July.
    EXPECT_EQ((HistoryRecord{1, 1720015509}.DateTime()), "07/03/2024 14:05:09");
}

TEST(SaveRecords, KeepDatesToTheSecond) {
    DailyStreakDataContainer streak;
    // The 900 milliseconds are cut off, not rounded up to the next second. A date that was never
    // set reads as the start of Unix time.
    streak.SetLastStreakDate(DateTime(2024, 7, 3, 12, 0, 0, 900));
    EXPECT_EQ(streak.LastStreakDate(), DateTime(2024, 7, 3, 12));
    EXPECT_EQ(AffirmationDataContainer().GreetingAffirmationLastShowTime(), DateTime(1970, 1, 1));
}

TEST(SaveRecords, CountCompletionsInOneByte) {
    GameStatsDataContainer stats;
    // The counter does not stop at its highest value: the 255th call gives 255 and the 256th wraps
    // round to 0.
    for (int i = 0; i < 255; ++i) stats.IncreaseCompletionByOrvilId(4);
    EXPECT_EQ(stats.GetCompletionsByOrvilId(4), 255);
    stats.IncreaseCompletionByOrvilId(4);
    EXPECT_EQ(stats.GetCompletionsByOrvilId(4), 0);
    stats.SetWindowNumberOpenCount("", 5);
    EXPECT_EQ(stats.GetWindowNumberOpenCount(""), 0);
}

TEST(SaveRecords, FindThePlayersMagnetSegment) {
    MagnetGridBalanceDataContainer balance{{{10, 5}, {20, 6}, {30, 7}}};
    struct Case {
        float Ppm;
        int Place;
        int Force;
    };
    // The first number of an entry is the highest Ppm it covers, that value included. So 20 still
    // belongs to place 1, while 20.5 goes on to place 2. The last entry has no upper end: 31 is
    // above its 30 and stays there.
    for (const Case& c : {Case{0, 0, 5}, Case{20, 1, 6}, Case{20.5f, 2, 7}, Case{31, 2, 7}}) {
        EXPECT_EQ(static_cast<int>(balance.GetPlayerSegment(c.Ppm)), c.Place) << c.Ppm;
        EXPECT_EQ(balance.GetMagnetForceForSegment(balance.GetPlayerSegment(c.Ppm)), c.Force) << c.Ppm;
    }
    // Only three entries were given and none of them serves VeryFast. The answer is then the force
    // of the first entry, 5, not that of the nearest one.
    EXPECT_EQ(balance.GetMagnetForceForSegment(Segment::VeryFast), 5);
}

TEST(SaveRecords, KeepLevelTimesEachOnce) {
    LevelsVisibilityDataContainer levels;
    levels.SetLevelTime(0, 30);
    levels.SetLevelTime(1, 10);
    // A second time for the same level replaces the first. The total is 50 + 10 = 60, not 90, and
    // the count stays at 2.
    levels.SetLevelTime(0, 50);
    EXPECT_EQ(levels.RecordedLevelsCount(), 2);
    EXPECT_EQ(levels.GetTotalTime(), 60);
    EXPECT_FALSE(levels.IsRecordedTimeForLevel(2));
}

TEST(SaveRecords, UnlockSpecialLevelsInOrder) {
    ExtraPiecesData data;
    // Levels below LevelIndex are open. The level at LevelIndex itself opens only with
    // IsLastLevelUnlocked.
    data.LevelIndex = 2;
    EXPECT_TRUE(data.IsLevelUnlocked(1));
    EXPECT_FALSE(data.IsLevelUnlocked(2));
    data.IsLastLevelUnlocked = true;
    EXPECT_TRUE(data.IsLevelUnlocked(2));

    // The levels are completed out of order on purpose. Cutting to 2 keeps the two that were
    // completed first, 0 and 2, and not the two lowest numbers.
    for (uint8_t level : {0, 2, 1}) data.CompleteLevel(level);
    data.CutCompletedLevels(2);
    EXPECT_TRUE(data.IsLevelCompleted(0) && data.IsLevelCompleted(2));
    EXPECT_FALSE(data.IsLevelCompleted(1));
    // Setting the count of level 3 leaves the levels before it at 0. Asking for a level past the
    // end also gives 0.
    data.SetPiecesInLevelCount(3, 40);
    EXPECT_EQ(data.GetPiecesInLevel(0), 0);
    EXPECT_EQ(data.GetPiecesInLevel(3), 40);
    EXPECT_EQ(data.GetPiecesInLevel(5), 0);
    data.AppendLevel(100);
    // Level ids can be changed only where one already stands. With a single id at index 0, both -1
    // and 1 are out of range and are ignored, so the list does not grow.
    data.SetLevelId(-1, 7);
    data.SetLevelId(1, 7);
    EXPECT_THAT(data.GetLevelIds(), ElementsAre(100));

    data.SegmentParams.Period = 7;
    data.NextEventStartTimestamp = 1000;
    data.EventState = EventState::Finished;
    // Clears the progress of the event but keeps what outlives it: the segment parameters and the
    // start time of the next event.
    data.ClearAll();
    EXPECT_EQ(data.GetLevelsCount(), 0);
    EXPECT_FALSE(data.IsLevelUnlocked(1));
    EXPECT_EQ(data.EventState, EventState::NotStarted);
    EXPECT_EQ(data.SegmentParams.Period, 7);
    EXPECT_EQ(data.NextEventStartTimestamp, 1000);
}

TEST(SaveRecords, KeepThePurse) {
    IapEconomyDataContainer economy;
    economy.AddCurrency(1, 80);
    economy.RemoveCurrency(1, 50);
    EXPECT_EQ(economy.GetCurrency(1), 30u);
    // The amounts are unsigned, so taking 50 from 30 has to end at 0 and must not wrap round to a
    // huge number. The emptied currency keeps its entry, while taking from currency 3, which was
    // never added, creates none.
    economy.RemoveCurrency(1, 50);
    economy.RemoveCurrency(3, 50);
    EXPECT_THAT(economy.GetCurrencies(), ElementsAre(std::pair<const uint8_t, uint32_t>(1, 0)));

    // A game is known by both numbers together and is held once, however often it is added. One
    // removal therefore ends (5, 0) and leaves (5, 1) alone.
    economy.AddFocusModeGame(5, 0);
    economy.AddFocusModeGame(5, 0);
    economy.AddFocusModeGame(5, 1);
    economy.RemoveFocusModeGame(5, 0);
    EXPECT_FALSE(economy.IsFocusMode(5, 0));
    EXPECT_TRUE(economy.IsFocusMode(5, 1));
    // Marking twice must not list the same game twice for removal.
    economy.MarkLevelForFocusModeRemove(5, 1);
    economy.MarkLevelForFocusModeRemove(5, 1);
    EXPECT_EQ(economy.GetFocusModeGamesToRemove().size(), 1u);
}

TEST(SaveRecords, ListLevelsOfTheDeviceOnce) {
    AssetsManagerDataContainer assets;
    assets.AddDownloadedLevel(5);
    // The second add changes nothing, so a single removal is enough to make the level count as not
    // downloaded. Removing 7, which is not in the list, does no harm.
    assets.AddDownloadedLevel(5);
    assets.RemoveDownloadedLevel(7);
    EXPECT_THAT(assets.DownloadedLevelIds, ElementsAre(5));
    assets.RemoveDownloadedLevel(5);
    EXPECT_FALSE(assets.IsLevelDownloaded(5));
}

}  // namespace
}  // namespace vellicor::savedata
