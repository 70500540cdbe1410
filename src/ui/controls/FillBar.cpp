/*
 * Keeps a fraction from 0 to 1 and sizes the Fill to match; the tween also goes through
 * SetFraction.
 */
#include "ui/controls/FillBar.h"

namespace vellicor::ui {

float FillBar::FractionOf(int progress, int target) const {
    if (target <= 0) return 0;
    // One step behind, 3 of 4 gives (3 - 1) / 4 = 0.5, and 0 of 4 is clamped from -0.25 to 0.
    return Clamp01((static_cast<float>(progress) - (OneStepBehind ? 1.f : 0.f)) / static_cast<float>(target));
}

void FillBar::SetFraction(float fraction) {
    _fraction = std::isnan(fraction) ? 0 : Clamp01(fraction);
    Show();
}

std::shared_ptr<Tween> FillBar::FillTo(float fraction, float seconds) {
    return Tween::ValueTo([this] { return _fraction; }, fraction, seconds, [this](float now) { SetFraction(now); })
        ->SetLink(this);
}

void FillBar::Show() {
    float room = GetRectangle()->Size().x;
    Fill->GetNode()->SetActive(_fraction > 0 || !HidesWhenEmpty);
    // With a room of 200 and an EndMargin of 10, a full bar is 190 wide. MinWidth is applied last,
    // so it wins.
    Fill->SetWidth(std::max(MinWidth, std::min(_fraction * room, room - EndMargin)));
}

}  // namespace vellicor::ui
