/*
 * Builds the run-time tables for a type by inspecting it at compile time. TypeOf sorts a type into
 * one ValueKind and stores lambdas that cast a void pointer back to the real type, so that callers
 * need only the table. ClassOf passes a visitor to the class's own Describe, which lists options
 * and fields, and then runs Finish on the result. Element, key and field types are linked by the
 * address of TypeOf, while a described base class is built at once.
 */
#pragma once

// This file builds the tables of Describe.h from types. Do not call anything here directly.
namespace vellicor::engine {

namespace detail {

template <class T>
inline constexpr bool IsVector = false;
template <class T>
inline constexpr bool IsVector<std::vector<T>> = true;
template <class T>
inline constexpr bool IsShared = false;
template <class T>
inline constexpr bool IsShared<std::shared_ptr<T>> = true;
template <class T>
inline constexpr bool IsOptional = false;
template <class T>
inline constexpr bool IsOptional<std::optional<T>> = true;
template <class T>
inline constexpr bool IsRef = false;
template <class T>
inline constexpr bool IsRef<Ref<T>> = true;

template <class T>
concept MapLike = requires {
    typename T::key_type;
    typename T::mapped_type;
};
// TextForm is only declared in general, so this is false until a specialisation is visible. It
// checks Print alone; a missing Parse shows up as a compile error in MakeType.
template <class T>
concept HasTextForm = requires(T value) { TextForm<T>::Print(value); };

struct NoVisitor {
    template <class Self, class Base = void>
    void Class(auto...) {}
    template <class... A>
    void operator()(A&&...) {}
};
// Inherited functions count too: a class without its own Describe passes through its base's. The
// base then names itself there, and the assertion in TableVisitor::Class stops the build.
template <class T>
concept Described = requires(NoVisitor& visitor) { T::Describe(visitor); };

std::string CleanTypeName(std::string_view prettyFunction);
template <class T>
std::string TypeName() {
    return CleanTypeName(__PRETTY_FUNCTION__);
}

void Finish(ClassInfo& info, size_t offsetOfBase);
Field& AddField(ClassInfo& info, std::string_view name, TypeLink type, ptrdiff_t offset);

template <class Self>
class TableVisitor {
public:
    explicit TableVisitor(ClassInfo& info) : _info(info) {}

    template <class Named, class Base = void, class... Options>
    void Class(Options... options) {
        (Apply(_info, options), ...);
        static_assert(std::is_same_v<Named, Self>, "a class names itself in its own list of fields");
        if constexpr (!std::is_void_v<Base>) {
            // Builds the base's table now, so that it is complete when Finish runs for this class.
            // A base without Describe gets no link, though its offset is still recorded.
            if constexpr (Described<Base>) _info.base = &ClassOf<Base>();
            // Finds the offset of the base class without creating an object.
            auto* probe = reinterpret_cast<Self*>(uintptr_t{0x10000});
            // A cast leaves a null pointer null and would hide the shift, hence the made-up
            // address: a base 16 bytes in gives 0x10010 - 0x10000 = 16.
            _baseOffset = reinterpret_cast<uintptr_t>(static_cast<Base*>(probe)) - 0x10000;
        }
        _named = true;
    }

    template <class Owner, class Value, class... Options>
    void operator()(std::string_view name, Value Owner::* member, Options... options) {
        // Owner may be a base of Self, when an inherited member is listed. The conversion makes
        // the pointer count from the start of Self.
        Value Self::* own = member;
        // A pointer to a data member is its offset in the object.
        [[maybe_unused]] Field& field = AddField(_info, name, &TypeOf<Value>, std::bit_cast<ptrdiff_t>(own));
        (Apply(field, options), ...);
    }

    size_t BaseOffset() const { return _baseOffset; }
    bool Named() const { return _named; }

private:
    static void Apply(Field& field, At at) { field.index = at.index; }
    static void Apply(Field& field, PublicField) { field.isPublic = true; }
    static void Apply(Field& field, ArrayField) { field.isArray = true; }
    static void Apply(ClassInfo& info, ClassId id) { info.classId = id.id; }
    static void Apply(ClassInfo& info, ContainerId id) {
        info.containerId = id.id;
        info.containerVersion = id.version;
    }
    static void Apply(ClassInfo& info, LenientRecord) { info.isLenient = true; }

    ClassInfo& _info;
    size_t _baseOffset = 0;
    bool _named = false;
};

template <class T>
ClassInfo MakeClass() {
    ClassInfo info;
    info.fullName = TypeName<T>();
    // For "game::Title" the last colon is at 5, so the name starts at 6. Without a colon, npos + 1
    // wraps to 0 and keeps the whole name.
    info.name = info.fullName.substr(info.fullName.rfind(':') + 1);
    info.type = &typeid(T);
    info.size = sizeof(T);
    TableVisitor<T> visitor(info);
    T::Describe(visitor);
    // The flag stays false if Describe never calls Class; a wrong name already fails to compile
    // there.
    if (!visitor.Named()) throw std::logic_error(info.fullName + " inherits its list of fields without naming itself");
    if constexpr (std::is_default_constructible_v<T> && !std::is_abstract_v<T>) {
        info.make = []() -> std::shared_ptr<void> { return std::make_shared<T>(); };
        if constexpr (std::is_base_of_v<Object, T>) {
            info.makeObject = []() -> std::shared_ptr<Object> { return std::make_shared<T>(); };
        }
    }
    if constexpr (std::is_base_of_v<Object, T>) {
        // The cast adjusts the address to the T part of the object, which field offsets count
        // from. Null comes back for null or another class.
        info.fromObject = [](Object* object) -> void* { return dynamic_cast<T*>(object); };
    }
    Finish(info, visitor.BaseOffset());
    return info;
}

// Target loses its const, so a shared_ptr<const X> is described, made and filled through X. An
// optional holds its value itself, so setShared, object and setObject stay null for it.
template <class T>
void DescribePointer(ValueType& type) {
    using Target = std::remove_cvref_t<decltype(*std::declval<T&>())>;
    if constexpr (IsOptional<T>) {
        type.kind = ValueKind::Pointer;
        type.element = &TypeOf<Target>;
        type.get = [](void* p) -> void* { return *static_cast<T*>(p) ? &**static_cast<T*>(p) : nullptr; };
        type.make = [](void* p) -> void* { return &static_cast<T*>(p)->emplace(); };
    } else {
        type.kind = ValueKind::Pointer;
        type.element = &TypeOf<Target>;
        type.get = [](void* p) -> void* { return const_cast<std::remove_const_t<Target>*>(static_cast<T*>(p)->get()); };
        if constexpr (std::is_default_constructible_v<Target> && !std::is_abstract_v<Target>) {
            type.make = [](void* p) -> void* {
                auto made = std::make_shared<std::remove_const_t<Target>>();
                *static_cast<T*>(p) = made;
                return made.get();
            };
        }
        // Nothing checks this cast: the void pointer must have come from a Target pointer, as it
        // does from the make of Target's ClassInfo.
        type.setShared = [](void* p, const std::shared_ptr<void>& target) {
            *static_cast<T*>(p) = std::static_pointer_cast<Target>(target);
        };
        if constexpr (std::is_base_of_v<Object, Target>) {
            type.object = [](const void* p) -> Object* {
                return const_cast<std::remove_const_t<Target>*>(static_cast<const T*>(p)->get());
            };
            // A null object or one of another class returns false and leaves the pointer as it
            // was.
            type.setObject = [](void* p, Object* object) {
                auto* target = dynamic_cast<Target*>(object);
                // Shares ownership with the whole object while pointing at its Target part.
                if (target) *static_cast<T*>(p) = T(object->shared_from_this(), target);
                return target != nullptr;
            };
        }
    }
    if constexpr (Described<Target>) type.describedClass = &ClassOf<Target>;
    type.clear = [](void* p) { static_cast<T*>(p)->reset(); };
}

template <class T>
void DescribeReference(ValueType& type) {
    using Target = std::remove_cvref_t<decltype(*std::declval<T&>())>;
    type.kind = ValueKind::Reference;
    type.object = [](const void* p) -> Object* {
        return const_cast<Object*>(ObjectOf(static_cast<const T*>(p)->Get()));
    };
    // Unlike for a pointer, the reference is assigned in every case. A wrong class assigns from a
    // null target and returns false; a null object does the same but returns true.
    type.setObject = [](void* p, Object* object) {
        Target* target;
        if constexpr (std::is_same_v<Target, Object>) {
            target = object;
        } else {
            target = dynamic_cast<Target*>(object);
        }
        *static_cast<T*>(p) = T(target);
        return target != nullptr || object == nullptr;
    };
    type.clear = [](void* p) { *static_cast<T*>(p) = nullptr; };
}

template <class T>
void DescribeList(ValueType& type) {
    static_assert(!std::is_same_v<T, std::vector<bool>>, "a list of bool has no addressable items: use char");
    type.kind = ValueKind::List;
    type.element = &TypeOf<typename T::value_type>;
    type.count = [](const void* list) { return static_cast<const T*>(list)->size(); };
    // May move the items, so an address from data must be fetched again afterwards.
    type.resize = [](void* list, size_t count) { static_cast<T*>(list)->resize(count); };
    type.data = [](void* list) -> void* { return static_cast<T*>(list)->data(); };
    type.clear = [](void* list) { static_cast<T*>(list)->clear(); };
}

template <class T>
void DescribeMap(ValueType& type) {
    type.kind = ValueKind::Map;
    type.key = &TypeOf<typename T::key_type>;
    type.element = &TypeOf<typename T::mapped_type>;
    type.count = [](const void* map) { return static_cast<const T*>(map)->size(); };
    type.each = [](const void* map, const std::function<void(const void*, const void*)>& call) {
        for (const auto& [key, value] : *static_cast<const T*>(map)) call(&key, &value);
    };
    // A key already present keeps its value, whose address is returned; a new key gets a
    // value-initialised one.
    type.insert = [](void* map, const void* key) -> void* {
        return &(*static_cast<T*>(map))[*static_cast<const typename T::key_type*>(key)];
    };
    type.clear = [](void* map) { static_cast<T*>(map)->clear(); };
}

// The order of the tests matters. bool is also integral, so it comes first, and a type with a
// TextForm becomes a Text even if it is also a list, a map or a described class. For example,
// std::vector<int> falls through to List, with TypeOf<int> as its element.
template <class T>
ValueType MakeType() {
    ValueType type{};
    type.size = sizeof(T);
    type.type = &typeid(T);
    // Copying a shared_ptr this way shares the target instead of duplicating it. Types without
    // copy assignment keep a null assign.
    if constexpr (std::is_copy_assignable_v<T>) {
        type.assign = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
    }
    if constexpr (std::is_same_v<T, bool>) {
        type.kind = ValueKind::Bool;
    } else if constexpr (std::is_integral_v<T>) {
        type.kind = ValueKind::Integer;
        type.isSigned = std::is_signed_v<T>;
    } else if constexpr (std::is_floating_point_v<T>) {
        type.kind = ValueKind::Float;
    } else if constexpr (std::is_enum_v<T>) {
        type.kind = ValueKind::Enum;
        type.isSigned = std::is_signed_v<std::underlying_type_t<T>>;
        type.enumeration = &EnumTableOf<T>;
    } else if constexpr (std::is_same_v<T, std::string>) {
        type.kind = ValueKind::String;
    } else if constexpr (HasTextForm<T>) {
        type.kind = ValueKind::Text;
        type.parse = [](void* value, std::string_view text) {
            return TextForm<T>::Parse(text, *static_cast<T*>(value));
        };
        type.print = [](const void* value) { return TextForm<T>::Print(*static_cast<const T*>(value)); };
        if constexpr (requires { typename T::LinkedAsset; }) type.describedClass = &ClassOf<typename T::LinkedAsset>;
    } else if constexpr (IsVector<T>) {
        DescribeList<T>(type);
    } else if constexpr (MapLike<T>) {
        DescribeMap<T>(type);
    } else if constexpr (IsRef<T>) {
        DescribeReference<T>(type);
    } else if constexpr (IsShared<T> || IsOptional<T>) {
        DescribePointer<T>(type);
    } else {
        static_assert(Described<T>, "a field's type needs Describe or a TextForm");
        type.kind = ValueKind::Class;
        type.describedClass = &ClassOf<T>;
    }
    return type;
}

}  // namespace detail

// The static is built once, even when threads race, and its address never changes, so other tables
// may keep it. If MakeClass throws, the next call tries again.
template <class T>
const ClassInfo& ClassOf() {
    static const ClassInfo info = detail::MakeClass<T>();
    return info;
}

// TypeOf<const int> and TypeOf<int> have equal content but separate tables, so compare the type
// member rather than table addresses.
template <class T>
const ValueType& TypeOf() {
    static const ValueType type = detail::MakeType<std::remove_const_t<T>>();
    return type;
}

// These are instantiated once, in Describe.cpp, instead of in every file that describes a class.
extern template const ValueType& TypeOf<bool>();
extern template const ValueType& TypeOf<int>();
extern template const ValueType& TypeOf<unsigned>();
extern template const ValueType& TypeOf<float>();
extern template const ValueType& TypeOf<double>();
extern template const ValueType& TypeOf<std::string>();
extern template const ValueType& TypeOf<std::vector<int>>();
extern template const ValueType& TypeOf<std::vector<float>>();
extern template const ValueType& TypeOf<std::vector<std::string>>();

}  // namespace vellicor::engine
