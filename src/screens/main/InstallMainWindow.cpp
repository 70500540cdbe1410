#include "screens/main/InstallMainWindow.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "screens/main/MainWindowView.h"
#include "screens/main/tabs/TabBar.h"

namespace vellicor::screens {

void InstallMainWindowClasses() {
    App().GetAssets().Registry().Add<MainWindowView, LevelPicture, TabBar>();
}

}  // namespace vellicor::screens
