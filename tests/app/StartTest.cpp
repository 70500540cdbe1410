#include <gtest/gtest.h>

#include "tests/support/Game.h"
#include "tests/support/Player.h"

namespace vellicor::app {

TEST(Start, TheGameComesOnStageOnEveryDeviceAndAgain) {
    for (const DeviceProfile& device : DeviceProfile::All()) {
        tests::Player player({.Device = device.Name, .Begin = tests::BeginGame});
        player.WaitFor("Vellicor");
        player.Restart();
        player.WaitFor("Vellicor");
    }
}

}  // namespace vellicor::app
