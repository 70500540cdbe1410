/*
 * Rewrites one settings object from JSON as XML and keeps the lines of the values. SettingsAsXml
 * checks the outer shape, then XmlWriter walks the tree depth first: objects and lists become
 * nested elements, and a plain value becomes an attribute.
 */
#include "SettingsJson.h"

#include <array>
#include <charconv>
#include <regex>

namespace vellicor::tools {

namespace {

bool IsElementName(const std::string& name) {
    static const std::regex form("[A-Za-z_][A-Za-z0-9_.]*");
    return std::regex_match(name, form);
}

class XmlWriter {
public:
    void Write(const std::string& name, const Json& value) {
        if (value.GetKind() == Json::Kind::None) return;
        for (; _line < value.Line(); ++_line) _text += '\n';
        // A key such as "2x" can't name an element, so it becomes an item element that carries the
        // key as an attribute.
        const bool isName = IsElementName(name);
        const std::string element = isName ? name : "item";
        _text += "<" + element;
        if (!isName) Attribute("key", name);
        switch (value.GetKind()) {
            case Json::Kind::Object:
                _text += ">";
                for (const auto& [key, member] : value.Members()) Write(key, member);
                break;
            case Json::Kind::List:
                _text += ">";
                for (const Json& item : value.Items()) Write("item", item);
                break;
            default:
                Attribute("value", Plain(value));
                _text += ">";
        }
        _text += "</" + element + ">";
    }
    std::string Finish() { return std::move(_text); }

private:
    static std::string Plain(const Json& value) {
        if (value.GetKind() == Json::Kind::Text) return value.Text({});
        if (value.GetKind() == Json::Kind::Bool) return value.Bool({}) ? "true" : "false";
        // to_chars gives the shortest digits that read back as the same number, whatever the
        // locale. For a double that is at most 24 characters.
        std::array<char, 32> digits;
        return {digits.data(), std::to_chars(digits.data(), digits.data() + digits.size(), value.Number({})).ptr};
    }
    void Attribute(const char* name, const std::string& value) {
        _text += std::string(" ") + name + "=\"" + XmlEscaped(value) + '"';
    }

    std::string _text;
    int _line = 1;
};

}  // namespace

std::string SettingsAsXml(const Json& document, const std::string& place) {
    if (document.Members().size() != 1 || document.Members()[0].second.GetKind() != Json::Kind::Object) {
        throw Mistake(place, document.Line(), "settings are written as {\"ClassOfSettings\": { }}");
    }
    XmlWriter writer;
    writer.Write(document.Members()[0].first, document.Members()[0].second);
    return writer.Finish();
}

}  // namespace vellicor::tools
