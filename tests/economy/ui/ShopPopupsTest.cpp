/*
 * Plays the hint shop and the skipit popup in a whole running game and checks what the player ends
 * up with. Each test builds its own ShopGame from a JSON of settings, moves through the screens
 * with `Take` and `AwaitScreen`, and then compares the wallet, texts, drawing order or sent
 * events. A purchase leads through other screens, so the one it ends in is awaited before the
 * checks. A Purse lists coins, hints and skipits in that order.
 */
#include "economy/ui/popups/SkipitPopup.h"
#include "tests/economy/ui/ShopGame.h"
#include "tests/support/BrokenWindow.h"

namespace vellicor::economy {
namespace {

using testing::Contains;
using testing::HasSubstr;
using tests::Purse;
using tests::ShopGame;
using enum PurchaseItemCurrencyId;

TEST(HintShopTest, TheSingleHintCostsCoinsThenASkipitThenAVideo) {
    ShopGame game(R"({"starting_coins": 200, "hints_shop_new_design": 1})");
    // The rows share one game, so each starts from the wallet the last one left: 200 coins pay
    // 150, the remaining 50 are too few and the skipit goes, then a video is what is left. The
    // hint count is 1 after each row, so the hint of the row before has to be used up by then.
    const struct {
        const char *Card, *Action;
        Purse After;
    } cases[] = {
        {"1|Get a hint|150", "use_coins", {50, 1, 1}},
        {"1|Get a hint|1", "use_skipit", {50, 1, 0}},
        {"1|Free hint|Free", "use_rewarded", {50, 1, 0}},
    };
    for (const auto& [card, action, after] : cases) {
        game.OpenHintShop();
        EXPECT_EQ(game.Matches("HintsCard").size(), 3u);
        EXPECT_EQ(game.TextsIn("Offers/Single"), card);
        game.Take({"tap=Offers/Single"});
        game.AwaitScreen("game_screen");
        game.Take({"reads=NavBar/Hint/Count:1", "gone=HintShop"});
        EXPECT_EQ(game.Wallet(), after);
        EXPECT_THAT(game.Sent.Take("g_screen_action"),
                    Contains(HasSubstr(std::string(action) + R"(","item_name":"hints_1")")));
    }
}

TEST(HintShopTest, ItFollowsWhatIsBoughtInTheShopOverIt) {
    ShopGame game(R"({"starting_coins": 0, "starting_skipits": 0})");
    game.Economy().StartStarterPackOffer();
    game.OpenHintShop();
    game.Take({"expect=Starter pack", "absent=Bright ideas", "expect=Single/Buttons/Video", "tap=Counters/Coins"});
    game.AwaitScreen("inapp_store");
    game.Take({"tap=Bundles/BundleCard#1", "screen=animate_purchase_window"});
    game.AwaitScreen("inapp_store");
    game.Take({"tap=Bars/Done"});
    game.AwaitScreen("hints_shop_popup");
    // The starter pack brought 2,500 coins, 10 hints and 6 skipits. The single hint, a video
    // before, now costs 150 coins, which leaves 2350, 11 and 6.
    game.Take({"absent=Starter pack", "expect=Bright ideas", "tap=Offers/Single"});
    game.AwaitScreen("game_screen");
    EXPECT_EQ(game.Wallet(), (Purse{2350, 11, 6}));
}

TEST(HintShopTest, WithOnlyHintsOnSaleItHasNoBundleAndSurvivesAFailedPayment) {
    ShopGame game(R"({"hints_only_shop": 1})", R"({"Purchases": "Failed"})");
    game.OpenHintShop();
    ExpectLogged("Purchase failed");
    // The failed payment must leave the cards usable: the store's answer changes while the shop is
    // open, and the same card then sells.
    game.Take({"absent=Offers/Bundle", "absent=Counters/Coins", "expect=Single/Buttons/Video", "tap=HintsCard#2",
               "screen=smth_went_wrong", "tap=OK", R"(answers={"Purchases": "Bought"})", "tap=HintsCard#2"});
    game.AwaitScreen("game_screen");
    EXPECT_EQ(game.Wallet().Hints, 30);
}

TEST(SkipitPopupTest, ItLeadsToTheShopWithoutCoinsAndCompletesOnceWhenItHasGone) {
    // 59 coins are one short of the price of 60, so Buy leads to the shop.
    ShopGame game(R"({"starting_coins": 59, "starting_skipits": 0})");
    int completions = 0;
    auto open = [&] {
        OpenSkipitPopup([&] {
            ++completions;
            EXPECT_EQ(game.TryFind("SkipitPopup"), nullptr);
        });
        game.AwaitScreen("buy_skipit_popup");
    };
    open();
    EXPECT_THAT(game.TextsIn("Panel/Buy"), HasSubstr("60"));
    game.Take({"tap=Panel/Buy"});
    game.AwaitScreen("inapp_store");
    EXPECT_EQ(game.OrderOf(game.Header().CoinsItem()), 1102);
    EXPECT_THAT(game.Sent.Take("g_screen_action"), Contains(HasSubstr(R"("purchase_with_coins","type":"redirect")")));

    game.Take({"tap=CoinsCard#3", "screen=animate_purchase_window"});
    game.AwaitScreen("inapp_store");
    game.Take({"tap=Bars/Done"});
    game.AwaitScreen("buy_skipit_popup");
    // The detour does not complete the popup, which returns after the shop. The pack makes 59 +
    // 1500 = 1559 coins, and the skipit takes 60 of them, hence 1499 below.
    EXPECT_EQ(completions, 0);
    EXPECT_EQ(game.OrderOf(game.Header().SkipitItem()), 1006);
    game.Take({"tap=Panel/Buy"});
    game.AwaitScreen("gallery_screen");
    EXPECT_EQ(completions, 1);
    EXPECT_EQ(game.Wallet(), (Purse{1499, 1, 1}));

    // Closing without buying completes as well, so the callback is no proof of a purchase.
    open();
    game.Take({"tap=Panel/Close"});
    game.AwaitScreen("gallery_screen");
    EXPECT_EQ(completions, 2);
    EXPECT_LT(game.OrderOf(game.Header().CoinsItem()), 1006);
}

TEST(SkipitPopupTest, WithoutItTheCollectScreenStaysUsable) {
    ShopGame game(R"({"starting_skipits": 0})");
    // Boost without skipits would need the removed popup; its absence must not block Collect.
    tests::RemoveWindow<SkipitPopupView>(game.Windows());
    game.Take({"open=5", "level", "tap=Continue", "screen=g_wallets_collect", "tap=TwoButtons/Boost", "tap=Collect",
               "screen=win_screen"});
}

}  // namespace
}  // namespace vellicor::economy
