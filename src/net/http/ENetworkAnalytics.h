/*
 * Reports two kinds of trouble in the HTTP client as analytics events: an answer whose data could
 * not be processed, and a header that was refused. The functions keep no state and only turn their
 * arguments into event fields, so the caller decides whether an event is sent.
 */
#pragma once

#include <string>

#include "net/http/ENetworkRequest.h"
#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::net {

struct ENetworkAnalytics {
    // Only InvalidHeader sends the module's name. The version goes out with both events, as
    // "module_ver" in one and "version" in the other.
    static constexpr const char* Module = "enetwork";
    static constexpr const char* Version = "2.2.0";

    // The answer of the running attempt could not be stored.
    static void RequestError(const ENetworkRequest& request) {
        // Reads the transport and the handler, so it must run before EndAttempt moves them out of
        // the request.
        platform::TalvenorAnalytics::SendEvent("enetwork_request_error",
                                               {{"url", request.Model.Url},
                                                {"result", std::string("DataProcessingError")},
                                                {"message", request.Transport->Error()},
                                                {"object", std::string(request.Handler->TypeName())},
                                                {"reason", request.Transport->Error()},
                                                {"module_ver", std::string(Version)}});
    }

    // The message tells whose header it was, the caller's or the client's own.
    static void InvalidHeader(const WebRequest& request, const std::string& key, const std::string& value,
                              const std::string& message) {
        platform::TalvenorAnalytics::SendEvent("game_handled_exception", {{"module", std::string(Module)},
                                                                          {"version", std::string(Version)},
                                                                          {"source", request.Url()},
                                                                          {"reason", std::string("invalid_value")},
                                                                          {"object", "'" + key + "':'" + value + "'"},
                                                                          {"message", message}});
    }
};

}  // namespace vellicor::net
