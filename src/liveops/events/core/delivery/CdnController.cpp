/*
 * Requests the addresses of the content servers, keeps the first usable list and announces the
 * outcome by CdnReceived or CdnFailed. ContentServersOf checks the reply and reports what is wrong
 * with it. An empty list stands for failure throughout, so after one RequestCdn can ask again.
 */
#include "liveops/events/core/delivery/CdnController.h"

#include "liveops/events/core/EventsCoreAnalytics.h"
#include "liveops/events/core/delivery/SubControllerNetwork.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::events {

namespace {

constexpr size_t MostContentServers = 32;

// Returns no address if the reply is unusable, and reports why.
std::vector<std::string> ContentServersOf(const net::Revalidation& reply) {
    const auto report = [&](ExceptionReason reason, const std::string& message) {
        EventsCoreAnalytics::GameHandledExceptionInternal(reply.Url, reason, "cdn", message);
    };
    std::string error;
    std::shared_ptr<CdnResponse> response;
    // The order matters: response may be read only after parsing has succeeded, and Content only
    // after its null check.
    if (reply.Outcome == net::Revalidation::Failed) {
        ReportFailedRequest("cdn", reply);
    } else if (!storage::JexoSerializer::TryDeserialize(reply.Body, response, &error)) {
        report(ExceptionReason::parse_error, error);
    } else if (!response->Success) {
        ReportBackendErrors("cdn", response->Errors, reply.Url);
    } else if (!response->Content) {
        report(ExceptionReason::no_data, "Content is null");
    } else if (response->Content->Api.empty()) {
        report(ExceptionReason::no_data, "Content.Api is null");
    } else {
        return std::move(response->Content->Api);
    }
    return {};
}

}  // namespace

CdnController::CdnController(Ref<SubControllerNetwork> network) : _network(std::move(network)) {}

void CdnController::RequestCdn() {
    // A held list is tested first, so that _isAwaited is set only when a request really follows.
    if (IsCdnCorrect() || std::exchange(_isAwaited, true)) return;
    _network->RequestCdn(WhileAlive(this, &CdnController::OnCdnReceived));
}

void CdnController::OnCdnReceived(const net::Revalidation& reply) {
    // Cleared before the events are raised, so that a handler of CdnFailed can call RequestCdn
    // again at once.
    _isAwaited = false;
    _api = ContentServersOf(reply);
    // Of 40 addresses the first 32 are kept.
    if (_api.size() > MostContentServers) _api.resize(MostContentServers);
    IsCdnCorrect() ? CdnReceived() : CdnFailed();
}

}  // namespace vellicor::events
