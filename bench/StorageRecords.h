/*
 * Builds a large player record for the storage benchmarks and tells the serializer how it is laid
 * out. Both structs list their fields in Describe with a position for each, and Typical fills the
 * levels by a formula, so that every run works on the same data.
 */
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Describe.h"

namespace vellicor::storage {

// What a player who has come far keeps: 200 levels of 40 piece ids.
struct PlayedLevel {
    int Id = 0;
    std::vector<std::string> MatchedPiecesIds;
    int PiecesCount = 0;
    bool WasRestarted = false;
    int TimeSpent = 0;
    std::map<std::string, int> EarlyPlacedStageByPieceId;

    // The positions are 1 to 4, 6 and 8, so they can't be derived by counting the fields.
    static void Describe(auto& fields) {
        fields.template Class<PlayedLevel>(ClassId(2));
        fields("Id", &PlayedLevel::Id, At(1));
        fields("MatchedPiecesIds", &PlayedLevel::MatchedPiecesIds, At(2));
        fields("PiecesCount", &PlayedLevel::PiecesCount, At(3));
        fields("WasRestarted", &PlayedLevel::WasRestarted, At(4));
        fields("TimeSpent", &PlayedLevel::TimeSpent, At(6));
        fields("EarlyPlacedStageByPieceId", &PlayedLevel::EarlyPlacedStageByPieceId, At(8));
    }
};

struct PlayerRecord {
    std::map<int, PlayedLevel> Levels;

    static void Describe(auto& fields) {
        fields.template Class<PlayerRecord>(ClassId(1), ContainerId(1));
        fields("Levels", &PlayerRecord::Levels, At(1));
    }

    static PlayerRecord Typical(int levels = 200, int pieces = 40) {
        PlayerRecord record;
        for (int i = 0; i < levels; ++i) {
            PlayedLevel& level = record.Levels[1000 + i];
            level.Id = 1000 + i;
            level.PiecesCount = pieces;
            for (int piece = 1; piece <= pieces; ++piece) {
                // Piece 1 gets "1" followed by 38461207 + 7919, which is "138469126".
                level.MatchedPiecesIds.push_back(std::to_string(piece) + std::to_string(38'461'207 + 7919 * piece));
            }
            // Needs at least one piece. With 40 pieces, index 20 holds the id of piece 21.
            level.EarlyPlacedStageByPieceId[level.MatchedPiecesIds[pieces / 2]] = 2;
        }
        return record;
    }
};

}  // namespace vellicor::storage
