#pragma once

#include <memory>
#include <string>
#include <vector>

#include "presentation/localization/IAdditionalLocalizationProvider.h"

namespace vellicor::presentation {

// The text providers that modules have added, in groups; each name exists once in a group.
class AdditionalProvidersManager {
public:
    using Provider = std::shared_ptr<IAdditionalLocalizationProvider>;

    // The highest priority first.
    const std::vector<Provider>& Providers() const { return _providers; }
    // In the order of adding; none when there is no such group.
    const std::vector<Provider>* Group(const std::string& type) const;

    bool Add(const Provider& provider);
    bool Remove(const std::string& type);
    bool Remove(const std::string& type, const std::string& name);
    bool Has(const std::string& type, const std::string& name) const;

private:
    struct NamedGroup {
        std::string Name;
        std::vector<Provider> Members;  // may be empty after removals
    };

    std::vector<NamedGroup> _groups;
    std::vector<Provider> _providers;
};

}  // namespace vellicor::presentation
