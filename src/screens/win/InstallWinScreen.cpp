#include "screens/win/InstallWinScreen.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "screens/win/WinScreenView.h"

namespace vellicor::screens {

void InstallWinScreenClasses() {
    App().GetAssets().Registry().Add<WinScreenView, PicturePlace>();
}

}  // namespace vellicor::screens
