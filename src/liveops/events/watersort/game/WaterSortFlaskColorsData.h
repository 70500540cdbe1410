#pragma once

#include <cstdint>
#include <vector>

#include "engine/Describe.h"
#include "engine/Math.h"

namespace vellicor::watersort {

// The palette of the liquids. A level's colour ids index both lists.
struct WaterSortFlaskColorsData {
    std::vector<Color> Colors;
    std::vector<Color> ColorsFlasksSurfaces;  // lighter: the top of the liquid, and where the light falls on it

    static void Describe(auto& fields) {
        fields.template Class<WaterSortFlaskColorsData>();
        fields("colors", &WaterSortFlaskColorsData::Colors);
        fields("surfaces", &WaterSortFlaskColorsData::ColorsFlasksSurfaces);
    }

    // A saved level may name a colour that an updated palette no longer has, so neither of these can fail.
    Color Liquid(uint32_t id) const { return id < Colors.size() ? Colors[id] : White; }
    Color Surface(uint32_t id) const {
        return id < ColorsFlasksSurfaces.size() ? ColorsFlasksSurfaces[id] : Liquid(id);
    }
};

// The gradient of one stage, from the top down.
struct WaterSortGradientData {
    uint32_t Stage = 0;
    Color TopColor, MiddleColor, BottomColor;

    static void Describe(auto& fields) {
        fields.template Class<WaterSortGradientData>();
        fields("stage", &WaterSortGradientData::Stage);
        fields("top", &WaterSortGradientData::TopColor);
        fields("middle", &WaterSortGradientData::MiddleColor);
        fields("bottom", &WaterSortGradientData::BottomColor);
    }
};

}  // namespace vellicor::watersort
