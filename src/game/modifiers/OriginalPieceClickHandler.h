#pragma once

#include <functional>
#include <vector>

#include "engine/Component.h"

namespace vellicor::engine {
class BoxCollider;
}

namespace vellicor::game {

class IOriginalPieceInfoProvider;

// On the object of a piece's place: tells of the touches there. Positions are in the world.
class OriginalPieceClickHandler : public Component {
public:
    using TouchCall = std::function<void(IOriginalPieceInfoProvider& piece, Vec2 position)>;
    using HoldCall = std::function<void(IOriginalPieceInfoProvider& piece, float seconds, Vec2 position)>;
    static constexpr float HoldStep = 0.02f;  // seconds between calls while the finger stays down

    static void Describe(auto& fields) { fields.template Class<OriginalPieceClickHandler, Component>(); }

    void Initialize(std::shared_ptr<IOriginalPieceInfoProvider> piece);
    void UnInitialize() { _originalPiece = nullptr; }
    void Subscribe(TouchCall onTouchDown, HoldCall onTouchHold, TouchCall onTouchUp);  // missing ones are skipped
    void UnSubscribeAll();

    void OnUpdate() override;
    void OnDestroyed() override { UnSubscribeAll(); }

private:
    void Call(const std::vector<TouchCall>& calls, Vec2 position);
    void Hold(Vec2 position);

    std::shared_ptr<IOriginalPieceInfoProvider> _originalPiece;
    Ref<BoxCollider> _collider;
    std::vector<TouchCall> _touchDownCalls, _touchUpCalls;
    std::vector<HoldCall> _touchHoldCalls;
    bool _clicked = false;
    float _held = 0;  // seconds that no call has been made for yet
};

}  // namespace vellicor::game
