#pragma once

#include <map>

#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

// The pieces that the player once put in a wrong place, by level: placing them is no best move any more.
struct BestMoveDataContainer {
    std::map<int, std::vector<std::string>> FailedPieceIdsByLevelId;

    static void Describe(auto& fields) {
        fields.template Class<BestMoveDataContainer>(ClassId(65), ContainerId(42));
        fields("FailedPieceIdsByLevelId", &BestMoveDataContainer::FailedPieceIdsByLevelId, At(0));
    }
};

class BestMoveDataWrapper final : public SaveFile<BestMoveDataWrapper, BestMoveDataContainer> {
public:
    static constexpr const char* FileName = "best_move_data";
};

}  // namespace vellicor::savedata
