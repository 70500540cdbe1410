#pragma once

#include <string>

#include "engine/assets/BundleFile.h"
#include "levels/catalogue/OrvilRecords.h"

namespace vellicor::tools {

// Writes the daily challenge's twelve packs into the packed assets, each with the pictures in an order of its own, and
// adds the settings that list them to the bundle.
void PackDailyChallenge(const levels::OrvilRegularCatalogServerData& pictures, const std::string& place,
                        const std::string& packedFolder, engine::BundleWriter& bundle);

}  // namespace vellicor::tools
