#pragma once

#include "engine/drawing/Camera.h"

namespace vellicor::engine {
class Tween;
}

namespace vellicor::game {

// Moves the game's camera up and down, and brings it closer. A change during another one of its kind is ignored.
class GameplayCameraAnimationsController : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<GameplayCameraAnimationsController, Component>();
        fields("camera", &GameplayCameraAnimationsController::_camera);
    }

    static GameplayCameraAnimationsController* Instance();  // the first; null without a camera that has it

    float CameraYPosition() const { return _camera->GetNode()->WorldPosition().y; }
    void MoveYPositionOffset(float yOffset, float duration);
    void ScaleSizeFactor(float factor, float duration);

    void OnCreated() override;
    void OnDestroyed() override;

private:
    Ref<Camera> _camera;
    std::shared_ptr<Tween> _movingTween, _changeSizeTween;
};

}  // namespace vellicor::game
