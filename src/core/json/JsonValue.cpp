/*
 * Looks up, changes, combines and compares the parts of a JSON document, which is held as a
 * variant in `_data`. An object is a sequence of key and value pairs, so a lookup is a linear
 * search and a parsed document may hold a key twice. Asking the wrong kind for items or members
 * gives an empty result, while adding to it throws, except that none first becomes the object or
 * list it is used as. Patch, Merge and the comparison build on these accessors and recurse.
 */
#include "core/json/JsonValue.h"

#include <algorithm>

namespace vellicor::core {

JsonValue::Kind JsonValue::GetKind() const {
    // Indexed by the position in the variant, so a change to its types needs the same change here.
    // Two positions share Kind::Integer, one for int64_t and one for uint64_t.
    constexpr Kind kinds[] = {Kind::None,  Kind::Bool, Kind::Integer, Kind::Integer,
                              Kind::Float, Kind::Text, Kind::List,    Kind::Object};
    return kinds[_data.index()];
}

const JsonValue::List& JsonValue::Items() const {
    // A shared empty list allows a reference to be returned for the other kinds too, and loops
    // over it do nothing.
    static const List none;
    const List* list = std::get_if<List>(&_data);
    return list ? *list : none;
}

const JsonValue::Object& JsonValue::Members() const {
    static const Object none;
    const Object* object = std::get_if<Object>(&_data);
    return object ? *object : none;
}

// Of a key that a document repeats, the last one counts.
const JsonValue* JsonValue::Find(std::string_view key) const {
    const Object& members = Members();
    for (auto member = members.rbegin(); member != members.rend(); ++member) {
        if (member->first == key) return &member->second;
    }
    return nullptr;
}

const JsonValue& JsonValue::operator[](std::string_view key) const {
    static const JsonValue none;
    const JsonValue* found = Find(key);
    return found ? *found : none;
}

JsonValue& JsonValue::operator[](std::string_view key) {
    // Casting const away is sound here, because this overload only runs on a value that isn't
    // const.
    if (const JsonValue* found = Find(key)) return const_cast<JsonValue&>(*found);
    if (IsNone()) _data = Object();
    Object* object = std::get_if<Object>(&_data);
    if (!object) throw JsonError("only an object has members");
    // Adding a member may move the others, so references from earlier calls shouldn't be kept
    // across this.
    return object->emplace_back(std::string(key), JsonValue()).second;
}

const JsonValue& JsonValue::At(size_t index) const {
    if (index >= Items().size()) throw JsonError("the list has no item " + std::to_string(index));
    return Items()[index];
}

void JsonValue::Add(JsonValue item) {
    if (IsNone()) _data = List();
    List* list = std::get_if<List>(&_data);
    if (!list) throw JsonError("only a list takes items");
    list->push_back(std::move(item));
}

bool JsonValue::Remove(std::string_view key) {
    Object* object = std::get_if<Object>(&_data);
    // Erases each member with the key. If an earlier duplicate stayed, Find would now return it.
    return object && std::erase_if(*object, [&](const auto& member) { return member.first == key; }) > 0;
}

// Follows the rules of JSON Merge Patch, where none removes a member and anything but an object
// replaces the whole value. {"a":1,"b":2} patched with {"b":null,"c":3} gives {"a":1,"c":3}.
void JsonValue::Patch(const JsonValue& patch) {
    if (!patch.IsObject()) {
        *this = patch;
        return;
    }
    // New members start as none and are patched as well, not copied. That keeps nested nones out
    // of the result: {"x":null} patched into a new member leaves {}.
    if (!IsObject()) *this = Object();
    for (const auto& [key, value] : patch.Members()) {
        if (value.IsNone()) {
            Remove(key);
        } else {
            (*this)[key].Patch(value);
        }
    }
}

// Unlike in Patch, none changes nothing and lists are joined: [1,2] merged with [2,3] gives
// [1,2,3]. Values of different kinds are replaced.
void JsonValue::Merge(const JsonValue& other) {
    if (other.IsNone()) return;
    if (IsObject() && other.IsObject()) {
        for (const auto& [key, value] : other.Members()) (*this)[key].Merge(value);
    } else if (IsList() && other.IsList()) {
        for (const JsonValue& item : other.Items()) {
            // Searches the list as it grows, so an item that `other` holds twice is added once.
            if (std::find(Items().begin(), Items().end(), item) == Items().end()) Add(item);
        }
    } else {
        *this = other;
    }
}

// Only for integers and floats; std::get throws std::bad_variant_access for other kinds.
double JsonValue::Number() const {
    if (const int64_t* number = std::get_if<int64_t>(&_data)) return static_cast<double>(*number);
    if (const uint64_t* number = std::get_if<uint64_t>(&_data)) return static_cast<double>(*number);
    return std::get<double>(_data);
}

bool JsonValue::operator==(const JsonValue& other) const {
    // The order of the members doesn't matter for objects.
    if (IsObject() && other.IsObject()) {
        return Count() == other.Count() && std::ranges::all_of(Members(), [&](const auto& member) {
                   const JsonValue* same = other.Find(member.first);
                   return same && *same == member.second;
               });
    }
    auto isNumber = [](const JsonValue& value) {
        return value.GetKind() == Kind::Integer || value.GetKind() == Kind::Float;
    };
    // Makes 1 equal to 1.0. Numbers of the same type skip this and are compared exactly below, as
    // large integers would lose digits in a double.
    if (_data.index() != other._data.index() && isNumber(*this) && isNumber(other)) return Number() == other.Number();
    return _data == other._data;
}

}  // namespace vellicor::core

namespace vellicor::engine {

bool TextForm<core::JsonValue>::Parse(std::string_view text, core::JsonValue& value) {
    std::optional<core::JsonValue> parsed = core::JsonValue::TryParse(text);
    // A text that fails to parse leaves `value` as it was.
    if (parsed) value = std::move(*parsed);
    return parsed.has_value();
}

}  // namespace vellicor::engine
