#pragma once

#include "devtools/menu/widgets/PirkInputField.h"
#include "engine/drawing/RawImage.h"

namespace vellicor::devtools {

// Reports where its rectangle is pressed or dragged over, as fractions from the lower left corner.
class PirkDragArea : public Component, public IPointerDownHandler, public IDragHandler {
public:
    static void Describe(auto& fields) { fields.template Class<PirkDragArea, Component>(); }

    Event<Vec2> OnNormalized;

    void OnPointerDown(PointerEvent& event) override { OnDrag(event); }
    void OnDrag(PointerEvent& event) override;
};

// Chooses a colour by saturation and value, hue, and opacity, or by its hexadecimal digits.
class PirkColorPicker : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkColorPicker, Component>();
        fields("label", &PirkColorPicker::_label);
        fields("svArea", &PirkColorPicker::_svArea);
        fields("hueBar", &PirkColorPicker::_hueBar);
        fields("checker", &PirkColorPicker::_checker);
        fields("alphaBar", &PirkColorPicker::_alphaBar);
        fields("swatch", &PirkColorPicker::_swatch);
        fields("hexField", &PirkColorPicker::_hexField);
    }

    void Initialize(const std::string& label, Color initial, std::function<void(Color)> onColorChanged);
    Color CurrentColor() const;
    void SetCurrentColor(Color color);  // does not call the callback

private:
    void Listen(RawImage& area, std::function<void(Vec2)> take);
    void OnHexEdited(std::string text);
    void Refresh();
    void Notify();

    Ref<Text> _label;
    Ref<RawImage> _svArea, _hueBar, _checker, _alphaBar;  // the first child of each bar or area is its cursor
    Ref<Graphic> _swatch;
    Ref<PirkInputField> _hexField;

    float _hue = 0, _saturation = 0, _value = 0, _alpha = 1;
    float _paintedHue = -1;
    std::function<void(Color)> _onColorChanged;
};

}  // namespace vellicor::devtools
