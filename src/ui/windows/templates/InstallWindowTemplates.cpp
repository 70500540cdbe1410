#include "ui/windows/templates/InstallWindowTemplates.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "ui/windows/templates/MeWindowView.h"

namespace vellicor::ui {

void InstallWindowTemplateClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<TabBarController, TabBarButton, ToastController>();
    registry.Add<MeWindowView, MeWindowLayoutConfigurator>();
    registry.Add<MeWindowControlEmptySpace, MeWindowControlDefaultButton, MeWindowControlBigButton>();
}

}  // namespace vellicor::ui
