#pragma once

#include "game/pieces/PlaceOnReleaseWrapper.h"

namespace vellicor::variants {

// A piece is tried against its place only when the finger lifts.
class PlaceOnReleaseController : public game::IPlaceOnReleaseController {
public:
    explicit PlaceOnReleaseController(game::VellicorGameEvents& gameEvents) : _gameEvents(&gameEvents) {}

    bool PlacesOnDrag() const override { return false; }
    void OnMatchFailed(Vec2 position) override;
    void DragPiece(game::DraggablePiece& piece, Vec2 currentPosition) override;
    void TryMatchOnRelease(game::DraggablePiece& piece, Vec2 currentPosition) override;

private:
    Ref<game::VellicorGameEvents> _gameEvents;
};

// It is tried with every step of the drag.
class PlaceOnReleaseControllerEmpty : public game::IPlaceOnReleaseController {
public:
    bool PlacesOnDrag() const override { return true; }
    void OnMatchFailed(Vec2 position) override {}
    void DragPiece(game::DraggablePiece& piece, Vec2 currentPosition) override;
    void TryMatchOnRelease(game::DraggablePiece& piece, Vec2 currentPosition) override {}
};

}  // namespace vellicor::variants
