/*
 * Takes the player from the splash screen to the first level or the gallery. InitContainer
 * announces the splash window, restores hints and leaves the rest to Init one frame later. Init
 * starts today's goals and the main model, then tries the first level and loads the gallery if
 * that is refused. Today's goals may have to wait for the catalogue, so they are looked after by
 * an object that App() shares and not by the scene.
 */
#include "start/BootstrapSceneContext.h"

#include "app/analytics/EventsSenders.h"
#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "app/device/StatusBarWrapper.h"
#include "app/events/ITodaysGoalsWrapper.h"
#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "core/extensions/ComponentExtensions.h"
#include "engine/Log.h"
#include "levels/assets/AssetsManager.h"
#include "levels/catalogue/Orvil.h"
#include "levels/flow/ILevelOpener.h"
#include "levels/model/MainModel.h"
#include "platform/config/IConfigController.h"
#include "platform/utils/JexoUtils.h"
#include "savedata/player/PlayerData.h"
#include "savedata/sync/ISyncPermission.h"
#include "savedata/sync/RestoreHintsCommand.h"
#include "savedata/sync/SyncDataPoint.h"
#include "screens/main/tabs/LibraryAnalytics.h"

namespace vellicor::start {

using namespace app;

namespace {

// With cloud saves allowed, the hints come back when the cloud's record is applied.
void RestoreHintsWhenSyncDisabled() {
    // Restoring here as well would meet the hints that the cloud's record brings, so this path is
    // for players without cloud saves.
    if (OptionalService<savedata::ISyncPermission>().IsAllowed()) return;
    savedata::PlayerData& playerData = *ProjectContext::GetInstance<savedata::PlayerData>();
    auto& config = *ProjectContext::GetInstance<platform::IConfigController>();
    savedata::RestoreHintsCommand(playerData, config, playerData.RestoredHintsCountCache()).Execute();
}

// Starts today's goals once the regular catalogue is there, which may be after the scene has gone.
class TodaysGoalsStart : public Object {
public:
    void Begin() {
        _orvil = ProjectContext::GetInstance<levels::Orvil>();
        // A catalogue that is already there starts the goals at once, since waiting for its event
        // could mean waiting for one that has passed.
        if (_orvil->IsRegularCatalogInitialized()) return Start();
        _orvil->OnRegularCatalogInitialized().Add(this, &TodaysGoalsStart::Start);
    }

private:
    void Start() {
        // Unsubscribing first keeps a later catalogue event from starting the goals again. On the
        // direct path from Begin there is no subscription to remove.
        _orvil->OnRegularCatalogInitialized().Remove(this, &TodaysGoalsStart::Start);
        Contain([] { OptionalService<ITodaysGoalsWrapper>().Init(); });
    }

    Ref<levels::Orvil> _orvil;
};

}  // namespace

void BootstrapSceneContext::InitContainer() {
    // The base has to run first, as it fetches _jexoUtils, which the next line uses.
    BaseSceneContext::InitContainer();
    _jexoUtils->SetActiveScreenToModule(Constants::Windows::SplashWindow, true);
    ScreenManager::SetActualScreenId(Constants::Windows::SplashWindow);
    Contain(RestoreHintsWhenSyncDisabled);
    DelayFrames(
        this, [this] { Init(); }, 1);
}

void BootstrapSceneContext::Init() {
    _statusBarWrapper->Set(true, StatusBarStyle::Dark);
    App().Shared<TodaysGoalsStart>().Begin();
    // TryOpenFirstLevel reads its levels from this model, so the model is initialised before the
    // attempt.
    ProjectContext::GetInstance<levels::MainModel>()->Init();
    if (TryOpenFirstLevel()) return;
    ProjectContext::GetInstance<ScreenManager>()->LoadGalleryScreen({}, GalleryScreenType::Main,
                                                                    Constants::Windows::Loading);
}

// Returns true only if the level was opened. One completed level, a first level already started in
// this model, or a catalogue without a level at index 0 each send the player to the gallery
// instead.
bool BootstrapSceneContext::TryOpenFirstLevel() {
    Ref<levels::MainModel> mainModel = ProjectContext::GetInstance<levels::MainModel>();
    if (ProjectContext::GetInstance<savedata::PlayerData>()->CompletedLevelsCount() >= 1) return false;
    std::shared_ptr<levels::LevelModel> first = mainModel->GetLevels().TryGetLevelModelByGeneralIndex(0);
    if (mainModel->FirstLevelWasStarted || !first) return false;
    // The count of completed levels can be 0 although the first level has been played, so the
    // level's own record is asked too.
    if (first->Data->WasRestarted() || first->Data->IsCompleted) return false;
    Contain(screens::LibraryAnalytics::OnTutorialOpened);
    // Set before the game opens, so that coming back to this scene with the same model leads to
    // the gallery and not into the level again.
    mainModel->FirstLevelWasStarted = true;
    ProjectContext::GetInstance<levels::ILevelOpener>()->OpenGame(first, Constants::Windows::GalleryScreen);
    ProjectContext::GetInstance<levels::AssetsManager>()->PreloadLevels();
    savedata::SyncDataPoint::SyncRemoteToLocal();
    return true;
}

}  // namespace vellicor::start
