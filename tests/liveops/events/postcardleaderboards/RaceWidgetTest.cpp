/*
 * Checks the race's widget on the event's screen and as a win card, then the offers of cards and
 * wallets, the buying of cells with keys, and the banner. Most tests serve a board, open the
 * screen and compare Strip, which turns the positions of the cards into one line of text. In the
 * tests with keys, Play spends the wallet, the results go to the server, and the answer may change
 * the player's rank before the purchase has been shown. Several of them check that such a climb is
 * held back until then.
 */
#include "liveops/events/core/EventTypeFeatures.h"
#include "liveops/events/postcardleaderboards/ui/PostcardsLeaderboardsEventUiBanner.h"
#include "tests/liveops/events/postcardleaderboards/RaceScreensTest.h"
#include "ui/cards/JexoPromoWidgetContentData.h"
#include "ui/cards/wallets/JexoWalletData.h"

namespace vellicor::postcardleaderboards {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct RaceWidgetTest : RaceScreensTest {
    using RaceScreensTest::RaceScreensTest;
    // The two levels that the offers are asked about: the list for OwnLevel holds the win card,
    // and the one for GalleryLevel holds the promo card or the wallet.
    static constexpr int GalleryLevel = 0, OwnLevel = 4;

    PostcardsLeaderboardsWidget& Widget() const {
        return *Ref(Game.Find("RaceWidget")->Get<PostcardsLeaderboardsWidget>());
    }
    WidgetState State() const { return Widget().Body().CurrentState(); }

    // Returns the cards and the finish line as they stand from left to right. A star marks a crown.
    std::string Strip() const {
        // Sorting by x gives the order on screen whatever the order of the entries, which matters
        // while cards change places. The best place stands on the right, so a "|" at the end means
        // that nobody has finished.
        std::map<float, std::string> parts = {{Game.Place(Game.Find("Row/FinishLine")).x, "|"}};
        for (const auto& card : Widget().Body().Strip()->Entries()) {
            // An entry can be null, and then it adds nothing to the text.
            if (!card) continue;
            const Node& node = *card->GetNode();
            parts[Game.Place(&node).x] = (node.Find("Place/Crown")->Active() ? "*" : "") + TextsOf(node);
        }
        std::string strip;
        for (const auto& [x, text] : parts) strip += (strip.empty() ? "" : ", ") + text;
        return strip;
    }

    static events::IEventTypeFeatureWinScreenWidgets& Offers() {
        return *Type().GetFeature<events::IEventTypeFeatureWinScreenWidgets>();
    }
    // Plays the win screen, which shows the card that follows one of the event's own levels.
    void ShowWinCard() {
        const auto cards = Offers().GetWidgetsList(OwnLevel);
        ASSERT_EQ(cards.size(), 1u);
        // Set by hand in place of the win screen. It comes back as the 2 at the end of the
        // widget's report.
        cards[0]->Data->AnalyticsData->WidgetPosition = 2;
        auto* card = cards[0]->WidgetPrefab->Instantiate<ui::cards::AbstractWidgetController>(Game.Find("Windows"));
        card->Initialize(cards[0]->Data);
        card->Subscribe();
        card->Show();
        Settle();
    }
};

// The winter race: nine cells of two keys each, of which two are open.
struct RaceKeysWidgetTest : RaceWidgetTest {
    RaceKeysWidgetTest() : RaceWidgetTest("postcard-leaderboards-keys") {}
};

TEST_F(RaceWidgetTest, TheStripShowsThePodiumThePlayerAndTheRivalToBeat) {
    struct Case {
        std::vector<uint32_t> Scores;
        uint32_t Place;
        const char* Expected;
    };
    // The screen is opened once and gets the boards one after another, so the strip must also
    // redraw itself between very different ones.
    OpenEventScreen();
    // At most five cards fit: the first three places, the player and the rival just above. In
    // ninth place that rival is H. In fourth place it is C, who is on the podium already, so D
    // from behind fills the fifth card. In sixth place it is E, and fourth-placed D is left out. A
    // player in first place is followed by the next four, and a board of two gives two cards.
    for (const Case& each :
         std::vector<Case>{{{3, 3, 2, 2, 2, 1, 1, 1, 0, 0}, 9, "9 You 0/4, 8 H 1/4, 3 C 2/4, 2 B 3/4, 1 A 3/4, |"},
                           {{4, 4, 3, 2, 1, 0}, 4, "5 D 1/4, 4 You 2/4, 3 C 3/4, |, *2 B 4/4, *1 A 4/4"},
                           {{4, 4, 4, 4, 4, 1}, 6, "6 You 1/4, |, 5 E 4/4, *3 C 4/4, *2 B 4/4, *1 A 4/4"},
                           {{3, 2, 1, 1, 0}, 1, "5 D 0/4, 4 C 1/4, 3 B 1/4, 2 A 2/4, 1 You 3/4, |"},
                           {{4, 1}, 2, "2 You 1/4, |, *1 A 4/4"}}) {
        Deliver(BoardOf(each.Scores, each.Place));
        EXPECT_EQ(Strip(), each.Expected);
    }
}

TEST_F(RaceWidgetTest, ACardShowsOneWordOfANameAndNeverAsMarkup) {
    StageResponse board = BoardOf({3, 2, 1, 0}, 4);
    board.Leaderboard.Scores[0].Name = "12 Mila K";
    board.Leaderboard.Scores[1].Name = "<b>X";
    board.Leaderboard.Scores[2].Name = std::string(5000, 'W');
    Serve(board);
    OpenEventScreen();
    // "12 Mila K" is cut down to "Mila". How many letters of the long name fit depends on its
    // width, so the pattern takes two to six before the dots.
    EXPECT_THAT(Strip(), testing::MatchesRegex(R"(4 You 0/4, 3 W{2,6}\.\.\. 1/4, 2 <b>X 2/4, 1 Mila 3/4, \|)"));
    EXPECT_FALSE(Widget().Body().Strip()->Entries()[3]->GetNode()->Find("Name")->Get<Text>()->IsRichText());
}

TEST_F(RaceWidgetTest, EachCardHasTheWidgetOfItsOwnStage) {
    // Four levels finish the first stage, so the screen opens on the second one. The dots then
    // lead to a stage that has not started, Play leads back, and the drag to the right brings up
    // the finished card with its place and crown.
    Win(4);
    Launched()->Progress().ApplyWatchedStep();
    OpenEventScreen();
    EXPECT_EQ(State(), WidgetState::GeneralState);
    Game.Take(
        {"tap=Content/Dots", "for=NotStarted", "absent=Header/Button", "absent=Room/Title", "absent=Content/Strip"});
    Game.Take({"tap=Content/Play", "wait=0.5", "drag=0.2,0.4:0.8,0.4", "reads=Finished/Place:Your final place: 1",
               "reads=Finished/Crown:1", "absent=Header/Button"});
}

TEST_F(RaceWidgetTest, ALostResultOffersARetryWhichWaitsForTheNetwork) {
    Game.Take({"server=leaderboards:down"});
    // The result cannot reach the server, so the card opens with the offer to retry.
    Win(1);
    ShowWinCard();
    EXPECT_EQ(State(), WidgetState::NoInternetState);

    Game.Take({R"(answers={"Online": false})", "tap=Retry"});
    // The tap made offline leaves no retry in the reports. The one entry is the card's own
    // showing, with the position that ShowWinCard gave it.
    EXPECT_THAT(Reports("lo_widget", {"name", "action", "type", "position"}), ElementsAre("lo_widget no_internet 2"));
    Game.Take({R"(answers={"Online": true})", "tap=Retry", "wait=0.2", "expect=NoInternet"});
    Game.Take({"server=leaderboards:slow", "tap=Retry", "for=Connecting", "absent=Header/Button", "reads=Row/You:1/4",
               "expect=See all"});
    // Two retries were made with the network on: the first met the server that was still down and
    // brought the offer back, the second got through to the strip.
    EXPECT_THAT(Reports("lo_widget", {"action", "type"}),
                ElementsAre("retry_connect progress", "no_internet", "retry_connect progress", "progress"));
}

TEST_F(RaceWidgetTest, InAMaintenanceTheWinCardCountsTheUnsentScoreAndTradesItsButtonForANote) {
    Deliver(BoardOf({3, 1, 1, 1, 0}, 5));
    Game.Take({"server=leaderboards:error"});
    Win(2);
    ShowWinCard();
    // The server knows the player as fifth with 0. The two levels just won are added on the
    // device, and a score of 2 passes the three rivals with 1, which makes the player second.
    EXPECT_EQ(Strip(), "5 D 1/4, 4 C 1/4, 3 B 1/4, 2 You 2/4, 1 A 3/4, |");
    // The note adds its own height and a gap of 8 to the 36 + 66 that the card has without it.
    EXPECT_EQ(Widget().GetHeight(), 36 + 66 + 8 + Game.Find("Strip/Note")->GetRectangle()->Size().y);
    EXPECT_FALSE(Game.TryFind("Header/Button"));
    Game.Keep("race-maintenance-card");

    int heightChanges = 0;
    Widget().HeightChanged.AddCall(&Widget(), [&] { ++heightChanges; });
    Game.Take({"server=leaderboards:none"});
    Deliver(BoardOf({3, 2, 1, 1, 1}, 2));
    EXPECT_EQ(Widget().GetHeight(), 36 + 66);
    // Losing the note must announce the new height, and do so once.
    EXPECT_EQ(heightChanges, 1);
    Game.Take({"expect=See all", "absent=Strip/Note"});
}

TEST_F(RaceWidgetTest, ANarrowHeaderTurnsTheButtonIntoAnIcon) {
    ShowWinCard();
    Game.Take({"expect=Button/Label", "absent=Header/Button/Icon"});
    // The card is narrowed while it is shown, so the header has to swap the label for the icon on
    // a live card.
    Widget().GetRectangle()->SetWidth(280);
    Game.Take({"for=Header/Button/Icon", "absent=See all"});
}

TEST_F(RaceWidgetTest, TheWinCardShowsTheStageJustFinishedAndLeavesWithItsEvent) {
    Win(4);
    ShowWinCard();
    // The card belongs to the stage that the last level finished, not to the one that is now
    // current.
    EXPECT_EQ(State(), WidgetState::FinishedState);
    Launched()->Lifecycle().Terminate();
    // No frame passes after Terminate, so the widget must be gone by the time that call returns.
    EXPECT_FALSE(Game.TryFind("RaceWidget"));
}

TEST_F(RaceWidgetTest, ThePromoCardTakesNoSwappedTextsAndAnEventThatIsOverOffersACardOnlyForItsLastChance) {
    events::LocalizationKeysSwapDictionary swaps;
    // The swap would replace the title by another text of the event. The promo card must still say
    // "Balloon Race".
    swaps.Items = {{"um_postcards_leaderboards_title", "um_postcards_leaderboards_ok"}};
    // The pointer is kept so that the later checks concern this very event, whatever Launched()
    // returns once it is over.
    const auto race = Launched();
    race->Texts().SetSwaps(swaps);
    const auto cards = Offers().GetWidgetsList(GalleryLevel);
    ASSERT_EQ(cards.size(), 1u);
    const auto& promo = dynamic_cast<ui::cards::JexoBaseWidgetData&>(*cards[0]->Data).ContentData.Data;
    EXPECT_EQ(dynamic_cast<ui::cards::JexoPromoWidgetContentData&>(*promo).Title, "Balloon Race");
    EXPECT_THAT(Offers().GetWalletsList(GalleryLevel), IsEmpty());  // its levels are played

    OpenEventScreen();
    Pass(6 * 24 * 3600);
    ASSERT_TRUE(race->IsFinished());
    EXPECT_EQ(Offers().GetWidgetsList(OwnLevel).size(), 1u);
    // The finished event still offered its win card while this flag was set. Clearing it takes
    // away the card and also keeps the event's screen from opening.
    race->Progress().IsLastChance = false;
    EXPECT_THAT(Offers().GetWidgetsList(OwnLevel), IsEmpty());
    EXPECT_FALSE(PostcardsLeaderboardsUi::Of(*race).TryOpenEventScreen(*race, "test"));
}

TEST_F(RaceKeysWidgetTest, TheWalletOffersAnIncomeOnceAndABoostPaysWhatItShowed) {
    Launched()->Wallet().Earn(5, {}, GalleryLevel);
    const auto wallets = Offers().GetWalletsList(GalleryLevel);
    ASSERT_EQ(wallets.size(), 1u);
    EXPECT_EQ(wallets[0]->Data->Amount, 5);
    wallets[0]->Data->OnWalletCollectReward(2.5f);
    // The 5 keys are in the wallet already and the boost pays the rest: 5 times 2.5 is 12.5, shown
    // as 13, so 8 more are added.
    EXPECT_EQ(Launched()->Wallet().Balance(), 5u + 8u);
    // Both outcomes pass: no wallet in the list, or one that has nothing left to collect.
    for (const auto& again : Offers().GetWalletsList(GalleryLevel)) EXPECT_FALSE(again->Data->HasEarning());
}

TEST_F(RaceKeysWidgetTest, ThePlayerOvertakesOnlyOnceThePurchaseHasBeenShown) {
    Serve(BoardOf({9, 2, 2, 2, 2}, 5));
    Launched()->Wallet().Set(2);
    OpenEventScreen();
    const std::string before = "5 You 2/9, 4 D 2/9, 3 C 2/9, 2 B 2/9, |, *1 A 9/9";
    // Served but not delivered, so the board arrives as the answer to the purchase itself.
    Serve(BoardOf({9, 3, 2, 2, 2}, 2));
    Game.Take({"tap=Content/Play", "wait=0.5"});
    // Rank 1 is second place. The data has the climb already while the strip still shows the old
    // order.
    EXPECT_EQ(Boards().GetLeaderboardData(0).PlayerRank, 1);
    EXPECT_EQ(Strip(), before);

    const auto& strip = *Widget().Body().Strip();
    // Holds on to the card that the player passes, so that its fading can be followed after the
    // entries have changed.
    const Ref passed = strip.Entries()[2];
    Game.Expect("the move", [&] { return strip.Animating(); });
    Game.Seconds(0.25);
    // A quarter of a second into the move the player's card is enlarged and the passed one has
    // faded. Both belong to the move alone, and the passed card is opaque again at its end.
    EXPECT_NEAR(Game.Find("Row/You")->Scale().x, 1.2f, 0.01f);
    EXPECT_NEAR(passed->Group->Alpha(), 0.15f, 0.01f);
    Game.Keep("race-overtaking");
    Deliver(BoardOf({9, 3, 3, 2, 2}, 2));  // news in the middle of the move wait for its end
    EXPECT_TRUE(strip.Animating());
    Game.Seconds(0.4);
    // B has 3/9 here. That score comes from the board delivered during the move, so the news was
    // kept and applied afterwards.
    EXPECT_EQ(Strip(), "5 D 2/9, 4 C 2/9, 3 B 3/9, 2 You 3/9, |, *1 A 9/9");
    EXPECT_EQ(passed->Group->Alpha(), 1);
}

TEST_F(RaceKeysWidgetTest, ARivalWhoLeavesDuringAMoveGivesTheCardToTheNextOne) {
    Serve(BoardOf({9, 2, 2, 2, 2}, 5));
    Launched()->Wallet().Set(2);
    OpenEventScreen();
    StageResponse board = BoardOf({9, 3, 2, 2, 2}, 2);
    // The scores are A, the player, B, C and D, so index 3 is C, who was on the strip before. The
    // newcomer must take over the card while the move is still going on.
    board.Leaderboard.Scores[3].Name = "New";
    Serve(board);
    Game.Take({"tap=Content/Play", "wait=0.5"});
    Game.Expect("the move", [&] { return Widget().Body().Strip()->Animating(); });
    Game.Seconds(0.4);
    EXPECT_TRUE(Widget().Body().Strip()->Animating());
    EXPECT_THAT(Strip(), testing::HasSubstr("4 New 2/9"));
}

TEST_F(RaceKeysWidgetTest, AHeldClimbIsShownWhenThePurchaseIsCutShortOrTheHoldRunsOut) {
    Serve(BoardOf({5, 2, 2}, 3));
    Launched()->Wallet().Set(2);
    OpenEventScreen();
    Serve(BoardOf({5, 3, 2}, 2));
    // Opening the info cuts the purchase short, and the climb from third to second place must show
    // without waiting for the rest.
    Game.Take({"tap=Content/Play", "wait=0.3", "tap=Content/Info"});
    EXPECT_EQ(Strip(), "3 B 2/9, 2 You 3/9, 1 A 5/9, |");

    // Starts a hold without a purchase to end it, so that only its time limit can. The fall to
    // third place is shown at once, while the climb to first is still hidden after 14 seconds and
    // visible about one second later.
    Widget().Body().HoldRankUpdates();
    Deliver(BoardOf({5, 4, 3}, 3));  // a fall is no secret
    Deliver(BoardOf({6, 5, 4}, 1));
    Game.Seconds(14);
    EXPECT_EQ(Strip(), "3 You 3/9, 2 B 4/9, 1 A 5/9, |");
    Game.Seconds(1.1);
    EXPECT_EQ(Strip(), "3 B 4/9, 2 A 5/9, 1 You 6/9, |");
}

TEST_F(RaceKeysWidgetTest, KeysBuyEveryPostcardAndAllFourGetTheirCrowns) {
    Launched()->Wallet().Set(200);
    OpenEventScreen();
    // One round for each of the four stages. An award may need several taps, so the inner loop
    // goes on until no button is left.
    for (int popup = 0; popup < 4; ++popup) {
        Game.Take({"reads=Award/Crown:1"});
        while (Game.TryFind("Panel/Button")) Game.Take({"tap=Panel/Button", "wait=0.6"});
    }
    EXPECT_THAT(TakeResults(), testing::Not(testing::Contains("0: 5")));  // a batch is sent once
    Game.Take({"postcards", "tap=Content/Back", "screen=g_event_win", "reads=Fourth/Crown:1", "wait=1"});
    Game.Keep("race-won");
    EXPECT_EQ(Game.Find("Fourth/Award")->Get<Image>()->GetSprite(), Launched()->GetCustomAward(3));
    EXPECT_THAT(Shelf(), ElementsAre("0 100 1", "1 100 1", "2 100 1", "3 100 1"));
    Game.Take({"tap=Panel/Ok", "gone=RaceBanner"});
}

TEST_F(RaceKeysWidgetTest, WhatABatchHasPaidForIsSentEvenIfItsRestIsRefused) {
    events::EventWallet& wallet = Launched()->Wallet();
    wallet.Set(6);
    // The wallet pays for two cells, 6 to 4 to 2, and is then emptied, so the third cell of the
    // batch is refused. The condition keeps the callback from acting on its own 0.
    wallet.Changed.AddCall(Launched().get(), [&wallet] {
        if (wallet.Balance() == 2) wallet.Set(0);
    });
    OpenEventScreen();
    Game.Seconds(3);
    // Two cells were open and two were bought, which gives 4. There is no "0: 3", since the batch
    // goes out as one result.
    EXPECT_THAT(TakeResults(), ElementsAre("0: 2", "0: 4"));
}

TEST_F(RaceWidgetTest, ABannerShowsThePlaceOnlyOnceTheServerHasGivenOne) {
    const auto readWideBanner = [this] {
        auto* banner = Launched()
                           ->Load<Template>(events::EventPackageType::Banner, "GalleryBanner")
                           ->Instantiate<PostcardsLeaderboardsEventUiBanner>(Game.Find("Windows"));
        banner->Initialize(std::make_shared<ui::banners::BannerData>(true, Launched()->GetJexoId(), 0), {}, {});
        banner->Show();
        const std::string texts = TextsOf(*banner->GetNode()->Find("Active"));
        // The text has been copied by now. Removing the banner keeps it from standing beside the
        // next one.
        banner->GetNode()->Destroy();
        return texts;
    };
    Deliver(BoardOf({3, 2, 0}, 3));
    EXPECT_EQ(readWideBanner(), "Play 3 Your place");

    Game.Take({"server=leaderboards:down"});
    // Finishing the first stage moves the race on to the second, for which the unreachable server
    // has given no board.
    Win(4);
    Boards().GetLeaderboardByStage(1);  // a placeholder, on which the player is first
    EXPECT_EQ(readWideBanner(), "Balloon Race Play Event");
}

TEST(RaceTabletTest, TheConfettiTakesTheGamesMaterialAndGoesOnWhenTheTabletIsTurned) {
    // Has a tour of its own, because the fixture offers no way to choose the device.
    tests::Tour game({.Scenario = "postcard-leaderboards-keys", .Device = "tablet", .Scale = 0.25f});
    const auto race = [] {
        const auto* type = PostcardsLeaderboardsController::Instance();
        return type && !type->Events().empty() ? type->Events().front() : nullptr;
    };
    game.Expect("the launch", [&] { return race() && race()->IsCanShowFullUi(); });
    race()->Type().SetCommonFlag(PostcardsLeaderboardsCommonFlags::TutorialShown);
    // Must be set before the banner is tapped, as the screen that opens then takes its confetti's
    // shader from here.
    race()->Type().InitializationData().Settings->Leaderboards.ParticlesMaterialShader = "Mobile/Particles/Additive";
    race()->Wallet().Set(200);
    game.Take({"screen=gallery_screen", "wait=2", "tap=RaceBanner", "for=PostcardScreen/Confetti"});
    // Looked up anew on each call, so the check after the turn does not rest on a pointer from
    // before it.
    const auto particles = [&] { return game.TryFind("Postcard.ParticlesMaker")->GetInChildren<Particles>(); };
    EXPECT_EQ(particles()->SharedMaterial()->GetShader(), Shader::Find("Mobile/Particles/Additive"));
    game.Turn();
    game.Frames(5);
    const Area confetti = game.Bounds(game.Find("PostcardScreen/Confetti"));
    // After the turn the confetti must cover the screen in its new width and height.
    EXPECT_GE(confetti.Size().x, game.ScreenSize().x);
    EXPECT_GE(confetti.Size().y, game.ScreenSize().y);
    EXPECT_TRUE(particles());
}

}  // namespace
}  // namespace vellicor::postcardleaderboards
