#include <gtest/gtest.h>

#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/BundleFile.h"
#include "engine/assets/Template.h"
#include "game/window/InstallGameWindow.h"
#include "game/window/NavBarProgressExpandLayout.h"
#include "tests/support/Player.h"

namespace vellicor::game {
namespace {

struct NavBarProgressExpandLayoutTest : ::testing::Test {
    tests::Player player;
    Node* bar = nullptr;
    NavBarProgressExpandLayout* layout = nullptr;

    void SetUp() override {
        InstallGameWindowClasses();
        BundleWriter writer;
        writer.Add("Template", "bar", "bar.xml", R"(<Node size="375 56">
            <NavBarProgressExpandLayout navBar="#" backButton="#Back" progressBlock="#Progress"
                progressSlider="#Progress/Slider" presentContainer="#Present" hintButton="#Hint"/>
            <Node name="Back" anchor="left" position="9 0" size="44 44"/>
            <Node name="Progress" anchor="center" size="200 20"><Node name="Slider" size="200 20"/></Node>
            <Node name="Present" anchor="right" size="50 44"><Node name="Button" active="false"/></Node>
            <Node name="Hint" anchor="right" size="44 44"/></Node>)");
        bar = App().GetAssets().OpenBytes(writer.Finish(), "test")->Get<Template>("bar")->Instantiate();
        layout = bar->Get<NavBarProgressExpandLayout>();
        player.Frame();
    }
    // Its middle, from the bar's left edge.
    float Center(const char* name) const {
        return bar->Find(name)->GetRectangle()->WorldBounds().Center().x - bar->GetRectangle()->WorldBounds().x;
    }
    float Width(const char* name) const { return bar->Find(name)->GetRectangle()->Size().x; }
};

TEST_F(NavBarProgressExpandLayoutTest, TheHintButtonGrowsOverTheBarsRoom) {
    EXPECT_FLOAT_EQ(Center("Progress"), 375 / 2.f - 4.5f);
    EXPECT_EQ(Width("Progress/Slider"), 135);
    EXPECT_EQ(Width("Hint"), 44);
    EXPECT_FLOAT_EQ(Center("Hint"), 375 - 9 - 22);

    layout->SetExpandProgress(2);
    EXPECT_EQ(layout->ExpandProgress(), 1);
    EXPECT_EQ(Width("Hint"), 155);
    EXPECT_FLOAT_EQ(Center("Hint"), 375 - 9 - 155 / 2.f);
    EXPECT_EQ(Width("Progress/Slider"), 135);
    EXPECT_FLOAT_EQ(Center("Progress"), 132);  // between the buttons

    bar->Find("Present/Button")->SetActive(true);
    player.Frame();
    EXPECT_FLOAT_EQ(Center("Present"), 184);
    EXPECT_EQ(Width("Progress/Slider"), 102);
    EXPECT_FLOAT_EQ(Center("Progress"), 103);

    layout->SetExpandProgress(0);
    EXPECT_FLOAT_EQ(Center("Present"), 375 - 59 - 25);
    EXPECT_EQ(Width("Progress/Slider"), 135);
}

TEST_F(NavBarProgressExpandLayoutTest, WidthsKeepToTheRoomThereIs) {
    layout->SetExpandProgress(1);
    layout->SetExpandedHintWidth(10);
    EXPECT_EQ(Width("Hint"), 44);
    layout->SetExpandedHintWidth(1000);
    EXPECT_EQ(Width("Hint"), 207);
    layout->SetPreferredBarWidth(120);
    EXPECT_EQ(Width("Progress/Slider"), 102);
    layout->SetExpandProgress(0);
    EXPECT_EQ(Width("Progress/Slider"), 120);
}

}  // namespace
}  // namespace vellicor::game
