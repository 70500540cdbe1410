/*
 * Animates a hand that shows where to press, together with a tooltip. Show plays an entrance that
 * brings up the tooltip partway and then hands over to an endless loop, which runs until Hide
 * kills it. The tooltip passes through the states Shown, Hiding and Hidden, and goes away by
 * itself after a delay or earlier on a press. Both classes keep their running sequence in a field,
 * so that a new animation can stop the old one.
 */
#include "economy/ui/focus/FocusModeTutorial.h"

#include "app/common/ViewExtensions.h"
#include "engine/Application.h"
#include "engine/input/Input.h"
#include "ui/controls/Curves.h"

namespace vellicor::economy {

// ---- The remark ----

Sequence::Pointer FocusModeTooltip::Move(float alpha, float y, Ease moveEase) {
    // Showing and hiding move the same alpha and height, so the earlier sequence must stop before
    // the new one starts.
    SafeKill(_sequence);
    return _sequence =
               Sequence::Make()
                   ->Append(Tween::FadeTo(_tooltipCanvasGroup, alpha, _animationDuration)->SetEase(Ease::OutCubic))
                   ->Join(Tween::MoveYTo(_tooltipCanvasGroup, y, _animationDuration)->SetEase(moveEase))
                   ->SetLink(this);
}

void FocusModeTooltip::ShowTooltip() {
    if (IsTooltipShown()) return;
    _state = State::Shown;
    GetNode()->SetActive(true);
    _tooltipCanvasGroup->SetAlpha(0);
    app::TransformExtensions::SetLocalY(*_tooltipCanvasGroup->GetNode(), _startYPosition);
    // The fade and the move run together, then the delay passes and HideTooltip starts the way
    // back to the starting height.
    Move(1, 0, Ease::OutBack)->AppendInterval(_disappearDelay)->OnComplete(this, &FocusModeTooltip::HideTooltip);
}

void FocusModeTooltip::HideTooltip() {
    // Only a fully registered Shown state may start hiding, so repeated calls do not restart a
    // fade that is already under way.
    if (_state != State::Shown) return;
    _state = State::Hiding;
    Move(0, _startYPosition, Ease::OutCubic)->OnComplete(this, &FocusModeTooltip::HideImmediate);
}

void FocusModeTooltip::HideImmediate() {
    SafeKill(std::exchange(_sequence, nullptr));
    _state = State::Hidden;
    _tooltipCanvasGroup->SetAlpha(0);
    GetNode()->SetActive(false);
}

// ---- The hand ----

void FocusModeTutorial::Init() {
    _tutorialTooltip->HideImmediate();
    Hide();
    GetNode()->SetActive(false);
}

void FocusModeTutorial::Show() {
    // Read once, before the alpha is set to 0 below. A later Show would find 0 or a half-faded
    // value here, and the loop would then fade to that.
    if (!_startAreaOpacity) _startAreaOpacity = _area->GetColor().a;
    for (Node* node : {GetNode(), _handImage->GetNode(), _area->GetNode()}) node->SetActive(true);
    _handImage->GetNode()->SetScale(0.7f);
    _handImage->SetAlpha(0);
    _area->SetAlpha(0);
    SafeKill(_sequence);
    _sequence = Sequence::Make()
                    ->Append(Tween::ScaleTo(_handImage, 1, 0.5f)->SetEase(ui::Curves::Overshoot()))
                    ->Join(Tween::FadeTo(_handImage, 1, 0.3f)->SetEase(ui::Curves::Default()))
                    ->InsertCallback(0.3f, _tutorialTooltip.Get(), &FocusModeTooltip::ShowTooltip)
                    ->SetLink(this)
                    ->OnComplete(this, &FocusModeTutorial::StartLoop);
}

// One round lasts 1.2 seconds. The hand shrinks from 0.5 to 0.8 while the area appears and spreads
// until 0.9; from 0.8 the area fades until 1.0 and the hand grows back until 1.1, and the interval
// adds the last 0.1.
void FocusModeTutorial::StartLoop() {
    constexpr float Press = 0.5f, Lift = 0.8f;
    static const Curve spreading = CreateCurve(0.1f, 0.1f, 0.58f, 1);
    const Curve& usual = ui::Curves::Default();
    _area->GetNode()->SetScale(0.5f);
    _sequence = Sequence::Make()
                    ->Insert(Press, Tween::ScaleTo(_handImage, 0.8f, 0.3f)->SetEase(usual))
                    ->Insert(Press, Tween::ScaleTo(_area, 1, 0.4f)->SetEase(spreading))
                    ->Insert(Press, Tween::FadeTo(_area, *_startAreaOpacity, 0.1f)->SetEase(usual))
                    ->Insert(Lift, Tween::FadeTo(_area, 0, 0.2f)->SetEase(usual))
                    ->Insert(Lift, Tween::ScaleTo(_handImage, 1, 0.3f)->SetEase(usual))
                    ->AppendInterval(0.1f)
                    ->SetLoops(-1)
                    ->SetLink(this);
}

void FocusModeTutorial::Hide() {
    // The loop has no end of its own, so it has to be killed here.
    SafeKill(std::exchange(_sequence, nullptr));
    HideTooltipOnly();
    _handImage->GetNode()->SetActive(false);
    _area->GetNode()->SetActive(false);
}

void FocusModeTutorial::OnLateUpdate() {
    // A press anywhere dismisses the tooltip, while the hand goes on until Hide is called.
    if (App().GetInput().PointerWentDown()) HideTooltipOnly();
}

}  // namespace vellicor::economy
