#pragma once

#include <string>
#include <string_view>

#include "engine/Describe.h"

namespace vellicor::core {

// Turns described values into JSON texts and back. What one provider wrote, the same kind reads.
class IJsonProvider {
public:
    virtual ~IJsonProvider() = default;

    template <class T>
    std::string ToJson(const T& value) const {
        return Write(&value, TypeOf<T>());
    }
    // A text that doesn't fit throws JsonError.
    template <class T>
    T FromJson(std::string_view json) const {
        T value{};
        Read(json, &value, TypeOf<T>());
        return value;
    }

    virtual std::string Write(const void* value, const ValueType& type) const = 0;
    virtual void Read(std::string_view json, void* value, const ValueType& type) const = 0;
};

}  // namespace vellicor::core
