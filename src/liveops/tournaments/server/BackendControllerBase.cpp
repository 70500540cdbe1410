/*
 * Sends a POST with serialized data or a GET for the time, both with headers built from the
 * caller's HeadersInfo and the application's facts. Each answer passes through the time readers
 * before it reaches the caller's callback, so the callback already works with the updated
 * TimeStampController. Only the POST also sets the delay until the next request.
 */
#include "liveops/tournaments/server/BackendControllerBase.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "core/extensions/ParseWhole.h"
#include "engine/DateTime.h"
#include "liveops/tournaments/TournamentsConstants.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/server/AppInfoProvider.h"
#include "liveops/tournaments/server/TimeStampController.h"
#include "net/http/ClientHeaders.h"
#include "net/http/HeaderValidator.h"
#include "net/http/ServerSettings.h"

namespace vellicor::tournaments {

BackendControllerBase::BackendControllerBase(TournamentsController& controller)
    : TournamentsSubControllerBase(controller), _serverLink(net::ServerSettings::GetLinkObject(Constants::ModuleName)) {
    // The other methods use the link without checking it, so construction must fail when there is
    // none.
    if (!_serverLink) throw std::logic_error("The server settings have no link for the tournaments");
}

int64_t BackendControllerBase::Request(const HeadersInfo& headersInfo, const TournamentsRequestData& requestData,
                                       net::IWebRequestProvider::Callback callback) {
    net::WebRequestOptions options{.TimeOut = _serverLink->GetTimeout(), .Headers = BuildHeaders(headersInfo)};
    // If the data can't be serialized, the call ends here with 0, and the callback never runs.
    if (!storage::JexoSerializer::TrySerialize(requestData, options.Data)) return 0;
    const auto onAnswer = [this, callback = std::move(callback)](const net::WebRequestResponse& response) {
        // The order matters. ReadNextUpdateTime measures its delay from the server's current time,
        // so that must be set first, and the callback may plan a repeat from the delay.
        ReadServerTime(response);
        ReadNextUpdateTime(response);
        callback(response);
    };
    const auto request = Data.RequestsProvider->Post(_serverLink->GetLink() + Protocol::BackendEndpoint, options,
                                                     WhileAlive(this, onAnswer));
    return request ? request->Id : 0;
}

int64_t BackendControllerBase::RequestGet(const HeadersInfo& headersInfo, net::IWebRequestProvider::Callback callback) {
    const auto onAnswer = [this, callback = std::move(callback)](const net::WebRequestResponse& response) {
        ReadServerTime(response);
        if (callback) callback(response);
    };
    const auto request = Data.RequestsProvider->Get(
        _serverLink->GetLink() + Protocol::EndPointTimeStamp,
        {.TimeOut = _serverLink->GetTimeout(), .Headers = BuildHeaders(headersInfo)}, WhileAlive(this, onAnswer));
    return request ? request->Id : 0;
}

void BackendControllerBase::Abort(int64_t requestId) {
    Data.RequestsProvider->Abort(requestId);
}

HttpHeaders BackendControllerBase::BuildHeaders(const HeadersInfo& info) const {
    const AppInfoProvider& app = *Controller.AppInfoProvider;
    // The default code of -1 gives no header, and a message without a positive code is dropped.
    // Code 503 with the message "busy" gives "503,busy".
    std::string lastError = info.LastErrorCode > 0 ? std::to_string(info.LastErrorCode) : "";
    if (!lastError.empty() && !info.LastErrorMessage.empty()) lastError += "," + info.LastErrorMessage;

    // The state and the tournament's id go through ValidOrEmpty; if that returns an empty string,
    // the loop below leaves the header out.
    const HttpHeaders::Header all[] = {
        {Protocol::ZolmHeader, info.AuthToken},
        {"X-Jexo-Qorv", app.Qorv},
        {"X-Jexo-Version", app.AppVersion()},
        {"user-agent", net::ClientHeaders::UserAgentOf(app.Qorv)},
        {"connection", "keep-alive"},
        {"keep-alive", "timeout=600, max=1000"},
        {"X-Jexo-Ab", fmt::format("{}", fmt::join(app.ActualGroups(), ","))},
        {Protocol::StateHeader, net::HeaderValidator::ValidOrEmpty(info.LastState)},
        {"X-Jexo-Action", info.Reason == RequestReason::empty ? "" : EnumName(info.Reason)},
        {Protocol::TournamentHeader, net::HeaderValidator::ValidOrEmpty(info.TournamentId)},
        {"X-Jexo-Last-Error", lastError},
    };
    HttpHeaders headers;
    for (const auto& [name, value] : all) headers.SetUnlessEmpty(name, value);
    return headers;
}

std::optional<int64_t> BackendControllerBase::RetrieveTimeHeader(const HttpHeaders& headers, std::string_view key) {
    int64_t time = 0;
    // The upper limit keeps the number within what DateTime can represent. A value of "1700000000"
    // is accepted, while "-5" gives nothing.
    const bool isTime = ParseWhole(headers.Get(key), time) && time >= 0 && time <= DateTime::MaxValue().UnixSeconds();
    return isTime ? std::optional(time) : std::nullopt;
}

void BackendControllerBase::ReadServerTime(const net::WebRequestResponse& response) {
    auto time = RetrieveTimeHeader(response.Headers, Protocol::TimeHeader);
    // The second header is read only if the first gave no usable time. If neither does, the clock
    // keeps the offset it has.
    if (!time) time = RetrieveTimeHeader(response.Headers, "X-Jexo-Timestamp");
    if (time) Controller.TimeStampController->UpdateTimeStamp(*time);
}

void BackendControllerBase::ReadNextUpdateTime(const net::WebRequestResponse& response) {
    TimeStampController& clock = *Controller.TimeStampController;
    // A negative setting counts as 0, which leaves no positive delay, so ScheduleNextSingleRequest
    // plans no repeat. The hours are widened to 64 bits before they are multiplied.
    const int64_t hours = std::max(0, Controller.AppInfoProvider->NextUpdateDefaultValueInHours());
    // The header holds a moment, not a duration: at server time 1000000, a value of 1000600
    // becomes a delay of 600 seconds.
    clock.UpdateNextUpdateTimeStamp(RetrieveTimeHeader(response.Headers, Protocol::NextUpdateTimeHeader)
                                        .value_or(clock.ServerTimeStamp() + hours * 60 * 60));
}

}  // namespace vellicor::tournaments
