/*
 * Opens a font from memory twice over the same bytes, with FreeType for measures and pictures and
 * with HarfBuzz for shaping. The constructor sets the weight on both before it measures. `GlyphOf`
 * then draws a letter on first request, turns it into a distance field, puts that into the shared
 * atlas and remembers the place.
 */
#include "engine/text/FontFace.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_MULTIPLE_MASTERS_H
#include FT_TRUETYPE_TABLES_H

#include <hb-ot.h>
#include <hb.h>

#include <algorithm>
#include <stdexcept>

#include "engine/Application.h"
#include "engine/text/DistanceField.h"

namespace vellicor::engine {

// Lasts as long as the last font.
struct FontLibrary {
    FT_Library Library = nullptr;
    FontLibrary() {
        if (FT_Init_FreeType(&Library)) throw std::runtime_error("fonts can't be used");
    }
    ~FontLibrary() { FT_Done_FreeType(Library); }
};

namespace {

// Each face copies this pointer, so the library outlives the last face even if this holder goes
// first.
struct OneFontLibrary {
    std::shared_ptr<FontLibrary> Shared = std::make_shared<FontLibrary>();
};

// Both libraries get the weight, so that advances fit the drawn outlines. Zero or less, or a font
// without axes, leaves the default instance.
void ChooseWeight(FT_Face face, hb_font_t* shaper, float weight) {
    constexpr FT_ULong weightAxis = FT_MAKE_TAG('w', 'g', 'h', 't');
    FT_MM_Var* axes = nullptr;
    if (weight <= 0 || FT_Get_MM_Var(face, &axes)) return;
    std::vector<FT_Fixed> places;
    for (FT_UInt i = 0; i < axes->num_axis; ++i) {
        const FT_Var_Axis& axis = axes->axis[i];
        // FreeType's coordinates are 16.16 fixed point: 700 becomes 45875200. It is held within
        // the axis, and the other axes stay at their defaults.
        auto wanted = static_cast<FT_Fixed>(weight * 65536);
        places.push_back(axis.tag == weightAxis ? std::clamp(wanted, axis.minimum, axis.maximum) : axis.def);
    }
    FT_Set_Var_Design_Coordinates(face, axes->num_axis, places.data());
    FT_Done_MM_Var(face->glyph->library, axes);
    hb_variation_t variation{HB_TAG('w', 'g', 'h', 't'), weight};
    hb_font_set_variations(shaper, &variation, 1);
}

}  // namespace

FontFace::FontFace(std::span<const uint8_t> bytes, float weight)
    : _library(App().Shared<OneFontLibrary>().Shared), _bytes(bytes.begin(), bytes.end()) {
    // Neither FreeType nor HarfBuzz copies the bytes, so `_bytes` must stay unchanged as long as
    // the face lives.
    if (FT_New_Memory_Face(_library->Library, _bytes.data(), static_cast<FT_Long>(_bytes.size()), 0, &_face)) {
        throw std::runtime_error("these bytes are no font");
    }
    if (!FT_IS_SCALABLE(_face) || FT_Set_Pixel_Sizes(_face, 0, PointSize)) {
        // The destructor doesn't run when a constructor throws, so the face is released here.
        FT_Done_Face(_face);
        throw std::runtime_error("the font has no outlines");
    }
    hb_blob_t* blob = hb_blob_create(reinterpret_cast<const char*>(_bytes.data()), static_cast<unsigned>(_bytes.size()),
                                     HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* face = hb_face_create(blob, 0);
    _shaper = hb_font_create(face);
    // The shaper holds its own reference to the face, and the face one to the blob. With no scale
    // set, it measures in font units, which `UnitsPerEm` converts.
    hb_face_destroy(face);
    hb_blob_destroy(blob);
    ChooseWeight(_face, _shaper, weight);
    Measure();
}

FontFace::~FontFace() {
    hb_font_destroy(_shaper);
    FT_Done_Face(_face);
}

void FontFace::Measure() {
    _unitsPerEm = static_cast<float>(_face->units_per_EM);
    auto em = [&](auto units) { return static_cast<float>(units) / _unitsPerEm; };
    _metrics.Ascender = em(_face->ascender);
    _metrics.Descender = em(_face->descender);
    // The descender is negative below the baseline: 0.8 and -0.2 make a line at least 1.0 high,
    // even if the font asks for less.
    _metrics.LineHeight = std::max(em(_face->height), _metrics.Ascender - _metrics.Descender);
    _metrics.UnderlinePosition = em(_face->underline_position);
    _metrics.UnderlineThickness = std::max(0.03f, em(_face->underline_thickness));
    auto heightOf = [&](char32_t code, float otherwise) {
        // Unscaled loading gives font units, which `em` expects; a scaled one would give pixels.
        if (FT_Load_Char(_face, code, FT_LOAD_NO_SCALE | FT_LOAD_NO_BITMAP) || !_face->glyph->metrics.horiBearingY) {
            return otherwise;
        }
        return em(_face->glyph->metrics.horiBearingY);
    };
    _metrics.CapHeight = heightOf(U'H', _metrics.Ascender * 0.7f);
    _metrics.XHeight = heightOf(U'x', _metrics.Ascender * 0.5f);
    _metrics.StrikePosition = _metrics.XHeight / 2;
}

bool FontFace::Has(char32_t code) const {
    return FT_Get_Char_Index(_face, code) != 0;
}

// Takes a glyph index, not a character code. A letter that can't be drawn or is blank, such as a
// space, is remembered without a page and not tried again. References stay valid while the map
// grows.
const FontFace::Glyph& FontFace::GlyphOf(uint32_t number) {
    auto [found, isNew] = _glyphs.try_emplace(number);
    if (!isNew) return found->second;
    Glyph& glyph = found->second;
    FT_GlyphSlot slot = _face->glyph;
    if (FT_Load_Glyph(_face, number, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return glyph;
    if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) || slot->bitmap.width == 0) return glyph;
    const FT_Bitmap& bitmap = slot->bitmap;
    std::vector<uint8_t> pixels;
    // Rows are copied one by one because `pitch` can be larger than the width.
    for (unsigned row = 0; row < bitmap.rows; ++row) {
        const uint8_t* line = bitmap.buffer + static_cast<ptrdiff_t>(row) * bitmap.pitch;
        pixels.insert(pixels.end(), line, line + bitmap.width);
    }
    auto& field = App().Shared<DistanceField>();
    auto distances = field.Make(static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows), pixels, Padding);
    int width = field.Width(), height = field.Height();
    glyph.Place = App().Shared<GlyphAtlas>().Add(width, height, distances);
    auto em = [](int pixels) { return static_cast<float>(pixels) / PointSize; };
    // The box includes the padding: a letter 40 pixels high that stands on the baseline starts at
    // (40 + 8 - 56) / 56, or -0.14 em.
    glyph.Box = {em(slot->bitmap_left - Padding), em(slot->bitmap_top + Padding - height), em(width), em(height)};
    return glyph;
}

}  // namespace vellicor::engine
