#pragma once

#include <memory>

#include "engine/Math.h"

namespace vellicor::engine {
class Rectangle;
class Sprite;
}  // namespace vellicor::engine

namespace vellicor::game {

class IDeckLayoutProvider;
class IOriginalPieceInfoProvider;

// How large a piece is shown in the deck.
class IDeckPieceScale {
public:
    virtual ~IDeckPieceScale() = default;
    virtual Vec3 GetScale(const Sprite* sprite, IOriginalPieceInfoProvider* originalPiece, Rectangle* deck) = 0;
};

// As large as on the board, or smaller where the deck's cell is too small for that.
class DefaultPieceScale : public IDeckPieceScale {
public:
    explicit DefaultPieceScale(std::shared_ptr<IDeckLayoutProvider> layoutProvider)
        : _layoutProvider(std::move(layoutProvider)) {}
    Vec3 GetScale(const Sprite* sprite, IOriginalPieceInfoProvider* originalPiece, Rectangle* deck) override;

private:
    std::shared_ptr<IDeckLayoutProvider> _layoutProvider;
};

// The same for decks with one size of cell and a margin in it.
struct DraggablePieceScaler {
    static Vec3 GetDraggablePieceScaleInDeckByOriginal(const Sprite* sprite, IOriginalPieceInfoProvider& originalPiece,
                                                       const Rectangle* deck, float cellSize);
};

}  // namespace vellicor::game
