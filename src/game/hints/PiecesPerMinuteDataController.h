#pragma once

#include "savedata/records/PiecesPerMinuteDataContainer.h"

namespace vellicor::game {

// How fast the player was in the latest levels.
class PiecesPerMinuteDataController : public savedata::StoredDataController<savedata::PiecesPerMinuteDataContainer,
                                                                            savedata::PiecesPerMinuteDataWrapper> {
public:
    static constexpr size_t MaxRecords = 10;

    explicit PiecesPerMinuteDataController(savedata::SaveDataStorage& storage) : StoredDataController(storage) {}

    bool HasRecord(int orvilId);
    void AddRecord(int orvilId, int16_t pieces, int timeSeconds);
    // Over so many of the latest levels together; 0 when there aren't that many.
    float GetPiecesPerMinuteValue(int levelsCount);
    void ClearAll();
};

}  // namespace vellicor::game
