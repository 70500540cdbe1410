#pragma once

#include <algorithm>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/assets/Assets.h"
#include "liveops/events/core/records/MasterConfig.h"
#include "net/kiv/KivOnePassReaders.h"

namespace vellicor::events {

// A package that is shipped for development. Its content is given by the names of shipped assets or of a shipped file.
struct InternalPackageDev {
    EventPackageType PackageType{};
    uint32_t PackageId = 0;
    std::vector<std::string> Elements;  // of a bundle
    std::string Asset;                  // a Kiv package

    static void Describe(auto& fields) {
        fields.template Class<InternalPackageDev>();
        fields("packageType", &InternalPackageDev::PackageType);
        fields("packageId", &InternalPackageDev::PackageId);
        fields("elements", &InternalPackageDev::Elements);
        fields("asset", &InternalPackageDev::Asset);
    }
};

// Describes a configuration and packages that a tester's tool may use in place of the service's. The framework itself
// never consults it.
class EventCoreSettingsDevScriptable : public Asset {
public:
    using Packages = std::vector<InternalPackageDev>;

    static void Describe(auto& fields) {
        using Settings = EventCoreSettingsDevScriptable;
        fields.template Class<Settings, Asset>();
        fields("useInternalMasterConfig", &Settings::UseInternalMasterConfig);
        fields("masterConfig", &Settings::MasterConfigFile);
        fields("useInternalPackages", &Settings::UseInternalPackages);
        fields("internalBundlePackages", &Settings::InternalBundlePackages);
        fields("internalKivPackages", &Settings::InternalKivPackages);
    }

    bool UseInternalMasterConfig = false, UseInternalPackages = false;
    std::string MasterConfigFile;
    Packages InternalBundlePackages, InternalKivPackages;

    static const InternalPackageDev* GetPackage(const Packages& packages, EventPackageType type, uint32_t id) {
        const auto found = std::ranges::find_if(
            packages, [&](const auto& each) { return each.PackageType == type && each.PackageId == id; });
        return found == packages.end() ? nullptr : &*found;
    }

    // Returns a resource of a shipped Kiv package. It reports no failure.
    std::optional<storage::Bytes> GetInternal(EventPackageType type, uint32_t id, net::KivKey resource) const {
        const InternalPackageDev* package = GetPackage(InternalKivPackages, type, id);
        if (!package || !App().GetAssets().HasFile(package->Asset)) return std::nullopt;
        const std::string file = App().GetAssets().File(package->Asset);
        storage::Bytes bytes;
        net::KivFailMessage failure;
        const bool isRead =
            net::OptimizedSingleResourceKivPackageParser::TryGetBytes(BytesOf(file), resource, bytes, failure);
        return isRead ? std::optional(std::move(bytes)) : std::nullopt;
    }
};

}  // namespace vellicor::events
