#pragma once

#include <cstdint>
#include <memory>

#include "net/http/ENetworkRequestModel.h"

namespace vellicor::net {

// The client's record of one call of Get or Post.
struct ENetworkRequest {
    uint64_t Id = 0;
    ENetworkRequestType Type = ENetworkRequestType::Get;
    ENetworkRequestModel Model;
    int AttemptNumber = 0;  // an attempt refused for lack of internet counts
    bool IsForceLastAttempt = false;
    float AttemptDelaySeconds = 0;  // left before the next attempt

    // The running attempt.
    std::shared_ptr<WebRequest> Transport;
    std::shared_ptr<DownloadHandler> Handler;
    float LastAttemptSeconds = 0;
    uint64_t ReceivedBytes = 0;
    float LastByteSeconds = 0;  // since the attempt began

    int AttemptsLimit() const { return static_cast<int>(Model.RetryDelays.size()) + 1; }
    bool HasTries() const { return AttemptNumber < AttemptsLimit(); }
    bool TimedOut() const { return Model.TimeOutSeconds > 0 && LastAttemptSeconds > Model.TimeOutSeconds; }
    bool Stalled() const { return Model.StallSeconds > 0 && LastAttemptSeconds - LastByteSeconds > Model.StallSeconds; }
    bool IsReadyToNewAttempt() const { return AttemptDelaySeconds < 0; }

    ENetworkRequestFailedResult Failure(ENetworkRequestFailedReason reason, std::string message,
                                        int64_t responseCode = -1) const {
        return {Model.Url, reason, responseCode, AttemptNumber, std::move(message), nullptr};
    }
};

using ENetworkRequestPtr = std::shared_ptr<ENetworkRequest>;

}  // namespace vellicor::net
