/*
 * Queues the device's messages and hands them to the game's handler on the main thread. Connect
 * and Send each post a delivery; one that finds no handler or an empty queue does nothing.
 */
#include "host/Messages.h"

#include "engine/Application.h"
#include "engine/MainThread.h"

namespace vellicor::host {

void Messages::Connect(std::shared_ptr<platform::INativeMessageHandler> handler) {
    _handler = std::move(handler);
    Post();
}

void Messages::Send(std::string message, std::string data) {
    _waiting.emplace_back(std::move(message), std::move(data));
    Post();
}

void Messages::SendState(std::string message, std::string state) {
    JsonValue data;
    data["state"] = std::move(state);
    SendJson(std::move(message), data);
}

void Messages::Post() {
    // The posted call may outlive this object, hence the weak pointer. It works only while a
    // shared_ptr owns the object.
    App().GetMainThread().Post([weak = weak_from_this()] {
        if (auto self = weak.lock()) self->Deliver();
    });
}

void Messages::Deliver() {
    while (_handler && !_waiting.empty()) {
        auto [message, data] = std::move(_waiting.front());
        // Taken out before the call, so that a handler that sends or delivers again can't get this
        // message twice.
        _waiting.pop_front();
        _handler->OnMessage(message, data);
    }
}

}  // namespace vellicor::host
