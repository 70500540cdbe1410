#pragma once

#include <map>

#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

// How far the player has come in one level.
struct LevelDataModel {
    int Id = 0;                                 // in the catalogue
    std::vector<std::string> MatchedPiecesIds;  // in the order of matching
    int PiecesCount = 0;                        // of the whole level
    bool WasRestarted = false;
    bool WasUsedHint = false;
    int TimeSpentPerLevelInSeconds = 0;
    std::vector<std::string> ChestPiecesIdsInDeck;         // each once
    std::map<std::string, int> EarlyPlacedStageByPieceId;  // the stage during which a piece of a later one was placed

    LevelDataModel() = default;
    explicit LevelDataModel(int id) : Id(id) {}

    void ResetData() {  // all about pieces
        MatchedPiecesIds.clear();
        ChestPiecesIdsInDeck.clear();
        EarlyPlacedStageByPieceId.clear();
    }

    static void Describe(auto& fields) {
        fields.template Class<LevelDataModel>(ClassId(2));
        fields("Id", &LevelDataModel::Id, At(1));
        fields("MatchedPiecesIds", &LevelDataModel::MatchedPiecesIds, At(2));
        fields("PiecesCount", &LevelDataModel::PiecesCount, At(3));
        fields("WasRestarted", &LevelDataModel::WasRestarted, At(4));
        fields("WasUsedHint", &LevelDataModel::WasUsedHint, At(5));
        fields("TimeSpentPerLevelInSeconds", &LevelDataModel::TimeSpentPerLevelInSeconds, At(6));
        fields("ChestPiecesIdsInDeck", &LevelDataModel::ChestPiecesIdsInDeck, At(7));
        fields("EarlyPlacedStageByPieceId", &LevelDataModel::EarlyPlacedStageByPieceId, At(8));
    }
};

// The levels that the player has started and not finished. Whoever plays one shares its record.
struct LevelsDataContainer {
    using Levels = std::map<int, std::shared_ptr<LevelDataModel>>;

    Levels LevelsData;                                  // regular ones by their id
    int TotalCompletedLevelsCount = 0;                  // as the player record had it
    Levels AdditionalLevelsDataByIndexInScroll;         // bonus levels by their place in the gallery
    std::map<int, uint32_t> LastProgressDateByOrvilId;  // local time of the last match

    static void Describe(auto& fields) {
        fields.template Class<LevelsDataContainer>(ClassId(1), ContainerId(1));
        fields("LevelsData", &LevelsDataContainer::LevelsData, At(1));
        fields("TotalCompletedLevelsCount", &LevelsDataContainer::TotalCompletedLevelsCount, At(2));
        fields("AdditionalLevelsDataByIndexInScroll", &LevelsDataContainer::AdditionalLevelsDataByIndexInScroll, At(3));
        fields("LastProgressDateByOrvilId", &LevelsDataContainer::LastProgressDateByOrvilId, At(4));
    }
};

class LevelsDataWrapper final : public SaveFile<LevelsDataWrapper, LevelsDataContainer> {
public:
    static constexpr const char* FileName = "levels_data";
};

}  // namespace vellicor::savedata
