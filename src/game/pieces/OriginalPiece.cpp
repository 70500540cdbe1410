/*
 * Shows, hides and fades in the picture at a piece's place on the board, and makes copies of it.
 * Visibility is kept in two places, the renderer's alpha and the node's active flag, and the
 * forced changes set both.
 */
#include "game/pieces/OriginalPiece.h"

#include "engine/tween/Tween.h"

namespace vellicor::game {

void OriginalPiece::Initialize() {
    _pieceInfo = Get<game::PieceInfo>();
    _spriteRenderer = Get<engine::SpriteRenderer>();
    if (!_spriteRenderer) return;
    _spriteRenderer->SetColor(White);
    _spriteRenderer->SetMaskInteraction(MaskInteraction::VisibleInsideMask);
}

int OriginalPiece::GetOrder() const {
    return _spriteRenderer ? _spriteRenderer->SortingOrder() : 0;
}

void OriginalPiece::ForceShow() {
    if (_spriteRenderer) _spriteRenderer->SetAlpha(1);
    GetNode()->SetActive(true);
}

void OriginalPiece::ForceHide() {
    if (_spriteRenderer) _spriteRenderer->SetAlpha(0);
    GetNode()->SetActive(false);
}

void OriginalPiece::Appear(float duration) {
    GetNode()->SetActive(true);
    // A fade still running would go on changing the alpha against the new one.
    SafeKill(std::exchange(_tween, nullptr));
    if (!_spriteRenderer) return;
    _spriteRenderer->SetAlpha(0);
    _tween = Tween::FadeTo(_spriteRenderer, 1, duration)->SetLink(GetNode());
    _tween->OnComplete(this, [this] { _tween = nullptr; });
}

void OriginalPiece::OnDestroyed() {
    SafeKill(std::exchange(_tween, nullptr));
}

Vec3 OriginalPieceInfoProvider::LossyScale() {
    // Built from the board's unzoomed scale, so zooming doesn't change the result: a board at 2
    // and a node at 0.5 give 1.
    return _gameField->UnzoomedLossyScale() * _node->Scale();
}

engine::SpriteRenderer* OriginalPieceInfoProvider::DuplicateRenderer() {
    const engine::SpriteRenderer* original = GetSpriteRenderer();
    // The copy shares the original's parent, so the same local scale gives it the same size.
    // Colour and sorting order aren't carried over. The piece must have a node, a renderer and
    // piece info.
    Node* copy = _node->Parent()->AddChild("Duplicate" + GetPieceInfo()->Id());
    auto* renderer = copy->Add<engine::SpriteRenderer>();
    renderer->SetSprite(original->GetSprite());
    renderer->SetMaskInteraction(original->GetMaskInteraction());
    renderer->SetSharedMaterial(original->SharedMaterial());
    renderer->FitRectangle();
    copy->SetScale(_node->Scale());
    copy->SetWorldPosition(_node->WorldPosition());
    return renderer;
}

}  // namespace vellicor::game
