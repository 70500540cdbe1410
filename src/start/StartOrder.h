#pragma once

#include <vector>

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::start {

// Tells the assets about every component and settings class that templates may name.
void InstallClasses();

// A service, or a few that belong together, with the function that installs or starts it.
struct StartRow {
    int Frame;
    const char* Name;
    void (*Install)(core::ContextBase& context);
};

// Everything that the game consists of, in the order in which it starts. Frame 0 is the very first one; the others are
// counted from the moment at which the player's groups in the A/B tests are known.
const std::vector<StartRow>& StartOrder();

// Runs the rows of one frame. If a row throws, its name is logged and the exception passed on, which ends the start.
void RunStartFrame(const std::vector<StartRow>& rows, int frame, core::ContextBase& context);

}  // namespace vellicor::start
