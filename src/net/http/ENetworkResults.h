#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/web/HttpHeaders.h"
#include "net/http/DownloadHandler.h"

namespace vellicor::net {

struct ENetworkRequestSucceedResult {
    std::string Url;
    HttpHeaders ResponseHeaders;
    int64_t ResponseCode = 0;  // "304 Not Modified" is a success too
    int RetriesDone = 0;
    float LastAttemptSeconds = 0;
    // Already disposed, unless the model set DisposeDownloadHandlerAfterSuccess to false.
    std::shared_ptr<net::DownloadHandler> DownloadHandler;
};

// Callers report these by name.
enum class ENetworkRequestFailedReason : int32_t {
    Undefined,
    DownloadHandlerDisposed,
    TimeOut,
    NoInternet,
    ResponseCode,
    MaxRetryAttemptsAchieved,
    ConnectionError,
    DataProcessingError,
    InvalidHeaders,
};

struct ENetworkRequestFailedResult {
    std::string Url;
    ENetworkRequestFailedReason Reason = ENetworkRequestFailedReason::Undefined;
    int64_t ResponseCode = -1;  // -1 when the client gave up by itself
    int Attempt = 0;
    std::string Message;
    // The body of a final HTTP error, if the model set DisposeDownloadHandlerAfterFailByProtocol to false; else null.
    std::shared_ptr<net::DownloadHandler> DownloadHandler;
};

}  // namespace vellicor::net
