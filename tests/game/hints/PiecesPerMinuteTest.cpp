/*
 * Checks the measure of how fast the player places pieces. A data controller keeps records of
 * level, pieces and seconds in the save storage and answers with the speed over the latest few
 * levels. A wrapper around it listens for completed levels and decides which of them become
 * records. The tests cover the sums, the limit on what is kept, and that choice.
 */
#include "game/board/LevelPlay.h"
#include "game/events/VellicorGameEvents.h"
#include "game/hints/PiecesPerMinuteWrapper.h"
#include "game/modifiers/GameplayModifiers.h"
#include "levels/model/LevelModel.h"
#include "tests/savedata/SaveDataTest.h"
#include "tests/support/BoardScene.h"
#include "tests/support/Player.h"

namespace vellicor::game {
namespace {

struct PiecesPerMinuteTest : savedata::SaveDataTest {};

TEST_F(PiecesPerMinuteTest, CountsTheLatestLevelsTogether) {
    PiecesPerMinuteDataController speed(*Storage);
    EXPECT_EQ(speed.GetPiecesPerMinuteValue(1), 0);
    speed.AddRecord(1, 30, 0);
    EXPECT_EQ(speed.GetPiecesPerMinuteValue(1), 0);  // no time, no speed
    speed.AddRecord(2, 10, 60);
    speed.AddRecord(3, 60, 120);
    // The latest two are summed before dividing: 10 + 60 pieces in 60 + 120 seconds, so 70 in 3
    // minutes. The mean of the two speeds, 10 and 30, would be 20.
    EXPECT_NEAR(speed.GetPiecesPerMinuteValue(2), 70 / 3.f, 1e-4);
    EXPECT_EQ(speed.GetPiecesPerMinuteValue(1), 30);
    // Only three records exist. Asking for more than there are gives 0, not the speed of those
    // there are.
    EXPECT_EQ(speed.GetPiecesPerMinuteValue(4), 0);
    EXPECT_EQ(speed.GetPiecesPerMinuteValue(0), 0);
    EXPECT_EQ(speed.GetPiecesPerMinuteValue(-1), 0);
}

TEST_F(PiecesPerMinuteTest, RemembersTheLatestTenLevels) {
    auto speed = std::make_shared<PiecesPerMinuteDataController>(*Storage);
    for (int id = 1; id <= 11; ++id) speed->AddRecord(id, 20, 60);
    // Let go before the restart, so that the next controller can know the records only from
    // storage.
    speed = nullptr;
    Restart();
    speed = std::make_shared<PiecesPerMinuteDataController>(*Storage);
    // Eleven were added and ten are kept, so the oldest made room.
    EXPECT_FALSE(speed->HasRecord(1));
    EXPECT_TRUE(speed->HasRecord(2));
    EXPECT_TRUE(speed->HasRecord(11));
    EXPECT_EQ(speed->GetPiecesPerMinuteValue(10), 20);
    EXPECT_EQ(speed->GetPiecesPerMinuteValue(11), 0);
}

TEST(PiecesPerMinuteInLevelTest, NotesFirstCompletionsButTheFirstLevel) {
    tests::Player player;
    std::shared_ptr<PiecesPerMinuteWrapper> wrapper;
    // The wrapper is made inside this callback, which must have run by the time ShowShipped
    // returns, as it is dereferenced right below.
    tests::BoardScene& scene = tests::BoardScene::ShowShipped(1, [&](levels::LevelModel&) {
        wrapper = std::make_shared<PiecesPerMinuteWrapper>(*ProjectContext::GetInstance<savedata::SaveDataStorage>());
        wrapper->Initialize(*ProjectContext::GetInstance<GameplayModifiersProvider>());
    });
    PiecesPerMinuteWrapper& speed = *wrapper;
    Ref<VellicorGameEvents> events = ProjectContext::GetInstance<VellicorGameEvents>();
    auto complete = [&](int id, int indexInScroll, bool isFirst, int pieces, int seconds) {
        auto level = std::make_shared<levels::LevelModel>(levels::LevelType::Progression, levels::LevelContentMeta(id),
                                                          "1", false, indexInScroll);
        // Matched pieces are what gets counted, so each needs its own name.
        for (int piece = 0; piece < pieces; ++piece) level->MatchPiece(std::to_string(piece));
        level->Data->SetTimeSpentPerLevelInSeconds(seconds);
        level->Data->IsFirstComplete = isFirst;
        events->AfterLevelComplete(level.get(), false);
    };
    complete(10, 0, true, 5, 60);  // teaches
    // Right place in the scroll, but completed before, so it leaves no record either.
    complete(11, 1, false, 5, 60);
    EXPECT_EQ(speed.GetPiecesPerMinuteValue(1), 0);
    complete(12, 2, true, 8, 120);
    complete(12, 2, true, 4, 5);  // known already
    // 8 pieces in 2 minutes. Had the second report of level 12 counted, its 4 pieces in 5 seconds
    // would give 48.
    EXPECT_EQ(speed.GetPiecesPerMinuteValue(1), 4);
    EXPECT_EQ(speed.GetPiecesPerMinuteValue(2), 0);
    // A completion without a level must pass without a crash.
    events->AfterLevelComplete(nullptr, false);
    scene.GetLevel().Dispose();
    complete(13, 3, true, 5, 60);  // nobody plays
    // Still one record: with level 13 there would be two, and 13 pieces in 3 minutes would not
    // give 0.
    EXPECT_EQ(speed.GetPiecesPerMinuteValue(2), 0);
}

}  // namespace
}  // namespace vellicor::game
