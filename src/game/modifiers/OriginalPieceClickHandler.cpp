/*
 * Turns the pointer's state, read once per update, into touch-down, hold and touch-up calls for
 * one piece. A press begins only on the piece's own collider and then lasts until the release,
 * wherever the pointer goes meanwhile. Initialize has to come first, as updates do nothing without
 * a piece.
 */
#include "game/modifiers/OriginalPieceClickHandler.h"

#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/drawing/Camera.h"
#include "engine/input/BoxCollider.h"
#include "engine/input/Input.h"
#include "game/pieces/IOriginalPieceInfoProvider.h"

namespace vellicor::game {

void OriginalPieceClickHandler::Initialize(std::shared_ptr<IOriginalPieceInfoProvider> piece) {
    _originalPiece = std::move(piece);
    _collider = _originalPiece->GetNode()->GetOrAdd<BoxCollider>();
}

void OriginalPieceClickHandler::Subscribe(TouchCall onTouchDown, HoldCall onTouchHold, TouchCall onTouchUp) {
    // Each kind has its own list and no handle is returned, so subscribers can only be removed all
    // together.
    _touchDownCalls.push_back(std::move(onTouchDown));
    _touchHoldCalls.push_back(std::move(onTouchHold));
    _touchUpCalls.push_back(std::move(onTouchUp));
}

void OriginalPieceClickHandler::UnSubscribeAll() {
    _touchDownCalls.clear();
    _touchHoldCalls.clear();
    _touchUpCalls.clear();
}

void OriginalPieceClickHandler::OnUpdate() {
    Camera* camera = Camera::Main();
    if (!_originalPiece || !_collider || !camera) return;
    const Input& input = App().GetInput();
    const Vec3 world = camera->ScreenToWorld(input.PointerPosition());
    const Vec2 position{world.x, world.y};
    if (!_clicked) {
        // FirstAt has to return this very collider, so a press that it answers with another one is
        // ignored.
        if (!input.PointerWentDown() || BoxCollider::FirstAt(position) != _collider.Get()) return;
        _clicked = true;
        // Drops the remainder of an earlier press.
        _held = 0;
        Call(_touchDownCalls, position);
    } else if (input.PointerWentUp() || !input.PointerIsDown()) {
        _clicked = false;
        Call(_touchUpCalls, position);
    } else {
        Hold(position);
    }
}

void OriginalPieceClickHandler::Call(const std::vector<TouchCall>& calls, Vec2 position) {
    // This copy keeps the piece alive even if a call runs UnInitialize.
    const auto piece = _originalPiece;
    // A copy of the list lets a call subscribe or unsubscribe without upsetting the loop.
    for (const TouchCall& call : std::vector(calls)) {
        if (call) call(*piece, position);
    }
}

void OriginalPieceClickHandler::Hold(Vec2 position) {
    const auto piece = _originalPiece;
    // Time is paid out in fixed steps whatever the frame rate: a frame of 0.05 seconds makes two
    // rounds of calls and carries about 0.01 over, while one of 0.005 may make none.
    for (_held += App().GetClock().DeltaTime(); _held >= HoldStep; _held -= HoldStep) {
        for (const HoldCall& call : std::vector(_touchHoldCalls)) {
            if (call) call(*piece, HoldStep, position);
        }
    }
}

}  // namespace vellicor::game
