/*
 * Keeps two lists of level ids in one save record, each changed through its own add, remove and
 * query methods. The lists are independent: marking a level for removal leaves it among the
 * downloaded ones until RemoveDownloadedLevel is called too.
 */
#pragma once

#include <algorithm>

#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

// The levels whose content is on the device, and those of them that are to go.
class AssetsManagerDataContainer {
public:
    void AddDownloadedLevel(int id) { Add(DownloadedLevelIds, id); }
    // An id that isn't listed changes nothing.
    void RemoveDownloadedLevel(int id) { std::erase(DownloadedLevelIds, id); }
    bool IsLevelDownloaded(int id) const { return Has(DownloadedLevelIds, id); }

    void AddLevelToRemove(int id) { Add(ToRemoveLevelIds, id); }
    void RemoveLevelToRemove(int id) { std::erase(ToRemoveLevelIds, id); }
    bool IsLevelMarkedToRemove(int id) const { return Has(ToRemoveLevelIds, id); }

    // Add is what keeps ids unique, so code that pushes into these public lists directly has to
    // check for itself.
    std::vector<int> DownloadedLevelIds;  // each once, here and below
    std::vector<int> ToRemoveLevelIds;

    static void Describe(auto& fields) {
        fields.template Class<AssetsManagerDataContainer>(ClassId(36), ContainerId(23));
        fields("DownloadedLevelIds", &AssetsManagerDataContainer::DownloadedLevelIds, At(0));
        fields("ToRemoveLevelIds", &AssetsManagerDataContainer::ToRemoveLevelIds, At(1));
    }

private:
    static bool Has(const std::vector<int>& ids, int id) { return std::ranges::find(ids, id) != ids.end(); }
    static void Add(std::vector<int>& ids, int id) {
        if (!Has(ids, id)) ids.push_back(id);
    }
};

class AssetsManagerDataWrapper final : public SaveFile<AssetsManagerDataWrapper, AssetsManagerDataContainer> {
public:
    static constexpr const char* FileName = "assets_manager";
};

}  // namespace vellicor::savedata
