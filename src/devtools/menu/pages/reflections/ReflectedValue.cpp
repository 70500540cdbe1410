/*
 * Finds, labels and unfolds values through the engine's type descriptions. A value holds a
 * function, not an address: Child wraps a copy of its parent and one step, so Find walks from the
 * registered object down to the value on each use, and TargetOf follows pointers and references
 * after each step. GetName, IsExpandable and Children start from Find and rely on CountOf and
 * LeafTextOf, which between them tell leaves, collections and objects apart. An absent value
 * counts as a leaf that reads "null".
 */
#include "devtools/menu/pages/reflections/ReflectedValue.h"

#include <fmt/format.h>

#include <optional>

#include "devtools/menu/pages/reflections/PirkReflection.h"
#include "engine/EnumNames.h"
#include "engine/Log.h"
#include "engine/text/Utf8.h"

namespace vellicor::devtools {

namespace {

using Place = ReflectedValue::Place;

// The aliasing constructor points at the part but shares the ownership of the whole, so an owned
// object stays alive while a Place to one of its fields exists.
Place PartOf(const Place& whole, const void* part, const ValueType& type) {
    return {std::shared_ptr<void>(whole.Address, const_cast<void*>(part)), &type};
}

// A pointer or a reference stands for its target.
Place TargetOf(Place place) {
    if (!place.Address) return {};
    const ValueType& type = *place.Type;
    if (type.kind == ValueKind::Pointer) return TargetOf(PartOf(place, type.get(place.Address.get()), type.element()));
    if (type.kind == ValueKind::Class) place.Class = &type.describedClass();
    if (type.kind == ValueKind::Reference) {
        Object* target = type.object(place.Address.get());
        if (!target) return {};
        if (type.describedClass) place.Class = &type.describedClass();
        // The described class may lie at another address than its Object base, so fromObject
        // converts it; Children later passes the result to Field::In.
        place.Address = {target->weak_from_this().lock(), place.Class ? place.Class->fromObject(target) : target};
    }
    return place;
}

// Returns nullopt for what is no collection.
std::optional<size_t> CountOf(const Place& place) {
    if (!place.Address) return std::nullopt;
    if (place.Type->kind == ValueKind::List) return place.Type->count(place.Address.get());
    if (place.Type->kind != ValueKind::Map) return std::nullopt;
    size_t count = 0;
    place.Type->each(place.Address.get(), [&](const void*, const void*) { ++count; });
    return count;
}

// The elements of a list have no keys.
struct KeyedElement {
    Place Key, Value;
};

KeyedElement ElementOf(const Place& collection, size_t index) {
    // The collection may have shrunk since the row was made; the row then shows an absent value.
    if (index >= CountOf(collection).value_or(0)) return {};
    const ValueType& type = *collection.Type;
    if (type.kind == ValueKind::List) {
        const char* first = static_cast<const char*>(type.data(collection.Address.get()));
        return {{}, PartOf(collection, first + index * type.element().size, type.element())};
    }
    KeyedElement found;
    size_t position = 0;
    type.each(collection.Address.get(), [&](const void* key, const void* value) {
        if (position++ != index) return;
        found = {PartOf(collection, key, type.key()), PartOf(collection, value, type.element())};
    });
    return found;
}

std::string ShortenedForRow(const std::string& text) {
    constexpr size_t Longest = 15;
    // Whole characters are counted, so the cut can't split a UTF-8 sequence: 16 characters become
    // 15 and "...", while 15 stay as they are.
    const std::u32string characters = DecodeUtf8(text);
    return characters.size() > Longest ? EncodeUtf8(characters.substr(0, Longest)) + "..." : text;
}

// Returns nullopt for objects and collections.
std::optional<std::string> LeafTextOf(const Place& place) {
    const void* value = place.Address.get();
    if (!value) return "null";
    const ValueType& type = *place.Type;
    switch (type.kind) {
        case ValueKind::Bool:
            return type.ReadInteger(value) ? "True" : "False";
        case ValueKind::Integer:
            return type.isSigned ? std::to_string(type.ReadInteger(value))
                                 : std::to_string(static_cast<unsigned long long>(type.ReadInteger(value)));
        case ValueKind::Float:
            return type.size == sizeof(float) ? fmt::to_string(*static_cast<const float*>(value))
                                              : fmt::to_string(*static_cast<const double*>(value));
        case ValueKind::Enum: {
            const std::string* name = type.enumeration().NameOf(type.ReadInteger(value));
            return name ? *name : std::to_string(type.ReadInteger(value));
        }
        case ValueKind::String:
            return ShortenedForRow(*static_cast<const std::string*>(value));
        case ValueKind::Text:
            return type.print(value);
        default:
            return std::nullopt;
    }
}

// Returns "vector" for a std::vector<int>.
std::string ShortTypeNameOf(const Place& place) {
    if (place.Class) return place.Class->name;
    if (!place.Type) return {};
    std::string name = Demangled(place.Type->type->name());
    // The template arguments go first, as they may hold colons too: "std::vector<int>" becomes
    // "std::vector" and then "vector". Without a colon, npos + 1 is 0, which keeps the whole name.
    name = name.substr(0, name.find('<'));
    return name.substr(name.rfind(':') + 1);
}

}  // namespace

std::string ReflectedValue::GetName() const {
    const Place place = Find();
    const std::string label =
        (IsExpandable() ? PrefixPlus : PrefixArrowRight) + (_name.empty() ? ShortTypeNameOf(place) : _name);
    if (const std::optional<size_t> count = CountOf(place)) {
        // A list named Levels with 30 elements reads "⇢ Levels: count=30 too long to draw".
        return fmt::format("{}: count={}{}", label, *count,
                           *count > CollectionMaxLengthToDraw ? " too long to draw" : "");
    }
    const std::optional<std::string> text = LeafTextOf(place);
    return text ? label + ": " + *text : label;
}

bool ReflectedValue::IsExpandable() const {
    const Place place = Find();
    // An object has no count, so it takes 0 and passes; a collection passes with up to 25
    // elements.
    return !LeafTextOf(place) && CountOf(place).value_or(0) <= CollectionMaxLengthToDraw;
}

std::vector<ReflectedValue> ReflectedValue::Children() const {
    const Place place = Find();
    std::vector<ReflectedValue> children;
    // An entry of a map goes by its key, if that can be written.
    for (size_t i = 0, count = CountOf(place).value_or(0); i < count; ++i) {
        const Place key = ElementOf(place, i).Key;
        // LeafTextOf calls a missing key "null", so the address is tested first, and list elements
        // go by "0", "1" and so on.
        children.push_back(Child((key.Address ? LeafTextOf(key) : std::nullopt).value_or(std::to_string(i)),
                                 [i](const Place& collection) { return ElementOf(collection, i).Value; }));
    }
    if (!place.Class) return children;
    for (const Field& field : place.Class->fields) {
        // Only a pointer to the field is kept, so the class's fields must stay in place as long as
        // the rows use them.
        children.push_back(Child(field.name, [field = &field](const Place& object) {
            return PartOf(object, field->In(object.Address.get()), field->type());
        }));
    }
    for (const auto& property : PirkReflection::MembersOf(*place.Class).Properties) {
        children.push_back(Child(property.Name, [read = property.Read](const Place& object) {
            try {
                return read(object.Address.get());
            } catch (const std::exception&) {
                // A property that throws a std::exception shows as "null", and the other rows are
                // still listed.
                return Place{};
            }
        }));
    }
    return children;
}

std::vector<ReflectedValue::NamedAction> ReflectedValue::Actions() const {
    std::vector<NamedAction> actions;
    const ClassInfo* type = Find().Class;
    if (!type) return actions;
    for (const auto& method : PirkReflection::MembersOf(*type).Actions) {
        actions.push_back({method.Name, [value = *this, run = method.Run] {
                               // The object is found at the click. If it has ended, nothing runs;
                               // otherwise place holds on to it during the call.
                               if (const Place place = value.Find(); place.Address) run(place.Address.get());
                           }});
    }
    return actions;
}

std::string ReflectedValue::SetStatus(const std::string& label, bool isOpened) {
    const std::u32string characters = DecodeUtf8(label);
    // A prefix is two characters, a sign and a space, though the sign alone takes three bytes: "⊞
    // Levels" becomes "⊟ Levels".
    return characters.size() < 2 ? label : (isOpened ? PrefixMinus : PrefixPlus) + EncodeUtf8(characters.substr(2));
}

ReflectedValue::Place ReflectedValue::Find() const {
    return TargetOf(_find());
}

ReflectedValue ReflectedValue::Child(std::string name, std::function<Place(const Place&)> step) const {
    // The parent is copied, so the child still works after the parent's row has gone. An absent
    // parent skips the step, so a step can count on an address.
    return {std::move(name), [parent = *this, step = std::move(step)] {
                const Place place = parent.Find();
                return place.Address ? step(place) : Place{};
            }};
}

}  // namespace vellicor::devtools
