/*
 * Checks how a player is put into a segment by the time spent on the first five levels, and how
 * that segment picks a catalogue. One test covers the parser alone. Another runs the whole game
 * and restarts it with the feature switched on, reading the reports from the analytics log. The
 * last one wires a tracker and a controller by hand to its own events, so that a fake catalogue
 * can record what it is asked to load.
 */
#include <gmock/gmock.h>

#include "core/di/ProjectContext.h"
#include "game/events/VellicorGameEvents.h"
#include "levels/catalogue/Orvil.h"
#include "levels/model/LevelModel.h"
#include "levels/model/MainModel.h"
#include "levels/segmentation/LevelsSegmentationWrapper.h"
#include "tests/support/Files.h"
#include "tests/support/Game.h"

namespace vellicor::levels {

namespace {

// An entry is the letter s with a number, a colon and a catalogue id. Case and spaces around the
// parts do not matter, and the later entry for a segment wins, so s1 gives 101. The last entry is
// dropped because its id does not fit into an int.
TEST(LevelsSegmentation, SkipsMalformedEntries) {
    const auto ids = LevelsSegmentationController::ParseSegmentation(
        {"s1:100", "s1:101", " S2 : 102 ", "x3:103", "s4", "s5:abc", "", ":", "s:1", "s6:1:2", "s7:99999999999"});
    EXPECT_EQ(ids, (std::map<int, int>{{1, 101}, {2, 102}}));
}

TEST(LevelsSegmentation, MeasuresTheFirstFiveLevelsOnceAndReportsWhenSwitchedOn) {
    tests::GamePlayer player({.Scenario = "five-pictures", .Scale = 0.25f});
    // Stands for playing a level: the time must be set before the event, since the listeners read
    // it from the level.
    auto complete = [](int index, int seconds) {
        auto level = ProjectContext::GetInstance<MainModel>()->GetLevels().TryGetLevelModelByGeneralIndex(index);
        level->Data->SetTimeSpentPerLevelInSeconds(seconds);
        ProjectContext::GetInstance<game::VellicorGameEvents>()->AfterLevelComplete(level.get(), false);
    };
    auto controller = [] { return ProjectContext::GetInstance<LevelsSegmentationWrapper>()->Controller(); };
    // Gives 0, 1 or 2, where 2 means more than once: the first and the last occurrence in the log
    // then differ. The frames beforehand give the event time to reach the file.
    auto reports = [&] {
        player.Frames(5);
        const std::string log = tests::ReadText(player.DataFolder() / "device/analytics.log");
        const size_t first = log.find("g_segment_change");
        return first == log.npos ? 0 : first == log.rfind("g_segment_change") ? 1 : 2;
    };
    player.WaitForScreen("gallery_screen");
    // 2100 in all, which is the first threshold. Neither the replay nor the sixth level counts.
    for (const auto [index, seconds] : {std::pair(0, 400), {1, 420}, {1, 1}, {5, 9000}, {2, 380}, {3, 450}, {4, 450}}) {
        complete(index, seconds);
    }
    // The times are 400 + 420 + 380 + 450 + 450. They are measured although no controller exists
    // while the feature is off.
    EXPECT_FALSE(controller());
    EXPECT_EQ(reports(), 0);

    player.GetScenario().Configuration =
        JsonValue::Parse(R"({"levels_visibility": {"levels_segmentation": 1, "segmentation": ["s2:17"]}})");
    // The second start shows that the segment is remembered and that its event is not sent again.
    for (int start = 0; start < 2; ++start) {
        player.Restart();
        player.WaitForScreen("gallery_screen");
        int catalogId = 0;
        ASSERT_TRUE(controller() && controller()->TryGetCatalogId(catalogId));
        // The total is exactly at the threshold, which already counts as the second segment. Its
        // entry "s2:17" then gives catalogue 17.
        EXPECT_EQ(controller()->Segment(), 2);
        EXPECT_EQ(catalogId, 17);
        EXPECT_EQ(reports(), 1);
    }
    EXPECT_EQ(ProjectContext::GetInstance<Orvil>()->RegularCatalog().Catalog().CatalogId, 17);
}

TEST(LevelsSegmentation, AsksForTheSegmentsCatalogueAtTheFifthLevel) {
    struct Catalog : ILevelCatalog {
        std::vector<int> Reloaded;
        void ReloadRegularCatalogImmediate(int catalogId) override { Reloaded.push_back(catalogId); }
    } catalog;
    tests::GamePlayer player({.Scenario = "five-pictures", .Scale = 0.25f});
    player.WaitForScreen("gallery_screen");
    // Separate from the game's own events, so these completions reach the tracker below and not
    // the listeners of the running game. The game supplies only the levels and the storage.
    game::VellicorGameEvents events;
    const app::LevelsVisibilityParams params{.Segmentation = {"s4:40", "s5:50"}};
    auto data =
        std::make_shared<LevelsVisibilityDataController>(*ProjectContext::GetInstance<savedata::SaveDataStorage>());
    LevelsSegmentationTimeTracker tracker(events, data, params);
    LevelsSegmentationController controller(tracker, data, params, &catalog);
    // Five levels of 840 seconds make 4200, which is segment 5 and so catalogue 50. The fifth
    // level comes twice to show that a replay does not ask for the catalogue again.
    for (int index : {0, 1, 2, 3, 4, 4}) {
        auto level = ProjectContext::GetInstance<MainModel>()->GetLevels().TryGetLevelModelByGeneralIndex(index);
        level->Data->SetTimeSpentPerLevelInSeconds(840);
        events.AfterLevelComplete(level.get(), false);
    }
    EXPECT_THAT(catalog.Reloaded, testing::ElementsAre(50));
}

}  // namespace

}  // namespace vellicor::levels
