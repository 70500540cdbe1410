/*
 * Checks what a vibration turns into, on the desktop and on Android. On the desktop each vibration
 * becomes a line in the log. On Android the controller looks for the vibrator while it is
 * constructed and uses it in Vibrate, so the second test takes the native calls once after each
 * step. Which calls are right depends on the version of the system.
 */
#include "host/DesktopHost.h"
#include "presentation/haptics/AndroidVibrationSettings.h"
#include "tests/platform/BridgeTest.h"

namespace vellicor::presentation {
namespace {

using Vibration = platform::BridgeTest;

TEST_F(Vibration, TheDesktopNotesWhatAPhoneWouldFeel) {
    host::DesktopHost::Start();
    std::vector<std::string> log;
    App->GetLog().Listen([&](const std::string& text, const std::string&, LogKind) { log.push_back(text); });
    // Without settings the controller uses its defaults and says so, which is the first line
    // expected in the log.
    VibrationController vibration(nullptr);
    // Each pulse has a length and a strength up to 255. LightImpact has two pulses with no pause
    // between them.
    const std::pair<VibrationTypes, const char*> cases[] = {
        {VibrationTypes::Selection, "30 ms at 60"},
        {VibrationTypes::Success, "30 ms at 60, pause 30 ms, 80 ms at 255"},
        {VibrationTypes::Warning, "80 ms at 255, pause 30 ms, 40 ms at 120"},
        {VibrationTypes::Failure, "40 ms at 120, pause 30 ms, 80 ms at 255, pause 30 ms, 30 ms at 60"},
        {VibrationTypes::LightImpact, "30 ms at 60, 30 ms at 60"},
        {VibrationTypes::MediumImpact, "40 ms at 120"},
        {VibrationTypes::HeavyImpact, "80 ms at 255"},
        {VibrationTypes::RigidImpact, "20 ms at 255"},
        {VibrationTypes::SoftImpact, "80 ms at 40"},
    };
    std::vector<std::string> expected = {"AndroidVibrationSettings: not found, using defaults"};
    // None must leave no line, so nothing is added to the expected list for it.
    vibration.Vibrate(VibrationTypes::None, false);
    for (const auto& [type, felt] : cases) {
        vibration.Vibrate(type, type == VibrationTypes::Success);
        expected.push_back(std::string("vibration: ") + felt);
    }
    EXPECT_EQ(log, expected);
    EXPECT_TRUE(vibration.IsVibrationSupported());
}

TEST_F(Vibration, EachSystemIsAskedInItsOwnWay) {
    // The fake native side serves as every object the answers hand out, so all calls land in one
    // list.
    const auto object = std::dynamic_pointer_cast<platform::NativeObject>(Native->FindClass({}));
    // Warning is 80 ms at 255, a pause of 30 and 40 ms at 120. As a pattern that is 0 80 30 40,
    // starting with a wait of 0, with strengths 0 255 0 120; -1 means no repeat. System 25 takes
    // no strengths. From 31 the manager is asked first, and the old service only if it gives no
    // vibrator.
    const struct {
        int32_t Sdk;
        bool HasManager;
        platform::Calls Found, Vibrated;
    } cases[] = {
        {25, false, {"getSystemService(vibrator)"}, {"vibrate(0 80 30 40|-1)"}},
        {30, false, {"getSystemService(vibrator)"}, {"createWaveform(0 80 30 40|0 255 0 120|-1)", "vibrate(object)"}},
        {31,
         true,
         {"getSystemService(vibrator_manager)", "getDefaultVibrator()"},
         {"createWaveform(0 80 30 40|0 255 0 120|-1)", "vibrate(object)"}},
        {31,
         false,
         {"getSystemService(vibrator_manager)", "getDefaultVibrator()", "getSystemService(vibrator)"},
         {"createWaveform(0 80 30 40|0 255 0 120|-1)", "vibrate(object)"}},
    };
    for (const auto& c : cases) {
        // Replaces all answers, so nothing is left from the case before.
        Native->Answers = {{"SDK_INT", c.Sdk},
                           {"currentActivity", object},
                           {"getApplicationContext", object},
                           {"getSystemService", object},
                           {"getDefaultVibrator", c.HasManager ? object : nullptr},
                           {"hasVibrator", true},
                           {"createWaveform", object}};
        VibrationController vibration(std::make_shared<AndroidVibrationSettings>());
        platform::Calls found = {"currentActivity()", "getApplicationContext()", "SDK_INT()"};
        found.insert(found.end(), c.Found.begin(), c.Found.end());
        EXPECT_EQ(Native->TakeCalls(), found) << c.Sdk;
        vibration.Vibrate(VibrationTypes::Warning, true);
        platform::Calls vibrated = {"hasVibrator()"};
        vibrated.insert(vibrated.end(), c.Vibrated.begin(), c.Vibrated.end());
        EXPECT_EQ(Native->TakeCalls(), vibrated) << c.Sdk;
    }

    // A device without a vibrator stays still.
    Native->Answers["hasVibrator"] = false;
    VibrationController vibration(std::make_shared<AndroidVibrationSettings>());
    Native->TakeCalls();
    EXPECT_FALSE(vibration.IsVibrationSupported());
    vibration.Vibrate(VibrationTypes::Warning, false);
    // The device is asked anew by each of the two methods, and no waveform is made.
    EXPECT_EQ(Native->TakeCalls(), (platform::Calls{"hasVibrator()", "hasVibrator()"}));
    Native->Answers.clear();  // they hold the native side itself
}

}  // namespace
}  // namespace vellicor::presentation
