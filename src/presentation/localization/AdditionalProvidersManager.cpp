/*
 * Keeps the same providers in two arrangements: by group in the order of adding, and in one list
 * by falling priority. Add and both forms of Remove change the two together, so a provider is in
 * both or in neither.
 */
#include "presentation/localization/AdditionalProvidersManager.h"

#include <algorithm>

namespace vellicor::presentation {

namespace {

auto FindNamed(const std::vector<AdditionalProvidersManager::Provider>& members, const std::string& name) {
    return std::ranges::find_if(members, [&](const auto& provider) { return provider->InternalName() == name; });
}

}  // namespace

// The pointer leads into the stored groups, so don't keep it across an Add or a Remove.
const std::vector<AdditionalProvidersManager::Provider>* AdditionalProvidersManager::Group(
    const std::string& type) const {
    auto found = std::ranges::find(_groups, type, &NamedGroup::Name);
    return found == _groups.end() ? nullptr : &found->Members;
}

bool AdditionalProvidersManager::Add(const Provider& provider) {
    std::string type = provider->ProviderName(), name = provider->InternalName();
    // A provider without a type or a name, or whose name is taken in its group, is refused before
    // anything changes.
    if (type.empty() || name.empty() || Has(type, name)) return false;
    auto group = std::ranges::find(_groups, type, &NamedGroup::Name);
    // Inserting can move the groups in memory, so the iterator is replaced by the one that insert
    // returns.
    if (group == _groups.end()) group = _groups.insert(group, {type, {}});
    group->Members.push_back(provider);
    auto priority = [](const Provider& p) { return p->ProviderPriority(); };
    // Finds the first provider of lower priority, so equals stay in the order of adding: a new 3
    // among 5, 3, 1 goes between 3 and 1. The search relies on priorities not changing while
    // stored.
    auto place = std::ranges::upper_bound(_providers, provider->ProviderPriority(), std::greater<>(), priority);
    _providers.insert(place, provider);
    return true;
}

bool AdditionalProvidersManager::Remove(const std::string& type) {
    auto group = std::ranges::find(_groups, type, &NamedGroup::Name);
    if (group == _groups.end()) return false;
    for (const Provider& provider : group->Members) std::erase(_providers, provider);
    _groups.erase(group);
    return true;
}

bool AdditionalProvidersManager::Remove(const std::string& type, const std::string& name) {
    auto group = std::ranges::find(_groups, type, &NamedGroup::Name);
    if (group == _groups.end()) return false;
    auto found = FindNamed(group->Members, name);
    if (found == group->Members.end()) return false;
    // Must come before the erase below, because found points into the group's members.
    std::erase(_providers, *found);
    // The group stays even when this was its last member; Group then gives an empty list, not
    // null.
    group->Members.erase(found);
    return true;
}

bool AdditionalProvidersManager::Has(const std::string& type, const std::string& name) const {
    const std::vector<Provider>* group = Group(type);
    return group && FindNamed(*group, name) != group->end();
}

}  // namespace vellicor::presentation
