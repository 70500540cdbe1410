/*
 * Records the state of the regular and the bonus catalogue, which are tracked separately: each has
 * a flag for the built-in version and a tag for the server's.
 */
#pragma once

#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

// Which catalogues are in use: the built-in ones, then those that the server sent under these tags.
struct OrvilDataContainer {
    bool DefaultRegularCatalogApplied = false;
    bool DefaultBonusCatalogApplied = false;
    // An ETag is an opaque HTTP label for one version of a resource. It can be compared for
    // equality, but says nothing about which version is newer.
    std::string ETagRegular;
    std::string ETagBonus;
    // Kept for the regular catalogue alone; the bonus one has no counterpart.
    int LastUsedRegularCatalogId = 0;

    static void Describe(auto& fields) {
        fields.template Class<OrvilDataContainer>(ClassId(36), ContainerId(24));
        fields("DefaultRegularCatalogApplied", &OrvilDataContainer::DefaultRegularCatalogApplied, At(0));
        fields("DefaultBonusCatalogApplied", &OrvilDataContainer::DefaultBonusCatalogApplied, At(1));
        fields("ETagRegular", &OrvilDataContainer::ETagRegular, At(2));
        fields("ETagBonus", &OrvilDataContainer::ETagBonus, At(3));
        fields("LastUsedRegularCatalogId", &OrvilDataContainer::LastUsedRegularCatalogId, At(4));
    }
};

class OrvilDataWrapper final : public SaveFile<OrvilDataWrapper, OrvilDataContainer> {
public:
    static constexpr const char* FileName = "orvil_data";
};

}  // namespace vellicor::savedata
