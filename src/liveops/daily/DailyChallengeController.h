#pragma once

#include "core/extensions/OrderedMap.h"
#include "engine/Component.h"
#include "liveops/daily/DailyChallengeInitializationData.h"

namespace vellicor::ui::banners {
class IBannersProvider;
}

namespace vellicor::daily {

class DailyChallengeAwardsManager;
class DailyChallengeBackendApi;
class DailyChallengeCacheManager;
class DailyChallengeCalendarDataController;
class DailyChallengeCupsProvider;
class DailyChallengeDataController;
class DailyChallengeNotificationController;
class DailyChallengeResourceManager;
class DailyChallengeResourcesProvider;
class DailyChallengeSoundController;
class DailyChallengeSyncController;
class DailyChallengeUiController;
struct DailyChallengeModuleDataModel;
struct DailyChallengeMonthDataModel;

// The root of the daily challenge: one level for every day, and a cup for every month whose days are all solved. It
// builds the module's parts, passes the host's level events to them, and watches for midnight. The host puts it on a
// node that lasts for the whole run.
class DailyChallengeController : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<DailyChallengeController, Component>(); }

    void Initialize(DailyChallengeInitializationData initializationData);  // throws if it is called twice
    bool IsInitialized() const { return _isInitialized; }
    void OnUpdate() override;

    Event<> OnDateChanged;  // also when the clock is set back
    Event<> OnContentUpdated;
    DateTime LastRequestedLevelDate;
    std::shared_ptr<ui::banners::IBannersProvider> BannersProvider;

    // ---- Before Initialize these answer with nothing, or do nothing ----

    float GetProgressForDay(const DateTime& date) const;
    int GetCompletedDaysForMonth(const DateTime& date) const;
    std::vector<DateTime> GetCompletedMonthsDates() const;
    OrderedMap<DateTime, int> GetAllAvailableMonthsDates() const;  // with the number of complete days
    int GetAvailableDays() const;
    bool IsAvailableDaysInCurrentMonth() const;
    LoadingState GetPackLoadingState() const;  // of the month on which the calendar opens

    void RestartLevelFromLoseScreen();
    void ResetProgressForAllIncompleteDays();
    void ForceUpdateContentForMonth(const DateTime& date);
    void DisableAutorotation();
    void EnableAutorotation();

    // Deletes the stored catalogue and every pack. It works without a controller.
    static void ClearCacheManagerData(storage::LocalStorage& localStorage);

    // ---- The parts, which exist once Initialize has run ----

    DailyChallengeModuleDataModel& Data() const;
    DailyChallengeDataController& DataController() const { return *_dataController; }
    DailyChallengeCalendarDataController& CalendarDataController() const { return *_calendarDataController; }
    DailyChallengeResourceManager& ResourceManager() const { return *_resourceManager; }
    DailyChallengeCacheManager& CacheManager() const { return *_cacheManager; }
    DailyChallengeResourcesProvider& ResourcesProvider() const { return *_resourcesProvider; }
    DailyChallengeSyncController& Sync() const { return *_syncController; }
    DailyChallengeUiController& Ui() const { return *_uiController; }

    const DailyChallengeInitializationData& InitializationData() const { return _initializationData; }
    const Ref<IDailyChallengeAppStateSender>& AppStateSender() const { return _initializationData.AppStateSender; }
    const Ref<IDailyChallengeAdapterUi>& AdapterUi() const { return _initializationData.AdapterUi; }
    const Ref<engagement::IModifierController>& ModifierController() const {
        return _initializationData.ModifierController;
    }
    bool UseCustomImageForDays() const;
    const DailyChallengeCalendarUiSettings& CalendarUiSettings() const { return _calendarUiSettings; }
    void UpdateCalendarUiSettings(const DailyChallengeCalendarUiSettings& settings) { _calendarUiSettings = settings; }

private:
    void CreateParts();
    void BindServices();
    void Subscribe();

    void OnLevelStarted(DateTime date, float progress, PlayClickSource source);
    void OnMonthProgressChanged(const DailyChallengeMonthDataModel& month, DateTime date);
    void OnCompletedMonth(DateTime date) { AppStateSender()->OnCompletedMonth(date); }
    void OnResourcesUpdated() { OnContentUpdated(); }
    void OnShowChallengesAwardsRetry();
    bool MayChangeAutorotation() const { return _isInitialized && _initializationData.EnabledAutorotation; }

    DailyChallengeInitializationData _initializationData;
    DailyChallengeCalendarUiSettings _calendarUiSettings;
    std::shared_ptr<DailyChallengeDataController> _dataController;
    std::shared_ptr<DailyChallengeCalendarDataController> _calendarDataController;
    std::shared_ptr<DailyChallengeUiController> _uiController;
    std::shared_ptr<DailyChallengeCacheManager> _cacheManager;
    std::shared_ptr<DailyChallengeResourcesProvider> _resourcesProvider;
    std::shared_ptr<DailyChallengeBackendApi> _backendApi;
    std::shared_ptr<DailyChallengeResourceManager> _resourceManager;
    std::shared_ptr<DailyChallengeAwardsManager> _awardsManager;
    std::shared_ptr<DailyChallengeCupsProvider> _cupsProvider;
    std::shared_ptr<DailyChallengeSoundController> _soundController;
    std::shared_ptr<DailyChallengeNotificationController> _notificationController;
    std::shared_ptr<DailyChallengeSyncController> _syncController;
    DateTime _today;
    bool _isInitialized = false;
};

}  // namespace vellicor::daily
