/*
 * Lays out a long text as a column of text blocks. SetText keeps the whole string, cuts what is
 * shown at MaxGlyphs, splits that into chunks and gives each chunk to one block. Blocks are reused
 * between calls, so only a surplus is destroyed or a shortfall added. A new block copies the look
 * of the disabled style text at the moment it is made.
 */
#include "devtools/menu/widgets/PirkLongText.h"

#include "engine/ui/LineLayout.h"

namespace vellicor::devtools {

namespace {

// The bytes after the first of a character don't count.
bool StartsGlyph(char byte) {
    // std::isspace is undefined for negative values, which a plain char can hold for bytes from
    // 0x80 up.
    return (byte & 0xC0) != 0x80 && !std::isspace(static_cast<unsigned char>(byte));
}

// Returns the length in bytes up to the end of that many glyphs, or of the whole text if it has fewer.
size_t LengthOfGlyphs(std::string_view text, int glyphs) {
    // The second loop takes in the rest of the last counted character: one glyph of "éa" gives 2
    // bytes, not 1, so the cut doesn't split it.
    size_t length = 0;
    while (length < text.size() && glyphs > 0) glyphs -= StartsGlyph(text[length++]);
    while (length < text.size() && (text[length] & 0xC0) == 0x80) ++length;
    return length;
}

// A chunk ends with a line, unless the line alone is too long for a block.
std::vector<std::string> SplitIntoChunks(std::string_view text) {
    constexpr int Limit = PirkLongText::MaxGlyphsPerBlock;
    std::vector<std::string> chunks;
    std::string open;
    int openGlyphs = 0;
    while (!text.empty()) {
        // Without a newline, npos is brought down to the last index and the line is all that
        // remains. Otherwise the line keeps its newline.
        std::string_view line = text.substr(0, std::min(text.find('\n'), text.size() - 1) + 1);
        text.remove_prefix(line.size());
        auto glyphs = static_cast<int>(std::ranges::count_if(line, StartsGlyph));
        if (openGlyphs + glyphs > Limit && !open.empty()) {
            chunks.push_back(std::exchange(open, {}));
            openGlyphs = 0;
        }
        // An open chunk was pushed above, so the pieces stay in order. A line of 30000 glyphs
        // gives two chunks of 12000 and leaves 6000 for the open one.
        for (; glyphs > Limit; glyphs -= Limit) {
            chunks.emplace_back(line.substr(0, LengthOfGlyphs(line, Limit)));
            line.remove_prefix(chunks.back().size());
        }
        open += line;
        openGlyphs += glyphs;
    }
    if (!open.empty()) chunks.push_back(std::move(open));
    return chunks;
}

}  // namespace

PirkLongText::PirkLongText(Text* style) : _style(style) {
    _style->SetEnabled(false);
    _style->GetNode()->GetOrAdd<VerticalLayout>()->SetExpand(true, false);
}

void PirkLongText::SetText(std::string text) {
    _fullText = std::move(text);
    std::string shown = _fullText.substr(0, LengthOfGlyphs(_fullText, MaxGlyphs));
    if (shown.size() < _fullText.size()) shown += TruncatedMark;

    std::vector<std::string> chunks = SplitIntoChunks(shown);
    // An empty text has no chunks and so removes every block.
    for (; _blocks.size() > chunks.size(); _blocks.pop_back()) _blocks.back()->GetNode()->Destroy();
    while (_blocks.size() < chunks.size()) _blocks.emplace_back(AddBlock());
    for (size_t i = 0; i < chunks.size(); ++i) _blocks[i]->SetText(std::move(chunks[i]));
}

Text* PirkLongText::AddBlock() {
    const Text& style = *_style;
    Node* node = style.GetNode()->AddChild("Block" + std::to_string(_blocks.size()));
    node->SetLayer(style.GetNode()->Layer());
    node->Add<Rectangle>();
    auto* block = node->Add<Text>();
    block->SetFont(style.GetFont());
    block->SetFontSize(style.FontSize());
    block->SetBold(style.IsBold());
    block->SetLineSpacing(style.LineSpacing());
    block->SetAlignment(style.Alignment());
    block->SetRichText(style.IsRichText());
    block->SetWraps(style.Wraps());
    block->SetColor(style.GetColor());
    block->SetSharedMaterial(style.SharedMaterial());
    block->SetMaskable(style.IsMaskable());
    block->SetRaycastTarget(style.IsRaycastTarget());
    return block;
}

}  // namespace vellicor::devtools
