#pragma once

#include <httplib.h>
#include <poll.h>

#include <array>
#include <chrono>

namespace vellicor::services {

// One client's connection to the server, which nobody can hold open or fill for ever: it ends at its deadline, after
// more bytes than a request may have, and as soon as the listener does.
class Connection : public httplib::Stream {
public:
    // It closes the socket. The other descriptor can be read from when the listener ends.
    Connection(int socket, int listenersEnd) : _socket(socket), _listenersEnd(listenersEnd) {}
    ~Connection() override;

    bool is_readable() const override { return _next < _size || WaitFor(POLLIN); }
    bool is_writable() const override { return WaitFor(POLLOUT); }
    ssize_t read(char* data, size_t size) override;
    ssize_t write(const char* data, size_t size) override;
    void get_remote_ip_and_port(std::string&, int&) const override {}
    void get_local_ip_and_port(std::string&, int&) const override {}
    socket_t socket() const override { return _socket; }

private:
    static constexpr std::chrono::seconds Longest{30};
    bool WaitFor(short event) const;

    const int _socket, _listenersEnd;
    const std::chrono::steady_clock::time_point _deadline = std::chrono::steady_clock::now() + Longest;
    std::array<char, 4096> _received;  // the library reads headers byte by byte
    size_t _next = 0, _size = 0, _total = 0;
};

}  // namespace vellicor::services
