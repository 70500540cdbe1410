/*
 * Serves as a configuration that is loaded from the start and reads values from a JSON document in
 * memory. Merged reads find nothing.
 */
#pragma once

#include "core/json/JsonValue.h"
#include "platform/config/IConfigController.h"

namespace vellicor::platform {

// A remote configuration that holds what the test has set.
class FakeConfig : public EInitializeBase, public IConfigController {
public:
    // The value is stored before the event is raised, so listeners already read the new one.
    // Setting an equal value raises it too.
    void Set(const std::string& key, JsonValue value) {
        _document[key] = std::move(value);
        ConfigUpdated();
    }

    bool IsConfigLoaded() const override { return true; }
    std::string GetParamDictionaryJson() const override { return _document.ToText(); }
    bool Read(std::string_view key, const ValueType& type, void* value) override {
        const JsonValue* found = _document.Find(key);
        if (found) found->Read(value, type);
        return found;
    }
    bool ReadMerged(std::string_view, const ValueType&, const void*, void*) override { return false; }

private:
    void OnInitialize() override { SetInitialized(); }
    JsonValue _document;
};

}  // namespace vellicor::platform
