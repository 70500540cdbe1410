#include "ui/windows/popups/InstallPopups.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "ui/windows/popups/JexoLoadingScreen.h"
#include "ui/windows/popups/JexoPopupAnimation.h"
#include "ui/windows/popups/JexoPopupView.h"
#include "ui/windows/popups/JexoSliderPopupController.h"
#include "ui/windows/popups/LoadingScreen.h"
#include "ui/windows/popups/SlidedPopUpVc.h"

namespace vellicor::ui {

void InstallPopupClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<JexoPopupView, JexoPopupLayoutBuilder, JexoPopupAnimation, JexoPopupCustomContentSimple>();
    registry.Add<PopupStack, Pager, PageDots, SlidedPages>();
    registry.Add<JexoSliderPopupController, JexoSliderPageVcVariantsScriptable, JexoSliderPageVcContentTemplatePlusText,
                 JexoSliderPageContentSimpleConfigurable>();
    registry.Add<JexoLoadingScreenView, LoadingScreen>();
}

}  // namespace vellicor::ui
