#pragma once

#include "core/json/IJsonProvider.h"
#include "core/json/JsonValue.h"

namespace vellicor::core {

// Keys match names without regard to case, when none matches exactly.
class LibraryJsonProvider : public IJsonProvider {
public:
    std::string Write(const void* value, const ValueType& type) const override {
        return JsonValue::Of(value, type).ToText();
    }
    void Read(std::string_view json, void* value, const ValueType& type) const override {
        JsonValue::Parse(json).Read(value, type, JsonNames::AnyCase);
    }
};

}  // namespace vellicor::core
