#pragma once

#include "game/events/VellicorGameEvents.h"
#include "game/pieces/PlaceOnReleaseWrapper.h"

namespace vellicor::game {

// A piece is tried against its place only when the finger lifts.
class PlaceOnReleaseController : public IPlaceOnReleaseController {
public:
    explicit PlaceOnReleaseController(VellicorGameEvents& gameEvents) : _gameEvents(&gameEvents) {}

    bool PlacesOnDrag() const override { return false; }
    void OnMatchFailed(Vec2 position) override;
    void DragPiece(DraggablePiece& piece, Vec2 currentPosition) override;
    void TryMatchOnRelease(DraggablePiece& piece, Vec2 currentPosition) override;

private:
    Ref<VellicorGameEvents> _gameEvents;
};

// The usual way: each step of the drag tries to place the piece, so the release has nothing left to do.
class PlaceOnReleaseControllerEmpty : public IPlaceOnReleaseController {
public:
    bool PlacesOnDrag() const override { return true; }
    void OnMatchFailed(Vec2 position) override {}
    void DragPiece(DraggablePiece& piece, Vec2 currentPosition) override;
    void TryMatchOnRelease(DraggablePiece& piece, Vec2 currentPosition) override {}
};

}  // namespace vellicor::game
