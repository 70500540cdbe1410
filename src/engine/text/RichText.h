#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Math.h"

namespace vellicor::engine {

class InlineSprites;

// Reads a text with its tags: what is left are characters, each with the look that its tags give it.
struct RichText {
    struct Look {
        bool Bold = false, Italic = false, Struck = false, Underlined = false;
        bool HasColor = false;
        Color Colour;  // of the tag; the opacity holds without a colour too
        float Size = 1;
        bool IsAbsolute = false;  // `Size` is one, rather than a factor
        float LineHeight = -1;    // -1: the font's
        bool LineHeightIsFactor = false;
        bool operator==(const Look&) const = default;

        float SizeFor(float base) const { return IsAbsolute ? Size : Size * base; }
    };
    struct Character {
        char32_t Code;
        int SourceStart, SourceLength;  // in bytes
        int Style;                      // in Looks
        int Picture;                    // in the sprites, -1 for letters
    };

    std::vector<Character> Characters;
    std::vector<Look> Looks;

    void Read(std::string_view text, bool withTags, const Look& start, const InlineSprites* sprites);
};

}  // namespace vellicor::engine
