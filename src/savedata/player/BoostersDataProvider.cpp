/*
 * Changes the booster counts and the usage per level in one shared record. Most changes are
 * written at once, and adding or removing boosters raises its event only after the write, so
 * listeners find the new count already stored.
 */
#include "savedata/player/BoostersDataProvider.h"

#include <algorithm>

#include "app/common/Constants.h"
#include "app/common/EDebugUtils.h"
#include "app/common/JexoConfigExt.h"

namespace vellicor::savedata {

void BoostersDataProvider::AddDefaultBoostersIfNeeded(platform::IConfigController& config) {
    // An entry with a count of 0 still counts as having had boosters, so a player who used up
    // every hint gets no new starting ones.
    if (!Data().BoostersCount.empty()) return;
    int hints = app::JexoConfigExt::GetConfigIntZeroOrMore(config, app::Constants::ConfigParamNames::StartHints, 1);
    // Nothing is written here: the starting hints stay in memory until SaveDataContainer or the
    // next change that writes.
    Data().BoostersCount = {{BoosterType::Hint, hints}};
}

void BoostersDataProvider::AddBoosterCount(BoosterType boosterType, int value, const std::string& reason) {
    // A type without an entry starts from 0.
    Data().BoostersCount[boosterType] += value;
    _wrapper->Write();
    OnBoosterAdded(boosterType, value, reason);
}

void BoostersDataProvider::SetBoosterValue(BoosterType boosterType, int value) {
    // Sets the count without raising an event, unlike AddBoosterCount and RemoveBooster.
    Data().BoostersCount[boosterType] = value;
    _wrapper->Write();
}

void BoostersDataProvider::RemoveBooster(BoosterType boosterType, int value) {
    BoosterCounts& counts = Data().BoostersCount;
    auto found = counts.find(boosterType);
    if (found == counts.end()) {
        std::string name = EnumName(boosterType);
        app::EDebugUtils::LogToLocalAndAnalytics(
            "Boosters", name, "Can't use booster with type " + name + ". There is no such key in the collection.",
            app::GameHandledReason::invalid_value);
        return;
    }
    // With 2 left, removing 5 gives max(-3, 0) = 0. The entry itself stays, which
    // AddDefaultBoostersIfNeeded relies on.
    int left = found->second = std::max(found->second - value, 0);
    _wrapper->Write();
    OnBoosterRemoved(boosterType, value, left, "hint");
}

int BoostersDataProvider::GetBoosterCount(BoosterType boosterType) {
    const BoosterCounts& counts = Data().BoostersCount;
    auto found = counts.find(boosterType);
    return found == counts.end() ? 0 : found->second;
}

void BoostersDataProvider::IncreaseBoosterUsageCounter(int levelId, BoosterType boosterType) {
    std::vector<BoostersUsageDataModel>& usage = Data().BoostersUsageData;
    auto found = std::ranges::find(usage, levelId, &BoostersUsageDataModel::LevelId);
    // Inserting can move the vector's storage, so the iterator must be taken anew from insert.
    if (found == usage.end()) found = usage.insert(found, BoostersUsageDataModel{levelId, {}});
    ++found->BoostersUsageCount[boosterType];
    _wrapper->Write();
}

void BoostersDataProvider::RemoveBoosterUsageCounterData(int levelId) {
    auto isOfLevel = [&](const BoostersUsageDataModel& usage) { return usage.LevelId == levelId; };
    // Writes only if the level had an entry.
    if (std::erase_if(Data().BoostersUsageData, isOfLevel) > 0) _wrapper->Write();
}

BoosterCounts BoostersDataProvider::GetBoostersUsage(int levelId) {
    const std::vector<BoostersUsageDataModel>& usage = Data().BoostersUsageData;
    auto found = std::ranges::find(usage, levelId, &BoostersUsageDataModel::LevelId);
    // The result is a copy, so changing it doesn't touch the record; a level without usage gives
    // an empty one.
    return found == usage.end() ? BoosterCounts() : found->BoostersUsageCount;
}

void BoostersDataProvider::SetTotalCompletedLevelsCount(int count) {
    Data().TotalCompletedLevelsCount = count;
    _wrapper->Write();
}

void BoostersDataProvider::UpdateBoostersDataContainer(std::shared_ptr<BoostersDataContainer> received) {
    // Replaces the whole record, usage and completed count included, and raises no booster events.
    _wrapper->SetNewData(std::move(received));
    _wrapper->Write();
}

}  // namespace vellicor::savedata
