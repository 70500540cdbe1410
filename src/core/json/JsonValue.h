#pragma once

#include <concepts>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/Describe.h"

namespace vellicor::core {

// A text that is no JSON, or a value that doesn't fit where it should go.
class JsonError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// How the keys of a document find the fields of a class: as written, or failing that without regard to case.
enum class JsonNames { Exact, AnyCase };

// A value of a JSON document: null, a truth value, a number, a text, a list or an object, whose members keep their
// order. Described classes go in and out by their public fields, the base class's first: keys without a field are
// ignored, fields without a key keep their values.
//
//     JsonValue document = JsonValue::Parse(text);
//     int level = document["level"].To<int>();
class JsonValue {
public:
    enum class Kind { None, Bool, Integer, Float, Text, List, Object };
    using List = std::vector<JsonValue>;
    using Object = std::vector<std::pair<std::string, JsonValue>>;

    JsonValue() = default;
    JsonValue(std::nullptr_t) {}
    JsonValue(std::same_as<bool> auto value) : _data(value) {}
    template <std::integral T>
        requires(!std::same_as<T, bool>)
    JsonValue(T value) {
        if (std::in_range<int64_t>(value)) {
            _data = static_cast<int64_t>(value);
        } else {
            _data = static_cast<uint64_t>(value);
        }
    }
    JsonValue(double value) : _data(value) {}
    JsonValue(float value);
    JsonValue(const char* value) : _data(std::string(value)) {}
    JsonValue(std::string_view value) : _data(std::string(value)) {}
    JsonValue(std::string value) : _data(std::move(value)) {}
    JsonValue(List value) : _data(std::move(value)) {}
    JsonValue(Object value) : _data(std::move(value)) {}

    static JsonValue Parse(std::string_view text);  // throws JsonError
    static std::optional<JsonValue> TryParse(std::string_view text);
    std::string ToText(bool pretty = false) const;

    Kind GetKind() const;
    bool IsNone() const { return GetKind() == Kind::None; }
    bool IsObject() const { return GetKind() == Kind::Object; }
    bool IsList() const { return GetKind() == Kind::List; }
    bool IsText() const { return GetKind() == Kind::Text; }

    // The items of a list and the members of an object; empty for everything else.
    const List& Items() const;
    const Object& Members() const;
    size_t Count() const { return IsList() ? Items().size() : Members().size(); }

    const JsonValue* Find(std::string_view key) const;
    // None where there is no such member.
    const JsonValue& operator[](std::string_view key) const;
    // Adds the member, and makes an object of what was none.
    JsonValue& operator[](std::string_view key);
    const JsonValue& At(size_t index) const;
    // Appends to a list, and makes one of what was none.
    void Add(JsonValue item);
    bool Remove(std::string_view key);

    // Numbers convert from truth values and from texts that are numbers, a number with a fraction to the nearest whole
    // one (halves to the even one); texts from every scalar. What doesn't fit throws JsonError.
    template <class T>
    T To(JsonNames names = JsonNames::Exact) const {
        T value{};
        Read(&value, TypeOf<T>(), names);
        return value;
    }
    // The same, leaving the value as it was when it doesn't fit.
    template <class T>
    bool TryTo(T& value, JsonNames names = JsonNames::Exact) const {
        try {
            value = To<T>(names);
            return true;
        } catch (const JsonError&) {
            return false;
        }
    }
    template <class T>
    static JsonValue From(const T& value) {
        return Of(&value, TypeOf<T>());
    }
    // The same for values whose type is only known at run time. Reading keeps the fields without a key.
    void Read(void* value, const ValueType& type, JsonNames names = JsonNames::Exact) const;
    static JsonValue Of(const void* value, const ValueType& type);

    // Lays another document over this one: objects are merged member by member, lists united (items that are already
    // there aren't added again), a null changes nothing, and everything else replaces.
    void Merge(const JsonValue& other);
    // Applies a merge patch (RFC 7386): objects are patched member by member, null removes, all else replaces.
    void Patch(const JsonValue& patch);

    // Numbers are equal by value, objects in any order of their members.
    bool operator==(const JsonValue& other) const;

private:
    friend struct JsonReader;
    double Number() const;
    std::string ScalarText() const;
    void ReadWhole(void* value, const ValueType& type) const;
    void ReadFloat(void* value, const ValueType& type) const;

    std::variant<std::monostate, bool, int64_t, uint64_t, double, std::string, List, Object> _data;
};

// Text from and to any value with a described type.
template <class T>
std::string ToJson(const T& value, bool pretty = false) {
    return JsonValue::From(value).ToText(pretty);
}
template <class T>
T FromJson(std::string_view text, JsonNames names = JsonNames::Exact) {
    return JsonValue::Parse(text).To<T>(names);
}

}  // namespace vellicor::core

namespace vellicor::engine {

// A field of this type holds whatever the document has there.
template <>
struct TextForm<core::JsonValue> {
    static bool Parse(std::string_view text, core::JsonValue& value);
    static std::string Print(const core::JsonValue& value) { return value.ToText(); }
};

}  // namespace vellicor::engine
