/*
 * Builds the catalogue data that several tests share. Regular makes a record that is valid as long
 * as it is given ids, using the address from Servers, and Sent turns a record into the bytes a
 * server would send. OfflineSetup gives a client its storage and built-in levels, with one link
 * standing in for both catalogues.
 */
#pragma once

#include <gtest/gtest.h>

#include "levels/catalogue/Orvil.h"
#include "levels/catalogue/OrvilBuiltInResources.h"
#include "levels/catalogue/OrvilServerLink.h"

namespace vellicor::levels {

// For a client that never goes online.
inline OrvilInitializationData OfflineSetup(savedata::SaveDataStorage& storage,
                                            std::vector<BuiltInLevel> builtIn = {}) {
    auto link = std::make_shared<OrvilServerLink>();
    return {.RegularCatalogServerLink = link,
            .BonusCatalogServerLink = link,
            .BuiltInResources = std::make_shared<OrvilBuiltInResources>(std::move(builtIn)),
            .SaveDataStorage = storage};
}

inline std::shared_ptr<CdnData> Servers(std::vector<std::string> addresses = {"https://one.example/"}) {
    return std::make_shared<CdnData>(CdnData{std::make_shared<std::vector<std::string>>(std::move(addresses))});
}

inline OrvilRegularCatalogServerData Regular(int catalogId, const std::vector<int>& ids) {
    OrvilRegularCatalogServerData catalog;
    catalog.CatalogId = catalogId;
    catalog.CdnData = Servers();
    catalog.OrvilContentLevels = std::make_shared<OrvilContentLevels>();
    for (int id : ids) {
        OrvilLevel& level = catalog.OrvilContentLevels->Levels.emplace_back();
        level.LevelId = id;
        // Read back, 7 is the level's own checksum and 8 that of its opened preview; the one for
        // the closed preview is absent and reads as 0.
        level.CrcCollection = {7, 8};
        level.LevelSubtype = level.Quality = 2;
    }
    return catalog;
}

template <class Catalog>
storage::Bytes Sent(const Catalog& catalog) {
    storage::Bytes bytes;
    std::string error;
    // A failure is noted with its text but does not stop the test, so the bytes go back as they
    // are.
    EXPECT_TRUE(OrvilDataFacade().TrySerialize(catalog, bytes, &error)) << error;
    return bytes;
}

}  // namespace vellicor::levels
