#include "tests/support/Puzzler.h"

#include <algorithm>

#include "core/di/ProjectContext.h"
#include "engine/Scenes.h"
#include "engine/drawing/Camera.h"
#include "game/pieces/DraggablePiece.h"
#include "levels/model/MainModel.h"

namespace vellicor::tests {

using game::DraggablePiece;

namespace {

constexpr int Patience = 900;  // frames to wait for the next piece

Vec2 Pixel(Vec3 worldPoint) {
    return Camera::Main()->WorldToScreen(worldPoint);
}

std::vector<DraggablePiece*> PiecesInDeck() {
    std::vector<DraggablePiece*> pieces = App().GetScenes().FindAll<DraggablePiece>();
    std::erase_if(pieces, [](DraggablePiece* piece) {
        return piece->State != game::DraggablePieceState::InDeck || !piece->IsInitialized() || piece->IsMovedInScroll();
    });
    return pieces;
}

bool IsWon() {
    auto level = ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel;
    return level && level->Data->IsCompleted;
}

}  // namespace

DraggablePiece* Puzzler::FindPiece() const {
    for (DraggablePiece* piece : PiecesInDeck()) {
        float x = Pixel(piece->GetNode()->WorldPosition()).x / _player.ScreenSize().x;
        if (x > 0.08f && x < 0.92f && piece->CanPlaceNow()) return piece;
    }
    return nullptr;
}

void Puzzler::ScrollDeck() {
    std::vector<DraggablePiece*> pieces = PiecesInDeck();
    auto wanted = std::ranges::find_if(pieces, [](DraggablePiece* piece) { return piece->CanPlaceNow(); });
    if (wanted == pieces.end()) return;
    Vec2 place = Pixel((*wanted)->GetNode()->WorldPosition());
    float width = _player.ScreenSize().x, middle = width / 2;
    float way = std::clamp(middle - place.x, -0.6f * width, 0.6f * width);
    _player.Drag({middle - way / 2, place.y}, {middle + way / 2, place.y}, 20);
}

// Whether the piece has found its place; it may have slipped, or have moved the deck instead.
bool Puzzler::TryPlace(DraggablePiece& piece) {
    Ref<DraggablePiece> held = &piece;
    Vec2 finger = Pixel(piece.GetNode()->WorldPosition());
    _player.Press(finger);
    finger.y += 0.12f * _player.ScreenSize().y;
    _player.MoveTo(finger, 8);
    for (int step = 0; step < 60 && held && held->IsDragged(); ++step) {
        finger += Pixel(held->OriginalPiece()->Position()) - Pixel(held->GetNode()->WorldPosition());
        _player.MoveTo(finger, 6);
    }
    _player.Release();
    _player.Frames(2);
    using enum game::DraggablePieceState;
    return !held || held->State == PlacedNotApplied || held->State == Applied;
}

void Puzzler::PlacePiece() {
    for (int frame = 0; frame < Patience; ++frame) {
        DraggablePiece* piece = FindPiece();
        if (piece && TryPlace(*piece)) return;
        if (frame % 30 == 29) ScrollDeck();
        _player.Frame();
    }
    throw std::runtime_error("there is no piece that can be placed");
}

int Puzzler::PlayLevel() {
    int count = 0;
    for (; !IsWon(); ++count) PlacePiece();
    return count;
}

}  // namespace vellicor::tests
