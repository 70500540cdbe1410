/*
 * Checks that textures are unpacked away from the main thread, put on the card when they arrive,
 * and dropped and fetched again when memory is short. Add makes a sprite whose texture comes from
 * a function that counts its own calls, so a test can tell a texture that was kept from one that
 * was unpacked again. Settled runs frames until loading and drawing have come to rest, while
 * DrawFrames forces frames without waiting for anything. FillCard asks for the whole budget, which
 * pushes out what is off the screen.
 */
#include <GLES3/gl3.h>

#include <atomic>
#include <future>
#include <random>
#include <thread>

#include "engine/drawing/TextureLoader.h"
#include "engine/drawing/TextureMemory.h"
#include "tests/engine/drawing/DrawingScene.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::engine {
namespace {

// Sprites whose textures are unpacked when they are drawn.
struct TextureLoaderTest : DrawingScene {
    static constexpr int Side = 40, HalfX = Width / 2, HalfY = Height / 2;
    using Unpack = std::function<std::vector<uint8_t>()>;

    struct Shown {
        SpriteRenderer* What = nullptr;
        std::shared_ptr<Texture> Picture;
        // Shared with the unpacking function, so the count outlives copies of this struct, and
        // atomic because that function may run on another thread.
        std::shared_ptr<std::atomic<int>> TimesUnpacked = std::make_shared<std::atomic<int>>(0);

        void SetShown(bool isShown) const { What->GetNode()->SetActive(isShown); }
    };

    // The lower half has the colour, the upper half is white.
    static std::vector<uint8_t> Pixels(Color color) {
        const Color32 pixel(color);
        std::vector<uint8_t> pixels(RgbaBytes, 255);
        // The first half of the buffer is the lower half of the picture: 3200 of 6400 bytes, or 20
        // of 40 rows. Tests therefore look for the colour at HalfY + 10, as picture rows count
        // downwards, and a flipped texture would show white there.
        for (size_t i = 0; i < pixels.size() / 2; i += 4) {
            pixels[i] = pixel.r, pixels[i + 1] = pixel.g, pixels[i + 2] = pixel.b, pixels[i + 3] = pixel.a;
        }
        return pixels;
    }
    Shown Add(Unpack unpack, Vec2 place) {
        Shown shown;
        auto counted = [unpack = std::move(unpack), times = shown.TimesUnpacked] {
            ++*times;
            return unpack();
        };
        shown.Picture = Texture::FromSource(Side, Side, counted, true);
        // At 20 pixels to the unit the sprite is 2 units wide, and a place of {-5, 0} lies 100
        // pixels left of the middle.
        shown.What = AddSprite(Sprite::Make(shown.Picture, {0, 0, Side, Side}, {0.5f, 0.5f}, 20), place);
        return shown;
    }
    Shown Add(Color color, Vec2 place) {
        return Add([color] { return Pixels(color); }, place);
    }

    // Goes on until the window shows the scene as it is, and draws no more.
    tests::Picture Settled() {
        uint64_t drawn = 0;
        do {
            // Waiting comes before the count is taken, since a texture that has arrived makes the
            // next frame draw. A frame that leaves the count as it was had nothing left to show.
            Loader().Wait();
            drawn = app->GetRenderer().DrawnFrames();
            Frame();
        } while (app->GetRenderer().DrawnFrames() != drawn);
        return tests::Picture::OfScreen(Width, Height);
    }
    // Moves something, so that each frame is drawn.
    void DrawFrames(int count) {
        for (int i = 0; i < count; ++i) {
            camera->SetBackground(White);
            Frame();
        }
    }
    // As when so many textures come that only what is on the screen may stay.
    void FillCard() { app->Shared<TextureMemory>().MakeRoom(TextureMemory::Budget); }

    TextureLoader& Loader() { return app->Shared<TextureLoader>(); }
    size_t BytesOnCard() { return app->Shared<TextureMemory>().Bytes(); }
    static int TexturesOnCard() {
        int count = 0;
        // Looks at the names 1 to 299, so textures with higher names would be missed. A name that
        // was generated but never bound doesn't count.
        for (GLuint id = 1; id < 300; ++id) count += glIsTexture(id);
        return count;
    }

    static constexpr size_t RgbaBytes = Side * Side * 4;
};

TEST_F(TextureLoaderTest, TheWindowWaitsForAllTexturesWhileTheGameGoesOn) {
    Settled();
    std::promise<void> gate;
    std::atomic<bool> wasMainThread = false;
    // The future is shared because an Unpack must be copyable, which a plain future isn't.
    auto slow = [&, open = gate.get_future().share(), main = std::this_thread::get_id()] {
        wasMainThread = wasMainThread || std::this_thread::get_id() == main;
        open.wait();
        return Pixels(Red);
    };
    Add(slow, {-5, 0});
    Add(Blue, {5, 0});
    DrawFrames(1);
    // The first frame has asked for the textures. The five after it change the scene too, yet none
    // may be drawn while red is held back, even though blue could be ready.
    const uint64_t drawn = app->GetRenderer().DrawnFrames();
    DrawFrames(5);
    EXPECT_TRUE(Loader().IsBusy());
    EXPECT_EQ(app->GetRenderer().DrawnFrames(), drawn);
    gate.set_value();
    const tests::Picture picture = Settled();
    EXPECT_TRUE(Shows(picture, HalfX - 100, HalfY + 10, Red));
    EXPECT_TRUE(Shows(picture, HalfX + 100, HalfY + 10, Blue));
    EXPECT_FALSE(wasMainThread);
}

TEST_F(TextureLoaderTest, WhoeverDrawsAtOnceWaitsForTheTextures) {
    std::promise<void> gate;
    Add([open = gate.get_future().share()] { return open.wait(), Pixels(Red); }, {-5, 0});
    DrawFrames(1);
    Add(Blue, {5, 0});  // which nobody has asked the other thread for
    // Draw blocks this thread until red is there, so another thread has to open the gate. Opening
    // it after Draw would never be reached.
    std::thread later([&] { gate.set_value(); });
    app->GetRenderer().Draw();
    later.join();
    const tests::Picture picture = tests::Picture::OfScreen(Width, Height);
    EXPECT_TRUE(Shows(picture, HalfX - 100, HalfY + 10, Red));
    EXPECT_TRUE(Shows(picture, HalfX + 100, HalfY + 10, Blue));
}

// A change of screens takes a picture of the old one at any moment.
TEST_F(TextureLoaderTest, WhatArrivesInTheMiddleOfADrawingIsUnpackedOnlyOnce) {
    std::promise<void> gate;
    const Shown shown = Add([open = gate.get_future().share()] { return open.wait(), Pixels(Red); }, {});
    DrawFrames(1);
    // Lets the texture arrive, and a second drawing run, while the first is still under way. Both
    // want the same texture, and the count must stay at one.
    Loader().DrawWhatIsThere([&] {
        gate.set_value();
        Loader().Wait();
        app->GetRenderer().Draw();
    });
    app->MarkChanged();  // since that drawing isn't presented
    EXPECT_TRUE(Shows(Settled(), HalfX, HalfY + 10, Red));
    EXPECT_EQ(*shown.TimesUnpacked, 1);
}

TEST_F(TextureLoaderTest, WhatIsGoneFromTheScreenBeforeItArrivesTakesNoMemory) {
    Settled();
    const int before = TexturesOnCard();
    const Shown gone = Add(Red, {});
    DrawFrames(1);
    // Hidden after its unpacking was asked for but before Settled lets it arrive. The work is done
    // once, but the number of textures on the card stays the same.
    gone.SetShown(false);
    Settled();
    EXPECT_EQ(*gone.TimesUnpacked, 1);
    EXPECT_EQ(TexturesOnCard(), before);
    gone.SetShown(true);
    EXPECT_TRUE(Shows(Settled(), HalfX, HalfY + 10, Red));
}

TEST_F(TextureLoaderTest, ADamagedTextureIsReportedOnceAndHoldsUpNothing) {
    // One source throws, the other is a single byte short of 40 * 40 * 4.
    const Unpack faults[] = {[]() -> std::vector<uint8_t> { throw std::runtime_error("damaged"); },
                             [] { return std::vector<uint8_t>(RgbaBytes - 1); }};
    ExpectLogged("damaged");
    ExpectLogged("too few pixels");
    for (const Unpack& fault : faults) {
        errors.clear();
        const Shown damaged = Add(fault, {-5, 0});
        Add(Red, {});
        EXPECT_TRUE(Shows(Settled(), HalfX, HalfY + 10, Red));
        damaged.SetShown(false);
        DrawFrames(3);
        // Tempts the loader to try the damaged texture again: it had to make room and is then
        // shown anew. There must still be one error, and the background shows through in its
        // place.
        FillCard();
        damaged.SetShown(true);
        EXPECT_TRUE(Shows(Settled(), HalfX - 100, HalfY + 10, White));
        EXPECT_EQ(errors.size(), 1u);
    }
}

TEST_F(TextureLoaderTest, ATextureThatGaveWayComesBackAsItWas) {
    const Shown shown = Add(Red, {});
    shown.Picture->SetFilter(TextureFilter::Point);
    shown.Picture->SetWrap(TextureWrap::Repeat);
    // Enlarged from 40 to 100 pixels, the picture looks different with another filter, so
    // comparing all pixels later also tells whether the filter survived.
    shown.What->GetNode()->SetScale({2.5f, 2.5f, 1});
    const tests::Picture before = Settled();
    const size_t bytes = BytesOnCard();

    FillCard();
    EXPECT_EQ(BytesOnCard(), bytes) << "it is on the screen";
    // Time passing without a drawing mustn't make a texture look unused while it is still being
    // shown.
    for (int i = 0; i < 100; ++i) Frame();  // nothing moves, so nothing is drawn
    FillCard();
    EXPECT_EQ(BytesOnCard(), bytes) << "it is still on the screen";

    shown.SetShown(false);
    DrawFrames(3);
    const int textures = TexturesOnCard();
    const uint64_t changes = app->Changes();
    FillCard();
    EXPECT_EQ(app->Changes(), changes) << "nobody sees the difference";
    // A texture is counted as a third more than its pixels: 6400 * 4 / 3 = 8533 bytes.
    EXPECT_EQ(bytes - BytesOnCard(), RgbaBytes * 4 / 3);
    EXPECT_EQ(TexturesOnCard(), textures - 1);

    shown.SetShown(true);
    EXPECT_EQ(Settled().Pixels, before.Pixels);
    // Once when first shown and once after it gave way.
    EXPECT_EQ(*shown.TimesUnpacked, 2);
    EXPECT_EQ(BytesOnCard(), bytes);
}

TEST_F(TextureLoaderTest, WhatWasSeenLongestAgoGivesWayFirst) {
    std::vector<Shown> shown;
    for (int i = 0; i < 4; ++i) shown.push_back(Add(Red, {static_cast<float>(i), 0}));
    Settled();
    for (int last : {2, 0, 3, 1}) {  // the order in which they go from the screen
        shown[static_cast<size_t>(last)].SetShown(false);
        DrawFrames(3);
    }
    // What remains once two of the four textures are gone. Asking for the budget less this amount
    // forces out just those two.
    const size_t half = BytesOnCard() - 2 * RgbaBytes * 4 / 3;
    app->Shared<TextureMemory>().MakeRoom(TextureMemory::Budget - half);
    for (const Shown& one : shown) one.SetShown(true);
    Settled();
    // Sprites 2 and 0 were hidden first, so these two gave way and had to be unpacked again.
    const int times[] = {2, 1, 2, 1};
    for (size_t i = 0; i < 4; ++i) EXPECT_EQ(*shown[i].TimesUnpacked, times[i]) << i;
}

// Shows, hides, changes and drops sprites by chance, while their textures have to give way again and again.
TEST_F(TextureLoaderTest, TheScreenIsRightWhateverGivesWay) {
    // The fixed seed repeats the same steps in each run, so the step printed by a failure can be
    // reached again.
    std::mt19937 dice(1);
    auto chance = [&](int of) { return static_cast<int>(dice() % static_cast<unsigned>(of)); };
    const Color colors[] = {Red, Green, Blue};
    struct Place {
        Shown What;
        Color Wanted = White;
    };
    std::vector<Place> places(6);
    auto pixelX = [](size_t i) { return 25 + static_cast<int>(i) * 50; };
    // Settles first, so that the memory is measured with nothing on its way. The end of the test
    // must come back to this number.
    const size_t empty = (Settled(), BytesOnCard());
    for (int step = 0; step < 300; ++step) {
        const auto i = static_cast<size_t>(chance(6));
        auto& [shown, wanted] = places[i];
        const Color color = colors[chance(3)];
        if (!shown.What) {
            shown = Add(color, {static_cast<float>(pixelX(i) - HalfX) / 20, 0});
            wanted = color;
        } else if (const int what = chance(8); what == 0) {
            shown.What->GetNode()->Destroy();
            shown = {};
        } else if (what == 1) {
            // The source function still gives the old colour, so the new pixels have to survive
            // when this texture gives way.
            shown.Picture->Update(0, 0, Side, Side, Pixels(color));
            wanted = color;
        } else {
            shown.SetShown(!shown.What->GetNode()->ActiveSelf());
        }
        if (chance(2)) FillCard();
        DrawFrames(chance(4));
        if (chance(2)) FillCard();
        if (chance(3)) continue;  // changes come while textures are on their way
        const tests::Picture picture = Settled();
        for (size_t k = 0; k < places.size(); ++k) {
            const bool isShown = places[k].What.What && places[k].What.What->GetNode()->ActiveSelf();
            ASSERT_TRUE(Shows(picture, pixelX(k), HalfY + 10, isShown ? places[k].Wanted : White)) << step << " " << k;
        }
    }
    for (Place& place : places) {
        if (place.What.What) place.What.What->GetNode()->Destroy();
        place = {};
    }
    Settled();
    EXPECT_EQ(BytesOnCard(), empty);
}

}  // namespace
}  // namespace vellicor::engine
