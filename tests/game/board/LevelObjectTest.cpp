/*
 * Instantiates the levels from the assets folder and checks the structure that the board builds
 * on. The one test walks over the level folders, takes those of its own slice and opens their
 * bundles. It then goes through the numbered groups of pieces in order, carrying the ids seen so
 * far and the highest sorting order from one group to the next, and finally looks at the animated
 * pieces and the preview.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <set>

#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "game/board/InstallBoard.h"
#include "game/board/LevelInfo.h"
#include "game/effects/AnimationFX.h"
#include "tests/support/Player.h"

namespace vellicor::game {
namespace {

// Loading all pictures takes long, so they are split into slices that run in parallel.
constexpr int LevelSlices = 8;

struct LevelObjectTest : ::testing::TestWithParam<int> {
    tests::Player player;
    std::filesystem::path levels = App().Options().AssetsFolder + "/levels/0";

    void SetUp() override { InstallBoardClasses(); }
    std::shared_ptr<Bundle> Open(int number, const char* name = "level.bundle") {
        return App().GetAssets().Open(levels / std::to_string(number) / name);
    }
};

// What the board relies on in every level.
TEST_P(LevelObjectTest, EveryLevelLoads) {
    int count = 0;
    for (const auto& folder : std::filesystem::directory_iterator(levels)) {
        SCOPED_TRACE(folder.path());
        int number = std::stoi(folder.path().filename());
        // The remainder picks the slice: with 8 slices, level 19 belongs to slice 3. A folder name
        // has to begin with a number, as std::stoi throws otherwise.
        if (number % LevelSlices != GetParam()) continue;
        ++count;
        Node* level = Open(number)->First<Template>()->Instantiate();
        ASSERT_EQ(player.Mistakes, "");
        ASSERT_TRUE(level->Get<LevelInfo>());
        EXPECT_EQ(level->Get<LevelInfo>()->Number(), number);
        EXPECT_FALSE(level->Get<LevelInfo>()->Name().empty());

        // The picture stands on the middle of its lower edge.
        Node* background = level->Find("Background")->Child(0);
        Area picture = background->Get<SpriteRenderer>()->WorldBounds();
        EXPECT_EQ(picture, (Area{-1024, 0, 2048, 2048}));

        std::set<std::string> ids;
        int groups = 0, order = background->Get<SpriteRenderer>()->SortingOrder();
        // Groups are numbered from 1 without a gap, since the first number that isn't found ends
        // the walk.
        while (Node* group = level->Find("Group " + std::to_string(groups + 1))) {
            ++groups;
            Node* lines = level->Find("Lines/Line Group " + std::to_string(groups));
            ASSERT_TRUE(lines);
            EXPECT_EQ(lines->ChildCount(), group->ChildCount());
            // The lines of a group lie between the topmost piece of the group before and the
            // lowest piece of their own: if those have the orders 10 and 15, the lines may have 11
            // to 14.
            for (auto* line : lines->GetAllInChildren<SpriteRenderer>()) {
                EXPECT_GT(line->SortingOrder(), order);  // over the earlier stages
                EXPECT_LT(line->SortingOrder(), group->Child(0)->Get<SpriteRenderer>()->SortingOrder());
            }
            for (const auto& piece : group->Children()) {
                auto* sprite = piece->Get<SpriteRenderer>();
                ASSERT_TRUE(sprite && sprite->GetSprite() && piece->Get<PieceInfo>());
                // The insertion also fails on an id that an earlier group has used, so ids are
                // unique in the whole level.
                EXPECT_TRUE(ids.insert(piece->Get<PieceInfo>()->Id()).second);
                EXPECT_GT(sprite->SortingOrder(), order);
                order = sprite->SortingOrder();
                EXPECT_TRUE(sprite->WorldBounds().Overlaps(picture));
                EXPECT_EQ(piece->Scale(), Vec3(1, 1, 1));
            }
        }
        EXPECT_GE(groups, 2);
        EXPECT_LT(order, 1000);  // where the deck begins
        for (const auto& effect : level->Find("AnimatedPieces")->Children()) {
            ASSERT_TRUE(effect->Get<MatchAnimationFX>() && effect->Get<PieceInfo>());
            EXPECT_TRUE(ids.contains(effect->Get<PieceInfo>()->Id()));
        }
        level->DestroyNow();
        EXPECT_EQ(Open(number, "preview.bundle")->First<Sprite>()->Name(), "solved");
    }
    // A slice without a level would otherwise pass without checking anything.
    EXPECT_GT(count, 0);
}

INSTANTIATE_TEST_SUITE_P(, LevelObjectTest, ::testing::Range(0, LevelSlices));

}  // namespace
}  // namespace vellicor::game
