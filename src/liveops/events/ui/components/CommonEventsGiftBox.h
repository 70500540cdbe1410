#pragma once

#include "engine/Rectangle.h"
#include "engine/tween/Sequence.h"

namespace vellicor::events {

// A gift that rests, wobbles and rests again for as long as it is enabled.
class CommonEventsGiftBox : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<CommonEventsGiftBox, Component>();
        fields("box", &CommonEventsGiftBox::_box);
        fields("startAngle", &CommonEventsGiftBox::_startAngle);
        fields("targetAngle", &CommonEventsGiftBox::_targetAngle);
        fields("delay", &CommonEventsGiftBox::_delay);
        fields("duration", &CommonEventsGiftBox::_duration);
        fields("cycles", &CommonEventsGiftBox::_cycles);
        fields("curve", &CommonEventsGiftBox::_curve);
    }

    void SetStartAngle(float angle);
    void StartAnimation();
    void StopAnimation();

    void OnEnabled() override { StartAnimation(); }
    void OnDisabled() override { StopAnimation(); }

private:
    Ref<Node> _box;
    float _startAngle = 9;   // at rest
    float _targetAngle = 9;  // to either side
    float _delay = 3;
    float _duration = 0.1f;  // of one swing
    int _cycles = 6;
    Curve _curve = CreateCurve(0.25f, 0.1f, 0.25f, 1);
    Sequence::Pointer _sequence;
};

}  // namespace vellicor::events
