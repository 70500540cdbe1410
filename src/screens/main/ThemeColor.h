#pragma once

#include <string>

#include "presentation/themes/IColorSource.h"

namespace vellicor::screens {

// Returns the theme's colour of a key, for graphics whose colour is set by code.
inline Color ThemeColor(const std::string& key) {
    return presentation::IColorSource::Global()->FindColor(key).value_or(White);
}

}  // namespace vellicor::screens
