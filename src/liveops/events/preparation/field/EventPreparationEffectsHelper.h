#pragma once

#include <memory>

#include "engine/drawing/Material.h"
#include "engine/tween/Sequence.h"
#include "liveops/events/preparation/field/FieldSettings.h"

namespace vellicor::preparation {

// Works on the material that tints the scene: one colour multiplies, and another lies over it.
struct EventPreparationEffectsHelper {
    // Returns a copy with the tinting shader. Without an original, the tint is neutral.
    static std::shared_ptr<Material> CopyTint(const std::shared_ptr<Material>& original);

    // The colour of the other type becomes neutral.
    static void SetColor(Material& material, const Color& color, LightingOverlayType type);
    static Sequence::Pointer GetColorTween(const std::shared_ptr<Material>& material, const Color& color,
                                           LightingOverlayType type, float duration, Ease ease);
};

}  // namespace vellicor::preparation
