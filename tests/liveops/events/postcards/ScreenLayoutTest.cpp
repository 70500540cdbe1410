/*
 * Checks the arithmetic that places the parts of the postcard screen for a given room, without
 * building a screen. Exact numbers pin down two phones, and general rules cover the other shapes
 * and both kinds of settings. Tops are measured from the upper edge and bottoms from the lower
 * one.
 */
#include <gtest/gtest.h>

#include "liveops/events/postcards/screen/ScreenLayout.h"

namespace vellicor::postcards {
namespace {

using WithLeaderboard = PostcardsLeaderboardsEventScreenDynamicConfiguratorSettings;

// The card ends at 309.4 + 335 = 644.4, and the dots, 20 high, begin at 812 - 139.6 - 20 = 652.4,
// which leaves 8 between them.
TEST(PostcardLayoutTest, ATallPhoneSharesItsFreeHeightByTheWeights) {
    const ScreenLayout layout = WithLeaderboard().Arrange({{375, 812}});
    EXPECT_EQ(layout.CardSize, 335);
    EXPECT_EQ(layout.WidgetSize, Vec2(343, 103));
    EXPECT_FLOAT_EQ(layout.WidgetTop, 139.2f);
    EXPECT_FLOAT_EQ(layout.CardsTop, 309.4f);
    EXPECT_FLOAT_EQ(layout.PaginatorBottom, 139.6f);
    EXPECT_FLOAT_EQ(layout.ButtonBottom, 44.8f);
}

TEST(PostcardLayoutTest, AShortPhoneShrinksTheCardToKeepTheLeastGap) {
    const ScreenLayout layout = WithLeaderboard().Arrange({{320, 520}});
    EXPECT_FLOAT_EQ(layout.CardSize, 231);
    EXPECT_FLOAT_EQ(layout.ButtonBottom, 8);
    EXPECT_EQ(layout.WidgetSize.x, 304);
    EXPECT_EQ(layout.AvatarBadgeTop, 48);
}

TEST(PostcardLayoutTest, TheCardStaysClearOfTheTimerAndTheDotsOnEveryDevice) {
    constexpr float Top = 80, Dots = 20, Button = 50;
    // The room is taken by value because the loop below changes it.
    for (LayoutRoom room :
         {LayoutRoom{{375, 734}}, {{320, 568}}, {{375, 647}}, {{768, 1004}, true}, {{1024, 748}, true, true}}) {
        for (const bool hasWallet : {false, true}) {
            room.IsThroughProgress = hasWallet;
            for (const ScreenLayout& layout :
                 {PostcardEventScreenDynamicConfiguratorSettings().Arrange(room), WithLeaderboard().Arrange(room)}) {
                SCOPED_TRACE(testing::Message() << room.Size.y << " " << hasWallet << " " << layout.WidgetSize.y);
                EXPECT_GE(layout.CardsTop, Top + layout.WidgetSize.y);
                // PaginatorBottom counts from below, so it is taken from the height before the two
                // edges can be compared.
                EXPECT_LE(layout.CardsTop + layout.CardSize, room.Size.y - layout.PaginatorBottom - Dots);
                EXPECT_GE(layout.PaginatorBottom, layout.ButtonBottom + Button);
                EXPECT_GT(layout.ButtonBottom, 0);
            }
        }
    }
}

TEST(PostcardLayoutTest, WeightsOfZeroLeaveNoGaps) {
    PostcardEventScreenDynamicConfiguratorSettings settings;
    settings.PhoneDynamicTopSpacePercent = settings.PhoneDynamicBottomSpacePercent = 0;
    // The expected value is built from the settings' own constants, so it holds when their
    // defaults change.
    EXPECT_EQ(settings.Arrange({{375, 812}}).CardsTop, settings.PhoneConstTopOffset + settings.PhoneConstCardHeader);
}

}  // namespace
}  // namespace vellicor::postcards
