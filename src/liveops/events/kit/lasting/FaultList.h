#pragma once

#include <fmt/format.h>

#include <string>

namespace vellicor::events {

// Collects what a check finds wrong with downloaded content, as short codes with commas between.
//
//     FaultList faults;
//     faults.AddIf(level.LevelId.empty(), "level_{}_id_null", index);
//     return faults.IsClean(error);
class FaultList {
public:
    template <class... Args>
    void AddIf(bool isWrong, fmt::format_string<Args...> code, Args&&... args) {
        if (!isWrong || _text.size() > LongestText) return;
        if (!_text.empty()) _text += ',';
        _text += fmt::format(code, std::forward<Args>(args)...);
    }

    void NeedPath(const std::string& path, const char* name) { AddIf(path.empty(), "{}_path_null_or_empty", name); }

    // Adds all faults of a list's entry as one code, "name_index_faults".
    void AddOfEntry(const char* name, size_t index, const FaultList& entry) {
        AddIf(!entry._text.empty(), "{}_{}_{}", name, index, entry._text);
    }

    // Adds a fault for each level after this one that has the same id.
    template <class Levels>
    void AddRepeatedIds(const Levels& levels, size_t index) {
        for (size_t later = index + 1; later < levels.size(); ++later) {
            AddIf(levels[later].LevelId == levels[index].LevelId, "levels_same_id_{}_{}", index, later);
        }
    }

    bool IsClean(std::string& error) const {
        error = _text;
        return _text.empty();
    }

private:
    static constexpr size_t LongestText = 4096;  // a report keeps only its beginning anyway

    std::string _text;
};

// Returns whether the amounts of the entries after this one add up to more than a progress can count.
template <class Entries, class Entry>
bool IsRestTooBig(const Entries& entries, size_t index, uint32_t Entry::*amount) {
    uint64_t sum = 0;
    for (size_t later = index + 1; later < entries.size(); ++later) sum += entries[later].*amount;
    return sum > INT32_MAX;
}

}  // namespace vellicor::events
