/*
 * Checks how lengths are converted between points, pixels and millimeters at a given number of
 * dots per inch, and what the device says about its model and memory. The first test builds the
 * app anew for each density.
 */
#include "app/device/DeviceInfo.h"
#include "host/DesktopHost.h"
#include "tests/engine/AppTest.h"

namespace vellicor::app {
namespace {

struct DeviceInfoTest : AppTest {
    void Start(float dpi) {
        app.reset();
        ApplicationOptions options;
        options.Device.Dpi = dpi;
        app = Make(std::move(options));
    }
};

TEST_F(DeviceInfoTest, ConvertsByTheDotsPerInch) {
    struct {
        // A density of 0 counts as 72: 160 points give 160 / 160 * 72 = 72 pixels, and 72 pixels
        // are one inch. At 320 the same 72 pixels are 72 / 320 * 25.4 = 5.715 millimeters.
        float Dpi, PixelsOf160Points, MillimetersOf72Pixels;
    } cases[] = {{0, 72, 25.4f}, {320, 320, 5.715f}};
    for (const auto& [dpi, pixels, millimeters] : cases) {
        Start(dpi);
        EXPECT_FLOAT_EQ(ScreenConversions::PointsToPixels(160), pixels);
        EXPECT_FLOAT_EQ(ScreenConversions::PixelsToPoints(pixels), 160);
        EXPECT_FLOAT_EQ(ScreenConversions::PixelsToMillimeters(72), millimeters);
        EXPECT_FLOAT_EQ(ScreenConversions::PointsToScreenViewportWidth(160),
                        pixels / static_cast<float>(app->Device().Width));
    }
}

TEST_F(DeviceInfoTest, TheDeviceTellsItsModelAndMemory) {
    auto host = host::DesktopHost::Start();
    EXPECT_EQ(DeviceModelProvider::GetDeviceModel(), app->Device().Model);
    MemoryParams memory = MemoryUtils::GetMemoryParams();
    EXPECT_GT(memory.total, memory.available);
    EXPECT_GT(memory.available, 0);
    EXPECT_EQ(memory.isLowMemory, memory.available < memory.threshold);
}

}  // namespace
}  // namespace vellicor::app
