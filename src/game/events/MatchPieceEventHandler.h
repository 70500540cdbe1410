#pragma once

#include <optional>

#include "engine/Math.h"
#include "engine/Object.h"

namespace vellicor::levels {
class LevelModel;
class LevelStrategyRegistry;
class MainModel;
}  // namespace vellicor::levels

namespace vellicor::game {

class DraggablePiece;
class IGameWindowView;
class LevelData;

// Turns a matched piece into progress: reported, counted, saved in one write, and told to the level's strategy.
class MatchPieceEventHandler {
public:
    MatchPieceEventHandler() = default;
    MatchPieceEventHandler(Ref<levels::MainModel> mainModel, Ref<LevelData> levelData, Ref<IGameWindowView> view);

    void OnMatch(DraggablePiece& piece);
    void UpdateLevelProgress(DraggablePiece& piece, LevelData& levelData);
    // Where on the picture's area the piece belongs, 0 to 1 each way; on phones only.
    std::optional<Vec2> GetNormalizedPosition(DraggablePiece& piece) const;
    void OnLevelProgressUpdated(levels::LevelModel& level);

private:
    Ref<levels::MainModel> _mainModel;
    Ref<LevelData> _levelData;
    Ref<levels::LevelStrategyRegistry> _strategyRegistry;
    Ref<IGameWindowView> _gameWindowView;
};

}  // namespace vellicor::game
