/*
 * Holds plain records for a level with its flasks, and for a sequence of entries with the numbers
 * that go with it. Each type names its fields in its own Describe, so a new field must be both
 * declared and listed there. Nothing here checks the values against each other.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Describe.h"

// The JSON in which designers' tools exchange levels and balances. The game itself reads WaterSortLevels.h only.
namespace vellicor::watersort {

struct WaterSortJsonFlaskModel {
    // One string for the whole flask, unlike the list of numbers in the game's own record.
    std::string Colors;
    bool IsEmpty = false;

    static void Describe(auto& fields) {
        fields.template Class<WaterSortJsonFlaskModel>();
        // The key is written out apart from the member, so renaming the member alone leaves the
        // JSON as it was.
        fields("Colors", &WaterSortJsonFlaskModel::Colors, Public);
        fields("IsEmpty", &WaterSortJsonFlaskModel::IsEmpty, Public);
    }
};

struct WaterSortJsonLevelModel {
    // FlasksCount is stored in its own right and may differ from the size of Flasks.
    uint32_t Id = 0, Difficulty = 0, FlasksCount = 0, FlaskCapacity = 0;
    std::vector<WaterSortJsonFlaskModel> Flasks;

    static void Describe(auto& fields) {
        using Self = WaterSortJsonLevelModel;
        fields.template Class<Self>();
        fields("Id", &Self::Id, Public);
        fields("Difficulty", &Self::Difficulty, Public);
        fields("FlasksCount", &Self::FlasksCount, Public);
        fields("FlaskCapacity", &Self::FlaskCapacity, Public);
        fields("Flasks", &Self::Flasks, Public);
    }
};

// One entry of the sequence below.
struct WaterSortJsonSequenceModel {
    uint32_t Id = 0, Stage = 0;

    static void Describe(auto& fields) {
        fields.template Class<WaterSortJsonSequenceModel>();
        fields("Id", &WaterSortJsonSequenceModel::Id, Public);
        fields("Stage", &WaterSortJsonSequenceModel::Stage, Public);
    }
};

struct WaterSortJsonSequenceLevelModel {
    std::vector<WaterSortJsonSequenceModel> Sequence;
    // These belong to the sequence as a whole, not to an entry.
    uint32_t InitialMoves = 0, MovesPerFinish = 0, LastStage = 0;

    static void Describe(auto& fields) {
        using Self = WaterSortJsonSequenceLevelModel;
        fields.template Class<Self>();
        fields("Sequence", &Self::Sequence, Public);
        fields("InitialMoves", &Self::InitialMoves, Public);
        fields("MovesPerFinish", &Self::MovesPerFinish, Public);
        fields("LastStage", &Self::LastStage, Public);
    }
};

}  // namespace vellicor::watersort
