#pragma once

#include "engine/Application.h"
#include "game/pieces/IPieceDragOffset.h"

namespace vellicor::game {

// How far above the finger a held piece is shown, as fractions of the camera's size and of the piece's own. Under a
// mouse it stays where the pointer is.
struct PieceDragOffsetValues {
    static constexpr float Deck = 0.3f;
    float Freeplace = 0.1f;
    float FreeplaceSizeRatio = 0.2f;

    static PieceDragOffsetValues& Get() { return App().Shared<PieceDragOffsetValues>(); }
};

class PieceDragOffsetCalculator {
public:
    explicit PieceDragOffsetCalculator(Vec2 direction) : _direction(direction) {}

    void SetMultiplier(float multiplier) { _offsetMultiplier = multiplier; }
    void SetSizeTerm(Vec2 pieceWorldSize, float sizeRatio) {
        _pieceWorldSize = pieceWorldSize;
        _sizeRatio = sizeRatio;
    }
    Vec2 GetOffset() const;

private:
    Vec2 _direction;
    float _offsetMultiplier = PieceDragOffsetValues::Deck;
    Vec2 _pieceWorldSize;
    float _sizeRatio = 0;
};

// Beside the finger, in a fixed direction.
class PieceDragOffsetSide : public IPieceDragOffset {
public:
    explicit PieceDragOffsetSide(Vec2 direction) : _calculator(direction) {}

    Vec2 GetDragOffset(Vec2 worldPosition) override { return _calculator.GetOffset(); }
    void SetMultiplier(float multiplier) override { _calculator.SetMultiplier(multiplier); }
    void SetSizeTerm(Vec2 pieceWorldSize, float sizeRatio) override {
        _calculator.SetSizeTerm(pieceWorldSize, sizeRatio);
    }

private:
    PieceDragOffsetCalculator _calculator;
};

// Straight above the finger.
class PieceDragOffsetDefault : public PieceDragOffsetSide {
public:
    PieceDragOffsetDefault() : PieceDragOffsetSide({0, 1}) {}
};

}  // namespace vellicor::game
