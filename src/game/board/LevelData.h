#pragma once

#include "game/board/LevelGroups.h"
#include "game/pieces/IOriginalPieceInfoProvider.h"

namespace vellicor::levels {
class LevelModel;
}

namespace vellicor::game {

class GameField;
class GameMaterials;
class GameWindowViewAbObjects;
class LevelStartFieldAnimationProvider;
class PieceEvents;

// A level's content, taken apart for play: stages with a loose copy of every piece, and what else the picture has.
class LevelData : public Object {
public:
    LevelData(std::shared_ptr<levels::LevelModel> levelModel, GameField& gameField,
              std::shared_ptr<GameMaterials> gameMaterials, Ref<game::PieceEvents> pieceEvents,
              Rectangle* gameFieldRect);

    const std::shared_ptr<levels::LevelModel> LevelModel;
    const std::shared_ptr<LevelGroups>& Groups() const { return _groups; }
    const std::vector<Ref<Node>>& AdditionalGroup() const { return _additionalGroup; }  // for the finished picture
    const std::vector<Ref<Node>>& BackgroundObjects() const { return _backgroundObjects; }
    int TotalPiecesCount() const { return _totalPiecesCount; }  // of the whole level
    int TotalGroupCount() const { return _totalGroupCount; }

    // Gives the pieces their animations and puts those into place that were placed earlier. True when nothing is left
    // to play.
    bool Initialize(GameWindowViewAbObjects* abObjects);
    // The piece that a hint is about; null when the stage has none left.
    DraggablePiece* GetHintDraggablePiece() const;

private:
    void ConnectEffects(Node& root);
    void CreateGroups(GameField& gameField, Rectangle* gameFieldRect);
    void CreatePieceAnimations(GameWindowViewAbObjects* abObjects);
    bool RestoreProgress();
    void UpdateGroupsByProgress(std::vector<std::string>& idsOfMatchedPieces, bool showAll);
    void RestorePiece(PieceGroup& group, DraggablePiece& piece, const std::string& id);
    void RestoreEarlyPlacement(PieceGroup& group, const std::string& id);

    Ref<game::PieceEvents> _pieceEvents;
    std::shared_ptr<GameMaterials> _gameMaterials;
    std::shared_ptr<LevelGroups> _groups;
    std::vector<Ref<Node>> _additionalGroup, _backgroundObjects;
    int _totalPiecesCount = 0, _totalGroupCount = 0;
    std::vector<std::shared_ptr<IOriginalPieceInfoProvider>> _placedOriginalPieces;
    Ref<LevelStartFieldAnimationProvider> _levelStartFieldAnimationProvider;
};

}  // namespace vellicor::game
