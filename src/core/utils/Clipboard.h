#pragma once

#include <string>

#include "engine/Namespaces.h"

namespace vellicor::core {

// The text on the desktop's clipboard. An application without a display has a clipboard of its own.
struct Clipboard {
    static void Set(const std::string& text);
    static std::string Get();
};

}  // namespace vellicor::core
