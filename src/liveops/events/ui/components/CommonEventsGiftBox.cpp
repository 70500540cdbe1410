/*
 * Builds an endless sequence of a pause, some swings and a return to rest. Every start first goes
 * through StopAnimation, so two sequences never turn the box at once.
 */
#include "liveops/events/ui/components/CommonEventsGiftBox.h"

namespace vellicor::events {

void CommonEventsGiftBox::SetStartAngle(float angle) {
    _startAngle = angle;
    // While nothing runs, the angle is only stored, for the next start.
    if (_sequence) StartAnimation();
}

void CommonEventsGiftBox::StartAnimation() {
    StopAnimation();
    if (!_box) return;

    _sequence = Sequence::Make()->SetLink(this)->SetLoops(-1)->AppendInterval(_delay);
    const auto swingTo = [this](float angle) {
        _sequence->Append(Tween::RotateTo(_box, {0, 0, angle}, _duration)->SetEase(_curve));
    };
    // The first swing goes to the side opposite the rest angle. With the defaults it visits -9, 9,
    // -9, 9, -9, 9 and then 9 again, so one loop takes 3 + 7 * 0.1 = 3.7 s.
    float side = _startAngle >= 0 ? -1 : 1;
    for (int swing = 0; swing < _cycles; ++swing, side = -side) swingTo(side * _targetAngle);
    swingTo(_startAngle);
}

void CommonEventsGiftBox::StopAnimation() {
    SafeKill(std::exchange(_sequence, nullptr));
    if (_box) _box->SetEuler({0, 0, _startAngle});
}

}  // namespace vellicor::events
