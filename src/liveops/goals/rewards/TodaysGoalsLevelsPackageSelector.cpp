/*
 * Finds the package for the stored sequence, parses its file and keeps the entries until another
 * package is opened. A package that has left the list is replaced first, and one that is played
 * out gives way to the next in the list. The entries are to be read only after a selecting method
 * has returned true, since a failed attempt may leave those of an earlier package. Changes of
 * place go through the data provider and are saved at once.
 */
#include "liveops/goals/rewards/TodaysGoalsLevelsPackageSelector.h"

#include <fmt/format.h>

#include "liveops/goals/TodaysGoalsAnalytics.h"
#include "liveops/goals/content/TodaysGoalsResourcesManager.h"
#include "liveops/goals/records/TodaysGoalsSerializers.h"
#include "liveops/goals/rewards/TodaysGoalsLevelsDataProvider.h"

namespace vellicor::goals {

bool TodaysGoalsLevelsPackageSelector::SelectPackageAfterLoading() {
    // After the last level of a package was completed today, SelectPackageOnLevelStart would
    // already move on, so only the current package is opened.
    return _dataProvider.IsActualLevelCompleted() ? TryOpenActualPackage() : SelectPackageOnLevelStart();
}

bool TodaysGoalsLevelsPackageSelector::SelectPackageOnLevelStart() {
    if (!TryOpenActualPackage()) return false;
    if (HasLevelsToPlay()) return true;
    MoveToNextPackage();
    return TryOpenActualPackage();
}

bool TodaysGoalsLevelsPackageSelector::HasLevelsToPlay() const {
    return _dataProvider.HasLevelsToPlay(static_cast<int>(_entries.size()));
}

std::optional<TodaysGoalsBackendContent> TodaysGoalsLevelsPackageSelector::GetActualPackageData() const {
    return _resourcesManager->Packages().Find(_dataProvider.Data().ActualSequence);
}

bool TodaysGoalsLevelsPackageSelector::TryOpenActualPackage() {
    // This may change the stored sequence, so the package is looked up again below.
    if (!GetActualPackageData()) LeaveUnlistedPackage();
    const auto package = GetActualPackageData();
    if (!package || !_resourcesManager->IsPackageExist(package->Sequence)) return false;
    // Compares the whole list entry, so the file is parsed again when the entry for the same
    // sequence has changed.
    if (package == _parsedPackage) return true;
    _entries = TryParseLevelPackage(*package);
    _parsedPackage = _entries.empty() ? std::nullopt : package;
    if (_entries.empty()) _resourcesManager->DeleteContentPackage(package->Sequence);  // the next pass fetches it again
    return !_entries.empty();
}

// A place that came from the cloud is kept while the list that has its package is on its way.
void TodaysGoalsLevelsPackageSelector::LeaveUnlistedPackage() {
    const int sequence = _dataProvider.Data().ActualSequence;
    const auto& packages = _resourcesManager->Packages().Content;
    // An empty list says nothing about which packages were withdrawn, so the place is kept then
    // too.
    if (packages.empty() || _resourcesManager->IsPackageExpected(sequence)) return;
    _resourcesManager->DeleteContentPackage(sequence);
    // With packages 3, 5 and 8, a place at 4 goes to 5, and one at 9 goes back to 3. Taking the
    // nearest later package relies on the list being in ascending order.
    const auto later = std::ranges::find_if(packages, [&](auto& package) { return package.Sequence > sequence; });
    _dataProvider.BeginPackage((later == packages.end() ? packages.front() : *later).Sequence);
    _dataProvider.SaveData();
}

void TodaysGoalsLevelsPackageSelector::MoveToNextPackage() {
    TodaysGoalsLevelsProviderData& data = _dataProvider.Data();
    const auto& packages = _resourcesManager->Packages().Content;
    const bool isOnlyPackage = packages.size() == 1;
    // The package in use must be in the list, or the + 1 would step past the end; the successful
    // TryOpenActualPackage before this call ensures it. With 3, 5 and 8, package 5 leads to 8, and
    // 8 leads back to 3 with WasLooped set and SavedMaxSequence at 8.
    auto next = std::ranges::find(packages, data.ActualSequence, &TodaysGoalsBackendContent::Sequence) + 1;
    if (next == packages.end()) {
        next = packages.begin();
        data.WasLooped = true;
        data.SavedMaxSequence = data.ActualSequence;
    } else {
        // In a second round, going from 3 to 5 must not lower a maximum of 8.
        data.SavedMaxSequence = std::max(data.SavedMaxSequence, next->Sequence);
    }
    _dataProvider.BeginPackage(next->Sequence);
    _dataProvider.SaveData();
    // BeginPackage has changed the same record, so this passes the new sequence. A single package
    // follows itself, and there is nothing else to ask for.
    if (!isOnlyPackage) _resourcesManager->UpdatedPackagesContentList(data.ActualSequence);
}

std::vector<std::string> TodaysGoalsLevelsPackageSelector::TryParseLevelPackage(
    const TodaysGoalsBackendContent& package) const {
    constexpr auto Levels = TodaysGoalsAnalytics::ContentType::levels;
    const auto bytes = _resourcesManager->GetLevelPackageFileBytes(package, LevelPackageKivFiles::Content);
    std::shared_ptr<TodaysGoalsLevelsPackContentModel> content;
    std::string error;
    if (!TodaysGoalsBalanceSerializer().TryDeserialize(bytes.value_or(storage::Bytes()), content, &error)) {
        TodaysGoalsAnalytics::SendExceptionPackageNoData(Levels, "Levels file failed to deserialize. " + error);
        return {};
    }
    // Only reported here; TryOpenActualPackage sees the empty list and deletes the package.
    if (content->Content.empty()) {
        TodaysGoalsAnalytics::SendExceptionPackageNoData(
            Levels, fmt::format("Content from levels package for sequence {} is empty", package.Sequence));
    }
    return content->Content;
}

}  // namespace vellicor::goals
