/*
 * Answers for the server's time out of one ServerClock kept in App().Shared. The installed
 * provider answers each query, and its update event is passed on through the clock's own event, so
 * listeners stay subscribed when Initialize swaps the provider.
 */
#include "core/time/ETime.h"

#include <stdexcept>
#include <utility>

#include "engine/Application.h"

namespace vellicor::core {

namespace {

struct ServerClock : Object {
    std::shared_ptr<IServerTimeProvider> Provider;
    Event<int64_t> Updated;
    void OnUpdated(int64_t unixSeconds) { Updated(unixSeconds); }
};

ServerClock& State() {
    return App().Shared<ServerClock>();
}

}  // namespace

void EServerTime::Initialize(std::shared_ptr<IServerTimeProvider> provider) {
    if (!provider) throw std::invalid_argument("provider is null");
    ServerClock& clock = State();
    // The handler leaves the former provider before it joins the new one, so installing the same
    // provider twice still leaves a single subscription.
    if (auto before = std::exchange(clock.Provider, provider)) {
        before->ServerTimeUpdated.Remove(&clock, &ServerClock::OnUpdated);
    }
    provider->ServerTimeUpdated.Add(&clock, &ServerClock::OnUpdated);
}

bool EServerTime::IsReliable() {
    return State().Provider && State().Provider->IsReliable();
}

DateTime EServerTime::UtcNow() {
    return State().Provider ? State().Provider->UtcNow() : ETime::UtcNow();
}

DateTime EServerTime::Now() {
    return State().Provider ? State().Provider->UtcNow().ToLocalTime() : ETime::Now();
}

Event<int64_t>& EServerTime::ServerTimeUpdated() {
    return State().Updated;
}

}  // namespace vellicor::core
