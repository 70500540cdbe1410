#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {
namespace {

// The data folders of the two devices change places, and the cloud stays with the one in use.
void SwitchDevice(Tour& tour, StepValue) {
    namespace fs = std::filesystem;
    tour.Stop();
    const fs::path inUse = tour.DataFolder(), other = inUse.string() + "-other", putAway = inUse.string() + "-away";
    fs::create_directories(other);
    if (fs::exists(inUse / "cloud")) fs::rename(inUse / "cloud", other / "cloud");
    fs::rename(inUse, putAway);
    fs::rename(other, inUse);
    fs::rename(putAway, other);
    tour.Skip(60);
    tour.Start();
}

const Steps CloudSteps("The cloud", {{"other-device",
                                      "closes the game and opens it on the player's other device, where it is new at "
                                      "first; both share the cloud",
                                      SwitchDevice}});

}  // namespace
}  // namespace vellicor::tests
