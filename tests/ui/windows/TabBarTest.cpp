/*
 * Drives the tab bar as a user does, by tapping labels, and checks its reports, its label sizes
 * and its layout on phone and tablet. ShownTabBar makes the bar from its template, shows it and
 * subscribes two callbacks that write into one string, so the order of sounds and reports can be
 * read from it. Changes of width or buttons are made on a bar that is already shown.
 */
#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "tests/support/Player.h"
#include "tests/support/Presentation.h"
#include "ui/windows/core/WindowsManager.h"
#include "ui/windows/templates/TabBarController.h"

namespace vellicor::ui {
namespace {

struct ShownTabBar {
    using enum TabBarButtonType;
    // Declared first, since the constructor's body needs the running app to make the bar.
    tests::Player player;
    TabBarController* bar;
    std::string heard;

    explicit ShownTabBar(const char* device)
        : player({.Device = device, .Scale = 0.5f, .Begin = [] { tests::BeginPresentation(); }}) {
        Node* screen = tests::AddWindows("ui/Popup")->GetNode();
        player.Frames(2);
        bar = App().GetAssets().Get<Template>("ui/tabs/bar")->Instantiate<TabBarController>(screen);
        bar->SetButtons({Main, DailyChallenge, Me}, Main);
        bar->Show();
        bar->Subscribe([this](TabBarButtonType type) { heard += EnumName(type) + " "; }, [this] { heard += "click "; });
    }
    std::string Tap(const char* label) {
        player.Tap(label);
        // Empties the record as it returns it, so each result holds what was heard since the last
        // tap.
        return std::exchange(heard, {});
    }
    void SetRoom(float width) {
        // The bar keeps 16 of its width for itself, so callers name the room that is left for the
        // tabs.
        bar->GetRectangle()->SetWidth(width + 16);
        player.Frames(1);
    }
    TabBarButton& Tab(int index) const { return *bar->Buttons().at(index); }
};

TEST(TabBarTest, ReportsEveryClickAndSoundsOnlyForAnotherTab) {
    using enum TabBarButtonType;
    ShownTabBar t("phone");
    // Main is already chosen: it is reported, but without a click sound.
    EXPECT_EQ(t.Tap("Pictures"), "Main ");
    EXPECT_EQ(t.Tap("Me"), "click Me ");
    EXPECT_TRUE(t.Tab(2).State() && !t.Tab(0).State());
    EXPECT_NE(t.Tab(2).Text->GetColor(), t.Tab(0).Text->GetColor());

    // The shop arrives while the bar takes input.
    t.bar->SetButtons({CustomButton1, Main, DailyChallenge, Me}, Main);
    EXPECT_EQ(t.Tap("Shop"), "click CustomButton1 ");
    EXPECT_EQ(t.Tap("Daily"), "click DailyChallenge ");

    // One without a template leaves the others at work.
    EXPECT_THROW(t.bar->SetButtons({Statistic, Main, Me}, Main), std::invalid_argument);
    EXPECT_EQ(t.Tap("Me"), "click Me ");

    t.bar->Unsubscribe();
    // After Unsubscribe a tap brings neither a report nor a sound.
    EXPECT_EQ(t.Tap("Me"), "");
}

TEST(TabBarTest, APhoneGivesAllLabelsTheSizeOfTheTightest) {
    ShownTabBar t("phone");
    t.SetRoom(195);
    // Three tabs share 195, so each is 65 wide and the third begins at 2 * 65 = 130.
    EXPECT_FLOAT_EQ(t.Tab(2).GetRectangle()->AnchoredPosition().x, 130);
    float roomy = t.Tab(2).Text->FontSize();
    // The language changes while the bar is shown, so the labels have to be fitted again without
    // new buttons.
    presentation::LocalizationControllerBase::Instance()->SetLanguage("ru");
    EXPECT_LT(t.Tab(2).Text->FontSize(), roomy);
    EXPECT_EQ(t.Tab(2).Text->FontSize(), t.Tab(1).Text->FontSize());
    EXPECT_LE(t.Tab(1).Text->PreferredWidth(), t.Tab(1).Text->GetRectangle()->Size().x + 0.5f);
}

TEST(TabBarTest, ATabletCentresTabsOfALimitedWidth) {
    struct Case {
        float room, firstX, width;
    };
    ShownTabBar t("tablet");
    EXPECT_EQ(t.bar->GetPreferredHeight(), 50);
    // Tabs stop growing at 200: in a room of 800 they take 600 and leave 100 on each side. A room
    // of 480 gives 480 / 3 = 160 and no margin, and 240 gives 80.
    for (const Case& c : {Case{800, 100, 200}, {480, 0, 160}, {240, 0, 80}}) {
        t.SetRoom(c.room);
        EXPECT_NEAR(t.Tab(0).GetRectangle()->AnchoredPosition().x, c.firstX, 0.01f);
        EXPECT_NEAR(t.Tab(0).GetRectangle()->Size().x, c.width, 0.01f);
        // Icon and label stand in the middle, and 8 points from the edges at least.
        float left = t.Tab(0).GetNode()->Find("Icon")->GetRectangle()->OffsetMin().x;
        // The label's distance from the right edge must equal the icon's from the left, whatever
        // the tab's width.
        EXPECT_NEAR(c.width - t.Tab(0).Text->GetRectangle()->OffsetMax().x, left, 0.01f);
        EXPECT_GE(left, 7.99f);
    }
}

}  // namespace
}  // namespace vellicor::ui
