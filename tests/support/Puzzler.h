#pragma once

#include "tests/support/Player.h"

namespace vellicor::game {
class DeckBase;
class DraggablePiece;
}  // namespace vellicor::game

namespace vellicor::tests {

// Puts pictures together by touches alone: takes a piece out of the deck and steers it home, as a player does.
class Puzzler {
public:
    explicit Puzzler(Player& player) : _player(player) {}

    // Waits for a piece that can be placed, scrolling the deck if need be; throws when none comes.
    void PlacePiece();
    // Until the level is won; answers how many pieces that took.
    int PlayLevel();
    // The first loose piece that can be placed now and is in reach; none if there is none.
    game::DraggablePiece* FindPiece() const;

    // ---- Single moves. Places are in pixels. ----
    static game::DeckBase& Deck();
    static Vec2 PlaceOf(const game::DraggablePiece& piece);
    bool IsInReach(const game::DraggablePiece& piece) const;
    void BringIntoReach(game::DraggablePiece& piece);  // throws if scrolling doesn't help
    void SwipeDeck(float lengths);                     // of the deck; a positive swipe goes towards its end
    // Takes a piece that is in reach into the hand, and returns where the finger is.
    Vec2 PickUp(game::DraggablePiece& piece);
    bool TryPlace(game::DraggablePiece& piece);
    // Waits for a piece of a later stage, and drops it on the board. Returns that piece.
    game::DraggablePiece& Misplace();

private:
    void Steer(game::DraggablePiece& piece, Vec2 finger, Vec3 target);
    void ScrollTowards(const game::DraggablePiece& piece);

    Player& _player;
};

}  // namespace vellicor::tests
