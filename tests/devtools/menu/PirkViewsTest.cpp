/*
 * Plays through the menu's views with taps, drags and typed text, and compares the names, texts,
 * colours and sizes of the nodes with what is expected. The fixture starts with three pages, A, B
 * and C, in an otherwise bare menu. Tests change state through the nodes on the screen or through
 * the live view data, where a change may need a few frames or a reopened view to show. Stored
 * reads the saved copy instead, which tells a setting that was merely tried from one that was
 * kept.
 */
#include "core/utils/ApplicationUtils.h"
#include "devtools/menu/views/PirkCommonDataText.h"
#include "devtools/menu/views/PirkViewMain.h"
#include "devtools/menu/views/PirkViewOptions.h"
#include "engine/assets/Assets.h"
#include "tests/devtools/menu/DebugMenuFixture.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::devtools {
namespace {

struct PirkViewsTest : DebugMenuFixture {
    std::shared_ptr<CountingPage> a, b, c;

    // Pages are added after the switch, so that SwitchOnBare does not remove them along with the
    // built-in ones.
    PirkViewsTest() {
        SwitchOnBare();
        a = AddPage("A");
        b = AddPage("B");
        c = AddPage("C");
    }
    void OpenTabStyle() {
        Data().IsTabUI = true;
        PirkController::OpenFullView();
        player.Frames(2);
    }
    void OpenSettings() {
        PirkController::Open<PirkViewOptions>();
        player.Frames(2);
    }
    void ScrollToTheEnd() {
        player.Find("Menu/Scroll")->Get<ScrollView>()->SetVerticalPosition(0);
        player.Frames(2);
    }
    void Choose(const std::string& page) {
        Tap("Tabs/Select");
        Tap("Choices/Viewport/Rows/" + page);
    }
    std::vector<std::string> ChildNames(std::string_view path) {
        std::vector<std::string> names;
        for (const auto& child : player.Find(path)->Children()) {
            if (child->Active() && !child->IsDestroyed()) names.push_back(child->Name());
        }
        return names;
    }
    Color ColorOf(std::string_view path) { return player.Find(path)->Get<Graphic>()->GetColor(); }
    std::string TextOf(std::string_view path) { return player.Find(path)->Get<Text>()->GetText(); }
};

using PageNames = std::vector<std::string>;

TEST_F(PirkViewsTest, TellsTapsFromDoubleTapsAndLongPresses) {
    DoubleTap("PirkViewTiny");
    EXPECT_EQ(CurrentView(), "PirkViewSmall");
    DoubleTap("PirkViewSmall");
    EXPECT_EQ(CurrentView(), "PirkViewTiny");

    // Held for 0.8 seconds, the press counts as long, and the release must not open the menu as a
    // tap would.
    player.Press(player.Place(player.Find("PirkViewTiny")));
    player.Seconds(0.8);
    player.Release();
    player.Seconds(0.5);
    EXPECT_EQ(CurrentView(), "PirkViewTiny");
    Tap("PirkViewTiny");
    EXPECT_EQ(CurrentView(), "PirkViewMain");
}

TEST_F(PirkViewsTest, ADraggedViewStaysOnTheScreenAndKeepsItsPlace) {
    // The finger stops one pixel from the right edge, where a view centred on it would stick out.
    // The view must be pushed back until its edge meets the screen's.
    player.Drag("PirkViewTiny", {player.ScreenSize().x - 1, player.ScreenSize().y / 2});
    player.Seconds(0.5);
    const Area dropped = player.Bounds(player.Find("PirkViewTiny"));
    EXPECT_NEAR(dropped.MaxX(), player.ScreenSize().x, 0.1);
    EXPECT_NEAR(dropped.Center().y, player.ScreenSize().y / 2, 1);

    player.Restart();
    SwitchOnBare();
    EXPECT_NEAR(player.Bounds(player.Find("PirkViewTiny")).y, dropped.y, 0.1);
    PirkController::OpenCompactView();
    EXPECT_NEAR(player.Bounds(player.Find("PirkViewSmall")).MaxX(), player.ScreenSize().x, 0.1);
}

TEST_F(PirkViewsTest, TheLampCountsAlertsUntilTheirPageIsOpened) {
    const Color green = ColorOf("Lamp");
    a->Alert(3);
    b->Alert(4);
    EXPECT_EQ(TextOf("Lamp/Alerts"), "7");
    // The lamp is partly transparent just after an alert. Four seconds later it is opaque again,
    // but keeps another colour than the idle green.
    EXPECT_LT(ColorOf("Lamp").a, 1);
    player.Seconds(4);
    EXPECT_EQ(ColorOf("Lamp").a, 1);
    EXPECT_NE(ColorOf("Lamp"), green);
    // 3 + 4 + 3 = 10 no longer fits one digit and becomes an exclamation mark.
    b->Alert(3);
    EXPECT_EQ(TextOf("Lamp/Alerts"), "!");

    OpenTabStyle();
    // A is the page on show, so its alert is read at once and gets no badge. B keeps its 4 + 3 =
    // 7.
    a->Alert(1);
    EXPECT_EQ(a->Unread, 0);
    EXPECT_EQ(player.TryFind("Strip/A/Badge"), nullptr);
    EXPECT_EQ(TextOf("Strip/B/Badge/Count"), "7");
    // Removing B takes its seven unread alerts with it, and nothing is left to light the lamp.
    PirkController::Remove(b.get());
    PirkController::OpenMinimalView();
    EXPECT_EQ(ColorOf("Lamp"), green);
}

TEST_F(PirkViewsTest, TheCompactViewFollowsItsValues) {
    const auto offer = []<class T>(const char* key, T value) {
        // The pointer is not kept here, so the producer lives on only if the dispatcher holds it.
        std::make_shared<PirkExternalDataUpdatable<T>>(key, [value] { return value; })->AttachToDispatcher();
    };
    PirkController::OpenCompactView();
    EXPECT_EQ(TextOf("Session/Value"), "-");
    EXPECT_EQ(TextOf("Days/Value"), "-1");
    const Color idle = ColorOf("Interstitial");

    offer(PirkMessages::InstallDate, DateTime(2026, 3, 12, 23));
    offer(PirkMessages::RewardedAdState, PirkAdState::Cached);
    ApplicationUtils::SetInternetReachability(NetworkReachability::NotReachable);
    player.Seconds(2.1);
    EXPECT_EQ(TextOf("Installed/Value"), "2026.03.12 23:00:00");
    EXPECT_EQ(TextOf("Days/Value"), "2");
    EXPECT_EQ(TextOf("Fps/Value"), "60");
    // Colours are compared with one another and not with fixed numbers: a cached ad looks like the
    // idle lamp, and an ad without a producer looks like the missing network.
    EXPECT_EQ(ColorOf("Rewarded"), ColorOf("Lamp"));
    EXPECT_EQ(ColorOf("Interstitial"), ColorOf("Network"));
    EXPECT_NE(ColorOf("Interstitial"), idle);
}

TEST_F(PirkViewsTest, AFeedJoinsTheLinesOfItsPagesAndTheAlerts) {
    struct Weather : CountingPage, IPirkItemCommonDataProvider {
        using CountingPage::CountingPage;
        struct Lines : IPirkCommonDataChangeable, IPirkCommonDataUpdatable {
            std::vector<std::string> Now{"sunny", "warm"};
            std::function<void(IPirkCommonData*)> Changed;
            std::vector<std::string> GetDataString() const override { return Now; }
            void SetCallback(std::function<void(IPirkCommonData*)> changed) override { Changed = std::move(changed); }
            void RemoveCallback() override { Changed = nullptr; }
            // Leaves "cold" behind and tells whether the old lines numbered other than one. Two
            // lines thus count as changed when polled, and a single one does not.
            bool UpdateData() override { return std::exchange(Now, {"cold"}).size() != 1; }
        };
        std::shared_ptr<Lines> Data = std::make_shared<Lines>();
        std::shared_ptr<IPirkCommonData> GetCommonData(PirkViewType view) override {
            return view == PirkViewType::SmallView ? Data : nullptr;
        }
    };
    const auto weather = PirkController::Add(std::make_shared<Weather>("Weather"));
    Text* label = Host().GetNode()->AddChild()->Add<Text>();
    const auto feed =
        std::make_shared<PirkCommonDataText>(label, PirkViewType::SmallView, PirkView::BadgeHandler(), nullptr);
    feed->OnShow(PirkController::GetItems());
    EXPECT_EQ(label->GetText(), "sunny\nwarm");
    weather->Data->Now = {"wet"};
    weather->Data->Changed(weather->Data.get());
    EXPECT_EQ(label->GetText(), "wet");
    a->Alert(3);
    EXPECT_EQ(label->GetText(), "wet\n<color=#ff0000>3</color>");
    weather->Data->Now = {"snow", "ice"};
    feed->Poll();
    EXPECT_EQ(label->GetText(), "cold\n<color=#ff0000>3</color>");
    // The feed must take its callback out of the page, or a later change would still reach a
    // hidden label.
    feed->OnHide();
    EXPECT_FALSE(weather->Data->Changed);
}

TEST_F(PirkViewsTest, TheClassicViewListsFavouritesFirstAndRemembersItsPage) {
    PirkController::OpenFullView();
    EXPECT_NE(player.TryFind("APage"), nullptr);
    Tap("Tabs/Select");
    Tap("Rows/B/Favorite");
    Tap("Rows/C/Favorite");
    // C was marked last and comes first. Unmarked again, it goes back behind A, while B stays at
    // the top.
    EXPECT_EQ(ChildNames("Choices/Viewport/Rows"), (PageNames{"C", "B", "A"}));
    Tap("Rows/C/Favorite");
    EXPECT_EQ(ChildNames("Choices/Viewport/Rows"), (PageNames{"B", "A", "C"}));
    Tap("Choices/Viewport/Rows/C");
    EXPECT_EQ(player.TryFind("APage"), nullptr);
    Choose("C");
    EXPECT_EQ(c->Views, 1);

    PirkController::SetActive(false);
    PirkController::SetActive(true);
    PirkController::OpenFullView();
    EXPECT_NE(player.TryFind("CPage"), nullptr);
}

TEST_F(PirkViewsTest, TheLogPageHasAFixedTabWithItsBadge) {
    struct PirkLog : CountingPage {
        using CountingPage::CountingPage;
    };
    const auto log = PirkController::Add(std::make_shared<PirkLog>("Logs"));
    log->Alert(2);
    PirkController::OpenFullView();
    EXPECT_EQ(ChildNames("Tabs"), (PageNames{"LogsTab", "Selectable", "Select"}));
    EXPECT_EQ(TextOf("LogsTab/Badge/Count"), "2");
    Tap("LogsTab");
    EXPECT_EQ(log->Unread, 0);

    // Another page joins the menu, yet the log stays open. It is missing from the choices because
    // it has a tab of its own.
    AddPage("D");
    EXPECT_NE(player.TryFind("LogsPage"), nullptr);
    Tap("Tabs/Select");
    EXPECT_EQ(ChildNames("Choices/Viewport/Rows"), (PageNames{"A", "B", "C", "D"}));
}

TEST_F(PirkViewsTest, PreservesPageViewsOnlyOnRequest) {
    PirkController::OpenFullView();
    // The run without preserving comes first, so text kept by the other run cannot be mistaken for
    // its result.
    for (const bool preserves : {false, true}) {
        Data().IsPreserveTabViews = preserves;
        player.Frames(2);
        Enter("APage/Scroll/Viewport/Rows/Note", "typed");
        Choose("B");
        Choose("A");
        EXPECT_EQ(player.TryFind("typed") != nullptr, preserves);
    }
    // A is on show, so the cache should hold nothing but B's view; removing the page must destroy
    // that too.
    PirkController::Remove(b.get());
    EXPECT_EQ(Host().GetNode()->Find("_ViewCache")->ChildCount(), 0);
}

TEST_F(PirkViewsTest, TheTabStyleFallsBackToTheFirstVisibleTab) {
    Data().Hidden = {"CountingPage~A"};
    OpenTabStyle();
    EXPECT_EQ(ChildNames("Strip"), (PageNames{"B", "C"}));
    Tap("Strip/C");
    // The strip gains a tab without rebuilding the open page, so C's view is still made just once.
    AddPage("D");
    EXPECT_NE(player.TryFind("CPage"), nullptr);
    EXPECT_EQ(c->Views, 1);
    PirkController::Remove(c.get());
    EXPECT_NE(player.TryFind("BPage"), nullptr);

    Data().Hidden = {"CountingPage~A", "CountingPage~B"};
    // The last page is D, the only one still visible, so no tab remains to fall back to.
    PirkController::Remove(PirkController::GetItems().back().get());
    EXPECT_TRUE(ChildNames("Page").empty());
}

TEST_F(PirkViewsTest, TheHeaderScrollsToTheRememberedTab) {
    for (int page = 0; page < 9; ++page) AddPage("Long name " + std::to_string(page));
    // Nine long names follow the three short ones, so a tab this near the end has to be scrolled
    // into view.
    Data().CurrentItemFullName = "CountingPage~Long name 7";
    OpenTabStyle();
    const Area tab = player.Bounds(player.Find("Strip/Long name 7"));
    EXPECT_GE(tab.x, 0);
    EXPECT_LE(tab.MaxX(), player.ScreenSize().x);
}

TEST_F(PirkViewsTest, APageFloatsInAResizableWindowUntilItIsRemoved) {
    OpenTabStyle();
    DoubleTap("Strip/B");
    ASSERT_EQ(CurrentView(), "PirkViewSimple");
    EXPECT_NE(player.TryFind("PirkViewSimple/Page/BPage"), nullptr);

    const Rectangle& window = *player.Find("PirkViewSimple")->GetRectangle();
    const Vec2 size = window.Size(), corner = player.Place(player.Find("Corner"));
    // Screen y grows upwards, so moving the corner by -100 in both directions makes the window
    // narrower and taller.
    player.Drag(corner, corner + Vec2{-100, -100} * PixelsPerUnit());
    EXPECT_NEAR(window.Size().x, size.x - 100, 15);
    EXPECT_NEAR(window.Size().y, size.y + 100, 15);
    player.Drag("Corner", {0, player.ScreenSize().y}, 60);
    EXPECT_GE(window.Size().x, 128);

    PirkController::Remove(b.get());
    EXPECT_EQ(CurrentView(), "PirkViewMainTabStyle");
}

TEST_F(PirkViewsTest, BackUndoesTheSettingsAndApplyKeepsThem) {
    // Back comes first, so that the run with Apply starts from settings that should be unchanged.
    for (const bool applies : {false, true}) {
        SCOPED_TRACE(applies);
        OpenSettings();
        Tap("Tab Style");
        Tap("Rows/Button/Slider");
        ScrollToTheEnd();
        Tap("Pages/B/Hide");
        player.Drag("Pages/A/Handle", player.Place(player.Find("Pages/C/Handle")), 3);
        EXPECT_EQ(ChildNames("Pages"), (PageNames{"B", "C", "A"}));
        Tap(applies ? "Apply" : "PirkViewOptions/Back");

        const ViewData stored = Stored();
        EXPECT_EQ(CurrentView(), applies ? "PirkViewMainTabStyle" : "PirkViewMain");
        EXPECT_NEAR(stored.ButtonAlpha, applies ? 0.5 : 1, 0.01);
        EXPECT_EQ(stored.Hidden.size(), applies ? 1u : 0u);
        EXPECT_EQ(stored.Order.back(), applies ? "CountingPage~A" : "CountingPage~C");
    }
    // The applied order is B, C, A; B is hidden, which leaves C and A.
    EXPECT_EQ(ChildNames("Strip"), (PageNames{"C", "A"}));
}

TEST_F(PirkViewsTest, TheHandleUnderTheFingerHasAnotherColour) {
    OpenSettings();
    ScrollToTheEnd();
    player.Press(player.Place(player.Find("Pages/A/Handle")));
    EXPECT_NE(ColorOf("Dragged/Handle/Grip"), ColorOf("Pages/B/Handle/Grip"));
    player.Release();
}

TEST_F(PirkViewsTest, TheSettingsCorrectWhatIsTyped) {
    OpenSettings();
    // Numbers are held between 1 and 300, so 0 gives 1 and 500 gives 300. Text that is no number,
    // or none at all, brings back the value from the round before.
    for (const auto& [typed, height] : {std::pair{"0", 1}, {"500", 300}, {"x", 300}, {"80", 80}, {"", 80}}) {
        Enter("Banner Height", typed);
        EXPECT_EQ(Stored().BannerHeight, height) << typed;
        EXPECT_EQ(TextOf("Banner Height/Words"), std::to_string(height));
    }
    Enter("Email", "nobody");
    // An address without a domain is refused and the former one returns; the space before the next
    // one is trimmed.
    EXPECT_EQ(TextOf("Email/Words"), "qa@example.com");
    Enter("Email", " me@example.org");
    Tap("Apply");
    EXPECT_EQ(PirkController::TestEmail(), "me@example.org");
}

TEST_F(PirkViewsTest, FullViewsLeaveRoomForTheBanner) {
    const auto gap = [] { return Host().CurrentView()->GetRectangle()->OffsetMin().y; };
    PirkController::OpenFullView();
    EXPECT_EQ(gap(), 0);
    PirkController::SetBannerShown(true);
    player.Seconds(1.1);
    EXPECT_FLOAT_EQ(gap(), 59);

    OpenSettings();
    ScrollToTheEnd();
    Tap("Follow the Banner");
    EXPECT_EQ(gap(), 0);
    Tap("Always Leave Space");
    EXPECT_FLOAT_EQ(gap(), 59);
}

TEST_F(PirkViewsTest, APageThatFailsLeavesNoHalfOfItself) {
    struct HalfPage : CountingPage {
        using CountingPage::CountingPage;
        Node* CreateView(Node* parent) override {
            CountingPage::CreateView(parent);
            // By now the field exists under the parent, so the menu has to clear it away when the
            // exception arrives.
            throw std::runtime_error("the other half is missing");
        }
    };
    PirkController::Add(std::make_shared<HalfPage>("Half"));
    ExpectLogged("the other half is missing");
    OpenTabStyle();
    Tap("Strip/Half");
    EXPECT_TRUE(ChildNames("PirkViewMainTabStyle/Page").empty());
    DoubleTap("Strip/Half");
    EXPECT_TRUE(ChildNames("PirkViewSimple/Page").empty());
}

TEST_F(PirkViewsTest, AToolThatFailsToOpenLeavesTheMenuAsItWas) {
    const auto catalogue = App().GetAssets().Get<PirkUiTemplates>(PirkUiTemplates::Shipped);
    const auto templates = std::exchange(catalogue->Templates, {});
    EXPECT_ANY_THROW(OpenSettings());
    EXPECT_EQ(CurrentView(), "PirkViewTiny");
    // The parent must hold just the old view: nothing half built may remain, and the old view may
    // not be lost before the new one succeeds.
    EXPECT_EQ(ChildNames("PirkView/Views"), PageNames{"PirkViewTiny"});
    catalogue->Templates = templates;
    OpenSettings();
    EXPECT_EQ(CurrentView(), "PirkViewOptions");
}

TEST_F(PirkViewsTest, TheBackKeyClosesOneLayerAtATime) {
    OpenSettings();
    player.Back();
    EXPECT_EQ(CurrentView(), "PirkViewMain");
    PirkController::ShowFullscreenLog("a message");
    EXPECT_NE(player.TryFind("a message"), nullptr);
    player.Back();
    EXPECT_EQ(player.TryFind("a message"), nullptr);
    EXPECT_EQ(CurrentView(), "PirkViewMain");
    player.Back();
    EXPECT_EQ(CurrentView(), "PirkViewTiny");
}

}  // namespace
}  // namespace vellicor::devtools
