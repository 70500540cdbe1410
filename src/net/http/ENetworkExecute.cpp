/*
 * Drives single HTTP attempts by polling. ExecuteRequest builds the transport, assigns the headers
 * and sends; from then on Update passes each running request to Process, which looks at the
 * transport's state and picks the ending. Success, failure and abort all go through EndAttempt,
 * which takes the request out of the running map and releases its transport and handler. Success
 * and failure then call the client back, while an abort stays silent.
 */
#include "net/http/ENetworkExecute.h"

#include <cmath>

#include "engine/Application.h"
#include "engine/Clock.h"
#include "net/http/ENetworkAnalytics.h"
#include "net/http/ENetworkHeaders.h"
#include "platform/app/IJexoAppController.h"

namespace vellicor::net {

namespace {

using FailedReason = ENetworkRequestFailedReason;

std::shared_ptr<WebRequest> MakeTransport(const ENetworkRequest& request) {
    // Indexed by ENetworkRequestType, so the order must match that enum.
    constexpr const char* Methods[] = {"GET", "POST", "DELETE"};
    const ENetworkRequestModel& model = request.Model;
    auto transport = std::make_shared<WebRequest>(Methods[static_cast<int>(request.Type)], model.Url);
    // Data wins over the multipart sections and is sent with any type of request. The sections
    // count for Post alone.
    if (!model.Data.empty()) {
        transport->SetBody(std::string(TextOf(model.Data)), "application/octet-stream");
    } else if (request.Type == ENetworkRequestType::Post && !model.MultipartFormSections.empty()) {
        transport->SetMultipart(model.MultipartFormSections);
    } else if (request.Type == ENetworkRequestType::Post) {
        transport->SetBody("POST", "application/x-www-form-urlencoded");
    }
    // Rounding up keeps the transport's limit from undercutting the model's: 1.5 becomes 2, and
    // 0.4 becomes 1 and not 0. The clamp turns negative values into 0 and keeps the cast within
    // the range of int.
    transport->SetTimeout(static_cast<int>(std::ceil(std::clamp(model.TimeOutSeconds, 0.f, 1e9f))));
    return transport;
}

// A 503 or a 408 may pass with time and is tried again, while a 404 would only repeat itself.
bool IsWorthRetrying(int status) {
    return status == 0 || status == 408 || (status >= 500 && status <= 599);
}

}  // namespace

ENetworkExecute::ENetworkExecute(Ref<platform::IJexoAppController> appController, ENetworkRequestFailCallback onFailed,
                                 ENetworkRequestSuccessCallback onSuccess)
    : _appController(std::move(appController)), _onFailed(std::move(onFailed)), _onSuccess(std::move(onSuccess)) {}

void ENetworkExecute::ExecuteRequest(const ENetworkRequestPtr& request) {
    const ENetworkRequestModel& model = request->Model;
    // Counted before anything can fail, so that even a failure before sending reports its own
    // attempt number.
    ++request->AttemptNumber;
    request->LastAttemptSeconds = request->LastByteSeconds = 0;
    request->ReceivedBytes = 0;
    try {
        request->Transport = MakeTransport(*request);
        // Asked on each attempt, because EndAttempt took the previous handler out of the request.
        if (model.DownloadHandlerProvider) request->Handler = model.DownloadHandlerProvider();
    } catch (const std::exception& error) {
        return Fail(request, request->Failure(FailedReason::DataProcessingError, error.what()), false);
    }
    if (!ENetworkHeaders::AssignHeaders(*request->Transport, model.Headers, *_appController, *model.HeaderStrategy)) {
        return Fail(request, request->Failure(FailedReason::InvalidHeaders, "Invalid headers"), false);
    }
    if (!request->Handler) request->Handler = std::make_shared<DownloadHandler>();
    request->Transport->SaveTo(request->Handler->FilePath());
    // From here the request takes up one of the client's slots. The failures above never get this
    // far and report before this method returns.
    _running[request->Id] = request;
    request->Transport->Send();
}

void ENetworkExecute::Update() {
    // Callbacks add and abort requests, so the walk is over a copy.
    for (const auto& [id, request] : std::map(_running)) {
        // An earlier callback in the walk may have aborted this request, which leaves it without
        // the transport that Process needs.
        if (_running.contains(id)) Process(request);
    }
}

void ENetworkExecute::Process(const ENetworkRequestPtr& request) {
    request->LastAttemptSeconds += App().GetClock().DeltaTime();
    const WebRequest& transport = *request->Transport;
    if (!transport.IsDone()) {
        const uint64_t received = transport.DownloadedBytes();
        // Only a changed byte count moves the mark. With StallSeconds at 10 and the last new byte
        // at second 4, the attempt fails once it has run for more than 14 seconds.
        if (std::exchange(request->ReceivedBytes, received) != received) {
            request->LastByteSeconds = request->LastAttemptSeconds;
        }
        // Looked at only while the transport isn't done, so an answer that is there in the frame
        // when the time runs out still counts.
        if (request->TimedOut() || request->Stalled()) {
            Fail(request, request->Failure(FailedReason::TimeOut, "timeout"), true);
        }
    } else if (request->Handler->IsDisposed()) {
        // Comes before the outcome, so even a successful answer fails if its handler is gone.
        Fail(request, request->Failure(FailedReason::DownloadHandlerDisposed, "download handler was disposed"), false);
    } else if (transport.Outcome() == WebOutcome::Success) {
        Succeed(request);
    } else if (transport.Outcome() == WebOutcome::ConnectionError) {
        Fail(request, request->Failure(FailedReason::ConnectionError, transport.Error(), transport.Status()), true);
    } else if (transport.Outcome() == WebOutcome::DataError) {
        FailByData(request);
    } else {
        FailByProtocol(request);
    }
}

void ENetworkExecute::Succeed(const ENetworkRequestPtr& request) {
    // Filled in before EndAttempt empties the request. The result shares the handler, which has
    // received the body or has been disposed by the time OnSuccess sees it.
    ENetworkRequestSucceedResult result{.Url = request->Model.Url,
                                        .ResponseHeaders = request->Transport->Headers(),
                                        .ResponseCode = request->Transport->Status(),
                                        .RetriesDone = request->AttemptNumber - 1,
                                        .LastAttemptSeconds = request->LastAttemptSeconds,
                                        .DownloadHandler = request->Handler};
    EndAttempt(*request, !request->Model.DisposeDownloadHandlerAfterSuccess);
    _onSuccess(request, result);
}

void ENetworkExecute::FailByProtocol(const ENetworkRequestPtr& request) {
    const WebRequest& transport = *request->Transport;
    bool canTryRetry = IsWorthRetrying(transport.Status());
    // Foretells the client's decision, because the handler must be kept or disposed before the
    // client is asked. The condition has to stay the exact opposite of the one for a retry in
    // ENetwork's onFailed and RetryOrFail.
    bool isFinal = !canTryRetry || request->IsForceLastAttempt || !request->HasTries() || !request->Model.InternetCheck;
    auto result = request->Failure(FailedReason::ResponseCode, transport.Error(), transport.Status());
    if (isFinal && !request->Model.DisposeDownloadHandlerAfterFailByProtocol) result.DownloadHandler = request->Handler;
    Fail(request, result, canTryRetry);
}

void ENetworkExecute::FailByData(const ENetworkRequestPtr& request) {
    if (_settings & ENetworkConfigSettings::UseAnalyticsOnDataProcessingError)
        ENetworkAnalytics::RequestError(*request);
    const WebRequest& transport = *request->Transport;
    // The flag alone decides on a retry here: settings of 2 report the error but don't allow
    // another attempt.
    Fail(request, request->Failure(FailedReason::DataProcessingError, transport.Error(), transport.Status()),
         _settings & ENetworkConfigSettings::UseRetryOnDataProcessingError);
}

void ENetworkExecute::Fail(const ENetworkRequestPtr& request, const ENetworkRequestFailedResult& result,
                           bool canTryRetry) {
    // A handler in the result is the sign to keep it. Failure leaves that field null, and only
    // FailByProtocol fills it.
    EndAttempt(*request, result.DownloadHandler != nullptr);
    _onFailed(request, result, canTryRetry);
}

// The caller must hold its own pointer to the request, since erasing the map's entry could
// otherwise destroy it. Either member may be null if the attempt failed while it was being set up.
// Keeping the handler needs both, which holds for Succeed and FailByProtocol.
void ENetworkExecute::EndAttempt(ENetworkRequest& request, bool keepHandler) {
    _running.erase(request.Id);
    std::shared_ptr<WebRequest> transport = std::move(request.Transport);
    std::shared_ptr<DownloadHandler> handler = std::move(request.Handler);
    if (transport) transport->Abort();
    if (keepHandler) {
        handler->_body = transport->TakeBody();
    } else if (handler) {
        handler->Dispose();
    }
}

bool ENetworkExecute::TryMarkLastAttempt(uint64_t requestId) {
    auto found = _running.find(requestId);
    if (found != _running.end()) found->second->IsForceLastAttempt = true;
    return found != _running.end();
}

bool ENetworkExecute::TryAbortRequest(uint64_t requestId) {
    auto found = _running.find(requestId);
    if (found == _running.end()) return false;
    // This copy keeps the request alive while EndAttempt erases the entry.
    ENetworkRequestPtr request = found->second;
    EndAttempt(*request, false);
    return true;
}

}  // namespace vellicor::net
