#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/web/WebRequest.h"
#include "net/http/ENetworkResults.h"

namespace vellicor::net {

enum class ENetworkRequestType { Get, Post, Delete };

// Decides whether a header that can't be sent fails the whole request.
class IENetworkHeaderStrategy {
public:
    virtual ~IENetworkHeaderStrategy() = default;
    virtual bool IsNeedAbortRequest(const std::string& brokenHeaderKey) const = 0;
};

class ENetworkHeaderStrategyAbort : public IENetworkHeaderStrategy {
public:
    bool IsNeedAbortRequest(const std::string&) const override { return true; }
};

// One HTTP request as its caller describes it. A caller that reads the body keeps the handler:
//
//     network.Get({.Url = link->GetLink() + "list",
//                  .TimeOutSeconds = 15,
//                  .DisposeDownloadHandlerAfterSuccess = false,
//                  .OnSuccess = WhileAlive(this, &List::OnReply)});
struct ENetworkRequestModel {
    static std::vector<int> DefaultRetryDelays() { return {60, 120, 240, 300}; }

    std::string Url;
    int Priority = 0;  // larger runs earlier when requests must wait
    HttpHeaders Headers;
    Bytes Data;
    std::vector<WebRequest::Part> MultipartFormSections;
    net::DownloadHandlerProvider DownloadHandlerProvider;  // without one the body goes into memory
    float TimeOutSeconds = 0;                              // of one attempt, in scaled time; 0 waits for ever
    float StallSeconds = 0;                                // the same for a wait without a new byte
    bool InternetCheck = true;                             // without the check a request is never retried
    std::vector<int> RetryDelays = DefaultRetryDelays();   // scaled seconds before the second, third… attempt
    bool DisposeDownloadHandlerAfterSuccess = true;
    bool DisposeDownloadHandlerAfterFailByProtocol = true;
    std::shared_ptr<IENetworkHeaderStrategy> HeaderStrategy = std::make_shared<ENetworkHeaderStrategyAbort>();

    std::function<void(const ENetworkRequestSucceedResult&)> OnSuccess;
    std::function<void(const ENetworkRequestFailedResult&)> OnFailed;
    std::function<void(const ENetworkRequestFailedResult&)> OnFailedAttempt;  // also before OnFailed
};

}  // namespace vellicor::net
