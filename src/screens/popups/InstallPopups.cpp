/*
 * Registers the view components of three popups with the asset registry, so that assets which
 * contain them can be built.
 */
#include "screens/popups/InstallPopups.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "screens/popups/LocalLoadingWindow.h"
#include "screens/popups/NoInternetPopupView.h"
#include "screens/popups/SomethingWrongPopup.h"

namespace vellicor::screens {

void InstallPopupClasses() {
    App().GetAssets().Registry().Add<NoInternetPopupView, SomethingWrongPopupView, LocalLoadingWindowView>();
}

}  // namespace vellicor::screens
