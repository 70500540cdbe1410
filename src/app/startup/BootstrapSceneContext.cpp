/*
 * Takes the game from the splash screen to its first real one. InitContainer reports the splash
 * screen and restores hints, and a frame later Init prepares the model and loads the main gallery,
 * unless a first level has been opened. The base setup comes first, because _jexoUtils and
 * _statusBarWrapper are filled there.
 */
#include "app/startup/BootstrapSceneContext.h"

#include "app/common/Constants.h"
#include "app/startup/ScreenManager.h"
#include "app/startup/StatusBarWrapper.h"
#include "core/di/ProjectContext.h"
#include "core/extensions/ComponentExtensions.h"
#include "levels/model/MainModel.h"
#include "platform/config/IConfigController.h"
#include "platform/utils/JexoUtils.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::app {

namespace {

// Hints that the server gives back; with the cloud it is the player's saves that bring them.
void RestoreHints() {
    int hints = ProjectContext::GetInstance<platform::IConfigController>()->GetConfigValue("hints_add", 0);
    Ref<savedata::PlayerData> playerData = ProjectContext::GetInstance<savedata::PlayerData>();
    // Restores only a positive number that differs from the cached one: with 5 from the server, a
    // cache of 3 leads to RestoreHints(5) and a cache of 5 to nothing.
    if (hints > 0 && hints != playerData->RestoredHintsCountCache()) playerData->RestoreHints(hints);
}

}  // namespace

void BootstrapSceneContext::InitContainer() {
    BaseSceneContext::InitContainer();
    _jexoUtils->SetActiveScreenToModule(Constants::Windows::SplashWindow, true);
    ScreenManager::SetActualScreenId(Constants::Windows::SplashWindow);
    RestoreHints();
    // Lets InitContainer finish before Init sets up the model and changes the screen.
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
