/*
 * Makes the UI layer known to the rest of the program in two steps. InstallUiClasses adds
 * component and settings classes to the assets' registry, partly itself and partly through the
 * installers of banners, cards, popups, window templates and controls. InstallUi then loads the
 * settings for the controls and binds one UiElementsController made from them. The settings' class
 * is among those registered, so the classes have to be installed first.
 */
#include "ui/InstallUi.h"

#include "core/di/ContextBase.h"
#include "core/log/ELog.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "ui/banners/InstallBanners.h"
#include "ui/cards/Constants.h"
#include "ui/cards/InstallCards.h"
#include "ui/controls/DeviceSpecificComponent.h"
#include "ui/controls/DragListener.h"
#include "ui/controls/DynamicTimer.h"
#include "ui/controls/InstallControls.h"
#include "ui/controls/JexoAnimatedButton.h"
#include "ui/controls/LazyImageExt.h"
#include "ui/controls/MultiGraphicsButton.h"
#include "ui/controls/ResolutionDepended.h"
#include "ui/controls/SetupMainCameraToCanvas.h"
#include "ui/controls/ThemedButton.h"
#include "ui/controls/UiElementsController.h"
#include "ui/controls/UiElementsTheme.h"
#include "ui/windows/core/BackButtonListener.h"
#include "ui/windows/core/CanvasScalerUtil.h"
#include "ui/windows/core/CenterRectTransform.h"
#include "ui/windows/core/UiSceneSettings.h"
#include "ui/windows/core/UiSceneSettingsLazy.h"
#include "ui/windows/core/WindowsManager.h"
#include "ui/windows/layout/PercentOfParentHeight.h"
#include "ui/windows/layout/RawImageUtils.h"
#include "ui/windows/layout/SafeAreaFitter.h"
#include "ui/windows/popups/InstallPopups.h"
#include "ui/windows/templates/InstallWindowTemplates.h"
#include "ui/windows/transitions/ModalWindow.h"

namespace vellicor::ui {

// A new component or settings class of this layer has to be added here or in one of the installers
// called below, or the assets won't know it. App() must already have its assets.
void InstallUiClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<WindowsManager, DefaultBackButtonListener, CanvasScalerUtil, CenterRectTransform>();
    registry.Add<UiSceneSettings, UiSceneSettingsAggregate, UiSceneSettingsLazy>();
    registry.Add<SafeAreaBorders, SafeAreaContent, PercentOfParentHeight, RawImageUtils>();
    registry.Add<TransitionWindowBehaviour, ModalWindowBehaviour>();
    InstallWindowTemplateClasses();
    banners::InstallBannerClasses();
    cards::InstallCardClasses();
    InstallPopupClasses();

    InstallControlClasses();
    // UiElementsControllerScriptableSettings is the class that InstallUi asks the assets for.
    registry.Add<ThemeSettingsUiElements, UiElementsControllerScriptableSettings, UiElementsEmojisScriptableSettings>();
    registry.Add<JexoButtonLayout, JexoButtonStyle, JexoButtonSprite, JexoButtonThemeSprite>();
    registry.Add<JexoAnimatedButton, ThemedButton, MultiGraphicsButton, DragListener, DynamicTimer, LazyImageExt>();
    registry.Add<DeviceSpecificFloat, DeviceSpecificInt, DeviceSpecificVector2, DeviceSpecificGridLayoutSettings,
                 DeviceSpecificLayoutElementSettings, DeviceSpecificLayoutGroupSettings, DeviceSpecificRectTransform>();
    registry.Add<DeviceSpecificLayoutElementComponent, DeviceSpecificLayoutGroupComponent,
                 DeviceSpecificRectTransformComponent>();
    registry
        .Add<UiElementsResolutionDependedLayoutElement, UiElementsResolutionDependedObject, SetupMainCameraToCanvas>();
}

void InstallUi(core::ContextBase& context) {
    // Declares the log tags of controls and cards before the controller is created.
    for (const char* tag : {controls::Logs::Tag, cards::Logs::Tag}) ELog::Declare(ELogAttribute(tag));
    // The path and the class belong together: the asset stored there must be of the class named
    // here.
    auto settings = App().GetAssets().Get<UiElementsControllerScriptableSettings>("controls/Controls");
    // The context receives a shared pointer to a single controller, so whoever gets it from there
    // works with the same settings.
    context.Bind<UiElementsController>(std::make_shared<UiElementsController>(settings));
}

}  // namespace vellicor::ui
