/*
 * Checks that paid tickets arrive exactly once, whatever interrupts the payment. The tests buy in
 * the store window with prepared answers, or hand a paid purchase straight to the restore
 * controller, which keeps it until an event has credited it. Two things are compared throughout:
 * the ticket balance and the list of unfinished payments. An order that was credited is recognised
 * when it comes again, even after a restart or after its event has ended. The window's own state
 * is separate from this: it may report a failure or be closed while the money is still on its way.
 */
#include "app/ads/AdsVellicorManager.h"
#include "app/store/StoreController.h"
#include "tests/liveops/events/worldmap/WorldMapTest.h"
#include "tests/support/Kill.h"

namespace vellicor::worldmap {
namespace {

using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;

constexpr const char* SmallTicketPack = "vellicor_tickets_pack1";

// The fixture's map starts with AtFirst tickets, and the expected balances are built up from
// there.
class WorldMapStoreTest : public WorldMapTest {
protected:
    static constexpr uint32_t AtFirst = 5;

    static app::InAppRestoreController& Payments() {
        return *ProjectContext::GetInstance<app::InAppRestoreController>();
    }
    // The answers are set before the store opens, so that the first tap on an offer already gets
    // the wanted one.
    void OpenStore(const std::string& answers = "{}") {
        Game.Take({"answers=" + answers});
        OpenMap();
        Game.Take({"tap=Top/Tickets", "screen=g_get_more_tickets", "wait=1"});
    }

    // Read once when the fixture is built, from the event running then. For a later event the size
    // of a pack has to be read from its own balance.
    const uint32_t Small = Map().Balance()->TicketsSmallPack, Big = Map().Balance()->TicketsBigPack;
};

TEST_F(WorldMapStoreTest, ABoughtPackIsCreditedOnceAndClosesTheStore) {
    OpenStore(R"({"Purchases": "Bought"})");
    // The back key leaves an idle store open: the next step taps an offer without opening it
    // again.
    Game.Take({"reads=SmallPack/Price:$1.99", fmt::format("reads=BigPack/Count:+{}", Big), "back", "wait=1"});
    Sent.Take();
    Game.Take({"tap=Offers/BigPack", "screen=ge_screen", fmt::format("reads=Top/Tickets:{}", AtFirst + Big)});
    EXPECT_THAT(Sent.Take(),
                testing::IsSupersetOf({HasSubstr("going_to_buy_big_pack"), HasSubstr("inapp_screen_result"),
                                       HasSubstr(R"("source":"inapp")")}));
    // A payment that was still listed as unfinished would be credited again at this start.
    Game.Take({"kill", "screen=gallery_screen", "wait=2"});
    EXPECT_EQ(Tickets(), AtFirst + Big);
    EXPECT_THAT(Payments().Unfinished(), IsEmpty());
}

TEST_F(WorldMapStoreTest, AFailureIsExplainedOverTheStoreWhichThenAnswersAgain) {
    OpenStore();
    // The second round also shows that the store takes a new purchase after the first one failed.
    for (const auto& [answer, screen] : {std::pair{"Cancelled", "purchase_cancel"}, {"Failed", "smth_went_wrong"}}) {
        Game.Take({fmt::format(R"(answers={{"Purchases": "{}"}})", answer), "tap=Offers/SmallPack",
                   fmt::format("screen={}", screen), "wait=1"});
        // The answer is a plain character pointer, so without the string_view the comparison would
        // be one of addresses. The two windows are closed in different ways, one by the back key
        // and one by its button.
        Game.Take({std::string_view(answer) == "Failed" ? "back" : "tap=OK", "screen=g_get_more_tickets", "wait=1"});
    }
    Game.Take({"tap=Panel/Close", "screen=ge_screen"});
    EXPECT_EQ(Tickets(), AtFirst);
}

TEST_F(WorldMapStoreTest, ADeferredPaymentArrivesAtTheNextStart) {
    OpenStore(R"({"Purchases": "Pending"})");
    Game.Take({"tap=Offers/SmallPack", "tap=OK", "wait=1", "tap=Panel/Close", "screen=ge_screen"});
    EXPECT_EQ(Tickets(), AtFirst);
    // The first start brings the tickets and the second must not bring them again.
    for (int start = 0; start < 2; ++start) {
        Game.Take({"restart", "screen=gallery_screen", "wait=2"});
        EXPECT_EQ(Tickets(), AtFirst + Small);
    }
}

TEST_F(WorldMapStoreTest, OtherProductsNeitherEndThePurchaseForGoodNorBringTickets) {
    OpenStore(R"({"Purchases": "Late"})");
    // The touch on the other pack comes while a purchase is running and must not start a second
    // one: only the small pack is credited at the end.
    Game.Take({"tap=Offers/SmallPack", "wait=0.5", "touch=Offers/BigPack"});
    Payments().KeepUnfinished({"vellicor_coins_pack1", "coins"});
    // The failure ends the waiting but not the claim to the tickets. The payment that comes in
    // within the next 7 seconds is still credited.
    ProjectContext::GetInstance<app::StoreController>()->PurchaseFailed({});
    EXPECT_FALSE(Type().Store().IsPurchasing());
    EXPECT_EQ(Tickets(), AtFirst);
    Game.Seconds(7);
    EXPECT_EQ(Tickets(), AtFirst + Small);
}

TEST_F(WorldMapStoreTest, AStoreThatIsOpenedAgainDuringAPurchaseWaitsForItsEnd) {
    OpenStore(R"({"Purchases": "Late"})");
    // The failure comes first because that round leaves the store open, which the paid round then
    // needs. Each round adds one small pack.
    for (const bool isPaid : {false, true}) {
        SCOPED_TRACE(isPaid);
        const uint32_t before = Tickets();
        Game.Take({"tap=Offers/SmallPack", "wait=0.2"});
        Type().Store().Show(Map(), "ge_screen");
        // The window that was opened again ignores both the other pack and its close button until
        // the purchase ends.
        Game.Take({"wait=1", "touch=Offers/BigPack", "touch=Panel/Close", "wait=0.5", "screen=g_get_more_tickets"});
        ASSERT_TRUE(Type().Store().IsPurchasing());
        if (isPaid) {
            Game.Take({"screen=ge_screen"});
        } else {
            ProjectContext::GetInstance<app::StoreController>()->PurchaseFailed({});
            Game.Take({"tap=OK", "wait=7", "screen=g_get_more_tickets"});
        }
        EXPECT_EQ(Tickets(), before + Small) << "the money arrives even after a failure was reported";
    }
}

TEST_F(WorldMapStoreTest, TheBackKeyLeavesAStoreThatDoesNotAnswer) {
    OpenStore(R"({"Purchases": "Never"})");
    for (const bool isOpenedAgain : {false, true}) {
        SCOPED_TRACE(isOpenedAgain);
        Game.Take({"tap=Offers/SmallPack", "wait=1"});
        if (isOpenedAgain) Type().Store().Show(Map(), "ge_screen");
        Game.Take({"wait=1", "for=Loader/Dim", "back", "screen=ge_screen", "wait=1"});
        // The purchase that was given up must not block the store: opened anew, it has no loader.
        Game.Take({"tap=Top/Tickets", "screen=g_get_more_tickets", "wait=1", "absent=Loader/Dim"});
    }
    Game.Take({R"(answers={"Purchases": "Bought"})", "tap=Offers/BigPack", "screen=ge_screen"});
    EXPECT_EQ(Tickets(), AtFirst + Big);
    // Both calls carry the same order, as a payment does that is offered again, so one small pack
    // is added and not two.
    for (int time = 0; time < 2; ++time) Payments().KeepUnfinished({SmallTicketPack, "late"});
    EXPECT_EQ(Tickets(), AtFirst + Big + Small);
}

TEST_F(WorldMapStoreTest, AKillAfterAnySaveOfAPaymentNeitherLosesNorDoublesThePack) {
    uint32_t saves = 0;
    // The kill moves back by one save in each round until the payment gets through without being
    // killed. A failure ends the loop as well, since it might otherwise go on without end.
    for (bool wasKilled = true; wasKilled && !HasFailure();) {
        // Every round needs an order of its own, or it would be taken for a repeat. The number
        // thus also counts the packs: after round 3 the balance is 5 + 3 * Small.
        const app::PaidPurchase purchase{SmallTicketPack, fmt::format("order {}", ++saves)};
        wasKilled = tests::KillAfterSaves(Game, saves, [&] { Payments().KeepUnfinished(purchase); });
        AwaitLaunch();
        EXPECT_EQ(Tickets(), AtFirst + Small * saves) << "killed after save " << saves;
        EXPECT_THAT(Payments().Unfinished(), IsEmpty());
    }
    EXPECT_GT(saves, 3u) << "kept payment, tickets, kept payment";
}

TEST_F(WorldMapStoreTest, APackThatAFullDiskRefusedIsNeitherLostNorDoubled) {
    for (const std::string ending : {"kill", "restart"}) {
        const uint32_t before = Tickets();
        // From here on every save fails for lack of space, so the credit exists in memory only
        // until another save succeeds.
        tests::FailSaves(ENOSPC);
        Payments().KeepUnfinished({SmallTicketPack, "paid before a " + ending});
        Payments().KeepUnfinished({"vellicor_coins_pack1", "paid just afterwards"});
        tests::FailSaves(0);
        // Two payments were taken in, but only the first is for tickets. The second must not cause
        // the first to be credited again.
        EXPECT_EQ(Tickets(), before + Small);
        ProjectContext::GetInstance<app::StoreController>()->SetIsAdsEnabled(ending == "restart");  // any other save
        Game.Take({"wait=1", ending});
        AwaitLaunch();
        EXPECT_EQ(Tickets(), before + Small) << ending;
        // The coins may remain unfinished, but the ticket pack may not. An empty list passes too.
        EXPECT_THAT(Payments().Unfinished(),
                    testing::Each(testing::Field(&app::PaidPurchase::OrderId, "paid just afterwards")));
    }
}

TEST_F(WorldMapStoreTest, APackWithoutAnOrderIsCreditedOnceAlsoOnAFullDisk) {
    const uint32_t before = Tickets();
    tests::FailSaves(ENOSPC);
    Payments().KeepUnfinished({SmallTicketPack, ""});
    // Another payment arrives while saving still fails. It must not bring the pack a second time,
    // although there is no order to recognise it by.
    Payments().KeepUnfinished({"vellicor_coins_pack1", "paid just afterwards"});
    tests::FailSaves(0);
    EXPECT_EQ(Tickets(), before + Small);
}

TEST_F(WorldMapStoreTest, APackWaitsForTheNextEventUnlessTheLastOneTookIt) {
    // This is the state after a kill between the credit and the end of the payment: the event
    // knows the order, the restore controller doesn't know of the credit.
    Map().AddTickets(Small, TicketSource::inapp, "credited just before a kill");
    Map().Lifecycle().Terminate();
    Payments().KeepUnfinished({SmallTicketPack, "credited just before a kill"});
    Payments().KeepUnfinished({SmallTicketPack, "late"});
    // Of the two payments the credited one is dropped, though its event has ended, and only the
    // late one waits.
    EXPECT_EQ(Payments().Unfinished().size(), 1u);

    Game.Take({"days=28"});
    AwaitLaunch();
    // The new event starts without tickets, so its balance is one pack by its own count.
    EXPECT_EQ(Tickets(), Map().Balance()->TicketsSmallPack);
    EXPECT_THAT(Payments().Unfinished(), IsEmpty());
}

TEST_F(WorldMapStoreTest, AGameThatFailsToOfferItsPaidPacksDoesNotStopTheEvent) {
    Type().RestoreReady.AddCall(&Type(), [] { throw std::runtime_error("no payments"); });
    Sent.Take();
    // The exception of the listener must not get out of this call. It ends as a report, in which
    // logic_error is the stated reason and not the type that was thrown.
    WorldMapTicketsStore::AskForPaidPacks(Map());
    EXPECT_THAT(Reports("game_handled_exception", {"source", "reason", "object", "message"}),
                ElementsAre(fmt::format("tickets_store logic_error RestoreReady ev_{} no payments", Shipped.Id())));
}

TEST_F(WorldMapStoreTest, AfterTheTimeoutPacksAreSoldUntilShortlyBeforeTheEventGoes) {
    OpenStore(R"({"Purchases": "Bought"})");
    Game.Take({"hours=168", "wait=2", "tap=Offers/SmallPack", "screen=ge_screen", "wait=1"});
    // Holds on to the event, so that its wallet can still be read once it has left the game.
    const auto event = Shared(&Map());
    EXPECT_TRUE(event->IsFinished());
    EXPECT_EQ(event->Wallet().Balance(), AtFirst + Small);

    // Four minutes before two days have passed since the finish, a tap on a pack no longer buys:
    // the time-over window comes and the balance stays.
    Game.SetDate(FromUnixTimestamp(event->FinishDate()).AddDays(2) - TimeSpan(0, 4, 0));
    Game.Take({"tap=Top/Tickets", "tap=Offers/SmallPack", "screen=g_event_time_over"});
    EXPECT_EQ(event->Wallet().Balance(), AtFirst + Small);
}

TEST_F(WorldMapStoreTest, AnEventThatGoesDuringAPurchaseClosesItsWindowsAndLeavesThePackWaiting) {
    OpenStore(R"({"Purchases": "Late"})");
    Game.Take({"tap=Offers/SmallPack", "wait=0.5"});
    Sent.Take();
    Map().Lifecycle().Terminate();
    // The payment arrives during the 7 seconds, when no event can take it, so it stays on the list
    // for a later one.
    Game.Take({"screen=gallery_screen", "wait=7", "absent=TicketStore"});
    EXPECT_THAT(Complaints(), ElementsAre(HasSubstr("Finished terminated")));
    EXPECT_EQ(Payments().Unfinished().size(), 1u);
    EXPECT_FALSE(Type().Store().IsPurchasing());
}

TEST_F(WorldMapStoreTest, AVideoClosesTheStoreOnlyIfItBroughtTickets) {
    OpenStore(R"({"Ads": {"Answer": "ClosedEarly", "Seconds": 0.5}})");
    // A video closed early brings nothing and leaves the store open for another try.
    Game.Take({"tap=Offers/Video", "wait=3", "screen=g_get_more_tickets"});
    EXPECT_EQ(Tickets(), AtFirst);
    Game.Take({R"(answers={"Ads": {"Answer": "Played"}})", "tap=Offers/Video", "screen=ge_screen"});
    EXPECT_EQ(Tickets(), AtFirst + Map().Balance()->TicketsPerRewarded);
}

TEST_F(WorldMapStoreTest, OnlyWhatBringsTicketsIsOfferedAndAVideoOnlyWithAdverts) {
    WorldMapBalanceData map = SampleMap({9});
    map.TicketsSmallPack = 0;
    const auto event = Launch(map);
    Game.Take({"screen=gallery_screen"});
    ProjectContext::GetInstance<app::StoreController>()->SetIsAdsEnabled(false);
    Type().Store().Show(*event, "ge_screen");
    Game.Take({"for=Offers/BigPack", "absent=Offers/SmallPack", "absent=Offers/Video", "tap=Panel/Close", "wait=1"});
    // The pack with 0 tickets is reported as a fault of the balance. The absent video isn't, since
    // adverts were switched off.
    EXPECT_THAT(Complaints(), ElementsAre("game_handled_exception ev_1 0 tickets"));

    map.TicketsBigPack = 0;
    // With both packs at 0 and no adverts nothing is left to offer, so the store doesn't open at
    // all.
    Type().Store().Show(*Launch(map), "ge_screen");
    Game.Take({"wait=1", "absent=TicketStore"});
    EXPECT_THAT(Complaints(), testing::Contains("game_handled_exception ev_2 no offers"));
}

}  // namespace
}  // namespace vellicor::worldmap
