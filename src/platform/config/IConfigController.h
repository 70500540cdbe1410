#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

#include "core/di/EInitializeBase.h"
#include "engine/Describe.h"

namespace vellicor::platform {

// A service was asked for something before its data had arrived.
class JexoInitializationException : public std::runtime_error {
public:
    explicit JexoInitializationException(const std::string& message = "not initialized")
        : std::runtime_error(message) {}
};

// The remote configuration: one JSON document, read by key with a default. Read again on every ConfigUpdated. Reading
// before the first one throws JexoInitializationException, so whoever reads early declares the dependency.
//
// Values are of any described type. Scalars convert into each other where nothing is lost; what doesn't convert is
// reported and counts as absent. A null text reads as empty; std::optional<std::string> tells the difference.
class IConfigController : public virtual IEInitialize {
public:
    Event<> ConfigUpdated;

    template <class T>
    T GetConfigValue(std::string_view key, T defaultValue) {
        T value;
        return TryGetValue(key, value) ? value : defaultValue;
    }
    std::string GetConfigValue(std::string_view key, const char* defaultValue) {
        return GetConfigValue(key, std::string(defaultValue));
    }
    // On false the value is the type's default.
    template <class T>
    bool TryGetValue(std::string_view key, T& value) {
        value = T{};
        T read{};
        if (!Read(key, TypeOf<T>(), &read)) return false;
        value = std::move(read);
        return true;
    }
    // The document's object over the default's members, so that it needs to hold only what differs. Lists are united.
    template <class T>
    bool TryGetMergedValue(std::string_view key, const T& defaultValue, T& value) {
        value = T{};
        T read{};
        if (!ReadMerged(key, TypeOf<T>(), &defaultValue, &read)) return false;
        value = std::move(read);
        return true;
    }
    virtual bool IsConfigLoaded() const = 0;
    virtual std::string GetParamDictionaryJson() const = 0;  // the document as it came; empty before the first

    // The same for types that are known only at run time.
    virtual bool Read(std::string_view key, const ValueType& type, void* value) = 0;
    virtual bool ReadMerged(std::string_view key, const ValueType& type, const void* defaultValue, void* value) = 0;
};

}  // namespace vellicor::platform
