/*
 * Checks the renderer as a whole: how the picture fits the window, what lies over what, how
 * canvases and points follow the camera, and how much work drawing takes. Tests change the scene,
 * run a Frame or take a Shot, and then read pixels or the renderer's own counters. Figures gives
 * the number of draw calls, so it is read right after the picture it belongs to; DrawnFrames grows
 * only when a frame is really drawn. At the usual 300 by 200 screen and camera size 5, a world
 * unit is 20 pixels.
 */
#include "engine/drawing/DrawingList.h"
#include "engine/drawing/Image.h"
#include "engine/drawing/LineRenderer.h"
#include "engine/drawing/Renderer.h"
#include "engine/platform/Window.h"
#include "tests/engine/drawing/DrawingScene.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::engine {
namespace {

struct RendererTest : DrawingScene {
    // The place is measured from the parent's middle, in the canvas's units with y upwards, while
    // pictures are read with rows counted downwards.
    Image* AddImage(Node* parent, Color color, Vec2 place, Vec2 size = {40, 40}) {
        Node* node = parent->AddChild("Image");
        node->Add<Rectangle>()->SetSize(size);
        node->SetPosition(place);
        auto* image = node->Add<Image>();
        image->SetColor(color);
        return image;
    }
    int Calls() const { return app->GetRenderer().Figures().Calls; }
};

constexpr int HalfX = 150, HalfY = 100;

TEST_F(RendererTest, AScreenHeldUprightStandsInTheMiddleOfAWideWindow) {
    Start(100, 200);
    Window& window = app->GetWindow();
    AddSprite(OneColor(Red, 20, 20), {2, 0});  // at the device's right edge
    window.SetOrientation(ScreenOrientation::Portrait);
    window.Resize(400, 200);
    Frame();
    EXPECT_EQ(app->Device().Width, 100);
    // The upright screen of 100 by 200 stands in a window 400 wide, so (400 - 100) / 2 = 150
    // columns stay dark on either side and the scene fills columns 150 to 249.
    const tests::Picture whole = tests::Picture::OfScreen(400, 200);
    EXPECT_TRUE(Shows(whole, 150, 100, White));
    EXPECT_TRUE(Shows(whole, 249, 100, Red));
    EXPECT_LT(whole.At(149, 100).r, 60);
    EXPECT_LT(whole.At(250, 100).r, 60);
    std::shared_ptr<Texture> kept = app->GetRenderer().TakePicture();
    kept->KeepReadable();
    // A picture taken by the renderer holds the device's screen without the dark sides, so its
    // last column is 99.
    EXPECT_EQ(kept->PixelAt(99, 100), Red);

    int changes = 0;
    // Added after the first resize, so it counts just the change that turning brings.
    app->ScreenChanged.AddCall(root, [&] { ++changes; });
    window.SetOrientation(ScreenOrientation::AutoRotation);
    Frame();
    EXPECT_EQ(app->Device().Width, 400);
    EXPECT_EQ(changes, 1);
}

TEST_F(RendererTest, APictureOfTheScreenIsOverwrittenOnlyAfterItsHolderLetsGo) {
    auto take = [&](Color background) {
        camera->SetBackground(background);
        return app->GetRenderer().TakePicture();
    };
    const std::shared_ptr<Texture> held = take(Red);
    // The weak pointer keeps nothing alive: this picture has no holder by the end of the line, so
    // the next one may reuse its texture. The red one is still held and must keep its pixels.
    const std::weak_ptr<Texture> dropped = take(White);
    const std::shared_ptr<Texture> latest = take(Blue);
    EXPECT_EQ(latest, dropped.lock());
    held->KeepReadable();
    latest->KeepReadable();
    EXPECT_EQ(held->PixelAt(1, 1), Red);
    EXPECT_EQ(latest->PixelAt(1, 1), Blue);
}

TEST_F(RendererTest, WhilePausedTexturesWaitUntilSomebodyLooks) {
    app->GetRenderer().SetPaused(true);
    std::shared_ptr<Sprite> sprite = OneColor(Red, 40, 40);
    // Overwrites the left 20 columns with white before the texture has been drawn once; the change
    // must wait along with it.
    sprite->GetTexture()->Update(0, 0, 20, 40, std::vector<uint8_t>(20 * 40 * 4, 255));
    AddSprite(std::move(sprite), {});
    camera->SetBackground(Blue);
    Frame();
    app->GetRenderer().TakePicture();
    // Neither a frame nor a request for a picture may bring up the graphics while paused; the
    // explicit Draw below does.
    EXPECT_FALSE(app->GetWindow().HasGraphics());

    app->GetRenderer().Draw();
    const tests::Picture picture = tests::Picture::OfScreen(Width, Height);
    EXPECT_TRUE(Shows(picture, 140, 100, White));
    EXPECT_TRUE(Shows(picture, 160, 100, Red));
}

TEST_F(RendererTest, OneOrderRulesSpritesAndCanvases) {
    ExpectLogged("there is no sorting layer");
    auto* canvas = root->AddChild("Canvas")->Add<Canvas>();
    AddImage(canvas->GetNode(), Red, {});
    auto* inner = canvas->GetNode()->AddChild("Inner")->Add<Canvas>();
    AddImage(inner->GetNode(), Blue, {});
    SpriteRenderer* sprite = AddSprite(OneColor(Green, 40, 40), {});
    // At equal order the nested canvas lies over its parent, and the sprite over both.
    EXPECT_TRUE(Shows(Shot(), HalfX, HalfY, Green));
    sprite->SetSortingOrder(-3);
    EXPECT_TRUE(Shows(Shot(), HalfX, HalfY, Blue));
    inner->SetSortingOrder(-5);  // without a say yet
    EXPECT_TRUE(Shows(Shot(), HalfX, HalfY, Blue));
    EXPECT_EQ(inner->SortingOrder(), 0);
    // The -5 given earlier was kept and counts from here on, which puts the inner canvas below its
    // parent.
    inner->SetOverrideSorting(true);
    EXPECT_TRUE(Shows(Shot(), HalfX, HalfY, Red));
    canvas->SetSortingOrder(-4);
    EXPECT_TRUE(Shows(Shot(), HalfX, HalfY, Green));

    DefineSortingLayers({"Below", "Default", "Above"});
    inner->SetSortingLayer("Above");
    // The layer goes before the order: in the higher layer even -5 lies on top.
    EXPECT_TRUE(Shows(Shot(), HalfX, HalfY, Blue));
    inner->SetSortingLayer(SortingLayerId("Below"));
    // Layer -1 lies below the default one. Within the same layer the sprite's -3 would beat the
    // canvas's -4 and green would show.
    sprite->SetSortingLayer(-1);
    EXPECT_TRUE(Shows(Shot(), HalfX, HalfY, Red));
    EXPECT_TRUE(errors.empty());
    sprite->SetSortingLayer("Missing");
    Shot();
    EXPECT_FALSE(errors.empty());
}

TEST_F(RendererTest, CanvasesFitTheScreen) {
    auto* canvas = root->AddChild("Canvas")->Add<Canvas>();
    canvas->SetScaleFactor(2);
    // 300 by 200 pixels divided by the factor of 2. In the world the canvas still fills the
    // camera's view, which is twice its size of 5 high.
    EXPECT_EQ(canvas->GetRectangle()->Size(), (Vec2{150, 100}));
    EXPECT_EQ(canvas->PixelSize(), (Vec2{300, 200}));
    Area world = canvas->GetRectangle()->WorldBounds();
    EXPECT_NEAR(world.height, 10, 0.001f);
    EXPECT_NEAR(world.Center().x, 0, 0.001f);
    app->GetWindow().Resize(200, 400);
    Frame();
    EXPECT_EQ(canvas->GetRectangle()->Size(), (Vec2{100, 200}));
    app->GetWindow().Resize(0, 0);  // minimised
    Frame();
    // A window without an area must leave the last size standing.
    EXPECT_EQ(canvas->GetRectangle()->Size(), (Vec2{100, 200}));
    app->GetWindow().Resize(300, 200);
    camera->GetNode()->SetPosition({3, 0, 0});
    camera->SetSize(2.5f);
    Frame();
    world = canvas->GetRectangle()->WorldBounds();
    EXPECT_NEAR(world.height, 5, 0.001f);
    EXPECT_NEAR(world.Center().x, 3, 0.001f);

    // An overlay lies over everything and is measured in pixels.
    AddSprite(OneColor(Green, 400, 400), {3, 0})->SetSortingOrder(100);
    // The factor of 2 applies here too: the middle lands 100 right and 50 up, and 20 units become
    // 40 pixels, so the square begins 80 right of the middle and 75 is still green.
    AddImage(canvas->GetNode(), Red, {50, 25}, {20, 20});
    canvas->SetMode(CanvasMode::Overlay);
    tests::Picture picture = Shot();
    EXPECT_TRUE(Shows(picture, HalfX + 100, HalfY - 50, Red));
    EXPECT_TRUE(Shows(picture, HalfX + 75, HalfY - 50, Green));
    EXPECT_EQ(canvas->GetCamera(), nullptr);
}

TEST_F(RendererTest, PointsConvertThroughCameras) {
    camera->GetNode()->SetPosition({1, 2, -10});
    EXPECT_EQ(camera->ScreenToWorld({150, 100}), Vec3(1, 2, 0));
    // The corner is 150 / 20 = 7.5 right of and 100 / 20 = 5 above the camera at (1, 2). The
    // result lies at depth 0, not at the camera's -10.
    EXPECT_EQ(camera->ScreenToWorld({300, 200}), Vec3(8.5f, 7, 0));
    camera->GetNode()->SetEuler({0, 0, 90});
    Vec3 turned = camera->ScreenToWorld({300, 100});
    // After a quarter turn the screen's right points up in the world: 2 + 7.5 = 9.5.
    EXPECT_NEAR(turned.y, 9.5f, 0.001f);
    Vec2 back = camera->WorldToScreen(turned);
    EXPECT_NEAR(back.x, 300, 0.01f);
    EXPECT_NEAR(back.y, 100, 0.01f);
    EXPECT_NEAR(camera->WorldToViewport({1, 2, 0}).x, 0.5f, 0.0001f);
    AddSprite(OneColor(Red, 20, 20), {1, 6});
    EXPECT_TRUE(Shows(Shot(), HalfX + 80, HalfY, Red));
}

TEST_F(RendererTest, TellsThingsApartOnlyWhereTheyOverlap) {
    auto* canvas = root->AddChild("Canvas")->Add<Canvas>();
    auto letters = OneColor(Black, 4, 4, 1), cards = OneColor(Blue, 4, 4, 1);
    std::vector<Image*> shown;
    for (int i = 0; i < 12; ++i) {
        // Four columns and three rows, 60 apart, with cards 50 wide: no card touches a letter of
        // another place.
        Vec2 place{static_cast<float>(i % 4) * 60 - 90, static_cast<float>(i / 4) * 60 - 60};
        AddImage(canvas->GetNode(), White, place, {50, 50})->SetSprite(cards);
        shown.push_back(AddImage(canvas->GetNode(), White, place, {20, 20}));
        shown.back()->SetSprite(letters);
    }
    tests::Picture picture = Shot();
    // Cards and letters were added in turn, but since they overlap only within a place, all cards
    // can be drawn in one call and all letters in a second.
    EXPECT_EQ(Calls(), 2);
    EXPECT_TRUE(Shows(picture, HalfX + 30, HalfY, Black));
    EXPECT_TRUE(Shows(picture, HalfX + 30, HalfY - 20, Blue));
    // A card over some letters takes a call of its own, and covers them.
    AddImage(canvas->GetNode(), White, {0, 0}, {100, 100})->SetSprite(cards);
    picture = Shot();
    // The large card reaches 50 each way, over the letters at 30, so it cannot join the first
    // cards. Those at 90 stay uncovered.
    EXPECT_EQ(Calls(), 3);
    EXPECT_TRUE(Shows(picture, HalfX + 30, HalfY, Blue));
    EXPECT_TRUE(Shows(picture, HalfX + 90, HalfY, Black));
    // What looks alike is drawn together though its materials are copies.
    for (Image* image : shown) image->OwnMaterial();
    Shot();
    EXPECT_EQ(Calls(), 3);
}

TEST_F(RendererTest, WhatLiesBelowOpaquePaperIsLeftOut) {
    // Each entry breaks one condition for hiding what lies below: opaque colour, full cover,
    // straight edges, opaque picture, opaque material.
    const std::pair<const char*, std::function<void(Image&)>> gaps[] = {
        {"translucent", [](Image& paper) { paper.SetColor({0, 0, 1, 0.5f}); }},
        {"shifted", [](Image& paper) { paper.GetNode()->SetPosition({30, 0, 0}); }},
        {"turned", [](Image& paper) { paper.GetNode()->SetEuler({0, 0, 45}); }},
        {"a clear picture", [](Image& paper) { paper.SetSprite(OneColor({0, 0, 0, 0}, 4, 4, 1)); }},
        {"a clear material", [](Image& paper) { paper.OwnMaterial()->SetColor("_Color", {0, 0, 0, 0}); }},
    };
    Node* canvas = root->AddChild("Canvas")->Add<Canvas>()->GetNode();
    // Sits in the upper left corner, which the shifted and the turned paper both lay open. Its own
    // texture keeps it from sharing a call with the paper.
    AddImage(canvas, White, {-130, 80})->SetSprite(OneColor(Red, 4, 4, 1));
    for (const auto& [name, openGap] : gaps) {
        Image* paper = AddImage(canvas, Blue, {}, {Width, Height});
        EXPECT_TRUE(Shows(Shot(), 10, Height - 10, Blue));
        // One call for the paper alone; the red image below must not cost a second one.
        EXPECT_EQ(Calls(), 1);
        openGap(*paper);
        Shot();
        EXPECT_EQ(Calls(), 2) << name;
        paper->GetNode()->Destroy();
    }
}

TEST_F(RendererTest, AStillFrameIsNotDrawnAgain) {
    SpriteRenderer* sprite = AddSprite(OneColor(Red, 40, 40), {});
    Frame();
    // The first frame draws whatever an earlier change left over, and the second proves that the
    // scene is now still. Only then is a new drawing owed to the change itself.
    auto draws = [&](auto change) {
        Frame();
        uint64_t before = app->GetRenderer().DrawnFrames();
        Frame();
        EXPECT_EQ(app->GetRenderer().DrawnFrames(), before);
        change();
        Frame();
        return app->GetRenderer().DrawnFrames() > before;
    };
    EXPECT_FALSE(draws([] {}));
    EXPECT_TRUE(draws([&] { sprite->GetNode()->SetPosition({1, 0, 0}); }));
    EXPECT_TRUE(draws([&] { sprite->SetColor(Blue); }));
    EXPECT_TRUE(draws([&] { camera->SetSize(4); }));
    EXPECT_TRUE(draws([&] { sprite->OwnMaterial()->SetColor("_Color", Red); }));
    EXPECT_TRUE(draws([&] { sprite->SetEnabled(false); }));
    // The sprite is already disabled here, yet its removal still counts as a change.
    EXPECT_TRUE(draws([&] { sprite->GetNode()->Destroy(); }));
}

TEST_F(RendererTest, LinesHaveWidthsAndColoursPerEnd) {
    auto* line = root->AddChild("Line")->Add<LineRenderer>();
    line->SetPoints({{-5, 0, 0}, {0, 0, 0}, {5, 0, 0}});
    line->SetWidth(1, 3);
    line->SetColor(Red, Blue);
    tests::Picture picture = Shot();
    EXPECT_TRUE(Shows(picture, HalfX - 99, HalfY, Red));
    EXPECT_TRUE(Shows(picture, HalfX + 99, HalfY, Blue));
    // The width grows from 1 to 3 units, so the half width is about 10 pixels on the left and 30
    // on the right: 15 up is outside near the left end, 25 up is inside near the right.
    EXPECT_TRUE(Shows(picture, HalfX - 95, HalfY - 15, White));
    EXPECT_FALSE(Shows(picture, HalfX + 95, HalfY - 25, White));
    // In the world's space, or in the node's.
    line->GetNode()->SetPosition({0, 4, 0});
    // Points in world space ignore the node's move; in the node's own space they rise by 4 * 20 =
    // 80 pixels.
    EXPECT_TRUE(Shows(Shot(), HalfX - 99, HalfY, Red));
    line->SetInWorldSpace(false);
    EXPECT_TRUE(Shows(Shot(), HalfX - 99, HalfY - 80, Red));
}

}  // namespace
}  // namespace vellicor::engine
