/*
 * Drives the postcard screen through a simulated game and checks what the player sees together
 * with what the event stores. A typical test launches an event with a small sample balance,
 * completes some cells, opens the screen with a number of keys, and hands Game.Take a list of
 * taps, waits and expected readings. The entries depend on their order, so a reading placed before
 * a tap describes the state before it. Opening can itself spend keys, so the number given to Open
 * decides whether a test starts with a purchase or with a screen at rest.
 */
#include "tests/liveops/events/postcards/PostcardScreenTest.h"

#include "liveops/events/ui/SubControllerThemes.h"
#include "tests/liveops/events/ui/SampleLock.h"

namespace vellicor::postcard {
namespace {

using events::EventsRewardType;
using testing::ElementsAre;
using testing::HasSubstr;

// Level 1 falls due as soon as one cell is complete, as the reward tests below rely on. The cast
// narrows the type to the byte that the balance holds.
PostcardEventBalanceReward RewardAt(uint32_t level, EventsRewardType type, uint32_t amount) {
    return {{{static_cast<uint8_t>(type), level, amount}}};
}

// ---- The launch ----

TEST_F(PostcardScreenTest, AnEventWhoseScreenWasOpenedIsNotLockedAnyMore) {
    Launch(SampleBalance({4}, 2));
    const auto lock = std::make_shared<tests::SampleLock>();
    lock->Lock(*Launched(), 1, 5);
    ASSERT_TRUE(Launched()->Gradual().IsLocked());
    Open();
    EXPECT_FALSE(Launched()->Gradual().IsLocked());
    EXPECT_TRUE(Launched()->HasFlag(events::EventFlag::GradualBannerAnimationShown));
}

// ---- Keys ----

TEST_F(PostcardScreenTest, KeysAreSpentUnaskedOnlyOnSeveralCellsOrOnTheLastOne) {
    // Cells cost 2 here. 3 keys pay for one cell of four, so nothing is spent; 5 keys pay for two
    // and leave 1. With three cells done, 1 key is too little, while 2 keys buy the single missing
    // cell and move the event on to stage 1.
    struct Case {
        int Completed;
        uint32_t Keys;
        const char* After;
    };
    for (const Case& given : {Case{0, 3, "stage 0: .... 3 keys"},
                              {0, 5, "stage 0: xx.. 1 keys"},
                              {3, 1, "stage 0: xxx. 1 keys"},
                              {3, 2, "stage 1: .... 0 keys"}}) {
        Launch(SampleBalance({4, 4}, 2));
        Complete(given.Completed);
        Open(given.Keys);
        Game.Seconds(1);
        EXPECT_EQ(Standing(), given.After);
        Game.Take({"back", "screen=gallery_screen"});
    }
}

// 15 keys at 2 a cell finish the first card for 8 and leave 7. The rest waits until the award is
// collected, then buys three cells of the second card for 6, leaving 1 key and the counter at 3/9.
TEST_F(PostcardScreenTest, ABatchGoesOnWithTheNextCardOnceTheAwardIsCollected) {
    Launch(SampleBalance({4, 9}, 2));
    Open(15);
    Game.Take({"screen=g_event_reward", "reads=Content/Wallet:7", "reads=Counter:4/4"});
    EXPECT_EQ(Standing(), "stage 1: ......... 7 keys");

    Game.Take({"tap=Panel/Button", "reads=Content/Wallet:1", "postcards", "reads=Counter:3/9"});
    EXPECT_EQ(ShownCard(), 1);
    EXPECT_EQ(Screen().SelectedLevelView()->Level()->LevelId, "1-3");
    EXPECT_EQ(WonStages(Launched()->Config()), std::vector<uint32_t>{0});
}

TEST_F(PostcardScreenTest, ThePlayButtonBuysOneCellAtATimeAndThenOffersMoreKeys) {
    auto balance = SampleBalance({4, 4}, 2);
    // The second cell is made dearer so that 6 keys cannot pay for two cells (2 + 5 = 7). Without
    // this the opening would start a batch and the button would have nothing to prove.
    balance.Stages[0].Levels[1].Unlock = 5;
    Launch(balance);
    Open(6);
    Game.Take({"postcards", "reads=Content/Play/Price:2", "tap=Content/Play"});
    // These taps land while the first cell is still being bought. They must have no effect: the
    // wallet then reads 4, which is 6 less a single price of 2, and neither the tutorial nor
    // another card has come up.
    for (const char* control : {"Content/Play", "Content/Info", "Content/Dots"}) Game.Tap(control);
    Game.Take({"postcards", "reads=Content/Play/Price:5", "reads=Content/Wallet:4", "reads=Counter:1/4"});

    // With 4 keys against a price of 5 the button offers more keys instead of buying. Cancelling
    // the offer leaves the cell covered and the 4 keys in place.
    Game.Take({"tap=Content/Play", "screen=g_event_need_more_currency", "wait=1", "back", "postcards"});
    EXPECT_EQ(Standing(), "stage 0: x... 4 keys");
    EXPECT_THAT(Actions(), ElementsAre("ge_screen open", "ge_screen open", "ge_screen g_event_get_more_moves",
                                       "g_event_need_more_currency cancel"));
}

TEST_F(PostcardScreenTest, ACellWithoutAPriceCostsOneKeyOnTheButtonAndInABatch) {
    events::StageProgress& progress = Launch(SampleBalance({4}, 2))->Progress();
    // Works on a copy of the running balance and applies it to the launched event, since the price
    // given to SampleBalance is the same for the whole sample. A price of 0 then counts as 1, so 2
    // keys buy exactly two cells.
    events::StageBalance priceless = progress.Balance();
    for (events::StageBalanceLevel& level : priceless.Stages[0].Levels) level.Unlock = 0;
    progress.ApplyBalance(priceless, true);
    Open(2);
    Game.Take({"postcards", "reads=Content/Play/Price:1", "reads=Counter:2/4"});
    EXPECT_EQ(Standing(), "stage 0: xx.. 0 keys");
}

TEST_F(PostcardScreenTest, ACardThatIsLeftWhileItIsBoughtIsPresentedOnceAtTheNextOpening) {
    Launch(SampleBalance({4, 4}, 2));
    Open(8);
    // All 8 keys are gone and the card counts as won although its presentation was cut short. The
    // long wait proves that the award does not turn up later over the gallery.
    Game.Take({"reads=Content/Wallet:0", "tap=Content/Back", "screen=gallery_screen", "wait=10", "absent=Award/Award"});
    EXPECT_EQ(WonStages(Launched()->Config()), std::vector<uint32_t>{0});

    // The wallet is empty now, so whatever plays on this opening is the presentation still owed.
    // The screen therefore starts on card 0, the finished one, and turns to card 1 only after the
    // award is collected.
    Open();
    EXPECT_EQ(ShownCard(), 0);
    Game.Take({"screen=g_event_reward", "tap=Panel/Button", "postcards", "wait=10", "absent=Award/Award"});
    EXPECT_EQ(ShownCard(), 1);
    Game.Take({"back", "screen=gallery_screen"});
    // A third opening must be at rest from the start, which shows that the presentation was marked
    // as seen.
    Open();
    EXPECT_FALSE(Screen().IsAnyAnimationPlayed());
}

TEST_F(PostcardScreenTest, NoCellIsBoughtWhileAFinishedCardWaitsForItsAward) {
    Launch(SampleBalance({1, 4}, 2));
    Open(5);
    // The only cell of the first card is bought on opening, which leaves 3 of 5 keys. That would
    // pay for a cell of the next card, so a tap that got through before the award would show up as
    // 1 key instead of 3.
    Game.Take({"reads=Counter:1/1", "wait=0.5", "tap=Content/Play", "wait=0.5", "tap=Content/Play"});
    Game.Take({"for=Award/Award", "tap=Panel/Button", "postcards"});
    EXPECT_EQ(Standing(), "stage 1: .... 3 keys");
}

TEST_F(PostcardScreenTest, OnceTheLastCardIsWonEveryButtonLeadsToTheGallery) {
    // Each button gets an event of its own, because the first pass ends with its event won and its
    // final popup dismissed.
    for (const std::string button : {"Play", "Info"}) {
        Launch(SampleBalance({1}, 2));
        Open(2);
        Game.Take({"screen=g_event_reward", "tap=Panel/Button", "postcards", "reads=Counter:1/1"});
        Game.Take({"tap=Content/" + button, "screen=g_event_win", "tap=Panel/Ok", "screen=gallery_screen", "wait=3"});
    }
}

// ---- Cards and cells ----

TEST_F(PostcardScreenTest, ThePlayButtonLeadsTowardsTheOpenCardAndTheDotsGoToAndFro) {
    Launch(SampleBalance({1, 1, 4, 4, 4}));
    Complete(2);
    // Marks the two completed cards as already presented. Otherwise the opening would begin with
    // their awards instead of resting on the open card.
    Launched()->Progress().ApplyWatchedStep();
    Open();
    const auto expectCard = [this](int card, const std::string& button) {
        Game.Take({"wait=0.5", "reads=Content/Play:" + button});
        EXPECT_EQ(ShownCard(), card) << button;
    };
    expectCard(2, "Play");
    // The dots move one card per tap and turn round at the ends: from card 2 two taps reach card
    // 4, the last, and after the return to card 2 the next two taps run down to card 0.
    for (int turn = 0; turn < 2; ++turn) Game.Tap("Content/Dots");
    expectCard(4, "Go back");
    // One tap brings the screen from card 4 straight back to card 2, the open one. From card 0 the
    // same button advances by a single card, hence its other caption.
    Game.Tap("Content/Play");
    expectCard(2, "Play");
    for (int turn = 0; turn < 2; ++turn) Game.Tap("Content/Dots");
    expectCard(0, "Next postcard");
    // A drag to the right asks for the card before the first one, so the screen has to stay where
    // it is.
    Game.Take({"drag=0.2,0.5:0.8,0.5"});
    expectCard(0, "Next postcard");
    Game.Tap("Content/Play");
    expectCard(1, "Next postcard");
    Game.Take({"drag=0.8,0.5:0.2,0.5"});
    expectCard(2, "Play");
}

TEST_F(PostcardScreenTest, ACardIsDrawnWithinTheScreenHoweverManyCellsItHas) {
    Launch(SampleBalance({225}, 1));
    Open();
    Game.Take({"postcards", "picture=crowded"});
    // 225 cells make 15 rows of 15. Cell 14 therefore ends the first row, level with cell 0, and
    // cell 15 starts the second row, directly in line with cell 0. The last cell is the one that
    // would leave the card first if the cells were too large.
    const auto& cells = Screen().Parts().Viewer->StageView(0)->LevelViews();
    const Area card = Game.Bounds(Game.Find("Body/Shape"));
    EXPECT_TRUE(card.Contains(Game.Bounds(cells.back()->GetNode()).Min()));
    EXPECT_FLOAT_EQ(Game.Place(cells[14]->GetNode()).y, Game.Place(cells[0]->GetNode()).y);
    EXPECT_FLOAT_EQ(Game.Place(cells[15]->GetNode()).x, Game.Place(cells[0]->GetNode()).x);
    EXPECT_THAT(Game.Flaws(), testing::IsEmpty());
}

TEST_F(PostcardScreenTest, ThePictureShowsThroughTheHolesBesideItsUncoveredParts) {
    Launch(SampleBalance({9}, 2));
    Complete(3);
    Open(2);
    Game.Take({"postcards"});
    // Collects the initials of the sides that are drawn closed, in the fixed order left, right,
    // top, bottom. A side is open where the neighbouring cell is uncovered.
    const auto closedSides = [&](int cell) {
        const auto& cells = Screen().Parts().Viewer->StageView(0)->LevelViews();
        std::string sides;
        for (const char* side : {"Left", "Right", "Top", "Bottom"})
            if (cells[cell]->GetNode()->Find(side)->ActiveSelf()) sides += side[0];
        return sides;
    };
    // Cells are numbered by rows of three, so cell 3 lies under the uncovered cell 0 and has no
    // upper side. Cell 7 touches only covered cells and the card's edge, so it keeps four sides.
    EXPECT_EQ(closedSides(3), "LRB");  // the upper row is uncovered
    EXPECT_EQ(closedSides(7), "LRTB");

    // The 2 keys buy cell 3, which loses its own sides and opens those facing it: cell 4 now lacks
    // its left side as well as its top, and cell 6 lacks its top.
    Game.Take({"tap=Content/Play", "postcards"});
    EXPECT_EQ(closedSides(3), "");
    EXPECT_EQ(closedSides(4), "RB");
    EXPECT_EQ(closedSides(6), "LRB");
}

// ---- Rewards ----

TEST_F(PostcardScreenTest, TheAwardComesFirstAndEachRewardThatCanBeShownHasAPage) {
    auto balance = SampleBalance({1, 4});
    // The custom reward has no page of its own. Two pages remain, the award and the hints, so the
    // button reads Next on the first and already Collect on the second.
    balance.Rewards = {RewardAt(1, EventsRewardType::Hints, 3), RewardAt(1, EventsRewardType::Custom, 9)};
    Launch(balance);
    Complete(1);
    Open();
    Game.Take({"screen=g_event_reward", "for=Award/Award", "reads=Panel/Button:Next", "tap=Panel/Button"});
    Game.Take({"for=+3", "reads=Panel/Button:Collect", "tap=Panel/Button", "postcards"});
    EXPECT_EQ(ShownCard(), 1);
}

TEST_F(PostcardScreenTest, ARewardWithoutAPopupLeavesTheScreenAlive) {
    auto balance = SampleBalance({4}, 2);
    balance.Rewards = {RewardAt(1, EventsRewardType::Custom, 1)};
    Launch(balance);
    Complete(1);
    // Makes sure that the custom reward is really still to be presented; otherwise the test would
    // pass without touching the case. Opening then buys two more cells for 4 keys, which gives
    // 3/4.
    ASSERT_FALSE(Launched()->Progress().Unwatched().Rewards.empty());
    Open(4);
    Game.Take({"reads=Counter:3/4", "postcards", "tap=Content/Info", "screen=g_event_tutorial"});
}

TEST_F(PostcardScreenTest, AnAwardWithoutAPopupStillTurnsToTheNextCard) {
    Launch(SampleBalance({1, 4}, 2))->Bundle()->RewardsPath = "";
    // 2 of the 6 keys finish the first card, and the remaining 4 buy two cells of the next. The
    // counter reaches 2/4 only if the batch continues without a popup to collect.
    Open(6);
    Game.Take({"reads=Counter:2/4", "postcards", "tap=Content/Back", "screen=gallery_screen"});
}

// ---- The end ----

struct PostcardPicturesScreenTest : PostcardScreenTest {
    PostcardPicturesScreenTest() : PostcardScreenTest("postcard-pictures") {}
};

TEST_F(PostcardPicturesScreenTest, WhenTheTimeRunsOutOnTheScreenOneMorePictureMayWinTheCard) {
    const auto event = Launched();
    Complete(3);
    Open();
    Game.Take({"postcards"});
    // The six days pass while the game is out of focus, so the event learns of its end on return,
    // with the screen still open.
    Game.SetFocus(false);
    Game.Skip(6 * 24 * 3600);
    Game.SetFocus(true);
    Game.Expect("the end", [&] { return event->IsFinished(); });
    // Three cells were complete before the end, and the picture won now finishes the card. Its
    // award comes first and the time-over popup after it, and from then on the event's screen
    // refuses to open.
    Game.Take({"postcards", "tap=Content/Play", "level", "tap=Continue", "screen=win_screen", "wait=3", "tap=Next"});
    Game.Take({"for=Award/Award", "tap=Panel/Button", "screen=g_event_time_over"});
    EXPECT_EQ(WonStages(Shipped), std::vector<uint32_t>{0});
    EXPECT_FALSE(Ui().TryOpenEventScreen(*event, "test"));
}

TEST_F(PostcardScreenTest, AnEventThatRetiresInTheMiddleOfAPurchaseTakesItsScreenAlong) {
    const auto event = Launch(SampleBalance({4, 4}, 2));
    // 8 keys start a purchase of four cells, and one second later it is still running when the
    // event is terminated. The tap on another tab proves that nothing invisible is left blocking
    // the gallery.
    Open(8);
    Game.Seconds(1);
    event->Lifecycle().Terminate();
    Game.Take({"wait=10", "absent=PostcardScreen", "absent=Award/Award", "tap=Tabs/Me", "for=Your cups and medals"});
}

TEST_F(PostcardScreenTest, AnEventThatRetiresUnderItsAwardLeavesTheGalleryFreeAndTheAwardWon) {
    const auto event = Launch(SampleBalance({4, 4}, 2));
    Open(8);
    Game.Take({"screen=g_event_reward", "wait=1"});
    event->Lifecycle().Terminate();
    Game.Take({"wait=3", "absent=PostcardScreen", "absent=Award/Award", "tap=Tabs/Me", "for=Your cups and medals"});
    // The card was won before the termination, so closing its award by force must not take the win
    // back.
    EXPECT_EQ(WonStages(Shipped), std::vector<uint32_t>{0});
}

// ---- Around the screen ----

TEST_F(PostcardScreenTest, TheWinScreenTakesTheEventsColoursOnlyIfAllAreThere) {
    const uint32_t id = Launched()->EventId();
    EXPECT_FLOAT_EQ(Ui().GetWinScreenData(id)->GradientCenter.g, 0x9A / 255.f);
    events::EventsController::Instance()->Themes().RemoveThemesProvider(Type().Info().Id, id);
    // Empties the reports gathered so far, so that the one expected below can only come from the
    // request without a theme.
    Sent.Take();
    EXPECT_EQ(Ui().GetWinScreenData(id), nullptr);
    EXPECT_THAT(Sent.Take("game_handled_exception"), ElementsAre(HasSubstr("gradient_top,gradient_center")));
}

TEST_F(PostcardScreenTest, ThePackageChoosesAmongFourPromoPopups) {
    using enum PostcardPromoPopupType;
    Launched()->Bundle()->PromoPopupType = None;
    EXPECT_FALSE(Ui().OpenPromoPopup(*Launched(), {}));
    EXPECT_FALSE(Ui().TryOpenGradualLaunchLockedPopup(*Launched(), {})) << "it has no lock to explain";
    const auto lock = std::make_shared<tests::SampleLock>();
    lock->Lock(*Launched(), 4, 6);
    // Swaps in a path that leads nowhere and keeps the real one for the second attempt. The lock
    // is the same both times, so the background alone decides whether the popup opens.
    const std::string background =
        std::exchange(Launched()->Bundle()->GradualLaunchLockedPopupBackgroundSettingsPath, "gone");
    EXPECT_FALSE(Ui().TryOpenGradualLaunchLockedPopup(*Launched(), {}));
    Launched()->Bundle()->GradualLaunchLockedPopupBackgroundSettingsPath = background;
    EXPECT_TRUE(Ui().TryOpenGradualLaunchLockedPopup(*Launched(), {}));
    Game.Take({"tap=Panel/Ok", "gone=EventLocked"});
    // Opens the lock, which stood at 4 of 6, before the promo popups are tried.
    lock->Reach(6);

    for (const auto& [type, popup, hasCross] : {std::tuple(Default, "EventPromo", false),
                                                {DefaultWithCloseButton, "EventPromo", true},
                                                {WithGradient, "EventGradientPromo", false},
                                                {WithGradientAndCloseButton, "EventGradientPromo", true}}) {
        Launched()->Bundle()->PromoPopupType = type;
        ASSERT_TRUE(Ui().OpenPromoPopup(*Launched(), {}));
        Game.Await(popup);
        Game.Seconds(0.6);
        EXPECT_EQ(Game.TryFind("Close") != nullptr, hasCross) << EnumName(type);
        Game.Take({"back", "screen=gallery_screen", "wait=0.6"});
    }
}

TEST(PostcardTabletTest, ATurnInTheMiddleOfTheConfettiRefitsTheCardsAndTheNextOneCelebratesAgain) {
    tests::Tour game({.Scenario = "postcard-keys-rich", .Device = "tablet", .Scale = 0.25f});
    PostcardsOfGame::AwaitLaunch(game);
    // The wallet is filled before the banner is tapped, because the screen looks for affordable
    // cells when it opens.
    PostcardsOfGame::Launched()->Wallet().Set(62);
    game.Take({"screen=gallery_screen", "wait=2", "tap=PostcardBanner", "for=PostcardScreen/Confetti"});
    // The turn comes while the confetti is up, so whatever was measured for the old orientation no
    // longer fits. The checks below compare the card, the button and the confetti with the new
    // screen size.
    game.Turn();
    game.Take({"for=Award/Award", "tap=Panel/Button", "tap=Panel/Button", "gone=PostcardScreen/Confetti"});
    game.Take({"for=PostcardScreen/Confetti", "wait=1"});

    const postcards::PostcardViewer& viewer = *tests::PostcardsOnScreen::Screen(game)->Parts().Viewer;
    const Area card = game.Bounds(viewer.StageView(2)->GetNode());
    EXPECT_NEAR(card.Center().x, game.ScreenSize().x / 2, 1);
    EXPECT_FALSE(card.Overlaps(game.Bounds(game.Find("Content/Play"))));
    EXPECT_EQ(game.Bounds(game.Find("PostcardScreen/Confetti")).Size().x, game.ScreenSize().x);
    EXPECT_TRUE(game.TryFind("Postcard.ParticlesMaker")->GetInChildren<Particles>());
}

TEST(PostcardLinkTest, ALinkOpensTheScreenOfAnEventThatIsThere) {
    tests::Tour game({.Scenario = "postcard-pictures-last", .Scale = 0.25f, .Arguments = {"vellicor://postcard"}});
    PostcardsOfGame::AwaitLaunch(game);
    // The first start brings the event in. After the restart the link finds it there and leads to
    // its screen without a tap on the banner.
    game.Take({"restart", "postcards", "reads=Counter:8/9", "tap=Content/Back", "screen=gallery_screen"});
    game.Take({"for=PostcardBanner", "absent=Stub"});
}

}  // namespace
}  // namespace vellicor::postcard
