#pragma once

#include "liveops/goals/rewards/TodaysGoalsLevelsDataProvider.h"
#include "liveops/goals/rewards/TodaysGoalsLevelsPackageSelector.h"

namespace vellicor::goals {

class TodaysGoalsSegmentController;

// Hands out the secret level of the day. A day on which the player doesn't ask for one uses none up.
class TodaysGoalsLevelsProvider : public Object {
public:
    TodaysGoalsLevelsProvider(const TodaysGoalsInitializationData& host, Ref<TodaysGoalsTimeController> timeController,
                              Ref<TodaysGoalsResourcesManager> resourcesManager,
                              Ref<TodaysGoalsSegmentController> segmentController);
    void Initialize();

    bool IsInitialized() const { return _isInitialized; }  // once a package has been read
    Event<> OnInitialized;

    // The first call of a day moves on to the next entry. Returns an empty text if its package isn't there yet.
    std::string GetActualLevel();
    bool IsTodayLevelStarted() const { return _dataProvider.IsTodayLevelStarted(); }
    bool IsActualLevelCompleted() const { return _dataProvider.IsActualLevelCompleted(); }
    float GetActualLevelProgress() const { return _dataProvider.GetActualLevelProgress(); }

    int ActualPackageSequence() const { return Data().ActualSequence; }
    bool LevelSequencesWasLooped() const { return Data().WasLooped; }
    std::optional<TodaysGoalsBackendContent> GetActualPackageData() const { return _selector.GetActualPackageData(); }
    std::string GetActualPackageId() const { return GetPackageId(ActualPackageSequence()); }
    std::string GetPackageId(int sequence) const;  // the path of its file; empty for an unknown package

    const TodaysGoalsLevelsProviderData& Data() const { return _dataProvider.Data(); }
    void SetSecretLevelIndex(int index);
    void SyncData(const TodaysGoalsLevelsProviderData& record);

private:
    bool TrySetUpLevel();
    void SelectActualPackage();
    void OnPackagesMaxSequenceChanged(const TodaysGoalsBackendContentModel& latest);
    void OnApplyUpdates();

    void OnLevelStarted(const std::string& levelId, const std::string& difficulty);
    void OnLevelCompleted(const std::string& levelId, int time1s, const std::string& difficulty);
    void OnLevelProgressChanged(const std::string& levelId, float progress);
    int SecondsUntilGoalsEnd() const;

    Ref<ITodaysGoalsAppStateSender> _appStateSender;
    Ref<TodaysGoalsTimeController> _timeController;
    Ref<TodaysGoalsResourcesManager> _resourcesManager;
    Ref<TodaysGoalsSegmentController> _segmentController;
    TodaysGoalsLevelsDataProvider _dataProvider;
    TodaysGoalsLevelsPackageSelector _selector;
    bool _isInitialized = false;
};

}  // namespace vellicor::goals
