/*
 * Builds the looping animation of a hand that visits three stops and presses a cell. Enabling
 * resets the pictures and starts a new sequence, and disabling kills it.
 */
#include "liveops/events/postcards/popups/PostcardTutorialStep1.h"

#include "engine/Node.h"
#include "engine/Rectangle.h"
#include "ui/cards/CardTools.h"
#include "ui/controls/Curves.h"

namespace vellicor::postcards {

void PostcardTutorialStep1::OnEnabled() {
    const float side = _fixHandOnArabic && ui::cards::IsArabicLanguage() ? -1 : 1;
    // Both scales carry the sign. Mirrored, x goes from -1 to -0.825 by default, where a positive
    // pressed scale would flip the hand over during the tap.
    const Vec3 rest{side, 1, 1}, pressed{side * _handScale, _handScale, 1};
    _hand->GetNode()->SetScale(rest);
    _hand->GetRectangle()->SetAnchoredPosition(_handPos0);
    _hand->SetAlpha(0);
    _cell->SetAlpha(0);

    const Curve& ease = ui::Curves::Default();
    _animation = Sequence::Make()->Append(Tween::FadeTo(_hand, 1, _durationFadeOn)->SetEase(ease));
    for (const Vec2 stop : {_handPos1, _handPos2, _handPos3}) {
        _animation->Append(Tween::AnchoredTo(_hand, stop, _durationMove)->SetEase(ease));
    }
    // Joined tweens run beside the one appended before them, so a default round takes 0.3 + 3 *
    // 0.5 + 0.3 + 0.3 + 0.3 = 2.7 seconds.
    _animation->Append(Tween::ScaleTo(_hand, pressed, _durationScaleClick)->SetEase(ease))
        ->Join(Tween::FadeTo(_cell, 1, _durationCellFadeOn)->SetEase(ease))
        ->Append(Tween::ScaleTo(_hand, rest, _durationScaleClick)->SetEase(ease))
        ->Join(Tween::FadeTo(_cell, 0, _durationFadeOff)->SetEase(ease))
        ->Append(Tween::FadeTo(_hand, 0, _durationFadeOff)->SetEase(ease))
        ->SetLoops(-1)
        ->SetLink(this);
}

}  // namespace vellicor::postcards
