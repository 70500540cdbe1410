/*
 * Steps through a list of sprites on a looping timer. In plain mode a step swaps the sprite of the
 * one renderer. In smooth mode a child renderer is added, and each step fades one of the two in
 * and the other out. The timer and the fades carry this component as their id, so destroying it
 * stops them together.
 */
#include "game/effects/SpriteAnimationBehaviour.h"

#include "engine/tween/Sequence.h"

namespace vellicor::game {

void SpriteAnimationBehaviour::OnCreated() {
    _spriteRenderer = Get<SpriteRenderer>();
    if (_isSmooth) CreateDoubleSprite();
}

void SpriteAnimationBehaviour::CreateDoubleSprite() {
    if (_doubleSpriteRenderer || !_spriteRenderer) return;
    Node* node = GetNode()->AddChild("doubleSprite");
    _doubleSpriteRenderer = node->Add<SpriteRenderer>();
    // The double has to sort and mask like the original, or the picture would change during a
    // fade.
    _doubleSpriteRenderer->SetSortingOrder(_spriteRenderer->SortingOrder());
    _doubleSpriteRenderer->SetMaskInteraction(_spriteRenderer->GetMaskInteraction());
}

void SpriteAnimationBehaviour::DeleteDoubleSprite() {
    if (_doubleSpriteRenderer) _doubleSpriteRenderer->GetNode()->Destroy();
    // Cleared so that CreateDoubleSprite can make a new one; until then Next swaps sprites without
    // fading.
    _doubleSpriteRenderer = nullptr;
}

void SpriteAnimationBehaviour::Play() {
    if (_sprites.empty() || !_spriteRenderer) return;
    _spriteRenderer->SetSprite(_sprites[_currentSprite]);
    Sequence::Make()
        ->AppendInterval(_speed)
        ->AppendCallback(this, &SpriteAnimationBehaviour::Next)
        ->SetLoops(-1)
        ->SetId(this)
        ->SetLink(this);
}

void SpriteAnimationBehaviour::Next() {
    if (_sprites.empty() || !_spriteRenderer) return;
    if (_isSmooth && _doubleSpriteRenderer) {
        // The renderers take turns: counts 0, 1 and 2 bring in the double, the main one and the
        // double.
        bool onMain = _currentSpriteCount % 2 != 0;
        SpriteRenderer& shown = onMain ? *_spriteRenderer : *_doubleSpriteRenderer;
        shown.SetSprite(_sprites[_currentSprite]);
        Fade(shown, true);
        Fade(onMain ? *_doubleSpriteRenderer : *_spriteRenderer, false);
        ++_currentSpriteCount;
    } else {
        _spriteRenderer->SetSprite(_sprites[_currentSprite]);
    }
    // Wraps at the end: with 4 sprites, 3 is followed by 0.
    _currentSprite = (_currentSprite + 1) % _sprites.size();
}

void SpriteAnimationBehaviour::Fade(SpriteRenderer& renderer, bool in) {
    // A fade takes as long as a step, so it ends about when the next one begins.
    Tween::FadeTo(&renderer, in ? 1.0f : 0.0f, _speed)
        ->SetEase(in ? Ease::OutSine : Ease::InSine)
        ->SetId(this)
        ->SetLink(this);
}

void SpriteAnimationBehaviour::UpdateFrame() {
    if (_sprites.empty()) return;
    if (!_spriteRenderer) _spriteRenderer = GetNode()->Get<SpriteRenderer>();
    // Brings the chosen frame into range: with 5 sprites, -3 gives 0 and 7 gives 2.
    _currentSprite = static_cast<size_t>(std::max(0, _currentEditorFrame)) % _sprites.size();
    Next();
}

void SpriteAnimationBehaviour::OnDestroyed() {
    Tween::KillAll(this);
}

}  // namespace vellicor::game
