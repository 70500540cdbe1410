#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/Log.h"
#include "game/modifiers/ILevelCondition.h"

namespace vellicor::game {

// Modifiers in the order of registration, each with the condition on which it applies. The same ones may stand here
// more than once.
template <class T>
class ConditionalModifiers {
public:
    using Modifiers = std::vector<std::shared_ptr<T>>;

    void Add(std::shared_ptr<ILevelCondition> condition, std::shared_ptr<T> modifier, int priority = 0) {
        _entries.push_back({std::move(condition), std::move(modifier), priority});
    }
    // The first entry of these very objects.
    void Remove(const std::shared_ptr<ILevelCondition>& condition, const std::shared_ptr<T>& modifier) {
        auto found = std::ranges::find_if(
            _entries, [&](const Entry& e) { return e.Condition == condition && e.Modifier == modifier; });
        if (found != _entries.end()) _entries.erase(found);
    }
    // Those that apply to the level, the highest priority first.
    Modifiers For(levels::LevelModel& level) const {
        std::vector<Entry> matching;
        for (const Entry& entry : _entries) {
            bool applies = false;
            Contain([&] { applies = entry.Condition->Match(level); });  // a feature that fails stays out of the level
            if (!applies) continue;
            auto after = std::ranges::upper_bound(matching, entry.Priority, std::greater(), &Entry::Priority);
            matching.insert(after, entry);
        }
        Modifiers modifiers;
        for (Entry& entry : matching) modifiers.push_back(std::move(entry.Modifier));
        return modifiers;
    }

private:
    struct Entry {
        std::shared_ptr<ILevelCondition> Condition;
        std::shared_ptr<T> Modifier;
        int Priority = 0;
    };
    std::vector<Entry> _entries;
};

}  // namespace vellicor::game
