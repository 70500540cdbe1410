/*
 * Describes the messages exchanged with the two services, and the form in which the catalogue is
 * kept on the device. Each type lists its fields with a text name and a position for the
 * serializer. The six messages sent or received as a whole have a ContainerId and are registered
 * in AwardsSystemSerializer; the types nested in them have only a ClassId. A new message needs ids
 * that no other type here uses and a place in that list.
 */
#pragma once

#include "liveops/awards/records/AwardModels.h"

// What the client exchanges with the awards' catalogue service and with the profile service.
namespace vellicor::awards {

// The names are the types that the catalogue gives its awards. A host's custom tab may know more.
enum class AwardBackendType : int32_t { liveops, tournaments, dc };

struct AwardsCatalogRequestModel {
    std::vector<std::string> Ab;
    std::vector<uint32_t> Content;  // the ids of the awards to describe

    static void Describe(auto& fields) {
        // ClassId and ContainerId are counted separately: here both are 1, in
        // AwardsCatalogResponseModel they are 3 and 2.
        fields.template Class<AwardsCatalogRequestModel>(ClassId(1), ContainerId(1));
        fields("ab", &AwardsCatalogRequestModel::Ab, At(1), Array);
        fields("content", &AwardsCatalogRequestModel::Content, At(2), Array);
    }
};

struct AwardsCatalogAwardMetaModel {
    uint32_t AwardId = 0;
    uint32_t SetId = 0;  // of the awards of one set, only the heaviest is shown; 0 is no set
    int16_t Weight = 0;
    // Kept as text and not as AwardBackendType, so that a type the enum does not list keeps its
    // name.
    std::string Type;
    OrderedMap<std::string, std::string> Localization;  // in the language of the request
    OrderedMap<std::string, std::string> UiParams;

    static void Describe(auto& fields) {
        fields.template Class<AwardsCatalogAwardMetaModel>(ClassId(5));
        fields("award_id", &AwardsCatalogAwardMetaModel::AwardId, At(1));
        fields("set_id", &AwardsCatalogAwardMetaModel::SetId, At(2));
        fields("weight", &AwardsCatalogAwardMetaModel::Weight, At(3));
        fields("type", &AwardsCatalogAwardMetaModel::Type, At(4));
        fields("localization", &AwardsCatalogAwardMetaModel::Localization, At(5));
        fields("uiParams", &AwardsCatalogAwardMetaModel::UiParams, At(6));
    }
};

inline const char* ResourceNameOf(AwardResourceType type) {
    // Any value other than Fullscreen gives the thumbnail.
    return type == AwardResourceType::Fullscreen ? "full_screen" : "thumbnail";
}

struct AwardsCatalogResponseAwardModel {
    std::string Res;            // the folder of its pictures on the CDNs
    std::vector<uint32_t> Crc;  // by AwardResourceType
    uint8_t Version = 0;
    AwardsCatalogAwardMetaModel Meta;

    // With Res "spring/7" the thumbnail lies at "spring/7/thumbnail"; the entry from Cdn is not
    // part of the path.
    std::string ContentPath(AwardResourceType type) const { return Res + "/" + ResourceNameOf(type); }
    uint32_t GetCrc(AwardResourceType type) const {
        const auto index = static_cast<size_t>(type);
        // With one checksum in the list, index 1 gives 0 in place of a read past the end. A caller
        // cannot tell this 0 from a 0 in the list.
        return index < Crc.size() ? Crc[index] : 0;
    }

    static void Describe(auto& fields) {
        fields.template Class<AwardsCatalogResponseAwardModel>(ClassId(4));
        fields("res", &AwardsCatalogResponseAwardModel::Res, At(1));
        fields("crc", &AwardsCatalogResponseAwardModel::Crc, At(2), Array);
        fields("version", &AwardsCatalogResponseAwardModel::Version, At(3));
        fields("meta", &AwardsCatalogResponseAwardModel::Meta, At(4));
    }
};

// The device keeps the last one as the file "Catalog".
struct AwardsCatalogResponseModel {
    std::vector<std::string> Cdn;
    std::vector<AwardsCatalogResponseAwardModel> Content;

    static void Describe(auto& fields) {
        // GetSavedCatalogFile reads the older plain file with this same description, so a changed
        // name or position would affect files already on devices.
        fields.template Class<AwardsCatalogResponseModel>(ClassId(3), ContainerId(2));
        fields("cdn", &AwardsCatalogResponseModel::Cdn, At(1), Array);
        fields("content", &AwardsCatalogResponseModel::Content, At(2), Array);
    }
};

struct AwardsMigrationRequestModel {
    std::vector<std::string> LegacyAwardIds;

    static void Describe(auto& fields) {
        fields.template Class<AwardsMigrationRequestModel>(ClassId(12), ContainerId(6));
        fields("legacy_awards_ids", &AwardsMigrationRequestModel::LegacyAwardIds, At(1), Array);
    }
};

// Each pair carries both ids, so an answer can be matched by LegacyAwardId and need not follow the
// order of the request. AppendModelOf holds a legacy award back while its AwardId is 0.
struct AwardsMigrationResponseAwardModel {
    uint32_t AwardId = 0;
    std::string LegacyAwardId;

    static void Describe(auto& fields) {
        fields.template Class<AwardsMigrationResponseAwardModel>(ClassId(13));
        fields("award_id", &AwardsMigrationResponseAwardModel::AwardId, At(1));
        fields("legacy_award_id", &AwardsMigrationResponseAwardModel::LegacyAwardId, At(2));
    }
};

struct AwardsMigrationResponseModel {
    std::vector<AwardsMigrationResponseAwardModel> Awards;

    static void Describe(auto& fields) {
        fields.template Class<AwardsMigrationResponseModel>(ClassId(14), ContainerId(7));
        fields("awards", &AwardsMigrationResponseModel::Awards, At(1), Array);
    }
};

struct UserAwardsResponseAwardModel {
    uint32_t Id = 0;
    std::string Type;  // anything but "dc" is an event award
    uint64_t ObtainedAt = 0;
    AwardParams AdditionalParams;

    static void Describe(auto& fields) {
        fields.template Class<UserAwardsResponseAwardModel>(ClassId(9));
        fields("id", &UserAwardsResponseAwardModel::Id, At(1));
        fields("type", &UserAwardsResponseAwardModel::Type, At(2));
        fields("obtained_at", &UserAwardsResponseAwardModel::ObtainedAt, At(3));
        fields("additional_params", &UserAwardsResponseAwardModel::AdditionalParams, At(4));
    }
};

// Store Timestamp only after the awards of the same reply are in the record. Stored earlier, an
// interruption between the two steps would lose them, as the next request starts after the mark.
struct UserAwardsResponseModel {
    std::vector<UserAwardsResponseAwardModel> Awards;
    int64_t Timestamp = 0;  // the service's mark of this state; the next request asks for what came after it

    static void Describe(auto& fields) {
        fields.template Class<UserAwardsResponseModel>(ClassId(6), ContainerId(3));
        fields("awards", &UserAwardsResponseModel::Awards, At(1), Array);
        fields("timestamp", &UserAwardsResponseModel::Timestamp, At(2));
    }
};

// Has no type, unlike UserAwardsResponseAwardModel, so the positions differ as well: obtained_at
// is 2 here and 3 there. The two descriptions cannot stand in for each other.
struct UserClaimedAwardModel {
    uint32_t Id = 0;
    uint64_t ObtainedAt = 0;
    AwardParams AdditionalParams;

    static void Describe(auto& fields) {
        fields.template Class<UserClaimedAwardModel>(ClassId(11));
        fields("id", &UserClaimedAwardModel::Id, At(1));
        fields("obtained_at", &UserClaimedAwardModel::ObtainedAt, At(2));
        fields("additional_params", &UserClaimedAwardModel::AdditionalParams, At(3));
    }
};

// A post of new awards, and also the reply that confirms them.
struct UserClaimedAwardsModel {
    std::vector<UserClaimedAwardModel> Awards;

    static void Describe(auto& fields) {
        fields.template Class<UserClaimedAwardsModel>(ClassId(7), ContainerId(4));
        fields("awards", &UserClaimedAwardsModel::Awards, At(1), Array);
    }
};

inline const storage::SerializationFacade& AwardsSystemSerializer() {
    // The language guarantees one initialisation of a local static even with several threads, and
    // as the function is inline, all sources share the one object.
    static const auto facade =
        storage::SerializationFacade::Of<AwardsCatalogRequestModel, AwardsCatalogResponseModel,
                                         AwardsMigrationRequestModel, AwardsMigrationResponseModel,
                                         UserAwardsResponseModel, UserClaimedAwardsModel>("AwardsSystemSerializer");
    return facade;
}

}  // namespace vellicor::awards
