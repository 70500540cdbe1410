/*
 * Exercises what the program derives from the screen: kind of device, aspect, orientation, safe
 * area and canvas scale. Play starts an app on a made-up device, the tests then resize or turn its
 * window, and Frame lets the change be noticed. Watcher writes events into a story, so both their
 * order and their absence can be checked. Detectors and listeners are replaced by small fakes
 * where a test must decide what the platform reports.
 */
#include "core/screen/CoreDeviceOrientationManager.h"
#include "core/screen/SafeAreaAnchors.h"
#include "core/screen/ScreenUtils.h"
#include "engine/Rectangle.h"
#include "engine/platform/Window.h"
#include "tests/engine/AppTest.h"

namespace vellicor::core {
namespace {

// Plays the platform's part with values a test can change at any time. Asked counts the
// measurements, which tells a remembered answer from a fresh one.
struct Insets : IScreenInsets {
    int Top = 10, Keyboard = 0, Asked = 0;
    int GetStatusBarHeight() override {
        ++Asked;
        return Top;
    }
    int PointsToPixels(int points) override { return points * 2; }
    int GetKeyboardHeight() override { return Keyboard; }
};

// Keeps the callback so that a test can report an orientation itself, before or after the window
// has changed.
struct ManualListener : IDeviceOrientationListener {
    Callback Told;
    void Subscribe(Callback callback) override { Told = std::move(callback); }
    void Unsubscribe() override { Told = nullptr; }
};

struct Watcher : Object {
    std::string Story;
    void OnType(TypeOfMobileDevice type) { Story += "type " + std::to_string(static_cast<int>(type)) + " "; }
    void OnAspect(float) { Story += "aspect "; }
    void OnOrientation(ScreenOrientation orientation) { Story += EnumName(orientation) + " "; }
    void OnLocked(bool locked) { Story += locked ? "locked " : "unlocked "; }
    // Empties the story as it hands it over, so each check sees only what happened since the last
    // one.
    std::string Told() { return std::exchange(Story, {}); }
};

struct ScreenUtilsTest : AppTest {
    std::shared_ptr<Watcher> watcher = std::make_shared<Watcher>();
    // Replaces the running app; the old one goes first so that two never exist together. A screen
    // wider than tall also starts in landscape, to keep size and orientation in agreement.
    void Play(int width, int height, float dpi, std::string model = "") {
        app.reset();
        DeviceProfile device{.Model = std::move(model), .Width = width, .Height = height, .Dpi = dpi, .StatusBar = 20};
        if (width > height) device.Orientation = ScreenOrientation::LandscapeLeft;
        app = Make({.Device = device});
    }
};

TEST_F(ScreenUtilsTest, DecidesTheKindOfDevice) {
    using enum TypeOfMobileDevice;
    struct Case {
        int width, height;
        float dpi;
        TypeOfMobileDevice type;
    };
    // Shape and size both count. A ratio of 150 / 100 is a tablet even with a diagonal of 4.5
    // inches. The same 108 by 216 pixels are PhoneX at 40 dpi, about 6.0 inches, but a tablet at
    // 30.9 dpi, about 7.8 inches. A dpi of zero gives a tablet too.
    for (Case c : {Case{108, 192, 36, Phone5},
                   {192, 108, 36, Phone5},
                   {108, 216, 40, PhoneX},
                   {100, 180, 40, Phone},
                   {100, 190, 40, Phone},
                   {100, 150, 40, Tablet},
                   {108, 216, 30.9f, Tablet},
                   {108, 216, 0, Tablet}}) {
        Play(c.width, c.height, c.dpi);
        EXPECT_EQ(ScreenUtils::DeviceType(), c.type) << c.width << " " << c.height << " " << c.dpi;
        EXPECT_FLOAT_EQ(ScreenUtils::ScreenAspect() * ScreenUtils::InverseScreenAspect(), 1);
        // The longer side is divided by the shorter, so the turned 192 by 108 screen has the same
        // aspect as the upright one.
        EXPECT_GE(ScreenUtils::ScreenAspect(), 1);
        EXPECT_EQ(DeviceTypeProvider().IsTablet(), c.type == Tablet);
    }
}

TEST_F(ScreenUtilsTest, TellsOfTheFirstDecisionAndDecidesAgainForAnotherDetector) {
    Play(100, 150, 40, "iPad 3");
    ScreenUtils::DeviceTypeChanged().Add(watcher, &Watcher::OnType);
    ScreenUtils::AspectChanged().Add(watcher, &Watcher::OnAspect);
    // The first question brings about the decision, so the watcher has to be added before it to
    // hear the events.
    EXPECT_TRUE(ScreenUtils::IsTablet());
    EXPECT_EQ(watcher->Told(), "type 8 aspect ");
    // Setting the detector already in use tells nothing, and neither does the new one after it.
    ScreenUtils::SetDeviceTypeDetector(ScreenUtils::DeviceTypeDetector());
    ScreenUtils::SetDeviceTypeDetector(std::make_shared<DeviceTypeDetectorIos>());
    EXPECT_EQ(watcher->Told(), "");

    app->GetWindow().Resize(200, 100);
    Frame();
    EXPECT_TRUE(ScreenUtils::IsLandscape());
    EXPECT_EQ(ScreenUtils::MinDimension(), 100);
    // Still 150 / 100 from the first decision, although the window is now 200 by 100. Sides and
    // orientation follow the window; the aspect waits until a detector decides again.
    EXPECT_FLOAT_EQ(ScreenUtils::ScreenAspect(), 1.5f);
    ScreenUtils::SetDeviceTypeDetector(std::make_shared<DeviceTypeDetectorCommon>());
    EXPECT_EQ(watcher->Told(), "type 4 aspect ");
}

TEST_F(ScreenUtilsTest, AnnouncesATurnOnceTheScreenHasFollowed) {
    Play(100, 200, 40);
    ScreenUtils::OrientationChanged().Add(watcher, &Watcher::OnOrientation);
    app->GetWindow().Turn(ScreenOrientation::LandscapeRight);
    Frame();
    // Both landscape directions are announced as LandscapeLeft.
    EXPECT_EQ(watcher->Told(), "LandscapeLeft ");

    auto listener = std::make_shared<ManualListener>();
    ScreenUtils::SetOrientationListener(listener);
    // The report comes while the window is still wide, so it is held back until the size has
    // become upright.
    listener->Told(ScreenOrientation::Portrait);
    Frame();
    EXPECT_EQ(watcher->Told(), "");
    app->GetWindow().Resize(100, 200);
    Frame();
    EXPECT_EQ(watcher->Told(), "Portrait ");
    listener->Told(ScreenOrientation::Portrait);
    Frame();
    app->GetWindow().Resize(200, 100);
    Frame();
    // Here the window turned first, so the report is announced at once without another frame.
    listener->Told(ScreenOrientation::LandscapeLeft);
    EXPECT_EQ(watcher->Told(), "LandscapeLeft ");
    // A window may change its width alone.
    app->GetWindow().Resize(50, 100);
    Frame();
    listener->Told(ScreenOrientation::Portrait);
    EXPECT_EQ(watcher->Told(), "Portrait ");
}

TEST_F(ScreenUtilsTest, MeasuresTheSafeAreaNowAndThen) {
    Play(100, 200, 40);
    auto insets = std::make_shared<Insets>();
    SafeAreaDetectorAndroid detector(8, 3, insets);
    // The 8 points become 16 pixels at the bottom and the status bar takes 10 at the top: 200 - 16
    // - 10 = 174.
    EXPECT_EQ(detector.SafeArea(false), (Area{0, 16, 100, 174}));
    insets->Top = 30;
    // The 3 is the number of frames for which an answer is kept. Only the fourth frame leads to a
    // new measurement, with 200 - 16 - 30 = 154.
    for (int i = 0; i < 3; ++i) Frame();
    EXPECT_EQ(detector.SafeArea(false).height, 174);
    EXPECT_EQ(insets->Asked, 1);
    Frame();
    EXPECT_EQ(detector.SafeArea(false).height, 154);

    detector.SetPauseSafeAreaUpdate(true);
    app->GetWindow().Resize(50, 100);
    Frame();
    insets->Top = 0;
    // While paused the old inset of 30 is applied to the new window: 100 - 16 - 30 = 54. Passing
    // true measures in spite of the pause and finds no inset: 100 - 16 = 84.
    EXPECT_EQ(detector.SafeArea(false), (Area{0, 16, 50, 54}));
    EXPECT_EQ(detector.SafeArea(true), (Area{0, 16, 50, 84}));
    insets->Keyboard = 40;
    // The keyboard and the bottom margin overlap, so the larger one counts: 40, not 40 + 16.
    EXPECT_EQ(detector.SafeAreaWithoutKeyboard(), (Area{0, 40, 50, 60}));
}

TEST_F(ScreenUtilsTest, MakesRoomForAStatusBarThatOldDevicesDontTellOf) {
    Play(640, 1136, 40);
    EXPECT_EQ(SafeAreaDetectorIos().SafeArea(false), (Area{0, 0, 640, 1116}));
    EXPECT_EQ(SafeAreaDetectorEngine().SafeArea(false), (Area{0, 0, 640, 1116}));
    app.reset();
    app = Make({.Device = {.Width = 640, .Height = 1136, .Dpi = 40}});
    // With no status bar given, the iOS detector still leaves 1136 - 1104 = 32 pixels free.
    EXPECT_EQ(SafeAreaDetectorIos().SafeArea(false), (Area{0, 0, 640, 1104}));
}

// Returns whatever the test has set, whether or not a fresh measurement is asked for.
struct FixedDetector : SafeAreaDetectorEngine {
    Area Now;
    Area SafeArea(bool) override { return Now; }
};

TEST_F(ScreenUtilsTest, RemembersTheSmallestSafeArea) {
    Play(100, 200, 40);
    auto inner = std::make_shared<FixedDetector>();
    SafeAreaMinSizeDetector detector(inner);
    // Each row is width, height and expected height. The wide 90 is passed on but not remembered,
    // since 190 follows. After that the smallest upright height stays: 195 is answered with 180,
    // and so is the wide 50.
    for (auto [width, height, answer] :
         {std::array{200, 90, 90}, {100, 190, 190}, {100, 180, 180}, {100, 195, 180}, {200, 50, 180}}) {
        inner->Now = {0, 0, static_cast<float>(width), static_cast<float>(height)};
        EXPECT_EQ(detector.SafeArea(false).height, static_cast<float>(answer));
    }
}

TEST_F(ScreenUtilsTest, ScalesToCanvases) {
    Play(1000, 2000, 400);
    EXPECT_EQ(ScreenUtils::SafeArea(), (Area{0, 40, 1000, 1940}));
    // Each axis is scaled by itself and the canvas offset of 5 is ignored: 500 / 1000 for the
    // width, 500 / 2000 for the height, so 40 becomes 10 and 1940 becomes 485.
    EXPECT_EQ(ScreenUtils::ScaledSafeArea(Area{5, 5, 500, 500}), (Area{0, 10, 500, 485}));
    EXPECT_FLOAT_EQ(ScreenUtils::GetScaleForExpandMode({500, 500}), 2);
    ScreenUtils::SetAndroidBottomSafeArea(0);
    EXPECT_EQ(ScreenUtils::SafeArea().y, 0);
    auto* rectangle = Root()->AddChild("safe")->Add<Rectangle>();
    rectangle->GetNode()->Add<SafeAreaAnchors>();
    Frame();
    EXPECT_EQ(rectangle->AnchorMin(), Vec2(0, 0));
    // With the bottom margin gone, 1980 of 2000 pixels lie below the status bar.
    EXPECT_FLOAT_EQ(rectangle->AnchorMax().y, 0.99f);

    app->GetWindow().Resize(2000, 1000);
    Frame();
    EXPECT_FLOAT_EQ(rectangle->AnchorMax().y, 0.995f);  // the status bar is hidden
    // The smaller ratio wins: 2000 / 375 is about 5.3, 1000 / 667 about 1.5.
    EXPECT_FLOAT_EQ(ScreenUtils::GetScaleForExpandMode({375, 667}), 1000 / 667.0f);
    ScreenUtils::SafeAreaForce();
    app->GetWindow().Minimise();
    Frame();
    // A minimised window does not overwrite the last known size.
    EXPECT_EQ(ScreenUtils::MaxDimension(), 2000);
}

TEST_F(ScreenUtilsTest, HoldsTheScreenStill) {
    Play(100, 200, 40);
    auto* manager = Root()->AddChild("orientation")->Add<CoreDeviceOrientationManager>();
    manager->PhoneSettings = {.Portrait = true, .PortraitUpsideDown = true};
    manager->OrientationLocked.Add(watcher, &Watcher::OnLocked);
    // The words are True and False with capitals, so the text only resembles JSON and no JSON
    // parser will take it.
    EXPECT_EQ(manager->PhoneSettings.ToString(), R"({"p":True,"pud":True,"le":False,"lr":False})");
    Frame();
    // Tells whether the screen is in landscape after the device was turned, which shows if the
    // turn was followed.
    auto turn = [&](ScreenOrientation orientation) {
        app->GetWindow().Turn(orientation);
        Frame();
        return ScreenUtils::IsLandscape();
    };
    EXPECT_FALSE(turn(ScreenOrientation::LandscapeLeft));
    manager->SetCurrentSettings({.Portrait = true, .LandscapeLeft = true});
    EXPECT_TRUE(turn(ScreenOrientation::LandscapeLeft));

    // Locks are held by owner. The watcher locks twice but counts once, so a single unlock
    // releases its share, and the screen stays locked until the manager lets go as well. Events
    // come only with the first lock and the last unlock.
    manager->LockOrientation(watcher.get());
    manager->LockOrientation(watcher.get());
    manager->LockOrientation(manager);
    EXPECT_EQ(watcher->Told(), "locked ");
    EXPECT_TRUE(turn(ScreenOrientation::Portrait));
    manager->UnlockOrientation(watcher.get());
    EXPECT_TRUE(manager->IsOrientationLocked());
    manager->UnlockOrientation(manager);
    EXPECT_EQ(watcher->Told(), "unlocked ");
    EXPECT_FALSE(turn(ScreenOrientation::Portrait));
}

}  // namespace
}  // namespace vellicor::core
