/*
 * Runs the shop in a whole game, as a tab and as a popup over other screens, and checks that
 * payments, gifts and videos change the wallet once and do not leave the shop stuck. A second JSON
 * sets how the simulated store answers: it can sell, fail, cancel, ask in a sheet, pay late or
 * stay silent. Steps can change that answer midway, and `KeepUnfinished` and `SendJson` bring in
 * late payments and failures by hand. A bare `Sent.Take()` discards the events so far, so that
 * later checks see just the new ones. Unless set otherwise, the wallet starts with 375 coins and
 * one skipit.
 */
#include "economy/ui/shop/ShopController.h"
#include "economy/ui/shop/ShopView.h"
#include "engine/Scenes.h"
#include "tests/economy/ui/ShopGame.h"
#include "tests/support/Fields.h"

namespace vellicor::economy {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using tests::Purse;
using tests::ShopGame;
using enum PurchaseItemCurrencyId;

// Leaves a purchase open behind the player. It waits for the dimmed loader before going back, so
// the payment is under way by then; this needs a store answer that does not settle at once, such
// as Late or Never.
void LeaveShopDuringPurchase(ShopGame& game) {
    game.OpenShop();
    game.Take({"tap=Picnic basket", "for=Loader/Dim", "back"});
    game.AwaitScreen("gallery_screen");
}

TEST(ShopWindowTest, OverALevelItIsAPopupThatGivesTheCountersBack) {
    ShopGame game;
    game.OpenHintShop();
    game.Sent.Take();
    game.Take({"tap=Counters/Skipits"});
    game.AwaitScreen("inapp_store");
    // Both events are expected in this order: the tap is reported for the popup below, then the
    // shop names that popup as its placement.
    EXPECT_THAT(game.Sent.Take("g_screen_"),
                ElementsAre(HasSubstr(R"("screen":"hints_shop_popup","action":"counter_skipits")"),
                            HasSubstr(R"("screen":"inapp_store","placement":"hints_shop_popup")")));
    EXPECT_EQ(game.TryFind("Foot/TabBar"), nullptr);
    // The shop, its bar and the counters stack as 1500, 1501 and 1502, so the counters stay
    // visible and can be tapped above the shop. Once it closes they go back to 1007, over the hint
    // shop.
    EXPECT_EQ(game.OrderOf(game.Find("Shop")), 1500);
    EXPECT_EQ(game.OrderOf(game.Find("Bars/Done")), 1501);
    EXPECT_EQ(game.OrderOf(game.Header().CoinsItem()), 1502);

    game.Take({"tap=Counters/Coins", "wait=0.5", "tap=Bars/Done"});  // a counter opens no second shop
    game.AwaitScreen("hints_shop_popup");
    EXPECT_EQ(game.OrderOf(game.Header().CoinsItem()), 1007);
    EXPECT_EQ(app::ScreenManager::CurrentScreen(), app::ScreenType::Library);
}

TEST(ShopWindowTest, WithoutSkipitsThereIsNoSectionAndNoCounterForThem) {
    ShopGame game(R"({"iap_economy": 1, "focus_mode_enabled": 0})");
    game.OpenShop();
    game.Take({"absent=Skip tickets", "absent=SkipitsCard", "absent=Counters/Skipits", "expect=Counters/Coins"});
    // With no skipits in the game a bundle card has no third slot at all, rather than an empty
    // one.
    EXPECT_EQ(game.Find("BundleCard")->Find("Foot/Slots/Third"), nullptr);
}

TEST(ShopWindowTest, ACoinPackFollowsTheWalletAndTheGiftItsCooldown) {
    ShopGame game;
    game.OpenShop();
    EXPECT_EQ(game.TextsIn("CoinsCard#1"), "150|3h 59m");
    game.Sent.Take();
    // The gift is still cooling down, so this tap must give nothing: the wallet stays at 375, and
    // no purchase event for it appears in the list at the end.
    game.Take({"tap=CoinsCard#1", "wait=0.5", "screen=inapp_store"});
    EXPECT_EQ(game.Wallet().Coins, 375);

    // The second pack costs the only skipit, and after that a video.
    EXPECT_EQ(game.TextsIn("CoinsCard#2"), "50|1");
    game.Take({"tap=CoinsCard#2", "reads=Counters/Coins:425", "reads=Counters/Skipits:0"});
    EXPECT_EQ(game.TextsIn("CoinsCard#2"), "50|Free");
    game.Take({"tap=CoinsCard#2", "for=Advert", "reads=Counters/Coins:475"});
    game.AwaitScreen("inapp_store");

    // Four hours exceed the 3h 59m that were left, and the short wait lets the card show it.
    // Taking the gift adds 150 to 475 and starts the cooldown again.
    game.Take({"hours=4", "wait=0.6"});
    EXPECT_EQ(game.TextsIn("CoinsCard#1"), "150|Free");
    game.Take({"tap=CoinsCard#1", "reads=Counters/Coins:625", "for=Cooldown"});
    EXPECT_EQ(game.TextsIn("CoinsCard#1"), "150|3h 59m");

    std::vector<std::string> actions = game.Sent.Take("g_screen_action");
    // Other actions are dropped, which leaves one entry for each completed deal. The same pack is
    // named differently when a video pays for it, so the names also prove how it was paid.
    std::erase_if(actions, [](const std::string& event) { return event.find("init_purchase") == std::string::npos; });
    EXPECT_THAT(actions, ElementsAre(HasSubstr(R"("coins_50")"), HasSubstr(R"("rewarded_coins_50")"),
                                     HasSubstr(R"("gift_coins_150")")));
}

TEST(ShopWindowTest, TheStarterPackGoesOnceItIsBoughtAndOtherOffersStay) {
    ShopGame game;
    game.Economy().StartStarterPackOffer();
    game.OpenShop();
    EXPECT_THAT(game.TextsIn("BundleCard#1"), HasSubstr("Starter pack|2,500|x10|x6|$2.99|23h 59m"));
    game.Sent.Take();
    for (const char* offer : {"tap=Starter pack", "tap=Picnic basket", "tap=SkipitsCard#1"}) {
        game.Take({offer, "screen=animate_purchase_window"});
        game.AwaitScreen("inapp_store");
    }
    // The counter cuts off instead of rounding: 375 + 2500 + 3000 = 5875 reads as 5.8k. The
    // skipits are 1 + 6 + 10 + 15 = 32.
    game.Take(
        {"absent=Starter pack", "expect=Picnic basket", "reads=Counters/Coins:5.8k", "reads=Counters/Skipits:32"});
    EXPECT_THAT(game.Sent.Take("g_screen_action"),
                ElementsAre(HasSubstr(R"("vellicor_starter_pack")"), HasSubstr(R"("vellicor_bundle1")"),
                            HasSubstr(R"("skip_it_15")")));
}

TEST(ShopWindowTest, ItWaitsForTheStoreAndWorksAgainAfterACancelOrAnEscape) {
    ShopGame game("{}", R"({"Purchases": "Cancelled"})");
    game.OpenShop();
    ExpectLogged("Purchase failed");
    game.Take({"tap=Picnic basket", "screen=purchase_cancel", "tap=OK"});
    game.AwaitScreen("inapp_store");

    game.Take({R"(answers={"Purchases": "Never"})", "tap=Picnic basket", "for=Loader/Dim"});
    game.Sent.Take();
    // While the payment is pending, neither goods nor tabs nor counters may react, and no event
    // may be sent for them. The back key is the way out, and the shop opened after it must start
    // without the old loader.
    game.Take({"touch=Treasure chest", "touch=Tabs/Me", "touch=Counters/Coins", "wait=1"});
    EXPECT_EQ(game.TopScreen(), "inapp_store");
    EXPECT_THAT(game.Sent.Take("g_screen_"), testing::IsEmpty());

    game.Back();
    game.AwaitScreen("gallery_screen");
    EXPECT_EQ(app::ScreenManager::CurrentScreen(), app::ScreenType::Library);
    game.OpenShop();
    game.Take({"absent=Loader/Dim", "tap=Tabs/Me", "screen=me"});
    EXPECT_EQ(game.Wallet().Coins, 375);
}

TEST(ShopWindowTest, TheBackKeyCancelsTheStoresSheetAndLeavesTheShopOpen) {
    ShopGame game("{}", R"({"Purchases": "Ask"})");
    game.OpenShop();
    ExpectLogged("Purchase failed");
    // The back key belongs to the topmost layer, here the store's sheet. It ends the payment as
    // cancelled, and the shop below must not take the same key press and close.
    game.Take({"tap=Picnic basket", "for=StoreSheet", "back", "screen=purchase_cancel", "tap=OK"});
    game.AwaitScreen("inapp_store");
    EXPECT_EQ(game.Wallet().Coins, 375);
}

TEST(ShopWindowTest, GoodsArriveAfterTheShopWasLeft) {
    ShopGame game("{}", R"({"Purchases": "Late"})");
    LeaveShopDuringPurchase(game);
    EXPECT_EQ(game.Wallet().Coins, 375);
    // The goods are granted with the shop closed, and the gallery stays in front. The bundle adds
    // 3,000 coins and 10 skipits to the 375 and 1 from before.
    game.Seconds(host::HostSettings::LateSeconds);
    game.Take({"reads=Counters/Coins:3.3k"});
    game.AwaitScreen("gallery_screen");
    EXPECT_EQ(game.Wallet(), (Purse{3375, 13, 11}));
}

TEST(ShopWindowTest, AStoreThatNeverAnswersBlocksNothingOnceTheShopWasLeft) {
    ShopGame game("{}", R"({"Purchases": "Never"})");
    LeaveShopDuringPurchase(game);
    game.OpenShop();
    // The pack takes the one skipit and gives 50 coins. The same bundle is then bought afresh and
    // must count once: 425 + 3000 = 3425 coins, and 0 + 10 skipits.
    game.Take({"tap=CoinsCard#2", "reads=Counters/Coins:425"});
    game.AwaitScreen("inapp_store");
    game.Take({R"(answers={"Purchases": "Bought"})", "tap=Picnic basket", "screen=animate_purchase_window"});
    game.AwaitScreen("inapp_store");
    EXPECT_EQ(game.Wallet(), (Purse{3425, 13, 10}));
}

TEST(ShopWindowTest, ALateFailureOfAPurchaseThatWasLeftDoesNotEndTheNextOne) {
    ShopGame game("{}", R"({"Purchases": "Never"})");
    LeaveShopDuringPurchase(game);
    game.OpenShop();
    game.Take({R"(answers={"Purchases": "Ask"})", "tap=Treasure chest", "for=StoreSheet"});
    // The failure carries a code but no product, so it may belong to the purchase that was left.
    // The sheet of the new purchase is still open, and buying there must go through.
    game.Device().ToGame().SendJson("ESPaymentTransactionFailed", JsonValue::Parse(R"({"errorCode": 6})"));
    game.Take({"wait=1", "tap=StoreSheet/Sheet/Buy", "screen=animate_purchase_window"});
    game.AwaitScreen("inapp_store");
}

TEST(ShopWindowTest, AFailureIsExplainedIfTheEarlierPurchaseWasPaidLate) {
    ShopGame game("{}", R"({"Purchases": "Never"})");
    LeaveShopDuringPurchase(game);
    game.OpenShop();
    ExpectLogged("Purchase failed");
    game.Take({"tap=Treasure chest", "for=Loader/Dim"});
    // The late payment settles the earlier purchase and adds its 3,000 coins. The failure that
    // follows can then belong to the chest alone, so this time the player has to be told.
    game.Service<app::InAppRestoreController>().KeepUnfinished({.ProductId = "vellicor_bundle1", .OrderId = "late"});
    EXPECT_EQ(game.Wallet().Coins, 3375);
    game.Device().ToGame().SendJson("ESPaymentTransactionFailed", JsonValue::Parse(R"({"errorCode": 6})"));
    game.Take({"screen=smth_went_wrong"});
}

TEST(ShopWindowTest, APurchaseThatWasLeftTakesNoFailureOfAnotherFeature) {
    ShopGame game("{}", R"({"Purchases": "Never"})");
    LeaveShopDuringPurchase(game);
    game.Take({R"(answers={"Purchases": "Cancelled"})"});
    // This purchase starts outside the shop, so its cancellation must open no shop message over
    // the gallery. It must not use up the bundle left open either, which is still paid afterwards:
    // 375 + 3000 = 3375.
    game.Service<app::StoreController>().BuyProduct("vellicor_tickets_pack1");
    game.Take({"wait=1", "screen=gallery_screen"});
    game.Service<app::InAppRestoreController>().KeepUnfinished({.ProductId = "vellicor_bundle1", .OrderId = "late"});
    EXPECT_EQ(game.Wallet().Coins, 3375);
}

TEST(ShopWindowTest, AFailureThatMayBeThatOfAnEarlierPurchaseStillFreesTheShop) {
    ShopGame game("{}", R"({"Purchases": "Never"})");
    LeaveShopDuringPurchase(game);
    game.OpenShop();
    ExpectLogged("Purchase failed");
    // The first failure might be that of the purchase left before, so no message is awaited, but
    // the loader has to go. By the second failure no earlier purchase is in doubt, and the message
    // appears.
    game.Take({R"(answers={"Purchases": "Failed"})", "tap=Treasure chest", "wait=1", "absent=Loader/Dim"});
    game.Take({"tap=Treasure chest", "screen=smth_went_wrong"});
}

TEST(ShopWindowTest, AStarterPackThatWasPaidLateIsNotSoldAgain) {
    for (const bool isHintShop : {false, true}) {
        SCOPED_TRACE(isHintShop);
        ShopGame game;
        game.Economy().StartStarterPackOffer();
        isHintShop ? game.OpenHintShop() : game.OpenShop();
        // The late payment arrives while the offer is still on display. The tap on it must then
        // remove the card without asking the store, which the order count of 0 proves, and the
        // 2,500 coins must be granted once.
        game.Service<app::InAppRestoreController>().KeepUnfinished(
            {.ProductId = game.Economy().GetStarterPack()->IapId, .OrderId = "late"});
        game.Take({"tap=Starter pack", "gone=Starter pack", "wait=1"});
        EXPECT_EQ(game.Device().State().Orders, 0);
        EXPECT_EQ(game.Wallet().Coins, 375 + 2500);
    }
}

TEST(ShopWindowTest, ThePopupOfAMissingVideoCanBeReachedOverTheWaitingShop) {
    ShopGame game(R"({"starting_skipits": 0})", R"({"Ads": {"RewardedVideos": false}})");
    OpenStorePopup(1500, ShopScrollTarget::Coins);
    game.AwaitScreen("inapp_store");
    // Without skipits the pack costs a video, and none is available. The shop waits behind its
    // loader meanwhile, so the popup has to lie above it and take taps; declining must end the
    // wait and give no coins.
    game.Take({"tap=CoinsCard#2", "for=Try again", "wait=1", "tap=Not now", "gone=Loader/Dim"});
    game.AwaitScreen("inapp_store");
    game.Take({"tap=Bars/Done", "screen=gallery_screen"});
    EXPECT_EQ(game.Wallet().Coins, 375);
}

TEST(ShopWindowTest, ItHasItsCardsWhenTheNavigationReturnsToIt) {
    ShopGame game;
    game.OpenShop();
    // Five hours pass while another tab is in front. On return the gift must read as free, not
    // with the time it showed before, and there must be two bundle cards, neither missing nor
    // doubled.
    game.Take({"tap=Tabs/Me", "screen=me", "wait=1", "absent=Counters/Coins", "hours=5"});
    game.Windows().Back();
    game.AwaitScreen("inapp_store");
    EXPECT_EQ(game.Matches("BundleCard").size(), 2u);
    EXPECT_EQ(game.TextsIn("CoinsCard#1"), "150|Free");
}

TEST(ShopWindowTest, OffersThatItsBundleCannotShowLeaveTheOthers) {
    ShopGame game;
    game.OpenShop();
    auto* shop = App().GetScenes().Find<ShopView>();
    // The template is removed with the shop already built, so the change shows when the cards are
    // made again on the way back from the other tab. One section without a template must not take
    // the bundles with it.
    tests::SetField(shop, "skipitPrefab", std::shared_ptr<Template>());
    ExpectLogged("SkipitShopItemView");
    game.Take({"tap=Tabs/Me", "screen=me", "wait=1"});
    game.Windows().Back();
    game.AwaitScreen("inapp_store");
    EXPECT_EQ(game.Matches("BundleCard").size(), 2u);
    EXPECT_EQ(game.Matches("SkipitsCard").size(), 0u);
    game.Take({"tap=Tabs/Main", "screen=gallery_screen"});
}

TEST(ShopWindowTest, OverAWinItOpensOnceTheCoinsAreCollected) {
    ShopGame game;
    // The first tap on the counter leads to collecting the win's coins and not to the shop. The
    // second one opens it, and the pack bought there with the skipit accounts for the last 50 in
    // the sum.
    game.Take({"tap=Play", "level", "tap=Continue", "screen=win_screen", "tap=Counters/Coins",
               "screen=g_wallets_collect", "tap=TwoButtons/Collect"});
    game.AwaitScreen("win_screen");
    game.Take({"wait=2", "tap=Counters/Coins"});
    game.AwaitScreen("inapp_store");
    game.Take({"tap=CoinsCard#2", "reads=Counters/Skipits:0"});
    game.AwaitScreen("inapp_store");
    game.Take({"tap=Bars/Done"});
    game.AwaitScreen("win_screen");
    game.Take({"tap=Next", "screen=gallery_screen"});
    EXPECT_EQ(game.Wallet().Coins, 375 + game.Economy().GetCoinsPerLevel() + 50);
}

TEST(ShopWindowTest, TheCoinsOfAWinComeAlsoWhenTheGameIsClosedBeforeTheyAreCollected) {
    ShopGame game;
    game.Take({"tap=Play", "level", "tap=Continue", "screen=g_wallets_collect"});
    // The expected sum is worked out before the restart. The coins of the win have to be saved
    // before Collect is tapped, or closing the game here would lose them.
    const int coins = 375 + game.Economy().GetCoinsPerLevel();
    game.Restart();
    game.AwaitGallery();
    EXPECT_EQ(game.Wallet().Coins, coins);
}

TEST(ShopWindowTest, TheTabTellsOfFreeCoinsAndItsTooltipComesOnceInARun) {
    ShopGame game;
    // After a day the gift is free. The mark stays on the tab through every change of screen here,
    // while the tooltip is gone on the second visit to the gallery.
    game.Take({"days=1", "screen=gallery_screen", "for=FreeCoins/Tip", "for=FreeCoins/Mark", "tap=Tabs/Me", "screen=me",
               "for=FreeCoins/Mark", "tap=Tabs/Main", "screen=gallery_screen", "wait=1", "absent=FreeCoins/Tip",
               "expect=FreeCoins/Mark"});
}

TEST(ShopWindowTest, ATapOnTheFreeCoinsTooltipLeadsToThemHoweverSlowItIs) {
    ShopGame game;
    // A short press and one of a whole second must both count as a tap. The second pass begins in
    // the shop and relies on the `days` step to bring back the gallery with its tooltip.
    for (const double seconds : {0.05, 1.0}) {
        game.Take({"days=1", "screen=gallery_screen", "for=FreeCoins/Tip", "wait=0.5"});
        game.Press(game.Place(game.Find("FreeCoins/Tip/Bubble")));
        game.Seconds(seconds);
        game.Release();
        game.WaitForScreen("inapp_store");
    }
}

// ---- Cards ----

TEST(ShopCardsTest, ABundleSortsItsContentIntoAsManySlotsAsItHas) {
    ShopGame game;
    game.OpenShop();
    auto* card = game.Find("BundleCard")->Get<BundleShopItemView>();
    // Slots are filled in the order coins, hints, skipits, focus passes, whatever the order of the
    // content. In the second row Free is left out, and the two hint entries stay separate and in
    // sequence: x7, then x1.
    const struct {
        std::vector<PurchaseItemCurrencyValue> Content;
        const char* Texts;
    } cases[] = {
        {{{FocusPass, 3}, {Skipit, 2}, {Coin, 12000}, {Hint, 1}}, "12,000|x1|x2|x3"},
        {{{Free, 9}, {Skipit, 2}, {Hint, 7}, {Hint, 1}}, "x7|x1|x2"},
        {{{FocusPass, 3}}, "x3"},
    };
    for (const auto& [content, texts] : cases) {
        PurchaseItemBundle bundle;
        bundle.Content.Items = content;
        card->Initialize(bundle);
        EXPECT_EQ(game.TextsIn(card->GetNode()), texts + std::string("|$4.99"));
        // The same card is initialized for each row, so its picture has to be replaced and not
        // added to, and the coin has to be hidden again when a bundle has none.
        EXPECT_EQ(card->GetNode()->Find("Picture")->ChildCount(), 1);
        EXPECT_EQ(card->GetNode()->Find("Coin")->Active(), bundle.Content.AmountOf(Coin) > 0);
    }
}

TEST(ShopCardsTest, ACardWithoutItsPriceSellsNothingWhileOnline) {
    ShopGame game;
    game.OpenShop();
    auto* card = game.Find("BundleCard")->Get<BundleShopItemView>();
    std::string price;
    PurchaseItemBundle bundle;
    bundle.PriceType = InApp;
    // The source reads `price` by reference, so a later assignment reaches the card without a new
    // Initialize.
    bundle.InAppPriceSource = [&] { return price; };
    card->Initialize(bundle);
    int presses = 0;
    card->Subscribe([&](const std::string&) { ++presses; });

    game.Take({"expect=Price/Spinner", "tap=BundleCard#1"});
    EXPECT_EQ(presses, 0);
    // Offline the press is passed on even without a price, so that whoever subscribed can react to
    // it.
    game.Take({R"(answers={"Online": false})", "tap=BundleCard#1"});
    EXPECT_EQ(presses, 1);

    price = "7 zł";
    // Announces that prices may have changed; the spinner must go and the card must sell again.
    game.Service<app::StoreController>().ProductsLoaded();
    game.Take({R"(answers={"Online": true})", "absent=Price/Spinner", "tap=7 zł"});
    EXPECT_EQ(presses, 2);
}

}  // namespace
}  // namespace vellicor::economy
