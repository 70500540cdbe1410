/*
 * Runs the gallery window through its life in a running game: hiding and showing, tabs, popups,
 * added widgets and the banner row. Tests register replacement services or features, open the
 * gallery with Reopen, then act by taps or direct calls. Results are read from the event text in
 * reports, from the calls noted in diary, or from the objects on stage. The banner tests put their
 * own provider beside the stub and identify banners by start date.
 */
#include "app/ads/ICrossPromo.h"
#include "app/navigation/IDailyChallengeCalendar.h"
#include "app/navigation/TabBarButtonsAggregator.h"
#include "engine/platform/Window.h"
#include "screens/main/banners/PostcardStubController.h"
#include "screens/main/banners/VellicorBannersScrollController.h"
#include "screens/main/tabs/LibraryAnalytics.h"
#include "tests/screens/main/GalleryTest.h"

namespace vellicor::screens {

namespace {

using MainWindowTest = GalleryTest;

TEST_F(MainWindowTest, TheBackKeyMinimisesTheGame) {
    Reopen();
    player.Back();
    player.Frame();
    EXPECT_TRUE(App().GetWindow().IsMinimised());
    // Minimising must not count as hiding: the window stays subscribed.
    EXPECT_TRUE(Gallery().IsSubscribed());
}

// Begins with five finished pictures and restarts once for each granted count. 8 raises the count
// to 8, 3 leaves it at 8, and 5000 is cut to one less than the number of levels.
TEST(MainWindowProgressTest, TheConfigurationOnlyRaisesTheCompletedCount) {
    tests::GamePlayer player({.Scenario = "five-pictures", .Scale = 0.25f});
    auto completedWith = [&](int granted) {
        // Written before the restart, so that the new start reads it.
        player.GetScenario().Configuration =
            JsonValue::Parse("{\"progress_regular\": " + std::to_string(granted) + "}");
        player.Restart();
        player.WaitForScreen("gallery_screen");
        return ProjectContext::GetInstance<savedata::PlayerData>()->CompletedLevelsCount();
    };
    player.WaitForScreen("gallery_screen");
    EXPECT_EQ(completedWith(8), 8);
    EXPECT_EQ(completedWith(3), 8);
    const int capped = completedWith(5000);
    EXPECT_EQ(capped, ProjectContext::GetInstance<levels::RegularLevelsData>()->TotalLevelsCount() - 1);
}

TEST_F(MainWindowTest, ComesBackWholeAfterAnyKindOfHideAndShow) {
    Reopen();
    // Each pair says whether the hiding and then the showing is animated. The rounds run on the
    // same window, so anything one of them leaves behind shows up in the next.
    for (const auto [hideAnimated, showAnimated] : {std::pair(true, false), {false, true}, {true, true}}) {
        Gallery().Hide(false, hideAnimated, {});
        player.Seconds(0.3);
        EXPECT_TRUE(MainWindowController::IsDisabled());
        EXPECT_EQ(catalog->Blockers, 0);
        Gallery().Show(showAnimated, {});
        player.Seconds(0.3);
        EXPECT_FALSE(MainWindowController::IsDisabled());
        // Exactly one blocker has to come back each time; a show that added one too many, or a
        // hide that kept one, would break the count.
        EXPECT_EQ(catalog->Blockers, 1);
        EXPECT_TRUE(OnStage<ui::banners::ClientBannersController>().IsScreenActive);
        // The fade must end fully transparent even when the showing was not animated.
        EXPECT_EQ(OnStage<LibraryFadeAnimation>().Get<Image>()->Alpha(), 0);
    }
}

TEST_F(MainWindowTest, TabsLeadToTheirScreens) {
    struct Calendar : app::IDailyChallengeCalendar {
        bool Opens = false;
        // Returns whatever the test has set, so one tab can be tried both as refusing and as
        // opening.
        bool Open(app::ShowCalendarPlacement, std::optional<app::StarCorners>, bool) override { return Opens; }
    };
    Calendar* calendar = Bind<app::IDailyChallengeCalendar, Calendar>();
    Reopen();
    const auto& tabs = OnStage<ui::TabBarController>().Buttons();
    player.Tap("Tabs/Main");
    // Tapping the tab that is already selected reports nothing.
    EXPECT_EQ(reports.Take(), "");

    player.Tap("Tabs/Daily");
    // The tap is reported even though nothing opens, but no display event follows it.
    EXPECT_EQ(reports.Take(), "gallery_screen tapbar_dailychallenge -1; ");
    EXPECT_TRUE(tabs[0]->State());  // nothing has opened

    calendar->Opens = true;
    player.Tap("Tabs/Daily");
    EXPECT_EQ(reports.Take(), "gallery_screen tapbar_dailychallenge -1; dc_screen from gallery_screen; ");
    // The successful opening has made dc_screen the current screen, so it now leads the event. A
    // button type without a tab name of its own is reported as undefined with a number.
    LibraryAnalytics::OnTabBarClicked(ui::TabBarButtonType::CustomButton2);
    EXPECT_EQ(reports.Take(), "dc_screen tapbar_undefined_5 -1; ");
    app::ScreenManager::SetCurrentScreen(app::ScreenType::Awards);
    EXPECT_EQ(LibraryAnalytics::GetCurrentMenuScreenId(), "undefined");
}

TEST_F(MainWindowTest, CrossPromotionYieldsToPopups) {
    struct Popups : IModulesPopupPriorityManager {
        // Starts with the default answer, which lets the promotion through when the gallery opens.
        ModulesPopupResult Answer;
        ModulesPopupResult AttemptShowPopups() override { return Answer; }
    };
    struct Promo : app::ICrossPromo {
        int Shown = 0;
        void ShowCrossPromoOnForeground() override { ++Shown; }
    };
    Popups* popups = Bind<IModulesPopupPriorityManager, Popups>();
    Promo* promo = Bind<app::ICrossPromo, Promo>();
    Reopen();
    EXPECT_EQ(promo->Shown, 1);

    using State = platform::JexoSessionState;
    // Session state, popup answer and expected number of promotions. Only a merged session with
    // the default answer shows one. An explicit {false, false} holds it back, so it must not be
    // treated as equal to the default.
    const std::tuple<State, ModulesPopupResult, int> steps[] = {
        {State::may_stop, {}, 0},           {State::started, {true, true}, 0}, {State::merged, {}, 1},
        {State::merged, {false, false}, 0}, {State::started, {}, 0},
    };
    for (const auto& [state, answer, shown] : steps) {
        popups->Answer = answer;
        // Opening the gallery has already counted one, so each step starts again from 0.
        promo->Shown = 0;
        The<platform::IJexoAppController>().SessionStateChanged(state);
        EXPECT_EQ(promo->Shown, shown);
    }
}

// ---- What other features add ----

struct NotingWidget : IMainScreenWidgetController {
    // Held by reference, so the diary must outlive the widget, and the window that keeps it.
    Diary& Heard;
    std::string Name;

    NotingWidget(Diary& heard, std::string name) : Heard(heard), Name(std::move(name)) {}
    void Initialize(Rectangle* container) override { Heard.Note(Name + " in " + container->GetNode()->Name()); }
    void Subscribe() override { Heard.Note(Name + " on"); }
    void Unsubscribe() override { Heard.Note(Name + " off"); }
    void Show(Action) override { Heard.Note(Name + " shown"); }
    void Hide(Action) override { Heard.Note(Name + " hidden"); }
    void OnHideRequested(uint32_t type, uint32_t id, const Action& done) override {
        // The callback runs for this one pair only; any other request is ignored and its callback
        // never called.
        if (type == 3 && id == 4) done();
    }
};

struct NotingFeature : IMainScreenWidgetProvider, IMainScreenModifier {
    Diary& Heard;
    char Next = 'a';

    explicit NotingFeature(Diary& heard) : Heard(heard) {}
    // Each call makes a new widget with the next letter, so a replacement can be told from the one
    // before it: first a, then b.
    MainScreenWidgets GetWidgets() override { return {std::make_shared<NotingWidget>(Heard, std::string(1, Next++))}; }
    void OnInitialize(MainWindowView&, MainWindowAbObjects& objects) override {
        // Notes "init" only if both places are already set when the modifier is initialised.
        Heard.Note(objects.StreakPlace && objects.MainScreenTitle ? "init" : "lacking");
    }
    void OnUnInitialize() override { Heard.Note("end"); }
    void OnShow() override { Heard.Note("shown"); }
    void OnHide() override { Heard.Note("hidden"); }
    void OnSubscribe() override { Heard.Note("on"); }
    void OnUnsubscribe() override { Heard.Note("off"); }
};

TEST_F(MainWindowTest, WidgetsAndModifiersFollowItsLife) {
    auto feature = std::make_shared<NotingFeature>(diary);
    The<MainScreenWidgetProviderAggregate>().AddWidgetProvider(feature);
    The<MainScreenModifierProvider>().AddModifier(feature);
    Reopen();
    // The modifier is initialised before the widget is created. After that the widget goes first
    // in each step, and showing comes before subscribing.
    EXPECT_EQ(diary.Take(), "init; a in Widgets; a shown; shown; a on; on; ");
    feature->WidgetRequestShow();
    // The new widget is shown and subscribed before the old one is unsubscribed and hidden, so the
    // place is never empty in between.
    EXPECT_EQ(diary.Take(), "b in Widgets; b shown; b on; a off; a hidden; ");
    feature->WidgetRequestHide(3, 4, [&] { diary.Note("done"); });
    // The request reaches the current widget, b, which only calls back. It is not unsubscribed or
    // hidden, so it still takes part in the closing below.
    EXPECT_EQ(diary.Take(), "done; ");
    tests::UnloadMenuWindows();
    // With the gallery gone a request must create nothing; otherwise "c in Widgets" would follow
    // in the diary.
    feature->WidgetRequestShow();
    EXPECT_EQ(diary.Take(), "b off; off; b hidden; hidden; end; ");
}

TEST_F(MainWindowTest, AnOfferMayRunOutJustWhenItIsAskedForItsWidget) {
    struct EndedOffer : IMainScreenWidgetProvider {
        MainScreenWidgets GetWidgets() override {
            // Asks to be hidden from inside the call that collects widgets, and then offers none.
            // The gallery has to get through this and still end up subscribed.
            WidgetRequestHide(0, 0, {});
            return {};
        }
    };
    const auto offer = std::make_shared<EndedOffer>();
    The<MainScreenWidgetProviderAggregate>().AddWidgetProvider(offer);
    Reopen();
    EXPECT_TRUE(Gallery().IsSubscribed());
}

struct GivenBanners : Object, ui::banners::IBannersProvider {
    std::vector<ui::banners::BannerCreationData> Visible;

    void Show(core::JexoId id, uint32_t start) {
        // Stored before the request goes out, so a gallery opened later finds the same banner
        // through GetVisibleBanners.
        Visible.push_back({std::make_shared<ui::banners::BannerData>(true, id, start),
                           [] { return App().GetAssets().Get<Template>("main/banners/DailyChallenge"); }});
        OnBannerShowRequest(Visible.back());
    }
    // Only sends the request; Visible keeps its entry.
    void Hide(core::JexoId id) { RequestHide(id); }
    std::vector<ui::banners::BannerCreationData> GetVisibleBanners() override { return Visible; }
};

struct GalleryBannersTest : GalleryTest {
    std::shared_ptr<GivenBanners> banners = std::make_shared<GivenBanners>();

    // The game's own banners make way. The stub is always the last provider.
    GalleryBannersTest() {
        auto& providers = The<ClientBannersProviderAggregate>();
        while (providers.GetProviders().size() > 1) providers.RemoveProvider(providers.GetProviders().front());
        providers.AddProvider(banners);
    }
    // By their start dates, from the left. The stub's is 0.
    std::vector<uint32_t> Row() {
        // Lets the banners finish moving in or out before they are read.
        player.Seconds(3);
        auto holders = OnStage<ui::banners::ClientBannersController>().ActiveBanners();
        // The order comes from the holders' indices. The start dates only serve as names for the
        // banners.
        std::ranges::sort(holders, {}, &ui::banners::IBannerHolder::Index);
        std::vector<uint32_t> row;
        for (const auto& holder : holders) row.push_back(holder->CreationData.BannerData->StartDate);
        return row;
    }
};

TEST_F(GalleryBannersTest, TheStubFillsUpToTwoBanners) {
    using testing::ElementsAre;
    Reopen();
    // The stub has the whole row when alone, shares it with one banner, and gives way once there
    // are two.
    EXPECT_THAT(Row(), ElementsAre(0));
    EXPECT_GT(player.Bounds(player.Find("Stub")).width, player.ScreenSize().x * 0.9f);
    banners->Show(core::JexoId(1000, 1, 1), 200);
    EXPECT_THAT(Row(), ElementsAre(200, 0));
    EXPECT_LT(player.Bounds(player.Find("Stub")).width, player.ScreenSize().x * 0.5f);
    EXPECT_TRUE(player.TryFind("14 March"));
    player.Keep("gallery-banners");
    banners->Show(core::JexoId(1000, 2, 1), 400);
    EXPECT_THAT(Row(), ElementsAre(400, 200));
    Reopen();
    EXPECT_THAT(Row(), ElementsAre(400, 200));
    banners->Hide(core::JexoId(1000, 1, 1));
    // With one banner gone the stub fills the free place again, on the right.
    EXPECT_THAT(Row(), ElementsAre(400, 0));
}

TEST_F(GalleryBannersTest, KeepTheirOrderAndThePlayersPage) {
    banners->Show(core::JexoId(100003), 50);
    banners->Show(core::JexoId(1000, 122, 1), 500);
    banners->Show(core::JexoId(100002), 100);
    banners->Show(core::JexoId(1000, 7, 1), 300);
    Reopen();
    // Neither the order of adding (50, 500, 100, 300) nor the order of the start dates: the row
    // must come out as 100, 300, 500, 50.
    EXPECT_THAT(Row(), testing::ElementsAre(100, 300, 500, 50));
    auto scrolled = [] { return OnStage<VellicorBannersScrollController>().Content()->AnchoredPosition().x; };
    const float start = scrolled();
    const Vec2 middle = player.Place(player.Find("Carousel"));
    // Dragging left by 40% of the screen's width moves the content to a smaller x.
    player.Drag(middle, middle - Vec2{player.ScreenSize().x * 0.4f, 0});
    player.Seconds(1);
    const float dragged = scrolled();
    EXPECT_LT(dragged, start - 100);
    Reopen();
    // The reopened gallery must come back to the page the player left, not to the first one.
    EXPECT_NEAR(scrolled(), dragged, 0.5);
}

}  // namespace

}  // namespace vellicor::screens
