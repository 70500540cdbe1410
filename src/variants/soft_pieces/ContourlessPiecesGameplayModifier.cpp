/*
 * Ties the resolver and the lines mask to the life of a level, and passes piece events on to the
 * mask. A contourless piece matched outside the current group is masked with its own group's
 * number, while for a restored piece the mask itself decides whether it was early.
 */
#include "variants/soft_pieces/ContourlessPiecesGameplayModifier.h"

#include <fmt/format.h>

#include "app/common/EDebugUtils.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/pieces/DraggablePiece.h"
#include "levels/model/LevelModel.h"

namespace vellicor::variants {

void ContourlessPiecesGameplayModifier::OnInitialize() {
    _resolver->OnLevelLoaded(*LevelData);
    _linesMask.OnLevelLoaded(*LevelData);
    // The handlers are added last, because they need a resolver and a mask that already know the
    // level.
    GameEvents->OnPreMatchPiece.Add(this, &ContourlessPiecesGameplayModifier::OnPreMatchPiece);
    PieceEvents->PieceLoaded.Add(this, &ContourlessPiecesGameplayModifier::OnPieceLoaded);
}

void ContourlessPiecesGameplayModifier::OnUnInitialize() {
    // Taken down in reverse, so that no event reaches a mask that has forgotten its level.
    if (GameEvents) GameEvents->OnPreMatchPiece.RemoveAll(this);
    if (PieceEvents) PieceEvents->PieceLoaded.RemoveAll(this);
    _linesMask.OnLevelUnloaded();
    _resolver->OnLevelUnloaded();
}

void ContourlessPiecesGameplayModifier::OnPreMatchPiece(game::DraggablePiece* piece) {
    if (!_resolver->IsContourless(*piece->OriginalPiece())) return;
    const auto group = LevelData->Groups()->GroupOf(*piece);
    // Without a group there is no stage number to mask with, so this is only reported.
    if (!group) {
        app::EDebugUtils::LogToLocalAndAnalytics(
            "soft_pieces", "ContourlessPiecesGameplayModifier",
            fmt::format("levelIndex={}, piece={}", LevelModelData->IndexInScroll, piece->PieceId()),
            platform::HandledExceptionReason::logic_error);
    } else if (group != LevelData->Groups()->CurrentLevelGroup()) {
        _linesMask.OnPlacedEarly(*piece, group->Number);
    }
}

void ContourlessPiecesGameplayModifier::OnPieceLoaded(game::IOriginalPieceInfoProvider* place) {
    if (_resolver->IsContourless(*place)) _linesMask.OnPieceRestored(*place);
}

}  // namespace vellicor::variants
