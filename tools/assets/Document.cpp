/*
 * Reads whole files, escapes text for XML attributes and parses JSON into a tree of Json values.
 * Json::Parse runs a JsonParser, which goes through the text once by recursive descent: it takes
 * characters off the front of _rest and counts lines in _line, which each value records where it
 * begins. That line serves later too, when Number, Bool or Text meets a value of another kind and
 * throws a Mistake.
 */
#include "Document.h"

#include <algorithm>
#include <charconv>
#include <cstdint>
#include <filesystem>
#include <fstream>

namespace vellicor::tools {

std::string ReadFile(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    std::error_code error;
    uintmax_t size = std::filesystem::file_size(path, error);
    // Must come before size is used, since a failed file_size returns the largest number there is.
    if (!file || error) throw Mistake(path, 0, "can't be read");
    std::string bytes(size, '\0');
    if (!file.read(bytes.data(), static_cast<std::streamsize>(size))) throw Mistake(path, 0, "can't be read");
    return bytes;
}

std::string XmlEscaped(std::string_view text) {
    std::string escaped;
    for (char c : text) {
        switch (c) {
            case '&':
                escaped += "&amp;";
                break;
            case '<':
                escaped += "&lt;";
                break;
            case '"':
                escaped += "&quot;";
                break;
            // XML readers turn a raw line break in an attribute into a space, but keep one that is
            // written like this. An apostrophe stays as it is, so the attribute has to stand in
            // double quotes.
            case '\n':
                escaped += "&#10;";
                break;
            default:
                escaped += c;
        }
    }
    return escaped;
}

class JsonParser {
public:
    JsonParser(std::string_view text, const std::string& place) : _rest(text), _place(place) {}

    Json ParseDocument() {
        Json value = ParseValue(0);
        SkipSpace();
        if (!_rest.empty()) Fail("more text after the end of the document");
        return value;
    }

private:
    [[noreturn]] void Fail(const std::string& what) const { throw Mistake(_place, _line, what); }

    // The only place that counts lines, which is enough because ParseText refuses raw line breaks.
    void SkipSpace() {
        size_t n = 0;
        for (; n < _rest.size() && (_rest[n] == ' ' || _rest[n] == '\n' || _rest[n] == '\r' || _rest[n] == '\t'); ++n) {
            _line += _rest[n] == '\n';
        }
        _rest.remove_prefix(n);
    }
    bool Take(char c) {
        SkipSpace();
        if (_rest.empty() || _rest[0] != c) return false;
        _rest.remove_prefix(1);
        return true;
    }
    bool TakeWord(std::string_view word) {
        if (!_rest.starts_with(word)) return false;
        _rest.remove_prefix(word.size());
        return true;
    }

    Json ParseValue(int depth) {
        // Every level is a further recursion, so the limit keeps deep nesting from using up the
        // stack.
        if (depth > 100) Fail("nested too deeply");
        SkipSpace();
        Json value;
        value._line = _line;
        if (Take('{')) {
            value._kind = Json::Kind::Object;
            ParseMembers(value, depth + 1);
        } else if (Take('[')) {
            value._kind = Json::Kind::List;
            ParseItems(value, depth + 1);
        } else if (!_rest.empty() && _rest[0] == '"') {
            value._kind = Json::Kind::Text;
            value._text = ParseText();
        } else if (TakeWord("true")) {
            value._kind = Json::Kind::Bool;
            value._number = 1;
        } else if (TakeWord("false")) {
            value._kind = Json::Kind::Bool;
        } else if (!TakeWord("null")) {
            value._kind = Json::Kind::Number;
            // What is nothing else must be a number. So an empty text fails here, as do the ] in
            // [1,] and 1e999, which is too large for a double.
            auto [end, error] = std::from_chars(_rest.data(), _rest.data() + _rest.size(), value._number);
            if (error != std::errc()) Fail("expected a value");
            _rest.remove_prefix(static_cast<size_t>(end - _rest.data()));
        }
        return value;
    }

    // Begins after the {. A comma must be followed by a key, so {"a": 1,} fails. Repeated keys are
    // all kept, and Find returns the first.
    void ParseMembers(Json& object, int depth) {
        if (Take('}')) return;
        do {
            SkipSpace();
            if (_rest.empty() || _rest[0] != '"') Fail("expected a key in quotes");
            std::string key = ParseText();
            if (!Take(':')) Fail("expected : after \"" + key + "\"");
            object._members.emplace_back(std::move(key), ParseValue(depth));
        } while (Take(','));
        if (!Take('}')) Fail("expected , or }");
    }

    void ParseItems(Json& list, int depth) {
        if (Take(']')) return;
        do list._items.push_back(ParseValue(depth));
        while (Take(','));
        if (!Take(']')) Fail("expected , or ]");
    }

    std::string ParseText() {
        std::string text;
        _rest.remove_prefix(1);
        while (true) {
            // Plain stretches are copied whole; only a quote, a backslash or a line break needs a
            // decision.
            size_t end = _rest.find_first_of("\"\\\n");
            if (end == _rest.npos || _rest[end] == '\n') Fail("a text without its closing quote");
            text += _rest.substr(0, end);
            char mark = _rest[end];
            _rest.remove_prefix(end + 1);
            if (mark == '"') return text;
            AddEscaped(text);
        }
    }

    void AddEscaped(std::string& text) {
        char c = _rest.empty() ? '\0' : _rest[0];
        static constexpr std::string_view marks = "\"\\/bfnrt", meanings = "\"\\/\b\f\n\r\t";
        // The two strings run in parallel: the n in marks stands where meanings has the line
        // break.
        if (size_t at = marks.find(c); c && at != marks.npos) {
            text += meanings[at];
            _rest.remove_prefix(1);
        } else if (c == 'u') {
            _rest.remove_prefix(1);
            uint32_t code = ParseHex();
            if (code >= 0xD800 && code < 0xDC00 && TakeWord("\\u"))
                code = 0x10000 + ((code - 0xD800) << 10) + ParseHex() - 0xDC00;
            if (code < 0x80) {
                text += static_cast<char>(code);
                return;
            }
            // Writes UTF-8, where more is the number of bytes after the first. E9 needs one more:
            // the first is C0 | 3 = C3, the second 80 | 29 = A9.
            int more = code < 0x800 ? 1 : code < 0x10000 ? 2 : 3;
            text += static_cast<char>((0xFF00 >> (more + 1) & 0xFF) | (code >> (6 * more)));
            while (more--) text += static_cast<char>(0x80 | (code >> (6 * more) & 0x3F));
        } else {
            Fail("an unknown escape in a text");
        }
    }
    uint32_t ParseHex() {
        uint32_t code = 0;
        auto [end, error] = std::from_chars(_rest.data(), _rest.data() + std::min<size_t>(4, _rest.size()), code, 16);
        // from_chars is content with fewer digits, so the end is compared to be sure of four.
        if (error != std::errc() || end != _rest.data() + 4) Fail("an unknown escape in a text");
        _rest.remove_prefix(4);
        return code;
    }

    std::string_view _rest;
    const std::string& _place;
    int _line = 1;
};

Json Json::Parse(std::string_view text, const std::string& place) {
    return JsonParser(text, place).ParseDocument();
}

// Gives null for a missing key and also for a value that is no object. A member that is written as
// null is found, with the kind None.
const Json* Json::Find(std::string_view key) const {
    for (const auto& [name, value] : _members) {
        if (name == key) return &value;
    }
    return nullptr;
}

double Json::Number(const std::string& place) const {
    if (_kind != Kind::Number) throw Mistake(place, _line, "expected a number");
    return _number;
}

bool Json::Bool(const std::string& place) const {
    if (_kind != Kind::Bool) throw Mistake(place, _line, "expected true or false");
    return _number != 0;
}

const std::string& Json::Text(const std::string& place) const {
    if (_kind != Kind::Text) throw Mistake(place, _line, "expected a text");
    return _text;
}

}  // namespace vellicor::tools
