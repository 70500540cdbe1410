#pragma once

#include <string>
#include <vector>

#include "engine/Event.h"
#include "engine/Namespaces.h"

namespace vellicor::net {
struct Revalidation;
}

namespace vellicor::events {

class SubControllerNetwork;

// Fetches the list of the content servers. The first good list serves for the whole run.
class CdnController : public Object {
public:
    explicit CdnController(Ref<SubControllerNetwork> network);

    Event<> CdnReceived;
    Event<> CdnFailed;

    void RequestCdn();  // does nothing while a list is held or awaited
    bool IsCdnCorrect() const { return !_api.empty(); }
    const std::vector<std::string>& GetApi() const { return _api; }

private:
    void OnCdnReceived(const net::Revalidation& reply);

    Ref<SubControllerNetwork> _network;
    std::vector<std::string> _api;
    bool _isAwaited = false;
};

}  // namespace vellicor::events
