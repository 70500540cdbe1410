/*
 * Points from the hinted piece to its place, either with the view's hand or with a beam. The
 * finger only passes the piece to the hand and recalls it. The beam is longer-lived: Play
 * subscribes to deck and orientation events, Spawn creates the beam and raises the piece above it,
 * and Aim corrects it on each tick. Taking the beam down goes through DismissBeam, whose callback
 * puts the piece back to its deck order.
 */
#include "variants/hints/soft/SoftHintStage2.h"

#include "engine/drawing/SpriteRenderer.h"
#include "game/deck/DeckBase.h"
#include "game/events/PieceEvents.h"
#include "game/hints/HandAnimation.h"
#include "game/pieces/DraggablePiece.h"
#include "game/pieces/IOriginalPieceInfoProvider.h"
#include "game/window/GameWindowOrientationController.h"
#include "game/window/IGameWindowView.h"

namespace vellicor::variants {

namespace {

constexpr float BeamLengthPerDistance = 2.0f / 3;
constexpr float BeamFadeDistanceRatio = 1.1f;  // it fades out a little beyond the place
// Lies between the two orders of a hinted piece: PieceOrderInDeck at rest, and at least BeamOrder
// + 1 while the beam is up.
constexpr int BeamOrder = game::DraggablePiece::PieceOrderInDeck + 1;

}  // namespace

// ---- The finger ----

void SoftHintStage2Finger::Play(game::DraggablePiece& piece) {
    _isPlaying = true;
    if (game::HandAnimation* hand = _view->Hand()) hand->PlayDragLoop(piece);
}

void SoftHintStage2Finger::Stop() {
    // The exchange makes a repeated Stop do nothing, so the hand is sent away only if this stage
    // had called it.
    if (!std::exchange(_isPlaying, false) || !_view) return;
    if (game::HandAnimation* hand = _view->Hand()) hand->Leave();
}

// ---- The beam ----

void SoftHintStage2Beam::Play(game::DraggablePiece& piece) {
    // Drops the subscriptions of an earlier Play, which would otherwise be added twice.
    Stop();
    _piece = &piece;
    _data.PieceEvents->PieceOccupyInDeckEvent.Add(this, &SoftHintStage2Beam::OnPieceOccupy);
    if (auto* orientation = _data.View->OrientationController()) {
        orientation->OnFullyChanged.Add(this, &SoftHintStage2Beam::OnOrientationChanged);
    }
    Spawn();
}

void SoftHintStage2Beam::Stop() {
    if (_data.PieceEvents) _data.PieceEvents->PieceOccupyInDeckEvent.RemoveAll(this);
    if (auto* orientation = _data.View ? _data.View->OrientationController() : nullptr) {
        orientation->OnFullyChanged.RemoveAll(this);
    }
    DismissBeam();
    _piece = nullptr;
}

void SoftHintStage2Beam::Spawn() {
    // An early return here keeps a beam that is already up. OnPieceOccupy tries again when the
    // piece takes its spot in the deck.
    if (!_lightsTemplate || !_piece || _piece->IsMovedInScroll() || _piece->IsDragged()) return;
    DismissBeam();
    _beam = &HintLightsAnimation::CreateFor(*_piece, *_lightsTemplate, BeamOrder);
    // A piece that lies on the board is above the beam already.
    _piece->Renderer()->SetSortingOrder(std::max(_piece->Renderer()->SortingOrder(), BeamOrder + 1));
    _elevatedPiece = _piece;
    Aim();
    _beam->Ticked.Add(this, &SoftHintStage2Beam::Aim);
    _beam->Play();
    _beam->Show();
}

void SoftHintStage2Beam::Aim() {
    if (!_beam || !_piece) return;
    Node& node = *_beam->GetNode();
    const Vec2 center = _piece->Renderer()->WorldBounds().Center();
    node.SetWorldPosition({center, node.WorldPosition().z});
    // With the place 3 units from the piece's center, the length passed on is 3 * 2/3 * 1.1 = 2.2.
    const Vec2 way = _piece->OriginalPiece()->Position().XY() - center;
    _beam->PointTo(way, way.Length() * BeamLengthPerDistance * BeamFadeDistanceRatio);
}

void SoftHintStage2Beam::DismissBeam() {
    const auto beam = std::exchange(_beam, nullptr);
    if (!beam) return;
    beam->Ticked.RemoveAll(this);
    beam->Dismiss(WhileAlive(this, [this, piece = std::exchange(_elevatedPiece, nullptr)] { Lower(piece); }));
}

// A piece that was taken meanwhile keeps the order of its drag.
void SoftHintStage2Beam::Lower(const Ref<game::DraggablePiece>& piece) const {
    using enum game::DraggablePieceState;
    // A new beam may have raised the same piece before the old one reports back. Spawn has then
    // set _elevatedPiece again, and lowering the piece now would put it under the new beam.
    if (!piece || piece == _elevatedPiece || (piece->State != InDeck && piece->State != ReturningToDeck)) return;
    piece->Renderer()->SetSortingOrder(game::DraggablePiece::PieceOrderInDeck);
}

void SoftHintStage2Beam::OnPieceOccupy(game::DraggablePiece* piece) {
    if (_piece == piece) Spawn();
}

void SoftHintStage2Beam::OnOrientationChanged() {
    if (!_piece) return;
    _data.View->Deck()->ScrollTo(*_piece);
    Spawn();
}

}  // namespace vellicor::variants
