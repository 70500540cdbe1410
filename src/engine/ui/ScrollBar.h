#pragma once

#include "engine/Rectangle.h"
#include "engine/ui/Selectable.h"

namespace vellicor::engine {

// Shows which part of some content is visible, with a handle that can be dragged. The handle moves within its parent.
class ScrollBar : public Selectable, public IDragHandler {
public:
    static void Describe(auto& fields) {
        fields.template Class<ScrollBar, Selectable>();
        fields("handle", &ScrollBar::_handle);
        fields("vertical", &ScrollBar::_vertical);
        fields("value", &ScrollBar::_value);
        fields("size", &ScrollBar::_size);
    }

    float Value() const { return _value; }  // 0 at the left or bottom, 1 at the right or top
    float Size() const { return _size; }    // of the handle, as a fraction of the bar
    void Show(float size, float value);     // does not raise the event
    void SetHandle(Rectangle* handle, bool vertical);
    bool IsHeld() const { return _held; }

    Event<float> Changed;  // raised when a finger moves the handle

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    float At(const PointerEvent& event) const;  // the finger's place along the bar

    Ref<Rectangle> _handle;
    bool _vertical = true;
    float _value = 1, _size = 1;
    bool _held = false;
    float _grip = 0;  // from the handle's start to the finger
};

}  // namespace vellicor::engine
