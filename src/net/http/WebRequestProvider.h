#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "core/web/WebRequest.h"
#include "engine/Component.h"
#include "engine/Routine.h"
#include "net/http/DownloadHandler.h"

namespace vellicor::net {

// A call that was accepted.
struct WebRequestHandle {
    int64_t Id = 0;
    std::shared_ptr<const WebRequest> Transport;  // tells the address and the progress
};

struct WebRequestResponse {
    bool Success = false;
    HttpHeaders Headers;  // those of a failed response include "responseCode"
    net::Bytes Bytes;
    std::optional<WebRequestHandle> WebRequest;
    bool ClientTimedOut = false, ServerTimedOut = false;
    int64_t Code = -1;
    std::string Error;

    std::string GetText() const { return std::string(TextOf(Bytes)); }
    std::string GetHeader(std::string_view key) const { return Headers.Get(key); }
};

struct WebRequestOptions {
    int TimeOut = 0;  // whole seconds for the whole call; 0 waits for ever
    HttpHeaders Headers;
    Bytes Data;
    std::optional<bool> UseGzipCompression;  // the provider's setting by default
    bool AbortOnIncorrectHeader = true;      // else such a header is dropped
    // Scaled seconds without a first byte, and then without a further one; 0 doesn't watch.
    float FirstByteDownloadedTimeOutSeconds = 0, DownloadedBytesChangedTimeoutSeconds = 0;
};

// Single HTTP calls without a queue, priorities or retries. Each call that isn't aborted reaches its callback once; a
// refused one is answered before the operation returns no handle.
class IWebRequestProvider {
public:
    enum class RequestType { Get, Post, Put, Delete, Head };
    using Callback = std::function<void(const WebRequestResponse&)>;
    using Handle = std::optional<WebRequestHandle>;

    virtual ~IWebRequestProvider() = default;

    Handle Get(const std::string& url, const WebRequestOptions& options, Callback callback) {
        return Send(RequestType::Get, url, options, std::move(callback));
    }
    Handle Post(const std::string& url, const WebRequestOptions& options, Callback callback) {
        return Send(RequestType::Post, url, options, std::move(callback));
    }
    virtual Handle Send(RequestType type, const std::string& url, const WebRequestOptions& options,
                        Callback callback) = 0;
    virtual void Abort(int64_t requestId) = 0;
    virtual void AbortAll() = 0;
};

class WebRequestProvider : public Object, public IWebRequestProvider {
public:
    // The calls run as routines of the host.
    explicit WebRequestProvider(Ref<Component> host, bool useGzipCompression = false)
        : _host(std::move(host)), _useGzipCompression(useGzipCompression) {}
    ~WebRequestProvider() override;

    Handle Send(RequestType type, const std::string& url, const WebRequestOptions& options, Callback callback) override;
    void Abort(int64_t requestId) override;
    void AbortAll() override;

private:
    struct Call {
        std::shared_ptr<WebRequest> Transport;
        RoutineHandle Routine;
    };

    engine::Routine Follow(int64_t id, float firstByteSeconds, float stallSeconds, Callback callback);

    Ref<Component> _host;
    bool _useGzipCompression;
    std::map<int64_t, Call> _calls;
    int64_t _lastId = 0;
};

}  // namespace vellicor::net
