#pragma once

#include <deque>
#include <memory>
#include <string>
#include <utility>

#include "core/json/JsonValue.h"
#include "platform/transport/JexoDispatcher.h"

namespace vellicor::host {

// The messages from the device to the game. They are queued and delivered on the main thread, in order and never inside
// the call that causes them; what is sent before the game listens waits for it.
class Messages : public std::enable_shared_from_this<Messages> {
public:
    void Connect(std::shared_ptr<platform::INativeMessageHandler> handler);
    void Send(std::string message, std::string data = {});
    void SendJson(std::string message, const JsonValue& data) { Send(std::move(message), data.ToText()); }
    void SendState(std::string message, std::string state);  // {"state":"…"}

    // All that waits, at once: for what can't wait for the next frame.
    void Deliver();

private:
    void Post();

    std::shared_ptr<platform::INativeMessageHandler> _handler;
    std::deque<std::pair<std::string, std::string>> _waiting;
};

}  // namespace vellicor::host
