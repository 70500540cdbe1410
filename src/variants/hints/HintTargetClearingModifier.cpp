/*
 * When a hint starts, loose pieces that lie over the place of the hinted piece are sent aside. The
 * handler measures that place with a gap around it and asks GetClearedCenter where a piece that
 * overlaps it should go. GetClearedCenter tries several directions, goes just far enough along
 * them, pulls the result back into the field and keeps the shortest move that still clears the
 * target. The subscription lasts from OnInitialize to OnUnInitialize.
 */
#include "variants/hints/HintTargetClearingModifier.h"

#include <limits>
#include <optional>

#include "engine/Rectangle.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "game/board/LevelData.h"
#include "game/events/VellicorGameEvents.h"
#include "game/pieces/DraggablePiece.h"
#include "game/pieces/IOriginalPieceInfoProvider.h"
#include "game/window/IGameWindowView.h"

namespace vellicor::variants {

namespace {
namespace clearing {

constexpr float GapFieldWidthRatio = 0.02f;
constexpr float MoveSeconds = 0.4f;
constexpr float MinDirectionLength = 0.001f;
constexpr float MinAxisComponent = 0.0001f;
constexpr float SeparationMargin = 0.001f;
constexpr float Never = std::numeric_limits<float>::infinity();

Area Around(Vec2 center, Vec2 size) {
    return Area::Of(center - size / 2, center + size / 2);
}

// Returns what the piece's picture covers, or would cover, when it is drawn at this node.
Area PictureAt(const Node& node, const game::DraggablePiece& piece) {
    const Area bounds = piece.Renderer()->GetSprite()->Bounds();
    const Vec3 scale = node.WorldScale();
    // A mirrored node has a negative scale, so the size takes the absolute value.
    return Around(node.ToWorld(bounds.Center()).XY(), bounds.Size() * Vec2{std::abs(scale.x), std::abs(scale.y)});
}

// Returns how far to go along a unit direction until the two areas are apart on one axis.
float WayOut(float sizes, float offset, float direction) {
    // Going against the offset would first bring the centres together, and a direction almost
    // square to this axis hardly parts them on it.
    if (offset * direction < 0 || std::abs(direction) < MinAxisComponent) return Never;
    // The areas touch when their centres are half the summed sizes apart: sizes 6, offset 1 and
    // direction 0.5 give (3 - 1 + 0.001) / 0.5 = 4.002.
    return (sizes / 2 - std::abs(offset) + SeparationMargin) / std::abs(direction);
}

std::optional<Vec2> ShiftAlong(Vec2 direction, const Area& target, const Area& blocker) {
    if (direction.Length() < MinDirectionLength) return std::nullopt;
    const Vec2 unit = direction / direction.Length();
    const Vec2 sizes = target.Size() + blocker.Size(), offset = blocker.Center() - target.Center();
    // Being apart on one axis is enough, so the shorter way wins.
    const float way = std::min(WayOut(sizes.x, offset.x, unit.x), WayOut(sizes.y, offset.y, unit.y));
    return way == Never ? std::nullopt : std::optional(unit * way);
}

// A piece may be larger than the field, so the limits can cross.
Vec2 KeptInside(Vec2 center, Vec2 size, const Area& field) {
    const Vec2 low = field.Min() + size / 2, high = field.Max() - size / 2;
    // The lower limit is applied last and wins: in a field from 0 to 10, a size of 12 gives the
    // limits 6 and 4, and the centre becomes 6.
    return {std::max(low.x, std::min(center.x, high.x)), std::max(low.y, std::min(center.y, high.y))};
}

}  // namespace clearing
}  // namespace

Vec2 HintTargetClearingModifier::GetClearedCenter(const Area& target, const Area& blocker, const Area& field) {
    const Vec2 from = blocker.Center(), away = from - target.Center(), outwards = from - field.Center();
    std::optional<Vec2> best, fallback;
    // The two horizontal directions at the end give at least one shift even if the centres
    // coincide and the others have no length.
    for (Vec2 direction :
         {away, outwards, -outwards, Vec2{-away.y, away.x}, Vec2{away.y, -away.x}, Vec2{1, 0}, Vec2{-1, 0}}) {
        const std::optional<Vec2> shift = clearing::ShiftAlong(direction, target, blocker);
        if (!shift) continue;
        const Vec2 candidate = clearing::KeptInside(from + *shift, blocker.Size(), field);
        if (!fallback) fallback = candidate;
        // KeptInside may have pushed the piece back over the target, so the overlap is tested
        // after it.
        if (clearing::Around(candidate, blocker.Size()).Overlaps(target)) continue;
        if (!best || (candidate - from).LengthSquared() < (*best - from).LengthSquared()) best = candidate;
    }
    return best.value_or(fallback.value_or(from));
}

void HintTargetClearingModifier::OnInitialize() {
    GameEvents->OnHintUseStarted.Add(this, &HintTargetClearingModifier::OnHintUseStarted);
}

void HintTargetClearingModifier::OnUnInitialize() {
    if (GameEvents) GameEvents->OnHintUseStarted.RemoveAll(this);
}

void HintTargetClearingModifier::OnHintUseStarted(game::DraggablePiece* hinted) {
    using game::DraggablePieceState::FreeOnField;
    if (hinted->State == FreeOnField) hinted->BringToFront();

    const Area field = GameWindowView->GameFieldRect()->WorldBounds();
    // The hinted piece's own picture is measured at the node where it belongs, wherever the piece
    // lies now.
    const Area place = clearing::PictureAt(*hinted->OriginalPiece()->GetNode(), *hinted);
    const float gap = clearing::GapFieldWidthRatio * field.width;
    // In a field 10 wide the gap is 0.2, so the target grows by 0.4 in width and height.
    const Area target = clearing::Around(place.Center(), place.Size() + Vec2{2 * gap, 2 * gap});

    for (const Ref<game::DraggablePiece>& piece : LevelData->Groups()->GetAllDraggablePieces()) {
        if (!piece || piece == hinted || piece->State != FreeOnField) continue;
        const Area blocker = clearing::PictureAt(*piece->GetNode(), *piece);
        if (!blocker.Overlaps(target)) continue;
        // The picture's centre need not be the node's origin, so the node gets the shift and not
        // the new centre.
        const Vec2 shift = GetClearedCenter(target, blocker, field) - blocker.Center();
        piece->MoveOnField(piece->GetNode()->WorldPosition() + shift, clearing::MoveSeconds);
    }
}

}  // namespace vellicor::variants
