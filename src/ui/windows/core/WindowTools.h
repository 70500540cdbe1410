#pragma once

#include "ui/windows/core/IWindowController.h"

namespace vellicor::ui {

// Switches multi-touch as a window asks, and returns the previous setting.
bool TakeMultiTouch(JexoUiMultiTouch mode);
void GiveBackMultiTouch(JexoUiMultiTouch mode, bool wasMultiTouch);

// Windows are mirrored as a whole for Arabic.
void MirrorFor(const ILocalizationListener& localization, Node* window);

}  // namespace vellicor::ui
