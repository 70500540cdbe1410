#pragma once

#include <functional>
#include <string_view>

#include "engine/Namespaces.h"

namespace vellicor::core {

// The network of this machine. The built-in servers don't need it; once the game has called a server elsewhere, the
// device has a connection only while this has one. Kept in App().Shared.
struct MachineNetwork {
    bool IsNeeded = false;
    std::function<bool()> IsUp = &IsAnyInterfaceUp;

    void NoteCall(std::string_view url) { IsNeeded = IsNeeded || !IsOfThisMachine(url); }

    static bool IsAnyInterfaceUp();
    static bool IsOfThisMachine(std::string_view url);
};

}  // namespace vellicor::core
