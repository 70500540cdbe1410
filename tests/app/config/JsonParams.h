#pragma once

#include "app/config/IAbParams.h"
#include "core/json/JsonValue.h"

namespace vellicor::app {

// Tunable values out of a JSON document.
struct JsonParams : IAbParams {
    JsonValue Values;
    explicit JsonParams(std::string_view json = "{}") : Values(JsonValue::Parse(json)) {}

    void Initialize() override {}
    bool Read(ConfigValue key, const ValueType& type, void* value) override {
        const JsonValue* found = Values.Find(EnumName(key));
        if (found) found->Read(value, type);
        return found;
    }
    bool ReadMerged(ConfigValue key, const ValueType& type, const void* defaultValue, void* value) override {
        const JsonValue* found = Values.Find(EnumName(key));
        if (!found) return false;
        type.assign(value, defaultValue);
        found->Read(value, type);
        return true;
    }
};

}  // namespace vellicor::app
