/*
 * Takes a level from the player's choice to the open game screen, either to be played or to be
 * shown as finished. Both ways put up the loading window, run the load command, load the game
 * scene and then open the window; which of them goes on after the command is decided by a method
 * pointer handed to LoadLevel. Playing also passes through the modifiers, sends the start events
 * and asks for ads. The placement is remembered from the start until the display event is sent,
 * and failure callbacks travel along to the last step.
 */
#include "game/window/GamePlayController.h"

#include "app/ads/IAdsVellicorManager.h"
#include "app/analytics/EventsSenders.h"
#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "app/events/IEventsAdapterApi.h"
#include "app/loading/LoadingTextProviderAggregator.h"
#include "app/loading/LoadingWindow.h"
#include "app/navigation/SceneHelper.h"
#include "engine/Log.h"
#include "game/events/VellicorGameEvents.h"
#include "game/modifiers/OpenGameModifiers.h"
#include "game/pieces/PieceMatchAnimationWrapper.h"
#include "game/window/GameWindowController.h"
#include "levels/model/MainModel.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::game {

using app::OptionalService;
using app::ProjectScenes;
using app::SceneHelper;
using Windows = app::Constants::Windows;

namespace {

std::optional<app::LoadingTextData> LoadingTexts(int orvilId) {
    app::LoadingTextData texts;
    auto& provider = OptionalService<app::LoadingTextProviderAggregator>();
    bool hasTexts = false;
    // If the provider throws, hasTexts stays false and the loading window gets no texts, even if a
    // title was already filled in.
    Contain([&] { hasTexts = provider.TryGetTexts(orvilId, texts.Title, texts.Description); });
    return hasTexts ? std::optional(texts) : std::nullopt;
}

}  // namespace

void GamePlayController::OpenGame(std::shared_ptr<levels::LevelModel> level, bool isRestart,
                                  const std::string& placement, LevelOpeningCallbacks callbacks) {
    // The modifiers get the placement and hand back the one to use, so the opening goes on in
    // their callback and not after this call.
    ProjectContext::GetInstance<OpenGameModifiersProvider>()->Modify(
        level, placement, [self = Shared(this), level, isRestart, callbacks](const std::string& finalPlacement) {
            self->OpenGameInternal(level, isRestart, finalPlacement, callbacks);
        });
}

void GamePlayController::OpenGameInternal(std::shared_ptr<levels::LevelModel> level, bool isRestart,
                                          const std::string& placement, LevelOpeningCallbacks callbacks) {
    _gameScreenPlacement = placement;
    // An error in the caller's click handler is contained and doesn't keep the level from opening.
    Contain([&] { Call(callbacks.OnStartClick); });
    // WinHandlerDefault::IsGame reads this mode later to decide whether an interstitial and the
    // win screen follow.
    level->Data->Mode = levels::LevelMode::Game;
    ProjectContext::GetInstance<PieceMatchAnimationWrapper>()->WarmUp();
    auto load = [self = Shared(this), level, isRestart, callbacks] {
        self->LoadLevel(level, callbacks, isRestart ? &GamePlayController::RestartGame : &GamePlayController::LoadGame);
    };
    // The load is handed to the loading window as a callback, whereas OpenWin shows the window and
    // starts loading itself.
    ProjectContext::GetInstance<app::LoadingWindow>()->Show(false, load, LoadingTexts(level->Data->OrvilId));
}

void GamePlayController::OpenWin(std::shared_ptr<levels::LevelModel> level, const std::string& placement,
                                 LevelOpeningCallbacks callbacks) {
    _gameScreenPlacement = placement;
    // Checked now, before loading, and not when the load is done. The wrapper takes over the
    // caller's callback and runs it first, so that callback still sees the data before it is
    // cleared.
    if (!level->Data->IsInProcess()) {
        callbacks.OnLevelLoaded = [level, onLevelLoaded = std::move(callbacks.OnLevelLoaded)] {
            Call(onLevelLoaded);
            level->Data->Clear();
        };
    }
    level->Data->Mode = levels::LevelMode::Win;
    ProjectContext::GetInstance<app::LoadingWindow>()->Show();
    LoadLevel(std::move(level), std::move(callbacks), &GamePlayController::LoadWin);
}

void GamePlayController::LoadLevel(std::shared_ptr<levels::LevelModel> level, LevelOpeningCallbacks callbacks,
                                   void (GamePlayController::*onComplete)(const levels::LevelLoadedData&,
                                                                          const LoadCallbacks&)) {
    LoadCallbacks load{{}, std::move(callbacks.OnLevelLoadFailed), std::move(callbacks.OnLoadFailedPopupClick)};
    // Copied while OnComplete is still empty: the later steps need just the two failure callbacks,
    // for a window that can't be opened after the load has succeeded.
    const LoadCallbacks failures = load;
    load.OnComplete = [self = Shared(this), onLevelLoaded = std::move(callbacks.OnLevelLoaded), onComplete,
                       failures](const levels::LevelLoadedData& data) {
        Call(onLevelLoaded);
        ((*self).*onComplete)(data, failures);
    };
    _loadLevelCommand->Execute(std::move(level), std::move(load));
}

// A restart sends its own event and then the usual start request as well.
void GamePlayController::RestartGame(const levels::LevelLoadedData& data, const LoadCallbacks& callbacks) {
    ProjectContext::GetInstance<VellicorGameEvents>()->LevelRestarted(data.Model.get());
    LoadGame(data, callbacks);
}

void GamePlayController::LoadGame(const levels::LevelLoadedData& data, const LoadCallbacks& callbacks) {
    ProjectContext::GetInstance<VellicorGameEvents>()->LevelStartRequested(data.Model.get());
    // Set before the scene loads, because the parts of the game screen, such as the navigation
    // bar, take the level from the main model.
    ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel = data.Model;
    SceneHelper::LoadScene(ProjectScenes::Game,
                           [self = Shared(this), data, callbacks] { self->OnGameSceneLoaded(data, callbacks); });
}

void GamePlayController::OnGameSceneLoaded(const levels::LevelLoadedData& data, const LoadCallbacks& callbacks) {
    auto& ads = OptionalService<app::IAdsVellicorManager>();
    ads.ShowBannerGameScreen(platform::JexoBannerPosition::bottom, app::Constants::AdsPlacements::Bottom);
    ads.ShowInterstitial(app::InterstitialKind::GameStart, Windows::GameScreen, {});
    // The ads have been asked for by now, but a screen that didn't open sends neither a display
    // event nor a level start. The failure has already been reported in OpenGameWindow.
    if (!OpenGameWindow(data, callbacks)) return;
    SendGameScreenDisplay();
    const levels::LevelModelData& level = *data.Model->Data;
    // Tutorials and levels completed before don't count as started for the events adapter.
    if (level.IsTutorial() || level.IsCompleted) return;
    OptionalService<app::IEventsAdapterApi>().AnyLevelStarted(std::to_string(level.OrvilId),
                                                              static_cast<int>(level.Type));
}

void GamePlayController::LoadWin(const levels::LevelLoadedData& data, const LoadCallbacks& callbacks) {
    SceneHelper::LoadScene(ProjectScenes::Game, [self = Shared(this), data, callbacks] {
        // A finished picture is only looked at, so its display is sent, but no start event and no
        // request for ads.
        if (self->OpenGameWindow(data, callbacks)) self->SendGameScreenDisplay();
    });
}

// A level that the game screen can't show has failed to load, as far as the player is concerned.
bool GamePlayController::OpenGameWindow(const levels::LevelLoadedData& data, const LoadCallbacks& callbacks) {
    try {
        const auto windows = ProjectContext::GetInstance<ui::WindowsManager>();
        if (windows->Open<GameWindowController>(GameWindowSettings{data.LevelObject}, false)) return true;
        // A null window becomes an exception, so that both kinds of failure take the same way
        // through the handler below: logged, then passed to the load command's Fail with the
        // message.
        throw std::runtime_error("the game screen can't be made");
    } catch (const std::exception& error) {
        LogCurrentException();
        levels::LoadLevelCommand::Fail(data.Model, callbacks, std::make_shared<std::runtime_error>(error.what()));
        return false;
    }
}

void GamePlayController::SendGameScreenDisplay() {
    // The exchange empties the placement, so it is reported with one display and can't leak into
    // the next.
    OptionalService<app::IScreenEventsSender>().SendDisplay(Windows::GameScreen,
                                                            std::exchange(_gameScreenPlacement, {}));
}

}  // namespace vellicor::game
