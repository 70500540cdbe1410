#pragma once

#include <optional>

#include "savedata/records/BestMoveDataContainer.h"

namespace vellicor::game {

// Remembers for each level which pieces the player has once put in a wrong place or got as a hint, until the level is
// completed or begun anew.
class BestMoveDataController
    : public savedata::StoredDataController<savedata::BestMoveDataContainer, savedata::BestMoveDataWrapper> {
public:
    explicit BestMoveDataController(savedata::SaveDataStorage& storage) : StoredDataController(storage) {}

    void SetCurrentLevel(int levelId);
    bool IsPieceFailed(const std::string& pieceId);
    void AddFailedPiece(const std::string& pieceId);
    void ResetCurrentLevel();
    void RemoveLevel(int levelId);

private:
    std::vector<std::string>* CurrentFailedPieces();  // null without a current level

    std::optional<int> _currentLevelId;
};

}  // namespace vellicor::game
