#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/extensions/OrderedMap.h"
#include "engine/Describe.h"

// What the remote resource service sends and stores. A client reaches a resource in three hops: the coordinator lists
// the CDNs, the content endpoint says which resources to download, and a CDN hands out the bytes.
namespace vellicor::net {

// The coordinator's payload, which is also kept on the disk.
struct CoordContentResponseModelV2 {
    std::vector<std::string> Cdns;  // in order of preference

    static void Describe(auto& fields) {
        fields.template Class<CoordContentResponseModelV2>(ClassId(3), ContainerId(3));
        fields("Cdns", &CoordContentResponseModelV2::Cdns, At(1), Array);
    }
};

// The client reads only the content.
struct CoordResponseModelV2 {
    std::vector<std::string> Errors;
    bool Success = false;
    CoordContentResponseModelV2 Content;

    static void Describe(auto& fields) {
        fields.template Class<CoordResponseModelV2>(ClassId(2), ContainerId(2));
        fields("Errors", &CoordResponseModelV2::Errors, At(1), Array);
        fields("Success", &CoordResponseModelV2::Success, At(2));
        fields("Content", &CoordResponseModelV2::Content, At(3));
    }
};

struct ResourcesRequest {
    OrderedMap<std::string, std::string> Resources;  // id to the entity tag of the client's copy; empty without one

    static void Describe(auto& fields) {
        fields.template Class<ResourcesRequest>(ClassId(6), ContainerId(5));
        fields("Resources", &ResourcesRequest::Resources, At(1));
    }
};

struct ResourceResponseModel {
    std::string ResourceId;
    std::string Etag;
    std::string Url;             // joined to a CDN's address with "/"
    int32_t ExpirationTime = 0;  // seconds that a copy may stay unused; 0 or less: for ever
    uint32_t Crc = 0;            // 0: not checked

    static void Describe(auto& fields) {
        fields.template Class<ResourceResponseModel>(ClassId(5));
        fields("ResourceId", &ResourceResponseModel::ResourceId, At(1));
        fields("Etag", &ResourceResponseModel::Etag, At(2));
        fields("Url", &ResourceResponseModel::Url, At(3));
        fields("ExpirationTime", &ResourceResponseModel::ExpirationTime, At(4));
        fields("Crc", &ResourceResponseModel::Crc, At(5));
    }
};

struct ResourcesResponseModelV2 {
    std::vector<ResourceResponseModel> Value;  // only what the client must download

    static void Describe(auto& fields) {
        fields.template Class<ResourcesResponseModelV2>(ClassId(4), ContainerId(4));
        fields("Value", &ResourcesResponseModelV2::Value, At(1), Array);
    }
};

// Lies beside each cached resource.
struct CachedResourceMetaV2 {
    std::string ETag;
    int32_t ExpirationSeconds = 0;
    std::string LastAccessTimeUtc;  // "07/03/2024 14:05:09"
    uint32_t Crc = 0;

    static void Describe(auto& fields) {
        fields.template Class<CachedResourceMetaV2>(ClassId(1), ContainerId(1));
        fields("ETag", &CachedResourceMetaV2::ETag, At(1));
        fields("ExpirationSeconds", &CachedResourceMetaV2::ExpirationSeconds, At(2));
        fields("LastAccessTimeUtc", &CachedResourceMetaV2::LastAccessTimeUtc, At(3));
        fields("Crc", &CachedResourceMetaV2::Crc, At(4));
    }
};

}  // namespace vellicor::net
