/*
 * Takes requests for screens of the menu scene, stores the arguments of each kind in a member of
 * its own, and runs the matching opening method, at once if the menu is there or else after
 * loading it. The arguments must be stored before OpenWhenInMenu is called, since that may open
 * immediately. The calendar and the awards fall back to the gallery when their feature refuses,
 * while an event reports to its failure callback. Leaving a level is left to the injected exits,
 * again with the gallery as the fallback.
 */
#include "app/navigation/ScreenManager.h"

#include "app/analytics/EventsSenders.h"
#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "app/device/StatusBarWrapper.h"
#include "app/events/IAppStateSenders.h"
#include "app/events/IEventsAdapterApi.h"
#include "app/loading/LoadingWindow.h"
#include "app/navigation/BackKey.h"
#include "app/navigation/IAwardsScreen.h"
#include "app/navigation/ICurrentLevel.h"
#include "app/navigation/IDailyChallengeCalendar.h"
#include "app/navigation/IDeeplinkController.h"
#include "app/navigation/IGalleryScreen.h"
#include "app/navigation/ILevelExits.h"
#include "app/navigation/SceneHelper.h"
#include "core/di/ProjectContext.h"
#include "core/screen/ScreenUtils.h"
#include "engine/Log.h"
#include "engine/Rectangle.h"
#include "engine/Scenes.h"
#include "engine/tween/Tween.h"
#include "ui/windows/core/WindowsManager.h"
#include "ui/windows/transitions/JexoTransition.h"

namespace vellicor::app {

namespace {

constexpr float BackKeyPause = 0.3f;  // seconds after the gallery has opened
constexpr float AwardsSwipeSeconds = 0.5f;

// Where the player is.
struct Whereabouts {
    GalleryScreenType LastActiveGalleryScreen = GalleryScreenType::Main;
    ScreenType CurrentScreen = ScreenType::Library;
    std::string ActualScreenId;
};

Whereabouts& Player() {
    return App().Shared<Whereabouts>();
}

ui::WindowsManager& SceneWindows() {
    return *ProjectContext::GetInstance<ui::WindowsManager>();
}

LoadingWindow& Loading() {
    return *ProjectContext::GetInstance<LoadingWindow>();
}

// What a feature fails at counts as refused, and the player goes on to the gallery.
bool Succeeds(const std::function<bool()>& call) {
    // Stays false if the call throws, because the assignment is then skipped.
    bool succeeds = false;
    Contain([&] { succeeds = call(); });
    return succeeds;
}

// Tells the daily challenge how far the player got in its level. Returns true if that level is solved.
bool ReportDailyLevel() {
    const auto level = OptionalService<ICurrentLevel>().GetCurrentLevelInfo();
    if (!level || !level->IsDaily) return false;
    auto& challenge = OptionalService<IDailyChallengeAppStateSender>();
    // A solved level is reported with 1.0 whatever its Progress holds. An unsolved one at 0.4 is
    // reported with 0.4, and the result is false.
    if (level->IsSolved) {
        challenge.OnLevelCompleted(challenge.CurrentDate(), 1.0f);
    } else {
        challenge.OnLevelProgressChanged(challenge.CurrentDate(), level->Progress);
    }
    return level->IsSolved;
}

ui::IWindowsManager::Transition AwardsTransition() {
    if (ScreenUtils::IsTablet()) {
        return std::make_shared<ui::JexoTransitionWithFading>(ui::JexoTransitionType::Forward,
                                                              ui::JexoTransitionDirection::DownToUp);
    }
    return std::make_shared<ui::WindowSwipeTransitionForward>(ui::ESwipeAnimationType::Down, AwardsSwipeSeconds);
}

}  // namespace

ScreenManager::ScreenManager(std::shared_ptr<ILevelExits> levelExits) : _levelExits(std::move(levelExits)) {}
ScreenManager::~ScreenManager() = default;

GalleryScreenType ScreenManager::LastActiveGalleryScreen() {
    return Player().LastActiveGalleryScreen;
}
ScreenType ScreenManager::CurrentScreen() {
    return Player().CurrentScreen;
}
void ScreenManager::SetCurrentScreen(ScreenType screen) {
    Player().CurrentScreen = screen;
}
const std::string& ScreenManager::ActualScreenId() {
    return Player().ActualScreenId;
}
void ScreenManager::SetActualScreenId(std::string screenId) {
    Player().ActualScreenId = std::move(screenId);
}

void ScreenManager::OpenWhenInMenu(ScreenType screen, Opening open) {
    Player().CurrentScreen = screen;
    const bool isMenuCurrent = SceneHelper::CurrentScene() == ProjectScenes::Menu;
    // SceneHelper names the menu as current from the moment it is requested, so the check for
    // loading is needed as well.
    if (isMenuCurrent && !App().GetScenes().IsLoading()) return (this->*open)();
    if (!isMenuCurrent) _pending.clear();  // another scene has overtaken these requests
    // One entry for each kind is enough, as its arguments are in one member. A repeated kind moves
    // to the end: gallery, awards, gallery opens the awards and then the gallery.
    std::erase(_pending, open);
    _pending.push_back(open);
    // Each request loads the menu anew and replaces the callback of the one before, so a single
    // OpenPending serves the whole queue.
    SceneHelper::LoadScene(ProjectScenes::Menu, WhileAlive(this, &ScreenManager::OpenPending));
}

void ScreenManager::OpenPending() {
    // The queue is emptied first, because an opening may itself add a request while the loop runs.
    for (Opening open : std::exchange(_pending, {})) {
        // An opening may lead on into another scene, and the rest of the queue is then dropped.
        if (SceneHelper::CurrentScene() == ProjectScenes::Menu) (this->*open)();
    }
}

// ---- The gallery ----

void ScreenManager::LoadGalleryScreen(Action onLoaded, GalleryScreenType screen,
                                      const std::string& sourceScreenId) {
    // The whole request is replaced, so the callback of an earlier one that has not opened yet is
    // dropped uncalled.
    _gallery = {std::move(onLoaded), screen, sourceScreenId};
    // The key stays off until the loaded scene switches it on or the pause at the end of
    // OpenGallery is over.
    BackKey::SetIsEscapeActive(false);
    OpenWhenInMenu(ScreenType::Library, &ScreenManager::OpenGallery);
}

void ScreenManager::OpenGallery() {
    // LastActive means keeping what is remembered and is not stored itself: if that was Me, it
    // stays Me, and isMain is false.
    if (_gallery.Screen != GalleryScreenType::LastActive) Player().LastActiveGalleryScreen = _gallery.Screen;
    bool isMain = Player().LastActiveGalleryScreen == GalleryScreenType::Main;
    // If the menu was already there, LoadScene has not shown the loading window, so it is shown
    // here.
    if (isMain && !OptionalService<IGalleryScreen>().IsDisabled()) Loading().Show();
    // Only the main gallery gives way to a leaderboard or a link; the other gallery screens open
    // directly.
    if (isMain && Succeeds([this] { return TryOpenInPlaceOfGallery(); })) {
        Tween::Call(Constants::Animations::DelayAfterOpenLink, WhileAlive(this, &ScreenManager::HideLoadingInMenu))
            ->SetUnscaled();
    } else {
        // Contained, so that a failing report does not keep the gallery from opening.
        Contain([&] {
            OptionalService<IScreenEventsSender>().SendDisplay(
                isMain ? Constants::Windows::GalleryScreen : "undefined_screen", _gallery.SourceScreenId);
        });
        OptionalService<IGalleryScreen>().Open();
        Loading().Hide();
    }
    ProjectContext::GetInstance<StatusBarWrapper>()->Set(StatusBarStyle::Dark);
    BackKey::BlockEscapeOnTime(BackKeyPause);
    // Runs also when something else has opened in place of the gallery. The callback is taken out
    // first, because it may request the gallery again and so fill this member anew.
    if (auto onLoaded = std::exchange(_gallery.OnLoaded, nullptr)) onLoaded();
}

bool ScreenManager::TryOpenInPlaceOfGallery() {
    auto& tournaments = OptionalService<ITournamentsWrapper>();
    // A waiting leaderboard goes before a link, which is then not even asked for.
    if (!tournaments.NeedOpenLeaderboardByBackFromGame()) {
        return OptionalService<IDeeplinkController>().TryOpenScreenFromNativeDeeplink(true);
    }
    tournaments.OpenLeaderboard();
    // Cleared whether or not a window has come up, so the next return does not try the leaderboard
    // again.
    tournaments.SetNeedOpenLeaderboardByBackFromGame(false);
    return SceneWindows().GetTop() != nullptr;  // the tournament may have ended, or its windows not be loaded yet
}

// If a link has led on into a level, the loading window belongs to that level now.
void ScreenManager::HideLoadingInMenu() {
    if (SceneHelper::CurrentScene() == ProjectScenes::Menu) Loading().Hide();
}

// ---- Daily challenge and live events ----

void ScreenManager::LoadDcCalendarScreen(ShowCalendarPlacement placement, Action onLoaded,
                                         bool resetSelectedMonth) {
    _calendar = {placement, std::move(onLoaded), resetSelectedMonth};
    OpenWhenInMenu(ScreenType::DC, &ScreenManager::OpenDcCalendar);
}

void ScreenManager::OpenDcCalendar() {
    // Taken out before anything is called, so that a new request made meanwhile is not mixed with
    // this one.
    CalendarRequest request = std::exchange(_calendar, {});
    std::optional<StarCorners> corners;
    // A level solved just now overrides what the caller asked for: the star gets its corners and
    // the selected month is kept. If the report fails, the level counts as unsolved and the
    // calendar opens without the star.
    if (Succeeds(ReportDailyLevel)) {
        // A window of 1000 by 2000 gives sides of 0.6 and 0.3, so the corners are (0.2, 0.35) and
        // (0.8, 0.65).
        corners = StarCorners::Of(SceneWindows().GetRectangle()->Size());
        request.Placement = ShowCalendarPlacement::start_screen;
        request.ResetSelectedMonth = false;
    }
    auto& calendar = OptionalService<IDailyChallengeCalendar>();
    if (!Succeeds([&] { return calendar.Open(request.Placement, corners, request.ResetSelectedMonth); })) {
        // The callback moves on with the request, so it is called once the gallery has opened
        // instead.
        return LoadGalleryScreen(std::move(request.OnLoaded), GalleryScreenType::LastActive,
                                 Constants::Windows::DcScreen);
    }
    Loading().Hide();
    Call(request.OnLoaded);
}

void ScreenManager::LoadEventsCoreScreen(const events::EventPlayRequest& request, events::OpenPlacement placement,
                                         Action onFailed, Action onLoaded) {
    _event = {request, placement, std::move(onFailed), std::move(onLoaded)};
    OpenWhenInMenu(ScreenType::EventsCore, &ScreenManager::OpenEventScreen);
}

void ScreenManager::OpenEventScreen() {
    EventRequest request = std::exchange(_event, {});
    auto& events = OptionalService<IEventsAdapterApi>();
    const bool isOpened = Succeeds([&] { return events.OpenEventScreen(request.Request, request.Placement); });
    if (isOpened) {
        Loading().Hide();
    } else {
        events.ResetCurrentEventPlayRequest();
    }
    // Just one of the two callbacks runs, after all else is done, and an empty one is skipped.
    if (auto& call = isOpened ? request.OnLoaded : request.OnFailed) call();
}

// ---- Awards ----

void ScreenManager::LoadAwards() {
    // With the awards already on top nothing changes, not even CurrentScreen.
    if (OptionalService<IAwardsScreen>().IsOnTop(SceneWindows())) return;
    OpenWhenInMenu(ScreenType::Awards, &ScreenManager::OpenAwards);
}

void ScreenManager::OpenAwards() {
    ui::WindowsManager& windows = SceneWindows();
    if (!Succeeds([&] { return OptionalService<IAwardsScreen>().Open(windows, AwardsTransition()); })) {
        return LoadGalleryScreen({}, GalleryScreenType::LastActive, Constants::Windows::AwardsScreen);
    }
    // Opening a window clears the escape action, so it is set afterwards, unless the window has set its own.
    if (!windows.OnEscape()) windows.SetOnEscape([] { OptionalService<IAwardsScreen>().Close(SceneWindows()); });
    Loading().Hide();
}

void ScreenManager::BackFromAwards() {
    OptionalService<IAwardsScreen>().Close(SceneWindows());
    // Reported here because closing the awards does not pass through OpenGallery, which otherwise
    // reports the gallery.
    OptionalService<IScreenEventsSender>().SendDisplay(Constants::Windows::GalleryScreen,
                                                       Constants::Windows::AwardsScreen);
}

// ---- Back from a level ----

void ScreenManager::BackFromGameScreen(levels::LevelModel& level, Action onComplete) {
    // Capturing by reference is enough, as LeaveLevel runs the exit before it returns. The exit
    // gets a copy of onComplete, so the fallback still has its own.
    LeaveLevel([&] { _levelExits->BackFromGame(level, onComplete); }, onComplete, Constants::Windows::GameScreen);
}

void ScreenManager::BackFromWinScreen(levels::LevelModelData& level, Action onComplete) {
    LeaveLevel([&] { _levelExits->BackFromWin(level, onComplete); }, onComplete, Constants::Windows::WinScreen);
}

// Where the exit of a level's kind fails, the one to the gallery is left.
void ScreenManager::LeaveLevel(const Action& exit, const Action& onComplete, const char* sourceScreenId) {
    // Contained, so that a failure in analytics cannot hold the player in the level.
    Contain([] { OptionalService<IEventsSender>().RemoveGameIdGlobalParameter(); });
    // The exception is caught here because it decides on the fallback. What fails after the exit
    // has returned does not come this way.
    try {
        exit();
    } catch (...) {
        LogCurrentException();
        LoadGalleryScreen(onComplete, GalleryScreenType::LastActive, sourceScreenId);
    }
}

}  // namespace vellicor::app
