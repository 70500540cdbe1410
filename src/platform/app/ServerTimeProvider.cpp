/*
 * Gives the time of the platform's servers where the implementation can tell it, and passes its
 * updates on as events of the clock.
 */
#include "platform/app/ServerTimeProvider.h"

namespace vellicor::platform {

ServerTimeProvider::ServerTimeProvider(const std::shared_ptr<IJexoAppControllerImpl>& implementation) {
    if (!implementation) throw std::invalid_argument("implementation");
    // Serving time is optional for an implementation. Where the cast gives null, the clock still
    // works, by the device's time and never as reliable.
    _serverTimeSource = std::dynamic_pointer_cast<IServerTimeSource>(implementation);
    if (_serverTimeSource) {
        _serverTimeSource->ServerTimeUpdateReceived.Add(this, &ServerTimeProvider::OnServerTimeUpdateReceived);
    }
}

bool ServerTimeProvider::IsReliable() const {
    int64_t seconds = 0;
    bool isReliable = false;
    return _serverTimeSource && _serverTimeSource->TryGetServerTime(seconds, isReliable) && isReliable;
}

// A server time is used even when it isn't marked reliable; whoever cares has to ask IsReliable,
// which puts a question of its own.
DateTime ServerTimeProvider::UtcNow() const {
    int64_t seconds = 0;
    bool isReliable = false;
    bool isKnown = _serverTimeSource && _serverTimeSource->TryGetServerTime(seconds, isReliable);
    return isKnown ? DateTime::FromUnixSeconds(seconds) : DateTime::UtcNow();
}

}  // namespace vellicor::platform
