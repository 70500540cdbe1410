#pragma once

#include "ui/windows/core/IWindowController.h"
#include "ui/windows/templates/AbstractWindowContent.h"
#include "ui/windows/templates/MeWindowSettings.h"

namespace vellicor::ui {

class MeWindowControl;
class MeWindowGroupsController;

// A row of the "me" window, with its page.
struct MeWindowElementModel : Object {
    std::shared_ptr<MeWindowElementSettingsBase> Settings;
    std::shared_ptr<MeWindowGroupsController> GroupsController;
    std::function<void(MeWindowElementModel&)> PressActionInner;  // the window's own answer to a press
    Ref<MeWindowControl> SpawnedControl;
    Ref<AbstractWindowContent> SpawnedContent;  // null until it is first needed

    bool ShouldSpawnContent() const { return !SpawnedContent && Settings->GetContentTemplateFunc; }
    // With the animation that lies beside the page, if there is one.
    void ShowContentWithAnimation(Action onFinish);
    void HideContentWithAnimation(Action onFinish);
};

}  // namespace vellicor::ui
