/*
 * Drives one kind of movement per part: scale, opacity, an animator's clip, or a component that
 * runs its own animation. For scale and opacity, Prepare stores the authored value and sets it to
 * 0, so it must run once and before Play, which tweens back to the stored value.
 */
#include "game/effects/AnimationFxParts.h"

#include "engine/animation/Animator.h"
#include "engine/animation/AuthoredTween.h"
#include "engine/tween/Tween.h"
#include "game/effects/SpriteAnimationBehaviour.h"

namespace vellicor::game {

void ScaleFxPart::Prepare() {
    _startScale = _transform->Scale();
    _transform->SetScale(0);
}

void ScaleFxPart::Play() {
    Tween::ScaleTo(_transform, _startScale, _showDuration)->SetId(_transform)->SetLink(_transform);
}

void ScaleFxPart::Kill() {
    if (_transform) Tween::KillAll(_transform);
}

void FadeFxPart::Prepare() {
    _startAlpha = _spriteRenderer->Alpha();
    _spriteRenderer->SetAlpha(0);
}

void FadeFxPart::OnStart() {
    _spriteRenderer->SetAlpha(0);
    // A renderer authored as disabled is switched on here; with its opacity at 0 nothing shows
    // until Play.
    _spriteRenderer->SetEnabled(true);
}

void FadeFxPart::Play() {
    Tween::FadeTo(_spriteRenderer, _startAlpha, _showDuration)
        ->SetId(_spriteRenderer->GetNode())
        ->SetLink(_spriteRenderer)
        ->OnComplete(_onFadeComplete);
}

void FadeFxPart::Kill() {
    if (_spriteRenderer) Tween::KillAll(_spriteRenderer->GetNode());
}

ClipFxPart::ClipFxPart(Animator* animation, bool isLoop) : _animation(animation), _isLoop(isLoop) {}

void ClipFxPart::Prepare() {
    _animation->SetStart({});  // it plays when the effect does
    _animation->Stop();
    // Each clip overwrites the one before, so the last that is not null stays. With none, the name
    // is empty and PlayClip does nothing.
    for (const std::shared_ptr<AnimationClip>& clip : _animation->Clips()) {
        if (clip) _clip = clip->ShortName();
    }
}

void ClipFxPart::PlayClip() {
    if (_animation && !_clip.empty()) _animation->Play(_clip, _isLoop ? std::optional(ClipWrap::Loop) : std::nullopt);
}

void ClipFxPart::Play() {
    PlayClip();
    _isStarted = true;
}

void ClipFxPart::OnEnable() {
    // Brings the clip back when the node is enabled again, but not before the effect has first
    // played.
    if (_isStarted && _animation && !_animation->IsPlaying()) PlayClip();
}

TweenComponentFxPart::TweenComponentFxPart(AuthoredTween* tween) : _tweenComponent(tween) {}

void TweenComponentFxPart::Play() {
    if (_tweenComponent) _tweenComponent->Play();
}

void TweenComponentFxPart::Kill() {
    if (_tweenComponent) _tweenComponent->Kill();
}

SpriteFramesFxPart::SpriteFramesFxPart(SpriteAnimationBehaviour* animation) : _spriteAnimation(animation) {}

void SpriteFramesFxPart::Play() {
    _spriteAnimation->Play();
}

}  // namespace vellicor::game
