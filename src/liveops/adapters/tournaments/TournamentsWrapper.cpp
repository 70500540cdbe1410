/*
 * Decides when tournaments become active in the game and stands between them and the rest of it.
 * Init stores the services and tries to activate; a later call to ActivateTournamentsIfNeeded can
 * succeed once the player has completed enough levels. Activation creates the adapters,
 * initializes the module's controller with them, attaches its banners and then announces the
 * controller. Two flags mark the progress: _isActivated guards what needs the adapters, and
 * _isInitialized is raised by the first tournament update. Closing the leaderboards may also load
 * the gallery, if nothing else is there to show.
 */
#include "liveops/adapters/tournaments/TournamentsWrapper.h"

#include "app/config/VellicorAbController.h"
#include "app/device/DeviceOrientationManager.h"
#include "app/navigation/SceneHelper.h"
#include "app/navigation/ScreenManager.h"
#include "app/sound/SoundManager.h"
#include "core/data/IDataProvider.h"
#include "core/di/ProjectContext.h"
#include "core/json/JsonValue.h"
#include "core/threading/RoutineManager.h"
#include "engagement/gradual/GradualConditionsController.h"
#include "engine/Log.h"
#include "game/modifiers/ModifiersWrapper.h"
#include "levels/flow/LevelStrategyRegistry.h"
#include "levels/model/LevelModel.h"
#include "liveops/adapters/tournaments/TournamentsSettingsProvider.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/tournaments/model/TournamentsEventController.h"
#include "liveops/tournaments/records/LegacyTournaments.h"
#include "liveops/tournaments/ui/TournamentsBannersProvider.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"
#include "net/brolt/ResourcesProvider.h"
#include "net/http/WebRequestProvider.h"
#include "platform/ab/IJexoAbController.h"
#include "platform/app/IJexoAppController.h"
#include "platform/config/IConfigController.h"
#include "platform/helpdesk/IJexoZendesk.h"
#include "savedata/player/PlayerData.h"
#include "screens/main/MainWindowController.h"
#include "screens/main/banners/ClientBannersProviderAggregate.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::adapters {

namespace {

// The module's requests run as its routines, so they go on through every change of scene.
class TournamentsRequestHelper : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<TournamentsRequestHelper, Component>(); }
};

std::shared_ptr<tournaments::TournamentsEventProgress> ReadLegacyTournamentProgress(const std::string& tournamentId) {
    // For the id "cup" the key is "TournamentsEventProgressTournamentsProgress_cup".
    const std::string key = "TournamentsEventProgressTournamentsProgress_" + tournamentId;
    try {
        return ProjectContext::GetInstance<IDataProvider>()
            ->GetValue<std::shared_ptr<tournaments::TournamentsEventProgress>>(key);
    } catch (const JsonError& error) {
        // Progress that isn't readable JSON counts as none, so one bad record doesn't stop the
        // module. Exceptions of other types pass through.
        LogWarning(key + " can't be read: " + error.what());
        return nullptr;
    }
}

}  // namespace

// ---- The start ----

void TournamentsWrapper::Init(IContext& services) {
    // Kept as a plain pointer and used on later calls, so the services must outlive the wrapper.
    _services = &services;
    _bannersProviderAdapter = std::make_shared<TournamentsBannersProviderAdapter>();
    // Added even if the tournaments stay inactive. The adapter shows no banners until activation
    // attaches the real provider, so the aggregate needs no change when that happens.
    services.GetInstance<screens::ClientBannersProviderAggregate>()->AddProvider(_bannersProviderAdapter);
    ActivateTournamentsIfNeeded();
}

bool TournamentsWrapper::ShouldBeActive() const {
    const auto configuration = _services->GetInstance<app::VellicorAbController>();
    // Both conditions must hold: a nonzero switch, and at least the threshold of completed levels.
    // A player with exactly the threshold count passes.
    return configuration->GetConfigValue<int>(app::ConfigValue::tournaments_enabled) != 0 &&
           _services->GetInstance<savedata::PlayerData>()->CompletedLevelsCount() >=
               TournamentsVisibleAfterRegularLevelsCount;
}

void TournamentsWrapper::ActivateTournamentsIfNeeded() {
    // Can be called repeatedly, and does nothing before Init. The test of _services must come
    // before ShouldBeActive, which dereferences it.
    if (_isActivated || !_services || !ShouldBeActive()) return;
    // Raised before the work starts, so a call that arrives during activation returns at once
    // instead of creating a second set of adapters.
    _isActivated = true;
    // The order matters from here on. The initialization data takes the adapters made by this
    // call, and the banners provider is read from the controller after Initialize.
    CreateAdapters();
    const auto settings = App().GetAssets().Get<TournamentsSettingsProvider>(TournamentsSettingsProvider::Shipped);
    Controller->Initialize(CreateInitializationData(), settings->CurrentTournamentsSettings);
    Controller->TournamentUpdated.Add(this, &TournamentsWrapper::TournamentUpdated);
    _bannersProviderAdapter->AttachRealProvider(Controller->BannersProvider);
    // Comes last, so that listeners meet a controller that is initialized and has its banners
    // attached.
    OnRealTournamentsControllerCreated();
}

void TournamentsWrapper::CreateAdapters() {
    _appStateSender = std::make_shared<TournamentsAppStateSender>(this);
    _soundsAdapter = std::make_shared<TournamentsSoundsAdapter>(_services->GetInstance<app::ISoundManager>());
    _requestProvider = std::make_shared<net::WebRequestProvider>(PersistentHost<TournamentsRequestHelper>());
    _uiAdapter = std::make_shared<TournamentsUiAdapter>(Controller);
    // The adapter is handed to the module and may outlive this wrapper, so its callbacks are bound
    // to the wrapper's lifetime.
    _uiAdapter->OnRequestShowPopUp = WhileAlive(this, [this] { OnRequestShowPopUp(); });
    _uiAdapter->OnTournamentsClose = WhileAlive(this, &TournamentsWrapper::OnTournamentsClose);
}

tournaments::TournamentsInitializationData TournamentsWrapper::CreateInitializationData() const {
    IContext& services = *_services;
    // Needs CreateAdapters to have run, since the first members and the requests provider are
    // fields that it fills. The rest is looked up in the services.
    return {
        .AppStateSender = _appStateSender,
        .UiAdapter = _uiAdapter,
        .SoundsAdapter = _soundsAdapter,
        .DataProvider = services.GetInstance<IDataProvider>(),
        .LocalStorage = services.GetInstance<storage::LocalStorage>(),
        .RequestsProvider = _requestProvider,
        .EnabledAutorotation = services.GetInstance<app::DeviceOrientationManager>()->IsAutorotationEnabled(),
        .AbController = services.GetInstance<platform::IJexoAbController>(),
        .ResourcesProvider = services.GetInstance<net::ResourcesProvider>(),
        .AwardsManager = services.GetInstance<awards::AwardsManager>(),
        .AppController = services.GetInstance<platform::IJexoAppController>(),
        .ConfigController = services.GetInstance<platform::IConfigController>(),
        .Zendesk = services.GetInstance<platform::IJexoZendesk>(),
        .LegacyProgressGetter = ReadLegacyTournamentProgress,
        .WidgetSetup = ui::cards::JexoWidgetSetup{.SetupMode = 1,
                                                  .GameModeForProgressWidget = {{0, 1, 3, 4, 5, 6}},
                                                  .WidgetProviderMode = ui::cards::WidgetProviderMode::ForceProgress,
                                                  .EnableRewardedForWalletWidget = true},
        .GradualController = services.GetInstance<engagement::GradualConditionsController>(),
        .ModifierController = services.GetInstance<game::ModifiersWrapper>()->ModifierController(),
    };
}

void TournamentsWrapper::TournamentUpdated() {
    // Without a running tournament the leaderboards would not open, and the player would return to an empty screen.
    if (!HasActiveAndVisibleTournament()) _needOpenLeaderboard = false;
    // The exchange lets only the first update raise OnInitialized; later updates find the flag
    // already set.
    if (!std::exchange(_isInitialized, true)) OnInitialized();
}

// ---- The tournament. The module has no parts while its own switch is off. ----

bool TournamentsWrapper::HasTournament() {
    return Controller->IsEnabled() && Controller->EventController->HasTournament();
}

bool TournamentsWrapper::HasActiveAndVisibleTournament() const {
    return Controller->IsEnabled() && Controller->EventController->HasActiveAndVisibleTournament();
}

bool TournamentsWrapper::HasActiveAndVisibleTournamentForWinScreen() {
    // CurrentTournament is dereferenced without a test of its own, so the check for an active
    // tournament must stay on the left.
    return HasActiveAndVisibleTournament() && Controller->CurrentTournament()->HasPoints;
}

bool TournamentsWrapper::HasLeaderboards() {
    // A missing tournament is an expected case here and gives false.
    const auto tournament = Controller->CurrentTournament();
    return tournament && tournament->HasLeaderboards();
}

// ---- Levels ----

void TournamentsWrapper::LevelCompleted(levels::LevelModel& level) {
    // Only a first completion is sent. If the level's strategy gives 3 stars, the first completion
    // sends 3, and a replay sends nothing at all, not even a zero.
    if (_isActivated && level.Data->IsFirstComplete) _appStateSender->OnLevelCompleted(GetStarsCount(level));
}

int TournamentsWrapper::GetStarsCount(levels::LevelModel& level) {
    // These checks repeat those of LevelCompleted because this method can also be called by
    // itself; it then answers 0 for a replay or while the tournaments are inactive.
    if (!_isActivated || !level.Data->IsFirstComplete) return 0;
    // The number of stars depends on the level's type, through the strategy registered for it.
    return _services->GetInstance<levels::LevelStrategyRegistry>()->Get(level.Data->Type).GetTournamentStars();
}

std::shared_ptr<ui::cards::JexoWidgetDataPair> TournamentsWrapper::GetWinScreenWidget(levels::LevelType gameMode) {
    return Controller->GetWinScreenWidget(static_cast<int>(gameMode));
}

// ---- Screens ----

void TournamentsWrapper::OpenLeaderboard() {
    if (Controller->IsEnabled()) Controller->UiController->OpenLeaderboardWithClientTransition(nullptr, false);
}

bool TournamentsWrapper::ShowPendingPopUp(Action onClosed) {
    // _uiAdapter doesn't exist before activation, so the flag is tested first.
    return _isActivated && _uiAdapter->ShowPendingPopUp(std::move(onClosed));
}

bool TournamentsWrapper::OpenTournamentsScreenFromDeeplink(const std::string& deeplink) {
    // A link that arrives before the first tournament update is declined with false, and so is one
    // that comes while no tournament is active and visible.
    return _isInitialized && HasActiveAndVisibleTournament() && Controller->OpenTournamentsScreenFromDeeplink(deeplink);
}

void TournamentsWrapper::OnTournamentsClose() {
    // The gallery is loaded by a routine rather than here, because the situation has to be judged
    // again a frame later.
    if (IsGalleryMissing()) RoutineManager::Instance()->StartCor(LoadGalleryAfterLeaderboards(this));
}

// The leaderboards may have opened in place of the gallery, and then nothing lies under them.
bool TournamentsWrapper::IsGalleryMissing() const {
    const auto windows = _uiAdapter->GetWindowsManager();
    // A raised _needOpenLeaderboard means that the player is leaving for a level and will come
    // back to the leaderboards, so the gallery isn't missed. Outside the menu scene, or without a
    // windows manager, the answer is also no.
    return !_needOpenLeaderboard && windows && app::SceneHelper::CurrentScene() == app::ProjectScenes::Menu &&
           !windows->IsOpened<screens::MainWindowController>();
}

// A level that was begun on the leaderboards may open in the same frame, and must not be overtaken.
Routine TournamentsWrapper::LoadGalleryAfterLeaderboards(Ref<TournamentsWrapper> self) {
    co_await NextFrame();
    // The wrapper may be gone after the wait, and the gallery or a level may have opened
    // meanwhile. Testing both again keeps the load from replacing what the player now sees.
    if (!self || !self->IsGalleryMissing()) co_return;
    ProjectContext::GetInstance<app::ScreenManager>()->LoadGalleryScreen({}, app::GalleryScreenType::LastActive,
                                                                         LeaderboardScreenName);
}

}  // namespace vellicor::adapters
