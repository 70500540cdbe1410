/*
 * Puts the chosen extra pieces into a regular level as draggable pieces. Each one is a copy of the
 * piece's view, paired with an info provider that stands in for the place on the board which an
 * ordinary piece has. Their ids carry a suffix that keeps them apart from the level's own, and the
 * two id functions add and remove it.
 */
#include "retention/extra_pieces/board/ExtraPiecesGroupsInitializer.h"

#include "app/common/EDebugUtils.h"
#include "core/di/ProjectContext.h"
#include "engine/drawing/SpriteRenderer.h"
#include "game/board/GameField.h"
#include "game/board/GroupsInitializer.h"
#include "game/board/PieceInfo.h"
#include "game/pieces/DraggablePiece.h"

namespace vellicor::retention {

namespace {

constexpr std::string_view ExtraSuffix = "_extra";

// Copies what it needs, so it does not depend on the caller's list of pieces once the level is
// running.
class ExtraPieceInfo : public game::IPieceInfo {
public:
    explicit ExtraPieceInfo(const ExtraPiece& piece)
        : _id(ExtraPiecesGroupsInitializer::GetExtraPieceIdByOriginal(piece.Id)),
          _number(piece.Number),
          _idByTime(piece.IdByTime) {}

    std::string Id() const override { return _id; }
    int Number() const override { return _number; }
    const std::string& IdByTime() const override { return _idByTime; }

private:
    std::string _id;
    int _number;
    std::string _idByTime;
};

// The place of an extra piece, which has no object on the board.
class OriginalPieceInfoProviderExtra : public game::IOriginalPieceInfoProvider {
public:
    OriginalPieceInfoProviderExtra(const ExtraPiece& piece, float scale, Ref<game::GameField> gameField)
        : _pieceInfo(piece), _localScaleMultiplier(scale), _gameField(std::move(gameField)) {}

    std::string Name() override { return "extra"; }
    game::IPieceInfo* GetPieceInfo() override { return &_pieceInfo; }
    // Far outside any board, so that a piece dropped on the field is nowhere near its place.
    Vec3 Position() override { return {FarAway, FarAway, FarAway}; }
    Vec3 LocalScale() override { return Vec3(1, 1, 1) * _localScaleMultiplier; }
    // Follows the field's current scale, and falls back to 1 once the field is gone.
    Vec3 LossyScale() override {
        return _gameField ? _gameField->UnzoomedLossyScale() * _localScaleMultiplier : Vec3(1, 1, 1);
    }
    int GetOrder() override { return ui::SortingOrders::Deck; }

    // There is no object to hand out, so this and the next two return null, and the calls after
    // them do nothing.
    SpriteRenderer* GetSpriteRenderer() override { return nullptr; }
    SpriteRenderer* DuplicateRenderer() override { return nullptr; }
    Node* GetNode() override { return nullptr; }
    void ForceShow() override {}
    void ForceHide() override {}
    void Appear(float) override {}
    void DestroyComponent() override {}
    void Destroy() override {}

private:
    static constexpr float FarAway = -999999;

    ExtraPieceInfo _pieceInfo;
    float _localScaleMultiplier;
    Ref<game::GameField> _gameField;
};

}  // namespace

game::DraggablePieces ExtraPiecesGroupsInitializer::AddToLevelAsDraggable(
    game::GameField& gameField, std::span<const ExtraPiece> pieces, Rectangle* gameFieldRect,
    const std::shared_ptr<game::FieldPiecesOrder>& fieldOrder) {
    const auto putHandler = ProjectContext::GetInstance<game::PiecePutCallbackResolver>()->GetHandler();
    Node& level = *gameField.LevelTransform();
    // Measured before copies are put into the level, so that they cannot widen it and change the
    // scale of later pieces.
    const float levelWidth = ExtraPiecesGroupsParser::MeasureLevel(level).x;
    game::DraggablePieces added;
    for (const ExtraPiece& piece : pieces) {
        // A piece without a sprite is logged and left out, so the result can be shorter than the
        // input and must not be matched to it by index.
        if (!piece.ViewReference->Get<SpriteRenderer>()->GetSprite()) {
            app::EDebugUtils::LogToLocalAndAnalytics(
                "extra_piece", "broken_piece",
                "Level Parse Error: Sprite on piece name " + piece.Id + " is null. Level Orvil ID: extra",
                app::GameHandledReason::invalid_value);
            continue;
        }
        // Fits the piece to this level: one from a level 8 wide gets 1.5 in a level 12 wide. An
        // unknown width of 0 gives 1 instead of a division by zero.
        const float scale = piece.OriginalLevelSize.x > 0 ? levelWidth / piece.OriginalLevelSize.x : 1;
        // The look comes from ViewReference, which KeepLooksApart may have exchanged, while the id
        // still comes from the piece itself.
        game::DraggablePiece* draggable = game::GroupsInitializer::CopyPiece(*piece.ViewReference, level);
        draggable->Initialize(&level, nullptr, fieldOrder,
                              std::make_shared<OriginalPieceInfoProviderExtra>(piece, scale, &gameField), putHandler,
                              gameFieldRect);
        added.push_back(draggable);
    }
    return added;
}

// Does not check for a suffix already there, so pass original ids only: "12" becomes "12_extra".
std::string ExtraPiecesGroupsInitializer::GetExtraPieceIdByOriginal(const std::string& id) {
    return id + std::string(ExtraSuffix);
}

// Takes off one suffix, so "12_extra" gives "12". An id without it comes back unchanged, which
// lets ids of regular pieces pass through.
std::string ExtraPiecesGroupsInitializer::GetExtraPieceOriginalId(std::string boardId) {
    if (boardId.ends_with(ExtraSuffix)) boardId.resize(boardId.size() - ExtraSuffix.size());
    return boardId;
}

}  // namespace vellicor::retention
