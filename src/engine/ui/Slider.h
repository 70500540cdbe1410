#pragma once

#include "engine/Rectangle.h"
#include "engine/ui/Selectable.h"

namespace vellicor::engine {

enum class SliderDirection { LeftToRight, RightToLeft, BottomToTop, TopToBottom };

// Lets the user drag a value between two bounds. The fill is anchored from the start to the value, and the handle at
// the value; each moves within its own parent.
class Slider : public Selectable, public IDragHandler {
public:
    static void Describe(auto& fields) {
        fields.template Class<Slider, Selectable>();
        fields("min", &Slider::_min);
        fields("max", &Slider::_max);
        fields("value", &Slider::_value);
        fields("wholeNumbers", &Slider::_wholeNumbers);
        fields("direction", &Slider::_direction);
        fields("fill", &Slider::_fill);
        fields("handle", &Slider::_handle);
    }

    float Min() const { return _min; }
    float Max() const { return _max; }
    void SetRange(float min, float max);
    void SetWholeNumbers(bool whole);
    float Value() const { return _value; }
    void SetValue(float value);
    void SetValueQuietly(float value);  // does not raise the event
    float Normalized() const;           // 0..1
    void SetNormalized(float value) { SetValue(Lerp(_min, _max, value)); }
    void SetDirection(SliderDirection direction);
    void SetFill(Rectangle* fill);
    void SetHandle(Rectangle* handle);

    Event<float> Changed;

    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEnabled() override;

private:
    bool MayDrag(const PointerEvent& event) const;
    Rectangle* Track() const;  // what the value is measured along
    float ValueAt(const Rectangle& track, Vec2 point) const;
    float Limit(float value) const;
    void Show();

    float _min = 0, _max = 1, _value = 0;
    bool _wholeNumbers = false;
    SliderDirection _direction = SliderDirection::LeftToRight;
    Ref<Rectangle> _fill, _handle;
    Vec2 _grip;  // from the handle's middle to the finger that holds it
};

}  // namespace vellicor::engine
