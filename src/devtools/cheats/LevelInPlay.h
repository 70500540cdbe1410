#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "game/pieces/DraggablePieces.h"

namespace vellicor::game {
class GameWindowView;
class LevelData;
class LevelPlay;
}  // namespace vellicor::game

namespace vellicor::devtools {

// The level on the game screen, as the cheats handle it. Don't keep one beyond the frame.
class LevelInPlay {
public:
    using MatchAction = std::function<void(game::DraggablePiece&)>;

    static std::optional<LevelInPlay> Find();  // returns nullopt outside a level

    game::GameWindowView& View() const;
    game::LevelPlay& Play() const { return *_play; }
    game::LevelData& Data() const;

    // Returns true if the deck has its pieces, a stage is left, and no stage is changing.
    bool IsPlayable() const;
    game::DraggablePieces PiecesOfStage() const;  // a copy of those that are still to be placed

    // Takes the piece out of the deck, shows it in the picture, and lets `match` count it.
    void Place(game::DraggablePiece& piece, const MatchAction& match) const;
    // Fills the whole picture and plays the win. It does nothing once the last piece has been placed.
    void Win() const;

private:
    explicit LevelInPlay(game::GameWindowView& view);

    void Show(game::DraggablePiece& piece, const MatchAction& match) const;
    bool HasOpenPlaces() const;

    Ref<game::GameWindowView> _view;
    std::shared_ptr<game::LevelPlay> _play;
};

// Places the rest of the current stage, and goes on as after a played last piece.
class CompleteStageDebugCommand {
public:
    explicit CompleteStageDebugCommand(LevelInPlay level) : _level(std::move(level)) {}

    bool Execute() const;  // returns false, and does nothing, unless the level is playable

private:
    LevelInPlay _level;
};

}  // namespace vellicor::devtools
