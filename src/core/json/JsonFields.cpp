/*
 * Moves data between JsonValue documents and C++ values that are known only by an address and a
 * ValueType. Read and Of switch on the kind of the type, and for classes, lists, maps and pointers
 * they go on to the parts with the type of each part. Reading writes straight into the target, so
 * what was read before an error keeps its new value. A misfit throws a JsonError, and the
 * enclosing classes, lists and maps add their key or index to its message on the way out.
 */
#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstring>

#include "core/extensions/ParseWhole.h"
#include "core/extensions/TextExtensions.h"
#include "core/json/JsonValue.h"

// Described values in and out of documents.
namespace vellicor::core {

namespace {

// Shortens by characters and not by bytes, so that no UTF-8 sequence is cut in two: a text of more
// than 40 characters keeps 37 and gets three dots. Callers rely on this not returning and have no
// code for going on after it.
[[noreturn]] void Misfit(const JsonValue& value, const char* wanted) {
    std::u32string text = DecodeUtf8(value.ToText());
    if (text.size() > 40) text = text.substr(0, 37) + U"...";
    throw JsonError(EncodeUtf8(text) + " is no " + wanted);
}

template <class Number>
bool ParseScalar(std::string_view text, Number& number) {
    text = Trim(text);
    if (text.starts_with('+')) text.remove_prefix(1);
    return ParseWhole(text, number);
}

// Number may be signed or unsigned, and a plain comparison could turn -1 into a huge unsigned
// number, hence the std::cmp functions. For a size of 1 the range is -128 to 127 if signed and 0
// to 255 if not.
template <class Number>
bool InRange(Number number, const ValueType& type) {
    // Eight bytes need a case of their own, because shifting an int64_t by 64 bits is undefined.
    if (type.size == 8) return type.isSigned ? std::in_range<int64_t>(number) : std::in_range<uint64_t>(number);
    int bits = static_cast<int>(type.size) * 8;
    int64_t least = type.isSigned ? -(int64_t{1} << (bits - 1)) : 0;
    int64_t most = type.isSigned ? (int64_t{1} << (bits - 1)) - 1 : (int64_t{1} << bits) - 1;
    return std::cmp_greater_equal(number, least) && std::cmp_less_equal(number, most);
}

const Field* FieldFor(const ClassInfo& info, std::string_view key, JsonNames names) {
    const Field* field = info.Find(key);
    // A field that has exactly this name decides the matter: if it isn't public, the key counts as
    // unknown, and no field that differs only in case is tried.
    if (field || names == JsonNames::Exact) return field && field->isPublic ? field : nullptr;
    for (const Field& candidate : info.fields) {
        if (candidate.isPublic && EqualsIgnoringCase(candidate.name, key)) return &candidate;
    }
    return nullptr;
}

// JSON keys are texts, so an enum key is written as the name of its member, or as its number if no
// member has that value. ReadMap understands both.
std::string KeyText(const void* key, const ValueType& type) {
    JsonValue value = JsonValue::Of(key, type);
    if (type.kind == ValueKind::Enum) {
        if (const std::string* name = type.enumeration().NameOf(type.ReadInteger(key))) return *name;
    }
    return value.To<std::string>();
}

// Errors tell the way to the value: "levels.3.id: ...".
template <class Step>
void Within(std::string_view place, Step step) {
    // The path grows from the inside out. "x is no list" first becomes "in id: x is no list"; the
    // next level finds the "in ", drops it and makes "in 3.id: x is no list". Other messages must
    // therefore not start with "in ".
    try {
        step();
    } catch (const JsonError& error) {
        std::string_view what = error.what();
        bool isInner = what.starts_with("in ");
        throw JsonError("in " + std::string(place) +
                        (isInner ? "." + std::string(what.substr(3)) : ": " + std::string(what)));
    }
}

}  // namespace

// Through its shortest text, so that 0.1f is written as 0.1.
JsonValue::JsonValue(float value) {
    char text[32];
    // Infinity and NaN keep this plain conversion, as they skip the way through the text.
    double number = value;
    if (std::isfinite(value)) std::from_chars(text, std::to_chars(text, text + sizeof text, value).ptr, number);
    _data = number;
}

// Real booleans are dealt with in Read. Here a number other than zero counts as true, even 0.5,
// and a text must be "true" or "false" in upper or lower case. None, lists and objects are
// misfits.
static void ReadBool(const JsonValue& from, void* value) {
    bool& flag = *static_cast<bool*>(value);
    switch (from.GetKind()) {
        case JsonValue::Kind::Integer:
        case JsonValue::Kind::Float:
            flag = from.To<double>() != 0;
            return;
        case JsonValue::Kind::Text: {
            std::string text = from.To<std::string>();
            flag = EqualsIgnoringCase(Trim(text), "true");
            if (flag || EqualsIgnoringCase(Trim(text), "false")) return;
            break;
        }
        default:
            break;
    }
    Misfit(from, "truth value");
}

template <class Number>
static void StoreWhole(const JsonValue& from, Number number, void* value, const ValueType& type) {
    // Checked before the write, so a number that doesn't fit leaves the target as it was.
    if (!InRange(number, type)) Misfit(from, "number of the wanted range");
    // A uint64_t above the signed maximum becomes negative here but keeps its 64 bits, and Of
    // casts it back.
    type.WriteInteger(value, static_cast<long long>(number));
}

static void ReadWholeText(const JsonValue& from, void* value, const ValueType& type) {
    std::string text = from.To<std::string>();
    int64_t number = 0;
    uint64_t large = 0;
    if (ParseScalar(text, number)) return StoreWhole(from, number, value, type);
    // The second attempt is for numbers above the range of int64_t.
    if (ParseScalar(text, large)) return StoreWhole(from, large, value, type);
    Misfit(from, "whole number");
}

// Names come first, in the order of the table. A text that names no member may still hold a
// number, such as "3". Numbers are checked against the range of the type but not against the
// members, so one without a name is stored too.
static void ReadEnum(const JsonValue& from, void* value, const ValueType& type) {
    if (from.IsText()) {
        std::string name = from.To<std::string>();
        for (const EnumTable::Member& member : type.enumeration().members) {
            if (EqualsIgnoringCase(member.name, name)) return type.WriteInteger(value, member.value);
        }
    }
    if (from.GetKind() == JsonValue::Kind::Integer) return StoreWhole(from, from.To<int64_t>(), value, type);
    ReadWholeText(from, value, type);
}

// Goes by the keys of the document: a field without a key keeps its value, and a key without a
// public field is skipped. A repeated key is read again in its turn.
static void ReadClass(const JsonValue& from, void* value, const ClassInfo& info, JsonNames names) {
    if (!from.IsObject()) Misfit(from, "object");
    for (const auto& [key, member] : from.Members()) {
        const Field* field = FieldFor(info, key, names);
        if (field) Within(key, [&] { member.Read(field->In(value), field->type(), names); });
    }
}

static void ReadList(const JsonValue& from, void* value, const ValueType& type, JsonNames names) {
    if (!from.IsList()) Misfit(from, "list");
    const ValueType& element = type.element();
    // Emptied before it is resized, so that no old item lies under a new one. ReadClass would
    // otherwise leave old values in the fields that the document doesn't mention.
    type.clear(value);
    type.resize(value, from.Count());
    // Fetched only after the resize, which may move the items. The loop then steps from item to
    // item by the size of the element type.
    auto* item = static_cast<char*>(type.data(value));
    for (size_t i = 0; i < from.Count(); ++i, item += element.size) {
        Within(std::to_string(i), [&] { from.Items()[i].Read(item, element, names); });
    }
}

static void ReadMap(const JsonValue& from, void* value, const ValueType& type, JsonNames names) {
    if (!from.IsObject()) Misfit(from, "object");
    const ValueType& keyType = type.key();
    type.clear(value);
    for (const auto& [keyText, member] : from.Members()) {
        Within(keyText, [&] {
            if (keyType.kind == ValueKind::String) {
                member.Read(type.insert(value, &keyText), type.element(), names);
            } else if (keyType.kind == ValueKind::Integer || keyType.kind == ValueKind::Enum) {
                // Wide enough for keys of up to 8 bytes. Read fills it in the size of the key
                // type, and `insert` gets the same address, so a key "7" arrives as the integer 7.
                long long key = 0;
                JsonValue(keyText).Read(&key, keyType, names);
                member.Read(type.insert(value, &key), type.element(), names);
            } else {
                throw JsonError("maps need keys that are texts, numbers or names");
            }
        });
    }
}

void JsonValue::ReadWhole(void* value, const ValueType& type) const {
    if (const bool* flag = std::get_if<bool>(&_data)) return type.WriteInteger(value, *flag);
    if (const int64_t* number = std::get_if<int64_t>(&_data)) return StoreWhole(*this, *number, value, type);
    if (const uint64_t* number = std::get_if<uint64_t>(&_data)) return StoreWhole(*this, *number, value, type);
    if (const double* number = std::get_if<double>(&_data)) {
        // In the default rounding mode halves go to the even neighbour: 2.5 gives 2 and 3.5 gives
        // 4. The limit below stays under 2^63, about 9.22e18, beyond which the cast is undefined.
        // NaN fails that comparison and ends as a misfit.
        double whole = std::nearbyint(*number);
        if (std::abs(whole) < 9.2e18) return StoreWhole(*this, static_cast<int64_t>(whole), value, type);
    }
    if (IsText()) return ReadWholeText(*this, value, type);
    Misfit(*this, "whole number");
}

void JsonValue::ReadFloat(void* value, const ValueType& type) const {
    // Collected here first, so a misfit leaves the target untouched.
    double number = 0;
    if (const bool* flag = std::get_if<bool>(&_data)) {
        number = *flag;
    } else if (const std::string* text = std::get_if<std::string>(&_data)) {
        if (!ParseScalar(*text, number)) Misfit(*this, "number");
    } else if (GetKind() == Kind::Integer || GetKind() == Kind::Float) {
        number = Number();
    } else {
        Misfit(*this, "number");
    }
    type.WriteNumber(value, number);
}

// None gives an empty text, and a bool or a float the text it has in a document, such as true or
// 1.5. Lists and objects are misfits.
std::string JsonValue::ScalarText() const {
    if (const std::string* text = std::get_if<std::string>(&_data)) return *text;
    if (const int64_t* number = std::get_if<int64_t>(&_data)) return std::to_string(*number);
    if (const uint64_t* number = std::get_if<uint64_t>(&_data)) return std::to_string(*number);
    if (IsList() || IsObject()) Misfit(*this, "text");
    return IsNone() ? "" : ToText();
}

void JsonValue::Read(void* value, const ValueType& type, JsonNames names) const {
    // A field that is itself a JsonValue takes this part of the document as it is, none included.
    if (*type.type == typeid(JsonValue)) {
        *static_cast<JsonValue*>(value) = *this;
        return;
    }
    // What none does depends on the kind. A class or a text form keeps its value, a pointer, list
    // or map is cleared, a string becomes empty, and for a bool or a number it is a misfit.
    bool isNone = IsNone();
    switch (type.kind) {
        case ValueKind::Bool: {
            const bool* flag = std::get_if<bool>(&_data);
            if (!flag) return ReadBool(*this, value);
            *static_cast<bool*>(value) = *flag;
            return;
        }
        case ValueKind::Integer:
            return ReadWhole(value, type);
        case ValueKind::Float:
            return ReadFloat(value, type);
        case ValueKind::String:
            *static_cast<std::string*>(value) = ScalarText();
            return;
        case ValueKind::Enum:
            return ReadEnum(*this, value, type);
        case ValueKind::Class:
            if (!isNone) ReadClass(*this, value, type.describedClass(), names);
            return;
        case ValueKind::Pointer: {
            if (isNone) return type.clear(value);
            // An object that is already there is read into, so it keeps the fields that the
            // document leaves out. A new one is made only for an empty pointer, and only if the
            // type has a `make`.
            void* target = type.get(value) ? type.get(value) : type.make ? type.make(value) : nullptr;
            if (!target) Misfit(*this, "object of an abstract class");
            return Read(target, type.element(), names);
        }
        case ValueKind::List:
            return isNone ? type.clear(value) : ReadList(*this, value, type, names);
        case ValueKind::Map:
            return isNone ? type.clear(value) : ReadMap(*this, value, type, names);
        case ValueKind::Text:
            if (!isNone && !type.parse(value, ScalarText())) Misfit(*this, "valid text for its field");
            return;
        case ValueKind::Reference:
            return;  // nodes and components have no place in documents
    }
}

JsonValue JsonValue::Of(const void* value, const ValueType& type) {
    if (*type.type == typeid(JsonValue)) return *static_cast<const JsonValue*>(value);
    // Read uses `get` and `data` to reach what it writes, so they take a pointer that isn't const.
    void* place = const_cast<void*>(value);
    switch (type.kind) {
        case ValueKind::Bool:
            return *static_cast<const bool*>(value);
        case ValueKind::Integer:
        case ValueKind::Enum:
            // ReadInteger gives a signed number. Without the cast, an unsigned one above the
            // signed maximum would be written as negative.
            if (type.size == 8 && !type.isSigned) return static_cast<uint64_t>(type.ReadInteger(value));
            return type.ReadInteger(value);
        case ValueKind::Float:
            // A float needs its own constructor. Widened to double first, 0.1f would be written as
            // 0.10000000149011612.
            return type.size == sizeof(float) ? JsonValue(*static_cast<const float*>(value))
                                              : JsonValue(*static_cast<const double*>(value));
        case ValueKind::String:
            return *static_cast<const std::string*>(value);
        case ValueKind::Text:
            return type.print(value);
        case ValueKind::Class: {
            Object object;
            for (const Field& field : type.describedClass().fields) {
                // Leaves out the same fields that FieldFor refuses when reading.
                if (field.isPublic) object.emplace_back(field.name, Of(field.In(value), field.type()));
            }
            return object;
        }
        case ValueKind::Pointer: {
            const void* target = type.get(place);
            // An empty pointer becomes none, which Read turns back into an empty pointer.
            return target ? Of(target, type.element()) : JsonValue();
        }
        case ValueKind::List: {
            List list;
            const ValueType& element = type.element();
            auto* item = static_cast<const char*>(type.data(place));
            for (size_t count = type.count(value); count > 0; --count, item += element.size) {
                list.push_back(Of(item, element));
            }
            return list;
        }
        case ValueKind::Map: {
            Object object;
            type.each(value, [&](const void* key, const void* item) {
                object.emplace_back(KeyText(key, type.key()), Of(item, type.element()));
            });
            return object;
        }
        case ValueKind::Reference:
            return {};
    }
    return {};
}

}  // namespace vellicor::core
