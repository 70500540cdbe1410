/*
 * Checks how the daily challenge's progress is merged when it comes from another device or from a
 * stored copy. The first fixture plays on two installations that share a cloud and switches
 * between them, with SyncNow after each one's turn. The second hands bytes straight to the sync
 * controller or its adapter and compares the calendar before and after, with damaged, incomplete
 * and old copies.
 */
#include "liveops/adapters/sync/SyncDcProvider.h"
#include "liveops/daily/data/DailyChallengeSyncController.h"
#include "storage/serializer/JexoSerializer.h"
#include "tests/liveops/daily/DailyTest.h"
#include "tests/savedata/sync/CloudTest.h"
#include "tests/storage/legacy/CloudCopies.h"

namespace vellicor::daily {
namespace {

class DailyCloudTest : public savedata::CloudTest {
protected:
    void Arrive() {
        Settle();
        Running().Frames(20);
    }
};

TEST_F(DailyCloudTest, TwoDevicesWinAMonthTogether) {
    tests::GamePlayer& first = Install();
    Arrive();
    // The number is the last day to solve, not a count: this covers 1 to 31 January, and the call
    // for February below covers 1 to 20.
    SolveDays({2026, 1, 1}, 31);
    // January's award is marked as received on this device, which is why only February is left to
    // animate on the other one.
    ProgressStore().UpdateAwardStateForMonth({2026, 1, 1}, true);
    SolveDays({2026, 2, 1}, 20);
    LevelSender().OnLevelProgressChanged({2026, 3, 1}, 0.7f);
    SyncNow();

    // The second device is installed in May, so its own calendar begins in February.
    Install().SetDate({2026, 5, 2, 10});
    WaitForServices();
    // Days 18 to 28. With 1 to 20 from the first device February is complete, though neither
    // device has all 28 days; 18 to 20 overlap and must do no harm.
    SolveDays({2026, 2, 18}, 28);
    LevelSender().OnLevelProgressChanged({2026, 3, 1}, 0.3f);
    Arrive();
    SyncNow();
    EXPECT_EQ(CalendarPages().front(), "2025-12");
    // The higher progress wins, 0.7 over 0.3, although the lower one was entered later.
    EXPECT_EQ(Daily().GetProgressForDay({2026, 3, 1}), 0.7f);
    EXPECT_THAT(CupState(202601), testing::StartsWith("Accepted"));
    EXPECT_THAT(CupState(202602), testing::StartsWith("Accepted"));
    // The index counts from the merged calendar's first month: December is 0, January 1 and
    // February 2.
    EXPECT_THAT(CalendarData().MonthIndicesForAnimation, testing::ElementsAre(2)) << "January's cup has been shown";

    Open(first);
    first.SetDate({2026, 5, 2, 11});
    Arrive();
    SyncNow();
    EXPECT_THAT(CupState(202602), testing::StartsWith("Accepted"));
    EXPECT_EQ(Daily().GetCompletedMonthsDates().size(), 2u);
}

class DailyCopyTest : public DailyTest {
protected:
    // Returns the adapter's message, which is empty when the copy was accepted. The version tells
    // the adapter which format the bytes have.
    std::string Receive(storage::ByteView bytes, int16_t version) {
        std::string message;
        adapters::SyncDcProvider(Daily().Sync()).SetData(bytes, true, version, message);
        return message;
    }
};

TEST_F(DailyCopyTest, ADamagedCopyDoesNoHarm) {
    Begin();
    LevelSender().OnLevelProgressChanged({2026, 2, 28}, 0.5f);
    const storage::Bytes before = Daily().Sync().GetSyncData();
    EXPECT_FALSE(Daily().Sync().SetSyncData(BytesOf("garbage")));
    EXPECT_THAT(Sent.Take("game_handled_exception"), testing::Contains(testing::HasSubstr(R"("version":"3.6.0","source":"SetSyncData")")));
    EXPECT_THAT(Receive(BytesOf("garbage"), 1), testing::StartsWith("dc V1 read failed!"));
    EXPECT_EQ(Daily().Sync().GetSyncData(), before);

    // This copy has no first month, and a February of two days.
    DailyChallengeModuleDataModel copy;
    const uint32_t february = GetMonthUnixDate({2026, 2, 1});
    copy.Months[february] =
        std::make_shared<DailyChallengeMonthDataModel>(DailyChallengeMonthDataModel{february, false, true, {1, 1}});
    EXPECT_EQ(Receive(storage::JexoSerializer::Serialize(copy), 0), "");
    EXPECT_EQ(CalendarPages().size(), 4u);
    // The copy's two solved days are added, while the month keeps its 28 days instead of shrinking
    // to the copy's two.
    EXPECT_EQ(CupState(202602), "Locked 2/28");
    EXPECT_EQ(Daily().GetProgressForDay({2026, 2, 28}), 0.5f);
}

TEST_F(DailyCopyTest, ACopyOfTheOldFormatIsMerged) {
    Begin();
    EXPECT_EQ(Receive(tests::LegacyDailyChallenge(), 1), "");
    // The old copy reaches further back than the local calendar, so the first page moves to its
    // October, which has all of its 31 days.
    EXPECT_EQ(CalendarPages().front(), "2025-10");
    EXPECT_EQ(CalendarData().GetMonthByIndex(0)->Days.size(), 31u);
    EXPECT_EQ(Daily().GetProgressForDay({2025, 10, 2}), 0.25f);
    EXPECT_TRUE(Daily().Data().IsTutorialShown);
}

}  // namespace
}  // namespace vellicor::daily
