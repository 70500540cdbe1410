#pragma once

#include <algorithm>
#include <vector>

#include "engine/assets/Asset.h"

namespace vellicor::levels {

// A list of levels, as a settings asset.
class LevelIdCollection : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<LevelIdCollection, Asset>();
        fields("levelIds", &LevelIdCollection::_levelIds);
    }

    bool IsInCollection(int levelId) const { return std::ranges::count(_levelIds, levelId) > 0; }

private:
    std::vector<int> _levelIds;
};

}  // namespace vellicor::levels
