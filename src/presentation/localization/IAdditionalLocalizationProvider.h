#pragma once

#include <string>

namespace vellicor::presentation {

// Texts that a module adds while the application runs.
class IAdditionalLocalizationProvider {
public:
    virtual ~IAdditionalLocalizationProvider() = default;

    virtual int ProviderPriority() const = 0;      // the highest is asked first
    virtual std::string ProviderName() const = 0;  // the group
    virtual std::string InternalName() const = 0;  // its own name within the group
    virtual bool HasAnyLanguageFile() = 0;
    virtual void SetLanguageCode(const std::string& languageCode) = 0;
    virtual bool HasLanguageCode(const std::string& languageCode) = 0;
    virtual bool TryGetValue(const std::string& key, std::string& value) = 0;
};

}  // namespace vellicor::presentation
