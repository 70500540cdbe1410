/*
 * Keeps the registry behind the Reflections page in one ReflectedObjects shared through App():
 * weak entries for the listed objects, the extra members of each class, and the event that tells
 * of a changed list. The end of an object raises no event by itself; Add and RemoveObject sweep
 * out ended entries, and Objects skips those still waiting.
 */
#include "devtools/menu/pages/reflections/PirkReflection.h"

#include <algorithm>
#include <map>

#include "engine/Application.h"

namespace vellicor::devtools {

namespace {

struct ReflectedObjects {
    struct Entry {
        std::weak_ptr<void> Object;
        const ValueType* Type;
    };
    std::vector<Entry> Entries;
    std::map<const ClassInfo*, PirkReflection::Members> Members;
    Event<> OnChanged;
};

std::vector<ReflectedObjects::Entry>& ReflectedEntries() {
    return App().Shared<ReflectedObjects>().Entries;
}

}  // namespace

void PirkReflection::Add(const std::shared_ptr<void>& object, const ValueType& type) {
    auto& entries = ReflectedEntries();
    const bool hasDropped = std::erase_if(entries, [](const auto& entry) { return entry.Object.expired(); }) > 0;
    const bool isNew = std::ranges::none_of(entries, [&](const auto& entry) { return entry.Object.lock() == object; });
    if (isNew) entries.push_back({object, &type});
    // One event covers both the sweep and the new entry. Adding a listed object again, with
    // nothing swept, raises none.
    if (isNew || hasDropped) OnObjectsChanged().Raise();
}

void PirkReflection::RemoveObject(const std::shared_ptr<void>& object) {
    auto leaves = [&](const auto& entry) { return entry.Object.expired() || entry.Object.lock() == object; };
    if (std::erase_if(ReflectedEntries(), leaves) > 0) OnObjectsChanged().Raise();
}

PirkReflection::Members& PirkReflection::MembersOf(const ClassInfo& type) {
    // The first request for a class creates an empty Members, and a std::map keeps the reference
    // valid when other classes are added later.
    return App().Shared<ReflectedObjects>().Members[&type];
}

bool PirkReflection::IsEmpty() {
    return ReflectedEntries().empty();
}

std::vector<ReflectedValue> PirkReflection::Objects() {
    std::vector<ReflectedValue> values;
    for (const auto& entry : ReflectedEntries()) {
        if (entry.Object.expired()) continue;
        // The entry is copied into the function, so the value still works after the vector
        // changes, and finds a null address once the object has ended.
        values.emplace_back("", [entry] { return ReflectedValue::Place{entry.Object.lock(), entry.Type}; });
    }
    return values;
}

Event<>& PirkReflection::OnObjectsChanged() {
    return App().Shared<ReflectedObjects>().OnChanged;
}

}  // namespace vellicor::devtools
