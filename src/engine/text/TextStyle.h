#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/drawing/Mesh.h"

namespace vellicor::engine {

class Font;
class InlineSprites;

enum class HorizontalAlignment { Left, Center, Right, Justified, Flush, Geometry };
// The last three put the first line's baseline, the middle of its small letters or the top of its capitals at the
// rectangle's middle.
enum class VerticalAlignment { Top, Middle, Bottom, Baseline, Midline, Capline };
enum class TextOverflow { Overflow, Ellipsis, Truncate };

// All that decides how a text is laid out.
struct TextStyle {
    std::shared_ptr<Font> Typeface;
    std::shared_ptr<InlineSprites> Sprites;
    float Size = 36;
    bool Bold = false, Italic = false;
    bool AutoSize = false;  // the largest size between the next two that fits
    float MinSize = 10, MaxSize = 72;
    HorizontalAlignment Horizontal = HorizontalAlignment::Left;
    VerticalAlignment Vertical = VerticalAlignment::Top;
    TextOverflow Overflow = TextOverflow::Overflow;
    bool Wraps = true;
    bool RichText = true;                                // false shows tags as they are
    bool RightToLeft = false;                            // the text is in logical order and laid out from the right
    float CharacterSpacing = 0, WordSpacing = 0;         // in hundredths of an em
    float LineSpacing = 0, ParagraphSpacing = 0;         // the same
    int MaxVisibleLines = 0, MaxVisibleCharacters = -1;  // 0 and -1: all

    bool operator==(const TextStyle&) const = default;
};

struct TextCharacter {
    char32_t Code = 0;
    int Line = 0;
    int SourceStart = 0, SourceLength = 0;  // bytes of the text with its tags
    bool IsVisible = false;                 // something is drawn for it
    int FirstVertex = -1;                   // of its four in the mesh
    Area Bounds;                            // from descender to ascender, over its advance, in the node's space
    float Baseline = 0, Size = 0;
    Color32 Colour;
};

// A laid-out line. Characters are counted without tags.
struct TextLine {
    int FirstCharacter = 0, CharacterCount = 0;
    int SourceStart = 0, SourceLength = 0;  // bytes of the text with its tags
    float Height = 0, Width = 0;
    float Baseline = 0, Ascender = 0, Descender = 0;  // in the node's space
};

struct TextLayout {
    std::vector<TextCharacter> Characters;
    std::vector<TextLine> Lines;
    Vec2 Size;           // of what the lines take
    float FontSize = 0;  // that was used
    bool IsCut = false;  // something didn't fit and was left out
};

}  // namespace vellicor::engine
