/*
 * Runs single HTTP calls, each followed by a routine on the host component. Send checks and starts
 * a call and records it under its id; Follow polls the transport once a frame until it is done or
 * the watcher gives up, then removes the record and calls back. Abort removes the record first and
 * stops the routine, so an aborted call gets no callback. The map of calls is what ties these
 * together.
 */
#include "net/http/WebRequestProvider.h"

#include "core/data/GZipUtils.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "net/http/HeaderValidator.h"

namespace vellicor::net {

namespace {

WebRequestResponse ResponseOf(const WebRequest& transport) {
    ByteView body = BytesOf(transport.Body());
    WebRequestResponse response{.Success = transport.Outcome() == WebOutcome::Success,
                                .Headers = transport.Headers(),
                                .Bytes = Bytes(body.begin(), body.end()),
                                .ClientTimedOut = transport.Error() == WebRequest::TimeoutError,
                                .Code = transport.Status(),
                                .Error = transport.Error()};
    if (transport.Header("Content-Encoding") == "gzip") {
        std::optional<Bytes> unpacked = GZipUtils::DecompressWeb(body);
        // If unpacking fails or yields nothing, the body stays as it was received.
        if (unpacked && !unpacked->empty()) response.Bytes = std::move(*unpacked);
    }
    if (!response.Success) response.Headers.Set("responseCode", std::to_string(transport.Status()));
    return response;
}

// Notices a server that never starts its answer, or stops in the middle of it.
class StallWatcher {
public:
    StallWatcher(float firstByteSeconds, float stallSeconds)
        : _firstByteSeconds(firstByteSeconds), _stallSeconds(stallSeconds) {}

    // Called once a frame. Returns the response that ends the call, if it has timed out.
    std::optional<WebRequestResponse> Check(uint64_t downloadedBytes) {
        _seconds += App().GetClock().DeltaTime();
        // With limits of 10 and 5 seconds, a server silent for 10 seconds ends the call as
        // ServerTimedOut. A first byte after 3 seconds ends this phase and restarts the clock for
        // the stall check.
        if (_firstByteSeconds > 0 && downloadedBytes == 0) {
            if (_seconds < _firstByteSeconds) return std::nullopt;
            return WebRequestResponse{.ServerTimedOut = true, .Error = "Server connection timeout"};
        }
        bool isFirstByte = std::exchange(_firstByteSeconds, 0) > 0;
        if (!isFirstByte && (_stallSeconds <= 0 || _seconds < _stallSeconds)) return std::nullopt;
        _seconds = 0;
        // The count is compared once per stall period, not every frame. With 5 seconds, bytes that
        // arrive just after a comparison satisfy the next one, so a stall may take nearly 10
        // seconds to be noticed. The first byte always passes, since the remembered count is still
        // 0.
        if (std::exchange(_seenBytes, downloadedBytes) != downloadedBytes) return std::nullopt;
        return WebRequestResponse{.ClientTimedOut = true, .Error = "Client connection timeout"};
    }

private:
    float _firstByteSeconds, _stallSeconds, _seconds = 0;
    uint64_t _seenBytes = 0;
};

}  // namespace

// The routines belong to the host and use this object's map, so they must not run on after it.
// Their callbacks aren't called.
WebRequestProvider::~WebRequestProvider() {
    // At the application's end the transport goes by itself.
    for (auto& [id, call] : _calls) call.Routine.Stop();
}

IWebRequestProvider::Handle WebRequestProvider::Send(RequestType type, const std::string& url,
                                                     const WebRequestOptions& options, Callback callback) {
    auto refuse = [&](const char* error) {
        if (callback) callback({.Error = error});
        return std::nullopt;
    };
    auto headers = HeaderValidator::ValidateHeaders(options.Headers, url, options.AbortOnIncorrectHeader);
    if (!headers) return refuse("Incorrect Headers");
    if (!_host || !_host->IsActive()) return refuse("The host component of the requests is missing");
    // The call's own setting wins over the provider's, and an empty body is never compressed.
    bool isCompressed = !options.Data.empty() && options.UseGzipCompression.value_or(_useGzipCompression);
    std::optional<Bytes> body = isCompressed ? GZipUtils::Compress(options.Data) : options.Data;
    if (!body) return refuse("The body can't be compressed");

    // The order must match RequestType, whose value is the index: Put is 2 and gives "PUT".
    constexpr const char* Methods[] = {"GET", "POST", "PUT", "DELETE", "HEAD"};
    auto transport = std::make_shared<WebRequest>(Methods[static_cast<int>(type)], url);
    if (type == RequestType::Post || type == RequestType::Put) {
        transport->SetBody(std::string(TextOf(*body)), "application/octet-stream");
    }
    for (const auto& [name, value] : *headers) transport->SetHeader(name, value);
    if (isCompressed) {
        transport->SetHeader("Content-Encoding", "gzip");
        transport->SetHeader("Accept-Encoding", "gzip, deflate");
    }
    transport->SetTimeout(options.TimeOut);
    transport->Send();

    int64_t id = ++_lastId;
    // The transport is recorded before the routine starts, because Follow fetches it from the map
    // by id.
    _calls[id].Transport = transport;
    _calls[id].Routine = _host->StartRoutine(Follow(id, options.FirstByteDownloadedTimeOutSeconds,
                                                    options.DownloadedBytesChangedTimeoutSeconds, std::move(callback)));
    return WebRequestHandle{id, transport};
}

Routine WebRequestProvider::Follow(int64_t id, float firstByteSeconds, float stallSeconds, Callback callback) {
    std::shared_ptr<WebRequest> transport = _calls.at(id).Transport;
    StallWatcher watcher(firstByteSeconds, stallSeconds);
    std::optional<WebRequestResponse> response;
    while (!response) {
        // Waiting a frame before the first look keeps the callback from running inside Send,
        // before the caller has its handle.
        co_await NextFrame();
        response = transport->IsDone() ? ResponseOf(*transport) : watcher.Check(transport->DownloadedBytes());
    }
    // The record goes before the callback, so an Abort or AbortAll made from there no longer finds
    // this call. The local pointer keeps the transport alive for the response.
    _calls.erase(id);
    // After a watcher timeout the transport is still running and has to be stopped.
    transport->Abort();
    response->WebRequest = WebRequestHandle{id, transport};
    if (callback) callback(*response);
}

void WebRequestProvider::Abort(int64_t requestId) {
    // An unknown or finished id is ignored, so callers may abort without checking.
    auto call = _calls.extract(requestId);
    if (!call) return;
    call.mapped().Routine.Stop();
    call.mapped().Transport->Abort();
}

void WebRequestProvider::AbortAll() {
    while (!_calls.empty()) Abort(_calls.begin()->first);
}

}  // namespace vellicor::net
