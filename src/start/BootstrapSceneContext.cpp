#include "start/BootstrapSceneContext.h"

#include "app/analytics/EventsSenders.h"
#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "app/device/StatusBarWrapper.h"
#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "core/extensions/ComponentExtensions.h"
#include "levels/assets/AssetsManager.h"
#include "levels/flow/ILevelOpener.h"
#include "levels/model/MainModel.h"
#include "platform/config/IConfigController.h"
#include "platform/utils/JexoUtils.h"
#include "savedata/player/PlayerData.h"
#include "savedata/sync/SyncDataPoint.h"

namespace vellicor::start {

using namespace app;

namespace {

// Hints that the server gives back; with the cloud it is the player's saves that bring them.
void RestoreHints() {
    int hints = ProjectContext::GetInstance<platform::IConfigController>()->GetConfigValue("hints_add", 0);
    Ref<savedata::PlayerData> playerData = ProjectContext::GetInstance<savedata::PlayerData>();
    if (hints > 0 && hints != playerData->RestoredHintsCountCache()) playerData->RestoreHints(hints);
}

}  // namespace

void BootstrapSceneContext::InitContainer() {
    BaseSceneContext::InitContainer();
    _jexoUtils->SetActiveScreenToModule(Constants::Windows::SplashWindow, true);
    ScreenManager::SetActualScreenId(Constants::Windows::SplashWindow);
    RestoreHints();
    DelayFrames(
        this, [this] { Init(); }, 1);
}

void BootstrapSceneContext::Init() {
    _statusBarWrapper->Set(true, StatusBarStyle::Dark);
    ProjectContext::GetInstance<levels::MainModel>()->Init();
    if (TryOpenFirstLevel()) return;
    ProjectContext::GetInstance<ScreenManager>()->LoadGalleryScreen({}, GalleryScreenType::Main,
                                                                    Constants::Windows::Loading);
}

bool BootstrapSceneContext::TryOpenFirstLevel() {
    Ref<levels::MainModel> mainModel = ProjectContext::GetInstance<levels::MainModel>();
    if (ProjectContext::GetInstance<savedata::PlayerData>()->CompletedLevelsCount() >= 1) return false;
    std::shared_ptr<levels::LevelModel> first = mainModel->GetLevels().TryGetLevelModelByGeneralIndex(0);
    if (mainModel->FirstLevelWasStarted || !first) return false;
    if (first->Data->WasRestarted() || first->Data->IsCompleted) return false;
    OptionalService<IScreenEventsSender>().SendAction(Constants::Windows::GalleryScreen, "level_start");
    mainModel->FirstLevelWasStarted = true;
    ProjectContext::GetInstance<levels::ILevelOpener>()->OpenGame(first, Constants::Windows::GalleryScreen);
    ProjectContext::GetInstance<levels::AssetsManager>()->PreloadLevels();
    savedata::SyncDataPoint::SyncRemoteToLocal();
    return true;
}

}  // namespace vellicor::start
