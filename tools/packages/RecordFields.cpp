/*
 * Fills a described record in memory from parsed JSON, guided by ClassInfo and ValueType instead
 * of code for each class. ReadFields hands each member to ReadField, which finds the field and its
 * address, and ReadValue then writes there by the kind of the type. Classes, lists, maps and
 * pointers lead back into ReadValue, so the recursion follows the nesting of the JSON. Values are
 * written as they are read, so a Mistake leaves the record partly filled.
 */
#include <charconv>
#include <cmath>

#include "tools/packages/Records.h"

namespace vellicor::tools {

namespace {

void ReadValue(const Json& json, const std::string& place, const ValueType& type, void* value);

void Expect(bool holds, const Json& json, const std::string& place, const std::string& what) {
    if (!holds) throw Mistake(place, json.Line(), "expected " + what);
}

// Returns false if the number has a fraction or doesn't fit the field.
bool TryWriteWhole(double number, const ValueType& type, void* value) {
    // Up to 2^53 a double holds every whole number exactly, so the casts below stay in range and
    // lose nothing. Infinity fails this limit, and NaN fails the comparison with its own floor.
    constexpr double LargestExact = 0x1p53;
    if (number != std::floor(number) || std::abs(number) > LargestExact || (number < 0 && !type.isSigned)) return false;
    type.WriteInteger(value, static_cast<long long>(number));
    // Reading back catches a field that is too narrow: 300 cut to an unsigned byte would come back
    // as 44. The field has been written by then, even when the answer is false.
    return type.ReadInteger(value) == static_cast<long long>(number);
}

bool TryReadName(const std::string& text, const ValueType& type, void* value) {
    if (type.kind == ValueKind::Enum) {
        std::optional<long long> member = type.enumeration().ValueOf(text);
        if (member) type.WriteInteger(value, *member);
        return member.has_value();
    }
    double number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The number must run to the string's terminator, so "12a" and an empty key fail, while "1e2"
    // passes as 100.
    return type.kind == ValueKind::Integer && error == std::errc() && *end == 0 && TryWriteWhole(number, type, value);
}

void ReadMap(const Json& json, const std::string& place, const ValueType& type, void* map) {
    Expect(json.GetKind() == Json::Kind::Object, json, place, "an object");
    type.clear(map);
    for (const auto& [name, item] : json.Members()) {
        long long number = 0;  // room for a key of any integer type
        bool isText = type.key().kind == ValueKind::String;
        // The key is checked before insert, so a bad one adds no entry. The value is then read
        // straight into the place that insert returns.
        Expect(isText || TryReadName(name, type.key(), &number), item, place, "another key than '" + name + "'");
        ReadValue(item, place, type.element(), type.insert(map, isText ? static_cast<const void*>(&name) : &number));
    }
}

void ReadList(const Json& json, const std::string& place, const ValueType& type, void* list) {
    Expect(json.GetKind() == Json::Kind::List, json, place, "a list");
    type.resize(list, json.Items().size());
    // Ask for the data after resize, which may move the items. They must lie side by side, since
    // the loop steps by the element's size.
    auto* item = static_cast<char*>(type.data(list));
    for (const Json& source : json.Items()) {
        ReadValue(source, place, type.element(), item);
        item += type.element().size;
    }
}

void ReadValue(const Json& json, const std::string& place, const ValueType& type, void* value) {
    switch (type.kind) {
        case ValueKind::Bool:
            return type.WriteInteger(value, json.Bool(place));
        case ValueKind::Integer:
            return Expect(TryWriteWhole(json.Number(place), type, value), json, place, "a whole number that fits");
        case ValueKind::Float:
            return type.WriteNumber(value, json.Number(place));
        case ValueKind::String:
            *static_cast<std::string*>(value) = json.Text(place);
            return;
        case ValueKind::Enum:
            return Expect(TryReadName(json.Text(place), type, value), json, place, "the name of a member");
        case ValueKind::Class:
            return ReadFields(json, place, type.describedClass(), value);
        case ValueKind::Pointer:
            // The JSON describes the target itself, with no level of its own for the pointer; make
            // supplies the place to fill.
            return ReadValue(json, place, type.element(), type.make(value));
        case ValueKind::List:
            return ReadList(json, place, type, value);
        case ValueKind::Map:
            return ReadMap(json, place, type, value);
        case ValueKind::Text:
        case ValueKind::Reference:
            return Expect(type.parse && type.parse(value, json.Text(place)), json, place, "a text of the field's form");
    }
}

}  // namespace

// Touches the fields that the JSON names and no others, so the rest keep what the record held
// before.
void ReadFields(const Json& fields, const std::string& place, const ClassInfo& type, void* record) {
    Expect(fields.GetKind() == Json::Kind::Object, fields, place, "an object");
    for (const auto& [name, value] : fields.Members()) ReadField(name, value, place, type, record);
}

void ReadField(const std::string& name, const Json& value, const std::string& place, const ClassInfo& type,
               void* record) {
    const Field* field = type.Find(name);
    if (!field) throw Mistake(place, value.Line(), type.name + " has no field '" + name + "'");
    ReadValue(value, place, field->type(), field->In(record));
}

}  // namespace vellicor::tools
