/*
 * Converts by way of a complete JsonValue in both directions, so a text that fails to parse throws
 * before anything in `value` is changed.
 */
#pragma once

#include "core/json/IJsonProvider.h"
#include "core/json/JsonValue.h"

namespace vellicor::core {

// Keys match names exactly.
class EngineJsonProvider : public IJsonProvider {
public:
    std::string Write(const void* value, const ValueType& type) const override {
        return JsonValue::Of(value, type).ToText();
    }
    void Read(std::string_view json, void* value, const ValueType& type) const override {
        JsonValue::Parse(json).Read(value, type, JsonNames::Exact);
    }
};

}  // namespace vellicor::core
