#pragma once

#include "engine/drawing/Properties.h"

namespace vellicor::game {

// The values of the board's shaders that code sets.
struct ShaderConstants {
    static constexpr const char* EmissionPropertyName = "_EmissionAlpha";
    static constexpr const char* IntensityPropertyName = "_Intencity";  // as the shaders spell it
    static constexpr const char* ContrastPropertyName = "_Contrast";
    static constexpr const char* OverlayIntensityPropertyName = "_OverlayIntensity";

    static inline const PropertyName Emission{EmissionPropertyName};
    static inline const PropertyName Intensity{IntensityPropertyName};
    static inline const PropertyName Contrast{ContrastPropertyName};
    static inline const PropertyName OverlayIntensity{OverlayIntensityPropertyName};
};

}  // namespace vellicor::game
