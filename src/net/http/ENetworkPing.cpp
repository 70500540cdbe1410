/*
 * Finds out whether the network answers by sending echoes to a list of addresses. Initialize takes
 * the addresses from the settings or starts Prepare to resolve a host. Ping collects callbacks and
 * starts one Probe for all of them, and Probe polls the echoes until one replies or the time is
 * up.
 */
#include "net/http/ENetworkPing.h"

#include <fmt/format.h>

#include <algorithm>

#include "core/extensions/TextExtensions.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Log.h"

namespace vellicor::net {

namespace {

std::string HostOf(std::string_view address) {
    for (std::string_view scheme : {"https://", "http://"}) {
        if (address.starts_with(scheme)) address.remove_prefix(scheme.size());
    }
    // The search starts at 1, so a text that begins with a slash isn't cut down to nothing. For
    // example, "host/path" gives "host".
    return std::string(address.substr(0, address.find('/', 1)));
}

}  // namespace

bool ENetworkPingSettings::IsValid() const {
    bool hasTargets = Ips.empty() ? !HostOrUrl.empty()
                                  : std::ranges::all_of(Ips, [](const auto& ip) { return IsIpAddress(Trim(ip)); });
    return hasTargets && ResponseWaitLimit >= 2 && ResponseCheckRate > 0;
}

std::string ENetworkPingSettings::GetLogString() const {
    return fmt::format(
        "Ips:{};HostOrUrl:{};MaxConnectionAttempts:{};ConnectionAttemptsInterval:{};ResponseWaitLimit:{};"
        "ResponseCheckRate:{};",
        Ips.empty() ? "null" : fmt::format("{}", fmt::join(Ips, ",")), HostOrUrl, MaxConnectionAttempts,
        ConnectionAttemptsInterval, ResponseWaitLimit, ResponseCheckRate);
}

ENetworkPing::~ENetworkPing() {
    // The helper hosts both routines, and they use this object's members, so they must not resume
    // after it is gone.
    _preparing.Stop();
    _cycle.Stop();
}

void ENetworkPing::Initialize(ENetworkPingSettings settings) {
    _preparing.Stop();
    // Until addresses are known, Ping answers true at once. Invalid settings leave it that way.
    _isConnected = false;
    if (!settings.IsValid()) {
        return LogWarning("PingSettings is not valid, setting: '" + settings.GetLogString() + "'");
    }
    _settings = std::move(settings);
    _isConnected = !_settings.Ips.empty();
    if (!_isConnected && _helper) _preparing = _helper->StartRoutine(Prepare(HostOf(_settings.HostOrUrl)));
}

Routine ENetworkPing::Prepare(std::string host) {
    // A limit of 3 means three lookups with two waits between them. The count starts at 1, so a
    // limit of 0 or less is never met.
    for (int failures = 1; (_settings.Ips = Resolve(host)).empty(); ++failures) {
        if (failures == 1) LogWarning("no ips fo host: " + host);
        if (failures == _settings.MaxConnectionAttempts) co_return;
        co_await Wait(_settings.ConnectionAttemptsInterval);
    }
    _isConnected = true;
}

ENetworkPing::Ticket ENetworkPing::Ping(std::function<void(bool)> callback) {
    if (IsPingLogicSkipped()) {
        callback(true);
        return 0;
    }
    // Must be read before the callback is added: an empty map means that no cycle is running.
    bool isUnderWay = !_callbacks.empty();
    _callbacks[++_lastTicket] = std::move(callback);
    if (!isUnderWay) _cycle = _helper->StartRoutine(Probe());
    return _lastTicket;
}

Routine ENetworkPing::Probe() {
    std::vector<std::unique_ptr<IEcho>> echoes;
    for (const std::string& ip : _settings.Ips) {
        Contain([&] { echoes.push_back(StartEcho(std::string(Trim(ip)))); });  // the address then counts as silent
    }
    const Clock& clock = App().GetClock();
    double deadline = clock.RealTime() + _settings.ResponseWaitLimit / 1000.0;
    bool isConnected = false;
    // Waits before it looks, so the echoes are checked at least once even if that wait outlasts
    // the deadline.
    do {
        co_await Wait(_settings.ResponseCheckRate);
        isConnected = std::ranges::any_of(echoes, &IEcho::HasReplied);
    } while (!isConnected && clock.RealTime() <= deadline);

    _cycle = {};  // a callback may start the next cycle
    // The map is emptied before the first call, so a callback that calls Ping starts a new cycle.
    for (const auto& [ticket, callback] : std::exchange(_callbacks, {})) callback(isConnected);
}

void ENetworkPing::RemovePingCallback(Ticket ticket) {
    // An unknown ticket or 0 erases nothing and so can't stop a cycle that others wait for.
    if (_callbacks.erase(ticket) && _callbacks.empty()) AbortPing();
}

void ENetworkPing::AbortPing() {
    // Drops the callbacks without calling them. Ping would take any left here for a running cycle
    // and start none.
    _callbacks.clear();
    _cycle.Stop();
}

}  // namespace vellicor::net
