#pragma once

#include "liveops/goals/records/TodaysGoalsContentRecords.h"

// What the device knows about the service's content. Paths are relative to the cache's folder.
namespace vellicor::goals {

// The replies in use, and the latest ones ("Api"), which take their place once all their packages are on the device. A
// hash is the reply's entity tag.
struct ResourceManagerData {
    std::string BalanceHash{};
    std::string PackagesHash{};
    TodaysGoalsBackendBalanceModel Balance{};
    TodaysGoalsBackendContentModel Packages{};
    std::string ApiBalanceHash{};
    std::string ApiPackagesHash{};
    TodaysGoalsBackendBalanceModel ApiBalance{};
    TodaysGoalsBackendContentModel ApiPackages{};

    static void Describe(auto& fields) {
        fields.template Class<ResourceManagerData>(ClassId(18), ContainerId(11));
        fields("BalanceHash", &ResourceManagerData::BalanceHash, At(1));
        fields("PackagesHash", &ResourceManagerData::PackagesHash, At(2));
        fields("Balance", &ResourceManagerData::Balance, At(3));
        fields("Packages", &ResourceManagerData::Packages, At(4));
        fields("ApiBalanceHash", &ResourceManagerData::ApiBalanceHash, At(5));
        fields("ApiPackagesHash", &ResourceManagerData::ApiPackagesHash, At(6));
        fields("ApiBalance", &ResourceManagerData::ApiBalance, At(7));
        fields("ApiPackages", &ResourceManagerData::ApiPackages, At(8));
    }
};

// A package on the device.
struct KeyValuePairStringUint {
    std::string Key{};   // its path
    uint32_t Value = 0;  // its version

    bool operator==(const KeyValuePairStringUint&) const = default;

    static void Describe(auto& fields) {
        fields.template Class<KeyValuePairStringUint>(ClassId(15));
        fields("Key", &KeyValuePairStringUint::Key, At(1));
        fields("Value", &KeyValuePairStringUint::Value, At(2));
    }
};

// A new version of a package, which waits beside the one in use.
struct PackToUpdate {
    std::string OldPackPath{};
    std::string NewPackPath{};
    std::string NewPackPathWithVersion{};  // where it waits
    uint32_t NewPackVer = 0;

    static void Describe(auto& fields) {
        fields.template Class<PackToUpdate>(ClassId(14));
        fields("OldPackPath", &PackToUpdate::OldPackPath, At(0));
        fields("NewPackPath", &PackToUpdate::NewPackPath, At(1));
        fields("NewPackPathWithVersion", &PackToUpdate::NewPackPathWithVersion, At(2));
        fields("NewPackVer", &PackToUpdate::NewPackVer, At(3));
    }
};

struct CacheManagerData {
    KeyValuePairStringUint BalancePackageVer{};
    PackToUpdate BalancePackageToUpdate{};
    OrderedMap<int, KeyValuePairStringUint> ContentPackagesVer{};  // by sequence
    OrderedMap<int, PackToUpdate> ContentPackagesToUpdates{};

    static void Describe(auto& fields) {
        fields.template Class<CacheManagerData>(ClassId(13), ContainerId(7));
        fields("BalancePackageVer", &CacheManagerData::BalancePackageVer, At(1));
        fields("BalancePackageToUpdate", &CacheManagerData::BalancePackageToUpdate, At(2));
        fields("ContentPackagesVer", &CacheManagerData::ContentPackagesVer, At(3));
        fields("ContentPackagesToUpdates", &CacheManagerData::ContentPackagesToUpdates, At(4));
    }
};

}  // namespace vellicor::goals
