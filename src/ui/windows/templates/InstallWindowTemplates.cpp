/*
 * Registers the component classes of these windows, and separately loads the two shared templates
 * and binds them as one object, so that whoever resolves it gets both.
 */
#include "ui/windows/templates/InstallWindowTemplates.h"

#include "core/di/ContextBase.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "ui/windows/templates/MeWindowView.h"

namespace vellicor::ui {

void InstallWindowTemplateClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<TabBarController, TabBarButton, ToastController>();
    registry.Add<MeWindowView, MeWindowLayoutConfigurator>();
    // These are the concrete rows. Their bases, MeWindowControl and MeWindowControlButton, have
    // pure virtual methods and cannot be made themselves.
    registry.Add<MeWindowControlEmptySpace, MeWindowControlDefaultButton, MeWindowControlBigButton>();
}

void InstallWindowTemplates(core::ContextBase& context) {
    auto templates = std::make_shared<WindowTemplates>();
    templates->TabBar = App().GetAssets().Get<Template>("main/TabBar");
    templates->Toast = App().GetAssets().Get<Template>("ui/toast");
    context.Bind<WindowTemplates>(templates);
}

}  // namespace vellicor::ui
