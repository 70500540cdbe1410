/*
 * Reads and writes described values through untyped addresses, guided by the size, sign and kind
 * in ValueType, and looks up fields and base classes in ClassInfo. AddField collects a class's own
 * fields; Finish then joins them with those of its base, which must be finished first, into the
 * list that Find searches.
 */
#include "engine/Describe.h"

#include <cstring>

namespace vellicor::engine {

long long ValueType::ReadInteger(const void* value) const {
    uint64_t raw = 0;
    std::memcpy(&raw, value, size);
    // Shifting up and back copies the sign bit into the unused bytes: a signed byte 0xFF reads as
    // -1, an unsigned one as 255.
    int unused = 64 - static_cast<int>(size) * 8;
    if (!isSigned || unused == 0) return static_cast<long long>(raw);
    return static_cast<long long>(raw << unused) >> unused;
}

void ValueType::WriteInteger(void* value, long long number) const {
    // Any nonzero number becomes 1; otherwise 256 would leave a zero in a single byte.
    if (kind == ValueKind::Bool) number = number != 0;
    std::memcpy(value, &number, size);
}

void ValueType::WriteNumber(void* value, double number) const {
    if (kind != ValueKind::Float) {
        WriteInteger(value, static_cast<long long>(number));
    } else if (size == sizeof(float)) {
        *static_cast<float*>(value) = static_cast<float>(number);
    } else {
        *static_cast<double*>(value) = number;
    }
}

const Field* ClassInfo::Find(std::string_view field) const {
    // Base fields come first, so a base's field wins over a derived one of the same name.
    for (const Field& candidate : fields) {
        if (candidate.name == field) return &candidate;
    }
    return nullptr;
}

bool ClassInfo::Is(const ClassInfo& other) const {
    for (const ClassInfo* info = this; info; info = info->base) {
        if (*info->type == *other.type) return true;
    }
    return false;
}

namespace detail {

// "std::string vellicor::engine::detail::TypeName() [T = vellicor::game::Title]" gives "game::Title".
std::string CleanTypeName(std::string_view prettyFunction) {
    size_t start = prettyFunction.find("T = ") + 4;
    std::string_view name = prettyFunction.substr(start, prettyFunction.rfind(']') - start);
    if (name.starts_with("vellicor::")) name.remove_prefix(10);
    return std::string(name);
}

// The reference holds only until the next field is added, which may move the vector's elements.
Field& AddField(ClassInfo& info, std::string_view name, TypeLink type, ptrdiff_t offset) {
    info.ownFields.push_back({std::string(name), type, static_cast<size_t>(offset)});
    return info.ownFields.back();
}

void Finish(ClassInfo& info, size_t offsetOfBase) {
    if (info.base) {
        // Copies each field, so the base keeps its own offsets: one at 8 in a base at 16 lands at
        // 24.
        for (Field field : info.base->fields) {
            field.offset += offsetOfBase;
            info.fields.push_back(std::move(field));
        }
    }
    info.fields.insert(info.fields.end(), info.ownFields.begin(), info.ownFields.end());
}

}  // namespace detail

template const ValueType& TypeOf<bool>();
template const ValueType& TypeOf<int>();
template const ValueType& TypeOf<unsigned>();
template const ValueType& TypeOf<float>();
template const ValueType& TypeOf<double>();
template const ValueType& TypeOf<std::string>();
template const ValueType& TypeOf<std::vector<int>>();
template const ValueType& TypeOf<std::vector<float>>();
template const ValueType& TypeOf<std::vector<std::string>>();

}  // namespace vellicor::engine
