#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Describe.h"

// What the levels package of a water sort event holds. The game reads these records and never writes them.
namespace vellicor::watersort {

struct WaterSortLevelFlaskDataModel {
    std::vector<uint32_t> Colors;  // from the bottom up; each is an index into the screen's palette
    bool IsEmpty = false;          // the flask starts empty
    // These two are not stored. They are set when a level is prepared for play.
    bool IsCompleted = false;  // the flask is full of one colour
    int32_t Id = 0;            // its position in the level

    static void Describe(auto& fields) {
        fields.template Class<WaterSortLevelFlaskDataModel>(ClassId(102));
        fields("Colors", &WaterSortLevelFlaskDataModel::Colors, At(1));
        fields("IsEmpty", &WaterSortLevelFlaskDataModel::IsEmpty, At(2));
    }
};

// The layout with which a level starts.
struct WaterSortLevelDataModel {
    uint32_t Id = 0;
    uint32_t Difficulty = 0;
    uint32_t FlasksCount = 0;
    uint32_t FlasksCapacity = 0;  // the portions that a flask holds, and so the portions of each colour
    std::vector<WaterSortLevelFlaskDataModel> Flasks;

    static void Describe(auto& fields) {
        fields.template Class<WaterSortLevelDataModel>(ClassId(101), ContainerId(100));
        fields("Id", &WaterSortLevelDataModel::Id, At(1));
        fields("Difficulty", &WaterSortLevelDataModel::Difficulty, At(2));
        fields("FlasksCount", &WaterSortLevelDataModel::FlasksCount, At(3));
        fields("FlasksCapacity", &WaterSortLevelDataModel::FlasksCapacity, At(4));
        fields("Flasks", &WaterSortLevelDataModel::Flasks, At(5), Array);
    }
};

struct WaterSortSequenceLevelDataModel {
    uint32_t Id = 0;     // of the level
    uint32_t Stage = 0;  // of the plant, from 1

    static void Describe(auto& fields) {
        fields.template Class<WaterSortSequenceLevelDataModel>(ClassId(105));
        fields("Id", &WaterSortSequenceLevelDataModel::Id, At(1));
        fields("Stage", &WaterSortSequenceLevelDataModel::Stage, At(2));
    }
};

// The balance of one segment of players: the levels in playing order, and how moves are earned.
struct WaterSortSequenceDataModel {
    std::vector<WaterSortSequenceLevelDataModel> Sequence;
    uint32_t InitialMoves = 0;
    float MovesPerFinish = 0;  // for a won level of the main game
    uint32_t LastStage = 0;
    uint32_t MovesForRewarded = 0;

    static void Describe(auto& fields) {
        fields.template Class<WaterSortSequenceDataModel>(ClassId(104), ContainerId(103));
        fields("Sequence", &WaterSortSequenceDataModel::Sequence, At(1), Array);
        fields("InitialMoves", &WaterSortSequenceDataModel::InitialMoves, At(2));
        fields("MovesPerFinish", &WaterSortSequenceDataModel::MovesPerFinish, At(3));
        fields("LastStage", &WaterSortSequenceDataModel::LastStage, At(4));
        fields("MovesForRewarded", &WaterSortSequenceDataModel::MovesForRewarded, At(5));
    }
};

// The names of these records in the package.
inline std::string SequencePath(uint32_t segment) {
    return "Sequence" + std::to_string(segment);
}
inline std::string LevelPath(uint32_t levelId) {
    return "Levels/Level" + std::to_string(levelId);
}

}  // namespace vellicor::watersort
