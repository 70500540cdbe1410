/*
 * Opens windows without a display and checks their size, pixel density and resize events, reading
 * real pixels back to see that the drawing surface follows. Sizes are compared with the profile
 * the window was opened with.
 */
#include <GLES3/gl3.h>
#include <gtest/gtest.h>

#include <array>

#include "engine/platform/Window.h"

namespace vellicor::engine {

namespace {

std::array<int, 3> PixelAfterClear(int x, int y, float red, float green, float blue) {
    glClearColor(red, green, blue, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    std::array<unsigned char, 4> pixel{};
    // Callers read the farthest corner, which holds the colour just if the surface is as large as
    // the device claims.
    glReadPixels(x, y, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel.data());
    return {pixel[0], pixel[1], pixel[2]};
}

}  // namespace

TEST(Window, DrawsWithoutADisplayAndOpensAgain) {
    for (const DeviceProfile& device : DeviceProfile::All()) {
        Window window(device, true);
        window.OpenGraphics();
        EXPECT_EQ(window.Device().Width, device.Width);
        EXPECT_EQ(window.Device().Height, device.Height);
        EXPECT_EQ(PixelAfterClear(device.Width - 1, device.Height - 1, 1, 0, 0), (std::array{255, 0, 0}));
    }
}

TEST(Window, KeepsTheInchesOfItsDeviceAtEverySize) {
    DeviceProfile tablet = DeviceProfile::Named("tablet");
    Window window(tablet, true);
    window.OpenGraphics();
    auto take = [&] {
        WindowEvent event{};
        int resized = 0;
        while (window.Next(event)) resized += event.What == WindowEvent::Kind::Resized;
        return resized;
    };
    // Drops whatever opening the window has queued, so that later counts hold resizes alone.
    take();

    window.Resize(tablet.Width / 2, tablet.Height / 2);
    EXPECT_EQ(take(), 1);
    // Half the pixels at half the density give the same inches.
    EXPECT_FLOAT_EQ(window.Device().Dpi, tablet.Dpi / 2);
    EXPECT_EQ(window.Device().StatusBar, tablet.StatusBar / 2);
    EXPECT_EQ(PixelAfterClear(tablet.Width / 2 - 1, tablet.Height / 2 - 1, 0, 1, 0), (std::array{0, 255, 0}));

    window.Turn(ScreenOrientation::LandscapeLeft);
    EXPECT_EQ(window.Device().Width, tablet.Height / 2);
    EXPECT_EQ(window.Device().Orientation, ScreenOrientation::LandscapeLeft);
    EXPECT_FLOAT_EQ(window.Device().Dpi, tablet.Dpi / 2);

    // A size of zero means minimised. The device keeps its last real size, and presenting must
    // still be possible.
    window.Resize(0, 0);
    EXPECT_TRUE(window.IsMinimised());
    EXPECT_EQ(window.Device().Width, tablet.Height / 2);
    window.Present();
    window.Resize(tablet.Width, tablet.Height);
    EXPECT_FALSE(window.IsMinimised());
    EXPECT_FLOAT_EQ(window.Device().Dpi, tablet.Dpi);
    // The queue was last emptied before the turn, so this covers the turn, the zero size and the
    // return to full size.
    EXPECT_EQ(take(), 3);
}

TEST(DeviceProfile, AnUnknownNameIsAnsweredWithTheKnownOnes) {
    try {
        DeviceProfile::Named("fridge");
        FAIL();
    } catch (const std::exception& error) {
        EXPECT_NE(std::string(error.what()).find("tablet-landscape"), std::string::npos);
    }
}

}  // namespace vellicor::engine
