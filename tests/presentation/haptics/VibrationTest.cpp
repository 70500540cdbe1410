#include "presentation/haptics/AndroidVibrationSettings.h"
#include "tests/platform/BridgeTest.h"

namespace vellicor::presentation {
namespace {

using Vibration = platform::BridgeTest;

TEST_F(Vibration, VibrationsAreNotedAsThePhoneWouldFeelThem) {
    std::vector<std::string> log;
    App->GetLog().Listen([&](const std::string& text, const std::string&, LogKind) { log.push_back(text); });
    VibrationController vibration(nullptr);
    const struct {
        VibrationTypes Type;
        const char* Felt;
    } cases[] = {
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
    vibration.Vibrate(VibrationTypes::None, false);
    for (const auto& c : cases) {
        vibration.Vibrate(c.Type, c.Type == VibrationTypes::Success);
        expected.push_back("vibration " + EnumName(c.Type) + ": " + c.Felt);
    }
    EXPECT_EQ(log, expected);
    EXPECT_TRUE(vibration.IsVibrationSupported());

    // Of one's own settings.
    auto settings = std::make_shared<AndroidVibrationSettings>();
    settings->heavyDuration = 50;
    EXPECT_EQ(settings->WaveformOf(VibrationTypes::HeavyImpact).Timings, (std::vector<int64_t>{0, 50}));
}

}  // namespace
}  // namespace vellicor::presentation
