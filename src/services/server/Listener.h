#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <thread>

#include "services/server/Request.h"

namespace vellicor::services {

struct Response {
    Reply Content;
    bool IsCutShort = false;
};

// Speaks HTTP on a free port of 127.0.0.1 and hands each request to one function, on threads of its own.
class Listener {
public:
    // Returns at once; connections made before the threads are up wait in the system's queue. Throws without a port.
    explicit Listener(std::function<Response(Request)> respond);
    ~Listener();  // waits for the requests that are being answered

    int Port() const { return _port; }
    int RefusingPort();  // one that is ours, but where nobody listens

private:
    class Http;

    std::unique_ptr<Http> _http;
    int _port = 0, _refusingPort = 0, _refusingSocket = -1;
    std::atomic<bool> _hasEnded = false;
    std::thread _thread;
};

}  // namespace vellicor::services
