#pragma once

#include "engine/Rectangle.h"
#include "engine/input/PointerEvent.h"

namespace vellicor::devtools {

// Recognises taps, double taps and long presses, and lets its node be dragged and resized. A tap is reported only when
// no second one can follow it any more.
class PirkDraggable : public Component, public IPointerDownHandler, public IPointerUpHandler, public IDragHandler {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkDraggable, Component>();
        fields("useLongClick", &PirkDraggable::_useLongClick);
        fields("clickableArea", &PirkDraggable::_clickableArea);
        fields("resizeArea", &PirkDraggable::_resizeArea);
    }

    Action BeginDrag, EndDrag, Click, DoubleClick, LongClick, ParentSizeChanged;
    std::function<void(Vec2 anchoredPosition)> Drag;

    void OnCreated() override;
    void OnDisabled() override { Cancel(); }
    void OnUpdate() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

private:
    void Cancel();
    void Recognize();
    void Resize(Vec2 pixels);

    bool _useLongClick = true;      // without it, no gesture but the drag is recognised
    Ref<Rectangle> _clickableArea;  // where taps and drags start; null means anywhere
    Ref<Rectangle> _resizeArea;     // where a drag resizes; may be null

    bool _mayClick = false, _mayDrag = false, _mayResize = false;
    int _clicks = 0;
    double _downTime = 0, _clickTime = 0;
    Vec3 _dragOffset;  // from the pointer to the node
    Vec2 _parentSize;
};

}  // namespace vellicor::devtools
