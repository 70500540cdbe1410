#pragma once

#include <cstdint>
#include <functional>
#include <map>

#include "core/utils/ApplicationUtils.h"
#include "engine/Component.h"
#include "engine/Event.h"

namespace vellicor::net {

// Whether the device has a network, and actions that wait for one.
class IInternetStateProvider {
public:
    using Ticket = uint64_t;

    virtual ~IInternetStateProvider() = default;

    virtual NetworkReachability State() const = 0;  // as of this frame
    bool IsReachable() const { return State() != NetworkReachability::NotReachable; }
    Event<NetworkReachability> OnStateChanged;

    // Runs the action at once and returns 0, or queues it until the network is back and returns a ticket for Cancel.
    virtual Ticket DoWithInternetAvailable(std::function<void()> action) = 0;
    virtual void Cancel(Ticket ticket) = 0;
};

class InternetStateProvider : public Component, public IInternetStateProvider {
public:
    static void Describe(auto& fields) { fields.template Class<InternetStateProvider, Component>(); }

    // At this very moment.
    static bool HasInternet() { return ApplicationUtils::IsInternetConnection(); }

    NetworkReachability State() const override { return _state; }
    Ticket DoWithInternetAvailable(std::function<void()> action) override;
    void Cancel(Ticket ticket) override { _actions.erase(ticket); }

    void OnCreated() override { _state = ApplicationUtils::InternetReachability(); }
    void OnUpdate() override;

private:
    NetworkReachability _state = NetworkReachability::NotReachable;
    std::map<Ticket, std::function<void()>> _actions;
    Ticket _lastTicket = 0;
};

}  // namespace vellicor::net
