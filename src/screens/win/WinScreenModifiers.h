/*
 * Ties the common screen modifier templates to WinScreenView, which is only declared here because
 * its own header includes this one.
 */
#pragma once

#include "screens/common/ScreenModifiers.h"

namespace vellicor::screens {

class WinScreenView;

using IWinScreenModifier = ScreenModifier<WinScreenView>;
using WinScreenModifierCollection = ScreenModifierCollection<WinScreenView>;
using WinScreenModifierProvider = ScreenModifierProvider<WinScreenView>;

}  // namespace vellicor::screens
