#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "presentation/localization/TmpFontFile.h"

namespace vellicor::presentation {

// Turns a designer's bold weight in ems into the distance field's own unit. Every function returns 0 for "no weight".
struct TmpFontBoldStyle {
    static constexpr float MaxBoldStyle = 3;

    static float Compute(const Font& font, const std::vector<TmpFontBoldWeight>& weights);
    static float Compute(int padding, int samplingPointSize, float weightEm);
    static float WeightEm(const std::vector<TmpFontBoldWeight>& weights, std::string_view assetName);
    // What names are compared by: "Noto Sans SDF (Dynamic)" and "noto-sans" both give "notosans".
    static std::string Key(std::string_view name);
};

}  // namespace vellicor::presentation
