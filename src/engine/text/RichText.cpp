/*
 * Splits marked-up UTF-8 into characters, each with its byte range in the source and the index of
 * its look. `Read` walks the text and offers whatever stands between < and > to `Reader`, which
 * changes the current look, adds a line break or a picture, or refuses. What is refused stays in
 * the text as ordinary characters. Open tags are kept as views into the source, so a `Reader` must
 * not outlive the text.
 */
#include "engine/text/RichText.h"

#include <charconv>
#include <optional>

#include "engine/TextForms.h"
#include "engine/text/InlineSprites.h"
#include "engine/text/Utf8.h"

namespace vellicor::engine {

namespace {

// Names match in lower case only. Anything unknown gives nothing, and the tag then stays visible
// as text.
std::optional<Color> NamedColor(std::string_view name) {
    static constexpr std::pair<std::string_view, Color> colors[] = {
        {"black", {0, 0, 0, 1}},          {"blue", {0, 0, 1, 1}},    {"cyan", {0, 1, 1, 1}},
        {"gray", {0.5, 0.5, 0.5, 1}},     {"green", {0, 0.5, 0, 1}}, {"grey", {0.5, 0.5, 0.5, 1}},
        {"lime", {0, 1, 0, 1}},           {"magenta", {1, 0, 1, 1}}, {"orange", {1, 0.5, 0, 1}},
        {"purple", {0.5, 0, 0.5, 1}},     {"red", {1, 0, 0, 1}},     {"white", {1, 1, 1, 1}},
        {"yellow", {1, 0.92f, 0.016f, 1}}};
    for (const auto& [known, color] : colors) {
        if (known == name) return color;
    }
    Color color;
    if (name.starts_with('#') && TextForm<Color>::Parse(name, color)) return color;
    return std::nullopt;
}

// "20", "150%", "1.5em", "+4"
struct Measure {
    float Number = 0;
    bool IsFactor = false;
};
// "150%" and "1.5em" both give 1.5 as a factor, "20" and "20px" give 20 as an absolute number.
// Negative numbers are refused.
std::optional<Measure> ReadMeasure(std::string_view text) {
    Measure measure;
    float divisor = 1;
    if (text.ends_with('%')) {
        text.remove_suffix(1);
        measure.IsFactor = true;
        divisor = 100;
    } else if (text.ends_with("em")) {
        text.remove_suffix(2);
        measure.IsFactor = true;
    } else if (text.ends_with("px")) {
        text.remove_suffix(2);
    }
    if (!ParseNumbers(text, &measure.Number, 1) || measure.Number < 0) return std::nullopt;
    measure.Number /= divisor;
    return measure;
}

// Keeps what each open tag has changed, so that its end brings it back.
class Reader {
public:
    using Look = RichText::Look;

    Reader(RichText& out, const InlineSprites* sprites, const Look& start)
        : _out(out), _sprites(sprites), _look(start) {}

    // True when the text between < and > was a tag.
    bool Take(std::string_view tag, int start, int length) {
        bool closes = tag.starts_with('/');
        if (closes) tag.remove_prefix(1);
        size_t end = tag.find_first_of("= ");
        std::string_view name = tag.substr(0, end);
        std::string_view value = end == std::string_view::npos ? std::string_view() : tag.substr(end + 1);
        // After <noparse> nothing but its own end counts as a tag. It isn't put on `_open`; this
        // flag is all that remembers it.
        if (_isPlain) {
            if (name != "noparse" || !closes) return false;
            _isPlain = false;
            return true;
        }
        if (closes) return Close(name);
        // `Open` changes the look at once, so the state to return to is copied first. When it
        // refuses, it has changed nothing.
        Look before = _look;
        if (name == "br") return Add(U'\n', start, length);
        // The character after the name tells <sprite=0> from <sprite name="coin">. For a bare
        // <sprite> the index stops at the last letter, which is no '='.
        if (name == "sprite") return AddSprite(value, tag[std::min(tag.size() - 1, name.size())] == '=', start, length);
        if (name == "noparse") return _isPlain = true;
        if (!Open(name, Unquoted(value))) return false;
        _open.push_back({name, before});
        return true;
    }

    bool Add(char32_t code, int start, int length, int picture = -1) {
        // Neighbours with the same look share an entry. Just the last one is compared, so
        // "a<b>b</b>c" makes three looks, though the first and third are equal.
        if (_out.Looks.empty() || !(_out.Looks.back() == _look)) _out.Looks.push_back(_look);
        _out.Characters.push_back({code, start, length, static_cast<int>(_out.Looks.size()) - 1, picture});
        return true;
    }

private:
    struct OpenTag {
        std::string_view Name;
        Look Before;
    };

    static std::string_view Unquoted(std::string_view value) {
        if (value.size() >= 2 && value.front() == '"' && value.back() == '"') return value.substr(1, value.size() - 2);
        return value;
    }

    // The assignments in the returns yield true, which accepts the tag. An unknown name, or a
    // value that can't be read, ends in false.
    bool Open(std::string_view name, std::string_view value) {
        if (name == "b" && value.empty()) return _look.Bold = true;
        if (name == "i" && value.empty()) return _look.Italic = true;
        if (name == "s" && value.empty()) return _look.Struck = true;
        if (name == "u" && value.empty()) return _look.Underlined = true;
        if (name == "color") {
            std::optional<Color> color = NamedColor(value);
            // This replaces the alpha too: a named colour inside <alpha=#80> is opaque again until
            // it is closed.
            if (color) _look.Colour = *color;
            return color && (_look.HasColor = true);
        }
        if (name == "alpha") {
            unsigned alpha = 0;
            if (value.size() != 3 || value[0] != '#') return false;
            // Both digits must be hexadecimal, which the end pointer shows: "#80" gives 128 / 255,
            // about 0.5.
            if (std::from_chars(value.data() + 1, value.data() + 3, alpha, 16).ptr != value.data() + 3) return false;
            _look.Colour.a = static_cast<float>(alpha) / 255;
            return true;
        }
        std::optional<Measure> measure = ReadMeasure(value);
        if (!measure) return false;
        if (name == "size") {
            _look.Size = measure->Number;
            _look.IsAbsolute = !measure->IsFactor;
            return true;
        }
        if (name == "line-height") {
            _look.LineHeight = measure->Number;
            _look.LineHeightIsFactor = measure->IsFactor;
            return true;
        }
        return false;
    }

    // What was opened inside goes on: only the tag's own change is taken back.
    bool Close(std::string_view name) {
        // Searches from the innermost tag outwards, so in <size=20><size=30>a</size>b the b has
        // size 20. Tags may overlap: after <b><i>x</b> the text is still italic.
        for (size_t i = _open.size(); i-- > 0;) {
            if (_open[i].Name != name) continue;
            const Look before = _open[i].Before;
            if (name == "b") _look.Bold = before.Bold;
            if (name == "i") _look.Italic = before.Italic;
            if (name == "s") _look.Struck = before.Struck;
            if (name == "u") _look.Underlined = before.Underlined;
            if (name == "color") {
                _look.Colour = before.Colour;
                _look.HasColor = before.HasColor;
            }
            if (name == "alpha") _look.Colour.a = before.Colour.a;
            if (name == "size") {
                _look.Size = before.Size;
                _look.IsAbsolute = before.IsAbsolute;
            }
            if (name == "line-height") {
                _look.LineHeight = before.LineHeight;
                _look.LineHeightIsFactor = before.LineHeightIsFactor;
            }
            _open.erase(_open.begin() + static_cast<ptrdiff_t>(i));
            return true;
        }
        // A stray end of one of these is swallowed, while </br>, </sprite> and unknown names stay
        // visible as text.
        constexpr std::string_view known[] = {"b", "i", "s", "u", "color", "alpha", "size", "line-height", "noparse"};
        return std::ranges::find(known, name) != std::end(known);  // one that was never opened says nothing
    }

    // The picture takes part in the text as one object replacement character that carries its
    // index into `Glyphs`. Without sprites, or with an unknown name or index, the tag stays text.
    bool AddSprite(std::string_view value, bool isNumber, int start, int length) {
        if (!_sprites) return false;
        constexpr char32_t object = 0xFFFC;
        int picture = -1;
        if (value.starts_with("name=")) {
            std::string_view name = Unquoted(value.substr(5));
            const InlineSprites::Glyph* glyph = _sprites->Find(name);
            if (glyph) picture = static_cast<int>(glyph - _sprites->Glyphs.data());
        } else {
            if (value.starts_with("index="))
                value.remove_prefix(6);
            else if (!isNumber)
                return false;
            value = Unquoted(value);
            // If no number can be read, `picture` stays -1 and is refused below.
            std::from_chars(value.data(), value.data() + value.size(), picture);
        }
        if (picture < 0 || picture >= static_cast<int>(_sprites->Glyphs.size())) return false;
        return Add(object, start, length, picture);
    }

    RichText& _out;
    const InlineSprites* _sprites;
    Look _look;
    bool _isPlain = false;
    std::vector<OpenTag> _open;
};

}  // namespace

// Starts afresh each time, so one object can be used for many texts. An empty text leaves both
// lists empty.
void RichText::Read(std::string_view text, bool withTags, const Look& start, const InlineSprites* sprites) {
    Characters.clear();
    Looks.clear();
    Reader reader(*this, sprites, start);
    for (size_t at = 0; at < text.size();) {
        size_t begin = at;
        if (withTags && text[at] == '<') {
            constexpr size_t longestTag = 128;
            // The closing bracket must come within 128 bytes, counted from the opening one, so a
            // lone '<' doesn't search the whole text. An empty <> is no tag.
            size_t end = text.substr(0, std::min(text.size(), at + longestTag)).find('>', at);
            if (end != std::string_view::npos && end > at + 1 &&
                reader.Take(text.substr(at + 1, end - at - 1), static_cast<int>(at), static_cast<int>(end + 1 - at))) {
                at = end + 1;
                continue;
            }
        }
        std::string_view rest = text.substr(at);
        char32_t code = TakeCharacter(rest);
        // What `TakeCharacter` removed from `rest` is the character's length in bytes. It has to
        // take at least one, or the loop would not end.
        at = text.size() - rest.size();
        // "\r\n" becomes one line break, placed at the line feed; a lone "\r" becomes a line feed
        // itself.
        if (code == U'\r') {
            if (at < text.size() && text[at] == '\n') continue;  // the line feed counts
            code = U'\n';
        }
        reader.Add(code, static_cast<int>(begin), static_cast<int>(at - begin));
    }
}

}  // namespace vellicor::engine
