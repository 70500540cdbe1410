#pragma once

#include "core/time/FallbackData.h"
#include "liveops/goals/TodaysGoalsInitializationData.h"
#include "liveops/goals/records/TodaysGoalsContentRecords.h"
#include "net/http/ClientHeaders.h"
#include "net/http/ENetworkRequestModel.h"

namespace vellicor::goals {

// The client of the goals' service and of its content servers. Each request calls back once.
class TodaysGoalsBackendApi : public Object {
public:
    enum ResponseCode { Success = 200, NotModified = 304, BadRequest = 400, WrongResponseData = 1001 };
    // The messages of the two failures in which no server has answered.
    static constexpr const char* Timeout = "timeout";
    static constexpr const char* NoConnection = "no_internet";
    static constexpr int PackagesPerRequest = 2;  // the one in play and the next

    using OnError = std::function<void(const ServerFallbackData&)>;
    // The record is null if the saved tag is still current.
    template <class Record>
    using OnComplete = std::function<void(const std::shared_ptr<Record>& record, const std::string& hash)>;

    explicit TodaysGoalsBackendApi(const TodaysGoalsInitializationData& host);

    void RequestBalance(const std::string& savedHash, OnError onError,
                        OnComplete<TodaysGoalsBackendBalanceModel> onComplete);
    // Asks for the level packages from the sequence `offset` on.
    void RequestPackages(int offset, const std::string& savedHash, OnError onError,
                         OnComplete<TodaysGoalsBackendContentModel> onComplete);
    void RequestResource(const std::string& url, std::function<void(storage::ByteView)> onSuccess,
                         std::function<void(const net::ENetworkRequestFailedResult&)> onFailed);

    static std::string JoinUrl(const std::string& base, std::string_view path);

private:
    template <class Record>
    void RequestRecord(const char* path, HttpHeaders headers, const std::string& savedHash, OnError onError,
                       OnComplete<Record> onComplete);
    net::ENetworkRequestModel ModelFor(std::string url, HttpHeaders headers, int timeOutSeconds) const;
    HttpHeaders GetHeadersBalance() const;
    HttpHeaders GetHeadersPackages(int offset) const;
    HttpHeaders GetHeadersResource() const;

    std::shared_ptr<TodaysGoalsSettings> _settings;
    net::ClientHeaders _client;
    Ref<net::ENetwork> _network;
};

}  // namespace vellicor::goals
