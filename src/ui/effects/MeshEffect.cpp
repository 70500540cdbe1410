/*
 * Requests a rebuild of the mesh and turns theme keys into colours for the effects.
 */
#include "ui/effects/MeshEffect.h"

#include "engine/drawing/Drawable.h"

namespace vellicor::ui {

void MeshEffect::SetDirty() {
    // Without a node or a drawable on it there is nothing to rebuild, and the call does nothing.
    if (auto* drawable = GetNode() ? Get<Drawable>() : nullptr) drawable->MarkGeometryDirty();
}

GradientPoints ResolvePoints(const ThemedGradientPoints& points, const presentation::IColorSource& source) {
    GradientPoints resolved;
    for (const JexoThemedGradientPoint& point : points) {
        resolved.push_back({point.Position, source.FindColor(point.ColorKey).value_or(Clear)});
    }
    return resolved;
}

}  // namespace vellicor::ui
