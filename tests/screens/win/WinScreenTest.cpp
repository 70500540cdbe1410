/*
 * Checks the win screen as a whole: the ways to leave it, the picture's place and zoom, stars,
 * confetti, titles, colours, toasts and tooltips. The first fixture reaches the screen by playing
 * the tutorial level. The second opens it directly over a finished picture and swaps in services
 * that count or write down their calls, so that a test can show that something happened once or
 * not at all. Their state is read between measured stretches of game time, which makes the order
 * and length of the waits part of each test.
 */
#include "app/ads/IAdsVellicorManager.h"
#include "app/analytics/EventsSenders.h"
#include "app/navigation/ScreenManager.h"
#include "engine/Rectangle.h"
#include "engine/Scenes.h"
#include "engine/drawing/SpriteRenderer.h"
#include "game/board/GameField.h"
#include "game/board/LevelInfo.h"
#include "screens/win/IDailyChallengeClientAnalytics.h"
#include "screens/win/WinScreenController.h"
#include "screens/win/WinScreenTooltipController.h"
#include "screens/win/flows/FlowProviders.h"
#include "tests/screens/win/WinScreenFixture.h"
#include "tests/support/Fields.h"
#include "tests/support/Puzzler.h"
#include "tests/support/ReplaceService.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::screens {
namespace {

using app::ScreenManager;
using levels::LevelType;
using testing::ElementsAre;

struct WinScreenTest : ::testing::Test {
    tests::GamePlayer player;

    // Plays the level for real and goes on to the win screen. The last second lets the screen
    // finish appearing before a test touches it.
    void WinTutorial() {
        player.WaitForScreen("game_screen");
        tests::Puzzler(player).PlayLevel();
        player.TapOnceStill("Continue");
        player.WaitForScreen("win_screen");
        player.Seconds(1);
    }
};

TEST_F(WinScreenTest, ThePictureShrinksOnTheWayOut) {
    WinTutorial();
    Node* board = App().GetScenes().FindAll<game::GameField>().at(0)->GetNode();
    // The place is looked up once, so both taps hit the same spot even though the first one sets
    // the screen in motion.
    const Vec2 next = player.Place(player.Find("Next"));
    player.Tap(next);
    player.Tap(next);  // counts once
    player.Seconds(0.5);
    // Half a second into leaving, the board is already below nine tenths of its scale while the
    // win screen is still the actual one.
    EXPECT_LT(board->Scale().x, 0.9f);
    EXPECT_EQ(ScreenManager::ActualScreenId(), "win_screen");
    player.Back();  // it is leaving already
    EXPECT_EQ(ScreenManager::ActualScreenId(), "win_screen");
    player.WaitForScreen("gallery_screen");
    player.WaitFor("Play");
}

TEST_F(WinScreenTest, TheBackKeyLeavesAtOnce) {
    WinTutorial();
    player.Back();
    player.WaitForScreen("gallery_screen", 30);
    player.WaitFor("Play");
}

// The picture is a sprite of the level and its frame is part of the interface, so the two are
// compared in world units. An upright, a wide and a very tall window are tried in turn, with time
// after each for the picture to settle.
TEST_F(WinScreenTest, ThePictureFollowsTheWindow) {
    WinTutorial();
    Node* place = player.Find("Picture/Place");
    Node* picture = App().GetScenes().FindAll<game::LevelInfo>().at(0)->GetNode()->Find("Background")->Child(0);
    for (Vec2 size : {Vec2{600, 1100}, Vec2{1400, 900}, Vec2{900, 1900}}) {
        player.Resize(static_cast<int>(size.x), static_cast<int>(size.y));
        player.Seconds(1.5);
        const Area shown = picture->Get<SpriteRenderer>()->WorldBounds();
        const Area wanted = place->GetRectangle()->WorldBounds();
        EXPECT_NEAR(shown.width, wanted.width, 0.01f) << size.x;
        EXPECT_NEAR(shown.Center().y, wanted.Center().y, 0.01f) << size.x;
    }
}

struct WinRateUs : app::IRateUsWrapper {
    int Shown = 0;
    void ShowRateDialog() override { ++Shown; }
};

// Keeps the win screen's actions as text, the number after the name: "next" with 5 becomes "next
// 5". Actions of other screens are dropped.
struct WinScreenReports : app::IScreenEventsSender {
    std::vector<std::string> Actions;
    void SendAction(const std::string& screenId, const std::string& action, int completed) override {
        if (screenId == "win_screen") Actions.push_back(action + ' ' + std::to_string(completed));
    }
};

struct DailyReports : IDailyChallengeClientAnalytics {
    int Sent = 0;
    void SendWinScreen() override { ++Sent; }
};

// Writes the calls down in order, so one comparison shows both a missing call and a repeated one.
struct NotingModifier : IWinScreenModifier {
    std::string Heard;
    void OnInitialize(WinScreenView&) override { Heard += "initialize "; }
    void OnUnInitialize() override { Heard += "uninitialize "; }
    void OnShow() override { Heard += "show "; }
    void OnHide() override { Heard += "hide "; }
    void OnSubscribe() override { Heard += "subscribe "; }
    void OnUnsubscribe() override { Heard += "unsubscribe "; }
};

// As the economy does: it has no flow, and asks the registry again for the layout that it changes.
struct HeaderProvider : IWinScreenFlowProvider {
    struct Changed : IWinScreenLayoutProvider {
        WinScreenLayout Layout;
        WinScreenLayout GetLayout() const override { return Layout; }
    };
    // Set while the registry is being asked from within GetLayout. IsSuitable then answers no, so
    // the registry passes this provider over and finds the layout beneath; without it GetLayout
    // would end up calling itself.
    bool IsAsking = false;

    bool IsSuitable(levels::LevelModelData&) override { return !IsAsking; }
    std::shared_ptr<IWinScreenShowFlow> GetFlow(const WinScreenShowFlowSettings&) override { return nullptr; }
    std::shared_ptr<IWinScreenLayoutProvider> GetLayout(levels::LevelModelData& level,
                                                        const WinScreenLayoutContainer& layouts,
                                                        const WinScreenTitleProviderAggregate& titles) override {
        auto changed = std::make_shared<Changed>();
        IsAsking = true;
        changed->Layout =
            ProjectContext::GetInstance<WinScreenFlowProvider>()->GetLayout(level, layouts, titles)->GetLayout();
        IsAsking = false;
        // Together these put 28 + 32 = 60 units above the title.
        changed->Layout.CurrencyHeader.PreferredHeight = 28;
        changed->Layout.BottomCurrencyHeaderEmptySpace.PreferredHeight = 32;
        return changed;
    }
};

struct WinFlowTest : WinScreenFixture {
    std::shared_ptr<WinRateUs> RateUs = std::make_shared<WinRateUs>();
    std::shared_ptr<WinScreenReports> Reports = std::make_shared<WinScreenReports>();
    std::shared_ptr<DailyReports> Daily = std::make_shared<DailyReports>();

    // Called by Start after the samples are in and before the finished picture is opened.
    void ReplaceMoreServices() override {
        tests::ReplaceService<app::IRateUsWrapper>(RateUs);
        tests::ReplaceService<app::IScreenEventsSender>(Reports);
        tests::ReplaceService<IDailyChallengeClientAnalytics>(Daily);
    }
    static WinScreenController& Window() {
        return *ProjectContext::GetInstance<ui::WindowsManager>()->GetController<WinScreenController>();
    }
    static Node& Picture() {
        return *App().GetScenes().FindAll<game::GameField>().at(0)->LevelTransform()->Find("Background")->Child(0);
    }
    // A finished picture zooms in a little, behind its frame.
    static void ExpectPictureIn(const Rectangle* place) {
        const Area shown = Picture().Get<SpriteRenderer>()->WorldBounds();
        // Accepts ratios from 0.995 to 1.065, which covers the picture both at the size of its
        // place and slightly enlarged.
        EXPECT_NEAR(shown.width / place->WorldBounds().width, 1.03f, 0.035f);
    }
    // Offsets grow upwards, so the top edge of a part below its anchor is negative; the sign is
    // turned to give a distance downwards.
    float TopOf(const char* path) { return -Part(path).GetRectangle()->OffsetMax().y; }
    float Alpha(const char* path) { return Part(path).Get<CanvasGroup>()->Alpha(); }
    const ColorGradient& Sky() { return Part("Sky/Linear").Get<AdvancedUIGradient>()->Gradient(); }
    // Finds the particles by their node's name and gives an empty reference if there are none. A
    // reference that is kept also shows later whether that confetti has gone.
    static Ref<Node> Confetti() {
        for (Particles* particles : App().GetScenes().FindAll<Particles>()) {
            if (particles->GetNode()->Name() == "Bits") return particles->GetNode();
        }
        return nullptr;
    }
};

// With a wallet to collect, a tap on the button, a tap on the picture and the back key must all be
// ignored: no action is reported and no rating dialog is asked for. Both work again once the
// wallets card has played.
TEST_F(WinFlowTest, NothingReactsUntilTheEarningsAreCollected) {
    Start();
    Samples->Events->Wallets = {tests::SampleWallet(1, 25)};
    Open();
    Player->Seconds(0.3);
    Player->Tap("Next");
    Player->Tap("Picture/Place");
    Player->Back();
    Player->WaitForScreen("g_wallets_collect");
    EXPECT_EQ(RateUs->Shown, 0);
    EXPECT_THAT(Reports->Actions, ElementsAre());

    Player->WaitUntil("the wallets card", [this] { return View->WalletsWidgetPlayed(); });
    Player->Seconds(0.5);
    EXPECT_EQ(RateUs->Shown, 1);
    Player->Tap("Next");
    Player->WaitForScreen("gallery_screen");
    EXPECT_THAT(Reports->Actions, ElementsAre("next 5"));
}

TEST_F(WinFlowTest, ATapOnNextCountsWhileTheScreenStillFadesIn) {
    Start();
    Open();
    Player->Seconds(0.05);
    // Makes sure that the taps below arrive before the window is subscribed; otherwise the test
    // would not cover the early tap at all.
    ASSERT_FALSE(Window().IsSubscribed());
    Player->Tap("Next");
    Player->Tap("Next");  // counts once
    Player->WaitForScreen("gallery_screen");
    EXPECT_THAT(Reports->Actions, ElementsAre("next 5"));
}

TEST_F(WinFlowTest, StarsComeBeforeThePicture) {
    Start();
    Samples->Tournament->Stars = 2;
    Open();
    Player->Seconds(0.4);
    EXPECT_FALSE(Picture().Active());
    EXPECT_FALSE(Confetti());
    EXPECT_FALSE(Part("Safe/Column/Stars/Middle").Active());
    Player->Seconds(0.2);
    EXPECT_TRUE(Picture().Active());
    EXPECT_EQ(Alpha("Safe/Column/Stars/Right/Part"), 1);
    // With stars on the screen the confetti bursts from their height.
    EXPECT_NEAR(Confetti()->WorldPosition().y, Part("Safe/Column/Stars").WorldPosition().y, 0.01);
    EXPECT_EQ(RateUs->Shown, 0);
    Player->Seconds(0.7);
    EXPECT_EQ(RateUs->Shown, 1);
}

TEST_F(WinFlowTest, ThePictureIsEnlargedAndPutBackEvenWhileItStillDocks) {
    Start();
    Open();
    // Short enough that the picture is still on its way to its place when the tap enlarges it.
    Player->Seconds(0.4);
    Player->Tap("Picture/Place");
    Player->Seconds(1);
    ExpectPictureIn(View->Picture().LevelBigPreviewPlace());
    Player->Tap("Next");  // lies under the backdrop, which takes the touch
    Player->Seconds(1);
    ExpectPictureIn(View->Picture().LevelPreviewPlace());
    // Just the enlarging is reported. The tap over the button closed the zoom and must not count
    // as "next".
    EXPECT_THAT(Reports->Actions, ElementsAre("animation_increase -1"));
    EXPECT_FALSE(Part("ZoomBackground").Active());
    EXPECT_EQ(Alpha("Safe/Column/Picture/Place/Shadow"), 1);
    EXPECT_EQ(RateUs->Shown, 1);
    Player->Tap("Next");
    Player->WaitForScreen("gallery_screen");
}

// A window that is hidden and shown again must keep its cards and its scroll position, and must
// not repeat confetti, rating dialog or daily report.
TEST_F(WinFlowTest, ASecondShowingReplaysNothing) {
    Start();
    auto modifier = std::make_shared<NotingModifier>();
    // Added after Start, when the game's provider exists, and before Open, so that it also hears
    // the initialization.
    ProjectContext::GetInstance<WinScreenModifierProvider>()->AddModifier(modifier);
    Samples->Tournament->Stars = 3;
    for (int i = 0; i < 3; ++i) Offer();
    Open(LevelType::DC);
    Player->Seconds(2);
    EXPECT_TRUE(Player->TryFind("Continue"));
    // A position halfway down would be lost if the second showing laid the column out from the
    // top.
    Scroll().SetVerticalPosition(0.5f);

    // These four calls take the window through a full round of being covered and uncovered.
    Window().Unsubscribe();
    Window().Hide(false, false, {});
    Window().Show(false, {});
    Window().Subscribe();
    EXPECT_TRUE(Picture().Active());
    Player->Seconds(1);
    EXPECT_FALSE(Confetti());
    EXPECT_EQ(Part("Safe/Column/Widgets/Cards").ChildCount(), 3);
    EXPECT_NEAR(Scroll().Position().y, 0.5f, 0.01);
    EXPECT_EQ(RateUs->Shown, 1);
    EXPECT_EQ(Daily->Sent, 1);
    // "initialize " appears once: the second showing repeats show and subscribe, and the modifier
    // is released only by Unload.
    EXPECT_EQ(modifier->Heard, "initialize show subscribe unsubscribe hide show subscribe ");
    Window().Unload();
    EXPECT_THAT(modifier->Heard, testing::EndsWith("uninitialize "));
}

TEST_F(WinFlowTest, ATurnLaysTheScreenOutAgainAndReplaysTheConfetti) {
    Start("tablet");
    auto& card = Offer();
    Open(LevelType::TodaysGoals);
    Player->Seconds(1.5);
    EXPECT_TRUE(Player->TryFind("Secret picture completed!"));
    // The turn plays the confetti anew, so this reference must be empty afterwards while a new
    // node is found.
    const Ref<Node> first = Confetti();
    const float upright = View->Picture().LevelPreviewPlace()->Size().y;
    Player->Turn();
    Player->Seconds(1);
    EXPECT_TRUE(Confetti() && !first);
    EXPECT_LT(View->Picture().LevelPreviewPlace()->Size().y, upright);
    ExpectPictureIn(View->Picture().LevelPreviewPlace());
    EXPECT_THAT(card.Heard, testing::HasSubstr("turn"));
    const float height = Player->Place(&Part("Safe/Column/Picture")).y / Player->ScreenSize().y;
    // The second key of the sky follows the picture: its position is the height of the picture's
    // node as a share of the screen.
    EXPECT_NEAR(Sky().Keys()[1].Position, height, 0.01);
}

// Both a tournament with three stars and a world map request are present. The request wins: its
// subtitle and the radial sky appear, and the stars do not.
TEST_F(WinFlowTest, TheWorldMapBeatsATournamentAndACurrencyHeaderTakesTheFirstSpace) {
    Start();
    Samples->Tournament->Stars = 3;
    Samples->Events->Request = {app::IEventsAdapterApi::WorldMapEventType};
    ProjectContext::GetInstance<WinScreenFlowProvider>()->AddProvider(std::make_shared<HeaderProvider>(),
                                                                      WinScreenFlowPriority::IapEconomy);
    Open(LevelType::EventCore);
    Player->Seconds(1);
    EXPECT_TRUE(Player->TryFind("Lisboa") && Player->TryFind("Sky/Radial"));
    EXPECT_FALSE(Player->TryFind("Column/Stars"));
    EXPECT_FLOAT_EQ(TopOf("Safe/Column/Title"), 60);
    EXPECT_GT(TopOf("Safe/Column/Subtitle"), 90);
    // The widgets begin exactly where the part below the picture ends.
    EXPECT_FLOAT_EQ(TopOf("Safe/Column/Widgets"), -Part("Safe/Column/BelowPicture").GetRectangle()->OffsetMin().y);
}

TEST_F(WinFlowTest, AnEventsLevelIsPaintedInItsColours) {
    Start();
    const Color top{1, 0, 0, 1}, center{0, 1, 0, 1}, bottom{0, 0, 1, 1}, shadow{0.5f, 0.5f, 0.5f, 1};
    // The colours go in as top, centre and bottom, with the shadow last. Each is different, so a
    // mix-up would show; the three whites are not checked.
    Open(LevelType::EventCore, true,
         std::make_shared<events::EventWinScreenData>(top, center, bottom, White, White, White, shadow));
    // The gradient runs upwards from the bottom colour at 0 to the top colour at 1, with the
    // centre at 0.6.
    EXPECT_EQ(Sky(), ColorGradient({{0, bottom}, {0.6f, center}, {1, top}}));
    EXPECT_EQ(Part("Safe/Column/Picture/Place/Shadow/Soft").Get<Image>()->GetColor(), shadow);
    EXPECT_EQ(Player->Find("Background/Sand")->Get<Image>()->GetColor(), center);
    const ColorGradient& band = Part("Foreground/Band").Get<AdvancedUIGradient>()->Gradient();
    EXPECT_EQ(band.At(0), bottom);
    // The band starts in the bottom colour and ends fully transparent, which lets the content fade
    // into it.
    EXPECT_EQ(band.At(1).a, 0);
}

// An unknown type costs just the title: the problem is logged, and the sky still gets a gradient
// of three keys or more.
TEST_F(WinFlowTest, ATypeThatNobodyKnowsIsReportedAndLooksAsUsual) {
    Start();
    ExpectLogged("no title provider found for level type Debug");
    Open(LevelType::Debug);
    Player->Seconds(1);
    EXPECT_FALSE(Player->TryFind("Column/Title"));
    EXPECT_GE(Sky().Keys().size(), 3u);
    auto titles = ProjectContext::GetInstance<WinScreenTitleProviderAggregate>();
    // This type has its provider already, and a second one for the same type is refused with an
    // exception.
    EXPECT_ANY_THROW(titles->AddProvider(LevelType::DC, std::make_shared<WinScreenTitleProviderTdg>()));
}

TEST_F(WinFlowTest, TheGameScreensButtonStandsWhereTheNextOneWill) {
    Start("tablet");
    // Measured before the win screen opens, while the game screen's own button is still in place.
    const Vec2 place = Player->Place(Player->Find("Final/Place"));
    Open();
    Player->Seconds(1);
    EXPECT_NEAR(Player->Place(Player->Find("Next")).y, place.y, 1);
}

TEST_F(WinFlowTest, AToastStaysFiveSeconds) {
    Start();
    Open();
    Window().ShowToast("First", "");
    Player->Seconds(4);
    // The second toast is asked for while the first is still up, and does not replace it.
    Window().ShowToast("Second", "");
    EXPECT_TRUE(Player->TryFind("First"));
    // This makes 5.6 s. The first toast is over, and the second was not queued behind it, or it
    // would be visible now.
    Player->Seconds(1.6);
    EXPECT_FALSE(Player->TryFind("First") || Player->TryFind("Second"));
}

TEST_F(WinFlowTest, TheTooltipComesEverMoreRarelyAndLaterAfterAZoom) {
    Start();
    // Opening the screen counts as a showing, which is why the loop begins with the second.
    Open();  // the first showing
    auto storage = ProjectContext::GetInstance<savedata::SaveDataStorage>();
    std::vector<int> shownAt;
    for (int show = 2; show <= 70; ++show) {
        // A new controller for each pass, as for each new screen: what it knows of earlier
        // showings has to come from the storage.
        WinScreenTooltipController controller(View->GetTooltip(), *storage);
        controller.RegisterWinScreenShow();
        controller.TryToShowTooltip();
        if (show == 5 || show == 20) controller.RegisterShowPreview();
        // A count larger than the list means that this pass showed the tooltip.
        if (WinScreenTooltipDataController(*storage).TooltipShowCount() > std::ssize(shownAt)) shownAt.push_back(show);
    }
    // The gaps are 13, 20 and 30 showings. The zooms after showings 5 and 20 fall into the first
    // two.
    EXPECT_THAT(shownAt, ElementsAre(2, 15, 35, 65));
}

TEST_F(WinFlowTest, AMissingLayoutIsReported) {
    Start();
    ExpectLogged("has no layout for params (True,False)");
    // A container without layouts cannot even offer a close match, so the request is logged with
    // its two flags.
    WinScreenLayoutContainer().GetClosestLayout(true, false);
    auto shipped = App().GetAssets().Get<WinScreenLayoutContainer>("win/Layouts");
    // The two bits of the counter run through all four combinations: 1 stands for (true, false), 2
    // for (false, true). Each needs an exact layout, and room for stars exists just where the
    // first flag is set.
    for (int flags = 0; flags < 4; ++flags) {
        EXPECT_EQ(shipped->TryFindExact(flags & 1, flags & 2)->GetLayout().Stars.PreferredHeight > 0, (flags & 1) != 0);
    }
}

TEST_F(WinFlowTest, ConfettiOfATemplateWaitsForItsCallAndFollowsATurn) {
    Start("tablet");
    Open();
    std::shared_ptr<Node> made = Node::Make();
    // The emitter's width is divided by this scale: 768 / 2 = 384 upright and 1024 / 2 = 512 after
    // the turn, so that the confetti spans the whole view either way.
    made->SetScale(2);
    auto* particles = made->Add<Particles>();
    auto* confetti = made->Add<WinScreenConfetti>();
    // The fields that a template would bring along are filled in by hand, before the node joins
    // the view.
    tests::SetField(confetti, "particles", particles);
    tests::SetField(confetti, "reference", View->GetRectangle());
    Node* node = View->GetNode()->Adopt(made);
    EXPECT_FALSE(node->Active());
    confetti->Play();
    EXPECT_NEAR(particles->ShapeScale.x, 768 / 2, 1);
    Player->Turn();
    Player->Seconds(1);
    EXPECT_NEAR(particles->ShapeScale.x, 1024 / 2, 1);
}

}  // namespace
}  // namespace vellicor::screens
