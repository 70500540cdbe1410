/*
 * Builds an endless sequence of four quarter turns when enabled and kills it when disabled, so
 * each start begins at rest.
 */
#include "ui/controls/DynamicTimer.h"

#include "engine/Rectangle.h"
#include "engine/tween/Tween.h"

namespace vellicor::ui {

void DynamicTimer::OnEnabled() {
    Node* hand = _arrowDynamic->GetNode();
    hand->SetRotation({});
    _animationSequence = Sequence::Make();
    // The round ends at 0, where the next loop begins. By default each quarter waits 0.7 s and
    // turns for 0.3 s.
    for (float angle : {-90.f, -180.f, -270.f, 0.f}) {
        _animationSequence->Append(
            Tween::RotateTo(hand, {0, 0, angle}, _quarterDuration)->SetEase(_quarterEase)->SetDelay(_quarterDelay));
    }
    _animationSequence->SetLoops(-1)->SetUnscaled(_isIndependentUpdate)->SetLink(this);
}

void DynamicTimer::OnDisabled() {
    SafeKill(std::exchange(_animationSequence, nullptr));
}

}  // namespace vellicor::ui
