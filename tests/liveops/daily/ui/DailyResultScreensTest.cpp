/*
 * Plays the host of the module's win and lose screens and checks what they show, report and call
 * back. The fixture fills one Settings object with callbacks that append a word to Heard, so both
 * the order and the number of calls can be read from a single string. Tests add cards and adjust
 * Settings first, then call OpenWin or OpenLose.
 */
#include "engine/assets/ComponentRegistry.h"
#include "liveops/daily/ui/results/DailyChallengeResultScreens.h"
#include "tests/liveops/daily/ui/CalendarTest.h"
#include "tests/screens/win/WinSamples.h"
#include "ui/controls/elements/AbstractWidgetController.h"
#include "ui/windows/core/UiSceneSettings.h"

namespace vellicor::daily {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// An older card, whose animation ends when the test says so.
struct SlowLegacyCard : ui::elements::AbstractWidgetController {
    static void Describe(auto& fields) { fields.template Class<SlowLegacyCard, AbstractWidgetController>(); }

    CanvasGroup* Group() const override { return Get<CanvasGroup>(); }
    Rectangle* ContentParent() const override { return GetNode()->Child(0)->GetRectangle(); }
    void Init() override { HasAnimation = IsNeedFocusForAnimation = true; }
    void Subscribe() override { IsSubscribed = true; }
    void Unsubscribe() override { IsSubscribed = false; }
    void Show() override { GetNode()->SetActive(true), OnShow(); }
    void Hide() override { GetNode()->SetActive(false), OnHide(); }
    // Stores the callback instead of calling it, so the animation counts as running until the test
    // calls Finish.
    void LaunchAnimation(Action onComplete) override { Finish = std::move(onComplete); }

    // Empty until the screen starts this card, which is how a test sees whose turn it is.
    Action Finish;
    bool IsSubscribed = false;
};

// Plays a host that uses the module's own result screens.
struct DailyResultScreensTest : CalendarTest {
    DailyResultScreensTest() {
        // Must come before AddSlowCard, whose XML names this type.
        App().GetAssets().Registry().Add<SlowLegacyCard>();
        Windows().AddUiSceneSettings(App().GetAssets().Get<ui::UiSceneSettings>("daily/results/Windows"));
        // The level played is yesterday's, so a screen that used today's date by mistake would be
        // noticed.
        Daily().LastRequestedLevelDate = Settings.Month = {2026, 3, 13};
        Settings.Ui = {.Progress = 0.5f, .NeedParticles = true, .NeedFadeOnStart = true, .NeedShowRays = true};
        // The lists are handed over as functions, so a card removed from them later is missing the
        // next time the screen asks.
        Settings.Widgets = [this] { return Cards; };
        Settings.WidgetsLegacy = [this] { return LegacyCards; };
        Settings.OpenDailyChallengeCalendar = [this](const Corners& star) {
            Heard += "calendar ";
            // Keeps the star's corners for the test and passes the same value on to the calendar.
            Daily().Ui().OpenCalendar(ShowCalendarPlacement::win_screen, {.StarCorners = Star = star});
        };
        // Terminate is set while the screen is subscribed and empty afterwards, so it ends cards
        // and also shows whether the screen has unsubscribed.
        Settings.InternalSubscribe = [this](const auto& terminate) { Terminate = terminate; };
        Settings.InternalUnsubscribe = [this](const auto&) { Terminate = nullptr; };
        Settings.WidgetAnimationComplete = [this] { Heard += "animated "; };
        Settings.OnRestart = [this] { Heard += "restart "; };
    }
    // Player belongs to the base class and would outlive the members below, so it is stopped here,
    // while Heard and the lists still exist.
    ~DailyResultScreensTest() override { Player.Stop(); }  // the screens call back as they go

    // The id is what Terminate is later called with; the priority decides the place in the column.
    void AddCard(int priority, uint32_t id) {
        const tests::CardPair card = tests::SamplePromoCard(ui::cards::JexoPromoWidgetType::DefaultPromo);
        card->Data->JexoId = JexoId(id);
        Cards.push_back({priority, card->WidgetPrefab, card->Data});
    }
    void AddSlowCard(int priority) {
        LegacyCards.push_back({priority, SampleTemplate(R"(
            <Node name="Slow">
                <SlowLegacyCard/><CanvasGroup/><LayoutElement preferredWidth="343" preferredHeight="200"/>
                <Node template="ui/card" anchor="stretch" size="0"/>
            </Node>)")});
    }
    // The settings have the lose screen's type and are converted, so the same fields serve both
    // screens. Unlike OpenLose, this does not wait for the entrance to end, which lets a test act
    // in the middle of it.
    void OpenWin() {
        Windows().Open<DailyChallengeWinScreen>(DailyChallengeGameResultScreenSettings(Settings), false);
        Player.WaitFor("DailyWinScreen");
    }
    void OpenLose() {
        Windows().Open<DailyChallengeLoseScreen>(Settings, false);
        Player.WaitFor("DailyLoseScreen");
        Player.Seconds(1);
    }
    // The names of the visible cards and spaces, from the top.
    Texts Column() {
        Texts names;
        for (const auto& child : Player.Find("Content/Column")->Children()) {
            if (child->ActiveSelf()) names.push_back(child->Name());
        }
        // Drops the fixed content up to and including Below. For example, a column ending in
        // Below, Card, Space gives Card, Space.
        names.erase(names.begin(), std::ranges::find(names, "Below") + 1);
        return names;
    }
    ScrollView& Scroll() { return *Player.Find("Content/Column")->GetInParents<ScrollView>(); }

    DailyChallengeLoseScreenSettings Settings;
    std::vector<DailyChallengeWidgetPair> Cards;
    std::vector<DailyChallengeWidgetPairLegacy> LegacyCards;
    ui::cards::WidgetTerminationRequestByIdDelegate Terminate;
    std::optional<Corners> Star;
    std::string Heard;
};

TEST_F(DailyResultScreensTest, TheWinScreenNamesTheDayAndHandsItsStarToTheCalendar) {
    SolveDays({2026, 3, 13}, 13);
    Settings.Ui.NeedHideAnimation = true;
    OpenWin();
    Player.Seconds(1.5);
    Player.Keep("daily-win");
    EXPECT_TRUE(Player.TryFind("You finished the picture for 13 March."));
    EXPECT_THAT(Sent.Take("dc_win_screen"), ElementsAre(HasSubstr(R"("type":"default")")));
    // Without cards there is nothing to scroll.
    EXPECT_FALSE(Scroll().Enabled());
    const Area star = Player.Bounds(Player.Find("Progress/Star"));
    // Progress is 0.5, so the bar fills half of the star's height.
    EXPECT_NEAR(Player.Bounds(Player.Find("Star/Bar")).height, star.height / 2, 0.5);

    Player.Tap("Buttons/Collect");
    Player.Seconds(0.5);
    // With the hide animation on, the calendar is not called at once: half a second after the tap
    // the preview is gone, but the calendar's callback has yet to come.
    EXPECT_EQ(Heard, "animated ");
    EXPECT_FALSE(Player.TryFind("Frame/Preview"));
    Player.WaitFor("FlyingStar");
    EXPECT_EQ(Heard, "animated calendar ");
    // The corners are fractions of the screen, so they are multiplied by its size before being
    // compared with the star's bounds.
    EXPECT_LT(Distance(Star.value()[0] * Player.ScreenSize(), star.Min()), 0.5);
    EXPECT_FALSE(Terminate);
}

TEST_F(DailyResultScreensTest, CardsStandByPriorityAndGoWhenTheirEventEnds) {
    AddCard(5, 1);
    AddCard(2, 2);
    // An entry without a prefab or data must be passed over, without leaving a gap in the column.
    Cards.push_back({1, nullptr, nullptr});
    OpenWin();
    Player.Seconds(0.7);
    Player.Back();
    EXPECT_EQ(Heard, "") << "the entrance is not over";
    Player.Seconds(0.5);
    Player.Keep("daily-win-cards");
    EXPECT_EQ(Heard, "animated ");
    EXPECT_THAT(Column(), ElementsAre("Card", "Space", "Card", "Space"));
    EXPECT_THAT(Sent.Take("dc_win_screen"), ElementsAre(HasSubstr(R"("type":"widget","widgets":"Card/Card")")));

    // The lower number stands first, so the top card is the one with priority 2, which also has
    // the id 2.
    const Node* first = Player.Find("Column/Card");
    Terminate(JexoId(2));
    EXPECT_FALSE(first->ActiveSelf());
    EXPECT_THAT(Column(), ElementsAre("Card", "Space"));
    // One card is enough to keep scrolling on; it goes off when the last card has ended.
    EXPECT_TRUE(Scroll().Enabled());
    Terminate(JexoId(1));
    EXPECT_FALSE(Scroll().Enabled());

    Windows().Back();
    Player.Seconds(1);
    EXPECT_EQ(Heard, "animated ") << "only the player's press leads to the calendar";
}

TEST_F(DailyResultScreensTest, CardsPlayTheirOwnAnimationsOneAfterTheOtherAndInView) {
    AddSlowCard(3);
    AddCard(2, 1);
    AddSlowCard(1);
    Settings.SubscribeOnWidgetAnimationComplete = true;
    OpenWin();
    Player.Seconds(3);
    EXPECT_THAT(Column(), ElementsAre("Slow", "Space", "Card", "Space", "Slow"));
    const auto cards = App().GetScenes().FindAll<SlowLegacyCard>();
    ASSERT_TRUE(cards[0]->Finish);
    EXPECT_FALSE(cards[1]->Finish);
    // The first card is still playing, so this tap must have no effect. Heard is still empty
    // further down.
    Player.Tap("Buttons/Collect");

    // The callback is taken out of the card before it is called, so it cannot be run twice.
    Call(std::exchange(cards[0]->Finish, {}));
    Player.Seconds(0.4);
    Player.Keep("daily-win-scrolled");
    ASSERT_TRUE(cards[1]->Finish);
    // Heights grow upwards, so the second slow card has been scrolled to where the button does not
    // cover it.
    EXPECT_GT(Player.Bounds(cards[1]->GetNode()).y, Player.Bounds(Player.Find("Buttons/Collect")).MaxY());
    EXPECT_TRUE(Player.TryFind("TopGradient"));
    EXPECT_EQ(Heard, "");

    Call(std::exchange(cards[1]->Finish, {}));
    EXPECT_TRUE(cards[0]->IsSubscribed);
    // With the last card finished, leaving works at once and both callbacks are heard without more
    // waiting.
    Player.Back();
    EXPECT_EQ(Heard, "animated calendar ");
}

TEST_F(DailyResultScreensTest, UnderAnotherWindowItDropsTheCardsThatTheHostNoLongerLists) {
    AddCard(1, 1);
    AddCard(2, 2);
    OpenWin();
    Player.Seconds(1.2);
    ui::IWindowController& screen = *Windows().GetTop();
    screen.Hide(false, false, {});
    // The list shrinks while the screen is hidden, so showing it again has to compare its cards
    // with the host's. The entrance is not reported a second time: animated is heard once.
    Cards.pop_back();
    screen.Show(true, [this] { Heard += "shown "; });
    EXPECT_EQ(Heard, "animated shown ");
    EXPECT_THAT(Column(), ElementsAre("Card", "Space"));
}

// 0.996 must read as 99, since 100 would claim a solved day. The host's check is asked again at
// the second tap, so changing mayRestart reaches the open screen. OnRestart is called both times,
// even when the screen stays.
TEST_F(DailyResultScreensTest, TheLoseScreenRoundsDownAndStaysUnlessTheHostLetsItRestart) {
    bool mayRestart = false;
    Settings.OnCheckForRestart = [&] { return mayRestart; };
    Settings.Ui.Progress = 0.996f;
    OpenLose();
    Player.Keep("daily-lose");
    EXPECT_TRUE(Player.TryFind("99% completed"));
    EXPECT_THAT(Sent.Take("dc_lose_screen"), ElementsAre(HasSubstr(R"("issue":99)")));
    Player.Tap("Try again");
    EXPECT_TRUE(Player.TryFind("DailyLoseScreen"));
    mayRestart = true;
    Player.Tap("Try again");
    EXPECT_FALSE(Player.TryFind("DailyLoseScreen"));
    EXPECT_EQ(Heard, "animated restart restart ");
}

// Both ways out lead to the calendar and sound the same to the host, so the action in the event is
// what tells them apart.
TEST_F(DailyResultScreensTest, TheLoseScreenReportsByWhichWayItWasLeft) {
    OpenLose();
    Player.Back();
    Player.Seconds(1);
    OpenLose();
    Player.Tap("Calendar");
    EXPECT_EQ(Heard, "animated calendar animated calendar ");
    EXPECT_THAT(Sent.Take("dc_lose_screen_close"),
                ElementsAre(HasSubstr(R"("action":"back")"), HasSubstr(R"("action":"calendar")")));
}

}  // namespace

}  // namespace vellicor::daily
