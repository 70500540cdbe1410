/*
 * Pins down the goals records without a running game: the bytes they are stored as, the complaints
 * their validation gives and the arithmetic behind the day's progress. The tests share no state.
 * They build a value in place, hand it to a record or a static helper and compare the outcome with
 * a literal. A failure in the byte tests means that stored data and the current code no longer
 * agree on a layout.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "liveops/goals/TodaysGoalsAnalytics.h"
#include "liveops/goals/progress/TodaysGoalsSettingsLoader.h"
#include "liveops/goals/records/TodaysGoalsCacheRecords.h"
#include "liveops/goals/records/TodaysGoalsStateRecords.h"
#include "liveops/goals/uidata/TodaysGoalsProgressCalculator.h"
#include "tests/support/StoredForm.h"

namespace vellicor::goals {
namespace {

using tests::FrameOf, tests::HexOf;

TEST(GoalsRecordsTest, TheCloudsCopyHasItsPublishedBytes) {
    // Two hex digits make one byte, so zeros(9) adds 18 characters.
    const auto zeros = [](int count) { return std::string(2 * count, '0'); };
    // Neighbouring literals are joined before the + applies, so the quoted block up to the final
    // 05 stands in front of the first run of zeros.
    EXPECT_EQ(HexOf(TodaysGoalsSyncData{{}, TodaysGoalsLevelsProviderData(), TodaysGoalsRewardsProviderData()}),
              "0103000100130000005c006f00000059000000"
              "0505010402060307040805d5"
              "040901cd02cd03c804cc051506cd070a08d3cdcc09c8"
              "150100cd"
              "0a0101d3d0cc"
              "060901cc02cc03d504c805c806ce07cc08c809c8"
              "070401cc02ce03ce04c8"
              "080201ce02d109"
              "090400d001c803d2d004c8"
              "05" +
                  zeros(9) + "ffffffff" + zeros(13) + "01000000ffffffff" + zeros(20) + "ffffffff" + zeros(17 + 10 + 4));
}

TEST(GoalsRecordsTest, RepliesAndFilesHaveTheirPublishedLayouts) {
    EXPECT_EQ(HexOf(TodaysGoalsWidgetData{86400, 0.5f, true}),
              "01080001001300000008001b00000009000000100301cd02d503c810805101000000003f01");
    // EndsWith pins the tail and leaves the front of the record unchecked.
    EXPECT_THAT(HexOf(TodaysGoalsBackendBalanceModel{"a", 7, {"b"}}), testing::EndsWith("010301d002cd03d1d0"
                                                                                        "01"
                                                                                        "010061"
                                                                                        "07000000"
                                                                                        "0100010062"));
    // From here on the records are default-constructed, so the sizes are those of empty values. A
    // differing number means that the layout or one of the type's identifying numbers has changed.
    EXPECT_EQ(FrameOf(TodaysGoalsBackendContentModel()), "type 2, 18 bytes, class 2");
    EXPECT_EQ(FrameOf(TodaysGoalsCachedSyncDataContainer()), "type 4, 105 bytes, class 25");
    EXPECT_EQ(FrameOf(TodaysGoalsTasks()), "type 5, 16 bytes, class 12");
    EXPECT_EQ(FrameOf(TodaysGoalsLevelsProviderData()), "type 6, 20 bytes, class 6");
    EXPECT_EQ(FrameOf(CacheManagerData()), "type 7, 30 bytes, class 13");
    EXPECT_EQ(FrameOf(TodaysGoalsRewardsProviderData()), "type 9, 10 bytes, class 7");
    EXPECT_EQ(FrameOf(TodaysGoalsSegmentDataModel()), "type 10, 26 bytes, class 17");
    EXPECT_EQ(FrameOf(ResourceManagerData()), "type 11, 45 bytes, class 18");
    EXPECT_EQ(FrameOf(TodaysGoalsRewardsContentModel()), "type 12, 5 bytes, class 22");
    EXPECT_EQ(FrameOf(TodaysGoalsSettingsModel()), "type 13, 6 bytes, class 23");
    EXPECT_EQ(FrameOf(TodaysGoalsLevelsPackContentModel()), "type 14, 5 bytes, class 24");
    EXPECT_EQ(FrameOf(TodaysGoalsData()), "type 15, 32 bytes, class 4");
    EXPECT_EQ(FrameOf(TodaysGoalsBalance()), "type 16, 15 bytes, class 20");
}

TEST(GoalsRecordsTest, AuthoredContentIsChecked) {
    // Also checks that the two results agree: a record is valid exactly when it leaves the error
    // text empty.
    const auto faultOf = [](const auto& record) {
        std::string error;
        const bool isValid = record.IsValid(error);
        EXPECT_EQ(isValid, error.empty());
        return error;
    };
    const auto hours = [&](const char* allotted, const char* start) {
        return faultOf(TodaysGoalsSettingsModel{{{"tdg_allotted_time", allotted}, {"tdg_start_time", start}}});
    };
    EXPECT_EQ(hours("24", "0"), "");
    // Text that is no number passes validation; the range check applies to values that can be
    // read.
    EXPECT_EQ(hours("abc", "abc"), "");
    // Zero is refused as an allotted time but was accepted above as a start, because the lower
    // bounds differ.
    EXPECT_EQ(hours("0", "0"), "tdg_allotted_time has wrong value: 0. tdg_allotted_time can be > 0 and <= 24");
    EXPECT_EQ(hours("1", "25"), "tdg_start_time has wrong value: 25. tdg_start_time can be >= 0 and <= 24");

    const TodaysGoalsSegment first{{{"a", 1}}, true, 0}, second{{{"a", 1}}, false, 5};
    EXPECT_EQ(faultOf(TodaysGoalsBalance{{first, second}}), "");
    EXPECT_EQ(faultOf(TodaysGoalsBalance{{second}}), "Wrong number of default segments: 0");
    // One default segment is present here, so the complaint comes from the two segments that share
    // the value 5.
    EXPECT_EQ(faultOf(TodaysGoalsBalance{{first, second, second}}), "Min activity duplicated: 5");
    EXPECT_EQ(faultOf(TodaysGoalsTasks{{{"a"}, {"b", true}}}), "Task: Alt is null or empty");
}

TEST(GoalsRecordsTest, PercentsAreReadWithAPointOrNotAtAll) {
    EXPECT_THAT(TodaysGoalsSettingsLoader::TryParsePercents(" 33.5, 16.5 ,50"), testing::ElementsAre(33.5f, 16.5f, 50));
    // One bad entry voids the whole list: "30,x" gives nothing rather than 30.
    for (const char* text : {"", "30,,70", "30,x", "30;70", "nan"}) {
        EXPECT_THAT(TodaysGoalsSettingsLoader::TryParsePercents(text), testing::IsEmpty()) << text;
    }
}

TEST(GoalsRecordsTest, ReportsAreCutBetweenCharacters) {
    EXPECT_EQ(TodaysGoalsAnalyticsUtils::Truncate("äöü", 3), "äöü");
    // The limit does not count bytes, as each umlaut takes two in UTF-8. The emoji counts as two,
    // so with a limit of 2 it no longer fits behind the "a" and is dropped whole. A negative limit
    // cuts nothing.
    EXPECT_EQ(TodaysGoalsAnalyticsUtils::Truncate("äöü", 2), "äö");
    EXPECT_EQ(TodaysGoalsAnalyticsUtils::Truncate("a😀b", 2), "a");
    EXPECT_EQ(TodaysGoalsAnalyticsUtils::Truncate("abc", -1), "abc");
}

TEST(GoalsProgressTest, EachGoalIsAThirdOfTheDay) {
    using Calculator = TodaysGoalsProgressCalculator;
    const auto goal = [](int value, int target, bool isAnimated = true) {
        return std::make_shared<TodaysGoalsUiGoalModel>(TodaysGoalsUiGoalModel{
            .Value = value, .Goal = target, .IsNeedAnimation = isAnimated, .IsComplete = value >= target});
    };
    // The 7 of 5 counts as a full third and no more, or the sum would exceed 1.
    EXPECT_EQ(Calculator::CalculateGoalsProgress({goal(7, 5), goal(1, 1), goal(3, 3)}), 1.0f);
    EXPECT_EQ(Calculator::CalculateGoalsProgressPercents({goal(1, 2), goal(2, 4), goal(3, 6)}), 50);
    // 3/8 of one third is 12.5 percent. The goal with target 0 adds nothing, and the divisor stays
    // 3 although two goals are passed.
    EXPECT_EQ(Calculator::CalculateGoalsProgressPercents({goal(3, 8), goal(5, 0)}), 12) << "12.5 rounds to even";
    // The first block ends at 33 percent, which 0.30 to 0.40 crosses. The step from 0.34 to 0.60
    // stays inside the second block, which ends at 66.
    EXPECT_TRUE(Calculator::HasReachedBlock(0.30f, 0.40f, {33, 33, 34}));
    EXPECT_FALSE(Calculator::HasReachedBlock(0.34f, 0.60f, {33, 33, 34}));
    EXPECT_TRUE(Calculator::HasReachedGoal({goal(1, 2), goal(2, 2)}));
    EXPECT_FALSE(Calculator::HasReachedGoal({goal(1, 2), goal(2, 2, false)}));

    const TodaysGoalsUiGoals goals = {goal(2, 2), goal(1, 2), goal(3, 3), goal(2, 4, false)};
    TodaysGoalsUiGoals animated;
    EXPECT_TRUE(Calculator::TryFilterGoalsToAnimate(goals, animated));
    // The goal without animation is left out, and the finished ones come before the unfinished
    // one.
    EXPECT_THAT(animated, testing::ElementsAre(goals[2], goals[0], goals[1]));
    EXPECT_EQ(Calculator::TryGetUnfinishedGoalWithProgress(goals), goals[1]) << "a tie keeps the earlier one";
}

}  // namespace
}  // namespace vellicor::goals
