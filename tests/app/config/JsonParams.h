/*
 * Feeds a VellicorAbController with values from a JSON object, so that a test decides what the
 * controller reads. Both lookups go by the enum name of the key and see Values as it is at that
 * moment.
 */
#pragma once

#include "app/config/VellicorAbController.h"
#include "core/json/JsonValue.h"

namespace vellicor::app {

// Tunable values out of a JSON document.
struct JsonParams : IAbParams {
    JsonValue Values;
    DefaultValueProvider Android{ConfigPlatform::Android, {}};
    explicit JsonParams(std::string_view json = "{}") : Values(JsonValue::Parse(json)) {}

    void Initialize() override {}
    const DefaultValueProvider& Defaults() const override { return Android; }
    bool Read(ConfigValue key, const ValueType& type, void* value) override {
        const JsonValue* found = Values.Find(EnumName(key));
        if (found) found->Read(value, type);
        return found;
    }
    bool ReadMerged(ConfigValue key, const ValueType& type, const void* defaultValue, void* value) override {
        const JsonValue* found = Values.Find(EnumName(key));
        if (!found) return false;
        // The default goes in first and the JSON is read over it; the other order would overwrite
        // what was found.
        type.assign(value, defaultValue);
        found->Read(value, type);
        return true;
    }
};

inline std::shared_ptr<VellicorAbController> AbControllerOver(std::shared_ptr<IAbParams> source) {
    auto controller = std::make_shared<VellicorAbController>();
    controller->SetAbParams(std::move(source));
    return controller;
}

}  // namespace vellicor::app
