/*
 * Checks the header that shows the player's currencies above other screens, and the animations
 * that count up on it. A counter is visible while some claim asks for it, and the claim also sets
 * its sorting order, so most tests hold a claim before they read a counter. The counts are watched
 * while the game runs, which tests the values passed through as well as the last one. The final
 * test needs no game: it colours a bare mesh.
 */
#include "economy/ui/animation/AnimatePurchaseWindow.h"
#include "economy/ui/header/StoreCurrencyFormatter.h"
#include "economy/ui/parts/SkewedGradientTMP.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "tests/economy/ui/ShopGame.h"

namespace vellicor::economy {
namespace {

using testing::ElementsAre;
using tests::ShopGame;
using enum PurchaseItemCurrencyId;

// The profile doesn't show the counters itself.
struct HeaderGame : ShopGame {
    explicit HeaderGame(const char* params = "{}") : ShopGame(params) {
        Take({"tap=Tabs/Me"});
        AwaitScreen("me");
    }

    // Returns each value that the coins counter shows until the condition holds.
    std::vector<int> CoinsShownUntil(const std::function<bool()>& holds) {
        std::vector<int> values;
        WaitUntil("the count's end", [&] {
            const int value = Header().CoinsItem().DisplayedValue();
            // A value is recorded when it differs from the one before, so the list doesn't depend
            // on how many frames each step lasts. It is read before the condition is checked,
            // which keeps the final value in the list.
            if (values.empty() || values.back() != value) values.push_back(value);
            return holds();
        });
        return values;
    }
};

TEST(CurrencyHeaderTest, AClaimEndsOnlyItsOwnOrder) {
    HeaderGame game;
    StoreCurrencyHeader& header = game.Header();
    auto orders = [&] { return std::pair(game.OrderOf(header.CoinsItem()), game.OrderOf(header.SkipitItem())); };
    EXPECT_EQ(orders(), std::pair(-1, -1));

    HeaderClaim level = header.PushSortOrderAll(1002);
    {
        // The newer claim takes only the coins, so the skipits keep the order of the first claim.
        const HeaderClaim popup = header.PushSortOrderCoins(7);
        EXPECT_EQ(orders(), std::pair(7, 1002));
        level.Back();
        // A second Back must change nothing, least of all end the popup's claim.
        level.Back();
        EXPECT_EQ(orders(), std::pair(7, -1));
        level = header.PushSortOrderAll(3);
        // Assigning a claim ends the one held before. If the claim with order 3 were still there,
        // the coins would show 3 and not -1 once the popup's claim is gone.
        level = header.PushSortOrderSkipit(4);
        EXPECT_EQ(orders(), std::pair(7, 4));
    }
    EXPECT_EQ(orders(), std::pair(-1, 4));
}

TEST(CurrencyHeaderTest, ThousandsAreShortenedWithoutRoundingUp) {
    HeaderGame game(R"({"starting_coins": 1250})");
    // The digits after the first decimal are cut off: 15999 gives 15.9k, where rounding would give
    // 16.0k.
    const std::pair<int, const char*> cases[] = {{0, "0"},       {999, "999"},     {1000, "1.0k"},
                                                 {1099, "1.0k"}, {15999, "15.9k"}, {2147483647, "2,147,483.6k"}};
    for (const auto& [value, text] : cases) EXPECT_EQ(StoreCurrencyFormatter::Format(value), text);

    const HeaderClaim claim = game.Header().PushSortOrderAll(1);
    // The decimal mark follows the language, so 1250 coins read "1,2k" in German.
    presentation::LocalizationControllerBase::Instance()->SetLanguage("de");
    game.Take({"reads=Counters/Coins:1,2k"});
}

TEST(CurrencyHeaderTest, ACounterCountsInEqualStepsAndANewValueEndsTheCount) {
    HeaderGame game;
    const HeaderClaim claim = game.Header().PushSortOrderAll(1);
    bool isDone = false;
    game.Header().AnimateCoinsValue(10, 70, 6, 1, [&] { isDone = true; });
    // Six steps from 10 to 70 are 10 each, and the start value is shown too, which makes seven
    // values.
    EXPECT_THAT(game.CoinsShownUntil([&] { return isDone; }), ElementsAre(10, 20, 30, 40, 50, 60, 70));
    EXPECT_EQ(game.TextsIn("Counters/Coins"), "70");

    game.Header().AnimateCoinsValue(70, 900, 6, 1);
    game.Seconds(0.2);
    game.Header().UpdateCoinsValue(5);
    // Long enough for the old count to have finished, so a step that was still running would have
    // overwritten the 5.
    game.Seconds(1);
    EXPECT_EQ(game.TextsIn("Counters/Coins"), "5");

    game.Header().PlayWinScreenAnimation(1, 5, 80);
    const Node* flying = game.Find("Icon/Flying")->Child(0);
    game.Take(
        {"wait=0.4", "expect=Icon/Falling", "reads=Counters/Coins:5", "reads=Counters/Coins:80", "gone=Icon/Falling"});
    EXPECT_EQ(game.Header().CoinsItem().GetNode()->Scale().x, 1);
    EXPECT_NEAR(game.Place(flying).y, game.Place(game.Find("Coins/Icon")).y, 0.5);
}

TEST(CurrencyHeaderTest, TheCountersLeaveTheMiddleOnlyToKeepTheirDistance) {
    HeaderGame game;
    StoreCurrencyHeader& header = game.Header();
    const HeaderClaim claim = header.PushSortOrderAll(1);
    game.Frames(2);
    // Half of the width that the counters leave free. A constraint up to this size doesn't reach
    // them while they are centred.
    const float room = (header.GetRectangle()->Size().x - header.Counters().Size().x) / 2;
    // Each counter position moves by just the excess: 9 too much on the right gives -9. When both
    // sides need more, the left one wins with 4, and the two are not added up to -5.
    const struct {
        float Left, Right, X;
    } cases[] = {{0, 0, 0}, {room - 1, room - 1, 0}, {0, room + 9, -9}, {room + 4, 0, 4}, {room + 4, room + 9, 4}};
    for (const auto [left, right, x] : cases) {
        header.SetConstraintLeft(left);
        header.SetConstraintRight(right);
        game.Frame();
        EXPECT_NEAR(header.Counters().AnchoredPosition().x, x, 0.01) << left << " " << right;
    }
}

TEST(CurrencyHeaderTest, TheDailyStreakIsTheLastPillOfTheCountersRow) {
    tests::EconomyGame game(R"({"iap_economy": 2})", R"({"AbGroups": {"iap_economy": "iap_economy_2"}})",
                            {.Scenario = "streak"});
    game.AwaitGallery();
    const StoreCurrencyHeader& header = *game.Economy().GetOrCreateStoreHeader();
    const Rectangle& counters = header.Counters();
    const Node* badge = game.Find("StreakBadge");
    // The badge widens the row by its own width and a gap of 6. The row as a whole stays centred,
    // so the counters move left by half of that.
    EXPECT_NEAR(counters.AnchoredPosition().x, -(6 + badge->GetRectangle()->Size().x) / 2, 0.1);
    const Vec2 gap = game.Place(badge) - game.Place(header.PlaceBeside().Get());
    EXPECT_NEAR(std::hypot(gap.x, gap.y), 0, 0.5);

    game.SetDate({2026, 3, 20});
    game.Seconds(1.2);
    // Once the streak has ended, the badge must not keep its room.
    EXPECT_EQ(counters.AnchoredPosition().x, 0);
}

TEST(PurchaseAnimationTest, CoinsLandOnTheHeaderWhichTakesNoTapsMeanwhile) {
    HeaderGame game;
    bool isDone = false;
    int frames = 0;
    float distance = -1;
    auto onLanded = [&] {
        const Vec2 gap = game.Place(game.Find("Item/Icon")) - game.Place(game.Find("Coins/Icon"));
        distance = std::hypot(gap.x, gap.y);
    };
    game.Windows().Open<AnimatePurchaseWindowController>(
        AnimatePurchaseWindowSettings{[&] { isDone = true; }, {{15, 75, Coin, &game.Header().CoinsItem(), onLanded}}},
        true);
    game.Sent.Take();
    game.Tap("Counters/Coins");
    game.Back();
    EXPECT_EQ(game.OrderOf(game.Header().CoinsItem()), 2002);
    // The comma counts a frame at each check and then returns isDone. At 60 frames a second, 2.3
    // seconds with the tolerance is 129 to 147 frames.
    const std::vector<int> shown = game.CoinsShownUntil([&] { return ++frames, isDone; });
    // The counter shows the wallet's 375 until the count starts, then goes from 15 to 75 in six
    // steps of 10.
    EXPECT_THAT(shown, ElementsAre(375, 15, 25, 35, 45, 55, 65, 75));
    EXPECT_NEAR(frames / 60.0, 2.3, 0.15);
    EXPECT_NEAR(distance, 0, 1);
    EXPECT_EQ(game.TopScreen(), "me");
    EXPECT_THAT(game.Sent.Take("g_screen_action"), testing::IsEmpty());

    const HeaderClaim claim = game.Header().PushSortOrderAll(1);
    // The same tap opens the shop now, so it was the animation that held it back before.
    game.Take({"tap=Counters/Coins", "screen=inapp_store"});
}

TEST(PurchaseAnimationTest, ACurrencyThatCannotBeShownDoesNotShiftTheOthers) {
    HeaderGame game(R"({"iap_economy": 1})");
    ExpectLogged("[Shop] Target prefab for Free is null");
    int completions = 0;
    // Each entry has a currency, its old value and its new one. Free has no target and the coins
    // gain nothing, so only the hints (4 - 1 = 3) and the skipits (2 - 0 = 2) appear, each with
    // its own numbers.
    OpenPurchaseAnimation(game.Windows(), {{Free, 0, 1}, {Coin, 9, 9}, {Hint, 1, 4}, {Skipit, 0, 2}}, 2001,
                          [&] { ++completions; });
    game.Seconds(1.2);
    EXPECT_EQ(game.TextsIn(game.Find("Rewards")), "+3|+2");
    EXPECT_EQ(game.TextsIn(game.Find("Targets")), "1|0");  // this economy's header has no skipits
    game.WaitUntil("the landing", [&] { return game.TextsIn(game.Find("Targets")) == "4|2"; });
    game.AwaitScreen("me");
    EXPECT_EQ(completions, 1);
}

TEST(SkewedGradientTest, ItRunsFromCornerToCornerOfTheWholeText) {
    Mesh mesh;
    for (const Vec3 position : {Vec3(10, 0, 0), Vec3(10, 20, 0), Vec3(30, 20, 0), Vec3(70, 0, 0), Vec3(70, 20, 0)}) {
        mesh.AddVertex(position, White);
    }
    SkewedGradientTMP effect;
    effect.Gradient.SetKeys({{0, Color(0, 0, 0, 1)}, {1, Color(200 / 255.0f, 0, 0, 1)}});
    effect.ChangeMesh(mesh);
    std::vector<int> reds;
    for (const MeshVertex& vertex : mesh.Vertices) reds.push_back(vertex.Colour.r);
    // The share is the distance right plus the distance up, over the width of 60 plus the height
    // of 20. The vertex at (30, 20) gets (20 + 20) / 80 = 0.5, which is red 100. Measuring each
    // letter by itself would start the gradient anew every time.
    EXPECT_THAT(reds, ElementsAre(0, 50, 100, 150, 200));
}

}  // namespace
}  // namespace vellicor::economy
