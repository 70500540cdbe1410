#pragma once

#include "engine/input/PointerEvent.h"
#include "engine/text/Text.h"

namespace vellicor::devtools {

// An endless strip of numbers that is dragged, flicked or tapped, and comes to rest on a whole item. The strip's texts
// show the current value in the middle, and three more on either side.
class PirkRoll : public Component, public IPointerDownHandler, public IPointerUpHandler, public IDragHandler {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkRoll, Component>();
        fields("strip", &PirkRoll::_strip);
        fields("min", &PirkRoll::_min);
        fields("max", &PirkRoll::_max);
        fields("current", &PirkRoll::_current);
        fields("labels", &PirkRoll::_labels);
    }

    int CurrentValue() const { return _current; }
    void SetCurrentValue(int value);  // clamps it
    int MaxValue() const { return _max; }
    void SetMaxValue(int max);

    std::function<void(int)> ChangeValueCallback;  // called whenever the roll comes to rest

    void OnCreated() override;
    void OnUpdate() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

private:
    static constexpr float SwipeDurationSec = 0.35f;

    int ProcessValue(int value) const;  // wraps it into the range
    void ShowItems();
    void Move(float pixels, bool snap);
    void FollowTap(float seconds);
    void Glide(float seconds);

    Ref<Rectangle> _strip;
    int _min = 1000, _max = 3000, _current = 2000;
    std::vector<std::string> _labels;  // shown in place of the numbers, from the minimum on

    bool _isDragged = false, _isTap = false;
    float _offset = 0;  // of the strip, less than one item
    float _swipeSpeed = 0;
    float _tapDistance = 0, _tapRemainder = 0;
    float _elapsed = SwipeDurationSec;
};

}  // namespace vellicor::devtools
