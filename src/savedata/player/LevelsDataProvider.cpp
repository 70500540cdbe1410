/*
 * Stores the levels in progress and settles, level by level, what two devices know of them. One
 * record holds the pieces of regular levels by id, those of bonus levels by place in the gallery,
 * and the dates of the last match by level id for both kinds. Saving or clearing a level edits its
 * map and writes the record through the wrapper. Merge first weighs pieces against dates with Know
 * and Merged, only then joins the dates and the count, and writes once at the end.
 */
#include "savedata/player/LevelsDataProvider.h"

#include <algorithm>

#include "core/extensions/DateTimeExtensions.h"
#include "core/time/ETime.h"
#include "core/time/WrongClock.h"

namespace vellicor::savedata {

namespace {

using Model = std::shared_ptr<LevelDataModel>;

// What one device knows of a level: its pieces, if it is begun there, and when one was last matched.
struct KnownLevel {
    Model Begun;
    uint32_t Date = 0;  // 0 also if a wrong clock has told it
};

// key finds the pieces and id the date, which differ for a bonus level: one with id 900 at place 4
// has its pieces under 4 and its date under 900.
KnownLevel Know(const LevelsDataContainer& data, const LevelsDataContainer::Levels& levels, int key, int id) {
    const auto level = levels.find(key);
    const auto date = data.LastProgressDateByOrvilId.find(id);
    const bool isDated = date != data.LastProgressDateByOrvilId.end() && IsBelievable(date->second, LocalNowSeconds());
    return {level == levels.end() ? nullptr : level->second, isDated ? date->second : 0};
}

// A device on which the level isn't begun has finished it, if it was the last to play it. If both have begun it, the
// further one stays; of a finished level that is played again, the later one.
Model Merged(const KnownLevel& own, const KnownLevel& other) {
    // Own date 500 against 400 means finished here last, and null drops the other's pieces; with
    // 300 against 400, or no own date, the other's pieces stay. On equal dates the finished side
    // wins.
    if (!own.Begun) return own.Date != 0 && own.Date >= other.Date ? nullptr : other.Begun;
    if (!other.Begun) return other.Date != 0 && other.Date >= own.Date ? nullptr : own.Begun;
    // Of 3 pieces and 8 the 8 stay, unless either side was restarted: then the 3 stay if they are
    // the later. Equal counts or dates keep the own model.
    const bool isReplay = own.Begun->WasRestarted || other.Begun->WasRestarted;
    const bool isOtherFurther = other.Begun->MatchedPiecesIds.size() > own.Begun->MatchedPiecesIds.size();
    return (isReplay ? other.Date > own.Date : isOtherFurther) ? other.Begun : own.Begun;
}

// A date without pieces tells that the level is finished. So where another level has come to the place of a begun one, its
// date goes with its pieces.
void ForgetOtherLevel(LevelsDataContainer& data, LevelsDataContainer::Levels& levels, int key, int id) {
    const auto level = levels.find(key);
    if (level == levels.end() || !level->second || level->second->Id == id) return;
    // Must come before the erase below, which ends the iterator that the id is read through.
    data.LastProgressDateByOrvilId.erase(level->second->Id);
    levels.erase(level);
}

}  // namespace

// A null model counts as none, so a caller who gets true may use the model unchecked.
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
    // Another level's pieces are only hidden here; they stay in the map until
    // UpdateAdditionalLevelDataModel stores a model for this place.
    if (model->Id != orvilId) model = nullptr;
    return model != nullptr;
}

void LevelsDataProvider::UpdateAdditionalLevelDataModel(int indexInScroll,
                                                        const std::shared_ptr<LevelDataModel>& model) {
    if (!model) return;
    Levels& levels = DataContainer().AdditionalLevelsDataByIndexInScroll;
    ForgetOtherLevel(DataContainer(), levels, indexInScroll, model->Id);
    levels[indexInScroll] = model;
    _wrapper->Write();
}

void LevelsDataProvider::ClearAdditionalLevelData(int indexInScroll) {
    Clear(DataContainer().AdditionalLevelsDataByIndexInScroll, indexInScroll);
}

bool LevelsDataProvider::TryGetLastProgressDateByOrvilId(int orvilId, uint32_t& date) {
    auto& dates = DataContainer().LastProgressDateByOrvilId;
    auto found = dates.find(orvilId);
    // The date is corrected within the map, so the record has to be written too.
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

void LevelsDataProvider::Merge(LevelsDataContainer received, const BonusLevelAt& bonusLevelAt) {
    LevelsDataContainer& own = DataContainer();
    auto merge = [&](Levels& levels, Levels& receivedLevels, const BonusLevelAt& idOf) {
        // A copy to walk over, since the loop erases from both maps. insert skips a key that is
        // there already, so where both have one, the copy holds the own model.
        Levels all = levels;
        all.insert(receivedLevels.begin(), receivedLevels.end());
        for (const auto& [key, model] : all) {
            if (!model) continue;
            const int id = idOf(key).value_or(model->Id);
            ForgetOtherLevel(own, levels, key, id);
            ForgetOtherLevel(received, receivedLevels, key, id);
            levels[key] = Merged(Know(own, levels, key, id), Know(received, receivedLevels, key, id));
            if (!levels[key]) levels.erase(key);
        }
    };
    // Both merges have to run before the dates are joined: with one common date, Merged would find
    // the devices equal and take a level begun on only one of them for finished.
    merge(own.LevelsData, received.LevelsData, [](int id) { return id; });
    merge(own.AdditionalLevelsDataByIndexInScroll, received.AdditionalLevelsDataByIndexInScroll, bonusLevelAt);
    for (const auto& [id, date] : received.LastProgressDateByOrvilId) {
        if (!IsBelievable(date, LocalNowSeconds())) continue;
        uint32_t& last = own.LastProgressDateByOrvilId[id];
        last = std::max(last, date);
    }
    // Counts of 12 and 15 give 15; adding them would count twice the levels completed before both
    // devices had them.
    own.TotalCompletedLevelsCount = std::max(own.TotalCompletedLevelsCount, received.TotalCompletedLevelsCount);
    _wrapper->Write();
}

void LevelsDataProvider::UpdateLevelsDataContainer(std::shared_ptr<LevelsDataContainer> received) {
    _wrapper->SetNewData(std::move(received));
    _wrapper->Write();
}

}  // namespace vellicor::savedata
