#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/tween/Sequence.h"

namespace vellicor::preparation {

// A check mark that draws itself: its strokes grow to their heights, one after the other.
class EventPreparationCheckmarkAnimation : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventPreparationCheckmarkAnimation, Component>();
        fields("strokes", &EventPreparationCheckmarkAnimation::_strokes);
    }

    void ShowAnimation();

private:
    std::vector<Ref<Image>> _strokes;
    Sequence::Pointer _sequence;
};

// Lets a step pop in that is the current one from the first moment at which it is seen.
class EventPreparationStepItemTransition : public Component {
public:
    static void Describe(auto& fields) {
        using Self = EventPreparationStepItemTransition;
        fields.template Class<Self, Component>();
        fields("popping", &Self::_popping);
        fields("ring", &Self::_ring);
        fields("scaleUp", &Self::_scaleUp);
        fields("scaleDown", &Self::_scaleDown);
    }

    Sequence::Pointer GetSequence() const;

private:
    std::vector<Ref<Node>> _popping;  // the gift and the number
    Ref<CanvasGroup> _ring;
    float _scaleUp = 1.05f, _scaleDown = 0.88f;
};

}  // namespace vellicor::preparation
