/*
 * Applies a window's wish for multi-touch, undoes it later, and mirrors windows for Arabic.
 */
#include "ui/windows/core/WindowTools.h"

#include "engine/Application.h"
#include "engine/input/Input.h"

namespace vellicor::ui {

bool TakeMultiTouch(JexoUiMultiTouch mode) {
    Input& input = App().GetInput();
    bool was = input.MultiTouch();
    if (mode != JexoUiMultiTouch::Ignore) input.SetMultiTouch(mode == JexoUiMultiTouch::Enabled);
    return was;
}

void GiveBackMultiTouch(JexoUiMultiTouch mode, bool wasMultiTouch) {
    // Ignore changed nothing, so the current setting stays, even if something else has switched it
    // meanwhile.
    if (mode != JexoUiMultiTouch::Ignore) App().GetInput().SetMultiTouch(wasMultiTouch);
}

void MirrorFor(const ILocalizationListener& localization, Node* window) {
    // Sets all three axes, so any other scale on the window's node is lost.
    if (window) window->SetScale({localization.IsArabic() ? -1.f : 1.f, 1, 1});
}

}  // namespace vellicor::ui
