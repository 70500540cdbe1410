#pragma once

#include "game/modifiers/GameplayModifiers.h"
#include "variants/soft_pieces/ContourlessPiecesResolver.h"
#include "variants/soft_pieces/EarlyPiecesLinesMask.h"

namespace vellicor::variants {

// Tells the resolver of a level with contourless pieces, and masks those that lie in their places before their stage.
class ContourlessPiecesGameplayModifier : public game::GameplayModifierBase {
public:
    explicit ContourlessPiecesGameplayModifier(std::shared_ptr<ContourlessPiecesResolver> resolver)
        : _resolver(std::move(resolver)) {}

protected:
    void OnInitialize() override;
    void OnUnInitialize() override;

private:
    void OnPreMatchPiece(game::DraggablePiece* piece);
    void OnPieceLoaded(game::IOriginalPieceInfoProvider* place);

    const std::shared_ptr<ContourlessPiecesResolver> _resolver;
    EarlyPiecesLinesMask _linesMask;
};

}  // namespace vellicor::variants
