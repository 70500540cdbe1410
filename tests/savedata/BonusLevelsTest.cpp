/*
 * Checks how bonus levels are drawn from a client catalogue and given places in the player's
 * scroll. Offer fills the fake catalogue and Draw takes from it directly, while the issuing tests
 * go through AdditionalLevelsProvider, which draws levels and records their place and date. Both
 * providers share the fixture's storage, so a Restart shows whether a record reached the disk.
 * Places reads that record in its stored order.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <set>

#include "tests/savedata/SaveDataTest.h"

namespace vellicor::savedata {
namespace {

using testing::ElementsAre;

struct BonusLevelsTest : SaveDataTest {
    AdditionalLevelsProvider& Issued() { return Player->AdditionalLevels(); }
    ClientAdditionalLevelsCatalogProvider& Offered() { return Issued().ClientCatalogProvider(); }
    static uint32_t DaysAgo(int days) { return static_cast<uint32_t>(DateTime::Now().AddDays(-days).UnixSeconds()); }
    // The provider works on the list it got from GenerateCatalog, so changing Catalog->Levels has
    // no effect until that is called. The counter is reset last, so that it counts just the
    // catalogues made later by drawing.
    void Offer(Ids ids, int days = 20) {
        Catalog->Levels.clear();
        for (int id : ids) Catalog->Levels.push_back({id, DaysAgo(days)});
        Offered().GenerateCatalog();
        Catalog->Generated = 0;
    }
    Ids Draw(int count) {
        std::vector<ClientCatalogAdditionalLevel> levels;
        Ids ids;
        // Minus one marks a refused draw, which an empty list could not be told from.
        if (!Offered().TryGetAdditionalLevels(count, 14, levels)) return {-1};
        for (const auto& level : levels) ids.push_back(level.OrvilLevelId);
        return ids;
    }
    Ids Places() {
        Ids places;
        auto data = Stored<AdditionalLevelsDataWrapper>();
        for (const AdditionalLevelData& level : data->AdditionalLevelDataModels) places.push_back(level.IndexInScroll);
        return places;
    }
};

TEST_F(BonusLevelsTest, AreDrawnFromTheEndOfTheCatalogue) {
    Offer({1, 2, 3, 4});
    EXPECT_THAT(Draw(2), ElementsAre(4, 3));
    // The second draw empties the catalogue without making a new one. That happens with the next
    // draw, which begins at the end again with 4.
    EXPECT_THAT(Draw(2), ElementsAre(2, 1));
    EXPECT_EQ(Catalog->Generated, 0);
    EXPECT_THAT(Draw(1), ElementsAre(4));
    EXPECT_EQ(Catalog->Generated, 1);
    // Five can't be had from a catalogue of four, even a new one, so the draw fails as a whole
    // instead of giving fewer.
    EXPECT_THAT(Draw(5), ElementsAre(-1));
}

TEST_F(BonusLevelsTest, AreNewToThePlayerWhereThatIsPossible) {
    Offer({1, 2, 3, 4, 5});
    Catalog->Levels[4].AvailableDate = DaysAgo(3);  // 5 came into the catalogue lately
    Offered().GenerateCatalog();
    // Ten and fifteen days lie on either side of the 14 that Draw passes, and level 3 was played
    // just now. The order expected below is the untouched 1, then 2, the recent 5, then 4, and 3
    // last.
    Issued().IssueLevel(4, DateTime::Now().AddDays(-10));
    Issued().IssueLevel(2, DateTime::Now().AddDays(-15));
    Player->LevelsData().UpdateLastProgressDateByOrvilId(3);
    EXPECT_THAT(Draw(1), ElementsAre(1));
    // After the first draw four levels are left, too few for five, so the catalogue is made anew.
    // Level 1 was drawn but not issued, so it leads again.
    EXPECT_THAT(Draw(5), ElementsAre(1, 2, 5, 4, 3));
}

TEST_F(BonusLevelsTest, ComeAgainOnlyOnceAllOthersHaveCome) {
    constexpr double Hour = 3600, Day = 24 * Hour;
    // The pauses put the earlier issues once well inside and once outside the 14 days passed
    // below.
    for (const double pause : {Hour, 20 * Day}) {
        Issued().ClearAll();
        Offer({1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12}, 100);
        Ids came;
        // Six rounds of five places, from 60 to 89, give 30 levels out of twelve, so each round
        // after the second has to repeat some.
        for (int place = 60; place < 90; place += 5) {
            ASSERT_TRUE(Issued().TryToIssueAdditionalLevels(5, 14, place));
            Restart();
            Frame(pause);
            AdditionalLevelData level;
            // Stops at the first place without a level; the size check after the loop then shows
            // that one was missing.
            for (int i = 0; i < 5 && Issued().TryGetAdditionalLevelData(place + i, level); ++i)
                came.push_back(level.OrvilId);
        }
        ASSERT_EQ(came.size(), 30u);
        EXPECT_EQ(std::set(came.begin(), came.begin() + 12).size(), 12u) << testing::PrintToString(came);
        for (auto level = came.begin(); level != came.end(); ++level) {
            const auto again = std::find(level + 1, came.end(), *level);
            // A level may come again at the earliest eight places later: twelve levels less the
            // five of one round is seven, and the distance must be greater.
            ASSERT_TRUE(again == came.end() || again - level > 12 - 5) << testing::PrintToString(came);
        }
    }
}

TEST_F(BonusLevelsTest, TakeThePlacesAfterTheRegularOnes) {
    Offer({11, 12, 13});
    // Level 13 stands last in the catalogue and takes place 500, 12 takes 501, and 502 stays free.
    // A request for no levels is refused.
    ASSERT_TRUE(Issued().TryToIssueAdditionalLevels(2, 14, 500));
    EXPECT_FALSE(Issued().TryToIssueAdditionalLevels(0, 14, 500));
    Restart();
    AdditionalLevelData level;
    ASSERT_TRUE(Issued().TryGetAdditionalLevelData(500, level));
    EXPECT_EQ(level.OrvilId, 13);
    EXPECT_FALSE(Issued().TryGetAdditionalLevelData(502, level));
    uint32_t date = 0;
    EXPECT_TRUE(Issued().TryGetLastIssueDateByOrvilId(13, date));
    EXPECT_EQ(date, DaysAgo(0));
}

TEST_F(BonusLevelsTest, StayFindableWhenTheyAreReplacedInAnyOrder) {
    Offer({1, 2, 3, 4, 5, 6});
    AdditionalLevelData level;
    // The places are filled out of order, yet the stored list is sorted by place.
    for (int place : {505, 500, 503}) ASSERT_TRUE(Issued().TryToReplaceAdditionalLevel(place, 14, level));
    EXPECT_THAT(Places(), ElementsAre(500, 503, 505));
    // Replacing at a taken place exchanges the level and adds no entry, so the count stays at
    // three.
    ASSERT_TRUE(Issued().TryToReplaceAdditionalLevel(503, 14, level));
    EXPECT_EQ(Issued().LevelsCount(), 3);
    AdditionalLevelData found;
    ASSERT_TRUE(Issued().TryGetAdditionalLevelData(503, found));
    EXPECT_EQ(found.OrvilId, level.OrvilId);

    Issued().ClearAll();
    for (int place : {500, 505}) Issued().TryToReplaceAdditionalLevel(place, 14, level);
    // Takes off the bonus levels that lie before the index. With bonuses at 500 and 505, 503 has
    // one before it and gives 502; 505 doesn't count itself and gives 504; 506 has two and gives
    // 504 as well.
    EXPECT_EQ(Issued().GetIndexWithoutBonusLevels(503), 502);
    EXPECT_EQ(Issued().GetIndexWithoutBonusLevels(505), 504);
    EXPECT_EQ(Issued().GetIndexWithoutBonusLevels(506), 504);
}

TEST_F(BonusLevelsTest, OfOtherDevicesAndOlderVersionsArePutInOrder) {
    auto received = std::make_shared<AdditionalLevelsDataContainer>();
    received->AdditionalLevelDataModels = {{505, 1}, {500, 2}};
    auto file = AdditionalLevelsDataWrapper::Create(*Storage);
    // A copy goes into the file, so that the received list is still unsorted when it is handed
    // over directly below. Both ways in have to cope with the wrong order.
    file->SetNewData(std::make_shared<AdditionalLevelsDataContainer>(*received));
    file->Write();
    EXPECT_THAT(Places(), ElementsAre(500, 505));
    Issued().UpdateLevelsDataContainer(received);
    AdditionalLevelData level;
    EXPECT_TRUE(Issued().TryGetAdditionalLevelData(500, level));
}

}  // namespace
}  // namespace vellicor::savedata
