/*
 * A separate camera looks at a red sprite far from the main scene, and its picture is shown in an
 * interface image. The test reads the middle pixel of the screen: red means that the image is
 * showing, blue is the main camera's background. Rendering for a set time has to switch the image
 * on and later off again.
 */
#include <gtest/gtest.h>

#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/drawing/SpriteRenderer.h"
#include "tests/support/Fields.h"
#include "tests/support/Player.h"
#include "tests/support/Screen.h"
#include "ui/windows/layout/RawImageUtils.h"

namespace vellicor::ui {

// Something that stands elsewhere in the world is seen in the interface, for as long as it is wanted.
TEST(RawImageTest, ShowsWhatItsOwnCameraSees) {
    tests::Player player;
    Node* screen = tests::AddScreen();
    Camera::Main()->SetBackground({0, 0, 1, 1});
    Node* shown = screen->AddChild("Shown");
    shown->Add<Rectangle>()->SetSizeDelta({100, 100});
    auto* image = shown->Add<RawImage>();
    // Starts hidden, so the red pixel below proves that RenderForSeconds switches it on.
    shown->SetActive(false);

    Node* studio = App().GetScenes().Root()->AddChild("Studio");
    studio->SetActive(false);
    studio->SetPosition({1000, 0, 0});
    auto* eye = studio->AddChild("Eye")->Add<Camera>();
    auto* thing = studio->AddChild("Thing")->Add<SpriteRenderer>();
    thing->SetSprite(App().GetAssets().Get<Sprite>("ui/panel"));
    thing->GetNode()->SetScale(100);
    thing->SetColor({1, 0, 0, 1});

    auto* utils = screen->Add<RawImageUtils>();
    tests::SetField(utils, "rawImage", image);
    tests::SetField(utils, "targetCamera", eye);
    tests::SetField(utils, "targetCameraRoot", studio);
    auto middle = [&] {
        player.Frame();
        tests::Picture picture = player.Look();
        return picture.At(picture.Width / 2, picture.Height / 2);
    };
    using Pixel = tests::Picture::Pixel;
    EXPECT_EQ(middle(), (Pixel{0, 0, 255, 255}));
    utils->RenderForSeconds(0.5f, false);
    EXPECT_EQ(middle(), (Pixel{255, 0, 0, 255}));
    player.Seconds(0.3);
    // Starts the time anew: called at about 0.3, it lasts until about 0.8. The image is therefore
    // still there at 0.7, past the first call's end at 0.5, and gone at 0.9.
    utils->RenderForSeconds(0.5f, false);
    player.Seconds(0.4);
    EXPECT_TRUE(shown->Active());
    player.Seconds(0.2);
    EXPECT_FALSE(shown->Active());
    EXPECT_EQ(middle(), (Pixel{0, 0, 255, 255}));

    // Too small to show anything.
    shown->GetRectangle()->SetSizeDelta({3, 100});
    // A width of 3 is enough to keep the image off, although its height is still 100.
    utils->StartRender();
    EXPECT_FALSE(shown->Active());
}

}  // namespace vellicor::ui
