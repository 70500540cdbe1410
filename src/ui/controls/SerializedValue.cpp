/*
 * Works out the form factor anew on each call: tablets by their orientation, phones by the
 * reference height of the window manager's canvas. A turned tablet therefore gets its other value
 * at the next call.
 */
#include "ui/controls/SerializedValue.h"

#include "core/di/ProjectContext.h"
#include "core/screen/ScreenUtils.h"
#include "engine/drawing/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::ui {

FormFactor CurrentFormFactor() {
    if (ScreenUtils::IsTablet()) {
        return ScreenUtils::IsLandscape() ? FormFactor::TabletLandscape : FormFactor::TabletPortrait;
    }
    Ref<WindowsManager> manager = ProjectContext::TryGetInstance<WindowsManager>();
    Canvas* canvas = manager ? manager->GetCanvas() : nullptr;
    auto* scaler = canvas ? canvas->Get<CanvasScaler>() : nullptr;
    // Without a manager, canvas or scaler, or at exactly the reference height, it is an ordinary
    // phone.
    bool isTall = scaler && scaler->ReferenceResolution().y > ScreenUtils::PhoneReferenceResolution.y;
    return isTall ? FormFactor::TallPhone : FormFactor::Phone;
}

}  // namespace vellicor::ui
