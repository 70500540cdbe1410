#pragma once

#include "engine/Component.h"
#include "engine/tween/Sequence.h"

namespace vellicor::ui {

// The hand of a small clock, which ticks on by quarter turns.
class DynamicTimer : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<DynamicTimer, Component>();
        fields("arrow", &DynamicTimer::_arrowDynamic);
        fields("quarterDuration", &DynamicTimer::_quarterDuration);
        fields("quarterDelay", &DynamicTimer::_quarterDelay);
        fields("quarterEase", &DynamicTimer::_quarterEase);
        fields("isIndependentUpdate", &DynamicTimer::_isIndependentUpdate);
    }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    Ref<Rectangle> _arrowDynamic;
    float _quarterDuration = 0.3f;
    float _quarterDelay = 0.7f;
    Ease _quarterEase = Ease::OutSine;
    bool _isIndependentUpdate = true;  // of the game's own time
    std::shared_ptr<Sequence> _animationSequence;
};

}  // namespace vellicor::ui
