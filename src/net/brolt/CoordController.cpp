/*
 * Fills the list of CDNs from the cache at the start and then from the coordinator, in one routine
 * that repeats until a reply brings at least one address. Such a list is cached before the
 * listeners of OnCDNsUpdated are told. Resetting the cooldown replaces a routine that is waiting,
 * but not one whose request is under way.
 */
#include "net/brolt/CoordController.h"

#include <algorithm>
#include <limits>

#include "net/brolt/BroltAnalytics.h"
#include "net/http/InternetStateProvider.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::net {

CoordController::CoordController(const BroltConnection& connection) : _connection(connection) {
    LoadCachedCdns();
    ResetRequestCoordCooldown();
}

void CoordController::LoadCachedCdns() {
    std::optional<Bytes> bytes = _connection.Cache->GetCoordsContent();
    if (!bytes) return;
    auto decode = [&] { _cdns = storage::JexoSerializer::Deserialize<CoordContentResponseModelV2>(*bytes)->Cdns; };
    if (!DoSafely(BroltReason::parse_error, CachePaths::CoordCacheFileName, decode)) {
        // Otherwise the same undecodable file would be read and reported again at the next start.
        _connection.Cache->ClearCoordsContent();
    }
}

void CoordController::RefreshCDNs() {
    _cdns.clear();
    ResetRequestCoordCooldown();
}

void CoordController::ResetRequestCoordCooldown() {
    _cooldownIndex = 0;
    // The running request is kept. Should it fail, the index set above makes the next wait the
    // shortest one again.
    if (_isInFlight) return;
    // Ends a cycle that is waiting between attempts, so that two never ask side by side.
    _cycle.Stop();
    _cycle = _connection.Helper->StartRoutine(RequestCoordUntilGot());
}

Routine CoordController::RequestCoordUntilGot() {
    const BroltServerLink& link = *_connection.ServerLink;
    for (;;) {
        BroltConnection::Answer answer;
        // Without internet the attempt is skipped, but the delay below still applies and moves on
        // to the next step.
        if (InternetStateProvider::HasInternet()) {
            _isInFlight = true;
            co_await _connection.Exchange(ENetworkRequestType::Get,
                                          {.Url = link.GetLink() + "coord",
                                           .Priority = std::numeric_limits<int>::max(),
                                           .Headers = _connection.CreateForCoord(),
                                           .TimeOutSeconds = static_cast<float>(link.GetTimeout())},
                                          &answer);
            _isInFlight = false;
        }
        if (answer.IsSuccess && TakeReply(answer.Body)) break;
        const std::vector<int>& delays = link.GetRequestDelays();
        if (delays.empty()) co_return;  // the next request that needs the list asks again
        // With the delays 30, 60, 120, 240 and 300, the sixth and later waits stay at 300 seconds.
        co_await Wait(delays[std::min(_cooldownIndex++, delays.size() - 1)]);
    }
    _connection.Cache->CacheCoord({_cdns});
    OnCDNsUpdated();
}

// A reply that decodes replaces the list, also with an empty one.
bool CoordController::TakeReply(ByteView body) {
    std::shared_ptr<CoordResponseModelV2> reply;
    if (!storage::JexoSerializer::TryDeserialize(body, reply)) return false;
    _cdns = reply->Content.Cdns;
    // False for an empty list, so the routine goes on asking.
    return HasCDNs();
}

}  // namespace vellicor::net
