#pragma once

#include "liveops/tournaments/TournamentsSubControllerBase.h"
#include "liveops/tournaments/records/TournamentsMessages.h"
#include "liveops/tournaments/server/RequestReason.h"
#include "net/http/WebRequestProvider.h"

namespace vellicor::net {
class BaseServerLink;
}

namespace vellicor::tournaments {

// What differs between the headers of two requests. Empty values are not sent.
struct HeadersInfo {
    std::string AuthToken;
    std::string LastState;
    RequestReason Reason = RequestReason::empty;
    std::string TournamentId;
    int64_t LastErrorCode = -1;
    std::string LastErrorMessage;
};

// Speaks HTTP with the two endpoints of the server, and sets the module's clock from every answer, also a failed one.
class BackendControllerBase : public TournamentsSubControllerBase {
public:
    explicit BackendControllerBase(TournamentsController& controller);  // throws if the host lists no server link

    // Returns the request's id. If it returns 0, nothing was sent: the callback has run already, or never will.
    int64_t Request(const HeadersInfo& headersInfo, const TournamentsRequestData& requestData,
                    net::IWebRequestProvider::Callback callback);
    // Only asks for the time. The callback may be empty.
    int64_t RequestGet(const HeadersInfo& headersInfo, net::IWebRequestProvider::Callback callback = {});
    void Abort(int64_t requestId);  // calls nothing back

    // Returns nothing if the header is missing, or holds no time that a date can have.
    static std::optional<int64_t> RetrieveTimeHeader(const HttpHeaders& headers, std::string_view key);

private:
    HttpHeaders BuildHeaders(const HeadersInfo& info) const;
    void ReadServerTime(const net::WebRequestResponse& response);
    void ReadNextUpdateTime(const net::WebRequestResponse& response);

    std::shared_ptr<net::BaseServerLink> _serverLink;
};

}  // namespace vellicor::tournaments
