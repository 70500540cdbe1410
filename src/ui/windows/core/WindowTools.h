#pragma once

#include "ui/windows/core/IWindowController.h"

namespace vellicor::ui {

// Sets how many fingers the input takes, as a window wants it, and answers how it was before.
bool TakeMultiTouch(JexoUiMultiTouch mode);
void GiveBackMultiTouch(JexoUiMultiTouch mode, bool wasMultiTouch);

// Windows are mirrored as a whole for Arabic.
void MirrorFor(const ILocalizationListener& localization, Node* window);

}  // namespace vellicor::ui
