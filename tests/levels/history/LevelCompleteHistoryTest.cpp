/*
 * Checks the dated list of first completions, which answers how many levels were finished in the
 * last days and is merged between devices. Levels are completed by raising the game's event with
 * the clock set to the wanted date. The results are read back from storage and not from the
 * history object, so each check also proves that the change was saved.
 */
#include "levels/history/LevelCompleteHistory.h"

#include <gmock/gmock.h>

#include "game/events/VellicorGameEvents.h"
#include "levels/model/LevelModel.h"
#include "tests/savedata/SaveDataTest.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::levels {
namespace {

using testing::ElementsAre;

struct LevelCompleteHistoryTest : savedata::SaveDataTest {
    std::shared_ptr<game::VellicorGameEvents> Events = std::make_shared<game::VellicorGameEvents>();
    std::shared_ptr<LevelCompleteHistory> History;

    // The history is built on Storage, which is ready only after the base class has set up.
    // TearDown goes the other way round and drops the history first.
    void SetUp() override {
        SaveDataTest::SetUp();
        History = std::make_shared<LevelCompleteHistory>(*Storage);
        History->Initialize(*Events);
    }
    void TearDown() override {
        History = nullptr;
        SaveDataTest::TearDown();
    }
    // The event carries no date, so the clock must be set before it is raised.
    void Complete(int id, DateTime date, bool isFirst = true, int place = 5) {
        Time->SetLocal(date);
        auto level = LevelModel::CreateForSomeLevel(id, 0, LevelType::Progression, "", nullptr, true, place);
        level->Data->IsFirstComplete = isFirst;
        Events->LevelComplete(level.get(), false);
    }
    savedata::Ids Recorded() {
        savedata::Ids ids;
        auto stored = Stored<savedata::HistoryDataWrapper>();
        for (const auto& record : stored->History) ids.push_back(record.OrvilId);
        return ids;
    }
};

TEST_F(LevelCompleteHistoryTest, CountsFirstCompletionsOfTheLastDays) {
    Complete(1, {2026, 3, 1, 12, 0, 0}, true, 0);  // the tutorial
    Complete(2, {2026, 3, 1, 12, 0, 0}, false);
    Complete(3, {2026, 3, 1, 12, 0, 0});
    Complete(4, {2026, 3, 1, 12, 0, 1});
    Complete(5, {2026, 3, 1, 12, 0, 1});
    // Level 1 is left out for its place 0 and level 2 because it was no first completion.
    EXPECT_THAT(Recorded(), ElementsAre(3, 4, 5));

    Complete(6, {2026, 3, 31, 12, 0, 1});  // 30 days after the second
    // Level 3 is now 30 days and one second old and is dropped. Levels 4 and 5 are exactly 30 days
    // old and stay, so the limit itself still counts.
    EXPECT_THAT(Recorded(), ElementsAre(4, 5, 6));
    EXPECT_EQ(History->GetCompletedLevelsCountInLastDays(30), 3);
    EXPECT_EQ(History->GetCompletedLevelsCountInLastDays(7), 1);
    Time->SetLocal({2026, 4, 20});
    EXPECT_EQ(History->GetCompletedLevelsCountInLastDays(7), 0);

    Time->SetLocal({2026, 3, 20});  // the player has set the clock back
    Complete(7, {2026, 3, 20});
    // Records are kept by date and not by arrival: the 20th goes in before the 31st, although the
    // latter now lies in the future.
    EXPECT_THAT(Recorded(), ElementsAre(4, 5, 7, 6));
}

TEST_F(LevelCompleteHistoryTest, TakesOverWhatOtherDevicesKnow) {
    ExpectLogged("The data ends too early");
    Complete(1, {2026, 3, 1});
    Complete(2, {2026, 3, 10});
    // Taken before the merge, so it knows only levels 1 and 2.
    const storage::Bytes ofThisDevice = History->GetSyncData();

    savedata::HistoryDataContainer other;
    auto at = [](DateTime date) { return static_cast<uint32_t>(date.UnixSeconds()); };
    other.History = {{3, at({2026, 3, 5})}, {1, at({2026, 3, 6})}, {3, at({2026, 3, 11})}};
    History->SetSyncData(storage::JexoSerializer::Serialize(other));
    // Level 1 is known here and keeps its date of the 1st, so the other device's 6th is ignored.
    // Both records of level 3 are taken, since the level was unknown before the merge, and they
    // are sorted in around level 2 of the 10th.
    EXPECT_THAT(Recorded(), ElementsAre(1, 3, 2, 3));

    // Empty data, broken data and an older state of this same device must all leave the merged
    // list as it is.
    History->SetSyncData({});
    History->SetSyncData(storage::Bytes{1, 2, 3});
    History->SetSyncData(ofThisDevice);
    EXPECT_THAT(Recorded(), ElementsAre(1, 3, 2, 3));
}

}  // namespace
}  // namespace vellicor::levels
