/*
 * Wires the module together and answers the host's questions about it. Level progress from the
 * host goes straight to the data controller, whose events then come back here and on to the host
 * through AppStateSender. Initialize has to run first: it creates the parts, binds them for
 * lookup, initializes them and only then subscribes the controller itself. Most questions and
 * requests check _isInitialized, as the pointers to the parts are empty before that.
 * ClearCacheManagerData stands apart and works on the storage alone.
 */
#include "liveops/daily/DailyChallengeController.h"

#include <filesystem>

#include "engine/Log.h"
#include "engine/platform/Window.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/daily/DailyChallengeAnalytics.h"
#include "liveops/daily/DailyChallengeAwardsManager.h"
#include "liveops/daily/DailyChallengeContext.h"
#include "liveops/daily/DailyChallengeCupsProvider.h"
#include "liveops/daily/DailyChallengeNotificationController.h"
#include "liveops/daily/DailyChallengeSettings.h"
#include "liveops/daily/DailyChallengeSoundController.h"
#include "liveops/daily/DailyChallengeTime.h"
#include "liveops/daily/DailyChallengeUiController.h"
#include "liveops/daily/content/DailyChallengeBackendApi.h"
#include "liveops/daily/content/DailyChallengeCacheManager.h"
#include "liveops/daily/content/DailyChallengeResourceManager.h"
#include "liveops/daily/content/DailyChallengeResourcesProvider.h"
#include "liveops/daily/data/DailyChallengeCalendarDataController.h"
#include "liveops/daily/data/DailyChallengeDataController.h"
#include "liveops/daily/data/DailyChallengeSyncController.h"
#include "liveops/daily/ui/banners/DailyChallengeBannersProvider.h"
#include "platform/app/IJexoAppController.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/TmpFontsControllerBase.h"
#include "storage/local/LocalStorage.h"

namespace vellicor::daily {

// Listeners run in the order of subscription: progress reaches the calendar, then the awards, then the host.
void DailyChallengeController::Initialize(DailyChallengeInitializationData initializationData) {
    // Binding comes before any member is changed, so a call that fails here leaves the controller
    // as it was.
    DailyChallengeContext::Bind<DailyChallengeController>(this);
    // The parameter is empty after this move. Everything below, CreateParts included, must read
    // the member instead.
    _initializationData = std::move(initializationData);
    _calendarUiSettings = _initializationData.CalendarUiSettings;
    // The day is recorded now so that the first OnUpdate has a real date to compare with and
    // doesn't report a change of date.
    _today = DailyChallengeTimeManager::Today();
    // The parts must exist before BindServices, which binds the pointers made here.
    CreateParts();
    BindServices();

    _calendarDataController->Initialize(_dataController, *this);
    _resourceManager->Initialize(*_initializationData.JexoAppController, *this);
    _awardsManager->Initialize();
    _soundController->Initialize();
    _uiController->Initialize();
    Subscribe();

    // The flag is raised before the callback, so the host can already ask for progress from inside
    // it. While the lines above run, the guarded questions still answer with 0 or an empty list.
    _isInitialized = true;
    Call(_initializationData.InitializedCallback);
}

// The order follows the constructor arguments: a part is made after the parts it receives. A
// pointer passed too early would be empty, and the receiver would keep it that way.
void DailyChallengeController::CreateParts() {
    const DailyChallengeInitializationData& host = _initializationData;
    _dataController = std::make_shared<DailyChallengeDataController>(host.Settings, *host.LocalStorage);
    // The data controller is initialized at once rather than with the others in Initialize,
    // because the constructors below may already read from it. The cups provider, for one, looks
    // up the content of the current month.
    _dataController->Initialize();
    _calendarDataController = std::make_shared<DailyChallengeCalendarDataController>();
    _uiController = std::make_shared<DailyChallengeUiController>(this, _calendarDataController);
    _cacheManager = std::make_shared<DailyChallengeCacheManager>(_dataController);
    _resourcesProvider = std::make_shared<DailyChallengeResourcesProvider>(_dataController, _cacheManager);
    _backendApi = std::make_shared<DailyChallengeBackendApi>(host.Settings, host.JexoAppController,
                                                             host.JexoAbController, host.Network);
    // This one needs the data, the cache and the backend, so it follows all three. The awards
    // manager and the cups provider need it in turn.
    _resourceManager =
        std::make_shared<DailyChallengeResourceManager>(host.Settings, _dataController, _cacheManager, _backendApi);
    _awardsManager =
        std::make_shared<DailyChallengeAwardsManager>(host.AwardsManager, _dataController, _resourceManager);
    _cupsProvider = std::make_shared<DailyChallengeCupsProvider>(_dataController, _resourceManager, host.AwardsManager);
    _soundController = std::make_shared<DailyChallengeSoundController>(host.SoundSettings, host.Settings->ClickSoundId);
    _notificationController =
        std::make_shared<DailyChallengeNotificationController>(host.NotificationAdapter, host.LocalizationController);
    _syncController = std::make_shared<DailyChallengeSyncController>(_dataController, host.Settings);
    BannersProvider = std::make_shared<DailyChallengeBannersProvider>(host.Settings);
}

// Makes the parts and the host's services available by type. The user interface, resources
// provider and sync controller aren't bound and are reached through the controller's accessors,
// while the backend and the awards manager stay internal.
void DailyChallengeController::BindServices() {
    using Context = DailyChallengeContext;
    const DailyChallengeInitializationData& host = _initializationData;
    Context::Bind<DailyChallengeCupsProvider>(_cupsProvider);
    Context::Bind<DailyChallengeNotificationController>(_notificationController);
    Context::Bind<DailyChallengeDataController>(_dataController);
    Context::Bind<DailyChallengeCalendarDataController>(_calendarDataController);
    Context::Bind<DailyChallengeResourceManager>(_resourceManager);
    Context::Bind<DailyChallengeCacheManager>(_cacheManager);
    Context::Bind<DailyChallengeSoundController>(_soundController);
    Context::Bind<DailyChallengeSettings>(host.Settings);
    // The host's objects are bound under their interface types, and a lookup has to name the same
    // interface to find them.
    Context::Bind<IDailyChallengeAppStateSender>(host.AppStateSender);
    Context::Bind<platform::IJexoAppController>(host.JexoAppController);
    Context::Bind<IDailyChallengeNotificationAdapter>(host.NotificationAdapter);
    Context::Bind<presentation::LocalizationControllerBase>(host.LocalizationController);
    Context::Bind<presentation::TmpFontsControllerBase>(host.FontsController);
    // The preview provider is optional. Without it nothing is bound under this type, so code that
    // looks it up must cope with its absence.
    if (host.LevelPreviewProvider) Context::Bind<IDailyChallengeLevelPreviewProvider>(host.LevelPreviewProvider);
}

// Runs after the parts are initialized, which puts this controller's listeners behind theirs.
// Moving the call up would tell the host of progress before the calendar and the awards have taken
// it in.
void DailyChallengeController::Subscribe() {
    const DailyChallengeInitializationData& host = _initializationData;
    _dataController->CompletedMonth.Add(this, &DailyChallengeController::OnCompletedMonth);
    _dataController->ProgressChanged.Add(this, &DailyChallengeController::OnMonthProgressChanged);
    // Connects the two parts from outside, so the resources provider can report a bad file without
    // holding the resource manager.
    _resourcesProvider->FileInvalidated.Add(_resourceManager, &DailyChallengeResourceManager::OnFileInvalidated);
    host.AppStateSender->LevelStarted.Add(this, &DailyChallengeController::OnLevelStarted);
    // Progress and completion end in the same method. A finished level is just another progress
    // value for its day, and the data controller decides what follows from it.
    host.AppStateSender->LevelProgressChanged.Add(_dataController, &DailyChallengeDataController::UpdateProgressForDay);
    host.AppStateSender->LevelComplete.Add(_dataController, &DailyChallengeDataController::UpdateProgressForDay);
    host.NotificationAdapter->NotificationsRequest.Add(_notificationController,
                                                       &DailyChallengeNotificationController::OnNotificationRequest);
    _resourceManager->OnContentUpdated.Add(this, &DailyChallengeController::OnResourcesUpdated);
    host.AwardsManager->OnShowChallengesAwardsRetry.Add(this, &DailyChallengeController::OnShowChallengesAwardsRetry);
}

void DailyChallengeController::OnUpdate() {
    // Before Initialize _today holds no real day, and the comparison below would report a change
    // that never happened.
    if (!_isInitialized) return;
    const DateTime today = DailyChallengeTimeManager::Today();
    // The new day is stored before the listeners run, so the event is raised once per change. If
    // _today is 31 March and the clock says 1 April, exchange stores 1 April and returns 31 March,
    // which differs; the next update compares 1 April with itself.
    if (std::exchange(_today, today) != today) OnDateChanged();
}

// ---- Events ----

void DailyChallengeController::OnLevelStarted(DateTime date, float progress, PlayClickSource source) {
    // The level and user ids are asked of the host at this moment, so it must have them ready
    // before it raises LevelStarted. The number of completed days is the one stored when the level
    // starts.
    DailyChallengeAnalytics::DailyChallengeCalendarPlay({.Date = date,
                                                         .LevelProgress = progress,
                                                         .CompletedDays = GetCompletedDaysForMonth(date),
                                                         .Source = source,
                                                         .UserLevel = AppStateSender()->UserLevel(),
                                                         .LevelId = AppStateSender()->LevelId()});
}

void DailyChallengeController::OnMonthProgressChanged(const DailyChallengeMonthDataModel& month, DateTime date) {
    // The host receives the date and a count, not the month's data model, which stays inside the
    // module.
    AppStateSender()->OnMonthProgressChanged(date, month.CompletedDays());
}

void DailyChallengeController::OnShowChallengesAwardsRetry() {
    // A retry downloads only if the catalogue is still empty. Once it has content, the retry has
    // nothing to fetch here.
    if (_dataController->BackendData().Response.Content.empty()) _resourceManager->DownloadContent();
}

// ---- Questions ----

DailyChallengeModuleDataModel& DailyChallengeController::Data() const {
    return _dataController->Data();
}

bool DailyChallengeController::UseCustomImageForDays() const {
    // There is no check of _isInitialized here, so the settings must have been handed over first.
    return _initializationData.Settings->UseCustomImagesForDays;
}

float DailyChallengeController::GetProgressForDay(const DateTime& date) const {
    // A result of 0 can mean either that the day has no progress or that the module isn't
    // initialized. Callers that care must ask IsInitialized.
    return _isInitialized ? _dataController->GetProgressForDay(date) : 0;
}

int DailyChallengeController::GetCompletedDaysForMonth(const DateTime& date) const {
    return _isInitialized ? _dataController->GetCompletedDaysForMonth(date) : 0;
}

std::vector<DateTime> DailyChallengeController::GetCompletedMonthsDates() const {
    return _isInitialized ? _dataController->GetCompletedMonthsDates() : std::vector<DateTime>();
}

OrderedMap<DateTime, int> DailyChallengeController::GetAllAvailableMonthsDates() const {
    return _isInitialized ? _dataController->GetAllMonthProgress() : OrderedMap<DateTime, int>();
}

int DailyChallengeController::GetAvailableDays() const {
    return _isInitialized ? _dataController->GetAvailableDays() : 0;
}

bool DailyChallengeController::IsAvailableDaysInCurrentMonth() const {
    const DateTime today = DailyChallengeTimeManager::Today();
    // The check comes first because _dataController is empty before Initialize. Passing today's
    // number as the limit keeps later days out: on the 10th the limit is 10, so the days still to
    // come don't make the answer true.
    return _isInitialized && _dataController->GetProgressForMonth(today).OpenDaysUpTo(today.Day()) > 0;
}

// The checks run from the general to the particular, and the first that applies decides. The state
// error covers three cases: no initialization, no month to open on, and a month without a file.
LoadingState DailyChallengeController::GetPackLoadingState() const {
    if (!_isInitialized) return LoadingState::error;
    // Local content needs no pack, so this is settled before the calendar or the cache is asked.
    if (_initializationData.Settings->UseCustomKiv) return LoadingState::local;
    const auto& months = _calendarDataController->GetMonthsData();
    const int index = _calendarDataController->OpeningMonthIndex;
    // This has to stand before months[index]. With three months the indexes 0 to 2 pass, while -1
    // and 3 give error. The signed size from ssize keeps the comparison with an int correct.
    if (index < 0 || index >= std::ssize(months)) return LoadingState::error;
    const auto file = _dataController->GetFileByDate(months[index]->MonthDate);
    if (!file) return LoadingState::error;
    // The state loading means that the file is known but not fully present. Whether a download is
    // running isn't asked.
    return _cacheManager->IsFileAndDataExists(file) ? LoadingState::ready : LoadingState::loading;
}

// ---- Requests ----

void DailyChallengeController::RestartLevelFromLoseScreen() {
    if (!_isInitialized) return;
    // LastRequestedLevelDate is a public field that this class never sets, so whoever requests a
    // level must store its date there first. The progress is read afresh, and so includes what the
    // lost attempt has saved.
    AppStateSender()->RequestLevelStart(LastRequestedLevelDate, GetProgressForDay(LastRequestedLevelDate),
                                        PlayClickSource::lose_screen, _initializationData.Settings->UseCustomKiv);
}

void DailyChallengeController::ResetProgressForAllIncompleteDays() {
    if (_isInitialized) _dataController->ResetProgressForAllIncompleteDays();
}

void DailyChallengeController::ForceUpdateContentForMonth(const DateTime& date) {
    if (_isInitialized) _resourceManager->ForceUpdateContentForMonth(date);
}

void DailyChallengeController::DisableAutorotation() {
    // Locks the screen in the orientation the device has at this moment. If the host hasn't
    // enabled autorotation, neither this method nor its counterpart touches the window.
    if (MayChangeAutorotation()) App().GetWindow().SetOrientation(App().Device().Orientation);
}

void DailyChallengeController::EnableAutorotation() {
    if (MayChangeAutorotation()) App().GetWindow().SetOrientation(ScreenOrientation::AutoRotation);
}

// Being static, it can't use the data controller and builds its own provider over the given
// storage.
void DailyChallengeController::ClearCacheManagerData(storage::LocalStorage& localStorage) {
    const DailyChallengeDataProvider provider(localStorage, nullptr);
    // The index has to be taken before it is deleted below, because the loop needs its file ids to
    // find the packs.
    const auto index = provider.CacheManagerDataWrapper->Data();
    provider.BackendDataWrapper->Delete();
    // The index goes before the files. If the run is cut short, some packs may stay on disk, but
    // no stored entry points to a pack that is gone.
    provider.CacheManagerDataWrapper->Delete();
    for (const auto& [fileId, file] : index->CachedFiles) {
        const std::string path = DailyChallengeDataProvider::PackPath(fileId);
        std::error_code error;
        // The overload with an error code doesn't throw on a failed removal. A file that is
        // already missing counts as no error, so it passes silently.
        std::filesystem::remove(path, error);
        if (!error) continue;
        // The failure is reported and the loop goes on, so one file that can't be removed doesn't
        // keep the others on disk.
        DailyChallengeAnalytics::DailyChallengeError(ErrorCode::DeleteFile, path + "::" + error.message(),
                                                     ErrorType::os);
        LogError("The pack " + path + " can't be deleted: " + error.message());
    }
}

}  // namespace vellicor::daily
