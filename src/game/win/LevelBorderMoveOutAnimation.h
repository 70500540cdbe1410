/*
 * Holds the state of a single growth of the board's frame, driven by a tween. The caller checks
 * IsPlaying and IsFinished before Play, which doesn't check them itself.
 */
#pragma once

#include "engine/drawing/SpriteRenderer.h"
#include "engine/tween/Ease.h"

namespace vellicor::engine {
class Tween;
}

namespace vellicor::game {

class IWinBorder;

// The board's frame grows outwards until it covers that of the finished picture.
class LevelBorderMoveOutAnimation : public Object {
public:
    LevelBorderMoveOutAnimation(Node* owner, SpriteRenderer* spriteRenderer, Node* parent, float duration, Ease ease,
                                float overshoot)
        : _owner(owner),
          _spriteRenderer(spriteRenderer),
          _parent(parent),
          _duration(duration),
          _ease(ease),
          _overshoot(overshoot) {}

    // The win border must have a sprite renderer, because its world bounds set the target.
    void Play(IWinBorder& winBorder, Vec3 baseScale, Action onComplete);
    // Counts as finishing even if Play was never called.
    void Kill();
    bool IsPlaying() const { return _isPlaying; }
    bool IsFinished() const { return _isFinished; }

private:
    Vec3 FullScale(IWinBorder& winBorder, Vec3 baseScale) const;

    Ref<Node> _owner;
    Ref<SpriteRenderer> _spriteRenderer;
    Ref<Node> _parent;
    float _duration;
    Ease _ease;
    float _overshoot;
    std::shared_ptr<Tween> _tween;
    bool _isPlaying = false, _isFinished = false;
};

}  // namespace vellicor::game
