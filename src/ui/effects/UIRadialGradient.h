#pragma once

#include "engine/Component.h"
#include "engine/drawing/Material.h"

namespace vellicor::ui {

// Paints the graphic beside it as a rounded card, coloured from a point outwards. Unlike the mesh gradients it fills
// the corners too.
class UIRadialGradient : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<UIRadialGradient, Component>();
        fields("innerColor", &UIRadialGradient::InnerColor);
        fields("outerColor", &UIRadialGradient::OuterColor);
        fields("center", &UIRadialGradient::Center);
        fields("size", &UIRadialGradient::Size);
        fields("gradientPower", &UIRadialGradient::GradientPower);
        fields("cornerRadius", &UIRadialGradient::CornerRadius);
    }

    // Call UpdateGradient after changing these. Centre and size are fractions of the rectangle.
    Color InnerColor{0.325f, 0.824f, 0.898f, 1}, OuterColor{0.047f, 0.506f, 0.718f, 1};
    Vec2 Center{0.5f, 0.4892f}, Size{0.6586f, 0.2931f};
    float GradientPower = 1;
    float CornerRadius = 22;

    void UpdateGradient();

    void OnEnabled() override { UpdateGradient(); }
    void OnResized() override { UpdateGradient(); }
    void OnLateUpdate() override;

private:
    void FollowNode();

    std::shared_ptr<Material> _material;
    unsigned _placeVersion = 0;
};

struct RadialGradientSettings {
    static void Describe(auto& fields) {
        fields.template Class<RadialGradientSettings>();
        fields("center", &RadialGradientSettings::Center);
        fields("size", &RadialGradientSettings::Size);
        fields("shadowColor", &RadialGradientSettings::ShadowColor);
        fields("backgroundColor", &RadialGradientSettings::BackgroundColor);
        fields("color1", &RadialGradientSettings::Color1);
        fields("color2", &RadialGradientSettings::Color2);
    }

    Vec2 Center, Size;
    Color ShadowColor, BackgroundColor;  // for whatever lies around the gradient
    Color Color1, Color2;                // inner and outer

    void Apply(UIRadialGradient* gradient) const;  // the gradient may be null
};

}  // namespace vellicor::ui
