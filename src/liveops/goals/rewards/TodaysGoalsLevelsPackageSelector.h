#pragma once

#include "engine/Object.h"
#include "liveops/goals/records/TodaysGoalsContentRecords.h"

namespace vellicor::goals {

class TodaysGoalsLevelsDataProvider;
class TodaysGoalsResourcesManager;

// Chooses the level package in use: the next one when a package is played out, and the first again after the last.
class TodaysGoalsLevelsPackageSelector {
public:
    TodaysGoalsLevelsPackageSelector(Ref<TodaysGoalsResourcesManager> resourcesManager,
                                     TodaysGoalsLevelsDataProvider& dataProvider)
        : _resourcesManager(std::move(resourcesManager)), _dataProvider(dataProvider) {}

    // These return whether ActualPackageContent now holds the entries of the package in use.
    bool SelectPackageAfterLoading();  // stays with a last level that was completed today
    bool SelectPackageOnLevelStart();
    bool TryOpenActualPackage();  // never moves on to the next

    const std::vector<std::string>& ActualPackageContent() const { return _entries; }
    std::optional<TodaysGoalsBackendContent> GetActualPackageData() const;
    // Reports a package that can't be read or has no levels, and returns an empty list then.
    std::vector<std::string> TryParseLevelPackage(const TodaysGoalsBackendContent& package) const;

private:
    bool HasLevelsToPlay() const;
    void LeaveUnlistedPackage();
    void MoveToNextPackage();

    Ref<TodaysGoalsResourcesManager> _resourcesManager;
    TodaysGoalsLevelsDataProvider& _dataProvider;
    std::optional<TodaysGoalsBackendContent> _parsedPackage;  // the one to which the entries belong
    std::vector<std::string> _entries;
};

}  // namespace vellicor::goals
