/*
 * Plain records for old saved data, with almost no behaviour of their own. Each one hands its
 * members to a static Describe, which pairs every member with the name it has in the stored JSON,
 * so those strings are the format and the C++ names are free to change. The records nest: the
 * common data holds the months by key, and the index of the packs holds two generations of entries
 * side by side. Only the month has logic, which guards access to its days.
 */
#pragma once

#include <optional>

#include "core/extensions/OrderedMap.h"
#include "engine/Describe.h"
#include "liveops/daily/DailyChallengeTime.h"

// The daily challenge as module versions before 3.0.0 kept it: as JSON in the preferences, with months named like
// "3_2021". Only the migration reads these records.
namespace vellicor::daily {

struct DailyChallengeMonthData {
    // The month's name in the text form that GetDateFromKey parses.
    std::string Key;
    bool IsAwardReceived = false, IsCompletedMonth = false;
    // One progress value for each day, the first day at index 0.
    std::vector<float> Days;

    int Count() const { return static_cast<int>(Days.size()); }
    // Takes an index from 0, while GetDay and SetDay take a day from 1 and subtract. With 31
    // entries, day 31 becomes index 30 and passes; day 0 becomes -1 and day 32 becomes 31, and
    // both are refused.
    bool ValidateIndex(int index) const { return index >= 0 && index < Count(); }
    // Days count from 1. One that the month lacks reads as -1, and can't be set.
    float GetDay(int day) const { return ValidateIndex(day - 1) ? Days[day - 1] : -1; }
    void SetDay(int day, float progress) {
        if (ValidateIndex(day - 1)) Days[day - 1] = progress;
    }
    // The result is optional, so a caller has to deal with a key that gives no date.
    std::optional<DateTime> GetDateFromKey() const { return FromDateStringBackend(Key); }

    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeMonthData>();
        fields("Key", &DailyChallengeMonthData::Key, Public);
        fields("IsAwardReceived", &DailyChallengeMonthData::IsAwardReceived, Public);
        fields("IsCompletedMonth", &DailyChallengeMonthData::IsCompletedMonth, Public);
        // The stored name differs from the member's. Changing this string would cut the record off
        // from the days in existing JSON.
        fields("_days", &DailyChallengeMonthData::Days, Public);
    }
};

struct DailyChallengeCommonData {
    // As text the full 64 bits survive; a JSON number read through a double is exact only up to 2
    // to the power of 53. Both are empty until filled, so check for that before parsing.
    std::string InstallDateRaw, FirstMonthRaw;  // 62 bits of ticks and 2 bits for the kind of time, in decimal
    bool IsTutorialShown = false;
    // Three separate flags, not one version number: each can be set without the others, and all
    // are false in a new record.
    bool IsCompletedFileMigrationFor270 = false;
    bool IsCompletedCacheMigrationFor280 = false;
    bool IsCompletedCacheMigrationFor300 = false;
    // Each month also carries a Key of its own, and nothing in this record ties it to the key of
    // the map.
    OrderedMap<std::string, DailyChallengeMonthData> Months;

    static void Describe(auto& fields) {
        using Self = DailyChallengeCommonData;
        fields.template Class<Self>();
        fields("InstallDateRaw", &Self::InstallDateRaw, Public);
        fields("FirstMonthRaw", &Self::FirstMonthRaw, Public);
        fields("IsTutorialShown", &Self::IsTutorialShown, Public);
        fields("IsCompletedFileMigrationFor270", &Self::IsCompletedFileMigrationFor270, Public);
        fields("IsCompletedCacheMigrationFor280", &Self::IsCompletedCacheMigrationFor280, Public);
        fields("IsCompletedCacheMigrationFor300", &Self::IsCompletedCacheMigrationFor300, Public);
        fields("Months", &Self::Months, Public);
    }
};

// One month of the catalogue.
struct DailyChallengeContent {
    std::string Date, DcPath, UpdatedAt;
    uint32_t AwardId = 0, Crc = 0;

    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeContent>();
        // These names are in lower case with underscores, so they can't be derived from the
        // members' names as in most of the other records here.
        fields("date", &DailyChallengeContent::Date, Public);
        fields("dc_path", &DailyChallengeContent::DcPath, Public);
        fields("updated_at", &DailyChallengeContent::UpdatedAt, Public);
        fields("award_id", &DailyChallengeContent::AwardId, Public);
        fields("crc", &DailyChallengeContent::Crc, Public);
    }
};

struct ResourceManagerData {
    std::string ConfigHash, CdnHash, ContentHash;
    // A missing list and an empty one are different states here, which the plain vector of Cdn
    // can't express.
    std::optional<std::vector<DailyChallengeContent>> Content;
    std::vector<std::string> Cdn;

    static void Describe(auto& fields) {
        fields.template Class<ResourceManagerData>();
        // The order differs from that of the declarations, which does no harm: each entry names
        // its own member.
        fields("ConfigHash", &ResourceManagerData::ConfigHash, Public);
        fields("Content", &ResourceManagerData::Content, Public);
        fields("CdnHash", &ResourceManagerData::CdnHash, Public);
        fields("ContentHash", &ResourceManagerData::ContentHash, Public);
        fields("Cdn", &ResourceManagerData::Cdn, Public);
    }
};

// Unlike CacheManagerContentToUpdate, this keeps DcPath and UpdatedAt directly, and has an AwardId
// but no Crc. An entry therefore can't be turned into the newer form from its own fields alone.
struct PackToUpdate {
    std::string OriginalPackPath, CurrentPackPath, UpdatedAt, DcPath;
    uint32_t AwardId = 0;

    static void Describe(auto& fields) {
        fields.template Class<PackToUpdate>();
        fields("OriginalPackPath", &PackToUpdate::OriginalPackPath, Public);
        fields("CurrentPackPath", &PackToUpdate::CurrentPackPath, Public);
        fields("UpdatedAt", &PackToUpdate::UpdatedAt, Public);
        fields("DcPath", &PackToUpdate::DcPath, Public);
        fields("AwardId", &PackToUpdate::AwardId, Public);
    }
};

// The part of DailyChallengeContent that remains without Date and AwardId.
struct CacheManagerContent {
    std::string DcPath, UpdatedAt;
    uint32_t Crc = 0;

    static void Describe(auto& fields) {
        fields.template Class<CacheManagerContent>();
        fields("DcPath", &CacheManagerContent::DcPath, Public);
        fields("UpdatedAt", &CacheManagerContent::UpdatedAt, Public);
        fields("Crc", &CacheManagerContent::Crc, Public);
    }
};

struct CacheManagerContentToUpdate {
    // Nested, so in JSON these fields sit in an object of their own under "Content".
    CacheManagerContent Content;
    std::string OriginalPackPath, CurrentPackPath;  // within the folder of the packs

    static void Describe(auto& fields) {
        fields.template Class<CacheManagerContentToUpdate>();
        fields("Content", &CacheManagerContentToUpdate::Content, Public);
        fields("OriginalPackPath", &CacheManagerContentToUpdate::OriginalPackPath, Public);
        fields("CurrentPackPath", &CacheManagerContentToUpdate::CurrentPackPath, Public);
    }
};

// The index of the packs. Version 2.8.0 replaced the first two maps by the last two.
struct CacheManagerData {
    // All four maps are declared together, so that one type can hold an index from before or after
    // that change. A reader has to look at both pairs.
    OrderedMap<std::string, DailyChallengeContent> DailyChallengeContents;
    OrderedMap<std::string, PackToUpdate> PacksToUpdates;
    OrderedMap<std::string, CacheManagerContent> CacheManagerContents;
    OrderedMap<std::string, CacheManagerContentToUpdate> CacheManagerContentsToUpdate;

    static void Describe(auto& fields) {
        fields.template Class<CacheManagerData>();
        fields("DailyChallengeContents", &CacheManagerData::DailyChallengeContents, Public);
        fields("PacksToUpdates", &CacheManagerData::PacksToUpdates, Public);
        fields("CacheManagerContents", &CacheManagerData::CacheManagerContents, Public);
        fields("CacheManagerContentsToUpdate", &CacheManagerData::CacheManagerContentsToUpdate, Public);
    }
};

}  // namespace vellicor::daily
