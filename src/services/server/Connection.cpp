/*
 * Lets the HTTP library read and write a socket without blocking in either call. Both wait in
 * WaitFor, which gives up at the deadline or when the listener ends, and reads pass through a
 * small buffer.
 */
#include "services/server/Connection.h"

#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>

#include "services/server/Listener.h"

namespace vellicor::services {

Connection::~Connection() {
    shutdown(_socket, SHUT_RDWR);
    close(_socket);
}

bool Connection::WaitFor(short event) const {
    using namespace std::chrono;
    std::array<pollfd, 2> awaited = {{{_socket, event, 0}, {_listenersEnd, POLLIN, 0}}};
    int ready = 0;
    do {
        // The time left is worked out anew after a signal, so interruptions can't stretch the
        // deadline. Rounding up keeps the last part of a millisecond.
        const auto left = ceil<milliseconds>(_deadline - steady_clock::now()).count();
        if (left <= 0) return false;
        ready = poll(awaited.data(), awaited.size(), static_cast<int>(left));
    } while (ready < 0 && errno == EINTR);
    return ready > 0 && !awaited[1].revents;
}

ssize_t Connection::read(char* data, size_t size) {
    if (_next == _size) {
        // The limit is checked before each refill, so the total may pass it by less than one
        // buffer.
        if (_total > LargestRequest || !WaitFor(POLLIN)) return -1;
        const ssize_t received = recv(_socket, _received.data(), _received.size(), MSG_DONTWAIT);
        if (received <= 0) return received;
        _next = 0;
        _total += _size = static_cast<size_t>(received);
    }
    size = std::min(size, _size - _next);
    std::copy_n(_received.begin() + static_cast<ptrdiff_t>(_next), size, data);
    _next += size;
    return static_cast<ssize_t>(size);
}

ssize_t Connection::write(const char* data, size_t size) {
    size_t sent = 0;
    while (sent < size) {
        if (!WaitFor(POLLOUT)) return -1;
        const ssize_t now = send(_socket, data + sent, size - sent, MSG_DONTWAIT | MSG_NOSIGNAL);
        // A full socket buffer counts as 0 bytes sent, and the loop waits again.
        if (now < 0 && errno != EAGAIN) return -1;
        sent += static_cast<size_t>(std::max<ssize_t>(now, 0));
    }
    return static_cast<ssize_t>(size);
}

}  // namespace vellicor::services
