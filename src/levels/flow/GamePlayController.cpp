/*
 * Takes a level from the request to the game screen, to be played, restarted or looked at again.
 * OpenGame first lets the modifiers settle the placement, then shows the loading window, loads the
 * level, then the scene, and opens the game window. OpenWin takes the same path without the
 * modifiers, the ads and the start events. Both meet in LoadLevel, where a method pointer chooses
 * how to go on. The callbacks hold a shared reference to the controller, so it outlives the
 * waiting between the steps.
 */
#include "levels/flow/GamePlayController.h"

#include "app/ads/IAdsVellicorManager.h"
#include "app/analytics/EventsSenders.h"
#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "app/events/IEventsAdapterApi.h"
#include "app/navigation/SceneHelper.h"
#include "engine/Log.h"
#include "game/events/VellicorGameEvents.h"
#include "game/modifiers/OpenGameModifiers.h"
#include "game/window/IGameWindowOpener.h"
#include "levels/model/MainModel.h"
#include "screens/common/LoadingTextProviderAggregator.h"
#include "screens/common/LoadingWindow.h"
#include "variants/animations/PieceMatchAnimationWrapper.h"

namespace vellicor::levels {

using app::OptionalService;
using app::ProjectScenes;
using app::SceneHelper;
using Windows = app::Constants::Windows;

namespace {

// Gives both texts or nothing, so that the loading window isn't handed an empty pair when the
// provider has none for this level.
std::optional<screens::LoadingTextData> LoadingTexts(int orvilId) {
    screens::LoadingTextData texts;
    auto& provider = OptionalService<screens::LoadingTextProviderAggregator>();
    if (!provider.TryGetTexts(orvilId, texts.Title, texts.Description)) return {};
    return texts;
}

}  // namespace

void GamePlayController::OpenGame(std::shared_ptr<LevelModel> level, bool isRestart, const std::string& placement,
                                  LevelOpeningCallbacks callbacks) {
    // Nothing opens until the modifiers call back, and the placement they hand over replaces the
    // caller's.
    ProjectContext::GetInstance<game::OpenGameModifiersProvider>()->Modify(
        level, placement, [self = Shared(this), level, isRestart, callbacks](const std::string& finalPlacement) {
            self->OpenGameInternal(level, isRestart, finalPlacement, callbacks);
        });
}

void GamePlayController::OpenGameInternal(std::shared_ptr<LevelModel> level, bool isRestart,
                                          const std::string& placement, LevelOpeningCallbacks callbacks) {
    _gameScreenPlacement = placement;
    Call(callbacks.OnStartClick);
    level->Data->Mode = LevelMode::Game;
    ProjectContext::GetInstance<variants::PieceMatchAnimationWrapper>()->WarmUp();
    // The loading window receives this as a callback and decides when loading begins. OpenWin, in
    // contrast, shows the window and starts loading itself.
    auto load = [self = Shared(this), level, isRestart, callbacks] {
        self->LoadLevel(level, callbacks, isRestart ? &GamePlayController::RestartGame : &GamePlayController::LoadGame);
    };
    ProjectContext::GetInstance<screens::LoadingWindow>()->Show(false, load, LoadingTexts(level->Data->OrvilId));
}

void GamePlayController::OpenWin(std::shared_ptr<LevelModel> level, const std::string& placement,
                                 LevelOpeningCallbacks callbacks) {
    _gameScreenPlacement = placement;
    // A level that isn't in process has its data cleared after loading, once the caller's own
    // callback has run. One in process keeps its state. The old callback moves into the lambda
    // before the lambda takes its place, so the wrapper calls the caller's function and not
    // itself.
    if (!level->Data->IsInProcess()) {
        callbacks.OnLevelLoaded = [level, onLevelLoaded = std::move(callbacks.OnLevelLoaded)] {
            Call(onLevelLoaded);
            level->Data->Clear();
        };
    }
    level->Data->Mode = LevelMode::Win;
    ProjectContext::GetInstance<screens::LoadingWindow>()->Show();
    LoadLevel(std::move(level), std::move(callbacks), &GamePlayController::LoadWin);
}

// Loads the level and then calls the given method with the loaded data. That method also receives
// the failure callbacks, because opening the game window can still fail after the level itself has
// loaded.
void GamePlayController::LoadLevel(std::shared_ptr<LevelModel> level, LevelOpeningCallbacks callbacks,
                                   void (GamePlayController::*onComplete)(const LevelLoadedData&,
                                                                          const LoadCallbacks&)) {
    LoadCallbacks load{{}, std::move(callbacks.OnLevelLoadFailed), std::move(callbacks.OnLoadFailedPopupClick)};
    // Copied while OnComplete is still empty, so the later steps get just the two failure
    // callbacks and the completion lambda doesn't contain itself.
    const LoadCallbacks failures = load;
    load.OnComplete = [self = Shared(this), onLevelLoaded = std::move(callbacks.OnLevelLoaded), onComplete,
                       failures](const LevelLoadedData& data) {
        // The caller hears of the loaded level before the scene changes. For OpenWin this is also
        // the moment when the data are cleared, so the game window opens with the cleared state.
        Call(onLevelLoaded);
        ((*self).*onComplete)(data, failures);
    };
    _loadLevelCommand->Execute(std::move(level), std::move(load));
}

// A restart is reported twice, first as a restart and then, through LoadGame, as a start like any
// other.
void GamePlayController::RestartGame(const LevelLoadedData& data, const LoadCallbacks& callbacks) {
    ProjectContext::GetInstance<game::VellicorGameEvents>()->LevelRestarted(data.Model.get());
    LoadGame(data, callbacks);
}

void GamePlayController::LoadGame(const LevelLoadedData& data, const LoadCallbacks& callbacks) {
    // Listeners are told before the current level changes, so they must use the model they are
    // given and not the main model's. The current level is set before the scene loads, so that it
    // is in place when the scene is ready.
    ProjectContext::GetInstance<game::VellicorGameEvents>()->LevelStartRequested(data.Model.get());
    ProjectContext::GetInstance<MainModel>()->CurrentLevelModel = data.Model;
    SceneHelper::LoadScene(ProjectScenes::Game,
                           [self = Shared(this), data, callbacks] { self->OnGameSceneLoaded(data, callbacks); });
}

void GamePlayController::OnGameSceneLoaded(const LevelLoadedData& data, const LoadCallbacks& callbacks) {
    auto& ads = OptionalService<app::IAdsVellicorManager>();
    ads.ShowBannerGameScreen(platform::JexoBannerPosition::bottom, app::Constants::AdsPlacements::Bottom);
    ads.ShowInterstitial(app::InterstitialKind::GameStart, Windows::GameScreen, {});
    // On failure the callbacks have already been told, so neither the screen's display nor the
    // start of the level is reported.
    if (!OpenGameWindow(data, callbacks)) return;
    SendGameScreenDisplay();
    const LevelModelData& level = *data.Model->Data;
    // Tutorials and levels completed before don't count as started for the events, just as
    // BaseLevelStrategy doesn't report their completion.
    if (level.IsTutorial() || level.IsCompleted) return;
    OptionalService<app::IEventsAdapterApi>().AnyLevelStarted(std::to_string(level.OrvilId),
                                                              static_cast<int>(level.Type));
}

// Looking at a picture leaves the main model's current level alone and sends no start request,
// because nothing is being played.
void GamePlayController::LoadWin(const LevelLoadedData& data, const LoadCallbacks& callbacks) {
    SceneHelper::LoadScene(ProjectScenes::Game, [self = Shared(this), data, callbacks] {
        if (self->OpenGameWindow(data, callbacks)) self->SendGameScreenDisplay();
    });
}

// A level that the game screen can't show has failed to load, as far as the player is concerned.
bool GamePlayController::OpenGameWindow(const LevelLoadedData& data, const LoadCallbacks& callbacks) {
    try {
        if (OptionalService<game::IGameWindowOpener>().Open({data.LevelObject})) return true;
        // A refusal is turned into an exception, so that it shares the handler below with an
        // opener that throws.
        throw std::runtime_error("the game screen can't be made");
    } catch (const std::exception& error) {
        LogCurrentException();
        // The caught error ends with this handler, so a new one carries its message on to the
        // failure callbacks.
        LoadLevelCommand::Fail(data.Model, callbacks, std::make_shared<std::runtime_error>(error.what()));
        return false;
    }
}

void GamePlayController::SendGameScreenDisplay() {
    // The exchange empties the stored placement, so each one is reported once at most. The next
    // opening stores its own.
    OptionalService<app::IScreenEventsSender>().SendDisplay(Windows::GameScreen,
                                                            std::exchange(_gameScreenPlacement, {}));
}

}  // namespace vellicor::levels
