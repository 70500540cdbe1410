/*
 * Keeps the classes that authored files may name and finds them by written name, by class or by an
 * object's dynamic type. AddEntry fills three maps together: entries by full name, full names by
 * short name, and classes by C++ type. The search by name goes from the short name to its full
 * names and from there to the entry.
 */
#include "engine/assets/ComponentRegistry.h"

#include <algorithm>

namespace vellicor::engine {

void ComponentRegistry::AddEntry(Entry entry) {
    const std::string& fullName = entry.Class->fullName;
    const std::string& name = entry.Class->name;
    _classes.emplace(*entry.Class->type, entry.Class);
    // A class added again keeps its first entry and is not listed twice, which would make its
    // short name ambiguous.
    if (_entries.try_emplace(fullName, entry).second) _fullNames[name].push_back(fullName);
}

const ComponentRegistry::Entry* ComponentRegistry::Find(std::string_view name, std::string& problem) const {
    size_t dot = name.rfind('.');
    auto found = _fullNames.find(std::string(name.substr(dot == name.npos ? 0 : dot + 1)));
    if (found != _fullNames.end() && found->second.size() == 1 && dot == name.npos) {
        return &_entries.at(found->second.front());
    }
    std::vector<std::string> matching;
    if (found != _fullNames.end()) {
        std::string ending = "::";
        for (char c : name) ending += c == '.' ? std::string("::") : std::string(1, c);
        for (const std::string& fullName : found->second) {
            // <banners.Timer> becomes "::banners::Timer". The leading colons make whole parts
            // match, so "oldbanners::Timer" is not taken for it.
            if (("::" + fullName).ends_with(ending)) matching.push_back(fullName);
        }
    }
    if (matching.size() == 1) return &_entries.at(matching.front());
    problem = matching.empty() ? "nothing is called <" + std::string(name) + ">"
                               : "several are called <" + std::string(name) + ">: name the folder, one of";
    for (std::string fullName : matching) {
        // Written with dots, as a template would have it, so the author can copy a suggestion.
        for (size_t at; (at = fullName.find("::")) != fullName.npos;) fullName.replace(at, 2, ".");
        problem += " <" + fullName + ">";
    }
    return nullptr;
}

const ComponentRegistry::Entry* ComponentRegistry::Find(const ClassInfo& type) const {
    auto found = _entries.find(type.fullName);
    return found == _entries.end() ? nullptr : &found->second;
}

const ClassInfo* ComponentRegistry::ClassOfObject(const Object& object, const ClassInfo& base) const {
    // An object of exactly the base class needs no registration, but the class must be one that
    // can be made.
    if (typeid(object) == *base.type) return base.makeObject ? &base : nullptr;
    auto found = _classes.find(typeid(object));
    return found == _classes.end() ? nullptr : found->second;
}

std::vector<std::string> ComponentRegistry::Names() const {
    std::vector<std::string> names;
    for (const auto& [fullName, entry] : _entries) names.push_back(fullName);
    std::sort(names.begin(), names.end());
    return names;
}

}  // namespace vellicor::engine
