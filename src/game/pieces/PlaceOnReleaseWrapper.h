#pragma once

#include "engine/Math.h"
#include "engine/Object.h"

namespace vellicor::savedata {
class PlayerData;
}

namespace vellicor::game {

class DraggablePiece;
class VellicorGameEvents;

// When a dragged piece is tried against its place. Positions are in the world.
class IPlaceOnReleaseController {
public:
    virtual ~IPlaceOnReleaseController() = default;
    virtual bool PlacesOnDrag() const = 0;
    virtual void OnMatchFailed(Vec2 position) = 0;
    virtual void DragPiece(DraggablePiece& piece, Vec2 currentPosition) = 0;
    virtual void TryMatchOnRelease(DraggablePiece& piece, Vec2 currentPosition) = 0;
};

// The input in force: pieces snap in while they are dragged, or, where the feature is on and the player likes it so,
// only when they are let go.
class PlaceOnReleaseWrapper : public Object {
public:
    PlaceOnReleaseWrapper();

    void Initialize(savedata::PlayerData& playerData, VellicorGameEvents& gameEvents);

    bool PlacesOnDrag() const { return _currentController->PlacesOnDrag(); }
    void OnMatchFailed(Vec2 position) { _currentController->OnMatchFailed(position); }
    void DragPiece(DraggablePiece& piece, Vec2 currentPosition);
    void TryMatchOnRelease(DraggablePiece& piece, Vec2 currentPosition);

    // Whether the settings offer the choice.
    bool IsChoiceOffered() const { return _featureEnabled; }

private:
    void OnSettingChanged();
    void PickController();

    Ref<savedata::PlayerData> _playerData;
    Ref<VellicorGameEvents> _gameEvents;
    bool _featureEnabled = false;
    std::shared_ptr<IPlaceOnReleaseController> _currentController;
};

}  // namespace vellicor::game
