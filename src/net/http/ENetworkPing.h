#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/Routine.h"
#include "net/http/ENetworkRequestHelper.h"
#include "net/http/Echo.h"

namespace vellicor::net {

struct ENetworkPingSettings {
    std::vector<std::string> Ips = {"127.0.0.1", "::1"};  // this machine: the shipped servers run on it
    std::string HostOrUrl;                                // resolved when there are no addresses
    int MaxConnectionAttempts = -1;                       // of resolving; 0 or less never gives up
    int ConnectionAttemptsInterval = 5;                   // seconds
    int ResponseWaitLimit = 5000;                         // milliseconds
    float ResponseCheckRate = 0.01f;                      // seconds

    bool IsValid() const;
    std::string GetLogString() const;
};

// Asks several addresses for an echo and answers true as soon as one replies, false when none does in time. A probe
// that can't work answers true, so that it never holds requests back.
class ENetworkPing : public Object {
public:
    using Ticket = uint64_t;

    explicit ENetworkPing(Ref<ENetworkRequestHelper> monoHelper) : _helper(std::move(monoHelper)) {}
    ~ENetworkPing() override;

    void Initialize(ENetworkPingSettings settings);
    bool IsPingLogicSkipped() const { return !_isConnected || !_helper; }

    // Callers that ask during a cycle share its answer. Returns 0 if the callback has already been called.
    Ticket Ping(std::function<void(bool isConnected)> callback);
    void RemovePingCallback(Ticket ticket);  // the cycle stops with its last callback
    void AbortPing();

    // The platform's echo and name service.
    std::function<std::unique_ptr<IEcho>(const std::string& ip)> StartEcho = &StartIcmpEcho;
    std::function<std::vector<std::string>(const std::string& host)> Resolve = &ResolveHost;

private:
    Routine Prepare(std::string host);
    Routine Probe();

    Ref<ENetworkRequestHelper> _helper;
    ENetworkPingSettings _settings;
    bool _isConnected = false;
    std::map<Ticket, std::function<void(bool)>> _callbacks;
    Ticket _lastTicket = 0;
    RoutineHandle _preparing, _cycle;
};

}  // namespace vellicor::net
