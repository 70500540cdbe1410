#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/text/RichText.h"
#include "engine/text/TextStyle.h"

namespace vellicor::engine {

class FontFace;

// Lays a text out. First it is shaped, which depends on text and fonts alone; then lines are made from it for any width
// and size, as often as somebody measures.
class TextComposer {
public:
    // A letter or picture at its place, for drawing.
    struct Placed {
        FontFace* Face;   // null for a picture
        uint32_t Number;  // of the glyph or the picture
        Vec2 Origin;      // on the baseline
        float Size;
        int Character;
    };

    void Shape(std::string_view text, const TextStyle& style);

    // Returns the size of the text, either wrapped to `width` or with one line for each paragraph.
    Vec2 Measure(float width, float fontSize);
    // Returns the largest font size within the style's bounds at which everything fits.
    float FitSize(Vec2 room);
    // Places everything in the area.
    void Compose(Area area, TextLayout& layout);

    const std::vector<Placed>& Glyphs() const { return _placed; }
    const RichText& Source() const { return _text; }
    const TextStyle& Style() const { return _style; }

private:
    // One or more characters that stand together, with the glyphs that show them.
    struct Unit {
        int FirstCharacter, CharacterCount;
        float Advance;  // in ems
        int FirstGlyph, GlyphCount;
        int Style;
        uint8_t Level;  // odd ones run to the left
        bool IsSpace, BreaksAfter, EndsLine;
    };
    struct ShapedGlyph {
        FontFace* Face;
        uint32_t Number;
        Vec2 Offset;  // in ems from the unit's start
    };
    struct Line {
        int FirstUnit, EndUnit;
        float Width;  // without trailing spaces
        float Ascender, Descender, Height;
        bool EndsParagraph;
        bool EndsInEllipsis = false;
    };
    struct Alignment {
        float X;            // where the line begins
        float Stretch = 0;  // of each space, in a justified line
        int EndOfText;      // the unit from which on only spaces follow
    };

    void ShapeRun(int from, int to, const Font* font, uint8_t level);
    void AddPicture(int character, uint8_t level);
    void FindLevels();
    const Font* FontFor(char32_t code) const;
    bool JoinsLongWords(size_t hyphen) const;
    void MarkBreaks();

    float AdvanceOf(const Unit& unit, float fontSize) const;
    // Returns false if a word had to be broken or a line is too long.
    bool BreakLines(float width, float fontSize);
    bool BreakParagraph(int& first, float width, float fontSize);
    void MeasureLine(Line& line, float fontSize) const;
    float HeightOfLines(size_t count, float fontSize) const;
    float HeightToFit(size_t count, float fontSize) const;
    float GapAfter(const Line& line, float fontSize) const;

    size_t CutLines(Area area, float fontSize, TextLayout& layout);
    void BalanceLines(Area area, float fontSize);
    void BreakEvenly(int& first, float width, float fontSize);
    void GiveLastWordCompany(float width, float fontSize);  // that of a paragraph's last two lines
    int SpacesWithin(const Line& line) const;
    int EndOfText(const Line& line) const;  // without its trailing spaces
    void AddEllipsis(Line& line, float width, float fontSize);
    void OrderUnits(const Line& line);
    Alignment Align(const Line& line, Area area) const;
    void PlaceLine(const Line& line, int number, Area area, float baseline, float fontSize, TextLayout& layout);
    void PlaceUnit(const Unit& unit, int line, Vec2 origin, float advance, float fontSize, TextLayout& layout);
    static float BaselineAboveFoot(const Line& line);
    float TopOfLines(Area area, float height, float fontSize) const;
    TextLine DescribeLine(const Line& line, float baseline) const;

    TextStyle _style;
    RichText _text;
    std::vector<Unit> _units;
    std::vector<ShapedGlyph> _glyphs;
    std::vector<std::shared_ptr<FontFace>> _faces;  // of the glyphs, whatever becomes of their fonts
    std::vector<uint8_t> _levels;
    std::vector<Line> _lines;
    std::vector<Placed> _placed;
    std::vector<int> _visual;  // units of a line, from the left
    int _ellipsis = -1;        // its unit, behind the text's own
};

}  // namespace vellicor::engine
