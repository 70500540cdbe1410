/*
 * Brings the player to the gallery and takes them back out of a level. LoadGalleryScreen stores
 * its request in _gallery, and OpenWhenInMenu runs OpenGallery at once or from the callback of
 * loading the menu scene. The player's whereabouts are held by App() rather than by the manager,
 * and the getters read them from there. Leaving a level is left to the strategy registered for its
 * type.
 */
#include "app/startup/ScreenManager.h"

#include "app/analytics/EventsSenders.h"
#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "app/startup/BaseSceneContext.h"
#include "app/startup/SceneHelper.h"
#include "app/startup/StatusBarWrapper.h"
#include "engine/Scenes.h"
#include "levels/flow/LevelStrategyRegistry.h"
#include "levels/model/LevelModel.h"
#include "screens/common/LoadingWindow.h"
#include "screens/main/MainWindowController.h"

namespace vellicor::app {

namespace {

constexpr float BackKeyPause = 0.3f;  // seconds after the gallery has opened

void OpenMainWindow() {
    ProjectContext::GetInstance<ui::WindowsManager>()->Open<screens::MainWindowController>(false);
}

// Where the player is.
struct Whereabouts {
    GalleryScreenType LastActiveGalleryScreen = GalleryScreenType::Main;
    ScreenType CurrentScreen = ScreenType::Library;
    std::string ActualScreenId;
};

Whereabouts& Player() {
    return App().Shared<Whereabouts>();
}

}  // namespace

ScreenManager::ScreenManager(std::shared_ptr<levels::LevelStrategyRegistry> levelStrategyRegistry)
    : _levelStrategyRegistry(std::move(levelStrategyRegistry)) {}
ScreenManager::~ScreenManager() = default;

GalleryScreenType ScreenManager::LastActiveGalleryScreen() {
    return Player().LastActiveGalleryScreen;
}
ScreenType ScreenManager::CurrentScreen() {
    return Player().CurrentScreen;
}
const std::string& ScreenManager::ActualScreenId() {
    return Player().ActualScreenId;
}
void ScreenManager::SetActualScreenId(std::string screenId) {
    Player().ActualScreenId = std::move(screenId);
}

// The screen counts as current from this moment, even while the menu scene is still to be loaded.
void ScreenManager::OpenWhenInMenu(ScreenType screen, void (ScreenManager::*open)()) {
    Player().CurrentScreen = screen;
    // A load under way counts as not being in the menu, so the screen then opens from the callback
    // of a new LoadScene.
    bool isInMenu = SceneHelper::CurrentScene() == ProjectScenes::Menu && !App().GetScenes().IsLoading();
    if (isInMenu) return (this->*open)();
    SceneHelper::LoadScene(ProjectScenes::Menu, [me = Ref(this), open] { ((*me).*open)(); });
}

// ---- The gallery ----

void ScreenManager::LoadGalleryScreen(std::function<void()> onLoaded, GalleryScreenType screen,
                                      const std::string& sourceScreenId) {
    // The request is kept here because OpenGallery takes no arguments and may run only after the
    // scene has been loaded.
    _gallery = {std::move(onLoaded), screen, sourceScreenId};
    BaseSceneContext::SetIsEscapeActive(false);
    OpenWhenInMenu(ScreenType::Library, &ScreenManager::OpenGallery);
}

void ScreenManager::OpenGallery() {
    // LastActive asks for the remembered screen, so it is never remembered itself: after a request
    // for Main, LastActive opens Main again.
    if (_gallery.Screen != GalleryScreenType::LastActive) Player().LastActiveGalleryScreen = _gallery.Screen;
    if (Player().LastActiveGalleryScreen == GalleryScreenType::Main) {
        OpenMainGalleryScreen();
    } else {
        OptionalService<IScreenEventsSender>().SendDisplay("undefined_screen", _gallery.SourceScreenId);
        OpenMainWindow();
    }
    ProjectContext::GetInstance<StatusBarWrapper>()->Set(StatusBarStyle::Dark);
    BaseSceneContext::BlockEscapeOnTime(BackKeyPause);
    // The callback is taken out before it runs, so it is called once, and it may itself call
    // LoadGalleryScreen without its new request being cleared afterwards.
    if (auto onLoaded = std::exchange(_gallery.OnLoaded, nullptr)) onLoaded();
}

void ScreenManager::OpenMainGalleryScreen() {
    Ref<screens::LoadingWindow> loadingWindow = ProjectContext::GetInstance<screens::LoadingWindow>();
    if (!screens::MainWindowController::IsDisabled()) loadingWindow->Show();
    OptionalService<IScreenEventsSender>().SendDisplay(Constants::Windows::GalleryScreen, _gallery.SourceScreenId);
    OpenMainWindow();
    loadingWindow->Hide();
}

// ---- Back from a level ----

void ScreenManager::BackFromGameScreen(levels::LevelModel& level, std::function<void()> onComplete) {
    // The strategy takes over onComplete; nothing here calls it.
    _levelStrategyRegistry->Get(level.Data->Type)
        .BackFromGame(level, std::move(onComplete), Constants::Windows::GameScreen);
}

void ScreenManager::BackFromWinScreen(levels::LevelModelData& level, std::function<void()> onComplete) {
    _levelStrategyRegistry->Get(level.Type).BackFromWin(level, std::move(onComplete), Constants::Windows::WinScreen);
}

}  // namespace vellicor::app
