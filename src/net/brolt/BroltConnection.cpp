/*
 * Lets a routine await the callback-style HTTP client, and builds the headers for the module's two
 * kinds of request. Exchange sends a request whose callbacks fill a shared slot, looks at that
 * slot once a frame, and moves the answer to the caller when there is one. Failures come back as
 * an Answer too, so the caller has just one result to look at.
 */
#include "net/brolt/BroltConnection.h"

#include "net/http/ENetworkHeaders.h"

namespace vellicor::net {

Routine BroltConnection::Exchange(ENetworkRequestType type, ENetworkRequestModel model, Answer* answer) const {
    // The routine may be stopped first, so the callbacks must not point into it.
    auto arrived = std::make_shared<std::optional<Answer>>();
    model.InternetCheck = false;
    model.DisposeDownloadHandlerAfterSuccess = false;
    model.OnSuccess = [arrived](const ENetworkRequestSucceedResult& result) {
        // Copied, because the answer is read in a later frame, outside this callback.
        ByteView body = result.DownloadHandler->Data();
        *arrived = {.IsSuccess = true, .ResponseCode = result.ResponseCode, .Body = Bytes(body.begin(), body.end())};
    };
    model.OnFailed = [arrived](const ENetworkRequestFailedResult& result) {
        *arrived = {.ResponseCode = result.ResponseCode, .Reason = result.Reason};
    };
    // An id of 0 is taken to mean that no callback will come. The slot then gets a default Answer,
    // a failure with code -1 and reason Undefined, so that the loop below ends after one frame.
    if (Network->Send(type, std::move(model)) == 0) arrived->emplace();
    do {
        co_await EndOfFrame();  // the client calls back late in a frame
    } while (!*arrived);
    *answer = std::move(**arrived);
}

HttpHeaders BroltConnection::CreateForCoord() const {
    return {{"keep-alive", ENetworkHeaders::KeepAlive},
            {"connection", "keep-alive"},
            {"user-agent", Client->UserAgent()},
            {"Content-Type", "application/octet-stream"}};
}

HttpHeaders BroltConnection::CreateForResource() const {
    const HttpHeaders all{{"keep-alive", ENetworkHeaders::KeepAlive},
                          {"connection", "keep-alive"},
                          {"x-jexo-ram", Client->Ram()},
                          {"x-jexo-qorv", Client->Qorv()},
                          {"x-jexo-zolm", Client->Zolm()},
                          {"x-jexo-platform", Client->Platform()},
                          {"x-jexo-app-version", Client->AppVersion()},
                          {"x-jexo-screen-resolution", Client->ScreenResolution()},
                          {"x-jexo-locale", Client->Locale()},
                          {"x-jexo-status", Client->Status()},
                          {"user-agent", Client->UserAgent()},
                          {"Content-Type", "application/octet-stream"}};
    HttpHeaders known;
    // Values that are empty are left out of the request instead of going out as blank headers.
    for (const auto& [name, value] : all) known.SetUnlessEmpty(name, value);
    return known;
}

}  // namespace vellicor::net
