/*
 * Puts the headers on an outgoing request in three steps: the caller's, the client's
 * identification, and the settings for keeping the connection open. Names and values are checked
 * before they are set, and refused ones are reported to analytics.
 */
#include "net/http/ENetworkHeaders.h"

#include "net/http/ClientHeaders.h"
#include "net/http/ENetworkAnalytics.h"
#include "platform/app/IJexoAppController.h"

namespace vellicor::net {

namespace {

bool TrySetHeader(WebRequest& request, const std::string& name, const std::string& value, const char* complaint) {
    bool isValid = WebRequest::IsValidHeaderName(name) && WebRequest::IsValidHeaderValue(value);
    if (isValid) {
        request.SetHeader(name, value);
    } else {
        ENetworkAnalytics::InvalidHeader(request, name, value, complaint);
    }
    return isValid;
}

}  // namespace

bool ENetworkHeaders::AssignHeaders(WebRequest& request, const HttpHeaders& headers,
                                    platform::IJexoAppController& appController,
                                    const IENetworkHeaderStrategy& strategy) {
    for (const auto& [name, value] : headers) {
        if (TrySetHeader(request, name, value, "invalid header (client)")) continue;
        // The strategy decides only about refused headers that have a name. One with an empty name
        // is dropped and the attempt goes on.
        if (!name.empty() && strategy.IsNeedAbortRequest(name)) return false;
    }

    std::string qorv = appController.Qorv();
    HttpHeaders ids{
        {"user-agent", ClientHeaders::UserAgentOf(qorv)}, {"X-JEXO-QORV", qorv}, {"X-JEXO-ZOLM", appController.Zolm()}};
    // The result is ignored on purpose: a refused header of the client's own doesn't stop the
    // attempt.
    for (const auto& [name, value] : ids) TrySetHeader(request, name, value, "invalid header (auto)");

    // A missing "connection" header counts as "keep-alive". If the caller set "close", neither
    // header is touched.
    if (request.RequestHeaders().Find("connection").value_or("keep-alive") == "keep-alive") {
        request.SetHeader("connection", "keep-alive");
        request.SetHeader("keep-alive", KeepAlive);
    }
    return true;
}

}  // namespace vellicor::net
