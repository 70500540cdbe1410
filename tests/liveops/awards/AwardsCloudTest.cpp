/*
 * Checks how awards from elsewhere join those of the running game. In the first test two installs
 * sync in turn: the second builds lower progress of its own before it syncs, so the merge has a
 * conflict to settle. The second test hands bytes straight to a provider, first of the old format
 * and then unreadable ones, and looks at the shelf, the message and the reported exceptions.
 */
#include "liveops/adapters/sync/SyncAwardsProvider.h"
#include "tests/liveops/awards/AwardsTest.h"
#include "tests/savedata/sync/CloudTest.h"
#include "tests/storage/legacy/CloudCopies.h"

namespace vellicor::awards {
namespace {

class AwardsCloudTest : public savedata::CloudTest {};

TEST_F(AwardsCloudTest, WhatOneDeviceHasWonStandsOnTheOther) {
    Install();
    ServeTestAwards();
    Settle();
    Awards().ClaimAwards({{MarchCup, AwardType::Challenge}, {202703, AwardType::Challenge}, {Trophy}}, true);
    // The March cup is won with 31 of 31. The other cup stops at 5 and does not appear on the
    // second device.
    Awards().SetChallengeAwardsValues({{MarchCup, 31, 31}, {202703, 5, 31}});
    SyncNow();

    Install();
    ServeTestAwards();
    WaitForServices();
    Awards().ClaimAward({MarchCup, AwardType::Challenge});
    Awards().SetChallengeAwardValues({MarchCup, 5, 31});
    Settle();
    SyncNow();
    Running().Frames(10);
    EXPECT_THAT(Shelf(), testing::ElementsAre("202603 Accepted", "2000007 Accepted"));
    // The win replaced 5 of 31 here, yet an award that came from the cloud is not counted as new.
    EXPECT_EQ(Awards().GetTotalUnwatched(), 0);
}

TEST_F(AwardsTest, ACloudCopyOfTheOldFormatIsMigratedAndGarbageIsRefused) {
    adapters::SyncAwardsProvider provider(&Awards());
    std::string message;
    provider.SetData(tests::LegacyAwards(), true, 0, message);
    EXPECT_EQ(message, "");
    Settle();
    EXPECT_THAT(Shelf(), testing::ElementsAre("1000002 Accepted flagged"));

    const storage::Bytes garbage{1, 2, 3};
    provider.SetData(garbage, true, 0, message);
    EXPECT_THAT(message, testing::StartsWith("awards V0 read failed!"));
    // For version 1 the failure is looked for among the reported exceptions, not in the message.
    // The shelf keeps its one award after both.
    provider.SetData(garbage, true, 1, message);
    EXPECT_THAT(Sent.Take("game_handled_exception"), testing::Contains(testing::HasSubstr(R"("version":"2.8.1","source":"SetSyncData")")));
    EXPECT_EQ(Shelf().size(), 1u);
}

}  // namespace
}  // namespace vellicor::awards
