#pragma once

#include <memory>

#include "core/data/IDataProvider.h"
#include "core/json/IJsonProvider.h"

namespace vellicor::core {

// Keeps values in the application's preferences, which all providers share: simple ones as plain text, the others as
// JSON.
class PrefsDataProvider : public IDataProvider {
public:
    explicit PrefsDataProvider(std::shared_ptr<IJsonProvider> jsonProvider);

    void Delete(const std::string& key) override;
    void DeleteAll() override;  // whoever wrote them
    bool HasKey(const std::string& key) override;
    void ForceSave() override;

protected:
    void Write(const std::string& key, const void* value, const ValueType& type) override;
    bool Read(const std::string& key, void* value, const ValueType& type) override;

private:
    std::shared_ptr<IJsonProvider> _jsonProvider;
};

// The same under a second name.
class DebugPrefsDataProvider : public PrefsDataProvider {
public:
    using PrefsDataProvider::PrefsDataProvider;
};

}  // namespace vellicor::core
