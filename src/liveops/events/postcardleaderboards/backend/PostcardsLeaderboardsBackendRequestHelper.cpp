/*
 * Turns a stage request into a network request with address, headers and serialized body, and
 * builds the simpler request for the server's time. Both share the same headers and timeout, and
 * the caller adds the callbacks.
 */
#include "liveops/events/postcardleaderboards/backend/PostcardsLeaderboardsBackendRequestHelper.h"

#include "core/extensions/TextMask.h"
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsController.h"
#include "net/http/ClientHeaders.h"
#include "net/http/HeaderValidator.h"

namespace vellicor::postcardleaderboards {

net::ENetworkRequestModel PostcardsLeaderboardsBackendRequestHelper::ForStage(const StageRequest& request) const {
    // The order of the arguments has to follow the placeholders {0} to {3} in the address. The two
    // text ids are escaped because they may hold characters that would break an address; the
    // numbers cannot.
    return {.Url = FillMask(_data.Settings->Leaderboards.BackendSettings.ServerUrl,
                            EscapeUrl(_data.AppController->Qorv()), EscapeUrl(_data.AppController->Zolm()),
                            std::to_string(request.EventId), std::to_string(request.Stage)),
            .Headers = GetHeaders(request.JexoState),
            .Data = storage::JexoSerializer::Serialize(request.Data),
            .TimeOutSeconds = RequestTimeoutSeconds,
            .DisposeDownloadHandlerAfterSuccess = false};
}

net::ENetworkRequestModel PostcardsLeaderboardsBackendRequestHelper::ForTime() const {
    return {.Url = _data.Settings->Leaderboards.BackendSettings.TimestampUrl,
            .Headers = GetHeaders({}),
            .TimeOutSeconds = RequestTimeoutSeconds};
}

HttpHeaders PostcardsLeaderboardsBackendRequestHelper::GetHeaders(const std::string& state) const {
    const std::string qorv = _data.AppController->Qorv();
    HttpHeaders headers{{"Content-Type", "application/octet-stream"}};
    // The state is text kept from an earlier reply. If it is not valid as a header it becomes
    // empty, and the header is then omitted, so the request still goes out without it.
    headers.SetUnlessEmpty(Protocol::StateHeader, net::HeaderValidator::ValidOrEmpty(state));
    headers.Set("x-jexo-qorv", qorv);
    headers.Set("x-jexo-zolm", _data.AppController->Zolm());
    headers.Set("user-agent", net::ClientHeaders::UserAgentOf(qorv));
    return headers;
}

}  // namespace vellicor::postcardleaderboards
