// The preparation outside of its screen. Much of it is for a game with a gradual launch, promos or score points.

#include "liveops/events/core/EventsController.h"
#include "liveops/events/preparation/ui/EventPreparationGameScreenWidgetController.h"
#include "liveops/events/preparation/ui/EventPreparationWidgetContent.h"
#include "liveops/events/preparation/ui/PreparationEventFeatureWinScreenWidgets.h"
#include "tests/liveops/events/preparation/PreparationScreenTest.h"
#include "tests/liveops/events/ui/EventUiSamples.h"
#include "tests/liveops/events/ui/SampleLock.h"

namespace vellicor::preparation {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Shows the preparation event's cards on the gallery's canvas instead of a real win screen, and
// turns what is visible into one line of text that a test can compare.
struct PreparationCardsTest : PreparationScreenTest {
    using Mode = ui::cards::WidgetProviderMode;

    std::shared_ptr<events::WinScreenWidgets> Widgets(Mode mode = Mode::ForceProgress) {
        const auto widgets = std::make_shared<PreparationEventFeatureWinScreenWidgets>(Ui());
        const int setupMode = static_cast<int>(ToEventLevelMode(Ev().Mode()));
        widgets->SetupWidgetLogic(
            {{.SetupMode = setupMode, .WidgetProviderMode = mode, .EnableRewardedForWalletWidget = true}});
        // The fixture keeps the newest set of widgets, since callers take a card from the returned
        // pointer and then drop it while the card is still on the screen.
        return _widgets = widgets;
    }

    // Climbs from a text of the gallery to its root canvas, so the gallery must be showing when a
    // card is placed.
    Node* Stage() const { return Game.Find("Daily challenge")->GetInParents<Canvas>()->RootCanvas()->GetNode(); }

    // Shows the event's card as a win screen would, and returns its texts before and after its animation.
    std::string ShowCard(const std::string& name, Mode mode = Mode::ForceProgress) {
        // Removes the card of the previous call, so that lookups by name find only the new one.
        if (Card) Card->GetNode()->Destroy();
        const events::WidgetCards cards = Widgets(mode)->GetWidgetsList(0);
        if (cards.empty()) return "no card";
        Card = cards[0]->WidgetPrefab->Instantiate<ui::cards::JexoBaseWidgetController>(Stage());
        Card->Initialize(cards[0]->Data);
        Card->Show();
        const std::string before = TextsOfCard();
        // A card without an animation never calls back, so it counts as done from the start;
        // otherwise the wait below could not end.
        bool isDone = !Card->HasAnimation();
        if (!isDone) Card->LaunchAnimation([&] { isDone = true; });
        Game.Expect("the card's animation", [&] { return isDone; });
        Game.Take({"wait=2", "picture=card-" + name});
        return before + " > " + TextsOfCard();
    }

    std::string TextsOfCard() const {
        Words texts;
        for (const Text* text : Card->Content->GetNode()->GetAllInChildren<Text>()) {
            // Texts that are mostly faded out are left aside, because a card keeps the texts of
            // its other states in the same tree.
            if (CanvasGroup::AlphaOf(text->GetNode()) > 0.5f) texts.push_back(text->GetText());
        }
        // The exclamation mark stands for the news badge on the button.
        if (Card->Button->GetNode()->Active()) texts.push_back(Game.TryFind("Button/News") ? "button!" : "button");
        return fmt::format("{}", fmt::join(texts, ", "));
    }

    Ref<ui::cards::JexoBaseWidgetController> Card;
    const std::shared_ptr<tests::SampleLock> Lock = std::make_shared<tests::SampleLock>();

private:
    std::shared_ptr<events::WinScreenWidgets> _widgets;
};

TEST_F(PreparationCardsTest, TheCardCountsUpHandsOutTheGiftAndCompletesOnce) {
    // The steps need 5 and 2. After 3 the card counts from 0 to 3, and shown again it starts at 3,
    // since it remembers what was presented. Reaching 5 hands out the gift and moves on to 0/2
    // with a badge; 2 more complete the event, after which there is no card at all.
    Launch({.LevelsMode = LevelsMode::AnyLevel, .FinishEventMode = FinishEventMode::ByTime},
           {StepOf(5, {1}), StepOf(2, {2})});
    Ev().AddProgress(3);
    EXPECT_EQ(ShowCard("progress"), "Next gift, 0/5, button > Next gift, 3/5, button");
    EXPECT_EQ(ShowCard("again"), "Next gift, 3/5, button > Next gift, 3/5, button");
    Ev().AddProgress(2);
    EXPECT_EQ(ShowCard("gift"), "Next gift, 3/5, button > Next gift, 0/2, button!");
    EXPECT_EQ(ShowCard("news"), "Next gift, 0/2, button! > Next gift, 0/2, button!");
    Ev().AddProgress(2);
    EXPECT_EQ(ShowCard("won"), "Next gift, 0/2 > Garden Party, All is ready!");
    EXPECT_EQ(ShowCard("none"), "no card");
}

TEST_F(PreparationCardsTest, ACardThatIsHiddenInItsAnimationStillAnswersItsHost) {
    Launch({.LevelsMode = LevelsMode::ScorePoints}, {StepOf(50, {1}), StepOf(200, {2})});
    Ev().AddProgress(50);
    const auto card = Widgets()->GetWidgetsList(0).at(0);
    Card = card->WidgetPrefab->Instantiate<ui::cards::JexoBaseWidgetController>(Stage());
    Card->Initialize(card->Data);
    Card->Show();
    int answers = 0;
    Card->LaunchAnimation([&] { ++answers; });
    // Long enough for the animation to be under way but not finished. Hiding the card must then
    // answer the host exactly once, or the host would wait for it forever.
    Game.Seconds(0.6);
    Card->Hide();
    EXPECT_EQ(answers, 1);
    // Shown again, the card stands at the end of the interrupted animation: the first gift is
    // counted and the second step begins at 0/200.
    Card->Show();
    Game.Take({"picture=card-points"});
    EXPECT_EQ(TextsOfCard(), "0/200 points, Gifts: 1/2, button!");
}

TEST_F(PreparationCardsTest, TheWalletOffersEachIncomeOnceAndOnlyWhileThereIsSomethingToBuy) {
    // The event launched by the fixture does not collect currency, so it has no wallet to offer.
    EXPECT_THAT(Widgets()->GetWalletsList(0), IsEmpty());
    Launch({.LevelsMode = LevelsMode::Currency}, {StepOf(10, {1}), StepOf(10, {2})});
    Ev().Wallet().Earn(7, {}, 0);
    // The first request takes the 7 as shown, so the second finds 0 to announce.
    EXPECT_EQ(Widgets()->GetWalletsList(0).at(0)->Data->Amount, 7);
    EXPECT_EQ(Widgets()->GetWalletsList(0).at(0)->Data->Amount, 0);

    // Set replaces the 7 earned before. The first step takes 10 of the 13, and the 3 left over
    // appear as progress towards the second step.
    Ev().Wallet().Set(13);
    Ev().SpendCurrency();
    EXPECT_EQ(ShowCard("currency"), "Gifts: 1 of 2, 3/10, button > Gifts: 1 of 2, 3/10, button");
    // Another 13 pay for the last step. With nothing left to buy, the wallet is withdrawn although
    // some currency remains.
    Ev().Wallet().Set(13);
    Ev().SpendCurrency();
    EXPECT_THAT(Widgets()->GetWalletsList(0), IsEmpty());
    EXPECT_THAT(ShowCard("currency-won"), testing::EndsWith("All is ready!"));
}

TEST_F(PreparationCardsTest, TheLockLiesOverTheCardUntilItOpens) {
    Launch({.LevelsMode = LevelsMode::AnyLevel}, {StepOf(5, {1})});
    EXPECT_THAT(ShowCard("promo", Mode::ForcePromo), testing::StartsWith("Garden Party, Open gifts"));
    Lock->Lock(Ev(), 0, 4);
    EXPECT_THAT(ShowCard("locked"), testing::EndsWith("> A party is coming soon, 0/4"));
    EXPECT_THAT(Reports("lo_widget", {"type"}), ElementsAre("promo", "locked"));
    // The lock has opened, but the card still has to show it: the next animation leads from the
    // lock to the plain progress and sets the flag that it was seen.
    Lock->Reach(4);
    EXPECT_THAT(ShowCard("unlocked"), testing::EndsWith("> Next gift, 0/5, button"));
    EXPECT_TRUE(Ev().HasFlag(events::EventFlag::GradualAnimationShown));
}

TEST_F(PreparationCardsTest, ALockedBannerExplainsItselfUntilTheEventEnds) {
    Launch({.LevelsMode = LevelsMode::AnyLevel}, {StepOf(5, {1})});
    Lock->Lock(Ev(), 2, 5);
    Game.Take({"wait=3", "tap=PreparationBanner", "screen=g_locked_popup", "for=2/5", "picture=locked"});
    // Opening the popup records the value it displayed, 2 of 5.
    EXPECT_EQ(Ev().Gradual().ShownValue(), 2u);
    // The popup is still open at this point and has to close by itself when the event ends.
    Ev().SetState(events::LastingState::Finished);
    Game.Take({"gone=2/5"});
}

TEST_F(PreparationCardsTest, ALockedPopupThatLacksATextStaysClosed) {
    Launch({.LevelsMode = LevelsMode::AnyLevel}, {StepOf(5, {1})});
    Lock->Lock(Ev(), 2, 5);
    // Each text is taken away in turn, and either loss is enough to refuse the popup. The last
    // attempt, with the swaps cleared, shows that the lock itself was no obstacle.
    for (const char* missing : {"um_holiday_title", "um_holiday_ok"}) {
        events::LocalizationKeysSwapDictionary swaps;
        swaps.Items = {{missing, "common_next"}};  // which only the game has
        Ev().Texts().SetSwaps(swaps);
        EXPECT_FALSE(Ui().TryOpenGradualLaunchLockedPopup(Ev(), {})) << missing;
    }
    Ev().Texts().SetSwaps({});
    EXPECT_TRUE(Ui().TryOpenGradualLaunchLockedPopup(Ev(), {}));
}

TEST_F(PreparationCardsTest, EachLookOfThePromoLeadsToTheScreen) {
    for (const auto type : {events::PromoPopupType::WithGradientAndCloseButton, events::PromoPopupType::Default}) {
        Ev().GetResourcesData()->PromoPopupType = type;
        ASSERT_TRUE(Ui().OpenPromoPopup(Ev(), {}));
        Game.Take({"wait=1", "picture=promo-" + EnumName(type)});
        // Both looks must find their colours and texts without a report, which also leaves the
        // list clean for the broken gradient below.
        EXPECT_THAT(Reports("game_handled", {"message"}), IsEmpty());
        Game.Take({"tap=Play now", "screen=ge_screen", "wait=1", "back", "screen=gallery_screen"});
    }

    Ev().GetResourcesData()->PromoPopupType = events::PromoPopupType::WithGradient;
    // The third gradient point, index 2, asks for a colour that does not exist. The popup opens
    // all the same, and the report names the point by its index.
    Ev().GetResourcesData()->PromoPopupGradientSettings.GradientPoints[2].ColorKey = "unknown";
    EXPECT_TRUE(Ui().OpenPromoPopup(Ev(), {}));
    EXPECT_THAT(Reports("game_handled", {"message"}),
                ElementsAre(testing::EndsWith(". error: promo popup. has no values for: gradient_color_2")));
}

TEST_F(PreparationCardsTest, TheEventHasAllColoursForTheGamesOwnScreensAndATutorialForEachMode) {
    EXPECT_NE(Ui().GetWinScreenData(Ev().EventId()), nullptr);
    EXPECT_NE(Ui().GetActionSheetData(Ev().EventId()), nullptr);
    // Runs over the enum itself, so a mode added later is tested without a change here.
    for (const LevelsMode mode : EnumValues<LevelsMode>()) {
        Ev().Variant().LevelsMode = mode;
        ASSERT_TRUE(Ui().OpenTutorial(Ev(), 0, {}));
        Game.Take({"picture=tutorial-" + EnumName(mode), "tap=Panel/Button", "tap=Panel/Button", "tap=Panel/Button",
                   "gone=Dots"});
    }
}

// The title falls back on the game's own text here, unlike the locked popup above, which insists
// on the event's texts.
TEST_F(PreparationCardsTest, APopupTakesATextThatTheEventLacksFromTheGame) {
    events::LocalizationKeysSwapDictionary swaps;
    swaps.Items = {{"um_holiday_title", "common_next"}};
    Ev().Texts().SetSwaps(swaps);
    EXPECT_EQ(Ui().GetEventTitle(Ev().EventId()), "Next");
}

TEST_F(PreparationCardsTest, ScorePointsAnnounceEachStepOnceOverTheLevel) {
    Launch({.LevelsMode = LevelsMode::ScorePoints, .FinishEventMode = FinishEventMode::ByTime},
           {StepOf(30, {1}), StepOf(40, {2}), StepOf(50, {3})});
    // The notice is placed once and used for the whole test, so it has to cope with being started
    // repeatedly.
    auto& notice = *tests::ShippedAsset("events/preparation-notice")
                        ->Instantiate<EventPreparationGameScreenWidgetController>(Stage());
    int completions = 0;
    const auto announce = [&] { return notice.TryStartAnimation([&] { ++completions; }); };
    // One point short of the first step, so there is nothing to announce.
    Ev().AddProgress(29);
    EXPECT_FALSE(announce());

    // The total becomes 70, which is exactly 30 + 40, so two steps are due at once. A single start
    // announces both in turn and calls back once, after the second.
    Ev().AddProgress(41);
    EXPECT_TRUE(announce());
    Game.Take({"for=30 points scored", "wait=2.1", "snap=notice", "for=30/30 points", "for=40 points scored",
               "for=0/50 points"});
    Game.Expect("the last notice", [&] { return completions == 1; });
    EXPECT_THAT(Reports("lo_widget", {"type"}), ElementsAre("dynamic_progress", "dynamic_progress"));
    EXPECT_FALSE(announce());

    Ev().AddProgress(50);
    EXPECT_TRUE(announce());
    // The flag is set as soon as the last announcement starts, not when it ends.
    EXPECT_TRUE(Ev().Data().HasFlag(PreparationEventFlags::IsWidgetCompleted));
    // Switched off in the middle, the notice does not call back later: the count stays at the 1
    // from the earlier run.
    notice.GetNode()->SetActive(false);
    Game.Seconds(8);
    EXPECT_EQ(completions, 1);
}

}  // namespace
}  // namespace vellicor::preparation
