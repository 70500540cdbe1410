/*
 * Decides whether the tournaments may show any UI, and which window a click or a request leads to.
 * The opening methods look at the tournament's state, then at the connection, calibration,
 * maintenance and leaderboards. Leaderboards and calibration open through OpenScreen, which uses
 * _isOnTournamentsScreen to refuse a second screen while one is open. The loading screen goes
 * around that flag and later comes back through OpenCurrentTournamentInfoScreen. Whether the
 * banner and the tutorial have been shown is kept in a stored wrapper, which has to be written
 * after a change.
 */
#include "liveops/tournaments/ui/TournamentsUiController.h"

#include "core/screen/ScreenUtils.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/Application.h"
#include "engine/platform/Window.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/TournamentsSettings.h"
#include "liveops/tournaments/banner/TournamentUiBannerView.h"
#include "liveops/tournaments/calibration/TournamentsCalibrationScreenController.h"
#include "liveops/tournaments/content/TournamentsResourceLoader.h"
#include "liveops/tournaments/leaderboards/TournamentsLeaderboardsScreenController.h"
#include "liveops/tournaments/model/TournamentsEventController.h"
#include "liveops/tournaments/popups/SliderPopupWrappers.h"
#include "liveops/tournaments/popups/TournamentsPopUps.h"
#include "liveops/tournaments/promo/TournamentsAvatarsPromotionPopup.h"
#include "liveops/tournaments/promo/TournamentsChangeNicknamePopupVc.h"
#include "liveops/tournaments/server/TimeStampController.h"
#include "liveops/tournaments/server/TournamentsMaintenanceController.h"
#include "liveops/tournaments/ui/ScreenReport.h"
#include "liveops/tournaments/ui/TournamentLoading.h"
#include "platform/app/IJexoAppController.h"
#include "ui/windows/popups/JexoLoadingScreen.h"
#include "ui/windows/transitions/JexoTransition.h"
#include "ui/windows/transitions/ModalWindowTransition.h"

namespace vellicor::tournaments {

namespace {

// Reads the flag kept in the tournament's progress and does not check the conditions again.
bool HasPassedGate(const TournamentEvent& tournament) {
    return tournament.Data.Progress().HasFlag(TournamentFlags::GradualConditionsPassed);
}

ui::IWindowsManager::Transition ModalOpening() {
    using enum ui::JexoTransitionType;
    if (ScreenUtils::IsTablet()) return std::make_shared<ui::ModalWindowTransition>(Forward, ui::ModalOpenType::New);
    return std::make_shared<ui::JexoTransition>(Forward, ui::JexoTransitionDirection::DownToUp);
}

// A host may open its screen over these windows instead of going back to it.
template <class... Windows>
void CloseIfOpen(ui::IWindowsManager& manager) {
    ((manager.IsOpened<Windows>() && manager.Close<Windows>(true)), ...);
}

}  // namespace

TournamentsUiController::TournamentsUiController(TournamentsController& controller)
    : TournamentsSubControllerBase(controller), _uiDataWrapper(TournamentsUiDataWrapper::Create(*Data.LocalStorage)) {
    Data.AppController->SessionStateChanged.AddCall(this, [this](platform::JexoSessionState state) {
        // Looked up at each session start, because the current tournament may have changed since
        // this subscription was made.
        const Tournament current = Controller.CurrentTournament();
        if (current && state == platform::JexoSessionState::started) current->ResetSessionFlag();
    });
}

// ---- Questions ----

TournamentsResourceLoader& TournamentsUiController::Resources() const {
    return *Controller.EventController->ResourcesLoader;
}

// Can be null, so code that needs the bundle checks it or calls CanShowUi first.
std::shared_ptr<TournamentsBundleData> TournamentsUiController::Bundle() const {
    return Resources().BundleDataController->CurrentBundleData();
}

// Null if the adapter has no manager. Once there is a bundle, each call also gives the manager the
// bundle's screen settings, so windows should be opened through this method and not through the
// adapter directly.
ui::IWindowsManager* TournamentsUiController::WindowsManager() const {
    ui::IWindowsManager* manager = Data.UiAdapter->GetWindowsManager().Get();
    if (manager && Bundle()) manager->AddUiSceneSettings(Bundle()->UiScreenSettings);
    return manager;
}

std::string TournamentsUiController::TopScreenId() const {
    const ui::IWindowsManager* manager = WindowsManager();
    return manager && manager->GetTop() ? manager->GetTop()->ScreenId() : std::string();
}

// The current tournament counts as visible only while the event controller says that it has one.
TournamentsUiController::Tournament TournamentsUiController::VisibleTournament() const {
    return Controller.EventController->HasTournament() ? Controller.CurrentTournament() : nullptr;
}

bool TournamentsUiController::CanShowUi() const {
    return VisibleTournament() && Bundle() && CanShowUiGradual();
}

// Any one of four grounds is enough: a passed gate, a gate that allows the banner now, a banner
// shown before, or a bundle without a gradual popup. The third keeps the UI available after the
// banner has once appeared.
bool TournamentsUiController::CanShowUiGradual() const {
    const Tournament current = Controller.CurrentTournament();
    return (current && HasPassedGate(*current)) ||
           Controller.EventController->GradualLaunchController->IsBannerCanShow() || IsBannerShown() ||
           !Resources().BundleDataController->HasGradualPopup();
}

bool TournamentsUiController::CanOpenLeaderboardFromDeeplink() const {
    const Tournament current = Controller.CurrentTournament();
    // CanShowUi has already ruled out a null tournament. A player who is not calibrated can be
    // sent to the calibration, but a calibrated one needs leaderboards, since otherwise there
    // would only be a loading screen to open.
    return CanShowUi() && HasPassedGate(*current) &&
           Controller.EventController->GradualLaunchController->IsBannerCanShow() &&
           (!current->IsCalibrated() || current->HasLeaderboards());
}

bool TournamentsUiController::IsBannerShown() const {
    return _uiDataWrapper->Data()->IsBannerShown;
}

bool TournamentsUiController::IsTutorialPopUpShown() const {
    return _uiDataWrapper->Data()->IsTutorialShown;
}

// ---- Screens ----

bool TournamentsUiController::OpenCurrentTournamentInfoScreen(const OpenCallback& callback, const std::string& from,
                                                              bool sendRequest, bool returnToWinScreen,
                                                              Transition transition) {
    // The result tells whether there was a tournament to handle, not whether a window opened. It
    // is also true when a missing connection or an open tournament screen stops the way.
    // TournamentLoading leaves its screen when it gets false.
    const Tournament current = VisibleTournament();
    if (!current || current->State == TournamentState::Pending) return false;
    if (current->State == TournamentState::Finished) {
        OpenFinishedTournamentInfoScreen(current, from, returnToWinScreen);
    } else {
        OpenActiveTournamentInfoScreen(current, callback, from, sendRequest, returnToWinScreen, std::move(transition));
    }
    return true;
}

void TournamentsUiController::OpenLeaderboardWithClientTransition(Transition transition, bool returnToWinScreen) {
    // Reports under the tournament's name, which the opening code supplies. The callback is not
    // used for a finished tournament.
    const auto report = [](const std::string& name) {
        if (name.empty()) return;
        ScreenReport{name, ScreenReport::PopupType::tr_game}.Pressed(ScreenReport::CloseAction::close);
    };
    OpenCurrentTournamentInfoScreen(report, TopScreenId(), true, returnToWinScreen, std::move(transition));
}

// The first visit needs a connection. Later ones make do with what is stored.
bool TournamentsUiController::StopsForInternet(const TournamentEvent& current) {
    if (current.Data.VisitedTournamentScreen() || ApplicationUtils::IsInternetConnection()) return false;
    Controller.PopUps->ShowPopUp_Internal(PopUpType::NoInternet);
    return true;
}

void TournamentsUiController::OpenActiveTournamentInfoScreen(const Tournament& current, const OpenCallback& callback,
                                                             const std::string& from, bool sendRequest,
                                                             bool returnToWinScreen, Transition transition) {
    if (StopsForInternet(*current)) return;
    // While maintenance asks for the calibration, a player who is not calibrated goes straight
    // there, without the callback or the caller's transition.
    const TournamentsMaintenanceController& maintenance = *Controller.MaintenanceController;
    if (!current->IsCalibrated() && maintenance.ShouldShowCalibration(*current)) {
        return OpenCalibrationScreen(current, from, returnToWinScreen);
    }

    if (callback) callback(current->Name);
    if (!current->IsCalibrated() && !maintenance.ShouldShowPopupFromMainScreen(*current)) {
        OpenCalibrationScreen(current, from, returnToWinScreen, std::move(transition));
    } else if (current->IsCalibrated() && current->HasLeaderboards()) {
        OpenLeaderboardsScreen({current, from, sendRequest, returnToWinScreen}, false, std::move(transition));
    } else {
        // Reached by a calibrated player without leaderboards, or by one not calibrated whom
        // maintenance would meet with a popup. The loading screen asks the server before anything
        // else is shown.
        OpenLoadingScreen(from, returnToWinScreen);
    }
}

void TournamentsUiController::OpenFinishedTournamentInfoScreen(const Tournament& current, const std::string& from,
                                                               bool returnToWinScreen) {
    // This flag is separate from State. Until it is set the finish cannot be shown, so the server
    // is asked first, which needs a connection. OnBannerClicked may also come here with a
    // tournament whose State is still Active.
    if (current->IsFinished) {
        Controller.EventController->ShowFinishToPlayer();
    } else if (ApplicationUtils::IsInternetConnection()) {
        OpenLoadingScreen(from, returnToWinScreen);
    } else {
        Controller.PopUps->ShowPopUp_Internal(PopUpType::NoInternet);
    }
}

// Only a window that has opened will report that it is closed.
void TournamentsUiController::OpenScreen(const std::function<ui::IWindowController*(ui::IWindowsManager&)>& open) {
    ui::IWindowsManager* manager = WindowsManager();
    // The order matters: the flag is set only after the manager and the bundle are known to be
    // there, so an early return leaves it as it was. It is set before the window opens, so a
    // request made during the opening is refused.
    if (!manager || !Bundle() || std::exchange(_isOnTournamentsScreen, true)) return;
    if (!open(*manager)) _isOnTournamentsScreen = false;
}

void TournamentsUiController::OpenLeaderboardsScreen(TournamentsLeaderboardScreenSettings settings, bool isModalWindow,
                                                     Transition transition) {
    // OpenScreen runs the function before it returns, so capturing by reference is enough. Only
    // the modal window gets a default transition; the full screen receives the caller's one even
    // if it is empty.
    OpenScreen([&](ui::IWindowsManager& manager) {
        if (!isModalWindow) return manager.Open<TournamentsLeaderboardsScreenController>(settings, transition, false);
        return manager.Open<TournamentsLeaderboardsModalScreenController>(
            settings, transition ? transition : ModalOpening(), ScreenUtils::IsTablet());
    });
}

void TournamentsUiController::OpenCalibrationScreen(const Tournament& current, const std::string& from,
                                                    bool returnToWinScreen, Transition transition) {
    OpenScreen([&](ui::IWindowsManager& manager) {
        return manager.Open<TournamentsCalibrationScreenController>(
            TournamentsCalibrationScreenSettings{current, from, returnToWinScreen}, transition, false);
    });
}

// Leaves _isOnTournamentsScreen alone. If it were set here, OpenScreen would refuse the screen
// that is to follow the loading.
void TournamentsUiController::OpenLoadingScreen(const std::string& from, bool returnToWinScreen) {
    if (ui::IWindowsManager* manager = WindowsManager())
        TournamentLoading::Open(Controller, *manager, from, returnToWinScreen);
}

void TournamentsUiController::ReturnToPreviousScreen(bool returnToWinScreen, Transition transition) {
    // The host is asked to go back first, and only then are the tournament windows that are still
    // open closed. The start screen takes no transition, so the argument matters only for the win
    // screen.
    returnToWinScreen ? Data.UiAdapter->ReturnToWinScreen(std::move(transition)) : Data.UiAdapter->OpenStartScreen();
    if (ui::IWindowsManager* manager = WindowsManager()) {
        CloseIfOpen<TournamentsLeaderboardsScreenController, TournamentsLeaderboardsModalScreenController,
                    TournamentsCalibrationScreenController, ui::JexoLoadingScreenController>(*manager);
    }
}

void TournamentsUiController::DisableAutorotation() {
    // Fixes the window to the orientation the device has at this moment. Like its counterpart
    // below, it does nothing unless the host has enabled autorotation.
    if (Data.EnabledAutorotation) App().GetWindow().SetOrientation(App().Device().Orientation);
}

void TournamentsUiController::EnableAutorotation() {
    if (Data.EnabledAutorotation) App().GetWindow().SetOrientation(ScreenOrientation::AutoRotation);
}

// ---- Over the leaderboards ----

bool TournamentsUiController::IsShowingPromotionPopup() const {
    const ui::IWindowsManager* manager = WindowsManager();
    // Only the top window counts; a promotion popup with another window above it gives false.
    return manager && dynamic_cast<TournamentsAvatarsPromotionPopup*>(manager->GetTop());
}

void TournamentsUiController::ShowTutorialPopUp() {
    // Marked and saved before the popup is attempted, so the mark does not depend on a manager or
    // a tournament being there.
    _uiDataWrapper->Data()->IsTutorialShown = true;
    _uiDataWrapper->Write();
    ui::IWindowsManager* manager = WindowsManager();
    if (manager && Controller.CurrentTournament()) TournamentsUiPopupWrapperTutorial(Controller).Show(*manager, 0);
}

// The two boards keep separate marks, so seeing the promotion on max_score leaves the one on
// total_score due. Other types have no promotion.
bool TournamentsUiController::CanShowPromotionPopup(LeaderboardType leaderboardType) const {
    const Tournament current = Controller.CurrentTournament();
    if (!current) return false;
    if (leaderboardType == LeaderboardType::max_score) return !current->Data.IsPromotionShownMax();
    return leaderboardType == LeaderboardType::total_score && !current->Data.IsPromotionShownTotal();
}

void TournamentsUiController::ShowPromotionPopup(LeaderboardType leaderboardType,
                                                 const TournamentsAvatarInfo& avatarInfo, Action onCloseClicked) {
    const Tournament current = Controller.CurrentTournament();
    ui::IWindowsManager* manager = WindowsManager();
    // Checked before the mark is set, so a call that cannot open the popup does not use up the
    // promotion. Whether it was shown before is not checked here; callers ask
    // CanShowPromotionPopup for that.
    if (!current || !manager || leaderboardType == LeaderboardType::None) return;
    leaderboardType == LeaderboardType::max_score ? current->Data.SetPromotionShownMax()
                                                  : current->Data.SetPromotionShownTotal();

    TournamentsAvatarsPromotionPopupSettings settings;
    settings.Sorting = {Controller.Settings().PopUpSortingOrder};
    settings.AvatarInfo = avatarInfo;
    settings.CustomDescriptionKey = Controller.Settings().AvatarsPromotionPopupCustomKey;
    settings.CurrentTournament = current;
    settings.Placement = EnumName(leaderboardType);
    settings.OnCloseClicked = std::move(onCloseClicked);
    manager->Open<TournamentsAvatarsPromotionPopup>(std::move(settings), true);
}

void TournamentsUiController::OpenChangeNicknamePopup() {
    ui::IWindowsManager* manager = WindowsManager();
    // The popup belongs over a tournament screen and is not opened without one.
    if (!manager || !_isOnTournamentsScreen) return;
    const std::string placement = EnumName(ScreenReport::PopupType::tr_screen);
    manager->Open<TournamentsChangeNicknamePopupVc>(TournamentsChangeNicknamePopupSettings{placement}, true);
}

// ---- The banner ----

std::shared_ptr<Template> TournamentsUiController::GetBannerTemplate() const {
    // This also guarantees that Bundle() is not null in the lines below.
    if (!CanShowUi()) return nullptr;
    if (ShouldLoadBannerFromList(Data.BannerType)) {
        return Resources().LoadBannerTemplate(Data.BannerType, Bundle()->BannersUi);
    }
    return Bundle()->UiScreenSettings->GetTemplate<TournamentUiBannerView>(ScreenUtils::IsTablet());
}

void TournamentsUiController::OnBannerShown() {
    // Only the first showing is saved and announced. The mark is stored before the announcement,
    // so listeners already find it set.
    if (std::exchange(_uiDataWrapper->Data()->IsBannerShown, true)) return;
    _uiDataWrapper->Write();
    OnBannerHasBeenShown();
}

void TournamentsUiController::OnBannerClicked() {
    const auto reportAs = [](const char* mode) {
        // The mode is captured as a pointer, which is fine for the string literals passed below
        // but not for a temporary string.
        return [mode](const std::string& name) {
            if (!name.empty()) TournamentsAnalytics::ClickBanner(name, mode);
        };
    };
    const Tournament current = VisibleTournament();
    // Everything except an active tournament behind its gate takes the common way. There the click
    // is reported only if the callback is reached, so not for a finished tournament.
    if (!current || current->State != TournamentState::Active || HasPassedGate(*current)) {
        OpenCurrentTournamentInfoScreen(reportAs("active"), TopScreenId(), true, false);
        return;
    }

    // State can still be Active after the finish date, so the server's clock decides. With a
    // finish at 1000, a click at 999 asks for the locked popup and one at 1000 goes to the
    // finished tournament.
    if (Controller.TimeStampController->ServerTimeStamp() < current->FinishDate) {
        Controller.PopUps->TryShowGradualLockedPopup();
    } else {
        OpenFinishedTournamentInfoScreen(current, TopScreenId(), false);
    }
    reportAs("locked")(current->Name);
}

void TournamentsUiController::OnBannerFocusChanged(bool isFocus) {
    if (const Tournament current = Controller.CurrentTournament()) current->OnFocusChanged(isFocus);
}

// ---- The cards ----

void TournamentsUiController::OnWidgetClicked(TournamentWidgetType widgetType) {
    const Tournament current = Controller.CurrentTournament();
    // StopsForInternet shows its own popup, so it is asked last, when the click would otherwise be
    // handled.
    if (!current || current->State != TournamentState::Active || StopsForInternet(*current)) return;

    const std::string from = EnumName(TournamentsAnalytics::ConvertWidgetTypeToPlacement(widgetType));
    const TournamentsMaintenanceController& maintenance = *Controller.MaintenanceController;
    if (current->IsCalibrated()) {
        // A calibrated player without leaderboards gets no window from a card. The board opens as
        // a modal window that returns to the win screen.
        if (current->HasLeaderboards()) OpenLeaderboardsScreen({current, from, true, true}, true);
    } else if (maintenance.ShouldShowCalibration(*current) || !maintenance.ShouldShowPopupFromMainScreen(*current)) {
        OpenCalibrationScreen(current, from, true);
    } else {
        // Left for a player who is not calibrated when maintenance calls for its popup and not for
        // the calibration.
        OpenLoadingScreen(from, true);
    }
}

SpecialIcon TournamentsUiController::GetSpecialIconSprite(bool withBorder) const {
    // The star comes first, if the settings want it and its sprite is available. Otherwise the cup
    // is tried, which needs a modifier controller, and without either the icon is empty. The
    // border applies only to the star.
    const auto star = Controller.Settings().UseStars ? Resources().GetSpecialSpriteStar(withBorder) : nullptr;
    if (star) return {SpecialIconType::Star, star};
    const auto cup = Data.ModifierController ? Resources().GetSpecialSpriteCup() : nullptr;
    return cup ? SpecialIcon{SpecialIconType::Cup, cup} : SpecialIcon{};
}

}  // namespace vellicor::tournaments
