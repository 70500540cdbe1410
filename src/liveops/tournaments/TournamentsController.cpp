/*
 * Starts the tournaments module and is the host's way into it. Initialize checks the
 * configuration, stores the host's data, migrates what is saved, and then creates the
 * sub-controllers before it connects them. Afterwards, level results pass through the score
 * modifiers to the LevelCompleted event, while tournament and user changes first update the banner
 * and then raise their own events. If the module is disabled the sub-controllers stay null, so the
 * entry points test for that and answer with null or false.
 */
#include "liveops/tournaments/TournamentsController.h"

#include "core/data/IDataProvider.h"
#include "engine/Application.h"
#include "liveops/tournaments/TournamentsSettings.h"
#include "liveops/tournaments/content/TournamentsAvatarController.h"
#include "liveops/tournaments/content/TournamentsLocalizationController.h"
#include "liveops/tournaments/content/TournamentsNicknameProvider.h"
#include "liveops/tournaments/content/TournamentsThemes.h"
#include "liveops/tournaments/leaderboards/PlayerEntryFontsProvider.h"
#include "liveops/tournaments/migration/TournamentsMigrations.h"
#include "liveops/tournaments/model/TournamentsAwardsController.h"
#include "liveops/tournaments/model/TournamentsDeepLinkController.h"
#include "liveops/tournaments/model/TournamentsEventController.h"
#include "liveops/tournaments/model/TournamentsModifiersApplier.h"
#include "liveops/tournaments/model/TournamentsStatsEventsController.h"
#include "liveops/tournaments/popups/TournamentsPopUps.h"
#include "liveops/tournaments/server/AppInfoProvider.h"
#include "liveops/tournaments/server/SavedExtraScoresProvider.h"
#include "liveops/tournaments/server/SavedGamesProvider.h"
#include "liveops/tournaments/server/TimeStampController.h"
#include "liveops/tournaments/server/TournamentsBackendController.h"
#include "liveops/tournaments/server/TournamentsMaintenanceController.h"
#include "liveops/tournaments/ui/TournamentsBannersProvider.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"
#include "liveops/tournaments/ui/TournamentsUiWidgetsProvider.h"
#include "platform/config/IConfigController.h"

namespace vellicor::tournaments {

namespace {

// Kept in the application's shared storage, so the instance belongs to the running application and
// not to a global variable.
struct LatestTournamentsController {
    Ref<TournamentsController> Instance;
};

}  // namespace

// Data is taken from the controller during construction, so the controller's Data has to be filled
// before any sub-controller is created.
TournamentsSubControllerBase::TournamentsSubControllerBase(TournamentsController& controller)
    : Controller(controller), Data(controller.Data) {}

TournamentsController::TournamentsController() {
    // The controller constructed last replaces the one before it as the result of Instance.
    App().Shared<LatestTournamentsController>().Instance = this;
}

Ref<TournamentsController> TournamentsController::Instance() {
    return App().Shared<LatestTournamentsController>().Instance;
}

void TournamentsController::Initialize(TournamentsInitializationData data,
                                       std::shared_ptr<TournamentsSettings> settings) {
    // Runs before the configuration is asked, so the host's data is checked even when the module
    // stays off.
    data.CheckRequired();
    // A second call changes nothing once the module is on. While it is off, a later call may still
    // turn it on, because nothing has been stored yet.
    if (_isEnabled || !settings->GetTournamentsEnabled(*data.ConfigController)) return;
    // Must be set before the sub-controllers are created: CanCountExtraScores reads it for the
    // ModifiersApplier and would otherwise return false.
    _isEnabled = true;
    Data = std::move(data);
    _settings = std::move(settings);

    CommonData = CommonPersistentDataWrapper::Create(*Data.LocalStorage);
    // Has to come before the sub-controllers, so that those given the storage or CommonData start
    // from migrated data.
    MigrateStoredData(*Data.DataProvider, *Data.LocalStorage, *CommonData);
    CreateSubControllers();
    InitializeSubControllers();
}

// The order matters, because some constructors receive pointers to earlier sub-controllers.
// TimeStampController must exist before ExtraScoresProvider and the saved games, and
// MaintenanceController before the latter. Moved further down, they would be passed on as null.
void TournamentsController::CreateSubControllers() {
    using std::make_shared;
    AppInfoProvider = make_shared<tournaments::AppInfoProvider>(*this);
    ModifiersApplier = make_shared<TournamentsModifiersApplier>(Data.ModifierController, CanCountExtraScores());
    StatsEventsController = make_shared<TournamentsStatsEventsController>(*this);
    TimeStampController = make_shared<tournaments::TimeStampController>();
    FontsProvider = make_shared<PlayerEntryFontsProvider>(*this);
    MaintenanceController = make_shared<TournamentsMaintenanceController>(CommonData);
    ExtraScoresProvider = make_shared<SavedExtraScoresProvider>(*Data.LocalStorage, TimeStampController);
    UiWidgetsProvider = make_shared<TournamentsUiWidgetsProvider>(*this);
    UiController = make_shared<TournamentsUiController>(*this);
    PopUps = make_shared<TournamentsPopUps>(*this);
    AwardsController = make_shared<TournamentsAwardsController>(*this);
    _deepLinkController = make_shared<TournamentsDeepLinkController>(*this);
    BannersProvider = make_shared<TournamentsBannersProvider>(*this);
    LocalizationController = make_shared<TournamentsLocalizationController>(*this);
    // The backend is the first to hear of a completed level. The event controller then reads the game that it has saved.
    BackendController = make_shared<TournamentsBackendController>(
        *this, make_shared<SavedGamesProvider>(*Data.LocalStorage, TimeStampController, MaintenanceController));
    EventController = make_shared<TournamentsEventController>(*this);
    AvatarController = make_shared<TournamentsAvatarController>(*this, Data.PlayerAvatarController);
    ThemesController = make_shared<TournamentsThemesController>();
    // The switch for changing nicknames is read once here, so a later change of the configuration
    // doesn't reach the provider through this argument.
    NicknameProvider = make_shared<TournamentsNicknameProvider>(
        *this, CommonData, TournamentsSettings::GetTournamentsNicknameChangeEnabled(*Data.ConfigController));
}

// The backend logs in at once, so the event controller must be listening by then.
void TournamentsController::InitializeSubControllers() {
    Data.AppStateSender->OnLevelCompleted.Add(this, &TournamentsController::OnLevelCompleted);
    // WhileAlive ties both callbacks to this controller's lifetime, since the event controller is
    // shared and could outlive it.
    EventController->Initialize(WhileAlive(this, &TournamentsController::OnTournamentUpdated),
                                WhileAlive(this, &TournamentsController::OnUserChanged));
    BackendController->Initialize();
    AvatarController->Initialize();
    ThemesController->Initialize();
}

void TournamentsController::OnLevelCompleted(int score) {
    const auto tournament = CurrentTournament();
    // The modifiers depend on the tournament's id, so without a current tournament the score is
    // passed on unchanged. Listeners are told of the level in both cases.
    LevelCompleted(tournament ? ModifiersApplier->ApplyScore(score, tournament->JexoId) : score);
}

void TournamentsController::OnTournamentUpdated() {
    // The banner is requested before the event is raised, so listeners run after the request has
    // been made. OnUserChanged keeps the same order when it hides the banner.
    BannersProvider->RequestBannerShow();
    TournamentUpdated();
}

void TournamentsController::OnUserChanged() {
    BannersProvider->RequestBannerHide();
    UserChanged();
}

std::shared_ptr<TournamentEvent> TournamentsController::CurrentTournament() const {
    // Null means either that no tournament is running or that the event controller doesn't exist
    // yet, as while the sub-controllers before it are being created.
    return EventController ? EventController->CurrentTournament() : nullptr;
}

bool TournamentsController::TryShowPendingPopUp(Action onClosed) {
    // Without the module this returns false and drops onClosed without calling it, so the caller
    // has to go on by itself when the result is false.
    return PopUps && PopUps->TryShowPendingPopUp(std::move(onClosed));
}

std::shared_ptr<ui::cards::JexoWidgetDataPair> TournamentsController::GetWinScreenWidget(int gameMode) {
    return _isEnabled ? UiWidgetsProvider->GetWinScreenWidget(gameMode) : nullptr;
}

std::shared_ptr<ui::cards::JexoWalletDataPair> TournamentsController::GetWallet() {
    return _isEnabled ? UiWidgetsProvider->GetWallet() : nullptr;
}

bool TournamentsController::OpenTournamentsScreenFromDeeplink(const std::string& deeplink) {
    return _deepLinkController && _deepLinkController->OpenTournamentsScreenFromDeeplink(deeplink);
}

void TournamentsController::IsBannerActive(bool isActive) {
    // A state reported before the module has started is not remembered, so the host has to report
    // it again afterwards.
    if (EventController) EventController->IsBannerActive = isActive;
}

void TournamentsController::MigrateToTournamentsModule(const TournamentsMigrationData* migrationData,
                                                       storage::LocalStorage& storage) {
    // Uses only its arguments and no sub-controller, so it also works before Initialize. Null
    // means that the host has nothing to import.
    if (migrationData) ImportFromHost(*migrationData, storage);
}

bool TournamentsController::GetIsRankOnBannerEnabled() const {
    // The configuration is read at each call, unlike the switch for the whole module, which counts
    // only in Initialize.
    return _isEnabled && TournamentsSettings::GetIsRankOnBannerEnabled(*Data.ConfigController);
}

bool TournamentsController::CanCountExtraScores() const {
    // Either source of extra scores is enough: stars in the settings or a modifier controller from
    // the host. The test of _isEnabled comes first because _settings is null until the module is
    // on.
    return _isEnabled && (_settings->UseStars || Data.ModifierController);
}

std::shared_ptr<TournamentsEventProgressData> TournamentsController::GetProgressDataFromLegacy(
    const std::string& tournamentId) const {
    return ExtractLegacyProgress(Data.LegacyProgressGetter, tournamentId);
}

}  // namespace vellicor::tournaments
