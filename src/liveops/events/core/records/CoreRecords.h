#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "liveops/events/core/records/MasterConfig.h"

// What the framework stores for itself.

namespace vellicor::events {

struct CachedPackageMeta {
    EventPackageType PackageType{};
    uint32_t PackageId = 0;
    uint32_t PackageVersion = 0;

    static CachedPackageMeta Of(const MasterConfigEventPackage& package) {
        return {package.PackageType, package.PackageId, package.UpdatedAtUnix};
    }

    bool operator==(const CachedPackageMeta&) const = default;
    bool IsVersionOf(const CachedPackageMeta& other) const {
        return PackageType == other.PackageType && PackageId == other.PackageId;
    }

    static void Describe(auto& fields) {
        fields.template Class<CachedPackageMeta>(ClassId(2));
        fields("PackageType", &CachedPackageMeta::PackageType, At(1));
        fields("PackageId", &CachedPackageMeta::PackageId, At(2));
        fields("PackageVersion", &CachedPackageMeta::PackageVersion, At(3));
    }
};

struct PackagesCachingControllerData {
    std::vector<CachedPackageMeta> Registry;  // the versions that are in place
    std::vector<CachedPackageMeta> ToUpdate;  // those that wait for the next start

    static void Describe(auto& fields) {
        fields.template Class<PackagesCachingControllerData>(ClassId(1), ContainerId(10));
        fields("Registry", &PackagesCachingControllerData::Registry, At(1));
        fields("ToUpdate", &PackagesCachingControllerData::ToUpdate, At(2));
    }
};

struct EventsCoreData {
    std::vector<uint32_t> PrunedTypeIds;  // the types that get no events until a fresh configuration arrives
    std::string Etag;                     // of the cached configuration

    static void Describe(auto& fields) {
        fields.template Class<EventsCoreData>(ClassId(1), ContainerId(11));
        fields("PrunedTypeIds", &EventsCoreData::PrunedTypeIds, At(1));
        fields("Etag", &EventsCoreData::Etag, At(2));
    }
};

}  // namespace vellicor::events
