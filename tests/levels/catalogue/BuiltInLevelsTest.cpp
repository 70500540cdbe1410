#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "engine/Log.h"
#include "game/board/LevelInfo.h"
#include "levels/catalogue/LevelPreview.h"
#include "levels/catalogue/Orvil.h"
#include "levels/catalogue/OrvilBuiltInResources.h"
#include "tests/savedata/SaveDataTest.h"
#include "tests/support/Game.h"

namespace vellicor::levels {
namespace {

using testing::ElementsAre;

std::shared_ptr<OrvilBuiltInResources> Resources(std::vector<BuiltInLevel> levels) {
    return std::make_shared<OrvilBuiltInResources>(std::move(levels));
}

TEST(BuiltInLevels, AreThirteenPicturesWithTheirPreviews) {
    tests::GamePlayer player;
    player.WaitUntil("the levels", [] { return ProjectContext::TryGetInstance<Orvil>() != nullptr; });
    Orvil& orvil = *ProjectContext::GetInstance<Orvil>();
    ASSERT_EQ(orvil.BuiltInLevelsCount(), 13);
    std::set<int> ids;
    std::set<std::string> names;
    for (int i = 0; i < 13; ++i) {
        SCOPED_TRACE(i);
        int id = 0;
        ASSERT_TRUE(orvil.TryGetBuiltInLevelId(i, id));
        EXPECT_GE(id, 1);  // 0 is what places beyond the last level have
        ids.insert(id);
        orvil.GetLevel(LevelContentMeta(id), [&](std::shared_ptr<Node> level, app::DownloadErrorReason reason) {
            EXPECT_EQ(reason, app::DownloadErrorReason::None);
            ASSERT_TRUE(level && level->Get<game::LevelInfo>());
            names.insert(level->Get<game::LevelInfo>()->Name());
            EXPECT_EQ(level->Get<game::LevelInfo>()->Number(), i);
        });
        std::shared_ptr<LevelPreview> first, again;
        orvil.GetLevelPreview({id}, [&](std::shared_ptr<LevelPreview> preview) { first = preview; });
        orvil.GetLevelPreview({id}, [&](std::shared_ptr<LevelPreview> preview) { again = preview; });
        ASSERT_TRUE(first && first->Solved() && first->Unsolved());
        EXPECT_EQ(first, again);  // in memory once
        EXPECT_NE(first->Solved(), first->Unsolved());
    }
    EXPECT_EQ(ids.size(), 13);
    EXPECT_EQ(names.size(), 13);
}

TEST(BuiltInLevels, ALevelWithDamagedPicturesIsNotPlayed) {
    ExpectLogged("is damaged");
    tests::Player player;
    std::filesystem::path levels = tests::Player::BuiltAssets() / "levels", folder = player.DataFolder() / "damaged";
    std::filesystem::copy(levels / "0/1", folder);
    std::fstream file(folder / "level.bundle", std::ios::in | std::ios::out | std::ios::binary);
    file.seekp(static_cast<std::streamoff>(std::filesystem::file_size(folder / "level.bundle") / 2)).write("damage", 6);
    file.close();
    std::string errors;
    App().GetLog().Listen([&](const std::string& text, const std::string&, LogKind) { errors += text; });

    std::shared_ptr<Node> level;
    auto resources = Resources({{5, std::filesystem::relative(folder, levels)}});
    EXPECT_TRUE(resources->TryGetLevel(5, level));
    EXPECT_FALSE(level);
    EXPECT_THAT(errors, testing::HasSubstr("damaged/level.bundle: 'atlas/1' is damaged"));
}

struct BuiltInLevelsTest : savedata::SaveDataTest {};

TEST_F(BuiltInLevelsTest, ContentThatCantBeHad) {
    ExpectLogged("the bundle can't be read");
    Orvil orvil(Resources({{5, ""}, {6, "0/nowhere"}}), *Storage);
    std::vector<app::DownloadErrorReason> reasons;
    for (int id : {5, 6, 7}) {
        orvil.GetLevel(LevelContentMeta(id), [&](std::shared_ptr<Node> level, app::DownloadErrorReason reason) {
            EXPECT_FALSE(level);
            reasons.push_back(reason);
        });
        orvil.GetLevelPreview({id}, [](std::shared_ptr<LevelPreview> preview) { EXPECT_FALSE(preview); });
    }
    using enum app::DownloadErrorReason;
    EXPECT_THAT(reasons, ElementsAre(Content, Content, Server));
    orvil.GetLevel(LevelContentMeta(7), {});
}

TEST_F(BuiltInLevelsTest, IdsByPlace) {
    auto levels = Resources({{4, ""}, {-1, ""}, {9, ""}});
    const std::vector<std::pair<int, int>> idsByPlace = {{0, 4}, {1, -1}, {2, 9}, {3, -1}, {-1, -1}};
    for (auto [place, expected] : idsByPlace) {
        int id = 77;
        EXPECT_EQ(levels->TryGetLevelOrvilIdByIndex(place, id), expected != -1) << place;
        EXPECT_EQ(id, expected) << place;
    }
    EXPECT_TRUE(levels->HasLevel(9) && levels->HasLevelPreview(4));
    EXPECT_FALSE(levels->HasLevel(5));
}

TEST_F(BuiltInLevelsTest, TheSetOfThisRun) {
    ExpectLogged("Try to call init before GetBuiltInResources()");
    auto usual = Resources({{1, ""}}), softPieces = Resources({{2, ""}});
    OrvilBuiltInResourcesWrapper wrapper(std::make_shared<OrvilBuiltInResourcesProvider>(usual, softPieces));
    EXPECT_EQ(wrapper.BuiltInResources(), usual);
    EXPECT_THAT(Reports(), ElementsAre("resources/no_file/BuiltInResources/Resources == null. Try to call init before "
                                       "GetBuiltInResources(). Returning _builtInResourcesDefault."));
    wrapper.Initialize(true);
    EXPECT_EQ(wrapper.BuiltInResources(), softPieces);
    EXPECT_THAT(Reports(), testing::IsEmpty());
}

}  // namespace
}  // namespace vellicor::levels
