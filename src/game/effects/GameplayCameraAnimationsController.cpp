/*
 * Shifts the camera's node vertically and changes the camera's size with tweens. Each kind has its
 * own tween, so a move and a size change can run together. The first instance created registers
 * itself as the one that Instance hands out.
 */
#include "game/effects/GameplayCameraAnimationsController.h"

#include "engine/Application.h"
#include "engine/tween/Tween.h"

namespace vellicor::game {

namespace {

struct Registered {
    Ref<GameplayCameraAnimationsController> Controller;
};

bool IsRunning(const std::shared_ptr<Tween>& tween) {
    return tween && tween->IsActive();
}

}  // namespace

GameplayCameraAnimationsController* GameplayCameraAnimationsController::Instance() {
    return App().Shared<Registered>().Controller.Get();
}

void GameplayCameraAnimationsController::OnCreated() {
    auto& registered = App().Shared<Registered>().Controller;
    if (!registered) registered = this;
    if (!_camera) _camera = Get<Camera>();
}

void GameplayCameraAnimationsController::MoveYPositionOffset(float yOffset, float duration) {
    if (IsRunning(_movingTween)) return;
    // The target is fixed now, from the present world height: at 3, an offset of -2 ends at 1.
    const float y = GetNode()->WorldPosition().y + yOffset;
    _movingTween = Tween::MoveYTo(GetNode(), y, duration, Tween::Space::World)->SetLink(GetNode());
}

void GameplayCameraAnimationsController::ScaleSizeFactor(float factor, float duration) {
    if (IsRunning(_changeSizeTween)) return;
    const float size = _camera->Size();
    // The lambda runs on later frames, so it holds its own reference and checks it. From size 10,
    // a factor of 0.8 ends at 8.
    _changeSizeTween = Tween::Value(size, size * factor, duration, [camera = _camera](float value) {
                           if (camera) camera->SetSize(value);
                       })->SetLink(GetNode());
}

void GameplayCameraAnimationsController::OnDestroyed() {
    SafeKill(_movingTween);
    SafeKill(_changeSizeTween);
}

}  // namespace vellicor::game
