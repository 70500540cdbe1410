/*
 * Tests the data behind the preparation's field without showing it. The first two tests compare
 * the faults found in settings with a text that joins them by commas in a fixed order. The last
 * one replays a balance of three steps and checks which items are on the field and which changes
 * are still to be shown.
 */
#include <gmock/gmock.h>

#include "liveops/events/preparation/field/ItemChangesAnimation.h"
#include "liveops/events/preparation/screen/EventPreparationScreenHelper.h"
#include "tests/liveops/events/FaultsOf.h"

namespace vellicor::preparation {
namespace {

using events::FaultsOf;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(PreparationFieldSettingsTest, EveryFaultOfTheItemsIsListed) {
    struct Case {
        std::vector<EventPreparationItemSettings> Items;
        std::vector<EventPreparationLightingSettings> Lighting;
        const char* Faults;
    };
    // Faults can hide one another: an empty item list ends the check before the doubled lighting
    // is noticed, and a negative position is reported without the doubled id of the same item.
    // Pairs are named once, from the earlier entry.
    const Case cases[] = {
        {{{.Id = 1}, {.Id = 2}}, {{.Id = 3, .SortingIndex = 1}}, ""},
        {{}, {{.Id = 3}, {.Id = 3}}, "items_empty"},
        {{{.Id = 1}, {.Id = 2}, {.Id = 1}}, {}, "item_0_same_2_id"},
        {{{.Id = 1, .Position = {-1, -1}}, {.Id = 1}}, {}, "item_0_pos_x_negative,pos_y_negative"},
        {{{.Id = 1}},
         {{.Id = 5, .SortingIndex = 1}, {.Id = 1}, {.Id = 5, .SortingIndex = 2}},
         "item_0_same_lighting_1_id,item_0_same_lighting_1_sort,lighting_0_same_2_id"},
    };
    for (const Case& each : cases) {
        EventPreparationItemsSettings items;
        items.Items = each.Items;
        items.Lighting = each.Lighting;
        EXPECT_EQ(FaultsOf(items), each.Faults);
    }

    // Each object is sound in its ids, but the items of one carry the ids of the other's lighting,
    // so both directions are reported.
    EventPreparationItemsSettings one, other;
    one.Items = {{.Id = 1}};
    one.Lighting = {{.Id = 2}};
    other.Items = {{.Id = 2}};
    other.Lighting = {{.Id = 1}};
    EXPECT_EQ(FaultsOf(one, other), "item_0_same_lighting_0_id,lighting_0_same_item_0_id");

    EventPreparationFieldSettings field;
    EXPECT_EQ(FaultsOf(field), "background_null,items_settings_null");
    field.ItemsSettings = std::make_shared<EventPreparationItemsSettings>();
    EXPECT_EQ(FaultsOf(field), "background_null,items_empty");
    EXPECT_EQ(FaultsOf(EventPreparationFieldTabletSettings()), "sprite_left_null,sprite_right_null");
}

TEST(PreparationFieldSettingsTest, SpritesAreFoundThroughTheirFirstGroup) {
    EventPreparationSpritesGroupsSettings groups;
    EXPECT_EQ(FaultsOf(groups), "sprites_groups_empty");
    // Id 5 is in two groups, which is no fault, and the first group wins: 5, 7, 5 gives a, b, with
    // a named once. A single unknown id, such as 9, voids the whole answer.
    groups.SpritesGroups = {{"a", {5}}, {"b", {7, 5}}, {"a", {8}}, {}};
    EXPECT_THAT(groups.GetGroupsNames({5, 7, 5}), testing::Optional(ElementsAre("a", "b")));
    EXPECT_EQ(groups.GetGroupsNames({5, 9}), std::nullopt);
    EXPECT_EQ(FaultsOf(groups), "sprites_group_0_same_name_2,sprites_group_3_name_null,sprites_ids_null");
    EXPECT_EQ(FaultsOf(groups, ItemIds{9, 7, 12}), "sprites_groups_no_id_9,sprites_groups_no_id_12");

    EventPreparationSpritesSettings sprites;
    sprites.Sprites = {{1, std::make_shared<Sprite>()}, {1}};
    // The number in the first fault is the place in the requested list: place 1 holds id 4, which
    // has no sprite entry.
    EXPECT_EQ(FaultsOf(sprites, ItemIds{1, 4}), "sprite_id_1_no_found,sprite_0_same_1_id,sprite_1_sprite_null");
}

TEST(PreparationFieldSettingsTest, TheScreenKnowsWhatItHasShownAndWhatItOwes) {
    // The steps end at 3, 6 and 10 points. At 7 points with nothing watched, two steps are owed;
    // item 1 appears in the first and vanishes in the second, so merging leaves only 2 and 3 to
    // show.
    SegmentBalance balance{.GivenStartItemIds = {9},
                           .Steps = {{{.ShowItemIds = {1, 2}}, 3},
                                     {{.HideItemIds = {1}, .ShowItemIds = {3}}, 3},
                                     {{.ShowItemIds = {1}, .FinalHideItemIds = {9}}, 4}}};
    balance.Prepare(LevelsMode::ScorePoints);
    struct Case {
        EventPreparationScreenHelper Progress;
        ItemIds Shown, ToShow, ToHide;
    };
    const Case cases[] = {
        {{balance, 0, -1}, {9}, {}, {}},
        {{balance, 7, 0}, {9}, {2, 3}, {}},
        {{balance, 7, 7}, {9, 2, 3}, {}, {}},
        {{balance, 9, 3, true}, {9, 1, 2}, {3}, {9}},
        {{balance, 9, 9, true, true}, {2, 3, 1}, {1}, {9}},
        {{balance, 9, 9, false, true}, {9, 2, 3}, {}, {}},  // time ran out one unit before the win
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(&each - cases);
        // Merging also turns the final hides into ordinary ones, which is why item 9 is expected
        // in ToHide and the final list is empty.
        const ItemChanges owed = MergeItemChanges(each.Progress.GetNewAwardedLevelsInfo());
        EXPECT_EQ(each.Progress.GetOpenedItemsIds(), each.Shown);
        EXPECT_EQ(owed.ShowItemIds, each.ToShow);
        EXPECT_EQ(owed.HideItemIds, each.ToHide);
        EXPECT_THAT(owed.FinalHideItemIds, IsEmpty());
    }
}

}  // namespace
}  // namespace vellicor::preparation
