/*
 * A fixture for tests that look at what is drawn. Start builds a headless application with one
 * camera before a white background; a test then fills the scene under root, Shot lets a frame pass
 * and returns its picture, and Shows compares one pixel of it. Time moves only through Frame,
 * which Shot calls too, and messages of the log gather in errors.
 */
#pragma once

#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/SpriteRenderer.h"
#include "tests/support/Picture.h"
#include "tests/support/SteppedTime.h"

namespace vellicor::engine {

// A small screen with a camera, whose world is 10 units high: 20 pixels are a unit.
struct DrawingScene : ::testing::Test {
    static constexpr int Width = 300, Height = 200;

    std::shared_ptr<tests::SteppedTime> time = std::make_shared<tests::SteppedTime>();
    std::unique_ptr<Application> app;
    Node* root = nullptr;
    Camera* camera = nullptr;
    std::vector<std::string> errors;

    void SetUp() override { Start(Width, Height); }

    // Can be called again for a screen of another size. root and camera are then new, and pointers
    // into the former scene must no longer be used; errors keeps what it has.
    void Start(int width, int height) {
        // Otherwise the new application would be made while the old one still exists.
        app.reset();
        ApplicationOptions options;
        options.Headless = true;
        options.Time = time;
        options.Seed = 1;
        options.Device.Width = width;
        options.Device.Height = height;
        app = std::make_unique<Application>(std::move(options));
        app->GetLog().SetQuiet(true);
        app->GetLog().Listen([this](const std::string& text, const std::string&, LogKind) { errors.push_back(text); });
        root = app->GetScenes().Root();
        camera = root->AddChild("Camera")->Add<Camera>();
        camera->SetBackground(White);
    }

    void Frame(double seconds = 1.0 / 60) {
        time->Pass(seconds);
        app->Frame();
    }
    // The next frame's picture; kept as a file where VELLICOR_PICTURES names a folder.
    tests::Picture Shot(const std::string& name = {}) {
        Frame();
        tests::Picture picture = tests::Picture::OfScreen(app->Device().Width, app->Device().Height);
        if (!name.empty()) picture.Keep(name);
        return picture;
    }

    // The usual 20 pixels per unit are the scale of the screen, so a 20 by 20 sprite covers 20 by
    // 20 pixels there.
    static std::shared_ptr<Sprite> OneColor(Color color, int width, int height, float pixelsPerUnit = 20) {
        Color32 pixel(color);
        std::vector<uint8_t> pixels;
        for (int i = 0; i < width * height; ++i) pixels.insert(pixels.end(), {pixel.r, pixel.g, pixel.b, pixel.a});
        auto texture = Texture::FromPixels(width, height, pixels);
        // Read first, because the call below moves the texture away.
        Vec2 size = texture->Size();
        return Sprite::Make(std::move(texture), {0, 0, size.x, size.y}, {0.5f, 0.5f}, pixelsPerUnit);
    }
    SpriteRenderer* AddSprite(std::shared_ptr<Sprite> sprite, Vec2 place, Node* parent = nullptr) {
        auto* renderer = (parent ? parent : root)->AddChild("Sprite")->Add<SpriteRenderer>();
        renderer->SetSprite(std::move(sprite));
        renderer->GetNode()->SetPosition(place);
        return renderer;
    }
};

inline constexpr Color Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1};

// Ignores the last bits of a colour.
inline bool Shows(const tests::Picture& picture, int x, int y, Color color) {
    const auto& pixel = picture.At(x, y);
    Color32 wanted(color);
    auto near = [](int a, int b) { return std::abs(a - b) <= 3; };
    return near(pixel.r, wanted.r) && near(pixel.g, wanted.g) && near(pixel.b, wanted.b);
}

}  // namespace vellicor::engine
