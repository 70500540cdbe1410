/*
 * Cuts a text into units, the smallest pieces that layout may move: a cluster of characters with
 * its glyphs and advance, a picture or a line end. Shape reads the tags, finds the direction
 * levels, and then splits the characters into runs of one font, level and size, which ShapeRun
 * hands to HarfBuzz. MarkBreaks then looks at neighbouring units to see where a line may end, and
 * the ellipsis is shaped last. Levels must be known before runs are cut, and breaks marked before
 * the ellipsis joins the units. Advances and offsets are in ems, so they don't depend on the font
 * size.
 */
#include <fribidi.h>
#include <hb.h>

#include <algorithm>

#include "engine/text/Font.h"
#include "engine/text/FontFace.h"
#include "engine/text/InlineSprites.h"
#include "engine/text/TextComposer.h"

// From characters to glyphs: which font shows them, which way they run, how they join and where lines may end.
namespace vellicor::engine {

namespace {

// A line may end after these. The figure space 0x2007 is left out, and so are the no-break spaces
// 0x00A0 and 0x202F, since they hold their neighbours together. The zero width space 0x200B is in,
// as it exists to allow a break.
bool IsSpace(char32_t code) {
    return code == U' ' || code == U'\t' || (code >= 0x2000 && code <= 0x200A && code != 0x2007) || code == 0x200B ||
           code == 0x3000;
}

// Scripts in which a line may end between two letters without a space. Kana, Hangul syllables and
// full-width forms count as well as Han characters.
bool IsIdeograph(char32_t code) {
    return (code >= 0x2E80 && code <= 0x9FFF) || (code >= 0xAC00 && code <= 0xD7AF) ||
           (code >= 0xF900 && code <= 0xFAFF) || (code >= 0xFF00 && code <= 0xFF60) ||
           (code >= 0x20000 && code <= 0x3FFFF);
}

// What may not stand at the start of a line, or at its end.
bool KeepsToFormer(char32_t code) {
    // Asked only where one of the two neighbours is an ideograph, so the Latin signs matter when
    // they follow or precede such a letter.
    constexpr std::u32string_view signs = U"、。，．！？：；）】」』》〉〕］｝ー…・％,.!?:;)]}%";
    return signs.find(code) != std::u32string_view::npos;
}
bool KeepsToNext(char32_t code) {
    constexpr std::u32string_view signs = U"（【「『《〈〔［｛([{";
    return signs.find(code) != std::u32string_view::npos;
}

// One buffer serves all runs, so its contents last only until the next run is shaped. It is made
// at the first call and destroyed when the program ends.
hb_buffer_t* SharedBuffer() {
    struct Buffer {
        hb_buffer_t* Handle = hb_buffer_create();
        ~Buffer() { hb_buffer_destroy(Handle); }
    };
    static Buffer buffer;
    return buffer.Handle;
}

// Searches depth first: a fallback's own fallbacks come before the next fallback. The depth runs
// from 0 to 4, and a font without a face is passed over together with its fallbacks.
const Font* FindFont(const std::shared_ptr<Font>& font, char32_t code, int depth) {
    constexpr int deepest = 4;  // fallbacks may lead back to the font itself
    if (!font || !font->Face() || depth > deepest) return nullptr;
    if (font->HasCharacter(code)) return font.get();
    for (const std::shared_ptr<Font>& next : font->Fallbacks()) {
        if (const Font* found = FindFont(next, code, depth + 1)) return found;
    }
    return nullptr;
}

}  // namespace

const Font* TextComposer::FontFor(char32_t code) const {
    const Font* found = FindFont(_style.Typeface, code, 0);
    // If no font has the character, the main one takes it and shows its glyph for missing
    // characters. Shape has made sure by then that this font has a face.
    return found ? found : _style.Typeface.get();
}

void TextComposer::FindLevels() {
    // An odd level runs to the left, an even one to the right. Line ends keep 0, as they belong to
    // no paragraph.
    _levels.assign(_text.Characters.size(), 0);
    if (!_style.RightToLeft) return;  // the order is as given
    std::vector<FriBidiChar> codes;
    auto paragraph = [&](size_t from, size_t to) {
        if (from == to) return;
        auto length = static_cast<FriBidiStrIndex>(to - from);
        std::vector<FriBidiCharType> types(to - from);
        std::vector<FriBidiBracketType> brackets(to - from);
        std::vector<FriBidiLevel> levels(to - from);
        fribidi_get_bidi_types(codes.data() + from, length, types.data());
        fribidi_get_bracket_types(codes.data() + from, length, types.data(), brackets.data());
        // The paragraph runs from the right whatever its first letter is. Arabic or Hebrew letters
        // then get level 1 and a Latin word among them level 2.
        FriBidiParType direction = FRIBIDI_PAR_RTL;
        if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &direction, levels.data())) {
            return;  // out of memory: the order stays as it is
        }
        for (size_t i = from; i < to; ++i) _levels[i] = static_cast<uint8_t>(levels[i - from]);
    };
    size_t start = 0;
    for (const RichText::Character& character : _text.Characters) codes.push_back(character.Code);
    for (size_t i = 0; i < codes.size(); ++i) {
        if (codes[i] != U'\n') continue;
        paragraph(start, i);
        start = i + 1;
    }
    paragraph(start, codes.size());
}

void TextComposer::Shape(std::string_view text, const TextStyle& style) {
    _style = style;
    _units.clear();
    _glyphs.clear();
    _placed.clear();
    _faces.clear();
    _ellipsis = -1;
    RichText::Look start;
    start.Bold = style.Bold;
    start.Italic = style.Italic;
    _text.Read(text, style.RichText, start, style.Sprites.get());
    if (style.MaxVisibleCharacters >= 0) {
        // Cut before shaping, so characters beyond the limit take no room in the layout either.
        // Tags are gone by now and don't count.
        _text.Characters.resize(std::min(_text.Characters.size(), static_cast<size_t>(style.MaxVisibleCharacters)));
    }
    if (!style.Typeface || !style.Typeface->Face() || _text.Characters.empty()) {
        // Leaves characters, units and glyphs all empty, so that they still agree with each other.
        _text.Characters.clear();
        return;
    }
    FindLevels();

    int count = static_cast<int>(_text.Characters.size());
    auto at = [&](int i) -> const RichText::Character& { return _text.Characters[static_cast<size_t>(i)]; };
    // Only size and boldness split a run. A change of colour or slant does not, so a word with one
    // red letter is still shaped as a whole.
    auto sameSize = [&](int a, int b) {
        const RichText::Look& one = _text.Looks[static_cast<size_t>(a)];
        const RichText::Look& other = _text.Looks[static_cast<size_t>(b)];
        return a == b || (one.Size == other.Size && one.IsAbsolute == other.IsAbsolute && one.Bold == other.Bold);
    };
    for (int from = 0; from < count;) {
        uint8_t level = _levels[static_cast<size_t>(from)];
        if (at(from).Picture >= 0) {
            AddPicture(from++, level);
            continue;
        }
        if (at(from).Code == U'\n') {
            // A line end has neither width nor glyphs, but keeps a unit, so that each character
            // belongs to one.
            _units.push_back({from, 1, 0, 0, 0, at(from).Style, level, false, true, true});
            ++from;
            continue;
        }
        const Font* font = FontFor(at(from).Code);
        int to = from + 1;
        while (to < count && at(to).Picture < 0 && at(to).Code != U'\n' && _levels[static_cast<size_t>(to)] == level &&
               sameSize(at(from).Style, at(to).Style)) {
            // Marks stay with their letters, spaces with their words.
            char32_t code = at(to).Code;
            // A space doesn't end a run even if its own font would be another, so several words
            // can be shaped in one go.
            if (!IsSpace(code) && FontFor(code) != font) break;
            ++to;
        }
        ShapeRun(from, to, font, level);
        from = to;
    }
    // Has to come before the ellipsis is added, or the last unit of the text would take it for its
    // neighbour and might allow a break there.
    MarkBreaks();
    if (style.Overflow == TextOverflow::Ellipsis) {
        int unit = static_cast<int>(_units.size());
        // ShapeRun reads its characters from the text, so the ellipsis is put there for a moment,
        // in the style of the last character. For a text of 5 it is shaped as character 5; its
        // unit is then moved to character 4 with a count of 0, so that it covers nothing of the
        // text.
        _text.Characters.push_back({U'…', at(count - 1).SourceStart, 0, at(count - 1).Style, -1});
        ShapeRun(count, count + 1, FontFor(U'…'), style.RightToLeft ? 1 : 0);
        _text.Characters.pop_back();
        _ellipsis = unit;
        _units[static_cast<size_t>(unit)].FirstCharacter = count - 1;
        _units[static_cast<size_t>(unit)].CharacterCount = 0;
    }
}

void TextComposer::AddPicture(int character, uint8_t level) {
    const RichText::Character& source = _text.Characters[static_cast<size_t>(character)];
    const InlineSprites::Glyph& picture = _style.Sprites->Glyphs[static_cast<size_t>(source.Picture)];
    const FontMetrics& metrics = _style.Typeface->Metrics();
    // A missing picture is measured as a square, so it still takes its place in the line.
    Vec2 size = picture.Picture ? picture.Picture->PixelSize() : Vec2{1, 1};
    float height = (metrics.Ascender - metrics.Descender) * picture.Scale;
    // Keeps the proportions: at a height of 1.2, a picture of 32 by 16 pixels is 2.4 wide.
    float width = size.y > 0 ? height * size.x / size.y : height;
    float advance = picture.Advance > 0 ? picture.Advance : width;
    _units.push_back(
        {character, 1, advance, static_cast<int>(_glyphs.size()), 1, source.Style, level, false, false, false});
    // Centres the picture between ascender and descender. With 0.9, -0.3, a height of 0.6 and no
    // rise, it reaches from 0 to 0.6, around the middle at 0.3.
    float low = (metrics.Ascender + metrics.Descender - height) / 2 + picture.Rise;
    // The null face marks a picture, and the number is then its index among the sprites. An
    // advance wider than the picture leaves the same space on both sides.
    _glyphs.push_back({nullptr, static_cast<uint32_t>(source.Picture), {(advance - width) / 2, low}});
}

void TextComposer::ShapeRun(int from, int to, const Font* font, uint8_t level) {
    FontFace& face = *font->Face();
    if (std::ranges::find(_faces, &face, &std::shared_ptr<FontFace>::get) == _faces.end()) {
        // Glyphs point to their face without owning it; this list keeps it alive for as long as
        // they are held.
        _faces.push_back(face.shared_from_this());
    }
    hb_buffer_t* buffer = SharedBuffer();
    hb_buffer_clear_contents(buffer);
    for (int i = from; i < to; ++i) {
        // The cluster is the character's index in the whole text, which leads from the shaped
        // glyphs back to it.
        hb_buffer_add(buffer, _text.Characters[static_cast<size_t>(i)].Code, static_cast<unsigned>(i));
    }
    hb_buffer_set_content_type(buffer, HB_BUFFER_CONTENT_TYPE_UNICODE);
    hb_buffer_guess_segment_properties(buffer);
    bool toTheLeft = level & 1;
    // Must follow the guess, which fills in a direction along with script and language; the level
    // decides instead.
    hb_buffer_set_direction(buffer, toTheLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    // Letters in the order in which they are seen have been joined already.
    if (!_style.RightToLeft && hb_buffer_get_script(buffer) == HB_SCRIPT_ARABIC) {
        hb_buffer_set_script(buffer, HB_SCRIPT_COMMON);
    }
    // A character stays a letter of its own, to be counted, coloured and spaced.
    const hb_feature_t features[] = {{HB_TAG('l', 'i', 'g', 'a'), 0, 0, ~0u}, {HB_TAG('c', 'l', 'i', 'g'), 0, 0, ~0u}};
    hb_shape(face.Shaper(), buffer, features, 2);

    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &count);
    float em = 1 / face.UnitsPerEm();
    auto firstUnit = static_cast<ptrdiff_t>(_units.size());
    for (unsigned i = 0; i < count;) {
        int cluster = static_cast<int>(infos[i].cluster);
        const RichText::Character& source = _text.Characters[static_cast<size_t>(cluster)];
        Unit unit{cluster, 1,    0, static_cast<int>(_glyphs.size()), 0, source.Style, level, IsSpace(source.Code),
                  false,   false};
        // Glyphs of one cluster form one unit, each placed after the advances before it. In a font
        // of 1000 units per em, a letter 600 wide and a mark with an offset of -200 put the mark
        // at 0.6 - 0.2 = 0.4.
        for (; i < count && static_cast<int>(infos[i].cluster) == cluster; ++i) {
            Vec2 offset{unit.Advance + static_cast<float>(positions[i].x_offset) * em,
                        static_cast<float>(positions[i].y_offset) * em};
            // Spaces get a width but nothing to draw.
            if (!unit.IsSpace) _glyphs.push_back({&face, infos[i].codepoint, offset});
            unit.Advance += static_cast<float>(positions[i].x_advance) * em;
        }
        constexpr float tab = 4;
        if (source.Code == U'\t') unit.Advance *= tab;
        unit.GlyphCount = static_cast<int>(_glyphs.size()) - unit.FirstGlyph;
        _units.push_back(unit);
    }
    // Units follow the text, whichever way it is seen; each takes the characters up to the next.
    if (toTheLeft) std::reverse(_units.begin() + firstUnit, _units.end());
    for (size_t i = static_cast<size_t>(firstUnit); i < _units.size(); ++i) {
        // HarfBuzz may merge characters into one cluster. In a run from 3 to 6 with clusters 3 and
        // 5, the first unit takes two characters and the last one takes one. This needs the units
        // in text order, which is why runs to the left are reversed above; their glyph indices
        // stay valid, as the glyphs aren't moved.
        int next = i + 1 < _units.size() ? _units[i + 1].FirstCharacter : to;
        _units[i].CharacterCount = next - _units[i].FirstCharacter;
    }
}

// A line may end in a hyphen, but not in that of "E-Mail" or "donnez-vous".
bool TextComposer::JoinsLongWords(size_t hyphen) const {
    // Counted in units. "E-Mail" has one before the hyphen and "donnez-vous" four after it, so
    // both stay whole; "well-known" with four and five may be parted.
    constexpr size_t Before = 3, After = 5;
    auto isOfWord = [&](size_t unit) { return !_units[unit].IsSpace && !_units[unit].EndsLine; };
    size_t before = 0, after = 0;
    while (before < Before && before < hyphen && isOfWord(hyphen - before - 1)) ++before;
    while (after < After && hyphen + after + 1 < _units.size() && isOfWord(hyphen + after + 1)) ++after;
    return before == Before && after == After;
}

void TextComposer::MarkBreaks() {
    // The last unit is left out, as it has no neighbour to compare with.
    for (size_t i = 0; i + 1 < _units.size(); ++i) {
        Unit& unit = _units[i];
        // A unit can hold several characters, and what touches the next unit is its last one.
        char32_t code = _text.Characters[static_cast<size_t>(unit.FirstCharacter + unit.CharacterCount) - 1].Code;
        char32_t next = _text.Characters[static_cast<size_t>(_units[i + 1].FirstCharacter)].Code;
        if (unit.IsSpace || unit.EndsLine) {
            unit.BreaksAfter = true;
        } else if (code == U'-' || code == 0x2010 || code == 0x2013) {
            unit.BreaksAfter = JoinsLongWords(i);
        } else if (IsIdeograph(code) || IsIdeograph(next)) {
            // Between an ideograph and any neighbour a line may end, unless a sign clings to
            // either side: not before a full stop, nor after an opening bracket.
            unit.BreaksAfter = !KeepsToFormer(next) && !KeepsToNext(code);
        }
    }
}

}  // namespace vellicor::engine
