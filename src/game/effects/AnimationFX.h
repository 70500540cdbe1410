/*
 * Declares the components that make a level's objects move, appear or change when something
 * happens. AnimationFX holds the authored switches and the parts made from them, and its
 * subclasses add a trigger that ends in the virtual PlayAnimation. Their owner connects them
 * through Subscribe with the match or the reward event. Parts are prepared at creation, so an
 * effect that grows or fades in stays unseen until it plays. RewardSpriteChanger stands apart: it
 * has no parts and remembers its event to be able to leave it.
 */
#pragma once

#include "engine/Event.h"
#include "engine/animation/Animator.h"
#include "engine/animation/AuthoredTween.h"
#include "game/board/PieceInfo.h"
#include "game/effects/AnimationFxParts.h"
#include "game/effects/FireFadeAnimation.h"
#include "game/effects/SpriteAnimationBehaviour.h"

namespace vellicor::game {

// Something of a level that comes alive during play. What it shows and how is authored: by its own switches, and by the
// animations that stand on the same node.
class AnimationFX : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<AnimationFX, Component>();
        fields("showDuration", &AnimationFX::_showDuration);
        fields("animationDelay", &AnimationFX::_animationDelay);
        fields("animationDuration", &AnimationFX::_animationDuration);
        fields("scaleEnable", &AnimationFX::_scaleEnable);
        fields("fadeEnable", &AnimationFX::_fadeEnable);
        fields("dontShow", &AnimationFX::_dontShow);
        fields("isLoop", &AnimationFX::_isLoop);
        fields("animation", &AnimationFX::_animation);
        fields("pathTween", &AnimationFX::_pathTween);
        fields("tweenAnimation", &AnimationFX::_tweenAnimation);
        fields("spriteAnimation", &AnimationFX::_spriteAnimation);
        fields("fireFade", &AnimationFX::_fireFade);
    }

    bool FadeEnable() const { return _fadeEnable; }
    // Counts only before TryInitialize has run, which reads the switch once to decide whether
    // there is a fade part.
    void SetFadeEnable(bool enable) { _fadeEnable = enable; }
    bool DontShow() const { return _dontShow; }

    void OnCreated() override { TryInitialize(); }
    void OnEnabled() override;
    void OnStarted() override;
    void OnDestroyed() override;
    virtual void PlayAnimation();

protected:
    void TryInitialize();

private:
    void Init();
    void Configure(AuthoredTween& tween) const;
    void AddPart(std::shared_ptr<IAnimationFxPart> part, bool prepared);
    void StartFireFade();

    // For growing and fading in; the two durations are separate from each other.
    float _showDuration = 3;
    // Given to a path or tween component that is named in the fields; one merely found on the node
    // keeps its own values.
    float _animationDelay = 0, _animationDuration = 6;
    // `_isLoop` holds for the animator's clip as well as for the named tweens.
    bool _scaleEnable = false, _fadeEnable = false, _dontShow = false, _isLoop = true;
    Ref<Animator> _animation;
    Ref<PathAnimation> _pathTween;
    Ref<TweenAnimation> _tweenAnimation;
    Ref<SpriteAnimationBehaviour> _spriteAnimation;
    Ref<FireFadeAnimation> _fireFade;

    // Filled once by TryInitialize and empty until then, so the hooks that walk it do nothing
    // before that.
    std::vector<std::shared_ptr<IAnimationFxPart>> _parts;
    bool _isInitialized = false;
    Ref<SpriteRenderer> _spriteRenderer;
};

// Plays when its piece is in its place.
class MatchAnimationFX : public AnimationFX {
public:
    static void Describe(auto& fields) { fields.template Class<MatchAnimationFX, AnimationFX>(); }

    void Initialize(bool pieceAlreadyMatched);
    void Subscribe(Event<IPieceInfo*>& matchEvent) { matchEvent.Add(this, &MatchAnimationFX::OnMatch); }

    void OnCreated() override;
    void PlayAnimation() override;

private:
    void OnMatch(IPieceInfo* piece);

    // Looked up at creation, and again at a match if it is still null. Without one, no match plays
    // the effect.
    Ref<PieceInfo> _pieceInfo;
};

// Plays when the picture is finished, or when it first appears.
class RewardAnimationFX : public AnimationFX {
public:
    // One trigger excludes the other: with Start the reward is ignored, with Reward nothing plays
    // at the start.
    enum class StartType { Start = 0, Reward = 1 };

    static void Describe(auto& fields) {
        fields.template Class<RewardAnimationFX, AnimationFX>();
        fields("startType", &RewardAnimationFX::_startType);
    }

    void Subscribe(Event<>& rewardEvent) { rewardEvent.Add(this, &RewardAnimationFX::OnReward); }
    void OnStarted() override;

private:
    void OnReward();

    StartType _startType = StartType::Reward;
};

// Gives its sprite another material when the picture is finished.
class RewardSpriteChanger : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<RewardSpriteChanger, Component>();
        fields("newMaterial", &RewardSpriteChanger::_newMaterial);
    }

    const std::shared_ptr<engine::Material>& Material() const { return _newMaterial; }
    // One event is remembered at a time, so Unsubscribe has to come before subscribing to another.
    void Subscribe(Event<>& rewardEvent);
    void Unsubscribe();

private:
    void OnReward();

    std::shared_ptr<engine::Material> _newMaterial;
    Ref<SpriteRenderer> _spriteRenderer;
    Event<>* _rewardEvent = nullptr;  // outlives every level
};

}  // namespace vellicor::game
