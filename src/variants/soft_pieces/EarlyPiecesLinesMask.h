#pragma once

#include <map>
#include <string>

#include "game/board/GameMaterials.h"
#include "game/board/LevelData.h"

namespace vellicor::variants {

// Keeps the lines of a later stage from being drawn across a piece of that stage which was placed early.
class EarlyPiecesLinesMask {
public:
    void OnLevelLoaded(game::LevelData& levelData);
    void OnLevelUnloaded() { *this = {}; }
    void OnPlacedEarly(game::DraggablePiece& piece, int ownerStage);
    void OnPieceRestored(game::IOriginalPieceInfoProvider& place);

private:
    void AttachMask(SpriteRenderer* source, int sortingOrder, int ownerStage);

    std::map<std::string, int> _stageByPieceId;
    Ref<game::GameMaterials> _gameMaterials;
    Ref<game::LevelData> _levelData;
};

}  // namespace vellicor::variants
