/*
 * Breaks shaped units into lines, measures them, and places their glyphs and characters in an
 * area. Shape has to come first, as all this reads its units, looks and style. Measure and FitSize
 * only break lines, and overwrite _lines each time; Compose therefore breaks them anew, then
 * balances, cuts, aligns and places them. Units stay in logical order throughout, and only _visual
 * holds the order from left to right, for one line at a time. Heights grow upwards, so lines are
 * placed from the top by subtracting.
 */
#include "engine/text/TextComposer.h"

#include <algorithm>

#include "engine/text/Font.h"
#include "engine/text/FontFace.h"

namespace vellicor::engine {

// ---- Lines ----

namespace {
constexpr float Tolerance = 0.001f;  // a text fits the size that was measured for it
}

// Spacings are hundredths of an em: an advance of 0.5 with a character spacing of 10 at size 20
// gives (0.5 + 0.1) * 20 = 12. A unit that ends the line takes no room, whatever its glyphs are.
float TextComposer::AdvanceOf(const Unit& unit, float fontSize) const {
    if (unit.EndsLine) return 0;
    float size = _text.Looks[static_cast<size_t>(unit.Style)].SizeFor(fontSize);
    float spacing = _style.CharacterSpacing + (unit.IsSpace ? _style.WordSpacing : 0);
    return (unit.Advance + spacing / 100) * size;
}

// Each measure is the largest among the looks in the line, so one big letter makes the whole line
// higher. Descenders are negative, hence the minimum. Call this again whenever FirstUnit or
// EndUnit changes.
void TextComposer::MeasureLine(Line& line, float fontSize) const {
    const FontMetrics& metrics = _style.Typeface->Metrics();
    line.Width = 0;
    line.Ascender = line.Descender = line.Height = 0;
    float width = 0;
    auto include = [&](const RichText::Look& look) {
        float size = look.SizeFor(fontSize);
        line.Ascender = std::max(line.Ascender, metrics.Ascender * size);
        line.Descender = std::min(line.Descender, metrics.Descender * size);
        float height = metrics.LineHeight * size;
        if (look.LineHeight >= 0) height = look.LineHeight * (look.LineHeightIsFactor ? size : 1);
        line.Height = std::max(line.Height, height);
    };
    int last = -1;
    for (int i = line.FirstUnit; i < line.EndUnit; ++i) {
        const Unit& unit = _units[static_cast<size_t>(i)];
        // A run of units with the same look needs to be included only once, as the maxima would
        // not change.
        if (unit.Style != last) include(_text.Looks[static_cast<size_t>(last = unit.Style)]);
        width += AdvanceOf(unit, fontSize);
        // The space behind a line's last letter doesn't count.
        if (!unit.IsSpace && !unit.EndsLine) line.Width = width - _style.CharacterSpacing / 100 * fontSize;
    }
    // A line without units, such as the one behind a final line break, still needs a height and
    // takes it from the last look.
    if (last < 0) {
        RichText::Look plain;
        include(_text.Looks.empty() ? plain : _text.Looks.back());
    }
}

bool TextComposer::BreakLines(float width, float fontSize) {
    _lines.clear();
    bool fits = true;
    // The operator &= doesn't short-circuit, so the remaining paragraphs are broken even after one
    // that didn't fit.
    for (int first = 0; first >= 0;) fits &= BreakParagraph(first, width, fontSize);
    return fits;
}

// Adds the lines of the paragraph that begins with this unit, and makes `first` the next one's, or -1 after the last.
bool TextComposer::BreakParagraph(int& first, float width, float fontSize) {
    bool fits = true;
    const bool wraps = _style.Wraps && width > 0;
    // The ellipsis unit stands behind the text's own units and must not become part of a line
    // here.
    const int count = _ellipsis >= 0 ? _ellipsis : static_cast<int>(_units.size());
    while (true) {
        float length = 0;
        int end = first, breakAt = -1;
        bool hard = false;
        while (end < count) {
            const Unit& unit = _units[static_cast<size_t>(end)];
            length += AdvanceOf(unit, fontSize);
            // Spaces may run over the edge without causing a break. A line takes at least one
            // unit, even if that is too wide, because otherwise the loop would never advance.
            if (wraps && !unit.IsSpace && !unit.EndsLine && end > first && length > width + Tolerance) {
                if (breakAt < 0) fits = false;  // a word longer than the line
                // The line goes back to the last place where a break is allowed. Without one, the
                // word is split before the unit that went over, which then begins the next line.
                end = breakAt < 0 ? end : breakAt;
                break;
            }
            ++end;
            if (unit.BreaksAfter) breakAt = end;
            if (unit.EndsLine) {
                hard = true;
                break;
            }
        }
        Line line{first, end, 0, 0, 0, 0, hard || end >= count};
        MeasureLine(line, fontSize);
        // This also catches lines that are too long with wrapping off, so that FitSize can shrink
        // them.
        if (width > 0 && line.Width > width + Tolerance) fits = false;
        _lines.push_back(line);
        // After a hard break at the very end, `first` equals the count rather than -1. The next
        // call then adds one empty line, so a final line break shows.
        first = hard || end < count ? end : -1;
        if (line.EndsParagraph) return fits;
    }
}

// Spacings are hundredths of the font size: a line spacing of 20 and a paragraph spacing of 30 at
// size 10 give 2 within a paragraph and 5 after it.
float TextComposer::GapAfter(const Line& line, float fontSize) const {
    return (_style.LineSpacing + (line.EndsParagraph ? _style.ParagraphSpacing : 0)) / 100 * fontSize;
}

float TextComposer::HeightOfLines(size_t count, float fontSize) const {
    float height = 0;
    for (size_t i = 0; i < count; ++i) {
        height += _lines[i].Height;
        // The gap behind the last counted line is left out, also if more lines follow that will be
        // cut.
        if (i + 1 < count) height += GapAfter(_lines[i], fontSize);
    }
    return height;
}

// A font keeps room above its first line and below its last, and Arabic ones nearly a line of it. Where the text stands in
// the middle of its box, that room may hang out on both sides, so that all languages fill the box alike.
float TextComposer::HeightToFit(size_t count, float fontSize) const {
    constexpr float UsualLine = 1.25f;  // of the font size
    const float height = HeightOfLines(count, fontSize);
    if (_style.Vertical != VerticalAlignment::Middle || count == 0) return height;
    // At size 20 the usual line is 25 high. A first line of 36 has 11 too many, so a height of 100
    // counts as 89. A first line of 25 or less changes nothing.
    return height - std::max(0.f, _lines[0].Height - UsualLine * fontSize);
}

Vec2 TextComposer::Measure(float width, float fontSize) {
    if (!_style.Typeface || _text.Characters.empty()) return {};
    BreakLines(width, fontSize);
    float longest = 0;
    for (const Line& line : _lines) longest = std::max(longest, line.Width);
    return {longest, HeightOfLines(_lines.size(), fontSize)};
}

// Halves the range between the bounds until it is at most 0.05 wide; 10 to 72 takes eleven rounds
// after the first test. The upper bound is tried first, and an upper bound below the lower one is
// raised to it.
float TextComposer::FitSize(Vec2 room) {
    float low = std::max(0.0f, _style.MinSize), high = std::max(low, _style.MaxSize);
    if (!_style.Typeface || _text.Characters.empty()) return high;
    auto fits = [&](float size) {
        return BreakLines(room.x, size) && HeightToFit(_lines.size(), size) <= room.y + Tolerance;
    };
    if (fits(high)) return high;
    constexpr float step = 0.05f;
    while (high - low > step) {
        float middle = (low + high) / 2;
        (fits(middle) ? low : high) = middle;
    }
    // This is the last size that was seen to fit, or the minimum if none did; the minimum itself
    // is not tested. _lines may still hold a larger size that failed, so don't use them after this
    // call.
    return low;
}

// ---- Places ----

// How many lines are shown; the last of them may end in an ellipsis.
size_t TextComposer::CutLines(Area area, float fontSize, TextLayout& layout) {
    size_t count = _lines.size();
    // Zero means no limit.
    if (_style.MaxVisibleLines > 0) count = std::min(count, static_cast<size_t>(_style.MaxVisibleLines));
    if (_style.Overflow == TextOverflow::Overflow) return count;
    while (count > 1 && HeightToFit(count, fontSize) > area.height + Tolerance) --count;
    layout.IsCut = count < _lines.size();
    for (size_t i = 0; i < count; ++i) {
        Line& line = _lines[i];
        bool isTooLong = line.Width > area.width + Tolerance;
        bool isLast = layout.IsCut && i + 1 == count;
        // Lines that are too wide are shortened wherever they stand; the last one shown also gets
        // an ellipsis if lines below it were dropped.
        if (!isTooLong && !isLast) continue;
        layout.IsCut = true;
        if (_style.Overflow == TextOverflow::Ellipsis) {
            AddEllipsis(line, area.width, fontSize);
        } else {
            while (line.Width > area.width + Tolerance && line.EndUnit > line.FirstUnit) {
                --line.EndUnit;
                // Removing a unit can change the height as well as the width, so the line is
                // measured afresh.
                MeasureLine(line, fontSize);
            }
        }
    }
    return count;
}

// Makes a paragraph's lines about as long: a word that stands alone in the last one looks like a mistake.
void TextComposer::BalanceLines(Area area, float fontSize) {
    const size_t count = _lines.size();
    const bool isFilled =
        _style.Horizontal == HorizontalAlignment::Justified || _style.Horizontal == HorizontalAlignment::Flush;
    const bool isCut =
        (_style.MaxVisibleLines > 0 && count > static_cast<size_t>(_style.MaxVisibleLines)) ||
        (_style.Overflow != TextOverflow::Overflow && HeightToFit(count, fontSize) > area.height + Tolerance);
    // Justified lines fill the width anyway. If lines are going to be cut, narrower ones would
    // only push more of the text out of sight.
    if (count < 2 || isFilled || isCut || !_style.Wraps) return;
    _lines.clear();
    for (int first = 0; first >= 0;) BreakEvenly(first, area.width, fontSize);
}

// Breaks a paragraph within the smallest width that needs no more lines than the full one.
void TextComposer::BreakEvenly(int& first, float width, float fontSize) {
    const int begin = first;
    const size_t before = _lines.size();
    auto breakWithin = [&](float narrower) {
        // Removes just the lines of this paragraph's last attempt; those of earlier paragraphs
        // stay. `first` is reset too, since BreakParagraph moves it on.
        _lines.erase(_lines.begin() + static_cast<std::ptrdiff_t>(before), _lines.end());
        first = begin;
        return BreakParagraph(first, narrower, fontSize);
    };
    breakWithin(width);
    const size_t after = _lines.size();
    if (after == before + 1) return;
    float low = 0, high = width;
    // `high` is always a width that keeps the number of lines, `low` one that doesn't. At width
    // 200 and size 20, six halvings leave a range of about 3, which is below the limit of 5.
    while (high - low > fontSize / 4) {
        const float middle = (low + high) / 2;
        (breakWithin(middle) && _lines.size() == after ? high : low) = middle;
    }
    // With a little more room, the first line is rather the longer one.
    breakWithin(std::min(width, high + fontSize));
    GiveLastWordCompany(width, fontSize);
}

// Needs at least two lines in the paragraph, which BreakEvenly has made sure of. It turns "one two
// three / four" into "one two / three four".
void TextComposer::GiveLastWordCompany(float width, float fontSize) {
    // These are copies, so that the lines stay untouched if the longer last one turns out too
    // wide.
    Line before = _lines[_lines.size() - 2], last = _lines.back();
    // Nothing moves if the last line already has several words, or if the one before would be left
    // with a single word.
    if (SpacesWithin(last) > 0 || SpacesWithin(before) < 2) return;
    // The line already ends at a break, so it goes back at least one unit before it looks for the
    // one before that.
    do {
        --before.EndUnit;
    } while (!_units[static_cast<size_t>(before.EndUnit) - 1].BreaksAfter);
    last.FirstUnit = before.EndUnit;
    MeasureLine(before, fontSize);
    MeasureLine(last, fontSize);
    if (last.Width > width + Tolerance) return;
    _lines[_lines.size() - 2] = before;
    _lines.back() = last;
}

int TextComposer::SpacesWithin(const Line& line) const {
    const auto begin = _units.begin() + line.FirstUnit, end = _units.begin() + EndOfText(line);
    return static_cast<int>(std::count_if(begin, end, [](const Unit& unit) { return unit.IsSpace; }));
}

int TextComposer::EndOfText(const Line& line) const {
    int end = line.EndUnit;
    while (end > line.FirstUnit && _units[static_cast<size_t>(end) - 1].IsSpace) --end;
    return end;
}

// Takes units off the end until the ellipsis fits: at width 100 with an ellipsis of 10, the rest
// may be 90 wide. Trailing spaces and line breaks go in any case. In a very narrow area the
// ellipsis may remain alone.
void TextComposer::AddEllipsis(Line& line, float width, float fontSize) {
    if (_ellipsis < 0) return;
    float own = AdvanceOf(_units[static_cast<size_t>(_ellipsis)], fontSize);
    auto last = [&]() -> const Unit& { return _units[static_cast<size_t>(line.EndUnit) - 1]; };
    while (line.EndUnit > line.FirstUnit &&
           (last().IsSpace || last().EndsLine || line.Width + own > width + Tolerance)) {
        --line.EndUnit;
        MeasureLine(line, fontSize);
    }
    // This has to follow the loop, because MeasureLine counts only the units up to EndUnit and
    // would overwrite the sum.
    line.Width += own;
    line.EndsInEllipsis = true;
}

// Runs of a level are turned around, the innermost first.
void TextComposer::OrderUnits(const Line& line) {
    _visual.clear();
    for (int i = line.FirstUnit; i < line.EndUnit; ++i) _visual.push_back(i);
    // The ellipsis joins before the runs are turned, so its own level decides on which side it
    // ends up.
    if (line.EndsInEllipsis) _visual.push_back(_ellipsis);
    auto level = [&](int unit) { return _units[static_cast<size_t>(unit)].Level; };
    uint8_t highest = 0;
    for (int unit : _visual) highest = std::max(highest, level(unit));
    // Units a b c d e f with levels 0 1 1 2 2 0 first become a b c e d f, then a d e c b f: d and
    // e read to the right again within a run that reads to the left.
    for (uint8_t turned = highest; turned > 0; --turned) {
        for (auto from = _visual.begin(); from != _visual.end();) {
            from = std::find_if(from, _visual.end(), [&](int unit) { return level(unit) >= turned; });
            auto to = std::find_if(from, _visual.end(), [&](int unit) { return level(unit) < turned; });
            std::reverse(from, to);
            from = to;
        }
    }
}

TextComposer::Alignment TextComposer::Align(const Line& line, Area area) const {
    Alignment alignment{.X = area.x, .EndOfText = EndOfText(line)};
    // This is negative for a line wider than the area. Such a line isn't stretched; aligned right
    // it hangs out on the left, and centred on both sides.
    const float spare = area.width - line.Width;
    // Flush stretches the last line of a paragraph as well, while Justified leaves it at its
    // natural width.
    const bool isJustified = _style.Horizontal == HorizontalAlignment::Flush ||
                             (_style.Horizontal == HorizontalAlignment::Justified && !line.EndsParagraph);
    if (isJustified && spare > 0) {
        const int spaces = SpacesWithin(line);
        // A spare width of 12 with three inner spaces widens each of them by 4.
        if (spaces > 0) alignment.Stretch = spare / static_cast<float>(spaces);
    } else if (_style.Horizontal == HorizontalAlignment::Right ||
               (_style.RightToLeft && _style.Horizontal == HorizontalAlignment::Justified)) {
        alignment.X += spare;
    } else if (_style.Horizontal == HorizontalAlignment::Center || _style.Horizontal == HorizontalAlignment::Geometry) {
        alignment.X += spare / 2;
    }
    return alignment;
}

void TextComposer::PlaceLine(const Line& line, int number, Area area, float baseline, float fontSize,
                             TextLayout& layout) {
    OrderUnits(line);
    const Alignment alignment = Align(line, area);
    float x = alignment.X;
    for (int index : _visual) {
        const Unit& unit = _units[static_cast<size_t>(index)];
        float advance = AdvanceOf(unit, fontSize);
        // The index is the logical one, so it tells trailing spaces from inner ones wherever the
        // reordering has put them.
        if (unit.IsSpace && index < alignment.EndOfText) advance += alignment.Stretch;
        // In lines that run to the left, the spaces that end them stand on the left and hang out.
        if (unit.IsSpace && index >= alignment.EndOfText && _style.RightToLeft) x -= advance;
        PlaceUnit(unit, number, {x, baseline}, advance, fontSize, layout);
        // For a space that hangs out, this undoes the subtraction above: at x 40 a space of 5 is
        // placed at 35, and the letters still begin at 40.
        x += advance;
    }
}

void TextComposer::PlaceUnit(const Unit& unit, int line, Vec2 origin, float advance, float fontSize,
                             TextLayout& layout) {
    const FontMetrics& metrics = _style.Typeface->Metrics();
    const float size = _text.Looks[static_cast<size_t>(unit.Style)].SizeFor(fontSize);
    for (int g = unit.FirstGlyph; g < unit.FirstGlyph + unit.GlyphCount; ++g) {
        const ShapedGlyph& glyph = _glyphs[static_cast<size_t>(g)];
        _placed.push_back({glyph.Face, glyph.Number, origin + glyph.Offset * size, size, unit.FirstCharacter});
    }
    // Characters that share glyphs get equal parts of the advance: three in a unit 18 wide have
    // bounds of 6 each.
    const float part = advance / static_cast<float>(unit.CharacterCount);
    for (int c = 0; c < unit.CharacterCount; ++c) {
        TextCharacter& character = layout.Characters[static_cast<size_t>(unit.FirstCharacter + c)];
        // In a unit that runs to the left, the first character has the rightmost part: of three,
        // character 0 takes place 2.
        const int place = unit.Level & 1 ? unit.CharacterCount - 1 - c : c;
        character.Line = line;
        character.Bounds = {origin.x + part * static_cast<float>(place), origin.y + metrics.Descender * size, part,
                            (metrics.Ascender - metrics.Descender) * size};
        character.Baseline = origin.y;
        character.Size = size;
    }
}

// The letters stand in the middle of a line that is higher than they are.
float TextComposer::BaselineAboveFoot(const Line& line) {
    // With a height of 30, an ascender of 16 and a descender of -4, 10 are spare. Half of them
    // below the letters puts the baseline at 5 + 4 = 9.
    return (line.Height - (line.Ascender - line.Descender)) / 2 - line.Descender;
}

float TextComposer::TopOfLines(Area area, float height, float fontSize) const {
    const FontMetrics& metrics = _style.Typeface->Metrics();
    const float middle = area.Center().y;
    const float firstBaseline = _lines[0].Height - BaselineAboveFoot(_lines[0]);  // below the top
    // Returns the upper edge of the first line. Baseline, for example, lifts that edge so far that
    // the first line's baseline lies on the middle of the area, however many lines follow.
    switch (_style.Vertical) {
        case VerticalAlignment::Top:
            break;
        case VerticalAlignment::Middle:
            return middle + height / 2;
        case VerticalAlignment::Bottom:
            return area.y + height;
        case VerticalAlignment::Baseline:
            return middle + firstBaseline;
        case VerticalAlignment::Midline:
            return middle + firstBaseline - metrics.XHeight / 2 * fontSize;
        case VerticalAlignment::Capline:
            return middle + firstBaseline - metrics.CapHeight * fontSize;
    }
    return area.MaxY();
}

TextLine TextComposer::DescribeLine(const Line& line, float baseline) const {
    TextLine shown{.Height = line.Height,
                   .Width = line.Width,
                   .Baseline = baseline,
                   .Ascender = baseline + line.Ascender,
                   .Descender = baseline + line.Descender};
    if (line.EndUnit == line.FirstUnit) {
        // An empty line has no character to name, so it points behind the last one.
        shown.FirstCharacter = static_cast<int>(_text.Characters.size());
        return shown;
    }
    const Unit& first = _units[static_cast<size_t>(line.FirstUnit)];
    const Unit& last = _units[static_cast<size_t>(line.EndUnit) - 1];
    shown.FirstCharacter = first.FirstCharacter;
    shown.CharacterCount = last.FirstCharacter + last.CharacterCount - first.FirstCharacter;
    const auto& start = _text.Characters[static_cast<size_t>(shown.FirstCharacter)];
    const auto& end = _text.Characters[static_cast<size_t>(shown.FirstCharacter + shown.CharacterCount) - 1];
    shown.SourceStart = start.SourceStart;
    // Tags between the characters are included: in "a<b>b" the characters start at 0 and 4, which
    // gives a length of 5.
    shown.SourceLength = end.SourceStart + end.SourceLength - start.SourceStart;
    return shown;
}

void TextComposer::Compose(Area area, TextLayout& layout) {
    layout.Characters.clear();
    layout.Lines.clear();
    layout.Size = {};
    layout.IsCut = false;
    _placed.clear();
    // The size is set before the early return, so that an empty text, or one without a font,
    // reports one too.
    layout.FontSize = _style.AutoSize ? FitSize(area.Size()) : _style.Size;
    if (!_style.Typeface || _text.Characters.empty()) return;
    for (const RichText::Character& character : _text.Characters) {
        TextCharacter& added = layout.Characters.emplace_back();
        added.Code = character.Code;
        // Characters that no line shows, such as those cut off, keep this -1; PlaceUnit sets the
        // others.
        added.Line = -1;
        added.SourceStart = character.SourceStart;
        added.SourceLength = character.SourceLength;
    }

    const float size = layout.FontSize;
    // Balancing relies on lines that fit. If a word had to be split or a line is too long, the
    // first breaking stays.
    if (BreakLines(area.width, size)) BalanceLines(area, size);
    const size_t count = CutLines(area, size, layout);
    // Cutting may drop lines and lower others, so the height is only right after it.
    layout.Size.y = HeightOfLines(count, size);
    float top = TopOfLines(area, layout.Size.y, size);
    for (size_t i = 0; i < count; ++i) {
        const Line& line = _lines[i];
        // The foot of the line is its top less its height: top 100, height 30 and a baseline 9
        // above the foot give 79.
        const float baseline = top - line.Height + BaselineAboveFoot(line);
        PlaceLine(line, static_cast<int>(i), area, baseline, size, layout);
        layout.Lines.push_back(DescribeLine(line, baseline));
        layout.Size.x = std::max(layout.Size.x, line.Width);
        top -= line.Height + GapAfter(line, size);
    }
}

}  // namespace vellicor::engine
