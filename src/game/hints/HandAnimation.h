#pragma once

#include <functional>

#include "engine/animation/SkeletonGraphic.h"

namespace vellicor::engine {
class Sequence;
class Tween;
}  // namespace vellicor::engine

namespace vellicor::game {

class DraggablePiece;

// The hand that shows what to do. It drags from one place to another, or taps, until it is hidden or told otherwise.
class HandAnimation : public Component {
public:
    using Place = std::function<Vec3()>;  // in the world

    static void Describe(auto& fields) {
        fields.template Class<HandAnimation, Component>();
        fields("skeleton", &HandAnimation::_skeleton);
    }

    bool IsPlaying() const;
    // Both places are asked for anew whenever the hand sets out.
    void PlayDragLoop(Place origin, Place target);
    void PlayDragLoop(DraggablePiece& piece);  // from where it is to its place on the board
    void PlayTapLoop();
    void FadeOutAndHide();
    void Hide();
    void Leave();  // it is over, and fades in no time

    void OnCreated() override { SetAlpha(0); }

private:
    void Play(const char* clip, bool loop = false);
    void SetAlpha(float alpha);
    void BeginCycle();
    void MoveOnWay(float progress);

    Ref<SkeletonGraphic> _skeleton;
    std::shared_ptr<Tween> _sequence, _leaving;
    Place _origin, _target;
    Vec3 _cycleFrom, _cycleTo;
};

}  // namespace vellicor::game
