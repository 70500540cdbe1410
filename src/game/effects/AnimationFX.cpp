/*
 * Builds an effect out of parts and plays them together. TryInitialize does its work once, from
 * OnCreated or from the first PlayAnimation, and lines the parts up: first those that need
 * preparing, then those that wrap tween and sprite components. From then on the hooks for
 * enabling, starting, playing and destroying walk that list in the order of joining. The
 * subclasses decide when to play: when the piece is matched, at the start or at the reward.
 */
#include "game/effects/AnimationFX.h"

#include "engine/tween/Tween.h"

namespace vellicor::game {

void AnimationFX::AddPart(std::shared_ptr<IAnimationFxPart> part, bool prepared) {
    if (prepared) part->Prepare();
    _parts.push_back(std::move(part));
}

void AnimationFX::TryInitialize() {
    // Playing may come before OnCreated on a node that was never active, so both call this. A
    // second pass would add the parts again, and ScaleFxPart would then store its hidden scale of
    // 0 as the size to grow to.
    if (_isInitialized) return;
    _isInitialized = true;
    _spriteRenderer = GetNode()->Get<SpriteRenderer>();
    if (!_fireFade) _fireFade = GetNode()->Get<FireFadeAnimation>();
    if (_fireFade) _fireFade->Initialize();  // it flickers around the authored opacity, which is hidden next
    if (_scaleEnable) AddPart(std::make_shared<ScaleFxPart>(GetNode(), _showDuration), true);
    if (_fadeEnable && _spriteRenderer) {
        auto flicker = WhileAlive(this, &AnimationFX::StartFireFade);
        AddPart(std::make_shared<FadeFxPart>(_spriteRenderer.Get(), _showDuration, flicker), true);
    }
    if (_animation) AddPart(std::make_shared<ClipFxPart>(_animation.Get(), _isLoop), true);
    Init();
}

void AnimationFX::Configure(AuthoredTween& tween) const {
    tween.Delay = _animationDelay;
    tween.Duration = _animationDuration;
    tween.Easing = Ease::Linear;
    tween.Loops = _isLoop ? -1 : 1;
    // It has to wait for its part, which starts it in PlayAnimation.
    tween.AutoPlay = false;
}

// What isn't named is looked for on the same node, and keeps its own settings.
void AnimationFX::Init() {
    if (_pathTween) {
        Configure(*_pathTween);
        _pathTween->Local = true;
    } else {
        _pathTween = GetNode()->Get<PathAnimation>();
    }
    if (_tweenAnimation) {
        Configure(*_tweenAnimation);
        _tweenAnimation->FullTurn = true;
    } else {
        _tweenAnimation = GetNode()->Get<TweenAnimation>();
    }
    if (!_spriteAnimation) _spriteAnimation = GetNode()->Get<SpriteAnimationBehaviour>();
    if (_pathTween) AddPart(std::make_shared<TweenComponentFxPart>(_pathTween.Get()), false);
    if (_tweenAnimation) AddPart(std::make_shared<TweenComponentFxPart>(_tweenAnimation.Get()), false);
    if (_spriteAnimation) AddPart(std::make_shared<SpriteFramesFxPart>(_spriteAnimation.Get()), false);
}

void AnimationFX::StartFireFade() {
    if (_fireFade) _fireFade->Play();
}

void AnimationFX::OnEnabled() {
    for (const auto& part : _parts) part->OnEnable();
}

void AnimationFX::OnStarted() {
    if (!_fireFade) _fireFade = GetNode()->Get<FireFadeAnimation>();
    for (const auto& part : _parts) part->OnStart();
}

void AnimationFX::OnDestroyed() {
    // The scale and fade tweens carry this node as their id and end here; the parts then stop what
    // runs in components of their own.
    Tween::KillAll(GetNode());
    for (const auto& part : _parts) part->Kill();
}

void AnimationFX::PlayAnimation() {
    TryInitialize();
    // The parts were still prepared above, but none of them plays.
    if (_dontShow) {
        if (_spriteRenderer) _spriteRenderer->SetEnabled(false);
        return;
    }
    // Walks a copy, so the loop holds even if playing a part changes `_parts`.
    for (const auto& part : std::vector(_parts)) part->Play();
}

void MatchAnimationFX::OnCreated() {
    AnimationFX::OnCreated();
    _pieceInfo = Get<PieceInfo>();
}

void MatchAnimationFX::Initialize(bool pieceAlreadyMatched) {
    if (pieceAlreadyMatched) PlayAnimation();
}

void MatchAnimationFX::OnMatch(IPieceInfo* piece) {
    if (!_pieceInfo) _pieceInfo = GetNode()->Get<PieceInfo>();  // it may never have been active
    if (piece && _pieceInfo && _pieceInfo->Id() == piece->Id()) PlayAnimation();
}

void MatchAnimationFX::PlayAnimation() {
    // An effect may be authored inactive so that it appears with the match. If activating it runs
    // OnCreated, the TryInitialize in the next call finds its work done.
    GetNode()->SetActive(true);
    AnimationFX::PlayAnimation();
}

void RewardAnimationFX::OnStarted() {
    AnimationFX::OnStarted();
    if (_startType == StartType::Start) PlayAnimation();
}

void RewardAnimationFX::OnReward() {
    if (_startType == StartType::Reward) PlayAnimation();
}

void RewardSpriteChanger::Subscribe(Event<>& rewardEvent) {
    _rewardEvent = &rewardEvent;
    rewardEvent.Add(this, &RewardSpriteChanger::OnReward);
}

// Forgetting the event makes a second call do nothing.
void RewardSpriteChanger::Unsubscribe() {
    if (_rewardEvent) _rewardEvent->Remove(this, &RewardSpriteChanger::OnReward);
    _rewardEvent = nullptr;
}

void RewardSpriteChanger::OnReward() {
    if (!_spriteRenderer) _spriteRenderer = GetNode()->Get<SpriteRenderer>();
    if (_spriteRenderer) _spriteRenderer->SetSharedMaterial(_newMaterial);
}

}  // namespace vellicor::game
