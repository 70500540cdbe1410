/*
 * Plays the win screen's widgets against a running game: a test offers scripted cards and sample
 * wallets, opens the screen, lets game time pass and reads what came of it. What a card was told
 * stands in its script's Heard, and its Card reference stays empty until the widget has been
 * initialized, which is how the tests tell a waiting card from one that has started. Offers,
 * wallets, tournament data and replaced services are set before Open, so that the screen finds
 * them when it builds its column. Terminations go through the sample events, the same object that
 * supplies the cards.
 */
#include "app/events/ITodaysGoalsWrapper.h"
#include "app/navigation/ScreenManager.h"
#include "engine/Scenes.h"
#include "levels/flow/ClientEventsCoreLikeProviders.h"
#include "levels/model/MainModel.h"
#include "screens/win/WinScreenController.h"
#include "screens/win/flows/WinScreenFlowProvider.h"
#include "screens/win/widgets/WinScreenWidgetAdapterBase.h"
#include "tests/screens/win/WinScreenFixture.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/ReplaceService.h"
#include "ui/cards/wallets/JexoWalletsWidgetController.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::screens {
namespace {

struct WinCardsTest : WinScreenFixture {
    void SetUp() override { Start(); }
    void Terminate(const JexoId& id) { Samples->Events->TerminateWidgetRequest(id); }
    float ContentHeight() { return Scroll().Content()->Size().y; }
};

// The queue starts the cards in turn, yet tells none of them to subscribe until the last is done.
// With three cards the second has been made by 0.2 s, the third has not, and at 0.7 s the third's
// animation is still to be launched.
TEST_F(WinCardsTest, CardsComeOneAfterAnotherAndAreSubscribedWhenTheLastHasPlayed) {
    auto &first = Offer(), &second = Offer(), &third = Offer();
    third.HasAnimation = true;
    Open();
    EXPECT_TRUE(first.Card && !second.Card);
    Player->Seconds(0.2);
    EXPECT_TRUE(second.Card && !third.Card);
    // Taken at 0.2 s, while the first card is still moving. At 1.1 s its y must be smaller than
    // this.
    const float onItsWay = first.Card->GetNode()->WorldPosition().y;
    Player->Seconds(0.5);
    EXPECT_FALSE(third.EndAnimation);
    Player->Seconds(0.4);
    EXPECT_LT(first.Card->GetNode()->WorldPosition().y, onItsWay);
    EXPECT_EQ(third.Card->Group()->Alpha(), 1);
    EXPECT_EQ(third.AnalyticsData->WidgetPosition, 3);
    EXPECT_EQ(first.Heard, "show ");

    // The scripted animation lasts until the test calls the stored callback. Up to then the first
    // card has heard just "show "; the call completes the chain and brings "subscribe " to the
    // earlier cards too. The assertion comes first because an unset callback must not be called.
    ASSERT_TRUE(third.EndAnimation);
    third.EndAnimation();
    EXPECT_EQ(first.Heard, "show subscribe ");
    EXPECT_EQ(third.Heard, "show subscribe ");
    EXPECT_TRUE(Scroll().Vertical());
}

// Pauses are counted by source. The view holds one and the test, named by its this pointer, holds
// another, so resuming the view alone leaves the first card at alpha 0 and the second unmade for a
// whole second.
TEST_F(WinCardsTest, CardsStandStillUntilEverySourceHasResumed) {
    auto &first = Offer(), &second = Offer();
    Open();
    View->Pause();
    View->WidgetAnimationQueue().Pause(this);
    View->Resume();
    Player->Seconds(1);
    EXPECT_EQ(first.Card->Group()->Alpha(), 0);
    EXPECT_FALSE(second.Card);
    View->WidgetAnimationQueue().Resume(this);
    Player->Seconds(1);
    EXPECT_EQ(second.Heard, "show subscribe ");
}

// The shy card calls Hide from within its Show, so OnHide fires before Show returns. The queue has
// to cope with that and go on at once: the next card exists right after Open, with no time played.
TEST_F(WinCardsTest, ACardThatHidesWhenShownTakesNoTimeAndNoRoom) {
    auto &shy = Offer(), &next = Offer();
    shy.HidesOnShow = true;
    Open();
    ASSERT_TRUE(next.Card);
    // The request reaches the queue while the next card is playing. A second start would show up
    // as another "show " in what it heard.
    Terminate(JexoId(99, 1));  // does not start the next card again
    Player->Seconds(1);
    EXPECT_EQ(next.Heard, "show subscribe ");
    // A card of 100 units takes up 120 in the column, so 120 means that just one card has room.
    EXPECT_EQ(Part("Safe/Column/Widgets/Cards").GetRectangle()->Size().y, 120);
}

// One card breaks at each of the four steps, the wallets card lacks its chip prefab, and the sound
// card comes last. It can play only if the queue gets past each failure before it.
TEST_F(WinCardsTest, ACardThatFailsCostsNeitherTheOthersNorTheWayOn) {
    Samples->Events->Wallets = {tests::SampleWallet(1, 5)};
    Samples->Events->Wallets[0]->WalletChipsPrefab = nullptr;
    ExpectLogged("use of an empty reference");
    for (const char* step : {"initialize", "show", "subscribe", "launch"}) {
        auto& broken = Offer();
        broken.FailsAt = step;
        // The card that fails at "launch" throws before it stores its callback, so the test has
        // nothing with which to end that animation; the queue must move on without it.
        broken.HasAnimation = true;
    }
    auto& sound = Offer();
    ExpectLogged("a broken card");
    Open();
    Player->Seconds(1.5);
    EXPECT_EQ(sound.Heard, "show subscribe ");
    // Five scripted cards were offered, and three children are left once the failures have been
    // dealt with.
    EXPECT_EQ(Part("Safe/Column/Widgets/Cards").ChildCount(), 3);
    Player->Tap("Next");
    Player->WaitForScreen("gallery_screen");
}

// The middle and the last card are ended before they are made, so no widget is there to hear the
// request and the queue itself must drop them. With the last one gone, the kept card has to
// complete the chain, or nobody would be subscribed.
TEST_F(WinCardsTest, TheChainEndsWhenItsWaitingCardsAreTakenBack) {
    auto &first = Offer(), &middle = Offer(), &kept = Offer(), &last = Offer();
    Open();
    Terminate(middle.JexoId);
    Terminate(last.JexoId);
    Player->Seconds(1);
    EXPECT_FALSE(middle.Card || last.Card);
    EXPECT_EQ(first.Heard, "show subscribe ");
    EXPECT_EQ(kept.Heard, "show subscribe ");
}

// The first card is ended while it is still appearing. Its OnHide starts the second within the
// same call, before any time passes, and its own animation is never launched, so EndAnimation
// stays unset.
TEST_F(WinCardsTest, ACardThatEndsHalfWayStartsTheNextOne) {
    auto &first = Offer(), &second = Offer();
    first.HasAnimation = true;
    Open();
    Terminate(first.JexoId);
    EXPECT_TRUE(second.Card);
    Player->Seconds(1);
    EXPECT_FALSE(first.EndAnimation);
    EXPECT_EQ(second.Heard, "show subscribe ");
}

// Here the chain is complete before the cards are ended. Each termination must raise WidgetHidden
// once and shrink the column, but not run the completion again, which would add a second
// "subscribe " to the first card.
TEST_F(WinCardsTest, ALateTerminationShortensTheColumnAndCompletesNothingAgain) {
    auto &first = Offer(), &second = Offer(), &last = Offer();
    Open();
    Player->Seconds(1.5);
    int hidden = 0;
    View->WidgetAnimationQueue().WidgetHidden.AddCall(View.Get(), [&] { ++hidden; });
    const float height = ContentHeight();
    // Position 0 is the bottom of the column, 1 the top. Starting from the bottom shows whether
    // the content is brought back when it no longer needs to scroll.
    Scroll().SetVerticalPosition(0);

    Terminate(last.JexoId);
    Terminate(second.JexoId);
    Player->Frames(5);
    EXPECT_EQ(hidden, 2);
    EXPECT_EQ(first.Heard, "show subscribe ");
    // Two cards at 120 units each are gone, which makes 240. The rest fits the viewport, so
    // vertical scrolling is off and the content lies at offset 0.
    EXPECT_FLOAT_EQ(ContentHeight(), height - 240);
    EXPECT_FALSE(Scroll().Vertical());
    EXPECT_NEAR(Scroll().Content()->AnchoredPosition().y, 0, 0.01);
}

// A card that ended behind another window must not return when the window is shown again, since
// Show would make its node active. The remaining card hears a second "show " but no second
// "subscribe ", as the test calls only Show on the window.
TEST_F(WinCardsTest, AnEventThatEndsWhileTheScreenIsHiddenTakesOnlyItsOwnCard) {
    auto &stays = Offer(), &ends = Offer();
    Open();
    Player->Seconds(1.5);
    auto* window = ProjectContext::GetInstance<ui::WindowsManager>()->GetController<WinScreenController>();
    window->Unsubscribe();
    window->Hide(false, false, {});
    Terminate(ends.JexoId);
    window->Show(false, {});
    Player->Frames(5);
    EXPECT_EQ(stays.Heard, "show subscribe unsubscribe hide show ");
    EXPECT_TRUE(stays.Card->GetNode()->Active());
    EXPECT_FALSE(ends.Card->GetNode()->Active());
}

// The replay is asked for in the middle of the first run. The cards under way have to go, or the
// column would hold more than two children.
TEST_F(WinCardsTest, AReplayMakesEveryCardAnew) {
    auto &first = Offer(), &second = Offer();
    Open();
    Player->Seconds(0.2);  // half-way
    // Initialize of the new widget overwrites first.Card, so the old one is kept here to see that
    // it is gone after the replay.
    const Ref<ScriptedCard> old = first.Card;
    // The scripts serve both runs. Clearing the text leaves just what the second run adds.
    first.Heard = second.Heard = "";
    View->ReplayWidgets();
    Player->Seconds(1);
    EXPECT_FALSE(old);
    EXPECT_EQ(Part("Safe/Column/Widgets/Cards").ChildCount(), 2);
    EXPECT_EQ(second.Heard, "show subscribe ");
}

// Among cards of the same subsystem the undated one leads and the others go from the newest start
// to the oldest: undated, 2000, 1000. The card with subsystem 122 follows them although its start,
// 3000, is the latest, so the kind counts before the date. The tournament's card closes the column
// at position 5.
TEST_F(WinCardsTest, CardsAreOrderedByKindAndStart) {
    auto &map = Offer(122), &early = Offer(), &late = Offer(), &undated = Offer();
    map.AdditionalData.StartDataUnix = 3000;
    early.AdditionalData.StartDataUnix = 1000;
    late.AdditionalData.StartDataUnix = 2000;
    Samples->Tournament->Stars = 2;
    Samples->Tournament->Card = MakeCard(JexoId(8, 1));
    Samples->Events->Wallets = {tests::SampleWallet(1, 0)};  // has earned nothing, so there is no wallets card
    Open();
    Player->Seconds(1.5);
    int position = 0;
    for (auto* card : {&undated, &late, &early, &map}) EXPECT_EQ(card->AnalyticsData->WidgetPosition, ++position);
    EXPECT_EQ(Samples->Tournament->Card->Data->AnalyticsData->WidgetPosition, 5);
    // With no wallets card to wait for, the view must still count it as played.
    EXPECT_TRUE(View->WalletsWidgetPlayed());
}

// The level is opened as not completed for the first time. The event card and the wallet are on
// offer but left out, so the tournament's card is counted as number 1, and no stars appear
// although the tournament reports two.
TEST_F(WinCardsTest, AReplayedLevelShowsOnlyTheTournamentsCard) {
    auto& ofEvent = Offer();
    Samples->Events->Wallets = {tests::SampleWallet(1, 5)};
    Samples->Tournament->Stars = 2;
    Samples->Tournament->Card = MakeCard(JexoId(8, 1));
    Open(levels::LevelType::Progression, false);
    Player->Seconds(1);
    EXPECT_FALSE(ofEvent.Card);
    EXPECT_EQ(Samples->Tournament->Card->Data->AnalyticsData->WidgetPosition, 1);
    EXPECT_FALSE(Player->TryFind("Column/Stars"));
}

// Hands out the same wallets for whatever level is asked about.
struct ClientWallets : levels::IEventsCoreLikeWalletProvider {
    Entries Wallets;
    std::optional<Entries> GetWinScreenEntries(levels::LevelModelData&) override { return Wallets; }
};

// The client's wallets are given as 5, 0, 9 and come out as 0, 9, 5, so they are sorted by a rule
// of their own. The events' wallets follow in the order given, 2 and then 30.
TEST_F(WinCardsTest, TheGamesOwnWalletsComeFirstAndFollowTheirBalance) {
    auto client = std::make_shared<ClientWallets>();
    client->Wallets = {tests::SampleWallet(5, 1), tests::SampleWallet(0, 1), tests::SampleWallet(9, 1)};
    // The forced update asks this callback for the balance. As 777 differs from the sample's
    // amounts, finding it on the screen proves that the chip took the new value.
    client->Wallets[0]->Data->UpdateAmountRequest = [](auto&) { return 777; };
    ProjectContext::GetInstance<levels::ClientEventsCoreLikeWalletProvider>()->AddProvider(client);
    Samples->Events->Wallets = {tests::SampleWallet(2, 1), tests::SampleWallet(30, 1)};
    Open();
    std::vector<uint32_t> systems;
    for (const auto& chip : View->GetInChildren<ui::cards::JexoWalletsWidgetController>()->WalletChipsInstances()) {
        systems.push_back(chip->Data->JexoId.SystemId);
    }
    EXPECT_THAT(systems, testing::ElementsAre(0, 9, 5, 2, 30));
    Player->Seconds(0.4);
    View->ForceUpdateWalletData(client->Wallets[0]->Data->JexoId);
    EXPECT_TRUE(Player->TryFind("777"));
}

// While the wallets card plays, the buttons are held back. Ending its only wallet must release
// them without leading to the collecting screen: a second later the win screen is still the actual
// one, and the back key works.
TEST_F(WinCardsTest, AWalletThatIsTakenBackFreesTheButtons) {
    Samples->Events->Wallets = {tests::SampleWallet(1, 5)};
    Open();
    Player->Seconds(0.3);
    EXPECT_FALSE(View->WalletsWidgetPlayed());
    Terminate(Samples->Events->Wallets[0]->Data->JexoId);
    Player->Seconds(1);
    EXPECT_EQ(app::ScreenManager::ActualScreenId(), "win_screen");
    Player->Back();
    Player->WaitForScreen("gallery_screen", 60);
}

struct GoalsWithCard : app::ITodaysGoalsWrapper {
    bool IsWidgetAvailableForGameType(levels::LevelModelData&) override { return true; }
};

// The goals card has no script to look at. Its place follows from its neighbours: the event card
// is 1 and the tournament's is 3, which leaves 2 for it.
TEST_F(WinCardsTest, TheGoalsCardStandsBetweenEventsAndTheTournament) {
    tests::ReplaceService<app::ITodaysGoalsWrapper>(std::make_shared<GoalsWithCard>());
    // Only the prefab of this pair is used; the script made with it is dropped. ScriptedCard makes
    // itself a new one if it is initialized without data.
    ProjectContext::GetInstance<WidgetReferenceContainer>()->TdgWidget = MakeCard({})->WidgetPrefab;
    Samples->Tournament->Stars = 2;
    Samples->Tournament->Card = MakeCard(JexoId(8, 1));
    auto& ofEvent = Offer();
    Open();
    Player->Seconds(1);
    EXPECT_EQ(ofEvent.AnalyticsData->WidgetPosition, 1);
    EXPECT_EQ(Samples->Tournament->Card->Data->AnalyticsData->WidgetPosition, 3);
}

// A widget of the older interface, whose Init takes no data. It therefore keeps what it heard in
// itself, and the test reads it from the instance in the view.
struct OlderWidget : ui::elements::AbstractWidgetController {
    static void Describe(auto& fields) { fields.template Class<OlderWidget, AbstractWidgetController>(); }
    std::string Heard;

    CanvasGroup* Group() const override { return Get<CanvasGroup>(); }
    Rectangle* ContentParent() const override { return GetRectangle(); }
    void Init() override { Heard += "init "; }
    void Subscribe() override { Heard += "subscribe "; }
    void Unsubscribe() override {}
    void Show() override { Heard += "show "; }
    void Hide() override {}
};

struct OlderAdapter : WinScreenWidgetAdapterBaseLegacy {
    using WinScreenWidgetAdapterBaseLegacy::WinScreenWidgetAdapterBaseLegacy;
    std::string Name() const override { return "older"; }
};

// Settings are applied to a screen that has already played. The old card must be destroyed, and
// the older widget must go through init, show and subscribe in that order.
TEST_F(WinCardsTest, NewSettingsReplaceCardsAndButtonsAndMayBringAnOlderWidget) {
    auto& replaced = Offer();
    Open();
    Player->Seconds(1);
    std::shared_ptr<Node> older = Node::Make();
    older->Add<Rectangle>();
    older->Add<CanvasGroup>();
    older->Add<OlderWidget>();

    // Asking the controller with a flow for the current level gives a complete set of settings, of
    // which the test then changes just the widgets and the buttons.
    WinScreenShowFlowDefault flow({App().GetScenes().Find<game::GameField>(),
                                   ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel, View});
    auto* window = ProjectContext::GetInstance<ui::WindowsManager>()->GetController<WinScreenController>();
    WinScreenViewSettings settings = window->GetViewSettings(flow);
    settings.WidgetData = {{std::make_shared<OlderAdapter>(std::make_shared<Template>(older), 0)}};
    settings.ButtonConfigs.push_back(WinScreenButtonConfig::DefaultEmpty());
    View->ApplySettingsImmediate(settings);
    Player->Seconds(1);

    EXPECT_FALSE(replaced.Card);
    EXPECT_EQ(View->GetInChildren<OlderWidget>()->Heard, "init show subscribe ");
    // Two buttons of 52 units with a gap of 8 between them.
    EXPECT_EQ(View->GetInChildren<WinScreenButtonsController>()->GetContainerHeight(), 52 + 8 + 52);
    EXPECT_LT(Player->Place(Player->Find("Gallery")).y, Player->Place(Player->Find("Next")).y);
}

// Kept apart from WinCardsTest, whose SetUp starts the game at once with no configuration; this
// test has to pass its own to Start.
struct WinCardsFocusTest : WinScreenFixture {};

TEST_F(WinCardsFocusTest, ACardIsScrolledIntoViewBeforeItsAnimationIfTheConfigurationAsks) {
    Start("phone", {{"core_widget_autoscroll", 1}});
    // The focused card is the fourth of five, so the column has to scroll to show it and one card
    // remains underneath.
    for (int i = 0; i < 3; ++i) Offer();
    auto& focused = Offer();
    Offer();
    focused.HasAnimation = true;
    Open();
    Player->Seconds(1.6);  // it has faded in, and waits
    // The column is still at its top, where the position is 1. The animation has to wait for the
    // scrolling: it is not launched at 3.1 s, but is by 3.5 s.
    EXPECT_NEAR(Scroll().Position().y, 1, 0.001);
    Player->Seconds(1.5);
    EXPECT_FALSE(focused.EndAnimation);
    Player->Seconds(0.4);
    EXPECT_TRUE(focused.EndAnimation);
    // One card is left below it.
    const float range = Scroll().Content()->Size().y - Scroll().Viewport()->Size().y;
    // The position is a share of the scrollable range measured from the bottom, so the product is
    // the distance left below: one card, 120 units.
    EXPECT_NEAR(Scroll().Position().y * range, 120, 0.5);
    EXPECT_EQ(Part("TopBand").Get<CanvasGroup>()->Alpha(), 1);

    // The warp takes the column back to its top, and the band that covers the upper edge of
    // scrolled content fades out with it.
    View->WidgetAnimationQueue().WarpToWidget();
    Player->Frames(3);
    EXPECT_NEAR(Scroll().Position().y, 1, 0.001);
    EXPECT_EQ(Part("TopBand").Get<CanvasGroup>()->Alpha(), 0);
}

}  // namespace
}  // namespace vellicor::screens
