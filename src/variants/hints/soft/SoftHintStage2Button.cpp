/*
 * Animates the button's entrance and its dimming during a drag. Both work on the same canvas
 * group, so each start kills its own previous tween, and ResetDim kills both before it sets the
 * final state.
 */
#include "variants/hints/soft/SoftHintStage2Button.h"

#include "engine/Node.h"
#include "engine/tween/Sequence.h"

namespace vellicor::variants {

namespace {

constexpr float ButtonDimmedAlpha = 0.5f, ButtonDimSeconds = 0.3f;
constexpr float ButtonStartScale = 0.5f, ButtonOvershootScale = 1.2f;
constexpr float ButtonGrowSeconds = 0.25f, ButtonSettleSeconds = 0.083f;

}  // namespace

void SoftHintStage2Button::PlayAppear(Action onComplete) {
    SafeKill(_appear);
    GetNode()->SetScale(ButtonStartScale);
    _group->SetAlpha(0);
    // The scale goes from 0.5 to 1.2 while the alpha rises to 1, then settles at 1: 0.25 + 0.083 =
    // 0.333 seconds in all.
    _appear = Sequence::Make()
                  ->Append(Tween::ScaleTo(this, ButtonOvershootScale, ButtonGrowSeconds)->SetEase(Ease::OutCubic))
                  ->Join(Tween::FadeTo(_group, 1, ButtonGrowSeconds)->SetEase(Ease::OutCubic))
                  ->Append(Tween::ScaleTo(this, 1, ButtonSettleSeconds)->SetEase(Ease::InQuart))
                  ->SetLink(this)
                  ->OnComplete([onComplete = std::move(onComplete)] { Call(onComplete); });
}

void SoftHintStage2Button::SetDimmedForDrag(bool isDimmed) {
    // Taps switch at once, ahead of the 0.3 second fade.
    SetTakesTaps(!isDimmed);
    SafeKill(_dim);
    _dim = Tween::FadeTo(_group, isDimmed ? ButtonDimmedAlpha : 1, ButtonDimSeconds)->SetLink(this);
}

void SoftHintStage2Button::ResetDim() {
    SafeKill(_dim);
    SafeKill(_appear);
    // A killed tween may have stopped halfway, so scale and alpha are set outright.
    GetNode()->SetScale(1);
    _group->SetAlpha(1);
    SetTakesTaps(true);
}

void SoftHintStage2Button::SetTakesTaps(bool takesTaps) {
    _group->SetInteractable(takesTaps);
    _group->SetBlocksInput(takesTaps);
}

}  // namespace vellicor::variants
