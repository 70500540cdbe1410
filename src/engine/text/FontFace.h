#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/text/Font.h"
#include "engine/text/GlyphAtlas.h"

struct FT_FaceRec_;
struct hb_font_t;

namespace vellicor::engine {

struct FontLibrary;

// One opened font file: its measures, and the pictures of its letters, drawn when first seen.
class FontFace : public std::enable_shared_from_this<FontFace> {
public:
    // Letters are kept at this size, with a distance field that reaches this far around them.
    static constexpr int PointSize = 56;
    static constexpr int Padding = 8;

    // A letter's picture, in ems from its origin on the baseline.
    struct Glyph {
        GlyphAtlas::Place Place;  // no page: nothing to be seen
        Area Box;
    };

    FontFace(std::span<const uint8_t> bytes, float weight);  // throws when they are no font
    ~FontFace();
    FontFace(const FontFace&) = delete;
    FontFace& operator=(const FontFace&) = delete;

    const FontMetrics& Metrics() const { return _metrics; }
    bool Has(char32_t code) const;
    const Glyph& GlyphOf(uint32_t number);
    hb_font_t* Shaper() const { return _shaper; }
    float UnitsPerEm() const { return _unitsPerEm; }

private:
    void Measure();

    std::shared_ptr<FontLibrary> _library;
    std::vector<uint8_t> _bytes;
    FT_FaceRec_* _face = nullptr;
    hb_font_t* _shaper = nullptr;
    float _unitsPerEm = 1000;
    FontMetrics _metrics;
    std::unordered_map<uint32_t, Glyph> _glyphs;
};

}  // namespace vellicor::engine
