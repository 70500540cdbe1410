#pragma once

#include <string>
#include <vector>

#include "engine/Event.h"
#include "net/brolt/BroltConnection.h"

namespace vellicor::net {

// Keeps the list of CDNs: first the one of the last run, then the coordinator's, which it asks until it has one.
class CoordController {
public:
    explicit CoordController(const BroltConnection& connection);

    const std::vector<std::string>& CDNs() const { return _cdns; }
    bool HasCDNs() const { return !_cdns.empty(); }
    Event<> OnCDNsUpdated;

    // Asks now, unless a request is in flight, and starts the delays between attempts anew.
    void ResetRequestCoordCooldown();
    void RefreshCDNs();  // the same, dropping the list first

private:
    void LoadCachedCdns();
    Routine RequestCoordUntilGot();
    bool TakeReply(ByteView body);

    const BroltConnection& _connection;
    std::vector<std::string> _cdns;
    RoutineHandle _cycle;
    bool _isInFlight = false;
    size_t _cooldownIndex = 0;
};

}  // namespace vellicor::net
