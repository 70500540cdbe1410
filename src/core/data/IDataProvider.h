#pragma once

#include <string>

#include "engine/Describe.h"

namespace vellicor::core {

// Keeps small values under text keys. Values carry no type: what was written as one may be read as any that its text
// fits.
class IDataProvider {
public:
    virtual ~IDataProvider() = default;

    template <class T>
    void SetValue(const std::string& key, const T& value) {
        Write(key, &value, TypeOf<T>());
    }
    void SetValue(const std::string& key, const char* text) { SetValue(key, std::string(text ? text : "")); }
    // The default when the key holds nothing. A stored text that doesn't fit the type throws.
    template <class T>
    T GetValue(const std::string& key, const T& defaultValue = T()) {
        T value{};
        return Read(key, &value, TypeOf<T>()) ? value : defaultValue;
    }
    virtual void Delete(const std::string& key) = 0;
    virtual void DeleteAll() = 0;
    virtual bool HasKey(const std::string& key) = 0;
    // Makes every earlier change last.
    virtual void ForceSave() = 0;

protected:
    virtual void Write(const std::string& key, const void* value, const ValueType& type) = 0;
    virtual bool Read(const std::string& key, void* value, const ValueType& type) = 0;
};

// Finds values by the full path of their file, too.
class IPathDataProvider : public IDataProvider {
public:
    template <class T>
    void SetValueByFullPath(const std::string& fullPath, const T& value) {
        WriteFile(fullPath, &value, TypeOf<T>());
    }
    template <class T>
    T GetValueByFullPath(const std::string& fullPath, const T& defaultValue = T()) {
        T value{};
        return ReadFile(fullPath, &value, TypeOf<T>()) ? value : defaultValue;
    }

protected:
    virtual void WriteFile(const std::string& fullPath, const void* value, const ValueType& type) = 0;
    virtual bool ReadFile(const std::string& fullPath, void* value, const ValueType& type) = 0;
};

}  // namespace vellicor::core
