#include "game/hints/PiecesPerMinuteDataController.h"
#include "tests/savedata/SaveDataTest.h"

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
    EXPECT_NEAR(speed.GetPiecesPerMinuteValue(2), 70 / 3.f, 1e-4);
    EXPECT_EQ(speed.GetPiecesPerMinuteValue(1), 30);
    EXPECT_EQ(speed.GetPiecesPerMinuteValue(4), 0);
    EXPECT_EQ(speed.GetPiecesPerMinuteValue(0), 0);
    EXPECT_EQ(speed.GetPiecesPerMinuteValue(-1), 0);
}

TEST_F(PiecesPerMinuteTest, RemembersTheLatestTenLevels) {
    auto speed = std::make_shared<PiecesPerMinuteDataController>(*Storage);
    for (int id = 1; id <= 11; ++id) speed->AddRecord(id, 20, 60);
    speed = nullptr;
    Restart();
    speed = std::make_shared<PiecesPerMinuteDataController>(*Storage);
    EXPECT_FALSE(speed->HasRecord(1));
    EXPECT_TRUE(speed->HasRecord(2));
    EXPECT_TRUE(speed->HasRecord(11));
    EXPECT_EQ(speed->GetPiecesPerMinuteValue(10), 20);
    EXPECT_EQ(speed->GetPiecesPerMinuteValue(11), 0);
}

}  // namespace
}  // namespace vellicor::game
