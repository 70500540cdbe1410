#pragma once

#include "tests/support/Player.h"

namespace vellicor::game {
class DraggablePiece;
}

namespace vellicor::tests {

// Puts pictures together by touches alone: takes a piece out of the deck and steers it home, as a player does.
class Puzzler {
public:
    explicit Puzzler(Player& player) : _player(player) {}

    // Waits for a piece that can be placed, scrolling the deck if need be; throws when none comes.
    void PlacePiece();
    // Until the level is won; answers how many pieces that took.
    int PlayLevel();

    // The first piece in the deck that can be placed now and is in reach; none if there is none.
    game::DraggablePiece* FindPiece() const;

private:
    bool TryPlace(game::DraggablePiece& piece);
    void ScrollDeck();

    Player& _player;
};

}  // namespace vellicor::tests
