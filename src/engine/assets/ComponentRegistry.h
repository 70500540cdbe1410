#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/Component.h"

namespace vellicor::engine {

// The classes that templates and settings may name: components, settings assets, and records that lists hold by base
// class. A module's install function adds its own:
//
//     registry.Add<Title, Timer, BannerSettings>();
//
// In a template a class goes by its name, <Timer>; where several modules have one, by its folder too, <banners.Timer>.
class ComponentRegistry {
public:
    // Returns what is wrong with an authored component, or an empty result if it is sound. The build's check calls it.
    using Check = std::function<std::string(const Component&)>;

    struct Entry {
        const ClassInfo* Class = nullptr;
        const ComponentType* Component = nullptr;  // null for settings and records
        Check Checked;
    };

    template <class... T>
    void Add() {
        (AddOne<T>(), ...);
    }
    // Adds a check, for example that the text key of a title exists.
    template <class T>
    void AddCheck(std::string (*check)(const T&)) {
        AddOne<T>();
        _entries[ClassOf<T>().fullName].Checked = [check](const Component& component) {
            return check(static_cast<const T&>(component));
        };
    }

    // Returns null if no class or several classes have the name, and explains that in `problem`.
    const Entry* Find(std::string_view name, std::string& problem) const;
    const Entry* Find(const ClassInfo& type) const;
    // Returns the dynamic class of an object that is known as a `base`, or null if that class is not registered.
    const ClassInfo* ClassOfObject(const Object& object, const ClassInfo& base) const;
    std::vector<std::string> Names() const;  // in the order of the alphabet

private:
    template <class T>
    void AddOne() {
        if constexpr (std::is_base_of_v<Component, T>) {
            AddEntry({&ClassOf<T>(), &ComponentTypeOf<T>(), {}});
        } else {
            AddEntry({&ClassOf<T>(), nullptr, {}});
        }
    }
    void AddEntry(Entry entry);

    std::unordered_map<std::string, Entry> _entries;                       // by full name
    std::unordered_map<std::string, std::vector<std::string>> _fullNames;  // by name
    std::unordered_map<std::type_index, const ClassInfo*> _classes;
};

}  // namespace vellicor::engine
