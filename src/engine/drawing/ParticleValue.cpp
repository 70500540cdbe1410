#include "engine/drawing/ParticleValue.h"

#include <algorithm>

namespace vellicor::engine {

float ParticleValue::At(float time, float random) const {
    return Mode == Kind::Constant ? Max : Lerp(Min, Max, random);
}

float ParticleValue::Highest() const {
    return std::max(Min, Max);
}

bool TextForm<ParticleValue>::Parse(std::string_view text, ParticleValue& value) {
    size_t dots = text.find("..");
    float min = 0, max = 0;
    if (!ParseNumbers(text.substr(0, dots), &min, 1)) return false;
    if (dots == std::string_view::npos) {
        value = min;
        return true;
    }
    if (!ParseNumbers(text.substr(dots + 2), &max, 1)) return false;
    value = {min, max};
    return true;
}

std::string TextForm<ParticleValue>::Print(const ParticleValue& value) {
    std::string text = PrintNumbers(&value.Max, 1);
    return value.Mode == ParticleValue::Kind::Constant ? text : PrintNumbers(&value.Min, 1) + ".." + text;
}

}  // namespace vellicor::engine
