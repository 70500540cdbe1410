/*
 * Fans native messages out to weakly held listeners. Started, which all but WrapperVersion go
 * through, sets up the state shared by App() on first use: it reads the module version once and
 * then registers a lambda with the platform's dispatcher. A native message runs through that
 * lambda into Deliver, which calls the listeners under the same lock that guards registration.
 */
#include "platform/transport/JexoDispatcher.h"

#include <algorithm>
#include <mutex>
#include <vector>

#include "engine/Application.h"
#include "engine/Log.h"
#include "platform/transport/DispatcherAndroid.h"
#include "platform/transport/WrapperConstants.h"

namespace vellicor::platform {

namespace {

struct Dispatch {
    std::recursive_mutex mutex;  // a listener may register another from inside its call
    std::vector<std::weak_ptr<IJexoMessageListener>> listeners;
    std::unique_ptr<IDispatcher> implementation;
    std::string moduleVersion;

    void Deliver(const std::string& message, const std::string& data) {
        std::lock_guard lock(mutex);
        // Goes by index and rereads the size, because a listener that registers another may make
        // the vector reallocate. The newcomer lands at the end and still gets the current message.
        for (size_t i = 0; i < listeners.size(); ++i) {
            // The locked pointer keeps the listener alive during its call; expired and reset
            // places are skipped.
            if (auto listener = listeners[i].lock()) Contain([&] { listener->OnNativeMessage(message, data); });
        }
    }
};

Dispatch& Started() {
    auto& dispatch = App().Shared<Dispatch>();
    if (!dispatch.implementation) {
        dispatch.implementation = std::make_unique<DispatcherAndroid>();
        dispatch.moduleVersion = dispatch.implementation->GetModuleVersion();
        dispatch.implementation->Initialize([](const std::string& message, const std::string& data) {
            // Looks the state up again instead of capturing it, since the native side keeps this
            // handler and may call when the application is not running.
            if (Application::Running()) App().Shared<Dispatch>().Deliver(message, data);
        });
    }
    return dispatch;
}

}  // namespace

void JexoDispatcher::Register(const std::shared_ptr<IJexoMessageListener>& listener) {
    Dispatch& dispatch = Started();
    std::lock_guard lock(dispatch.mutex);
    // Compares by object, so a listener registered twice still gets each message once.
    bool known = std::any_of(dispatch.listeners.begin(), dispatch.listeners.end(),
                             [&](const auto& other) { return other.lock() == listener; });
    if (!known) dispatch.listeners.push_back(listener);
}

void JexoDispatcher::Unregister(const IJexoMessageListener* listener) {
    Dispatch& dispatch = Started();
    std::lock_guard lock(dispatch.mutex);
    // The place stays, so that a delivery in progress skips nobody.
    for (auto& other : dispatch.listeners) {
        if (other.lock().get() == listener) other.reset();
    }
}

std::string JexoDispatcher::ModuleVersion() {
    return Started().moduleVersion;
}
std::string JexoDispatcher::WrapperVersion() {
    return WrapperConstants::Version;
}

}  // namespace vellicor::platform
