/*
 * Finds a font's bold weight by its simplified name and scales it by point size and atlas padding
 * into a capped, rounded style value.
 */
#include "presentation/localization/TmpFontBoldStyle.h"

#include <algorithm>
#include <cctype>
#include <cmath>

#include "core/extensions/TextExtensions.h"

namespace vellicor::presentation {

float TmpFontBoldStyle::Compute(const Font& font, const std::vector<TmpFontBoldWeight>& weights) {
    return Compute(font.AtlasPadding(), font.PointSize(), WeightEm(weights, font.Name()));
}

float TmpFontBoldStyle::Compute(int padding, int samplingPointSize, float weightEm) {
    // Written as a negation so that NaN is turned away too.
    if (padding < 1 || samplingPointSize < 1 || !(weightEm > 0)) return 0;
    // At point size 90 and padding 9, a weight of 0.05 gives 2, while 0.1 would give 4 and is
    // capped at 3.
    double style = std::min<double>(4.0 * weightEm * samplingPointSize / padding, MaxBoldStyle);
    return static_cast<float>(std::nearbyint(style * 10'000) / 10'000);
}

float TmpFontBoldStyle::WeightEm(const std::vector<TmpFontBoldWeight>& weights, std::string_view assetName) {
    auto found = std::ranges::find(weights, Key(assetName), [](const auto& weight) { return Key(weight.Font); });
    return assetName.empty() || found == weights.end() ? 0 : found->WeightEm;
}

std::string TmpFontBoldStyle::Key(std::string_view name) {
    std::string key(name);
    for (std::string_view marker : {"(Dynamic)", "SDF"}) {
        for (size_t at = 0; (at = key.find(marker, at)) != std::string::npos;) key.erase(at, marker.size());
    }
    // Bytes from 0x80 up are kept, so letters outside ASCII still count in the comparison.
    std::erase_if(key, [](unsigned char c) { return c < 0x80 && !std::isalnum(c); });
    return ToLowerInvariant(key);
}

}  // namespace vellicor::presentation
