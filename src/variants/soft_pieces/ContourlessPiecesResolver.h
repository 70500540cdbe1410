#pragma once

#include "engine/Object.h"
#include "variants/soft_pieces/ContourlessPiecesMap.h"

namespace vellicor::game {
class IOriginalPieceInfoProvider;
class LevelData;
}  // namespace vellicor::game

namespace vellicor::variants {

// Knows which pieces of the level in play are contourless.
class ContourlessPiecesResolver : public Object {
public:
    bool IsEnabled() const { return _isEnabled; }
    void SetEnabled(bool isEnabled) { _isEnabled = isEnabled; }

    void OnLevelLoaded(game::LevelData& levelData);  // reports each listed piece that the level lacks, once a run
    void OnLevelUnloaded();

    bool IsContourless(const std::string& pieceId) const;
    bool IsContourless(game::IOriginalPieceInfoProvider& place) const;
    int CountForCurrentLevel() const { return _isEnabled ? _matchedCount : 0; }

private:
    bool _isEnabled = false;
    const ContourlessPiecesMap::PieceIds* _pieceIds = nullptr;
    int _matchedCount = 0;
    std::set<std::pair<int, std::string>> _reportedMissing;
};

}  // namespace vellicor::variants
