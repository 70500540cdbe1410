/*
 * Hands out one secret level a day and records what the host reports about it. Once a package can
 * be opened the provider counts as initialized, and from then on the host's start and completion
 * reports are taken. GetActualLevel moves the place on when a new day has come, while the selector
 * supplies the entries and changes packages. The selector and this class edit the same record
 * through one data provider. A player who has been through all packages is taken out of the repeat
 * round when a newer one arrives.
 */
#include "liveops/goals/rewards/TodaysGoalsLevelsProvider.h"

#include "liveops/goals/TodaysGoalsAnalytics.h"
#include "liveops/goals/TodaysGoalsTimeController.h"
#include "liveops/goals/content/TodaysGoalsCacheManager.h"
#include "liveops/goals/content/TodaysGoalsResourcesManager.h"
#include "liveops/goals/progress/TodaysGoalsSegmentController.h"

namespace vellicor::goals {

// The last two initializers use the members, as the parameters have been moved from by then. The
// class must therefore declare the controllers before _dataProvider, and that before _selector.
TodaysGoalsLevelsProvider::TodaysGoalsLevelsProvider(const TodaysGoalsInitializationData& host,
                                                     Ref<TodaysGoalsTimeController> timeController,
                                                     Ref<TodaysGoalsResourcesManager> resourcesManager,
                                                     Ref<TodaysGoalsSegmentController> segmentController)
    : _appStateSender(host.AppStateSender),
      _timeController(std::move(timeController)),
      _resourcesManager(std::move(resourcesManager)),
      _segmentController(std::move(segmentController)),
      _dataProvider(host, _timeController),
      _selector(_resourcesManager, _dataProvider) {}

void TodaysGoalsLevelsProvider::Initialize() {
    using Self = TodaysGoalsLevelsProvider;
    _resourcesManager->PackagesLoaded.Add(this, &Self::SelectActualPackage);
    _resourcesManager->PackagesMaxSequenceChanged.Add(this, &Self::OnPackagesMaxSequenceChanged);
    _resourcesManager->ApplyUpdates.Add(this, &Self::OnApplyUpdates);
    _appStateSender->LevelStarted.Add(this, &Self::OnLevelStarted);
    _appStateSender->LevelCompleted.Add(this, &Self::OnLevelCompleted);
    _appStateSender->LevelProgressChanged.Add(this, &Self::OnLevelProgressChanged);
    // The package may be there already, so the selection doesn't wait for PackagesLoaded.
    if (_resourcesManager->IsActualLevelPackageExist()) SelectActualPackage();
}

void TodaysGoalsLevelsProvider::SelectActualPackage() {
    // A failed selection leaves the flag unset, so the next PackagesLoaded tries again.
    if (_isInitialized || !_selector.SelectPackageAfterLoading()) return;
    if (!std::exchange(_isInitialized, true)) OnInitialized();  // the selection may have come back here
}

// ---- The level of the day ----

std::string TodaysGoalsLevelsProvider::GetActualLevel() {
    // Success leaves an index inside the opened package, so the access needs no check of its own.
    if (TrySetUpLevel()) return _selector.ActualPackageContent()[Data().ActualLevelIndex];
    _resourcesManager->UpdatedPackagesContentList(ActualPackageSequence());  // so that a later tap finds it
    return "";
}

// The day is used up only once its entry is at hand.
bool TodaysGoalsLevelsProvider::TrySetUpLevel() {
    if (!_selector.TryOpenActualPackage()) return false;
    TodaysGoalsLevelsProviderData& data = _dataProvider.Data();
    const int count = static_cast<int>(_selector.ActualPackageContent().size());
    const bool isNewDay = !_dataProvider.IsLevelDateToday();
    // A new day moves on whether or not the last level was completed. With 5 entries, index 3
    // becomes 4, the last one; index 4 becomes 5, which means played out and makes the next line
    // change the package.
    if (isNewDay && data.ActualLevelIndex < count) ++data.ActualLevelIndex;
    if (data.ActualLevelIndex >= count && !_selector.SelectPackageOnLevelStart()) return false;
    // BeginPackage leaves -1, which stands for the first level here.
    data.ActualLevelIndex = std::max(data.ActualLevelIndex, 0);
    // StartLevel clears progress and completion, so a second request on the same day must not run
    // it for a level already started.
    if (isNewDay || !data.IsLevelStarted) _dataProvider.StartLevel();
    _dataProvider.SaveData();
    return true;
}

// The id is the cache path made from the package's URL, and is empty for a sequence that is not in
// the list.
std::string TodaysGoalsLevelsProvider::GetPackageId(int sequence) const {
    const auto package = _resourcesManager->Packages().Find(sequence);
    return package ? TodaysGoalsCacheManager::GetFilePath(package->Url) : "";
}

// The index is stored unchecked. TrySetUpLevel later raises a negative one to 0 and treats one at
// or above the number of entries as played out.
void TodaysGoalsLevelsProvider::SetSecretLevelIndex(int index) {
    _dataProvider.Data().ActualLevelIndex = index;
    _dataProvider.SaveData();
}

void TodaysGoalsLevelsProvider::SyncData(const TodaysGoalsLevelsProviderData& record) {
    _dataProvider.SetData(record);
    _dataProvider.SaveData();
    // The synced place may lie in a package that this device doesn't have, so its list is
    // requested right away.
    _resourcesManager->UpdatedPackagesContentList(record.ActualSequence);
}

// ---- New packages for a player who has played them all ----

void TodaysGoalsLevelsProvider::OnPackagesMaxSequenceChanged(const TodaysGoalsBackendContentModel& latest) {
    // After a round that ended at 8, a latest maximum of 9 leads to a request from 9 on. Players
    // who haven't looped get there by playing on.
    if (Data().WasLooped && Data().SavedMaxSequence < latest.MaxSequence) {
        _resourcesManager->UpdatedPackagesContentList(Data().SavedMaxSequence + 1);
    }
}

void TodaysGoalsLevelsProvider::OnApplyUpdates() {
    TodaysGoalsLevelsProviderData& data = _dataProvider.Data();
    if (!data.WasLooped) return;
    for (const TodaysGoalsBackendContent& package : _resourcesManager->Packages().Content) {
        // Takes the first package beyond the maximum: with 8 reached and 9 and 10 added, play goes
        // on at 9. If there is none, the player stays in the repeat round.
        if (package.Sequence <= data.SavedMaxSequence) continue;
        data.WasLooped = false;
        data.SavedMaxSequence = package.Sequence;
        // BeginPackage would send a player who is already in this package back to its start.
        if (package.Sequence != data.ActualSequence) _dataProvider.BeginPackage(package.Sequence);
        return _dataProvider.SaveData();
    }
}

// ---- What the host reports of the level ----

void TodaysGoalsLevelsProvider::OnLevelStarted(const std::string& levelId, const std::string& difficulty) {
    if (!_isInitialized) return;
    TodaysGoalsAnalytics::SendSecretLevelStart(levelId, difficulty, SecondsUntilGoalsEnd(),
                                               _segmentController->ActualSegmentIndex());
    _dataProvider.Data().IsLevelStarted = true;
    _dataProvider.SaveData();
}

void TodaysGoalsLevelsProvider::OnLevelCompleted(const std::string& levelId, int time1s,
                                                 const std::string& difficulty) {
    if (!_isInitialized) return;
    TodaysGoalsAnalytics::SendSecretLevelFinish(levelId, difficulty, SecondsUntilGoalsEnd(), time1s,
                                                _segmentController->ActualSegmentIndex());
    // The index stays on the completed level; TrySetUpLevel moves it on when the next day comes.
    _dataProvider.Data().IsLevelCompleted = true;
    _dataProvider.SaveData();
}

void TodaysGoalsLevelsProvider::OnLevelProgressChanged(const std::string&, float progress) {
    // Progress for a level of another day is dropped, and nothing is written then.
    if (_dataProvider.TrySetProgress(progress)) _dataProvider.SaveData();
}

int TodaysGoalsLevelsProvider::SecondsUntilGoalsEnd() const {
    const int endHour = _segmentController->ServerSettings().EndTime();
    // Hours from 24 up are folded into the day after: 24 is midnight, 26 is two o'clock, and 48 is
    // midnight again. A negative hour counts as 0. With an end at 20 and the time at 18:30, the
    // result is 5400 seconds.
    const TimeSpan end(endHour >= 24 ? 24 + endHour % 24 : std::max(endHour, 0), 0, 0);
    return static_cast<int>((end - _timeController->Now().TimeOfDay()).TotalSeconds());
}

}  // namespace vellicor::goals
