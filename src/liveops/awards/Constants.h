#pragma once

#include <cstdint>

namespace vellicor::awards {

struct Constants {
    static constexpr const char* VersionStr = "2.8.1";
    static constexpr const char* PackageId = "com.talvenor.awards";
    static constexpr const char* PackageShortName = "awards";
    static constexpr const char* ModuleSaveFileName = "ModuleData";
    static constexpr const char* SavedCatalogFileName = "Catalog";

    // Keys of the preferences.
    static constexpr const char* DataKey = "AwardsManager.Data";
    static constexpr const char* SavedCatalogEtagKey = "Awards.CatalogEtag";
    static constexpr const char* SavedUserAwardsTimestampKey = "Awards.UserAwardsTimestamp";

    static constexpr const char* CatalogPath = "/api/v1/";
    static constexpr const char* AwardMetaCall = "awards";
    static constexpr const char* MigrateCall = "migrate";
    static constexpr const char* UserProfilePath = "/api/v2/awards";
    static constexpr const char* ZolmHeader = "x-jexo-zolm";
    static constexpr const char* QorvHeader = "x-jexo-qorv";
    static constexpr const char* FromHeader = "x-jexo-from";
    static constexpr const char* LanguageHeader = "accept-language";
    static constexpr const char* UserAgentHeader = "user-agent";
    static constexpr int NotModified = 304;
    // A request may take any time, but not stay silent for longer than this: the screen would load for ever.
    static constexpr float StallSeconds = 15;

    // Keys of an award's description in the catalogue.
    static constexpr const char* AwardHeaderLocalizeKey = "title";
    static constexpr const char* DcMonth = "dc_month";
    static constexpr const char* DcYear = "dc_year";

    static constexpr double CacheRequestDelay = 10;  // seconds
    static constexpr uint32_t CacheEntryExpirationSeconds = 90 * 24 * 3600;
    static constexpr const char* MigrationGameHandledException = "Awards.MigrateTo200";
};

}  // namespace vellicor::awards
