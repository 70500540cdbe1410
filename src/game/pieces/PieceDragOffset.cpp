/*
 * Works out how far from the finger a held piece is shown.
 */
#include "game/pieces/PieceDragOffset.h"

#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"

namespace vellicor::game {

namespace {
constexpr float MaxSizeOffset = 0.5f;  // of the camera's size
}  // namespace

Vec2 PieceDragOffsetCalculator::GetOffset() const {
    if (App().GetInput().PointerIsMouse()) return {};  // it hides nothing
    const Camera* camera = Camera::Main();
    const float view = camera ? camera->Size() : 0;
    const float sizeOffset =
        _sizeRatio * (std::abs(_direction.x) * _pieceWorldSize.x + std::abs(_direction.y) * _pieceWorldSize.y);
    // With a view of 5, a multiplier of 0.1 and a sizeOffset of 4 the length is 0.5 + min(4, 2.5)
    // = 3. Without a camera it is 0.
    return _direction * (view * _offsetMultiplier + std::min(sizeOffset, view * MaxSizeOffset));
}

}  // namespace vellicor::game
