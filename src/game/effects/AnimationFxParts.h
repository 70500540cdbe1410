#pragma once

#include "engine/drawing/SpriteRenderer.h"

namespace vellicor::engine {
class Animator;
class AuthoredTween;
}  // namespace vellicor::engine

namespace vellicor::game {

class SpriteAnimationBehaviour;

// One kind of movement of an effect. Its owner calls these: Prepare when a prepared part joins it, Play each time it
// plays, Kill when it is destroyed, OnStart and OnEnable with its own hooks.
class IAnimationFxPart {
public:
    virtual ~IAnimationFxPart() = default;
    virtual void Prepare() = 0;
    virtual void Play() = 0;
    virtual void Kill() = 0;
    virtual void OnStart() {}
    virtual void OnEnable() {}
};

// Grows from nothing to its size.
class ScaleFxPart : public IAnimationFxPart {
public:
    ScaleFxPart(Node* node, float showDuration) : _transform(node), _showDuration(showDuration) {}
    void Prepare() override;
    void Play() override;
    void Kill() override;

private:
    Ref<Node> _transform;
    float _showDuration;
    Vec3 _startScale{1, 1, 1};
};

// Comes out of the air.
class FadeFxPart : public IAnimationFxPart {
public:
    FadeFxPart(SpriteRenderer* renderer, float showDuration, Action onFadeComplete)
        : _spriteRenderer(renderer), _showDuration(showDuration), _onFadeComplete(std::move(onFadeComplete)) {}
    void Prepare() override;
    void OnStart() override;
    void Play() override;
    void Kill() override;

private:
    Ref<SpriteRenderer> _spriteRenderer;
    float _showDuration;
    Action _onFadeComplete;
    float _startAlpha = 1;
};

// Plays the last of the object's clips.
class ClipFxPart : public IAnimationFxPart {
public:
    ClipFxPart(Animator* animation, bool isLoop);
    void Prepare() override;
    void Play() override;
    void Kill() override {}
    void OnEnable() override;

private:
    void PlayClip();

    Ref<Animator> _animation;
    bool _isLoop;
    std::string _clip;
    bool _isStarted = false;
};

class TweenComponentFxPart : public IAnimationFxPart {
public:
    explicit TweenComponentFxPart(AuthoredTween* tween);
    void Prepare() override {}
    void Play() override;
    void Kill() override;

private:
    Ref<AuthoredTween> _tweenComponent;
};

class SpriteFramesFxPart : public IAnimationFxPart {
public:
    explicit SpriteFramesFxPart(SpriteAnimationBehaviour* animation);
    void Prepare() override {}
    void Play() override;
    void Kill() override {}

private:
    Ref<SpriteAnimationBehaviour> _spriteAnimation;
};

}  // namespace vellicor::game
