/*
 * Checks when a level's progress is written, what a reopened level finds, and how bonus levels
 * share a place. Open builds a PlayerLevelData and loads what is stored for it, so a second Open
 * shows what the first one saved. Matching a piece is the step that writes; other changes wait for
 * it.
 */
#include <gmock/gmock.h>

#include "savedata/player/PlayerLevelData.h"
#include "tests/savedata/SaveDataTest.h"

namespace vellicor::savedata {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct LevelProgressTest : SaveDataTest {
    std::shared_ptr<PlayerLevelData> Open(int id, bool isBonus = false, int indexInScroll = 0) {
        auto level = std::make_shared<PlayerLevelData>(id, isBonus, indexInScroll);
        level->UpdateLevelDataModel();
        // Progress is the share of matched pieces, so the count has to be set after loading.
        level->SetPiecesCount(3);
        return level;
    }
};

TEST_F(LevelProgressTest, IsOnTheDiskAfterEveryMatch) {
    auto level = Open(42);
    level->AddPieceFromChestToDeck("c1");
    level->SetTimeSpentPerLevelInSeconds(5);
    EXPECT_FALSE(IsStored<LevelsDataWrapper>());  // nothing matched yet
    EXPECT_FALSE(level->IsInProcess());

    level->AddEarlyPlacedPiece("p1", 2);
    // An empty id is ignored, as the count of one early piece shows below. Adding c1 a second time
    // leaves one entry too.
    level->AddEarlyPlacedPiece("", 2);
    level->MatchPiece("p1");
    level->AddPieceFromChestToDeck("c1");
    level->AddPieceFromChestToDeck("c2");
    level->SetTimeSpentPerLevelInSeconds(60);
    level->SetWasUsedHint(true);
    // This match comes last on purpose: it takes c2, the time and the hint flag to the disk with
    // it.
    level->MatchPiece("p2");
    Restart();
    level = Open(42);
    EXPECT_THAT(level->IdsOfMatchedPieces(), ElementsAre("p1", "p2"));
    EXPECT_THAT(level->ChestPiecesIdsInDeck(), ElementsAre("c1", "c2"));
    EXPECT_EQ(level->TimeSpentPerLevelInSeconds(), 60);
    EXPECT_TRUE(level->WasUsedHint());
    EXPECT_FLOAT_EQ(level->Progress(), 2 / 3.0f);
    int stage = 0;
    EXPECT_TRUE(level->TryGetEarlyPlacedStage("p1", stage));
    EXPECT_EQ(stage, 2);
    EXPECT_EQ(level->EarlyPlacedPiecesCount(), 1);

    // The last match isn't written: what follows it is the level's end, without which it has to be made again.
    level->MatchPiece("p3");
    EXPECT_EQ(level->Progress(), 1);
    EXPECT_FALSE(level->IsInProcess());
    EXPECT_EQ(Stored<LevelsDataWrapper>()->LevelsData.at(42)->MatchedPiecesIds.size(), 2u);
    // Removes the stored entry but keeps the number of pieces, so the level can be played again at
    // once.
    level->Clear();
    EXPECT_TRUE(Stored<LevelsDataWrapper>()->LevelsData.empty());
    EXPECT_EQ(level->Progress(), 0);
    EXPECT_EQ(level->PiecesCount(), 3);
}

TEST_F(LevelProgressTest, OfABonusLevelEndsWhenAnotherTakesItsPlace) {
    // The regular level 7 and the bonus level 7 at place 500 have the same id but separate
    // progress, so two levels are in progress.
    Open(7)->MatchPiece("r");
    Open(7, true, 500)->MatchPiece("a");
    EXPECT_EQ(Player->InProgressLevelsCount(), 2);
    EXPECT_THAT(Open(7, true, 500)->IdsOfMatchedPieces(), ElementsAre("a"));

    auto next = Open(8, true, 500);
    EXPECT_THAT(next->IdsOfMatchedPieces(), IsEmpty());
    // With this match level 8 takes over place 500, and the progress of bonus level 7 is gone. The
    // regular 7 isn't touched and is the one left at the end.
    next->MatchPiece("b");
    EXPECT_THAT(Open(7, true, 500)->IdsOfMatchedPieces(), IsEmpty());
    next->Clear();
    Restart();
    EXPECT_THAT(Player->LevelsData().GetInProgressLevelIds(), ElementsAre(7));
    EXPECT_EQ(Player->InProgressLevelsCount(), 1);
}

TEST_F(LevelProgressTest, TellsWhenALevelWasPlayedLast) {
    Time->SetOffset(TimeSpan(2, 0, 0));
    Open(7)->MatchPiece("p1");
    Restart();
    uint32_t date = 0;
    EXPECT_TRUE(Player->LevelsData().TryGetLastProgressDateByOrvilId(7, date));
    // The date is kept in local time: two hours ahead of UTC are 7200 seconds. A level that was
    // never played has no date.
    EXPECT_EQ(date, DateTime::UtcNow().UnixSeconds() + 7200);
    EXPECT_FALSE(Player->LevelsData().TryGetLastProgressDateByOrvilId(8, date));
}

}  // namespace
}  // namespace vellicor::savedata
