#pragma once

#include <vector>

namespace vellicor::savedata {

struct ClientCatalogAdditionalLevel;

// The bonus catalogue, as far as the player's own copy of it needs it.
class IAdditionalLevelsAdapter {
public:
    virtual ~IAdditionalLevelsAdapter() = default;
    virtual std::vector<ClientCatalogAdditionalLevel> GenerateClientCatalogAndShuffle() = 0;  // all of its levels
    virtual bool IsBonusLevelIsDc(int orvilLevelId) = 0;  // also a level of the daily challenge
};

}  // namespace vellicor::savedata
