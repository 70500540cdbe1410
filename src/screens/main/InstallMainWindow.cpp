#include "screens/main/InstallMainWindow.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "screens/main/MainWindowView.h"

namespace vellicor::screens {

void InstallMainWindowClasses() {
    App().GetAssets().Registry().Add<MainWindowView, LevelPicture>();
}

}  // namespace vellicor::screens
