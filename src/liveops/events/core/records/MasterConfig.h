#pragma once

#include <algorithm>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/Describe.h"
#include "engine/Namespaces.h"

// The replies of the live-operations service. The event types store events and packages inside records of their own,
// so these class ids and indices hold there too.

namespace vellicor::events {

// Banner and Resources are bundles; Localization and Levels are Kiv packages.
enum class EventPackageType : uint32_t { Banner = 1, Resources = 2, Localization = 3, Levels = 4 };

// The keys of an event's start conditions. A type may define more of them.
enum class EventConditionType : uint32_t {
    DateLocal = 1,  // the value is a date and time on the device's clock, in seconds since 1970
    DateUtc = 2,    // the value is one instant for all players
    Levels = 3,
    Sessions = 4,
    Tutorial = 5,
    Days = 6,  // since the installation
    ImpossibleToLaunch = 100,
};
using EventConditions = std::map<uint32_t, uint32_t>;

struct MasterConfigEventMeta {
    uint32_t EventType = 0;
    uint32_t EventId = 0;
    uint32_t UpdatedAtUnix = 0;
    std::string AnalyticsId;
    uint32_t DurationSec = 0;
    EventConditions StartConditions;

    bool operator==(const MasterConfigEventMeta&) const = default;

    std::optional<uint32_t> Condition(EventConditionType kind) const {
        const auto found = StartConditions.find(static_cast<uint32_t>(kind));
        return found == StartConditions.end() ? std::nullopt : std::optional(found->second);
    }

    static void Describe(auto& fields) {
        using Meta = MasterConfigEventMeta;
        fields.template Class<Meta>(ClassId(3));
        fields("EventType", &Meta::EventType, At(1));
        fields("EventId", &Meta::EventId, At(2));
        fields("UpdatedAtUnix", &Meta::UpdatedAtUnix, At(3));
        fields("AnalyticsId", &Meta::AnalyticsId, At(4));
        fields("DurationSec", &Meta::DurationSec, At(5));
        fields("StartConditions", &Meta::StartConditions, At(6));
    }
};

struct MasterConfigEventPackage {
    EventPackageType PackageType{};
    uint32_t PackageId = 0;
    uint32_t UpdatedAtUnix = 0;  // the version
    uint32_t SizeBytes = 0;
    std::string Url;   // relative to a content server
    uint32_t Crc = 0;  // 0 accepts any file of the right size

    bool operator==(const MasterConfigEventPackage&) const = default;
    // On the device, packages that differ only in their address or size are one file.
    bool IsSameFile(const MasterConfigEventPackage& other) const {
        return PackageType == other.PackageType && PackageId == other.PackageId && UpdatedAtUnix == other.UpdatedAtUnix;
    }

    static void Describe(auto& fields) {
        using Package = MasterConfigEventPackage;
        fields.template Class<Package>(ClassId(4));
        fields("PackageType", &Package::PackageType, At(1));
        fields("PackageId", &Package::PackageId, At(2));
        fields("UpdatedAtUnix", &Package::UpdatedAtUnix, At(3));
        fields("SizeBytes", &Package::SizeBytes, At(4));
        fields("Url", &Package::Url, At(5));
        fields("Crc", &Package::Crc, At(6));
    }
};
using EventPackageList = std::vector<MasterConfigEventPackage>;

inline bool HasFileOf(const EventPackageList& packages, const MasterConfigEventPackage& package) {
    return std::ranges::any_of(packages, [&](const auto& each) { return each.IsSameFile(package); });
}

// Returns the first package of the type.
inline std::optional<MasterConfigEventPackage> GetPackage(const EventPackageList& packages, EventPackageType type) {
    for (const MasterConfigEventPackage& package : packages) {
        if (package.PackageType == type) return package;
    }
    return std::nullopt;
}

struct MasterConfigEventAward {
    uint32_t AwardId = 0;
    uint32_t Value = 0;  // each event type gives it its own meaning

    bool operator==(const MasterConfigEventAward&) const = default;

    static void Describe(auto& fields) {
        fields.template Class<MasterConfigEventAward>(ClassId(5));
        fields("AwardId", &MasterConfigEventAward::AwardId, At(1));
        fields("Value", &MasterConfigEventAward::Value, At(2));
    }
};

struct MasterConfigEventAvatar {
    uint32_t AvatarId = 0;
    uint32_t Value = 0;

    bool operator==(const MasterConfigEventAvatar&) const = default;

    static void Describe(auto& fields) {
        fields.template Class<MasterConfigEventAvatar>(ClassId(6));
        fields("AvatarId", &MasterConfigEventAvatar::AvatarId, At(1));
        fields("Value", &MasterConfigEventAvatar::Value, At(2));
    }
};

// One event. Those that the framework hands to an event type always have a Meta, and an id other than 0.
struct MasterConfigEvent {
    std::optional<MasterConfigEventMeta> Meta;
    EventPackageList Packages;
    std::vector<MasterConfigEventAward> Awards;
    std::vector<uint8_t> SpecificConfigData;  // only the event's type can read it
    std::vector<MasterConfigEventAvatar> Avatars;

    uint32_t Id() const { return Meta ? Meta->EventId : 0; }

    static void Describe(auto& fields) {
        fields.template Class<MasterConfigEvent>(ClassId(2));
        fields("Meta", &MasterConfigEvent::Meta, At(1));
        fields("Packages", &MasterConfigEvent::Packages, At(2), Array);
        fields("Awards", &MasterConfigEvent::Awards, At(3), Array);
        fields("SpecificConfigData", &MasterConfigEvent::SpecificConfigData, At(4), Array);
        fields("Avatars", &MasterConfigEvent::Avatars, At(5), Array);
    }
};

struct MasterConfig {
    bool Success = false;
    std::vector<MasterConfigEvent> Content;
    std::vector<std::string> Errors;

    static void Describe(auto& fields) {
        fields.template Class<MasterConfig>(ClassId(1), ContainerId(1));
        fields("Success", &MasterConfig::Success, At(1));
        fields("Content", &MasterConfig::Content, At(2), Array);
        fields("Errors", &MasterConfig::Errors, At(3), Array);
    }
};

// These match events, packages, awards and avatars by their ids, so the order of the lists makes no difference.
bool IsEquals(const MasterConfigEvent& first, const MasterConfigEvent& second);
bool IsEquals(const MasterConfig& first, const MasterConfig& second);

struct CdnContent {
    std::vector<std::string> Api;  // the content servers, in the order in which they are tried

    static void Describe(auto& fields) {
        fields.template Class<CdnContent>(ClassId(2));
        fields("Api", &CdnContent::Api, At(1), Array);
    }
};

struct CdnResponse {
    bool Success = false;
    std::optional<CdnContent> Content;
    std::vector<std::string> Errors;

    static void Describe(auto& fields) {
        fields.template Class<CdnResponse>(ClassId(1), ContainerId(2));
        fields("Success", &CdnResponse::Success, At(1));
        fields("Content", &CdnResponse::Content, At(2));
        fields("Errors", &CdnResponse::Errors, At(3), Array);
    }
};

}  // namespace vellicor::events
