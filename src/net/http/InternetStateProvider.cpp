#include "net/http/InternetStateProvider.h"

#include "engine/Log.h"

namespace vellicor::net {

IInternetStateProvider::Ticket InternetStateProvider::DoWithInternetAvailable(std::function<void()> action) {
    if (!action) return 0;
    if (IsReachable()) {
        action();
        return 0;
    }
    _actions[++_lastTicket] = std::move(action);
    return _lastTicket;
}

void InternetStateProvider::OnUpdate() {
    NetworkReachability state = ApplicationUtils::InternetReachability();
    if (std::exchange(_state, state) == state) return;
    Contain([&] { OnStateChanged(state); });
    // One at a time, since an action may cancel a later one.
    while (IsReachable() && !_actions.empty()) Contain(_actions.extract(_actions.begin()).mapped());
}

}  // namespace vellicor::net
