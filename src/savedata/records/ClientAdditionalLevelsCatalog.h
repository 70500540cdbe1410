#pragma once

#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

// A bonus level that the player may still get.
struct ClientCatalogAdditionalLevel {
    int OrvilLevelId = 0;
    uint32_t AvailableDate = 0;  // since when the catalogue offers it

    // Whether it has been on offer for that many days and the player neither played it nor got it in that time.
    bool IsAvailableForIssue(int levelsAvailableBeforeDays) const;
    uint32_t LastSeen() const;  // when the player last played or got it, or 0

    static void Describe(auto& fields) {
        fields.template Class<ClientCatalogAdditionalLevel>(ClassId(21));
        fields("OrvilLevelId", &ClientCatalogAdditionalLevel::OrvilLevelId, At(1));
        fields("AvailableDate", &ClientCatalogAdditionalLevel::AvailableDate, At(2));
    }
};

// The player's own copy of the bonus catalogue, which shrinks as levels are drawn from its end.
struct ClientAdditionalLevelsCatalog {
    std::vector<ClientCatalogAdditionalLevel> AdditionalLevels;

    static void Describe(auto& fields) {
        fields.template Class<ClientAdditionalLevelsCatalog>(ClassId(20), ContainerId(13));
        fields("AdditionalLevels", &ClientAdditionalLevelsCatalog::AdditionalLevels, At(1));
    }
};

class ClientAdditionalLevelsCatalogWrapper final
    : public SaveFile<ClientAdditionalLevelsCatalogWrapper, ClientAdditionalLevelsCatalog> {
public:
    static constexpr const char* FileName = "additional_levels_client_catalog";
};

}  // namespace vellicor::savedata
