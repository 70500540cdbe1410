/*
 * Plays the timed starter offer through the whole game: the run that first shows it, the way its
 * contents change with the clock, and what each outcome of a purchase does to it. A parameter sets
 * the first run, and Take then drives the screens step by step in order. The store's answers can
 * change between steps, so one offer meets several outcomes.
 */
#include "tests/economy/EconomyGame.h"

namespace vellicor::economy {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using tests::EconomyGame;

TEST(StarterPackTest, ItComesInTheSecondRunChangesEveryEightHoursAndEndsAfterADay) {
    EconomyGame game(R"({"starter_pack_start_session": 2})");
    game.AwaitGallery();
    game.Take({"wait=2", "screen=gallery_screen", "absent=StarterWidget", "restart", "screen=starter_pack_popup",
               "for=2,500", "wait=2", "back", "for=StarterWidget", "screen=gallery_screen"});
    // Once in a run is enough.
    game.Take({"tap=Play", "board", "back", "screen=gallery_screen", "wait=2", "screen=gallery_screen"});

    // The waits add up to 8.1, 16.1 and 24.1 hours, so each check falls just after a boundary:
    // 2,500 turns into 3,000, then 3,500, and then the offer is over.
    game.Take({"hours=8.1", "tap=StarterWidget", "for=3,000", "tap=Head/Close", "gone=StarterPack"});
    game.Take({"hours=8", "restart", "screen=starter_pack_popup", "for=3,500", "tap=Head/Close", "gone=StarterPack"});
    EXPECT_EQ(game.Matches("StarterWidget").size(), 1);

    game.Take({"hours=8", "gone=StarterWidget", "restart", "screen=gallery_screen", "wait=2", "absent=StarterPack",
               "absent=StarterWidget"});
}

TEST(StarterPackTest, AnUnansweredOrCancelledPurchaseKeepsTheOfferAndAPaidOneEndsItOnce) {
    EconomyGame game(R"({"starter_pack_start_session": 1, "focus_mode_enabled": 0})", R"({"Purchases": "Never"})");
    game.AwaitShop();
    game.Take({"restart", "screen=starter_pack_popup", "for=Contents/Coins", "tap=Panel/Buy", "wait=1", "back",
               "tap=StarterWidget", "screen=starter_pack_popup", R"(answers={"Purchases": "Cancelled"})",
               "tap=Panel/Buy", "screen=purchase_cancel", "tap=OK", "screen=starter_pack_popup", "tap=Head/Close",
               "tap=StarterWidget", "screen=starter_pack_popup", R"(answers={"Purchases": "Bought"})"});
    // Drops what the earlier attempts sent, so that the exact list below holds only the paid one.
    game.Sent.Take();
    game.Take({"tap=Panel/Buy", "screen=animate_purchase_window", "gone=StarterPack", "screen=gallery_screen", "wait=1",
               "absent=StarterWidget"});
    EXPECT_EQ(game.Wallet(), (tests::Purse{375 + 2500, 11, 7, 0}));
    EXPECT_THAT(game.Sent.Take("g_screen_action"),
                ElementsAre(HasSubstr(R"("action":"init_purchase","mode":"24h")"), HasSubstr(R"("action":"close")")));
    game.Take({"tap=Play", "board", "restart", "screen=gallery_screen", "wait=2", "absent=StarterPack"});
}

TEST(StarterPackTest, WithoutAPriceItIsNotSoldNeitherNowNorLater) {
    EconomyGame game(R"({"starter_pack_start_session": 1})", R"({"Purchases": "Ask"})");
    game.AwaitShop();
    ExpectLogged("Purchase failed");
    game.GetScenario().Answers.Patch(JsonValue::Parse(R"({"Online": false})"));
    // The tap made without a price must not be remembered: once the price arrives, no sheet may
    // open by itself.
    game.Take({"restart", "screen=starter_pack_popup", "wait=1", "tap=Panel/Buy", "screen=no_internet", "tap=OK",
               "screen=starter_pack_popup", R"(answers={"Online": true})", "for=$2.99", "wait=1", "absent=StoreSheet"});

    const std::string product = game.Economy().GetStarterPack()->IapId;
    // Forgets the price again, this time online. The first tap only brings it back, and the second
    // one opens the sheet.
    game.Service<app::StoreController>().GetProductInfo(product)->StoreInfo = nullptr;
    game.Take({"tap=Panel/Buy", "wait=1", "absent=StoreSheet", "for=$2.99", "tap=Panel/Buy", "for=StoreSheet"});
}

}  // namespace
}  // namespace vellicor::economy
