/*
 * Loads the gallery at its last active screen and passes on the id of the window on top, or an
 * empty text if there is none. Without a screen manager it does nothing.
 */
#include "liveops/adapters/StartScreen.h"

#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "screens/main/MainWindowController.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::adapters {

void ReturnToGallery() {
    const auto windows = ProjectContext::TryGetInstance<ui::WindowsManager>();
    const auto screenManager = ProjectContext::TryGetInstance<app::ScreenManager>();
    ui::IWindowController* top = windows ? windows->GetTop() : nullptr;
    if (!screenManager || dynamic_cast<screens::MainWindowController*>(top)) return;
    screenManager->LoadGalleryScreen({}, app::GalleryScreenType::LastActive, top ? top->ScreenId() : "");
}

}  // namespace vellicor::adapters
