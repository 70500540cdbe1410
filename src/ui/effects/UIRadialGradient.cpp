/*
 * Hands the colours, shape and rectangle of the component to its gradient material. UpdateGradient
 * sends everything, while OnLateUpdate renews just the world-to-local matrix, and only when the
 * node's place version differs from the one FollowNode last stored.
 */
#include "ui/effects/UIRadialGradient.h"

#include "engine/drawing/Graphic.h"

namespace vellicor::ui {

void UIRadialGradient::UpdateGradient() {
    auto* graphic = Get<Graphic>();
    if (!graphic) return;
    // Made on the first update and kept, so later calls only change its values.
    if (!_material) _material = Material::Make("UI/RadialGradientRounded");
    Area area = GetRectangle()->Local();
    _material->SetColor("_ColorInner", InnerColor);
    _material->SetColor("_ColorOuter", OuterColor);
    _material->SetVector("_Center", {Center.x, Center.y});
    _material->SetVector("_Size", {Size.x, Size.y});
    _material->SetFloat("_GradientPower", GradientPower);
    _material->SetFloat("_Radius", CornerRadius);
    _material->SetVector("_UIRectMin", {area.x, area.y, area.width, area.height});
    // At least 1 each way, so that the divisions below stay finite: a rectangle of 0 by 50 sends
    // 1, 0.02, 1, 50.
    Vec2 size{std::max(area.width, 1.f), std::max(area.height, 1.f)};
    _material->SetVector("_MainTex_TexelSize", {1 / size.x, 1 / size.y, size.x, size.y});
    FollowNode();
    graphic->SetSharedMaterial(_material);
}

void UIRadialGradient::OnLateUpdate() {
    if (_material && _placeVersion != GetNode()->PlaceVersion()) FollowNode();
}

void UIRadialGradient::FollowNode() {
    _placeVersion = GetNode()->PlaceVersion();
    _material->SetMatrix("_WorldToLocal", GetNode()->World().Inverse());
}

void RadialGradientSettings::Apply(UIRadialGradient* gradient) const {
    if (!gradient) return;
    gradient->Center = Center;
    gradient->Size = Size;
    gradient->InnerColor = Color1;
    gradient->OuterColor = Color2;
    gradient->UpdateGradient();
}

}  // namespace vellicor::ui
