/*
 * Checks how the screen's shape and scale decide sizes: the form factor, heights that follow the
 * canvas scale, a width limit and a fixed aspect ratio. Components that work through the layout
 * need a few frames before their result can be read, while the ratio fixer answers directly.
 */
#include <gtest/gtest.h>

#include "engine/Scenes.h"
#include "engine/drawing/Canvas.h"
#include "screens/common/MovingObject.h"
#include "screens/common/ResolutionDepended.h"
#include "tests/support/Fields.h"
#include "tests/support/Player.h"
#include "tests/support/Presentation.h"
#include "tests/support/Screen.h"
#include "ui/controls/SerializedValue.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::screens {
namespace {

using ui::CurrentFormFactor, ui::FormFactor;

TEST(FormFactorTest, ComesFromTheScreenAndItsWindows) {
    struct Case {
        const char* device;
        float referenceHeight;
        FormFactor form;
    };
    // The reference width is 375 throughout, so the height alone separates the phones. 667 is the
    // last height that counts as a plain phone, and 668 is already tall.
    const Case cases[] = {{"phone", 812, FormFactor::TallPhone},
                          {"phone", 667, FormFactor::Phone},
                          {"phone", 668, FormFactor::TallPhone},
                          {"tablet", 1024, FormFactor::TabletPortrait},
                          {"tablet-landscape", 768, FormFactor::TabletLandscape}};
    for (const Case& c : cases) {
        // The device is fixed when a player is made, so each case needs a new one. The reference
        // resolution is set before the windows are bound, and the form factor is read after that.
        tests::Player player({.Device = c.device, .Begin = [] { tests::BeginPresentation(); }});
        ui::WindowsManager* manager = tests::AddWindows("ui/Popup");
        manager->Get<CanvasScaler>()->SetReferenceResolution({375, c.referenceHeight});
        tests::BindWindows(manager);
        EXPECT_EQ(CurrentFormFactor(), c.form) << c.device << " " << c.referenceHeight;
    }
}

TEST(LayoutPiecesTest, HeightsStartFromWhatWasAuthoredWhateverTheScreenDoes) {
    tests::Player player({.Device = "tablet"});
    Node* screen = tests::AddScreen();
    player.Frame();
    Node* bar = screen->AddChild("Bar");
    bar->Add<Rectangle>()->Stretch();
    auto* element = bar->Add<LayoutElement>();
    element->SetPreferredHeight(60);
    bar->Add<ResolutionDependedLayoutElement>();
    player.Frames(2);
    float before = element->PreferredHeight();
    // Reads the scale factor anew on each call, so it stays right after a resize.
    auto inPixels = [&] { return element->PreferredHeight() * screen->Get<Canvas>()->ScaleFactor(); };
    EXPECT_NEAR(inPixels(), 60, 0.01);
    Vec2 size = player.ScreenSize();
    player.Resize(static_cast<int>(size.x) / 2, static_cast<int>(size.y) / 2);
    player.Frames(3);
    // Half the screen halves the scale factor, so the units must double to keep the authored 60
    // pixels. At a scale of 2, for example, 60 becomes 30 units, and at a scale of 1 it is 60
    // again. Working from the previous 30 instead of the authored value would leave it at 30.
    EXPECT_NEAR(element->PreferredHeight(), before * 2, 0.01);
}

TEST(LayoutPiecesTest, ContentDecidesTheWidthUpToALimit) {
    tests::Player player;
    Node* node = App().GetScenes().Root()->AddChild("Row");
    node->Add<Rectangle>()->SetSizeDelta({10, 20});
    auto* element = node->Add<LayoutElement>();
    node->Add<ContentWidthFitter>();
    // A preferred width of 120 is taken as it is, while 900 is cut to the limit of 400. The height
    // of 20 is not the fitter's to change.
    for (auto [preferred, width] : {std::pair(120.f, 120.f), {900.f, 400.f}}) {
        element->SetPreferredWidth(preferred);
        player.Frames(2);
        EXPECT_EQ(node->GetRectangle()->SizeDelta(), (Vec2{width, 20}));
    }
}

TEST(LayoutPiecesTest, AShapeIsKeptFromEitherSide) {
    tests::Player player;
    Node* node = App().GetScenes().Root()->AddChild();
    auto* rectangle = node->Add<Rectangle>();
    auto* fixer = node->Add<RectTransformRatioFixer>();
    tests::SetField(fixer, "rect", rectangle);
    rectangle->SetSizeDelta({300, 0});
    fixer->UpdateSize();
    // The default ratio is 3 to 2: a width of 300 gives a height of 200, and a height of 100 set
    // below gives a width of 150.
    EXPECT_EQ(rectangle->SizeDelta(), (Vec2{300, 200}));
    fixer->SetHeight(100);
    EXPECT_EQ(rectangle->SizeDelta(), (Vec2{150, 100}));
}

}  // namespace
}  // namespace vellicor::screens
