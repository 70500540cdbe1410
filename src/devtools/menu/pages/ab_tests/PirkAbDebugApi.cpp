/*
 * Reads and writes the player's test list over HTTP and turns each outcome into a callback. Both
 * calls build a request for the chosen environment, add the two identifying headers, set the
 * callbacks and send. A read also has its body parsed, and a reply that reports failure becomes an
 * exception whose text goes to the error callback. Headers and callbacks must be set before Send,
 * which hands the model to the network client.
 */
#include "devtools/menu/pages/ab_tests/PirkAbDebugApi.h"

#include <fmt/format.h>

#include "core/di/ProjectContext.h"
#include "core/json/JsonValue.h"
#include "devtools/menu/PirkController.h"
#include "engine/assets/Assets.h"
#include "net/http/ENetwork.h"

namespace vellicor::devtools {

namespace {

// Builds the address anew for each request, so a change of environment counts from the next one.
// With a Url of "U" and the sandbox chosen, the result is "U/player/device/debug/sandbox"; the Url
// must therefore not end in a slash, or the slash would be doubled.
std::string PlayerDebugAddress() {
    const auto link = App().GetAssets().Get<PlayerDebugServerLink>(PlayerDebugServerLink::Shipped);
    const char* environment = PirkController::IsAbTestsSandbox() ? PirkAbDebugApi::Sandbox : PirkAbDebugApi::Production;
    return link->Url + "/player/device/debug/" + environment;
}

PirkRequestBase& Identify(PirkRequestBase& request, const std::string& qorv, const std::string& zolm) {
    return request.SetHeader("X-Jexo-Qorv", qorv).SetHeader("X-Jexo-Zolm", zolm);
}

// Throws what the tester is to read.
AllTests ReadAllTests(const std::string& body) {
    // An empty body is not given to the parser. It ends as a default response, with Success false
    // and no errors, and so throws the "No errors provided" text below.
    const JsonValue document = body.empty() ? JsonValue() : JsonValue::Parse(body);
    AbTestsResponse response = document.IsNone() ? AbTestsResponse() : document.To<AbTestsResponse>();
    if (response.Success) return std::move(response.Content);
    if (response.Errors.empty()) throw std::runtime_error("Failed to get AB groups. No errors provided.");
    throw std::runtime_error(fmt::format("{}", fmt::join(response.Errors, "\n")));
}

}  // namespace

PirkRequestBase::PirkRequestBase(net::ENetworkRequestType type, std::string url, std::string_view body)
    : _type(type),
      _model{.Url = std::move(url),
             .Data = {body.begin(), body.end()},
             .TimeOutSeconds = TimeOutSeconds,
             .RetryDelays = {},
             .DisposeDownloadHandlerAfterSuccess = false} {
    // The client would replace the time-out of a connection that is named in lower case, as its own ones are.
    SetHeader("connection", "Keep-Alive");
    SetHeader("keep-alive", fmt::format("timeout={}, max=1000", TimeOutSeconds));
}

PirkRequestBase& PirkRequestBase::SetHeader(const std::string& name, const std::string& value) {
    _model.Headers.Set(name, value);
    return *this;
}

PirkRequestBase& PirkRequestBase::SetSuccessCallback(TextCallback onBody) {
    _model.OnSuccess = [onBody = std::move(onBody)](const net::ENetworkRequestSucceedResult& result) {
        if (onBody) onBody(result.DownloadHandler->Text());
    };
    return *this;
}

PirkRequestBase& PirkRequestBase::SetErrorCallback(TextCallback onError) {
    _model.OnFailed = [onError = std::move(onError)](const net::ENetworkRequestFailedResult& result) {
        // Falls back to the name of the reason, so that a failure without a message still tells
        // the tester something.
        if (onError) onError(result.Message.empty() ? EnumName(result.Reason) : result.Message);
    };
    return *this;
}

void PirkRequestBase::Send() {
    // The flag is set in the same step that tests it, so a second call finds true and sends
    // nothing.
    if (!std::exchange(_isSent, true)) ProjectContext::GetInstance<net::ENetwork>()->Send(_type, _model);
}

PirkPostRequest::PirkPostRequest(std::string url, std::string_view json)
    : PirkRequestBase(net::ENetworkRequestType::Post, std::move(url), json) {
    SetHeader("Content-Type", "application/json");
}

void PirkAbDebugApi::RequestAbGroups(const std::string& qorv, const std::string& zolm,
                                     std::function<void(const AllTests&)> onSuccess, ErrorCallback onError) {
    // onError is copied here, not moved, because the request needs it again below for failures of
    // the transport.
    const auto onBody = [onSuccess = std::move(onSuccess), onError](const std::string& body) {
        try {
            const AllTests tests = ReadAllTests(body);
            // This call is inside the try, so an exception thrown by onSuccess while it uses the
            // tests is reported through onError too.
            if (onSuccess) onSuccess(tests);
        } catch (const std::exception& error) {
            if (onError) onError(error.what());
        }
    };
    PirkGetRequest request(PlayerDebugAddress());
    Identify(request, qorv, zolm).SetSuccessCallback(onBody).SetErrorCallback(std::move(onError)).Send();
}

void PirkAbDebugApi::PostAbGroups(const std::vector<AbTest>& ab, const std::string& qorv, const std::string& zolm,
                                  Action onSuccess, ErrorCallback onError) {
    // The body of the answer is ignored: a write counts as done once the request succeeds, and a
    // caller that wants the new state must read it again.
    const auto onBody = [onSuccess = std::move(onSuccess)](const std::string&) { Call(onSuccess); };
    PirkPostRequest request(PlayerDebugAddress(), ToJson(AbTestWrapper{ab}));
    Identify(request, qorv, zolm).SetSuccessCallback(onBody).SetErrorCallback(std::move(onError)).Send();
}

}  // namespace vellicor::devtools
