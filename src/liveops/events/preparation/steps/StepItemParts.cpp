/*
 * Builds two small animations for a step: strokes that grow one after another, and parts that pop
 * in as a ring appears. Both set their starting look at the call, before a tween has moved
 * anything. The first keeps its own sequence, while the second hands it to the caller.
 */
#include "liveops/events/preparation/steps/StepItemParts.h"

#include "engine/Node.h"
#include "engine/Rectangle.h"
#include "ui/controls/Curves.h"

namespace vellicor::preparation {

void EventPreparationCheckmarkAnimation::ShowAnimation() {
    constexpr float Duration = 0.12f, Stagger = 0.1f;
    SafeKill(_sequence, true);  // which gives the strokes their heights back
    _sequence = Sequence::Make()->SetLink(this);
    float at = 0;
    for (const Ref<Image>& stroke : _strokes) {
        Rectangle& rect = *stroke->GetRectangle();
        // The full height is read before the next line sets it to 0. Strokes start 0.1 apart and
        // take 0.12, so neighbours overlap slightly.
        _sequence->Insert(at, Tween::HeightTo(stroke, rect.Size().y, Duration)->SetEase(ui::Curves::Default()));
        rect.SetHeight(0);
        stroke->SetAlpha(1);
        stroke->GetNode()->SetActive(true);
        at += Stagger;
    }
}

Sequence::Pointer EventPreparationStepItemTransition::GetSequence() const {
    constexpr float Grow = 12.f / 60, Swell = 6.f / 60, Settle = 5.f / 60;
    const Sequence::Pointer popIn = Sequence::Make()->SetLink(this)->Append(Tween::FadeTo(_ring, 1, Grow)->From(0.f));
    for (const Ref<Node>& part : _popping) {
        part->SetScale(0);
        // With the default scales a part goes from 0 to 1, 1.05, 0.88 and back to 1, in 28/60 of a
        // second.
        popIn->Insert(0, Sequence::Make()
                             ->Append(Tween::ScaleTo(part, 1, Grow))
                             ->Append(Tween::ScaleTo(part, _scaleUp, Swell))
                             ->Append(Tween::ScaleTo(part, _scaleDown, Settle))
                             ->Append(Tween::ScaleTo(part, 1, Settle)));
    }
    return popIn;
}

}  // namespace vellicor::preparation
