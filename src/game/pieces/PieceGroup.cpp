/*
 * Sorts the pieces of a stage into those to be placed and mere decoration, and keeps count of what
 * is left. The constructor hides both; RemovePiece then shortens the two open lists together, from
 * which CurrentProgress is worked out, and completing the group lights the decoration.
 * InitialOriginalPieces and TotalPiecesCount aren't touched by a removal.
 */
#include "game/pieces/PieceGroup.h"

#include <algorithm>

#include "core/extensions/ParseWhole.h"
#include "core/extensions/TextExtensions.h"
#include "engine/tween/Tween.h"
#include "game/pieces/AdditionalPiece.h"
#include "game/pieces/DraggablePiece.h"

namespace vellicor::game {

namespace {

constexpr int AdditionalGroupNumber = 10000;  // after all others
constexpr float DecorationFadeSeconds = 0.5f;

// A place without a piece: a mere picture, dark until the stage is done.
void MakeDecoration(IOriginalPieceInfoProvider& place) {
    place.Add<FxPiece>();
    if (SpriteRenderer* renderer = place.GetSpriteRenderer()) {
        renderer->SetAlpha(0);
        renderer->SetEnabled(false);
    }
    place.DestroyComponent();
}

}  // namespace

PieceGroup::PieceGroup(const std::string& name, const game::DraggablePieces& pieces)
    : Number(GetNumberFromString(name)) {
    for (const Ref<DraggablePiece>& piece : pieces) {
        const auto& place = piece->OriginalPiece();
        if (IsDecoration(place->Name())) {
            AdditionalPieces.push_back(place->GetSpriteRenderer());
            MakeDecoration(*place);
        } else {
            DraggablePieces.push_back(piece);
            OriginalPieces.push_back(place);
        }
    }
    InitialOriginalPieces = OriginalPieces;
    TotalPiecesCount = static_cast<int>(DraggablePieces.size());
    // Comes after the lists are filled, since it walks OriginalPieces. Decoration isn't in there
    // and was darkened above.
    HideGroupForce();
}

bool PieceGroup::IsDecoration(const std::string& name) {
    return ToLowerInvariant(name).find("fx") != std::string::npos;
}

int PieceGroup::GetNumberFromString(const std::string& name) {
    if (name == "Additional") return AdditionalGroupNumber;
    // "Stage +12" gives 12. Without a space rfind returns npos, and npos + 1 wraps to 0, so the
    // whole name is read.
    std::string_view last = std::string_view(name).substr(name.rfind(' ') + 1);
    if (last.starts_with('+')) last.remove_prefix(1);
    int number = 0;
    ParseWhole(last, number);
    return number;
}

bool PieceGroup::IsInitialized() const {
    return !DraggablePieces.empty() &&
           std::ranges::all_of(DraggablePieces, [](const auto& piece) { return piece->IsInitialized(); });
}

void PieceGroup::HideGroupForce() {
    for (const auto& place : OriginalPieces) place->ForceHide();
}

void PieceGroup::GroupCompleted() {
    for (const Ref<SpriteRenderer>& renderer : AdditionalPieces) {
        // Empty for a decoration that had no renderer, or whose renderer is gone.
        if (!renderer) continue;
        renderer->SetEnabled(true);
        Tween::FadeTo(renderer, 1, DecorationFadeSeconds)->SetLink(renderer);
    }
}

void PieceGroup::GroupCompletedInstantly() {
    for (const Ref<SpriteRenderer>& renderer : AdditionalPieces) {
        if (!renderer) continue;
        renderer->SetEnabled(true);
        renderer->SetAlpha(1);
    }
}

void PieceGroup::RemovePiece(DraggablePiece& piece) {
    std::erase(OriginalPieces, piece.OriginalPiece());
    std::erase(DraggablePieces, Ref<DraggablePiece>(&piece));
}

float PieceGroup::CurrentProgress() const {
    if (OriginalPieces.empty()) return 1;
    // With 8 pieces and 6 open places this is 1 - 6 / 8 = 0.25. The test above also keeps a stage
    // of pure decoration, whose total is 0, from dividing by it.
    return 1 - static_cast<float>(OriginalPieces.size()) / static_cast<float>(TotalPiecesCount);
}

}  // namespace vellicor::game
