#include "savedata/player/LevelsDataProvider.h"

#include "core/extensions/DateTimeExtensions.h"
#include "core/time/ETime.h"
#include "core/time/WrongClock.h"

namespace vellicor::savedata {

bool LevelsDataProvider::TryGet(const Levels& levels, int key, std::shared_ptr<LevelDataModel>& model) {
    auto found = levels.find(key);
    model = found == levels.end() ? nullptr : found->second;
    return model != nullptr;
}

void LevelsDataProvider::Clear(Levels& levels, int key) {
    if (levels.erase(key)) _wrapper->Write();
}

bool LevelsDataProvider::TryGetLevelData(int levelId, std::shared_ptr<LevelDataModel>& model) {
    return TryGet(DataContainer().LevelsData, levelId, model);
}

void LevelsDataProvider::SaveLevelData(const std::shared_ptr<LevelDataModel>& model) {
    DataContainer().LevelsData[model->Id] = model;
    _wrapper->Write();
}

void LevelsDataProvider::ClearLevelData(int levelId) {
    Clear(DataContainer().LevelsData, levelId);
}

std::vector<int> LevelsDataProvider::GetInProgressLevelIds() {
    std::vector<int> ids;
    for (const auto& [id, model] : DataContainer().LevelsData) ids.push_back(id);
    return ids;
}

bool LevelsDataProvider::TryGetAdditionalLevelDataModel(int indexInScroll, int orvilId,
                                                        std::shared_ptr<LevelDataModel>& model) {
    if (!TryGet(DataContainer().AdditionalLevelsDataByIndexInScroll, indexInScroll, model)) return false;
    if (model->Id != orvilId) model = nullptr;
    return model != nullptr;
}

void LevelsDataProvider::UpdateAdditionalLevelDataModel(int indexInScroll,
                                                        const std::shared_ptr<LevelDataModel>& model) {
    if (!model) return;
    DataContainer().AdditionalLevelsDataByIndexInScroll[indexInScroll] = model;
    _wrapper->Write();
}

void LevelsDataProvider::ClearAdditionalLevelData(int indexInScroll) {
    Clear(DataContainer().AdditionalLevelsDataByIndexInScroll, indexInScroll);
}

bool LevelsDataProvider::TryGetLastProgressDateByOrvilId(int orvilId, uint32_t& date) {
    auto& dates = DataContainer().LastProgressDateByOrvilId;
    auto found = dates.find(orvilId);
    if (found != dates.end() && MoveToNowIfWrong(found->second)) _wrapper->Write();
    date = found == dates.end() ? 0 : found->second;
    return found != dates.end();
}

void LevelsDataProvider::UpdateLastProgressDateByOrvilId(int orvilId) {
    DataContainer().LastProgressDateByOrvilId[orvilId] = ToUnixTimestamp(ETime::Now());
}

int LevelsDataProvider::GetAllLevelsInProgressCount() {
    const LevelsDataContainer& data = DataContainer();
    return static_cast<int>(data.LevelsData.size() + data.AdditionalLevelsDataByIndexInScroll.size());
}

void LevelsDataProvider::SetTotalCompletedLevelsCount(int count) {
    DataContainer().TotalCompletedLevelsCount = count;
    _wrapper->Write();
}

void LevelsDataProvider::ClearAllData() {
    UpdateLevelsDataContainer(std::make_shared<LevelsDataContainer>());
}

void LevelsDataProvider::UpdateLevelsDataContainer(std::shared_ptr<LevelsDataContainer> received) {
    _wrapper->SetNewData(std::move(received));
    _wrapper->Write();
}

}  // namespace vellicor::savedata
