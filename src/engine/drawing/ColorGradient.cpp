/*
 * Keeps colour keys sorted by position, blends between neighbours, and converts the whole gradient
 * to and from text; At relies on the order that SetKeys establishes.
 */
#include "engine/drawing/ColorGradient.h"

#include <algorithm>

namespace vellicor::engine {

void ColorGradient::SetKeys(std::vector<Key> keys) {
    _keys.clear();
    for (const Key& key : keys) {
        // Inserting after equal positions keeps their given order, so two keys at 0.5 make a hard
        // edge there, with the later one's colour from 0.5 on.
        _keys.insert(std::ranges::upper_bound(_keys, key.Position, {}, &Key::Position), key);
    }
}

Color ColorGradient::At(float position) const {
    if (_keys.empty()) return White;
    if (position <= _keys.front().Position) return _keys.front().Value;
    for (size_t i = 1; i < _keys.size(); ++i) {
        const Key& from = _keys[i - 1];
        const Key& to = _keys[i];
        // Passing every key at or below the position leaves from <= position < to, so the division
        // below never meets two equal keys. Position 0.4 between keys at 0.2 and 0.6 blends by
        // 0.5.
        if (position >= to.Position) continue;
        return Lerp(from.Value, to.Value, (position - from.Position) / (to.Position - from.Position));
    }
    return _keys.back().Value;
}

bool TextForm<ColorGradient>::Parse(std::string_view text, ColorGradient& value) {
    std::vector<ColorGradient::Key> keys;
    while (!text.empty()) {
        size_t comma = text.find(',');
        std::string_view part = text.substr(0, comma);
        text = comma == std::string_view::npos ? std::string_view() : text.substr(comma + 1);
        size_t hash = part.find('#');
        if (hash == std::string_view::npos) return false;
        ColorGradient::Key key;
        std::string_view position = part.substr(0, hash);
        // A blank position is allowed and leaves the key at 0, which is how a lone "#FFFFFF" is
        // read. On failure the caller's value stays untouched.
        if (position.find_first_not_of(' ') != std::string_view::npos && !ParseNumbers(position, &key.Position, 1)) {
            return false;
        }
        std::string_view color = part.substr(hash);
        color = color.substr(0, color.find_last_not_of(' ') + 1);
        if (!TextForm<Color>::Parse(color, key.Value)) return false;
        keys.push_back(key);
    }
    value = ColorGradient(std::move(keys));
    return true;
}

std::string TextForm<ColorGradient>::Print(const ColorGradient& value) {
    std::string text;
    for (const ColorGradient::Key& key : value.Keys()) {
        if (!text.empty()) text += ", ";
        text += PrintNumbers(&key.Position, 1) + " " + TextForm<Color>::Print(key.Value);
    }
    return text;
}

}  // namespace vellicor::engine
