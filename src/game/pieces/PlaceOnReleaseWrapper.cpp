/*
 * Switches between placing pieces during the drag and on release, following the feature and the
 * player's setting. Initialize must come before the setting can count; until then the controller
 * from the constructor places during the drag. Each change of the setting builds a new controller.
 */
#include "game/pieces/PlaceOnReleaseWrapper.h"

#include "app/features/FeatureExtensions.h"
#include "game/events/VellicorGameEvents.h"
#include "game/pieces/PlaceOnReleaseController.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::game {

PlaceOnReleaseWrapper::PlaceOnReleaseWrapper()
    : _currentController(std::make_shared<PlaceOnReleaseControllerEmpty>()) {}

void PlaceOnReleaseWrapper::Initialize(savedata::PlayerData& playerData, VellicorGameEvents& gameEvents) {
    _playerData = &playerData;
    _gameEvents = &gameEvents;
    _featureEnabled = app::FeatureExtensions::Enabled(app::Feature::PlaceOnRelease);
    if (_featureEnabled) {
        // Done before the listener is added, so this first value doesn't call OnSettingChanged.
        if (playerData.IsPieceOnReleaseValueUndefined()) playerData.SetIsPieceOnReleaseEnabled(true);
        playerData.PlaceOnReleaseStatusChanged.Add(this, &PlaceOnReleaseWrapper::OnSettingChanged);
    }
    PickController();
}

void PlaceOnReleaseWrapper::OnSettingChanged() {
    if (_playerData->IsPieceOnReleaseValueUndefined()) _playerData->SetIsPieceOnReleaseEnabled(true);
    PickController();
}

void PlaceOnReleaseWrapper::PickController() {
    // An undefined setting counts as wanted, but without the feature neither value matters.
    const bool isWanted = _playerData->IsPieceOnReleaseEnabled() || _playerData->IsPieceOnReleaseValueUndefined();
    if (isWanted && app::FeatureExtensions::Enabled(app::Feature::PlaceOnRelease)) {
        _currentController = std::make_shared<PlaceOnReleaseController>(*_gameEvents);
    } else {
        _currentController = std::make_shared<PlaceOnReleaseControllerEmpty>();
    }
}

// The player may change the setting while a piece is held.
void PlaceOnReleaseWrapper::DragPiece(DraggablePiece& piece, Vec2 currentPosition) {
    // The local copy keeps the controller alive if PickController replaces the member during the
    // call.
    auto controller = _currentController;
    controller->DragPiece(piece, currentPosition);
}

void PlaceOnReleaseWrapper::TryMatchOnRelease(DraggablePiece& piece, Vec2 currentPosition) {
    auto controller = _currentController;
    controller->TryMatchOnRelease(piece, currentPosition);
}

}  // namespace vellicor::game
