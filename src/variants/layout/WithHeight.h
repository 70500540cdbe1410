#pragma once

#include "ui/controls/LayoutSettings.h"

namespace vellicor::variants {

// Returns a copy of the settings with this least and preferred height.
inline ui::LayoutElementSettings WithHeight(ui::LayoutElementSettings element, float height) {
    element.MinHeight = element.PreferredHeight = height;
    return element;
}

}  // namespace vellicor::variants
