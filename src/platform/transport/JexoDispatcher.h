#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/Object.h"
#include "platform/transport/IAndroidNativeInvoker.h"

namespace vellicor::platform {

using JexoNativeMessageDelegate = std::function<void(const std::string& methodName, const std::string& data)>;

// Whoever listens to the native modules. It sees every message and picks its own by name; it is called on the thread
// on which the message is delivered.
class IJexoMessageListener {
public:
    virtual ~IJexoMessageListener() = default;
    virtual void OnNativeMessage(const std::string& message, const std::string& data) = 0;
};

// What native modules send their messages to.
class INativeMessageHandler : public NativeObject {
public:
    virtual void OnMessage(const std::string& message, const std::string& data) = 0;
};

// Hands every message of the native side to every listener, one message at a time. An error in one listener is logged
// and keeps nothing from the others. Listeners are held weakly.
class JexoDispatcher {
public:
    template <class Listener>
    static void RegisterListener(Listener* listener) {
        Register(Shared<IJexoMessageListener>(listener));
    }
    template <class Listener>
    static void UnregisterListener(Listener* listener) {
        Unregister(listener);
    }
    static std::string ModuleVersion();
    static std::string WrapperVersion();

private:
    static void Register(const std::shared_ptr<IJexoMessageListener>& listener);
    static void Unregister(const IJexoMessageListener* listener);
};

}  // namespace vellicor::platform
