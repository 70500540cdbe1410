#include "app/startup/BootstrapSceneContext.h"

#include "app/common/Constants.h"
#include "app/startup/ScreenManager.h"
#include "app/startup/StatusBarWrapper.h"
#include "core/di/ProjectContext.h"
#include "core/extensions/ComponentExtensions.h"
#include "levels/model/MainModel.h"
#include "platform/utils/JexoUtils.h"

namespace vellicor::app {

void BootstrapSceneContext::InitContainer() {
    BaseSceneContext::InitContainer();
    _jexoUtils->SetActiveScreenToModule(Constants::Windows::SplashWindow, true);
    ScreenManager::SetActualScreenId(Constants::Windows::SplashWindow);
    DelayFrames(this, [this] { Init(); }, 1);
}

void BootstrapSceneContext::Init() {
    _statusBarWrapper->Set(true, StatusBarStyle::Dark);
    ProjectContext::GetInstance<levels::MainModel>()->Init();
    if (TryOpenFirstLevel()) return;
    ProjectContext::GetInstance<ScreenManager>()->LoadGalleryScreen({}, GalleryScreenType::Main,
                                                                   Constants::Windows::Loading);
}

bool BootstrapSceneContext::TryOpenFirstLevel() {
    return false;
}

}  // namespace vellicor::app
