/*
 * Tests the window of rows and pages, as a phone and as a tablet show it. A test fills the host's
 * element list, opens the window through the manager and then taps, turns the screen or goes back.
 * The host and the pages write what they are told into one shared diary, so a single string proves
 * both which calls came and in which order. Reading the diary first lets the animations end and
 * then empties it, so each expectation covers only what happened since the last reading.
 */
#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "engine/ui/ScrollView.h"
#include "presentation/themes/ThemeManager.h"
#include "presentation/themes/ThemeSettings.h"
#include "tests/support/Player.h"
#include "tests/support/Presentation.h"
#include "ui/windows/core/UiSceneSettings.h"
#include "ui/windows/core/WindowsManager.h"
#include "ui/windows/popups/JexoPopupController.h"
#include "ui/windows/popups/LoadingScreen.h"
#include "ui/windows/templates/MeWindowController.h"

namespace vellicor::ui {
namespace {

// Writes what happens to it into the host's diary.
struct DiaryPage : AbstractWindowContent {
    static void Describe(auto& fields) { fields.template Class<DiaryPage, AbstractWindowContent>(); }

    std::function<void(const char*)> Note;
    // The cast needs exactly this function type and throws for a bare lambda, which is why
    // AddWithPage wraps its own in std::function.
    void OnInit(const std::any& data) override { Note = std::any_cast<decltype(Note)>(data); }
    void OnSubscribe() override { Note("on"); }
    void OnUnsubscribe() override { Note("off"); }
    void ShowLogic() override { Note("shown"); }
    void HideLogic() override { Note("hidden"); }
    void OnUnload() override { Note("unloaded"); }
    void OnOrientationChanged() override {}
};

// Delays a page's hiding by 0.4 seconds, which leaves time for another press while the page is
// still leaving. It must call both actions, because the next page waits for them.
struct SlowPageHide : Component, IHideAnimation {
    static void Describe(auto& fields) { fields.template Class<SlowPageHide, Component>(); }

    void PlayHide(Action hideLogic, Action onComplete) override {
        Tween::Call(0.4f, hideLogic)->OnComplete(onComplete);
    }
};

struct MeHost : Object, IMeWindowAppStateSender {
    MeWindowElementsSettings Elements;
    std::string Diary;

    MeWindowElementsSettings GetElementsSettings(MeWindowController&) override { return Elements; }
    void OnTabBarClick(TabBarButtonType type) override { Diary += EnumName(type) + " "; }
    void OnClickSound() override { Diary += "click "; }
    void OnBack() override { Diary += "back "; }
};

struct MeScreen {
    using Element = std::shared_ptr<MeWindowElementSettingsBase>;

    // The order of these members matters. The player starts the application that the manager is
    // then added to, and the host is destroyed after the player, so pages that are torn down late
    // still have a diary to write in.
    std::shared_ptr<MeHost> host = std::make_shared<MeHost>();
    tests::Player player;
    WindowsManager* manager = tests::AddWindows("me/MenuWindows");
    MeWindowController* window = nullptr;

    explicit MeScreen(const char* device)
        : player({.Device = device, .Scale = 0.4f, .Begin = [] { tests::BeginPresentation(); }}) {
        // The popup and the loading screen come from these two sets; without them the test that
        // covers the window could not open either.
        for (const char* windows : {"ui/Popup", "waiting/SharedWindows"}) {
            manager->AddUiSceneSettings(App().GetAssets().Get<UiSceneSettingsBase>(windows));
        }
        player.Frames(2);
    }
    // Elements without a group get 0. The list belongs to the host, so what is added or changed
    // after opening counts only at the next opening or update.
    Element Add(const char* kind, std::string titleKey = {}, int group = 0) {
        Element element = std::make_shared<MeWindowElementSettingsBase>();
        element->ControlTemplate = App().GetAssets().Get<Template>(std::string("ui/me/") + kind);
        element->LocalizationKeyTitle = std::move(titleKey);
        element->Height = 1;
        element->GroupId = group;
        host->Elements.ElementsList.push_back(element);
        return element;
    }
    Element AddWithPage(std::string titleKey, std::string name) {
        Element element = Add("row", std::move(titleKey));
        element->LocalizationKeyContentTitle = "common_loading";
        element->ContentSettings =
            std::function([this, name](const char* what) { host->Diary += name + ":" + what + " "; });
        // The template is made when the window asks for it. The page's node carries the given
        // name, so that a test can find it as "Inner/A".
        element->GetContentTemplateFunc = [name](MeWindowElementModel&) {
            std::shared_ptr<Node> page = Node::Make(name);
            page->Add<Rectangle>();
            page->Add<DiaryPage>();
            return std::make_shared<Template>(page);
        };
        return element;
    }
    void Open(bool reopensContent = false) {
        // An earlier window is closed first and given time to leave, so a second call tests
        // reopening. What the old page writes on its way out stays in the diary.
        if (window) manager->CloseTopmost(false);
        player.Seconds(0.3);
        MeWindowSettings settings{host,
                                  App().GetAssets().Get<Template>("ui/tabs/bar"),
                                  App().GetAssets().Get<Template>("ui/toast"),
                                  {TabBarButtonType::Main, TabBarButtonType::Me},
                                  reopensContent};
        window = dynamic_cast<MeWindowController*>(manager->Open<MeWindowController>(settings, false));
        player.Seconds(0.3);
    }
    // What the host has heard once the animations are over.
    std::string Heard() {
        player.Seconds(0.5);
        // Hands the text over and leaves an empty diary behind.
        return std::exchange(host->Diary, {});
    }
    // The comma makes the tap happen first and the reading after it. Tests that must act during an
    // animation call the player's own Tap, which doesn't wait.
    std::string Tap(const char* label) { return player.Tap(label), Heard(); }
    std::string Back() { return player.Back(), Heard(); }
    void Turn() {
        Vec2 size = player.ScreenSize();
        player.Resize(static_cast<int>(size.y), static_cast<int>(size.x));
        player.Seconds(0.2);
    }
    Rectangle& Part(const char* path) const { return *player.Find(path)->GetRectangle(); }
    // Searches from the content node, so that the page can be reached even while it is out of
    // sight.
    Rectangle& Page() const { return *Part("Me/Content").GetNode()->Find("Page")->GetRectangle(); }
    bool IsPageInSight() const { return Page().AnchoredPosition().x == 0 && player.TryFind("Content/Page"); }

    // The shown rows from the top: a line as "-", a button by the shape of its background.
    std::string Rows() const {
        std::string rows;
        float y = 0;
        for (auto* row : player.Find("Viewport/List")->GetAllInChildren<MeWindowControl>()) {
            // Heights grow downwards from 0, so each row must begin exactly where the one before
            // it ended, with no gap left by hidden rows.
            EXPECT_FLOAT_EQ(row->Rect()->AnchoredPosition().y, -y);
            y += row->Rect()->Size().y;
            Node* back = row->GetNode()->Find("Back");
            const Sprite* sprite = back ? back->Get<Image>()->GetSprite().get() : nullptr;
            // The top and bottom of a card share one sprite, and the bottom is the same picture
            // turned over by a negative scale. A card of three rows with lines between them reads
            // "(-=-)".
            bool isEnd = sprite && sprite->Name() == "ui/panel-top";
            rows += !back                                 ? "-"
                    : sprite->Name() == "ui/panel-middle" ? "="
                    : !isEnd                              ? "o"
                    : back->Scale().y > 0                 ? "("
                                                          : ")";
        }
        return rows;
    }
};

TEST(MeWindowTest, OnAPhoneAPageSlidesOverTheRowsAndTheBackKeyClosesItFirst) {
    MeScreen me("phone");
    MeScreen::Element play = me.AddWithPage("main_screen_play", "A");
    play->PressActionDefault = [&](MeWindowElementModel&) { me.host->Diary += "pressed "; };
    play->PressActionContentBack = [&](MeWindowElementModel&) { me.host->Diary += "left "; };
    me.host->Elements.DefaultElement = play;
    me.Add("big-row", "common_ok");
    me.Open();
    EXPECT_EQ(me.window->ScreenId(), "me");
    // Only the click is heard, so on a phone the default element did not open its page by itself,
    // and a row without a page opens nothing.
    EXPECT_EQ(me.Tap("OK"), "click ");
    EXPECT_FALSE(me.IsPageInSight());

    // The element's own action runs before the click sound, and the page is shown before it takes
    // input. Leaving goes the other way: input off first, then hidden.
    EXPECT_EQ(me.Tap("Play"), "pressed click A:shown A:on ");
    EXPECT_TRUE(me.IsPageInSight());
    EXPECT_EQ(me.Back(), "click left A:off A:hidden ");
    // Only with the page closed does the back key reach the host.
    EXPECT_EQ(me.Back(), "click back ");
    me.Tap("Play");
    EXPECT_EQ(me.Tap("Head/Back"), "click left A:off A:hidden ");
    EXPECT_EQ(me.Tap("Pictures"), "click Main ");
}

TEST(MeWindowTest, AnotherThemeRepaintsTheSelectedRowAsSelected) {
    MeScreen me("tablet");
    me.host->Elements.DefaultElement = me.AddWithPage("main_screen_play", "A");
    me.AddWithPage("common_ok", "B");
    me.Open();
    const Color plain{1, 0, 0, 1}, selected{0, 0, 1, 1};
    auto theme = std::make_shared<presentation::ThemeSettings>();
    theme->CommonColors = {{"me_window_button_background", plain}, {"me_window_tablet_selected_color", selected}};
    auto& themes = presentation::ThemeManager::Instance()->Catalog()->Themes;
    themes.push_back(theme);
    // Nothing runs between the change of theme and the reading of the colours, so the rows must be
    // repainted at once, each with the colour for its state.
    presentation::ThemeManager::SetThemeStatic(static_cast<int>(themes.size()) - 1);

    std::vector<Color> colors;
    for (auto* row : me.player.Find("Viewport/List")->GetAllInChildren<MeWindowControlButton>()) {
        colors.push_back(row->GetNode()->Find("Back")->Get<Image>()->GetColor());
    }
    EXPECT_EQ(colors, (std::vector{selected, plain}));
}

TEST(MeWindowTest, AnOpenPageStaysInSightWhenThePhoneTurns) {
    MeScreen me("phone");
    me.AddWithPage("main_screen_play", "A");
    me.Open();
    me.Tap("Play");
    me.Turn();
    EXPECT_TRUE(me.IsPageInSight());
    me.Back();
    // A closed page waits one width to the side. That must be the width after the turn, since the
    // old one would leave it partly in view or too far away.
    EXPECT_FLOAT_EQ(me.Page().AnchoredPosition().x, me.Part("Content/Rows").Size().x);
    EXPECT_EQ(me.Tap("Play"), "click A:shown A:on ");
}

TEST(MeWindowTest, APageTakesInputOnlyWhileItsWindowDoes) {
    MeScreen me("phone");
    me.AddWithPage("main_screen_play", "A");
    me.Open();
    // Tapped without waiting, so that the popup opens while the page is still sliding in.
    me.player.Tap("Play");
    me.manager->Open<JexoPopupController>(
        std::make_shared<JexoPopupData>("common_ok", std::nullopt, "popup", JexoPopupButtonData{"common_ok", {}}),
        true);
    // The page has been shown, but with a popup above it gets no input. It is switched on only
    // when the popup has gone.
    EXPECT_EQ(me.Heard(), "click A:shown ");
    me.manager->Back();
    EXPECT_EQ(me.Heard(), "A:on ");

    // After a full window the page is not opened again, so it must not cover the rows either.
    me.manager->Open<LoadingScreen>(Action(), false);
    EXPECT_EQ(me.Heard(), "A:off A:hidden ");
    me.manager->Back();
    EXPECT_EQ(me.Heard(), "");
    EXPECT_FALSE(me.IsPageInSight());
}

TEST(MeWindowTest, ATabletShowsTheDefaultPageBesideTheRows) {
    MeScreen me("tablet");
    // On a tablet the default element opens with the window, with no tap needed.
    me.host->Elements.DefaultElement = me.AddWithPage("main_screen_play", "A");
    bool isAvailable = true;
    MeScreen::Element other = me.AddWithPage("win_screen_next", "B");
    other->GetControlAvailabilityFunc = [&](MeWindowElementModel&) { return isAvailable; };
    other->CustomContentPadding = {true, 1, 2, 3};
    me.Add("row", "common_ok");
    me.Open();
    EXPECT_EQ(me.Heard(), "A:shown A:on ");
    auto share = [&] { return me.Part("Content/Rows").Size().x / me.Part("Me/Content").Size().x; };
    EXPECT_NEAR(share(), 0.413f, 0.001f);
    // The left and bottom margins of the page. Turning the tablet changes the left one from 16 to
    // 56 along with the share of the rows, and keeps the bottom at 50.
    EXPECT_EQ(me.Part("Page/Inner").OffsetMin(), (Vec2{16, 50}));
    me.Turn();
    EXPECT_NEAR(share(), 0.313f, 0.001f);
    EXPECT_EQ(me.Part("Page/Inner").OffsetMin(), (Vec2{56, 50}));

    // A row without a page leaves the open page where it is.
    EXPECT_EQ(me.Tap("OK"), "click ");
    // The old page is hidden completely before the new one is shown, so two pages are never active
    // together.
    EXPECT_EQ(me.Tap("Next"), "click A:off A:hidden B:shown B:on ");
    // The last of the custom numbers is the left margin, and it replaces the 56 of the window.
    EXPECT_EQ(me.Part("Page/Inner").OffsetMin().x, 3);
    EXPECT_TRUE(me.player.Find("Next")->GetInParents<MeWindowControlButton>()->Selected());
    EXPECT_FALSE(me.player.Find("Play")->GetInParents<MeWindowControlButton>()->Selected());

    // With true the window opens the page it had last, with false the default one. The pages are
    // hidden and shown again but not unloaded.
    me.Open(true);
    EXPECT_EQ(me.Heard(), "B:off B:hidden B:shown B:on ");
    me.Open(false);
    EXPECT_EQ(me.Heard(), "B:off B:hidden A:shown A:on ");
    me.Tap("Next");
    // The last page's row is no longer available, so reopening falls back to the default page.
    isAvailable = false;
    me.Open(true);
    EXPECT_EQ(me.Heard(), "B:off B:hidden A:shown A:on ");
}

TEST(MeWindowTest, OnATabletTheLastPressWinsWhileAPageIsLeaving) {
    MeScreen me("tablet");
    me.host->Elements.DefaultElement = me.AddWithPage("main_screen_play", "A");
    me.AddWithPage("win_screen_next", "B");
    me.AddWithPage("common_ok", "C");
    me.Open();
    me.Heard();
    me.player.Find("Inner/A")->Add<SlowPageHide>();
    me.player.Tap("Next");
    // The press on Next is remembered only until the next one: when A has finally gone, C is
    // shown, and B must leave no trace in the diary.
    EXPECT_EQ(me.Tap("OK"), "click A:off click A:hidden C:shown C:on ");
}

TEST(MeWindowTest, TheShownRowsOfAGroupFormOneCard) {
    MeScreen me("phone");
    std::string available = "111";
    // Lines stand before, between and after the rows, and one more follows at the end. A line may
    // show only between two shown rows of its group, and only once, however many lie there.
    me.Add("divider", {}, 1);
    for (size_t i = 0; i < 3; ++i) {
        me.Add("row", "common_ok", 1)->GetControlAvailabilityFunc = [&, i](auto&) { return available[i] == '1'; };
        me.Add("divider", {}, 1);
    }
    me.Add("divider", {}, 1);
    me.Add("row", "common_ok");
    me.Open();
    for (auto [shown, rows] : {std::pair{"111", "(-=-)o"},
                               {"101", "(-)o"},
                               {"010", "oo"},
                               {"011", "(-)o"},
                               {"000", "o"},
                               {"111", "(-=-)o"}}) {
        available = shown;
        // The update asks each element again whether it is available, and the rows must be right
        // without a frame in between.
        me.host->RequestUpdate();
        EXPECT_EQ(me.Rows(), rows) << shown;
    }
}

TEST(MeWindowTest, KeepsItsRowsBetweenOpeningsAndScrollsOnlyALongList) {
    MeScreen me("phone");
    me.AddWithPage("main_screen_play", "A");
    me.Add("row", "common_ok");
    me.Open(true);
    // Kept to show that the second opening reuses the very same node and doesn't build an equal
    // one.
    Ref<Node> kept = me.player.Find("OK");
    auto* scroll = me.Part("Content/Rows").Get<ScrollView>();
    EXPECT_FALSE(scroll->Vertical());
    me.Tap("Play");

    me.host->Elements.ElementsList.erase(me.host->Elements.ElementsList.begin());
    for (int i = 0; i < 14; ++i) me.Add("row", "um_sync_ios_unauth_text");
    me.Open(true);
    // The page's element has left the list, so the page is unloaded with its row. There is then
    // nothing to reopen, although the window was asked to.
    EXPECT_TRUE(me.Heard().ends_with("A:unloaded "));
    EXPECT_EQ(kept, me.player.Find("OK"));
    EXPECT_FALSE(me.player.TryFind("Play") || me.IsPageInSight());
    EXPECT_TRUE(scroll->Vertical());
    // A long title makes its row higher.
    auto* title = scroll->Content()->GetNode()->Child(5)->GetInChildren<Text>();
    EXPECT_GT(title->LineCount(), 2);
    // The row grows with its title, plus 22 of padding, although the element asked for a height of
    // only 1.
    EXPECT_FLOAT_EQ(title->GetInParents<MeWindowControl>()->Rect()->Size().y, title->PreferredHeight() + 22);
}

}  // namespace
}  // namespace vellicor::ui
