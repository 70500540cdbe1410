#include "app/navigation/ScreenManager.h"

#include "app/analytics/EventsSenders.h"
#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "app/device/StatusBarWrapper.h"
#include "app/events/IEventsAdapterApi.h"
#include "app/navigation/BackKey.h"
#include "app/navigation/IDailyChallengeCalendar.h"
#include "app/navigation/SceneHelper.h"
#include "core/di/ProjectContext.h"
#include "engine/Scenes.h"
#include "levels/flow/LevelStrategyRegistry.h"
#include "levels/model/LevelModel.h"
#include "screens/common/LoadingWindow.h"
#include "screens/main/MainWindowController.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::app {

namespace {

constexpr float BackKeyPause = 0.3f;  // seconds after the gallery has opened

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

void ScreenManager::OpenWhenInMenu(ScreenType screen, void (ScreenManager::*open)()) {
    Player().CurrentScreen = screen;
    bool isInMenu = SceneHelper::CurrentScene() == ProjectScenes::Menu && !App().GetScenes().IsLoading();
    if (isInMenu) return (this->*open)();
    SceneHelper::LoadScene(ProjectScenes::Menu, [me = Ref(this), open] { ((*me).*open)(); });
}

// ---- The gallery ----

void ScreenManager::LoadGalleryScreen(std::function<void()> onLoaded, GalleryScreenType screen,
                                      const std::string& sourceScreenId) {
    _gallery = {std::move(onLoaded), screen, sourceScreenId};
    BackKey::SetIsEscapeActive(false);
    OpenWhenInMenu(ScreenType::Library, &ScreenManager::OpenGallery);
}

void ScreenManager::OpenGallery() {
    if (_gallery.Screen != GalleryScreenType::LastActive) Player().LastActiveGalleryScreen = _gallery.Screen;
    bool isMain = Player().LastActiveGalleryScreen == GalleryScreenType::Main;
    Ref<screens::LoadingWindow> loadingWindow = ProjectContext::GetInstance<screens::LoadingWindow>();
    if (isMain && !screens::MainWindowController::IsDisabled()) loadingWindow->Show();
    OptionalService<IScreenEventsSender>().SendDisplay(isMain ? Constants::Windows::GalleryScreen : "undefined_screen",
                                                       _gallery.SourceScreenId);
    ProjectContext::GetInstance<ui::WindowsManager>()->Open<screens::MainWindowController>(false);
    loadingWindow->Hide();
    ProjectContext::GetInstance<StatusBarWrapper>()->Set(StatusBarStyle::Dark);
    BackKey::BlockEscapeOnTime(BackKeyPause);
    if (auto onLoaded = std::exchange(_gallery.OnLoaded, nullptr)) onLoaded();
}

// ---- Daily challenge and live events ----

void ScreenManager::LoadDcCalendarScreen(ShowCalendarPlacement placement, std::function<void()> onLoaded,
                                         bool resetSelectedMonth) {
    _calendar = {placement, std::move(onLoaded), resetSelectedMonth};
    OpenWhenInMenu(ScreenType::DC, &ScreenManager::OpenDcCalendar);
}

void ScreenManager::OpenDcCalendar() {
    CalendarRequest request = std::exchange(_calendar, {});
    if (!OptionalService<IDailyChallengeCalendar>().Open(request.Placement, request.ResetSelectedMonth)) {
        return LoadGalleryScreen(std::move(request.OnLoaded), GalleryScreenType::LastActive,
                                 Constants::Windows::DcScreen);
    }
    ProjectContext::GetInstance<screens::LoadingWindow>()->Hide();
    if (request.OnLoaded) request.OnLoaded();
}

void ScreenManager::LoadEventsCoreScreen(const liveops::EventPlayRequest& request, liveops::OpenPlacement placement,
                                         std::function<void()> onFailed, std::function<void()> onLoaded) {
    _event = {request, placement, std::move(onFailed), std::move(onLoaded)};
    OpenWhenInMenu(ScreenType::EventsCore, &ScreenManager::OpenEventScreen);
}

void ScreenManager::OpenEventScreen() {
    EventRequest request = std::exchange(_event, {});
    auto& events = OptionalService<IEventsAdapterApi>();
    const bool isOpened = events.OpenEventScreen(request.Request, request.Placement);
    if (isOpened) {
        ProjectContext::GetInstance<screens::LoadingWindow>()->Hide();
    } else {
        events.ResetCurrentEventPlayRequest();
    }
    if (auto& call = isOpened ? request.OnLoaded : request.OnFailed) call();
}

// ---- Back from a level ----

void ScreenManager::BackFromGameScreen(levels::LevelModel& level, std::function<void()> onComplete) {
    _levelStrategyRegistry->Get(level.Data->Type)
        .BackFromGame(level, std::move(onComplete), Constants::Windows::GameScreen);
}

void ScreenManager::BackFromWinScreen(levels::LevelModelData& level, std::function<void()> onComplete) {
    _levelStrategyRegistry->Get(level.Type).BackFromWin(level, std::move(onComplete), Constants::Windows::WinScreen);
}

}  // namespace vellicor::app
