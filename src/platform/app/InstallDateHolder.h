#pragma once

#include <functional>

#include "engine/DateTime.h"

namespace vellicor::platform {

// The date of the installation: asked for in the first run and read back in all later ones.
struct InstallDateHolder {
    explicit InstallDateHolder(const std::function<DateTime()>& source);
    static void Store(DateTime date);  // for the later runs

    DateTime Value;
};

}  // namespace vellicor::platform
