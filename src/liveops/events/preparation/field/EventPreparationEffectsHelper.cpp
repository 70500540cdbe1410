/*
 * Tints a material through three shader colours, either at once or by a tween. Both ways take
 * their target values from TintColorsOf, so a finished tween leaves the colours that SetColor
 * would have set.
 */
#include "liveops/events/preparation/field/EventPreparationEffectsHelper.h"

#include <array>
#include <utility>

namespace vellicor::preparation {

namespace {

// All three colours are given each time, so that a change of type also clears what the other type
// had set. Multiply with Clear yields Clear, ClearGray and Clear, which is the neutral tint.
std::array<std::pair<const char*, Color>, 3> TintColorsOf(const Color& color, LightingOverlayType type) {
    constexpr Color ClearGray{0.5f, 0.5f, 0.5f, 0};
    const bool multiplies = type == LightingOverlayType::Multiply;
    return {{{"_Color1", multiplies ? color : Clear}, {"_Color2", multiplies ? ClearGray : color}, {"_Color3", Clear}}};
}

}  // namespace

std::shared_ptr<Material> EventPreparationEffectsHelper::CopyTint(const std::shared_ptr<Material>& original) {
    const std::shared_ptr<Material> copy = Material::Make("UI/DefaultMultiplyThenOverlay");
    if (original) copy->CopyValues(*original);
    return copy;
}

void EventPreparationEffectsHelper::SetColor(Material& material, const Color& color, LightingOverlayType type) {
    for (const auto& [name, value] : TintColorsOf(color, type)) material.SetColor(name, value);
}

Sequence::Pointer EventPreparationEffectsHelper::GetColorTween(const std::shared_ptr<Material>& material,
                                                               const Color& color, LightingOverlayType type,
                                                               float duration, Ease ease) {
    // The callback keeps a temporary material alive for as long as the tween runs.
    const Sequence::Pointer tint = Sequence::Make()->OnKill([material] {});
    for (const auto& [name, value] : TintColorsOf(color, type)) {
        // Each tween is inserted at time 0, so the three run side by side and the whole takes one
        // duration, not three.
        tint->Insert(0, Tween::MaterialTo(material, name, value, duration)->SetEase(ease));
    }
    return tint;
}

}  // namespace vellicor::preparation
