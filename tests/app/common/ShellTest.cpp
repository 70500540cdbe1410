/*
 * Runs components inside a test app whose clock, frames and device the tests control. The pattern
 * is to add a component to the node tree, subscribe to its event, change the clock, a freeze
 * factor or the window, and step frames so that the component notices. The checks then compare
 * event counts and state. The timer and orientation tests have fixtures of their own that hold
 * what the handlers record.
 */
#include "app/common/PersistentSceneRoot.h"
#include "app/device/DeviceOrientationManager.h"
#include "app/time/DateController.h"
#include "app/time/PauseConditionedTimer.h"
#include "engine/platform/Window.h"
#include "tests/engine/AppTest.h"

namespace vellicor::app {
namespace {

struct ShellTest : AppTest {};

TEST_F(ShellTest, ANewDayIsToldOnce) {
    auto* dates = Root()->AddChild()->Add<DateController>();
    int changes = 0;
    dates->OnDateChanged.AddCall(dates, [&] { ++changes; });
    Frame();
    // The cases run in order on one controller, and Changes is the running total, so a case can't
    // be moved or removed without adjusting those after it.
    struct {
        DateTime Local;
        int Changes;
    } cases[] = {
        {DateTime(2024, 7, 3, 23, 59, 59), 0},
        {DateTime(2024, 7, 4, 0, 0, 0), 1},
        {DateTime(2024, 7, 4, 12, 0, 0), 1},
        {DateTime(2024, 7, 3, 12, 0, 0), 2},  // the clock was set back
    };
    for (const auto& [local, expected] : cases) {
        time->SetLocal(local);
        Frame();
        // A second frame on the same date shows that the change is not told again.
        Frame();
        EXPECT_EQ(changes, expected) << local.ToText();
    }
}

TEST_F(ShellTest, ASecondSingletonEndsItself) {
    // Instance only looks the controller up and doesn't create one, unlike
    // PersistentSceneRoot::Instance, which makes its node on demand.
    EXPECT_EQ(DateController::Instance(), nullptr);
    auto* first = Root()->AddChild()->Add<DateController>();
    Node* second = Root()->AddChild();
    second->Add<DateController>();
    EXPECT_TRUE(second->IsDestroyed());
    EXPECT_EQ(DateController::Instance(), first);
    first->GetNode()->Destroy();
    EXPECT_FALSE(DateController::Exists());
}

TEST_F(ShellTest, ThePersistentRootIsMadeAnewWhenItIsGone) {
    Node* root = PersistentSceneRoot::Instance();
    EXPECT_EQ(PersistentSceneRoot::Instance(), root);
    root->Destroy();
    EXPECT_NE(PersistentSceneRoot::Instance(), root);
}

struct TimerTest : AppTest {
    std::vector<float> Ticks;
    std::shared_ptr<PauseConditionedTimer> Make(bool ticksWhenStopped) {
        // Any single freeze factor stops this timer, and it ticks once a second. The handler
        // writes into the fixture, so the timer must not outlive it.
        auto timer = std::make_shared<PauseConditionedTimer>(
            [](TimerFreezeFactors factors) { return factors != TimerFreezeFactors::None; }, 1, ticksWhenStopped);
        timer->Tick.AddCall(timer.get(), [this](float seconds) { Ticks.push_back(seconds); });
        return timer;
    }
    void Seconds(double seconds) {
        // Twenty frames make a second, so 1.5 seconds are 30 frames. Rounding keeps a product that
        // lands just under a whole number from losing a frame.
        for (int i = 0; i < std::lround(seconds * 20); ++i) Frame(0.05);
    }
};

TEST_F(TimerTest, FrozenTimeDoesNotCount) {
    auto timer = Make(false);
    timer->SetTimerFreezeFactor(TimerFreezeFactors::AdsShown, true);
    timer->Start();
    Seconds(5);
    EXPECT_TRUE(Ticks.empty());
    timer->SetTimerFreezeFactor(TimerFreezeFactors::AdsShown, false);
    Seconds(2.5);
    // Only the 2.5 seconds after the thaw count. They give ticks at about 1 and 2, and each tick
    // carries the total time, not the step since the last one.
    ASSERT_EQ(Ticks.size(), 2u);
    EXPECT_NEAR(Ticks.back(), 2, 0.2);
    timer->SetTimerFreezeFactor(TimerFreezeFactors::AdsShown, false);  // changes nothing: no time is lost
    Seconds(1);
    // 3.5 seconds have run, yet the time reads about 3, because a running timer moves it on at
    // each tick and the last tick came at 3.
    EXPECT_NEAR(timer->Time(), 3, 0.2);
}

TEST_F(TimerTest, StoppingTellsTheTimeUpToThen) {
    auto timer = Make(true);
    timer->Start();
    // Starting a running timer again changes nothing; the tick count below would show a restart.
    timer->Start();
    Seconds(1.5);
    timer->SetTimerFreezeFactor(TimerFreezeFactors::ApplicationPaused, true);
    // One tick comes at 1 second and one at the freeze, which tells the unfinished part and brings
    // the time to 1.5.
    ASSERT_EQ(Ticks.size(), 2u);
    EXPECT_NEAR(Ticks.back(), 1.5, 0.1);
    Seconds(3);
    // The timer is already stopped by the freeze, so pausing it adds no further tick.
    timer->Pause();
    EXPECT_EQ(Ticks.size(), 2u);
    EXPECT_NEAR(timer->Time(), 1.5, 0.1);
    timer->Reset();
    EXPECT_EQ(timer->Time(), 0);
    // The predicate is empty and the interval is 0; this check doesn't tell which of the two is
    // refused.
    EXPECT_THROW(PauseConditionedTimer({}, 0, false), std::invalid_argument);
}

struct OrientationTest : AppTest {
    DeviceOrientationManager* Manager = nullptr;
    int Locks = 0;

    void Start(const char* device) {
        // The fixture's app ends before the new one is made. Assigning directly would keep both
        // alive while Make runs.
        app.reset();
        ApplicationOptions options;
        options.Device = DeviceProfile::Named(device);
        app = Make(std::move(options));
        Manager = Root()->AddChild()->Add<DeviceOrientationManager>();
        Manager->OnOrientationLocked.AddCall(Manager, [this](bool) { ++Locks; });
        Frame();
    }
    // Whether the screen lies on its side after the player has turned the device there and back.
    std::pair<bool, bool> Turn() {
        std::pair<bool, bool> turned;
        app->GetWindow().Turn(ScreenOrientation::LandscapeRight);
        Frame();
        turned.first = app->Device().Width > app->Device().Height;
        app->GetWindow().Turn(ScreenOrientation::Portrait);
        Frame();
        turned.second = app->Device().Width > app->Device().Height;
        return turned;
    }
};

TEST_F(OrientationTest, APhoneStaysUpright) {
    Start("phone");
    // The landscape lock has no effect on a phone, which stays upright through both turns.
    Manager->SetTabletLandscapeLocked(true);
    EXPECT_EQ(Turn(), std::pair(false, false));
    EXPECT_FALSE(Manager->IsAutorotationEnabled());
}

TEST_F(OrientationTest, ATabletTurnsUnlessSomebodyHoldsIt) {
    Start("tablet");
    EXPECT_EQ(Turn(), std::pair(true, false));
    Manager->LockOrientation(DeviceOrientationLockReason::Animation);
    // Locks are kept by reason: removing Animation leaves LoadGallery in force, and the screen is
    // free only after both are gone.
    Manager->LockOrientation(DeviceOrientationLockReason::LoadGallery);
    Manager->RemoveLockOrientation(DeviceOrientationLockReason::Animation);
    EXPECT_EQ(Turn(), std::pair(false, false));
    Manager->RemoveLockOrientation(DeviceOrientationLockReason::LoadGallery);
    EXPECT_EQ(Turn(), std::pair(true, false));
    // Two locks that overlap count as one locking, and releasing them raises no further event.
    EXPECT_EQ(Locks, 1);
    Manager->SetTabletLandscapeLocked(true);
    // With landscape locked, turning the device back to portrait no longer brings the screen
    // upright.
    EXPECT_EQ(Turn(), std::pair(true, true));
}

}  // namespace
}  // namespace vellicor::app
