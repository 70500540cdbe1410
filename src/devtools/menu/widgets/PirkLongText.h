#pragma once

#include "engine/text/Text.h"

namespace vellicor::devtools {

// Shows a long text in several blocks below each other, and cuts it off where it would cost too much. A glyph is a
// character that is not white space.
class PirkLongText {
public:
    static constexpr int MaxGlyphsPerBlock = 12000;
    static constexpr int MaxGlyphs = 4 * MaxGlyphsPerBlock;
    static constexpr const char* TruncatedMark = "\n[text is truncated, use Copy or Share to get it in full]";

    // The text is disabled and only lends its style. Its node becomes the parent of the blocks.
    explicit PirkLongText(Text* style);

    void SetText(std::string text);
    const std::string& FullText() const { return _fullText; }

private:
    Text* AddBlock();

    Ref<Text> _style;
    std::vector<Ref<Text>> _blocks;
    std::string _fullText;
};

}  // namespace vellicor::devtools
