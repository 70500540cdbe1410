/*
 * Plays the sale of hints in a real game: a tap on the hint button without hints opens the offer,
 * a tile is chosen, and the pack or the video's reward flies to the button. Payments arrive in two
 * ways, through the device's store, whose answers a test sets, or through Pay, which hands one
 * straight to the restore controller. The player data holds the number of hints, and the badge
 * shows it once the flight has landed, so tests wait for the board before they read the badge.
 */
#include <fmt/format.h>

#include "app/store/InAppRestoreController.h"
#include "app/store/StoreController.h"
#include "host/DesktopHost.h"
#include "host/Device.h"
#include "tests/support/BrokenWindow.h"
#include "tests/support/Kill.h"
#include "tests/variants/hints/HintGame.h"
#include "ui/windows/core/WindowsManager.h"
#include "variants/hints/offer/HintOfferWindowController.h"
#include "variants/hints/offer/HintOfferWrapper.h"

namespace vellicor::variants {

namespace {

using testing::AllOf, testing::Contains, testing::ElementsAre, testing::HasSubstr;

// The configuration is patched in before the level opens, but the answers reach the running device
// only afterwards. A test that needs an answer from the very start must use HintGame, which takes
// the same texts in another order.
class OfferGame : public HintGame {
public:
    explicit OfferGame(const char* answers = "{}", const char* configuration = "{}")
        : HintGame("variant-hint-offer", configuration) {
        Answer(answers);
    }

    // Static, as Pay is, so that a test with a plain HintGame can call it too.
    static void Answer(const char* answers) {
        host::DesktopHost::Running().GetDevice().ChangeSettings(JsonValue::Parse(answers));
    }
    void OpenOffer() {
        TapHint();
        WaitFor("HintOffer");
        Seconds(0.6);
    }
    void Choose(const std::string& tile) { Tap("HintOffer/Panel/" + tile); }
    void WaitForBoard() {
        WaitUntil(
            "the offer to close", [this] { return !TryFind("HintOffer"); }, 1200);
        WaitForScreen("game_screen");
        Frames(2);
    }
    // Keeps a payment as unfinished without a purchase in the store. The order tells payments
    // apart: the same product with the same order again is a repeat and brings nothing more.
    static void Pay(const char* product, const char* order) {
        ProjectContext::GetInstance<app::InAppRestoreController>()->KeepUnfinished({product, order});
    }
};

TEST(HintOffer, TheOfferTypeDecidesWhatThePacksBring) {
    // The numbers are the hints in each pack, in the order of the offers. An unknown number and a
    // text both give no offers, and the tap then leads to the advert.
    const std::pair<const char*, std::vector<int>> cases[] = {
        {R"({"offer_type": 1})", {1, 5, 15}},
        {R"({"offer_type": 2})", {1, 10, 30}},
        {R"({"offer_type": 3})", {}},
        {R"({"offer_type": "many"})", {}},
    };
    for (const auto& [configuration, expected] : cases) {
        OfferGame game("{}", configuration);
        std::vector<int> counts;
        for (const auto& offer : ProjectContext::GetInstance<HintOfferWrapper>()->Controller().GetHintOffers()) {
            counts.push_back(offer.Count);
        }
        EXPECT_EQ(counts, expected) << configuration;
        game.TapHint();
        game.WaitFor(expected.empty() ? "Advert" : "HintOffer");
    }
}

TEST(HintOffer, OnlyItsCloseButtonClosesItAndHintsStayForSaleWithoutAdverts) {
    OfferGame game;
    ProjectContext::GetInstance<app::StoreController>()->SetIsAdsEnabled(false);
    tests::SentEvents sent(game);
    // Drops the events sent so far, so that the next Take sees only what the offer sends.
    sent.Take();
    EXPECT_TRUE(game.TryFind("Hint/Video") && game.TryFind("Hint/Plus") && !game.TryFind("Hint/Ad"));
    game.OpenOffer();
    EXPECT_THAT(sent.Take("g_screen_display"),
                ElementsAre(AllOf(HasSubstr("hint_offer_window"), HasSubstr("level_id"))));
    // The back key must leave the window open here, or the Close tile would be gone when it is
    // tapped half a second later.
    game.Back();
    game.Seconds(0.5);
    game.Choose("Close");
    game.WaitForBoard();
    EXPECT_EQ(game.Hints(), 0);
    EXPECT_FALSE(game.Level().IsHintInUse());
    tests::Puzzler(game).PlacePiece();
}

// In both cases the tap cannot show a working window. The hint must then count as unused, so that
// the level does not stay blocked, and a piece can still be placed.
TEST(HintOffer, AnOfferThatIsMissingOrBrokenLeavesTheLevelPlayable) {
    for (bool isMissing : {true, false}) {
        SCOPED_TRACE(isMissing);
        OfferGame game;
        const auto windows = ProjectContext::GetInstance<ui::WindowsManager>();
        isMissing ? tests::RemoveWindow<HintOfferWindowView>(*windows) : tests::BreakWindow<HintOfferWindowView>(*windows, "closeButton");
        game.TapHint();
        game.Seconds(2);
        EXPECT_FALSE(game.Level().IsHintInUse());
        tests::Puzzler(game).PlacePiece();
    }
}

TEST(HintOffer, BoughtPacksFlyToTheButtonAndTheWindowServesAgain) {
    OfferGame game(R"({"Purchases": "Bought"})");
    tests::SentEvents sent(game);
    const Area button = game.Bounds(game.Find("NavBar/Hint"));
    std::vector<std::string> looks;
    for (auto [tile, count, action] :
         {std::tuple{"SmallPack", 5, "going_to_buy_small_bundle"}, {"BigPack", 15, "going_to_buy_big_bundle"}}) {
        // Without hints the tap opens the offer instead of using one. The second round needs this
        // because the first has just brought 5, and the button has to be told of the change.
        game.Data().SetBoosterValue(savedata::BoosterType::Hint, 0);
        game.View().UpdateHintButton();
        game.OpenOffer();
        const float dim = game.Find("HintOffer/Dim")->Get<Image>()->Alpha();
        game.Choose(tile);
        game.WaitFor("Added/Root");
        game.Seconds(1);
        EXPECT_EQ(game.ReadableText(*game.Find("Root/Count/Label")), "+" + std::to_string(count));
        EXPECT_EQ(game.Badge(), "") << "the hints have not landed yet";
        // The circle that receives the hints must lie where the button was in the bar, or the
        // button would seem to jump.
        EXPECT_LT(Distance(game.Place(game.Find("Circle/Hint")), button.Center()), 0.1f);
        const Area body = game.Bounds(game.Find("Root/Body"));
        // Rounding to text lets the two openings be compared as a whole while tiny differences in
        // place are ignored. A dim or a panel that the first purchase left altered would show in
        // the second.
        looks.push_back(fmt::format("{:.2f} {:.0f} {:.0f} {:.0f}", dim, body.x, body.y, body.width));

        game.WaitForBoard();
        EXPECT_EQ(game.Hints(), count);
        EXPECT_EQ(game.Badge(), std::to_string(count));
        EXPECT_LT(Distance(game.Bounds(game.Find("NavBar/Hint")).Min(), button.Min()), 0.1f);
        EXPECT_THAT(
            sent.Take(),
            AllOf(Contains(HasSubstr(action)), Contains(AllOf(HasSubstr("g_hint_add"), HasSubstr("purchase"))),
                  Contains(AllOf(HasSubstr("inapp_screen_result"), HasSubstr("success"), HasSubstr("com.talvenor")))));
    }
    EXPECT_EQ(looks[0], looks[1]);
    // The last round left 15 hints, so this tap uses one instead of opening the offer.
    game.TapHint();
    EXPECT_TRUE(game.Level().IsHintInUse());
}

TEST(HintOffer, AFailedPurchaseIsExplainedOverTheWindowWhichStaysUsable) {
    OfferGame game;
    tests::SentEvents sent(game);
    game.OpenOffer();
    // The three cases run in one and the same window, so each also shows that the failure before
    // it left the tiles usable. The last differs from the second only in being offline, which is
    // enough to change the explanation.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"Purchases": "Cancelled"})", "purchase_cancel"},
        {R"({"Purchases": "Failed"})", "smth_went_wrong"},
        {R"({"Purchases": "Failed", "Online": false})", "no_internet"},
    };
    for (const auto& [answers, screen] : cases) {
        game.Answer(answers);
        game.Choose("SmallPack");
        Node* popup = game.WaitFor("Popup");
        EXPECT_EQ(ProjectContext::GetInstance<ui::WindowsManager>()->GetTop()->ScreenId(), screen);
        EXPECT_GT(popup->Get<Canvas>()->SortingOrder(), game.Find("HintOffer")->Get<Canvas>()->SortingOrder());
        // A cancelled purchase is reported as failed too, and each attempt sends exactly one
        // result.
        EXPECT_THAT(sent.Take("inapp_screen_result"), ElementsAre(HasSubstr("failed")));
        game.TapOnceStill("OK");
        game.Seconds(0.6);
    }
    game.Choose("Close");
    game.WaitForBoard();
    EXPECT_EQ(game.Hints(), 0);
}

TEST(HintOffer, EachPaymentBringsItsOwnPackOnce) {
    // The store never answers, so the window keeps waiting for the big pack while other payments
    // come in.
    OfferGame game(R"({"Purchases": "Never"})");
    game.OpenOffer();
    game.Choose("BigPack");
    game.Pay("vellicor_coins_pack1", "other goods");
    game.Pay("vellicor_hints_pack1", "an older order");
    game.Pay("vellicor_hints_pack1", "an older order");
    game.Seconds(1);
    // Only one of the three payments counts: the coins bring no hints, and the third repeats the
    // order of the second. One small pack makes 5.
    EXPECT_EQ(game.Hints(), 5);
    EXPECT_TRUE(game.TryFind("HintOffer/Loader/Dim")) << "it still waits for its own";

    game.Pay("vellicor_hints_pack2", "this order");
    game.WaitForBoard();
    // The 5 from before and the 15 of the big pack.
    EXPECT_EQ(game.Badge(), "20");
}

TEST(HintOffer, APaymentThatArrivesAtTheNextStartIsCredited) {
    OfferGame game(R"({"Purchases": "Pending"})");
    game.OpenOffer();
    game.Choose("BigPack");
    game.WaitFor("Popup");
    EXPECT_EQ(game.Hints(), 0);
    // The first start credits the pack, and the second shows that it is not credited again: the
    // badge stays at 15.
    for (int start = 0; start < 2; ++start) {
        game.Restart();
        game.OpenLevel();
        EXPECT_EQ(game.Badge(), "15");
    }
}

TEST(HintOffer, AKillAfterAnySaveOfAPaymentNeitherLosesNorDoublesThePack) {
    OfferGame game;
    int saves = 0;
    // Each round pays with a new order and kills the game after one save more than the round
    // before. The loop ends when a payment is through before the kill is reached, so every point
    // between two saves has been tried. A failure ends it as well, since otherwise it might never
    // stop.
    for (bool wasKilled = true; wasKilled && !HasFailure();) {
        const std::string order = "order " + std::to_string(++saves);
        wasKilled = tests::KillAfterSaves(game, saves, [&] { game.Pay("vellicor_hints_pack1", order.c_str()); });
        game.Seconds(1);
        // Each round adds one pack of 5 whether or not it was killed, so after the third there
        // must be 15.
        EXPECT_EQ(game.Hints(), 5 * saves) << "killed after save " << saves;
        EXPECT_THAT(ProjectContext::GetInstance<app::InAppRestoreController>()->Unfinished(), testing::IsEmpty());
    }
    // The last round is the one without a kill, so more than 4 rounds mean at least four kills.
    EXPECT_GT(saves, 4) << "kept payment, order, boosters, kept payment";
}

// The same product has two sizes: 15 in the offer of type 1 and 30 in the economy's shop. No offer
// is waiting for this payment, so the shop's size must count.
TEST(HintOffer, APackThatItDoesNotWaitForIsLeftToTheEconomy) {
    HintGame game("economy-2", R"({"offer_type": 1})");
    const int before = game.Hints();
    OfferGame::Pay("vellicor_hints_pack2", "from the shop");
    EXPECT_EQ(game.Hints(), before + 30) << "the offer's own pack has 15";
}

TEST(HintOffer, PaidHintsComeAlsoWhileNobodySellsAny) {
    OfferGame game("{}", R"({"offer_type": 0})");
    const int before = game.Hints();
    for (const char* product : {"vellicor_hints_pack1", "vellicor_hints_pack3", "vellicor_coins_pack1"}) {
        // The product serves as its own order, so the second payment of each pair is a repeat.
        for (int time = 0; time < 2; ++time) game.Pay(product, product);
    }
    // The two hint packs bring 10 and 75, once each. The coins bring no hints and stay behind as
    // the single unfinished payment, although they were paid twice.
    EXPECT_EQ(game.Hints(), before + 10 + 75);
    EXPECT_EQ(ProjectContext::GetInstance<app::InAppRestoreController>()->Unfinished().size(), 1u);
}

TEST(HintOffer, TheBackKeyLeavesAStoreThatDoesNotAnswer) {
    OfferGame game(R"({"Purchases": "Never"})");
    // A second attempt shows that leaving the first one did not leave the window waiting or the
    // hint in use.
    for (int attempt = 0; attempt < 2; ++attempt) {
        game.OpenOffer();
        game.Choose("BigPack");
        game.Seconds(1);
        EXPECT_TRUE(game.TryFind("HintOffer/Loader/Dim"));
        game.Back();
        game.WaitForBoard();
        EXPECT_FALSE(game.Level().IsHintInUse());
    }
    tests::Puzzler(game).PlacePiece();
    game.WaitForDeck();

    game.Answer(R"({"Purchases": "Bought"})");
    game.OpenOffer();
    game.Choose("SmallPack");
    game.WaitForBoard();
    EXPECT_EQ(game.Badge(), "5");
    // The store's answer to the abandoned big pack comes at last, and twice. It is credited once,
    // without an open window: 5 and 15 make 20.
    for (int time = 0; time < 2; ++time) game.Pay("vellicor_hints_pack2", "late");
    game.Seconds(1);
    EXPECT_EQ(game.Badge(), "20");
}

TEST(HintOffer, AVideoClosesTheWindowOnlyIfItBroughtHints) {
    OfferGame game(R"({"Ads": {"Answer": "ClosedEarly", "Seconds": 0.5}})", R"({"rewarded_hints": 3})");
    game.OpenOffer();
    game.Choose("Video");
    // The video was closed early and brought nothing, so the window must still be there for the
    // next tap on the same tile.
    game.Seconds(3);
    EXPECT_EQ(game.Hints(), 0);

    game.Answer(R"({"Ads": {"Answer": "Played"}})");
    game.Choose("Video");
    game.WaitFor("+3");
    game.WaitForBoard();
    EXPECT_EQ(game.Badge(), "3");
}

TEST(HintOffer, TheWindowClosesAfterThePopupThatStandsInForAVideo) {
    OfferGame game;
    // Without rewarded videos the tile leads to a popup that gives the reward itself. The offer
    // has to outlast that popup and close only after the hint has been added.
    game.Answer(R"({"Ads": {"RewardedVideos": false}})");
    game.Seconds(1);
    game.OpenOffer();
    game.Choose("Video");
    game.WaitFor("RewardedPopup");
    game.WaitFor("Added/Root", 1200);
    game.WaitForBoard();
    EXPECT_EQ(game.Badge(), "1");
    tests::Puzzler(game).PlacePiece();
}

TEST(HintOffer, AWindowThatWasClosedBeforeItsVideoIsNotClosedAgain) {
    OfferGame game(R"({"Ads": {"Seconds": 0.5}})");
    game.OpenOffer();
    game.Choose("Video");
    // The window is closed while the video is still to end. The reward must reach the player all
    // the same, and its arrival must not try to close the window a second time.
    game.Choose("Close");
    game.Seconds(3);
    game.WaitForBoard();
    EXPECT_EQ(game.Badge(), "1");
    tests::Puzzler(game).PlacePiece();
}

TEST(HintOffer, TheButtonFollowsTheScreenInMidFlightAndOutlivesTheWindow) {
    OfferGame game(R"({"Purchases": "Bought"})");
    game.OpenOffer();
    game.Choose("SmallPack");
    game.WaitFor("Circle/Hint");
    // The screen changes while the button is out of its bar. Its height is compared with the back
    // button, which stays in the bar and so shows where the bar has moved.
    game.Resize(700, 1100);
    game.Seconds(1);
    EXPECT_NEAR(game.Place(game.Find("Circle/Hint")).y, game.Place(game.Find("NavBar/Back")).y, 0.1);

    auto windows = ProjectContext::GetInstance<ui::WindowsManager>();
    // Takes the window away directly instead of closing it. The borrowed button must return to the
    // bar and show the 5 hints, not vanish with the window.
    windows->UnloadController(windows->GetController<HintOfferWindowController>());
    game.Seconds(3);
    EXPECT_NEAR(game.Place(game.Find("NavBar/Hint")).y, game.Place(game.Find("NavBar/Back")).y, 0.1);
    EXPECT_EQ(game.Badge(), "5");
}

TEST(HintOffer, APackCannotBeBoughtBeforeItsPriceHasArrived) {
    // The device must be offline before the game starts, or the prices would already be there.
    // That is why this test passes its answers to HintGame.
    HintGame game("variant-hint-offer", "{}", R"({"Online": false, "Purchases": "Bought"})");
    game.TapHint();
    game.Seconds(1);
    game.Tap("SmallPack");
    game.Seconds(1);
    // The store would have answered "Bought", so no hints means that the tap did not reach it.
    EXPECT_TRUE(game.TryFind("SmallPack/Price/Spinner"));
    EXPECT_EQ(game.Hints(), 0);

    OfferGame::Answer(R"({"Online": true})");
    // The price appears in the window that is already open, without a new tap on the hint button.
    game.WaitFor("$1.99");
    EXPECT_FALSE(game.TryFind("SmallPack/Price/Spinner"));
}

}  // namespace

}  // namespace vellicor::variants
