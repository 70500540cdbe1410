/*
 * Plays the world map event through its screens, as a player would: from the banner, a link, a
 * popup or a win screen card to the map, into a picture and back, up to the award or the end of
 * time. Game.Take() carries out a list of steps in order, some of which act while others wait for
 * or check what is on the screen. Around these steps the tests set the wallet or the progress
 * directly, then compare the standing and the reports. The fixtures differ in the saved state they
 * start from. Marks on the map are numbered from 1, whereas the points in the balance are indexed
 * from 0.
 */
#include "app/ads/AdsVellicorManager.h"
#include "levels/model/LevelModel.h"
#include "levels/model/MainModel.h"
#include "liveops/events/worldmap/screen/WorldMapEventScreenWord.h"
#include "liveops/events/worldmap/ui/WorldMapUi.h"
#include "liveops/events/worldmap/ui/WorldMapWinScreenWidgetContent.h"
#include "tests/economy/EconomyGame.h"
#include "tests/liveops/events/worldmap/WorldMapTest.h"
#include "tests/support/Kill.h"
#include "ui/controls/JexoBadgeData.h"

namespace vellicor::worldmap {
namespace {

using testing::ElementsAre, testing::IsEmpty;

// Starts with a map that the player hasn't entered yet, so the promo card, the first contact and
// the tutorial are still to come.
class NewWorldMapTest : public WorldMapTest {
protected:
    NewWorldMapTest() : WorldMapTest("world-map") {}
};

// Starts with only the twelfth point locked and with enough tickets for it, so a single tap wins
// the map.
class WorldMapFinaleTest : public WorldMapTest {
protected:
    WorldMapFinaleTest() : WorldMapTest("world-map-finale") {}
};

TEST_F(WorldMapTest, ATapPaysForAPointAndPlaysItOrOpensTheStore) {
    OpenMap();
    Sent.Take();
    // The first point is already finished, and a tap on it leaves the player on the map.
    Game.Take({"tap=Marks/Status#1", "wait=1", "screen=ge_screen"});
    Map().Wallet().Set(0);
    Game.Take({"tap=Marks/Status#4", "screen=g_get_more_tickets", "tap=Panel/Close", "screen=ge_screen", "wait=1"});
    // A field that a report lacks is left out of its row: lo_screen has no action and stands
    // alone.
    EXPECT_THAT(Reports("lo_", {"name", "action"}),
                ElementsAre("lo_screen_action get_more", "lo_screen", "lo_screen_action cancel"));

    // Mark 4 is index 3. One ticket more than the price shows that exactly the price is taken,
    // leaving 1.
    const uint32_t cost = Map().Balance()->Points[3].Cost;
    Map().Wallet().Set(cost + 1);
    Game.Take({"tap=Marks/Status#4", "board", "pieces=1"});
    EXPECT_EQ(Standing(), "xxoo........ 1");
    EXPECT_THAT(Reports("lo_", {"name", "value", "level_id", "destination"}),
                ElementsAre(fmt::format("lo_currency_spent {} 1504 world-map_4", cost), "lo_screen_action",
                            "lo_level_start 1504", "lo_onboarding"));

    // The point is paid for, so a second tap goes to the board without touching the last ticket
    // and without reporting another start.
    Game.Take({"back", "screen=ge_screen", "wait=1", "tap=Marks/Status#4", "board"});
    EXPECT_EQ(Standing(), "xxoo........ 1");
    EXPECT_THAT(Reports("lo_level_start", {"name"}), IsEmpty()) << "the picture goes on";
}

TEST_F(WorldMapTest, TheMapOpensWhereThePlayerComesFromOrFliesToNext) {
    // Lists the points whose marks lie wholly within the visible part of the map, which makes the
    // scroll position comparable as text.
    const auto inSight = [&] {
        const Area map = Game.Bounds(Game.Find("Map/Scroll"));
        std::string points;
        for (int point = 1; point <= 12; ++point) {
            const Node* mark = Game.Await(fmt::format("Marks/Status#{}", point));
            if (map.Contains(Game.Place(mark))) points += fmt::format("{} ", point);
        }
        return points;
    };
    tests::VisitPoints(Map(), 5);
    // The map opens on the next flight: after five visited points, point 6 is in the middle of "5
    // 6 7".
    Map().Wallet().Set(20);
    OpenMap();
    EXPECT_EQ(inSight(), "5 6 7 ");
    // Point 10 is bought out of turn. On the way back the map shows the point the player comes
    // from, not point 6, both after leaving the picture and after finishing it.
    Game.Take({"tap=Marks/Status#10", "board", "back", "screen=ge_screen", "wait=1"});
    EXPECT_EQ(inSight(), "9 10 11 ");
    Game.Take({"tap=Marks/Status#10", "level", "tap=Continue", "wait=2", "tap=Next", "screen=ge_screen", "wait=1"});
    EXPECT_EQ(inSight(), "9 10 11 ") << "the new tick";
    // Leaving the map forgets that point, so opening it anew leads to point 6 again.
    Game.Take({"back"});
    OpenMap();
    EXPECT_EQ(inSight(), "5 6 7 ");
    Game.Take({"back"});
    // The next flight is the twelfth and last. It can't be in the middle, as nothing lies beyond
    // it, so the view ends with it.
    tests::VisitPoints(Map(), 11);
    OpenMap();
    EXPECT_EQ(inSight(), "10 11 12 ");
}

TEST_F(WorldMapTest, APictureThatWasFinishedInAnotherEventIsPlayedAnew) {
    OpenMap();
    Game.Take({"tap=Marks/Status#3", "level", "tap=Continue", "for=Cusco, Peru", "wait=2", "tap=Next",
               "screen=ge_screen", "wait=1", "back", "wait=1"});
    // The sample map has level ids of the same series, so its third point is the picture just
    // finished in the shipped event.
    const auto second = Launch(SampleMap({1, 1, 1}));
    // One ticket pays for one flight at the sample price of 1, which explains the balance of 0 at
    // the end.
    second->Wallet().Set(1);
    Type().Ui().TryOpenEventScreen(*second, "test");
    Game.Take({"screen=ge_screen", "wait=1", "tap=Panel/Button", "tap=Panel/Button", "tap=Panel/Button",
               "tap=Panel/Button", "wait=1", "absent=Letter", "tap=Marks/Status#3", "level", "for=Continue"});
    // The standing is that of the second map: its point becomes finished by its own play, not by
    // the earlier one.
    EXPECT_EQ(Standing(*second), "..x 0");
}

TEST_F(WorldMapTest, NamesAreSpeltInTheLettersThatHavePictures) {
    OpenMap();
    Node& word = *Game.Find("Words/Word");
    const auto spell = [&](const char* text) {
        // Spell() adds its letters behind those that are there, so the count beforehand marks
        // where the new ones begin. Inactive letters are skipped, and the pictures are returned
        // for comparison.
        const size_t before = word.Children().size();
        word.Get<WorldMapEventScreenWord>()->Spell(text, true);
        std::vector<std::shared_ptr<Sprite>> pictures;
        for (const auto& letter : std::span(word.Children()).subspan(before)) {
            if (letter->Active()) pictures.push_back(letter->Children().front()->Get<Image>()->GetSprite());
        }
        return pictures;
    };
    // The literal's size counts the terminating zero, hence the minus one for nine letters.
    EXPECT_EQ(word.Children().size(), std::size("Santorini") - 1);
    EXPECT_EQ(spell("az").size(), 2u);
    // Upper and lower case share pictures. Digits, the hyphen and the bytes of the accented letter
    // have none, nor do [ and {, which directly follow Z and z in ASCII and would slip through a
    // range check that is off by one.
    EXPECT_EQ(spell("A1-é[{Z"), spell("az"));
}

TEST_F(NewWorldMapTest, ALinkOpensTheMapAndItsTutorialComesOnceUnlessThePlayerLeavesAtOnce) {
    Game.Take({"screen=gallery_screen", "wait=1", "expect=Time/Countdown", "absent=WorldMapBanner/Tickets"});
    Sent.Take();
    EXPECT_TRUE(Api().TryOpenDeeplink("vellicor://worldmap"));
    // Going back has to wait until the map's window is ready, yet come before the tutorial does.
    Game.Expect("the map", [] { return Type().Ui().Ui().GetWindowsManager()->GetTop()->IsSubscribed(); });
    Game.Take({"back", "screen=gallery_screen", "wait=2", "absent=Dots"});
    OpenMap();
    Game.Take({"tap=Panel/Button", "tap=Panel/Button", "tap=Panel/Button", "tap=Take off", "screen=ge_screen"});
    // The first step comes from the link and the rest from the second visit, each once: leaving at
    // once hasn't used up the tutorial.
    EXPECT_THAT(Reports("lo_onboarding", {"step"}), ElementsAre("1.4", "2", "3.1", "3.2", "3.3", "3.4"));

    Map().AddTickets(3, TicketSource::rewarded);
    // Once there are tickets the banner shows their number in place of the countdown. The kill
    // shows that they were saved.
    Game.Take({"kill", "reads=WorldMapBanner/Tickets:3", "absent=Time/Countdown"});
    OpenMap();
    Game.Take({"wait=1", "absent=Dots"});
}

TEST_F(NewWorldMapTest, ThePromoPopupLeadsToTheMapAsTheFirstContact) {
    Game.Take({"screen=gallery_screen", "wait=1"});
    Sent.Take();
    // The steps below need the popup, so the test ends here if it doesn't open.
    ASSERT_TRUE(Type().Ui().OpenPopup(Map(), events::EventPopup::Promo, {"g_startscreen"}));
    Game.Take({"for=Pack your bags!", "for=Panel/Close", "picture=promo", "tap=To the map", "screen=ge_screen"});
    EXPECT_THAT(Reports("lo_onboarding", {"step"}), ElementsAre("1.3", "2"));
    EXPECT_THAT(Game.Flaws(), IsEmpty());
}

TEST_F(NewWorldMapTest, TheCardFollowsTheJourneyAndTheSwitches) {
    // Sums up the card as its state, its type and the text of its badge, without a space before
    // the badge: "Completed Progress!" has the badge "!". The casts are unchecked and rely on the
    // card having these data types.
    const auto card = [] {
        const events::WidgetCards cards = Api().GetWinScreenWidgets(0);
        if (cards.empty()) return std::string("none");
        auto& data = static_cast<ui::cards::JexoBaseWidgetData&>(*cards.front()->Data);
        return fmt::format(
            "{} {}{}", EnumName(static_cast<WorldMapWinScreenWidgetContentData&>(*data.ContentData.Data).State),
            EnumName(data.AdditionalData.WidgetType), data.BadgeData ? data.BadgeData->GetContent(false).Text : "");
    };
    const auto configure = [&](const std::string& module) {
        Game.Take({R"(configuration-now={"world_map_module": )" + module + "}", "wait=0.2"});
    };
    EXPECT_EQ(card(), "Promo Promo");
    // This switch hides the promo card alone. The card of a journey under way appears again below,
    // while the switch is still off.
    configure(R"({"promo_widget_enabled": 0})");
    EXPECT_EQ(card(), "none");
    tests::VisitPoints(Map(), 11);
    EXPECT_EQ(card(), "InProgress Progress");
    Map().Wallet().Set(50);
    Map().Progress().TryUnlock("1512");
    EXPECT_EQ(card(), "Completed Progress!");
    configure(R"({"widget_enabled": 0})");
    EXPECT_EQ(card(), "none");
    Api().AnyLevelCompleted("7", 0, {});
    // The first call hands out the wallet for the win and uses it up, so the second one finds
    // none.
    EXPECT_EQ(Api().GetWinScreenWallets(0).size(), 1u) << "the switch leaves the wallet alone";
    EXPECT_THAT(Api().GetWinScreenWallets(0), IsEmpty());
}

TEST_F(WorldMapTest, ABoostReachesTheCardAndTheMapLeadsBackToTheWinScreen) {
    const auto tickets = [&](int count) {
        return fmt::format("for=Tickets: {}/{}", count, Map().Progress().CheapestLockedCost());
    };
    Game.Take({"screen=gallery_screen", "tap=Play", "level", "tap=Continue", "for=Collect", "wait=1"});
    Sent.Take();
    // 5 tickets at the start, 1 for the win and 1 for the boost make 7. The boost keeps the source
    // of the win and is told apart by its booster.
    Game.Take({"tap=+1", tickets(7)});
    EXPECT_THAT(Reports("lo_currency_got", {"value", "source", "boosters"}), ElementsAre("1 game_finish rewarded"));
    Game.Take({"tap=WorldMapCard", "screen=ge_screen", "wait=1"});
    EXPECT_THAT(Reports("lo_widget_action", {"action", "type"}), ElementsAre("open in_progress"));
    // The way back leads to the win screen, whose Next button is tapped, and not straight to the
    // gallery.
    Game.Take({"tap=Top/Back", "tap=Next", "screen=gallery_screen"});
}

TEST_F(WorldMapTest, AnEventThatRanOutSaysHowFarThePlayerCameAndGoes) {
    // Two finished points and one that is unlocked but not played make 3 flights: a flight counts
    // from its unlock.
    Game.Take({"for=WorldMapBanner", "wait=1", "days=7", "screen=g_event_time_over", "for=Time is up",
               "for=You took 3 of 12 flights. The next journey is coming soon!", "picture=time-over", "tap=Panel/Ok",
               "screen=gallery_screen", "gone=WorldMapBanner"});
    EXPECT_EQ(tests::RunningWorldMap(), nullptr);
    EXPECT_FALSE(HasAward());
    EXPECT_THAT(Game.Flaws(), IsEmpty());
}

TEST_F(WorldMapFinaleTest, APlayerWhoIsOnTheMapWhenTimeRunsOutCanStillWin) {
    OpenMap();
    Sent.Take();
    // 168 hours are seven days, after which the time is up. The map stays open and still sells the
    // last point, so the win is reported after the timeout.
    Game.Take({"hours=168", "wait=2", "tap=Marks/Status#12", "board"});
    EXPECT_THAT(Reports("lo_finish", {"reason"}), ElementsAre("time", "win"));
    Game.Take({"back", "screen=ge_screen", "wait=1", "back", "screen=g_event_reward", "tap=Panel/Button",
               "screen=gallery_screen", "gone=WorldMapBanner"});
    EXPECT_TRUE(HasAward());
}

TEST_F(WorldMapFinaleTest, AWonMapShowsItsAwardOnceAndGoesQuietlyAfterItsLastPicture) {
    OpenMap();
    Game.Take({"tap=Marks/Status#12", "board", "back", "screen=ge_screen", "wait=1", "back", "screen=g_event_reward",
               "tap=Panel/Button"});
    OpenMap();
    // After the last picture the event leaves without showing the award again. The final wait and
    // look at the gallery make sure that no window follows late.
    Game.Take({"tap=Marks/Status#12", "level", "tap=Continue", "wait=2", "tap=Next", "screen=ge_screen", "wait=1",
               "back", "screen=gallery_screen", "gone=WorldMapBanner", "wait=1", "screen=gallery_screen"});
    EXPECT_EQ(tests::RunningWorldMap(), nullptr);
}

// The saves are those of the point, the award and the flag.
class WorldMapKillTest : public WorldMapFinaleTest, public testing::WithParamInterface<int> {};

TEST_P(WorldMapKillTest, AfterAnySaveOfTheLastUnlockTheTicketsBringThePointAndTheAward) {
    // Worked out before the unlock, since the balance in memory changes with it.
    const uint32_t left = Tickets() - Map().Balance()->Points.back().Cost;
    Game.Take({"for=WorldMapBanner", "wait=1"});
    // Demanding the kill keeps the case honest: if an unlock saved fewer times, the test would
    // fail here instead of passing without one.
    ASSERT_TRUE(tests::KillAfterSaves(Game, GetParam(), [] { Map().Progress().TryUnlock("1512"); }));
    AwaitLaunch();
    EXPECT_EQ(Standing(), fmt::format("xxxxxxxxxxxo {}", left));
    EXPECT_TRUE(HasAward());
}
// The end of the range is exclusive, which gives 1, 2 and 3, one for each save. Another save in
// the unlock needs a higher end.
INSTANTIATE_TEST_SUITE_P(WorldMap, WorldMapKillTest, testing::Range(1, 4));

// This holds for the screens of every type of event, since they all share one sorting order.
TEST(WorldMapFocus, TheOfferBeforeALevelLiesOverTheMapAndMayBeTurnedDown) {
    tests::EconomyGame game(R"({"iap_economy": 2, "starter_pack_start_session": 50})", "{}",
                            {.Scenario = "world-map-underway", .Scale = 0.25f});
    game.AwaitGallery();
    game.Service<levels::MainModel>().CurrentLevelModel = levels::LevelModel::CreateForProgressionLevel(4, 4);
    game.Service<app::AdsVellicorManager>().GameInterShown();
    game.Take({"restart", "screen=focus_mode_unlocked", "tap=Panel/Claim", "gone=FocusUnlocked",
               "screen=gallery_screen", "wait=3", "tap=WorldMapBanner", "tap=Marks/Status#3",
               "screen=pre_level_focus_popup", "wait=1", "reads=Panel/Title:Grand Tour", "tap=Panel/Close",
               "screen=ge_screen", "wait=1"});
    // Turning the offer down must also withdraw the request to play the point.
    EXPECT_EQ(game.Service<adapters::EventsAdapterApi>().CurrentRequest(), nullptr);

    game.Take({"tap=Marks/Status#3", "tap=Panel/Play", "level", "for=Continue"});
    // The point is finished as soon as the Continue button shows, before it is tapped.
    EXPECT_EQ(tests::RunningWorldMap()->Progress().GetStatus("1503"), PointStatus::Finished);
}

}  // namespace
}  // namespace vellicor::worldmap
