/*
 * Lays a copy of a sprite over its renderer, as a child node with the lines stencil material of
 * the piece's own stage. OnLevelLoaded has to run first, as it fetches the materials and records
 * the stage of each piece. A piece placed in play comes with its stage from the caller, while that
 * of a restored piece is looked up in the recorded ones.
 */
#include "variants/soft_pieces/EarlyPiecesLinesMask.h"

#include "core/di/ProjectContext.h"
#include "game/board/PieceInfo.h"
#include "game/pieces/DraggablePiece.h"
#include "levels/model/LevelModel.h"

namespace vellicor::variants {

void EarlyPiecesLinesMask::OnLevelLoaded(game::LevelData& levelData) {
    _levelData = &levelData;
    _gameMaterials = ProjectContext::GetInstance<game::GameMaterials>();
    _stageByPieceId.clear();
    for (const auto& group : *levelData.Groups()->CurrentLevelGroups) {
        for (const auto& place : group->OriginalPieces) _stageByPieceId[place->GetPieceInfo()->Id()] = group->Number;
    }
}

// The piece is seen until its match has played, and its place from then on.
void EarlyPiecesLinesMask::OnPlacedEarly(game::DraggablePiece& piece, int ownerStage) {
    game::IOriginalPieceInfoProvider& place = *piece.OriginalPiece();
    AttachMask(piece.Renderer(), place.GetOrder(), ownerStage);
    AttachMask(place.GetSpriteRenderer(), place.GetOrder(), ownerStage);
}

void EarlyPiecesLinesMask::OnPieceRestored(game::IOriginalPieceInfoProvider& place) {
    const std::string id = place.GetPieceInfo()->Id();
    const auto owner = _stageByPieceId.find(id);
    int placedAt = 0;
    // A piece that is in no group, or has no early stage recorded in the level's data, needs no
    // mask.
    if (owner == _stageByPieceId.end() || !_levelData->LevelModel->Data->TryGetEarlyPlacedStage(id, placedAt)) return;
    // A piece of stage 4 that was placed at stage 2 gets a mask, and one placed at stage 4 gets
    // none.
    if (placedAt < owner->second) AttachMask(place.GetSpriteRenderer(), place.GetOrder(), owner->second);
}

void EarlyPiecesLinesMask::AttachMask(SpriteRenderer* source, int sortingOrder, int ownerStage) {
    constexpr const char* MaskName = "LinesStencilMask";
    // The child's name marks a renderer that is already masked, so repeated calls add no second
    // mask.
    if (!source || !_gameMaterials || source->GetNode()->Find(MaskName)) return;
    const auto material = _gameMaterials->GetLinesStencilMask(ownerStage);
    // Checked before the child is added, since an empty child would block later attempts.
    if (!material) return;

    Node* node = source->GetNode()->AddChild(MaskName);
    node->SetLayer(source->GetNode()->Layer());
    auto* mask = node->Add<SpriteRenderer>();
    mask->SetSprite(source->GetSprite());
    mask->SetFlipX(source->FlipX());
    mask->SetFlipY(source->FlipY());
    mask->SetDrawMode(source->DrawMode());
    if (source->DrawMode() != SpriteDrawMode::Simple) mask->SetSize(source->Size());
    mask->SetSortingLayer(source->SortingLayer());
    // The order is that of the place for both renderers, not the one the source has at the moment.
    mask->SetSortingOrder(sortingOrder);
    mask->SetSharedMaterial(material);
}

}  // namespace vellicor::variants
