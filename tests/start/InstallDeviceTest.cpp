/*
 * Runs steps of the device's installation against a fake native side whose answers and failures
 * each test sets. Both tests let a native call throw and expect the failure to be reported or
 * logged, not passed on to the caller.
 */
#include "app/device/FrameRateConfigurator.h"
#include "core/di/ContextBase.h"
#include "engine/input/Input.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "start/InstallDevice.h"
#include "tests/platform/BridgeTest.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::start {
namespace {

using namespace app;

struct InstallDeviceTest : platform::BridgeTest {};

TEST_F(InstallDeviceTest, AFailedUpdateIsReportedAndStopsNothing) {
    platform::TalvenorAnalytics::OnBeforeSplashScreen();
    Native->Answers["IsUpdateReadyToInstall"] = true;
    // Plays the part of an installation that fails on the device.
    Native->Actions["InstallUpdate"] = [](const platform::NativeArgs&) { throw platform::NativeCallError("no space"); };
    ContextBase context;
    InstallApplicationUpdate(context);
    // The installation went on after the failure, as multi-touch has been switched off.
    EXPECT_FALSE(App->GetInput().MultiTouch());
    std::vector<std::string> reports = Native->TakeReports();
    ASSERT_EQ(reports.size(), 1u);
    for (const char* part : {"in_app_update", "invalid_usage", "InAppUpdate", "no space"}) {
        EXPECT_NE(reports[0].find(part), std::string::npos) << reports[0];
    }
}

TEST_F(InstallDeviceTest, TheDeviceIsAskedForSixtyFramesASecond) {
    // The message is announced here but comes only with the second call below, once the native
    // method throws.
    ExpectLogged("[framerate] Failed to set preferred refresh rate: a screen of 90");
    FrameRateConfigurator::OnInitializeBeforeSplashScreen();
    EXPECT_EQ(Native->TakeCalls(), platform::Calls{"SetPreferredRefreshRate(60.000000)"});
    Native->Actions["SetPreferredRefreshRate"] = [](const platform::NativeArgs&) {
        throw platform::NativeCallError("a screen of 90");
    };
    FrameRateConfigurator::OnInitializeBeforeSplashScreen();
}

}  // namespace
}  // namespace vellicor::start
