/*
 * Puts the shipped soft-hint bar on a strip of 375 by 54 and checks how its hint button widens:
 * the width it gets, the right edge it keeps and the room that its neighbours give up. A test sets
 * the wanted width, then how far the button is expanded, and measures the parts right after.
 */
#include <gtest/gtest.h>

#include "app/features/OptionalObjectsProvider.h"
#include "core/di/ProjectContext.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "game/window/NavBarProgressExpandLayout.h"
#include "tests/support/Player.h"
#include "tests/support/Presentation.h"
#include "tests/support/Screen.h"

namespace vellicor::game {
namespace {

// The shipped bar whose hint button can widen, on the usual phone's width.
struct NavBarProgressExpandLayoutTest : ::testing::Test {
    tests::Player player{{.Begin = [] {
        tests::BeginPresentation();
        auto services = std::make_shared<ContextBase>();  // the button's lamp is an optional object
        services->Bind<app::OptionalObjectsProvider>(
            App().GetAssets().Get<app::OptionalObjectsProvider>(app::OptionalObjectsProvider::Shipped));
        ProjectContext::RegisterContext(services);
    }}};
    Node* bar = nullptr;
    NavBarProgressExpandLayout* layout = nullptr;

    void SetUp() override {
        Node* top = tests::AddScreen()->AddChild("Top");
        top->Add<Rectangle>()->SetSize({375, 54});
        bar = App().GetAssets().Get<Template>("soft-hint/NavBar")->Instantiate(top);
        layout = bar->Get<NavBarProgressExpandLayout>();
        // A frame has to pass before the parts are measured, so that the layout has placed them.
        player.Frame();
    }
    Area Bounds(const char* part) const { return bar->Find(part)->GetRectangle()->WorldBounds(); }
    float Width(const char* part) const { return bar->Find(part)->GetRectangle()->Size().x; }
    // Goes from left to right with the right edge of the last active part in hand: the next one
    // must not start before it, and the last must end within the bar. Hidden parts take no room
    // and are skipped.
    void ExpectThatNothingCoversItsNeighbour() const {
        const Area all = bar->GetRectangle()->WorldBounds();
        // A ten-thousandth of the bar's width is forgiven; for a bar 375 wide that is 0.0375.
        const float rounding = all.width / 10'000;
        float free = all.x;
        for (const char* part : {"Back", "Progress", "Present", "Hint"}) {
            if (!bar->Find(part)->Active()) continue;
            EXPECT_GE(Bounds(part).x, free - rounding) << part;
            free = Bounds(part).MaxX();
        }
        EXPECT_LE(free, all.MaxX());
    }
};

TEST_F(NavBarProgressExpandLayoutTest, TheHintButtonGrowsOverTheRoomThatTheOthersCanSpare) {
    const Area usualHint = Bounds("Hint"), usualProgress = Bounds("Progress");
    const float usualWidth = Width("Hint"), roomWithoutPresent = layout->MaxHintWidth();
    // The pass without a present has to come first, as the second one turns the present on and
    // leaves it on.
    for (bool hasPresent : {false, true}) {
        if (hasPresent) {
            bar->Find("Present")->SetActive(true);
            bar->Find("Present")->AddChild("Button");
            player.Frame();
            EXPECT_LT(layout->MaxHintWidth(), roomWithoutPresent);
        }
        // Pairs of a wanted width and the one to expect: 10 is raised to the usual width, 20 more
        // than usual is given as asked, and 1000 is cut to the maximum. The table is made anew in
        // each pass because the present lowers that maximum.
        const std::pair<float, float> widths[] = {
            {10, usualWidth}, {usualWidth + 20, usualWidth + 20}, {1000, layout->MaxHintWidth()}};
        for (const auto& [wanted, given] : widths) {
            SCOPED_TRACE(testing::Message() << wanted << (hasPresent ? " beside a present" : ""));
            layout->SetExpandedHintWidth(wanted);
            // Half way is checked for overlaps alone. 2 lies beyond the end and must not widen the
            // button past the given width.
            for (float progress : {0.5f, 2.0f}) {
                layout->SetExpandProgress(progress);
                ExpectThatNothingCoversItsNeighbour();
            }
            EXPECT_FLOAT_EQ(Width("Hint"), given);
            EXPECT_FLOAT_EQ(Bounds("Hint").MaxX(), usualHint.MaxX());
            layout->SetExpandProgress(0);
            ExpectThatNothingCoversItsNeighbour();
            EXPECT_FLOAT_EQ(Width("Hint"), usualWidth);
            if (!hasPresent) EXPECT_EQ(Bounds("Progress"), usualProgress);
        }
    }
}

TEST_F(NavBarProgressExpandLayoutTest, TheProgressHasTheWantedWidthUntilItMustGiveWay) {
    layout->SetPreferredBarWidth(120);
    EXPECT_EQ(Width("Progress"), 120);
    // 1000 is more than the whole bar has, so the button takes all it can get and the progress
    // must shrink below its 120.
    layout->SetExpandedHintWidth(1000);
    layout->SetExpandProgress(1);
    EXPECT_LT(Width("Progress"), 120);
    ExpectThatNothingCoversItsNeighbour();
}

}  // namespace
}  // namespace vellicor::game
