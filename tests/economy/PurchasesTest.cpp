/*
 * Follows purchases from their price to the wallet, and checks that goods arrive exactly once. Buy
 * returns a task whose result stays empty while a store or a video is still to answer, whereas
 * prices in game currency are settled at once. The device's settings choose the answer, and
 * ReportPayment sends a payment message directly, even one that no purchase is waiting for.
 * Restarts and kills between payment and delivery show what has been stored. The listeners,
 * analytics and popups that follow a deal are checked as well.
 */
#include <limits>

#include "platform/transport/JexoDispatcher.h"
#include "tests/economy/EconomyGame.h"

namespace vellicor::economy {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using tests::EconomyGame;
using tests::Purse;
using enum PurchaseItemCurrencyId;
using PurchaseAnswer = EconomyGame::PurchaseAnswer;

// The purse of a new game with untouched parameters. It has no focus passes.
constexpr Purse NewPurse{.Coins = 375, .Hints = 1, .Skipits = 1};

// Builds an item that no shop sells. Its product id "sample" turns up in the error texts that the
// tests expect.
PurchaseItem::Pointer ItemFor(PurchaseItemCurrencyId priceType, int price,
                              std::vector<PurchaseItemCurrencyValue> content) {
    auto item = std::make_shared<PurchaseItem>();
    item->ProductId = "sample";
    item->PriceType = priceType;
    item->Price = price;
    item->Content.Items = std::move(content);
    return item;
}

// The first pack of the hint shop, paid with real money and known to the store as hints_pack1. It
// needs a running economy, as the item comes from the current constructor.
PurchaseItem::Pointer TenHints() {
    return EconomyGame::Items().GetContentHintShopHintsRow().front();
}

// Sends what the device's store says when a payment has gone through.
void ReportPayment(EconomyGame& game, const std::string& product, const std::string& orderId, int quantity = 1) {
    JsonValue purchase, message;
    purchase["productId"] = "com.talvenor.vellicor." + product;
    purchase["orderId"] = orderId;
    purchase["purchaseState"] = 1;
    purchase["quantity"] = quantity;
    message["purchases"].Add(purchase);
    game.Device().ToGame().SendJson("ESPaymentTransactionFinished", message);
    // The game handles the message in its frames, so the wallet can be compared only after these.
    game.Frames(2);
}

// All cases share one wallet, so their order matters. Refused deals leave it as it was. Then 375
// coins buy 2 hints and a pass: {0, 3, 1, 1}. A skipit buys 50 coins: {50, 3, 0, 1}. Three hints
// buy one hint and 4 skipits: {50, 1, 4, 1}. The last deal would go beyond the range of int, so
// coins and hints stop at the maximum.
TEST(PurchasesTest, TheWalletPaysOnlyWhatItHasAndNeverForNegativeAmounts) {
    constexpr int Most = std::numeric_limits<int>::max();
    EconomyGame game;
    game.AwaitShop();
    ExpectLogged("Negative amount in sample");
    // Free is no currency that can be paid out. It is reported and left out, and the rest of that
    // deal goes through.
    ExpectLogged("Unexpected reward currency Free for product sample");
    const struct {
        PurchaseItem::Pointer Item;
        const char* Outcome;
        Purse After;
    } cases[] = {
        {ItemFor(Coin, 376, {{Hint, 1}}), "Not enough currency Coin", NewPurse},
        {ItemFor(Coin, -5, {{Hint, 1}}), "Negative amount in sample", NewPurse},
        {ItemFor(Coin, 5, {{Skipit, -1}}), "Negative amount in sample", NewPurse},
        {ItemFor(static_cast<PurchaseItemCurrencyId>(-1), 0, {{Coin, 1}}), "Unknown price type", NewPurse},
        {nullptr, "Item is null", NewPurse},
        {ItemFor(Coin, 375, {{Hint, 2}, {Free, 7}, {FocusPass, 1}}), "bought", {0, 3, 1, 1}},
        {ItemFor(Skipit, 1, {{Coin, 50}}), "bought", {50, 3, 0, 1}},
        {ItemFor(Hint, 3, {{Hint, 1}, {Skipit, 4}}), "bought", {50, 1, 4, 1}},
        {ItemFor(FocusPass, 1, {{Coin, Most}, {Coin, Most}, {Hint, Most}}), "bought", {Most, Most, 4, 0}},
    };
    for (const auto& [item, outcome, after] : cases) {
        EXPECT_EQ(game.Outcome(game.Buy(item)), outcome);
        EXPECT_EQ(game.Wallet(), after) << outcome;
    }
}

// Listeners are called for the price and for both gains, which makes three calls. Each of them
// must already see the final purse: 375 - 100 + 5 = 280 coins and 1 + 2 = 3 hints.
TEST(PurchasesTest, ListenersAndAnalyticsHearOfADealOnceItIsWhole) {
    EconomyGame game;
    game.AwaitShop();
    std::vector<Purse> seen;
    game.Economy().CurrencyCountChanged.AddCall(&game.Economy(), [&](auto, int) { seen.push_back(game.Wallet()); });
    // Empties the list of sent events, so that those of the start don't mix with those of the
    // deal.
    game.Sent.Take();
    game.Buy(ItemFor(Coin, 100, {{Hint, 2}, {Coin, 5}}));
    EXPECT_THAT(seen, testing::AllOf(testing::SizeIs(3), testing::Each(Purse{280, 3, 1, 0})));
    // The events go out with the next frame. They too carry the final 280 coins, even the one
    // about spending.
    game.Frames(1);
    EXPECT_THAT(game.Sent.Take("g_"),
                ElementsAre(R"(g_spent_game_currency {"volume":100,"coins_volume":280,"type":"hint"})",
                            testing::AllOf(HasSubstr("g_hint_add"), HasSubstr("for_coins")),
                            R"(g_got_game_currency {"coins_get":5,"coins_volume":280,"type":"for_coins"})"));
}

// The listener throws whenever the coin count changes, which happens as the price is taken. The
// hint must be added and announced all the same, and the second deal shows that nothing stays
// locked after the first.
TEST(PurchasesTest, ADealStandsThoughAListenerFails) {
    EconomyGame game;
    game.AwaitShop();
    ExpectLogged("a broken counter");
    int added = 0;
    game.Economy().CurrencyCountChanged.AddCall(&game.Economy(), [](PurchaseItemCurrencyId id, int) {
        if (id == Coin) throw std::runtime_error("a broken counter");
    });
    game.Economy().CurrencyAdded.AddCall(&game.Economy(), [&](auto&&...) { ++added; });
    for (int deal = 1; deal <= 2; ++deal) {
        EXPECT_EQ(game.Outcome(game.Buy(ItemFor(Coin, 100, {{Hint, 1}}))), "bought");
        EXPECT_EQ(game.Wallet(), (Purse{375 - 100 * deal, 1 + deal, 1, 0}));
        EXPECT_EQ(added, deal);
    }
}

// With a delay of one hour the shop is loaded but not enabled. The gift's cooldown counts from the
// moment the shop opens, so a new player can't take it at once.
TEST(PurchasesTest, TheGiftComesOneCooldownAfterTheShopOpensAndThenAfterEachTaking) {
    EconomyGame game(R"({"shop_activation_delay_hours": 1})");
    game.AwaitShop();
    const auto gift = game.Economy().FreeCoinsItem();
    EXPECT_FALSE(game.Economy().IsFeatureEnabled());
    game.Take({"hours=1", "wait=1.1"});
    EXPECT_TRUE(game.Economy().IsFeatureEnabled());
    EXPECT_THAT(game.Sent.Take("g_segment_change"), testing::Contains(HasSubstr("hybrid monetization")).Times(1));

    // The first skip ends 30 short of the cooldown and the second 30 beyond it, so both sides of
    // the limit are tried.
    game.Skip(gift->Cooldown * 60 - 30);
    EXPECT_EQ(game.Outcome(game.Buy(gift)), "Not available yet (cooldown)");
    game.Skip(60);
    EXPECT_EQ(game.Outcome(game.Buy(gift)), "bought");
    // After the kill the gift must still be cooling down and its coins must still be there, so
    // both were stored with the deal. The segment event must not be sent a second time.
    game.KillAndRestart();
    game.AwaitShop();
    EXPECT_FALSE(game.Economy().IsFreeCoinsOfferAvailable());
    EXPECT_EQ(game.Wallet().Coins, NewPurse.Coins + gift->Content.AmountOf(Coin));
    EXPECT_THAT(game.Sent.Take("g_segment_change"), testing::Not(testing::Contains(HasSubstr("hybrid"))));
}

TEST(PurchasesTest, AVideoPaysOnceAndOnlyIfItWasWatched) {
    EconomyGame game(R"({"starting_coins": 0, "starting_skipits": 0})");
    game.AwaitGallery();
    using enum host::HostSettings::AdvertAnswer;
    // The item is chosen to suit the balance, and with no coins in the purse it is the one paid
    // for with a video.
    const auto video = game.Items().GetContentHintShopHintSingle(game.Economy().GetBalanceSnapshot());
    for (const auto [answer, hints] : {std::pair{ClosedEarly, 1}, {Played, 2}, {Repeated, 3}}) {
        game.Device().Settings().Ads.Answer = answer;
        const auto task = game.Buy(video);
        game.WaitUntil("the video's end", [&] { return task->Result().has_value(); });
        // Leaves time for a second reward message, which the answer Repeated sends and which must
        // add nothing.
        game.Seconds(1);
        EXPECT_EQ(game.Outcome(task), answer == ClosedEarly ? "Ad not completed" : "bought");
        EXPECT_EQ(game.Wallet().Hints, hints);
    }
    // An item priced with a video has to name its advert placement. Without one it is refused
    // before any video starts.
    ExpectLogged("Rewarded placement for sample is null or empty");
    EXPECT_THAT(game.Outcome(game.Buy(ItemFor(Rewarded, 0, {{Coin, 1}}))), HasSubstr("Rewarded placement"));
}

// The hints add up over the cases: 1, 1, 11, 21, 21. A late answer counts like a prompt one. A
// pending payment ends its task with an error, yet its 10 hints are still owed.
TEST(PurchasesTest, RealMoneyBringsItsGoodsOnceWhateverTheStoreAnswers) {
    EconomyGame game;
    game.AwaitShop();
    using enum PurchaseAnswer;
    const struct {
        PurchaseAnswer Answer;
        const char* Outcome;
        int Hints;
    } cases[] = {{Cancelled, "StoreErrorCode 1:", 1},
                 {Failed, "StoreErrorCode 6:", 1},
                 {Bought, "bought", 11},
                 {Late, "bought", 21},
                 {Pending, "StoreErrorCode 15004", 21}};
    for (const auto& [answer, outcome, hints] : cases) {
        game.Device().Settings().Purchases = answer;
        const auto task = game.Buy(TenHints());
        // Only one purchase can be under way. The second is refused at once and must not disturb
        // the first, nor add an event to the result list below.
        EXPECT_EQ(game.Outcome(game.Buy(TenHints())), "Purchase already in progress");
        game.WaitUntil("the store's answer", [&] { return task->Result().has_value(); });
        game.Frames(5);
        EXPECT_THAT(game.Outcome(task), HasSubstr(outcome));
        EXPECT_EQ(game.Wallet().Hints, hints) << outcome;
        EXPECT_THAT(game.Sent.Take("inapp_screen_result"),
                    ElementsAre(HasSubstr(task->Result()->IsSuccess() ? "success" : "failed")));
    }
    // The pending payment has arrived by the next start.
    for (int start = 0; start < 2; ++start) {
        // The first restart delivers the pending pack, which makes 31 hints. The second shows that
        // the same payment isn't delivered again.
        game.Restart();
        game.AwaitShop();
        EXPECT_EQ(game.Wallet().Hints, 31);
    }
}

// The store never answers by itself here, so the task ends only through a reported payment. Order
// ids tell a new payment from a repeated one, and the product id tells whether it belongs to the
// waiting purchase.
TEST(PurchasesTest, UnrelatedAndRepeatedPaymentsLeaveTheWaitingPurchaseAlone) {
    EconomyGame game("{}", R"({"Purchases": "Never"})");
    game.AwaitShop();
    ReportPayment(game, "hints_pack1", "earlier");
    const auto task = game.Buy(TenHints());
    ReportPayment(game, "hints_pack1", "earlier");
    ReportPayment(game, "skipits_pack1", "unrelated", 2);
    EXPECT_EQ(game.Outcome(task), "waiting");
    // The order "earlier" counted once, 1 + 10 hints, although it was reported twice. The quantity
    // of 2 doubled the skipit pack: 1 + 2 * 15 = 31.
    EXPECT_EQ(game.Wallet(), (Purse{375, 11, 31, 0}));

    ReportPayment(game, "hints_pack1", "awaited");
    // The repetition of an order that has just completed the task adds nothing, so the hints go
    // from 11 to 21 and no further.
    ReportPayment(game, "hints_pack1", "awaited");
    EXPECT_EQ(game.Outcome(task), "bought");
    EXPECT_EQ(game.Wallet().Hints, 21);

    // A payment without a waiting purchase must also leave its mark beyond the wallet, here that
    // the starter pack has been bought.
    ReportPayment(game, "starter_pack2", "late");
    EXPECT_TRUE(game.Economy().WasPurchasedStarterPack());
}

TEST(PurchasesTest, APaymentWaitsThroughRunsWithoutAnEconomy) {
    EconomyGame game(R"({"iap_economy": 0})");
    game.AwaitEconomy();
    // Without a controller there is no wallet to pay into, so the payment has to be kept for a
    // later run.
    ASSERT_FALSE(game.Wrapper().Controller());
    ReportPayment(game, "coins_pack1", "paid");
    // The outer name is the configuration's section and the inner one its parameter, which the
    // constructor's patch had set to 0.
    game.GetScenario().Configuration["iap_economy"]["iap_economy"] = 2;
    // A kill gives the game no orderly end, so the payment must have been stored when it was
    // reported. The next run pays its 1500 coins on top of the starting 375 and clears the list of
    // unfinished payments.
    game.KillAndRestart();
    game.AwaitEconomy();
    EXPECT_EQ(game.Wallet().Coins, 375 + 1500);
    EXPECT_THAT(game.Service<app::InAppRestoreController>().Unfinished(), IsEmpty());
}

TEST(PurchasesTest, OnlyAFailedPaymentWithRealMoneyGetsAPopup) {
    EconomyGame game;
    game.AwaitGallery();
    int failures = 0;
    // Sets the store's answer first, as the purchase that follows reads it. The callback has to
    // run for each kind of failure, with or without a popup.
    auto fail = [&](PurchaseItem::Pointer item, PurchaseAnswer answer) {
        game.Device().Settings().Purchases = answer;
        game.Wrapper().Purchase(item, PurchasePlacement::MainStore, {.OnFailure = [&](auto&) { ++failures; }});
    };
    // A price of 1000 coins is more than the 375 in the purse, so this fails without the store and
    // without a window.
    fail(ItemFor(Coin, 1000, {}), PurchaseAnswer::Bought);
    game.Take({"wait=0.5", "absent=OK"});
    fail(TenHints(), PurchaseAnswer::Cancelled);
    game.Take({"screen=purchase_cancel", "picture=cancelled", "tap=OK", "screen=gallery_screen"});
    fail(TenHints(), PurchaseAnswer::Failed);
    // Going offline at the end changes the next popup: the same answer Failed then leads to
    // no_internet instead of smth_went_wrong.
    game.Take({"screen=smth_went_wrong", "tap=OK", "screen=gallery_screen", R"(answers={"Online": false})"});
    fail(TenHints(), PurchaseAnswer::Failed);
    game.Take({"screen=no_internet", "tap=OK", "screen=gallery_screen"});
    EXPECT_EQ(failures, 4);
    EXPECT_THAT(game.Flaws(), IsEmpty());
}

TEST(PurchasesTest, TheAnimationGetsOneGainForEachCurrency) {
    EconomyGame game;
    game.AwaitShop();
    const auto item = ItemFor(Free, 0, {{Coin, 20}, {Skipit, 0}, {Hint, 2}, {Coin, 5}});
    game.Buy(item);
    // The two coin entries are joined into one gain, 20 + 5, and the zero skipits are left out.
    // The deal is done by now, so the gains are worked out backwards from the wallet: 400 - 25 =
    // 375 and 3 - 2 = 1.
    EXPECT_THAT(game.Wrapper().PurchaseRunner()->GainsOf(*item),
                ElementsAre(CurrencyGain{Coin, 375, 400}, CurrencyGain{Hint, 1, 3}));
}

}  // namespace
}  // namespace vellicor::economy
