/*
 * Runs a whole application with a camera, a canvas and a clock that moves only when a test says
 * so, and turns places on nodes into touches. A touch is posted to the window as an event and
 * takes effect in the frame that follows. Tests build their controls under Screen() and can call
 * Start again for another device, which drops everything made before.
 */
#pragma once

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/Rectangle.h"
#include "engine/Scenes.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/Renderer.h"
#include "engine/input/Input.h"
#include "engine/platform/Window.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/TouchArea.h"
#include "tests/support/SteppedTime.h"

namespace vellicor::engine {

// A phone with a canvas, 375 units wide, and fingers on its screen.
struct InterfaceTest : ::testing::Test {
    using Kind = WindowEvent::Kind;

    // Shared with each application that Start makes, and outlives them.
    std::shared_ptr<tests::SteppedTime> time = std::make_shared<tests::SteppedTime>();
    std::unique_ptr<Application> app;
    // Read by Start alone, so a change has to come before it.
    bool drawsEveryFrame = false;
    // Both belong to the scene of the current application, so pointers kept from before a new
    // Start are no longer valid.
    Camera* camera = nullptr;
    Canvas* canvas = nullptr;

    void SetUp() override { Start(DeviceProfile::Named("phone")); }
    void Start(const DeviceProfile& device) {
        // The old application has to be gone before the next one is built.
        app.reset();
        ApplicationOptions options;
        options.Device = device;
        options.Headless = true;
        options.Time = time;
        app = std::make_unique<Application>(std::move(options));
        app->GetRenderer().SetPaused(!drawsEveryFrame);
        Node* root = app->GetScenes().Root();
        camera = root->AddChild("camera")->Add<Camera>();
        Node* screen = root->AddChild("canvas");
        canvas = screen->Add<Canvas>();
        screen->Add<CanvasScaler>();
        // The first frame lets the scaler size the canvas before a test measures or touches
        // anything.
        Frame();
    }
    void Frame(double seconds = 0.02) {
        // Time has to move first, so that the frame sees it.
        time->Pass(seconds);
        app->Frame();
    }
    void Frames(int count) {
        while (count-- > 0) Frame();
    }

    // A rectangle around a place on its parent's middle.
    Node* AddBox(Node* parent, Vec2 place, Vec2 size, std::string name = {}) {
        Node* node = parent->AddChild(std::move(name));
        auto* rectangle = node->Add<Rectangle>();
        rectangle->SetSizeDelta(size);
        rectangle->SetAnchoredPosition(place);
        return node;
    }
    Node* AddTarget(Node* parent, Vec2 place, Vec2 size, std::string name = {}) {
        Node* node = AddBox(parent, place, size, std::move(name));
        node->Add<TouchArea>();
        return node;
    }
    Node* Screen() const { return canvas->GetNode(); }

    // The pixel that shows a point of the node.
    Vec2 PixelOf(const Node* node, Vec2 place = {}) const {
        // Starts from the middle of the rectangle, not from its pivot, so a node with another
        // pivot is still touched in its middle.
        Vec3 world = node->ToWorld(node->GetRectangle()->Local().Center() + place);
        // Without a camera the canvas is laid out in pixels, and world coordinates can be used as
        // they are.
        return canvas->GetCamera() ? camera->WorldToScreen(world) : world.XY();
    }
    // The default finger is the same for each call, which makes a press, its moves and its release
    // one touch.
    void Post(Kind kind, Vec2 pixel, int64_t finger = 0) {
        app->GetWindow().Post({.What = kind, .Finger = finger, .X = pixel.x, .Y = pixel.y});
    }
    // Each happens within one frame.
    void Press(Vec2 pixel) { Post(Kind::TouchDown, pixel), Frame(); }
    void Move(Vec2 pixel) { Post(Kind::TouchMoved, pixel), Frame(); }
    void Release(Vec2 pixel) { Post(Kind::TouchUp, pixel), Frame(); }
    // The place is worked out again for the release, so the finger follows a node that moved
    // during the press. The node must survive the press for that.
    void Tap(const Node* node) { Press(PixelOf(node)), Release(PixelOf(node)); }
};

}  // namespace vellicor::engine
