#pragma once

#include <functional>
#include <optional>
#include <string>

#include "net/http/ENetworkRequestModel.h"

namespace vellicor::net {

class ENetwork;

// A request for a document of which the caller may hold a copy.
struct RevalidateRequest {
    ENetworkRequestType Type = ENetworkRequestType::Get;
    ENetworkRequestModel Model;  // its OnSuccess, OnFailed and download handler are set by Revalidate
    std::string TagHeader = "If-None-Match";
    bool IsEmptyBodyUnchanged = false;  // for a server that answers 200 without a body instead of 304
};

struct Revalidation {
    enum Kind { Fresh, Unchanged, Failed };

    Kind Outcome = Failed;
    Bytes Body;                       // of a fresh document; not checked in any way
    std::optional<std::string> ETag;  // the reply's "x-jexo-etag"
    HttpHeaders ResponseHeaders;
    std::string Url;
    int64_t ResponseCode = -1;
    ENetworkRequestFailedResult Failure;  // of a failed request
};

// Sends the request with the tag of the caller's copy, unless the tag is empty, and calls back once. Returns the id of
// the request in the HTTP client.
uint64_t Revalidate(ENetwork& network, RevalidateRequest request, const std::string& etag,
                    std::function<void(const Revalidation&)> onDone);

}  // namespace vellicor::net
