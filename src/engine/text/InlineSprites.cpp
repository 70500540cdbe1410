/*
 * Finds a picture by exact name; the first of duplicates wins, otherwise null.
 */
#include "engine/text/InlineSprites.h"

namespace vellicor::engine {

const InlineSprites::Glyph* InlineSprites::Find(std::string_view name) const {
    for (const Glyph& glyph : Glyphs) {
        if (glyph.Name == name) return &glyph;
    }
    return nullptr;
}

}  // namespace vellicor::engine
