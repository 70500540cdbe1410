#include "screens/common/InstallCommonScreens.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "screens/common/FadeAnimation.h"
#include "screens/common/FadingButton.h"
#include "screens/common/JexoButton.h"
#include "screens/common/JexoRaycastButton.h"
#include "screens/common/JexoToggle.h"
#include "screens/common/LoadingWindowViewController.h"
#include "screens/common/MovingObject.h"
#include "screens/common/ResolutionDepended.h"
#include "screens/common/ScreenDissolve.h"

namespace vellicor::screens {

void InstallCommonScreenClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<JexoButton, JexoRaycastButton, JexoToggle, SettingsToggle, FadingButton, FadeAnimation>();
    registry.Add<LocalizedTextLayoutElement, ResolutionDependedLayoutElement, ResolutionDependedObject,
                 ContentWidthFitter>();
    registry
        .Add<LoadingWindowViewController, LoadingTextView, LoadingTextOffsets, MovingObject, RectTransformRatioFixer>();
    registry.Add<ScreenDissolve>();
}

}  // namespace vellicor::screens
