#pragma once

#include <vector>

#include "engine/TextForms.h"

namespace vellicor::engine {

// Colours along a way from 0 to 1; between two keys they blend.
class ColorGradient {
public:
    struct Key {
        float Position = 0;
        Color Value;
        bool operator==(const Key&) const = default;
    };

    ColorGradient() = default;
    ColorGradient(const Color& color) : _keys{{0, color}} {}
    ColorGradient(std::vector<Key> keys) { SetKeys(std::move(keys)); }

    const std::vector<Key>& Keys() const { return _keys; }
    void SetKeys(std::vector<Key> keys);  // in any order
    bool Empty() const { return _keys.empty(); }
    Color At(float position) const;  // white without keys
    bool operator==(const ColorGradient&) const = default;

private:
    std::vector<Key> _keys;
};

// "#FFFFFF" is one colour, "0 #FFFFFF, 1 #FFFFFF00" goes from one to the next.
template <>
struct TextForm<ColorGradient> {
    static bool Parse(std::string_view text, ColorGradient& value);
    static std::string Print(const ColorGradient& value);
};

}  // namespace vellicor::engine
