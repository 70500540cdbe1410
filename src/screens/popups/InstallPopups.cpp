#include "screens/popups/InstallPopups.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "screens/popups/NoInternetPopupView.h"

namespace vellicor::screens {

void InstallPopupClasses() {
    App().GetAssets().Registry().Add<NoInternetPopupView>();
}

}  // namespace vellicor::screens
