#pragma once

#include "engine/Component.h"
#include "engine/tween/Curve.h"

namespace vellicor::engine {
class Sequence;
}

namespace vellicor::game {

// A marker where a piece was let go at a wrong place. It goes by itself.
class GameFieldMistake : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<GameFieldMistake, Component>(); }

    virtual void Show(Vec3 position) = 0;  // in the world
    virtual void ResetState(Vec3 position);

    void OnDestroyed() override;

protected:
    static const engine::Curve& DefaultCurve();
    std::shared_ptr<engine::Sequence> Sequence;
};

class DefaultGameFieldMistake : public GameFieldMistake {
public:
    static constexpr float TotalDuration = 1.8f;

    static void Describe(auto& fields) { fields.template Class<DefaultGameFieldMistake, GameFieldMistake>(); }

    void Show(Vec3 position) override;
};

}  // namespace vellicor::game
