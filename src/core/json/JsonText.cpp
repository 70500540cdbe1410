/*
 * Turns JSON text into a tree of JsonValues and back. Parsing follows the events of nlohmann's SAX
 * parser: JsonReader puts each value straight into its place in the tree and keeps a stack of the
 * lists and objects that are still open. Writing walks the tree recursively with JsonWriter, which
 * appends to a single string. A parse that fails ends as a JsonError from Parse, which TryParse
 * turns into nullopt.
 */
#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>

#include "core/json/JsonValue.h"

namespace vellicor::core {

// Builds the value while the text is parsed.
struct JsonReader : nlohmann::json_sax<nlohmann::json> {
    static constexpr size_t MaxDepth = 512;  // deeper documents are damaged or hostile

    JsonValue root;
    // The way from the root to the innermost open list or object. The pointers stay valid because
    // only the innermost one gets new items: adding to a container may move what it holds, but
    // nothing it holds is open at that time.
    std::vector<JsonValue*> open;
    // `keyOfNext` waits here from key() until Put takes the value. A nested object is put in place
    // while still empty, which frees the key for its own members.
    std::string keyOfNext, error;

    JsonValue& Put(JsonValue value) {
        if (open.empty()) return root = std::move(value);
        if (auto* list = std::get_if<JsonValue::List>(&open.back()->_data)) return list->emplace_back(std::move(value));
        auto& object = std::get<JsonValue::Object>(open.back()->_data);
        return object.emplace_back(std::move(keyOfNext), std::move(value)).second;
    }
    bool Open(JsonValue value) {
        // The 512th level still opens and the next one fails. The bound also limits the recursion
        // of the functions that walk the finished tree.
        if (open.size() >= MaxDepth) error = "nested too deeply";
        // Returning false stops the parser, and Parse then finds the reason in `error`.
        if (!error.empty()) return false;
        open.push_back(&Put(std::move(value)));
        return true;
    }
    bool Close() {
        open.pop_back();
        return true;
    }
    bool Scalar(JsonValue value) {
        Put(std::move(value));
        return true;
    }

    bool null() override { return Scalar(nullptr); }
    bool boolean(bool value) override { return Scalar(value); }
    bool number_integer(number_integer_t value) override { return Scalar(value); }
    bool number_unsigned(number_unsigned_t value) override { return Scalar(value); }
    bool number_float(number_float_t value, const string_t&) override { return Scalar(value); }
    bool string(string_t& value) override { return Scalar(std::move(value)); }
    // JSON text has no binary values; they belong to the library's binary formats.
    bool binary(binary_t&) override { return false; }
    bool start_object(size_t) override { return Open(JsonValue::Object()); }
    bool start_array(size_t) override { return Open(JsonValue::List()); }
    bool end_object() override { return Close(); }
    bool end_array() override { return Close(); }
    bool key(string_t& value) override {
        keyOfNext = std::move(value);
        return true;
    }
    bool parse_error(size_t, const std::string&, const nlohmann::json::exception& failure) override {
        error = failure.what();
        return false;
    }
};

namespace {

// Appends the text form of a value.
class JsonWriter {
public:
    JsonWriter(std::string& out, bool pretty) : _out(out), _pretty(pretty) {}

    void Write(const JsonValue& value) {
        using Kind = JsonValue::Kind;
        switch (value.GetKind()) {
            case Kind::None:
                _out += "null";
                break;
            case Kind::Bool:
                _out += value.To<bool>() ? "true" : "false";
                break;
            case Kind::Integer:
                _out += value.To<std::string>();
                break;
            case Kind::Float:
                WriteFloat(value.To<double>());
                break;
            case Kind::Text:
                WriteText(value.To<std::string>());
                break;
            case Kind::List:
                WriteAll(value.Items(), '[', ']', [&](const JsonValue& item) { Write(item); });
                break;
            case Kind::Object:
                WriteAll(value.Members(), '{', '}', [&](const auto& member) {
                    WriteText(member.first);
                    _out += _pretty ? ": " : ":";
                    Write(member.second);
                });
                break;
        }
    }

private:
    template <class All, class One>
    void WriteAll(const All& all, char first, char last, One one) {
        _out += first;
        _depth++;
        bool isFirst = true;
        for (const auto& item : all) {
            if (!isFirst) _out += ',';
            isFirst = false;
            NewLine();
            one(item);
        }
        _depth--;
        // An empty list or object stays "[]" or "{}" in the pretty form too. The depth is lowered
        // before this, so the closing bracket lines up with the line that opened it.
        if (!isFirst) NewLine();
        _out += last;
    }

    void NewLine() {
        if (_pretty) _out.append("\n").append(_depth * 2, ' ');
    }

    // The shortest text that reads back as the same number, and as one with a fraction. JSON has no other numbers, so
    // they become texts.
    void WriteFloat(double value) {
        if (std::isfinite(value)) {
            char text[32];
            std::string_view digits(text, std::to_chars(text, text + sizeof text, value).ptr);
            _out += digits;
            // Without this 1.0 would be written as "1" and come back as an integer. A form such as
            // "1e+20" is already read as a float.
            if (digits.find_first_of(".e") == std::string_view::npos) _out += ".0";
        } else {
            _out += std::isnan(value) ? "\"NaN\"" : value > 0 ? "\"Infinity\"" : "\"-Infinity\"";
        }
    }

    void WriteText(const std::string& text) {
        // Printable ASCII without quotes and backslashes needs no escaping and can skip the
        // library. Bytes from 128 up fail one of the two range tests, whether char is signed or
        // not.
        bool plain = std::ranges::all_of(text, [](char c) { return c >= ' ' && c < 127 && c != '"' && c != '\\'; });
        if (plain) {
            _out.append("\"").append(text).append("\"");
        } else {
            // What isn't UTF-8 becomes replacement characters, or the document couldn't be read again.
            _out += nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
        }
    }

    std::string& _out;
    bool _pretty;
    size_t _depth = 0;
};

}  // namespace

JsonValue JsonValue::Parse(std::string_view text) {
    JsonReader reader;
    // By default sax_parse also refuses further text after the end of the document.
    bool parsed = nlohmann::json::sax_parse(text.begin(), text.end(), &reader);
    if (!parsed) throw JsonError(reader.error.empty() ? "not a JSON document" : reader.error);
    // A member of a local object isn't moved by a plain return, so without std::move the whole
    // tree would be copied.
    return std::move(reader.root);
}

std::optional<JsonValue> JsonValue::TryParse(std::string_view text) {
    try {
        return Parse(text);
    } catch (const JsonError&) {
        return std::nullopt;
    }
}

std::string JsonValue::ToText(bool pretty) const {
    std::string text;
    JsonWriter(text, pretty).Write(*this);
    return text;
}

}  // namespace vellicor::core
