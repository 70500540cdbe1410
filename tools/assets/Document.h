#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace vellicor::tools {

// What is wrong with an authored file, and where: "gallery/1-picnic.json:12: no drawing is called cta".
class Mistake : public std::runtime_error {
public:
    Mistake(const std::string& place, int line, const std::string& what)
        : std::runtime_error(place + (line ? ":" + std::to_string(line) : "") + ": " + what) {}
};

std::string ReadFile(const std::string& path);  // throws Mistake
std::string XmlEscaped(std::string_view text);  // as it is written in an attribute

// A JSON document whose values know their lines.
class Json {
public:
    enum class Kind { None, Bool, Number, Text, List, Object };

    static Json Parse(std::string_view text, const std::string& place);  // throws Mistake

    Kind GetKind() const { return _kind; }
    int Line() const { return _line; }
    const std::vector<std::pair<std::string, Json>>& Members() const { return _members; }
    const std::vector<Json>& Items() const { return _items; }
    const Json* Find(std::string_view key) const;

    // These throw when the value is of another kind.
    double Number(const std::string& place) const;
    bool Bool(const std::string& place) const;
    const std::string& Text(const std::string& place) const;

private:
    friend class JsonParser;

    Kind _kind = Kind::None;
    int _line = 0;
    double _number = 0;
    std::string _text;
    std::vector<Json> _items;
    std::vector<std::pair<std::string, Json>> _members;
};

}  // namespace vellicor::tools
