#pragma once

#include "engine/Rectangle.h"
#include "engine/tween/Curve.h"

namespace vellicor::screens {

// Drops into its place from above when it first appears.
class MovingObject : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<MovingObject, Component>();
        fields("delay", &MovingObject::_delay);
        fields("time", &MovingObject::_time);
        fields("offset", &MovingObject::_offset);
        fields("curve", &MovingObject::_curve);
    }

    void OnStarted() override;

private:
    float _delay = 0.3f;
    float _time = 1;
    float _offset = 300;
    Curve _curve;
};

// Keeps a rectangle's shape: its width decides the height, or the other way round.
class RectTransformRatioFixer : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<RectTransformRatioFixer, Component>();
        fields("rect", &RectTransformRatioFixer::_rectTransform);
        fields("isWidthFix", &RectTransformRatioFixer::_isWidthFix);
        fields("ratio", &RectTransformRatioFixer::_ratio);
    }

    void UpdateSize();
    void SetHeight(float height);  // which decides from now on

private:
    Ref<Rectangle> _rectTransform;
    bool _isWidthFix = true;
    float _ratio = 1.5f;  // width to height
};

}  // namespace vellicor::screens
