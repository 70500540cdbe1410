/*
 * Covers the levels that come with the app: finding them by place and by id, choosing between two
 * sets for a run, and the answer given when a bundle can't be had. The failure test goes through
 * an offline client, the others talk to the resource classes directly.
 */
#include <gmock/gmock.h>

#include "engine/Node.h"
#include "levels/catalogue/LevelPreview.h"
#include "tests/levels/catalogue/CatalogueSamples.h"
#include "tests/savedata/SaveDataTest.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Settle.h"

namespace vellicor::levels {
namespace {

using testing::ElementsAre;

std::shared_ptr<OrvilBuiltInResources> Resources(std::vector<BuiltInLevel> levels) {
    return std::make_shared<OrvilBuiltInResources>(std::move(levels));
}

struct BuiltInLevelsTest : savedata::SaveDataTest {};

TEST_F(BuiltInLevelsTest, ContentThatCantBeHad) {
    ExpectLogged("the bundle can't be read");
    auto orvil = std::make_shared<Orvil>(OfflineSetup(*Storage, {{5, ""}, {6, "0/nowhere"}}));
    std::vector<app::DownloadErrorReason> reasons;
    for (int id : {5, 6}) {
        orvil->GetLevel(LevelContentMeta(id), [&](std::shared_ptr<Node> level, app::DownloadErrorReason reason) {
            EXPECT_FALSE(level);
            reasons.push_back(reason);
        });
        // The same failure with no callback to tell must pass without a crash.
        orvil->GetLevel(LevelContentMeta(id), {});
        orvil->GetLevelPreview({id}, [](std::shared_ptr<LevelPreview> preview) { EXPECT_FALSE(preview); });
    }
    tests::Settle();
    Frame();
    EXPECT_THAT(reasons, ElementsAre(app::DownloadErrorReason::Content, app::DownloadErrorReason::Content));
}

TEST_F(BuiltInLevelsTest, IdsByPlace) {
    auto levels = Resources({{4, ""}, {-1, ""}, {9, ""}});
    // An entry whose id is -1 counts as a gap: place 1 lies inside the list but is answered like
    // the places 3 and -1 outside it.
    const std::vector<std::pair<int, int>> idsByPlace = {{0, 4}, {1, -1}, {2, 9}, {3, -1}, {-1, -1}};
    for (auto [place, expected] : idsByPlace) {
        // No row expects 77, so a lookup that fails without setting the id to -1 is noticed.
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
    // Reports() hands over what has gathered and starts afresh, so an empty list here means that
    // asking after Initialize brought no new report.
    EXPECT_THAT(Reports(), testing::IsEmpty());
}

}  // namespace
}  // namespace vellicor::levels
