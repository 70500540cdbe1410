#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <optional>
#include <thread>

#include "services/server/LocalSocket.h"
#include "services/server/Request.h"

namespace vellicor::services {

inline constexpr size_t LargestRequest = 4 << 20;

struct Response {
    Reply Content;
    bool IsCutShort = false;
};

// Speaks HTTP on a local socket, or on a port of 127.0.0.1 if it is given one, and hands each request to one function,
// on threads of its own.
class Listener {
public:
    // Returns at once; connections made before the threads are up wait in the system's queue. Throws if it can't listen.
    explicit Listener(std::function<Response(Request)> respond, int port = 0);
    ~Listener();  // waits for the requests that are being answered, but for no client

    int Socket() const { return _socket->Place(); }  // the local one, for WebTransfers::LocalRoute

private:
    class Http;

    std::optional<LocalSocket> _socket;
    std::unique_ptr<Http> _http;
    std::atomic<bool> _hasEnded = false;
    std::thread _thread;
};

}  // namespace vellicor::services
