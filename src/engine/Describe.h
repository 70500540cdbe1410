#pragma once

#include <bit>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>
#include <unordered_map>
#include <vector>

#include "engine/EnumNames.h"
#include "engine/Object.h"

// Described fields: a class names its fields once, and templates, JSON, binary records, copying and the debug menu all
// work from the resulting table. The tables are plain data: code that walks them is compiled once, not once a class.
//
//     class Title : public Component {
//         static void Describe(auto& fields) {
//             fields.template Class<Title, Component>();
//             fields("key", &Title::_key, At(1));
//             fields("size", &Title::_size, At(2), Public);
//         }
//     };
namespace vellicor::engine {

struct ClassInfo;
struct ValueType;
using TypeLink = const ValueType& (*)();  // resolved late, so that types may contain themselves

// Options of a field.
struct At {
    int index;  // the field's position in the binary record
    constexpr explicit At(int index) : index(index) {}
};
struct PublicField {};
inline constexpr PublicField Public;  // the field also appears in JSON
struct ArrayField {};
inline constexpr ArrayField Array;  // the binary record stores the list as an array

// Options of a class that is stored in binary records, given with its name:
//     fields.template Class<HistoryData>(ClassId(38), ContainerId(26));
struct ClassId {
    int id;  // below 200, and unique among the classes of one container
    constexpr explicit ClassId(int id) : id(id) {}
};
struct ContainerId {  // for a class that is stored or sent on its own
    int id;
    int version;
    constexpr explicit ContainerId(int id, int version = 1) : id(id), version(version) {}
};
struct LenientRecord {};
// With this option a null record is written as a new one, an undescribed one is read as null, and failures are reported.
inline constexpr LenientRecord Lenient;

struct Field {
    std::string name;
    TypeLink type;
    size_t offset;  // counted from the start of the class that lists the field
    int index = -1;
    bool isPublic = false;
    bool isArray = false;

    void* In(void* object) const { return static_cast<char*>(object) + offset; }
    const void* In(const void* object) const { return static_cast<const char*>(object) + offset; }
};

enum class ValueKind : uint8_t {
    Bool,
    Integer,    // `size` and `isSigned` tell which
    Float,      // float or double by `size`
    String,     // std::string
    Enum,       // `enumeration`; stored in `size` bytes
    Class,      // a described class, held by value
    Pointer,    // std::shared_ptr or std::optional of `element`, which may be empty
    List,       // std::vector of `element`
    Map,        // `key` to `element`
    Reference,  // Ref to a node or component
    Text,       // a value with a text form of its own (vectors, colours, dates…)
};

// Describes a type, so that code can handle its values without knowing the type at compile time.
struct ValueType {
    ValueKind kind;
    size_t size = 0;
    bool isSigned = false;
    const std::type_info* type = nullptr;
    TypeLink element = nullptr;
    TypeLink key = nullptr;
    // Set for a Class, and for a Pointer, Reference or link whose target is a described class.
    const ClassInfo& (*describedClass)() = nullptr;
    const EnumTable& (*enumeration)() = nullptr;
    void (*assign)(void* to, const void* from) = nullptr;

    // For a List. Its memory is contiguous, so `data` and `element().size` locate the items.
    size_t (*count)(const void* list) = nullptr;
    void (*resize)(void* list, size_t count) = nullptr;
    void* (*data)(void* list) = nullptr;
    // For a Map. `each` visits in the map's own order; `insert` copies the key and returns the address of the value.
    void (*each)(const void* map, const std::function<void(const void* key, const void* value)>&) = nullptr;
    void* (*insert)(void* map, const void* key) = nullptr;
    void (*clear)(void* container) = nullptr;  // empties a List or Map, and resets a Pointer
    // For a Pointer. `get` returns the target or null, `make` creates a default target, and `setShared` accepts any
    // object of the class.
    void* (*get)(void* pointer) = nullptr;
    void* (*make)(void* pointer) = nullptr;
    void (*setShared)(void* pointer, const std::shared_ptr<void>& target) = nullptr;
    // For a Reference or a Pointer to an Object. `setObject` returns false if the object has the wrong class.
    Object* (*object)(const void* reference) = nullptr;
    bool (*setObject)(void* reference, Object* object) = nullptr;
    // For a Text.
    bool (*parse)(void* value, std::string_view text) = nullptr;
    std::string (*print)(const void* value) = nullptr;

    long long ReadInteger(const void* value) const;          // Bool, Integer, Enum
    void WriteInteger(void* value, long long number) const;  // wraps to the type's size
    void WriteNumber(void* value, double number) const;      // Float too
};

struct ClassInfo {
    std::string name;      // "Title"
    std::string fullName;  // "game::Title"
    const std::type_info* type = nullptr;
    const ClassInfo* base = nullptr;
    size_t size = 0;
    std::vector<Field> ownFields;
    std::vector<Field> fields;                  // includes the inherited ones, first, with offsets in this class
    std::shared_ptr<void> (*make)() = nullptr;  // null for abstract classes
    std::shared_ptr<Object> (*makeObject)() = nullptr;  // the same for classes that derive from Object
    void* (*fromObject)(Object*) = nullptr;             // returns null if the object has another class
    int classId = -1;                                   // -1 if the class is not stored in binary records
    int containerId = -1;
    int containerVersion = 1;
    bool isLenient = false;

    const Field* Find(std::string_view field) const;
    bool Is(const ClassInfo& other) const;
};

// To give a type a text form, specialise this with `bool Parse(string_view, T&)` and `string Print(const T&)`.
template <class T>
struct TextForm;

template <class T>
const ClassInfo& ClassOf();
template <class T>
const ValueType& TypeOf();

}  // namespace vellicor::engine

#include "engine/DescribeImpl.h"
