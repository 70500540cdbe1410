/*
 * Sends single ICMP pings and turns host names into numeric addresses, with getaddrinfo behind
 * both. A ping is sent as its object is constructed; the caller then polls it without blocking and
 * drops it to close the socket. Name resolution blocks the calling thread.
 */
#include "net/http/Echo.h"

#include <netdb.h>
#include <netinet/icmp6.h>
#include <netinet/ip_icmp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>

#include "core/extensions/CollectionExtensions.h"

namespace vellicor::net {

namespace {

using AddressList = std::unique_ptr<addrinfo, void (*)(addrinfo*)>;

AddressList LookUp(const std::string& host, int flags) {
    // One socket type is asked for, as getaddrinfo would otherwise list an address once per type.
    // A failed lookup gives a null list, for which the deleter isn't run.
    addrinfo hints{.ai_flags = flags, .ai_socktype = SOCK_DGRAM};
    addrinfo* found = nullptr;
    return {getaddrinfo(host.c_str(), nullptr, &hints, &found) == 0 ? found : nullptr, &freeaddrinfo};
}

// The kernel fills in the identifier and the checksum, and hands the socket only the replies to its own requests.
class IcmpEcho : public IEcho {
public:
    explicit IcmpEcho(const addrinfo& address) {
        bool isV6 = address.ai_family == AF_INET6;
        _socket = socket(address.ai_family, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC,
                         isV6 ? int{IPPROTO_ICMPV6} : int{IPPROTO_ICMP});
        // A refused socket counts as a reply, but an address family the system lacks doesn't: that
        // echo stays unanswered.
        _hasReplied = _socket < 0 && errno != EAFNOSUPPORT;
        const uint8_t request[8] = {static_cast<uint8_t>(isV6 ? ICMP6_ECHO_REQUEST : ICMP_ECHO)};
        if (_socket >= 0) sendto(_socket, request, sizeof request, 0, address.ai_addr, address.ai_addrlen);
    }
    ~IcmpEcho() override {
        if (_socket >= 0) close(_socket);
    }

    bool HasReplied() override {
        uint8_t reply[64];
        // The answer is remembered because recv takes the packet off the socket, so a second poll
        // would find nothing.
        return _hasReplied = _hasReplied || recv(_socket, reply, sizeof reply, 0) > 0;
    }

private:
    int _socket;
    bool _hasReplied;
};

}  // namespace

std::unique_ptr<IEcho> StartIcmpEcho(const std::string& ip) {
    // AI_NUMERICHOST parses the text without asking a name server, so a host name throws here
    // instead of blocking.
    AddressList address = LookUp(ip, AI_NUMERICHOST);
    if (!address) throw std::invalid_argument("'" + ip + "' is not an IP address");
    return std::make_unique<IcmpEcho>(*address);
}

bool IsIpAddress(std::string_view text) {
    return LookUp(std::string(text), AI_NUMERICHOST) != nullptr;
}

std::vector<std::string> ResolveHost(const std::string& host) {
    std::vector<std::string> ips;
    AddressList addresses = LookUp(host, 0);
    for (const addrinfo* address = addresses.get(); address; address = address->ai_next) {
        char ip[NI_MAXHOST];
        if (getnameinfo(address->ai_addr, address->ai_addrlen, ip, sizeof ip, nullptr, 0, NI_NUMERICHOST) == 0) {
            AddOnce(ips, ip);
        }
    }
    return ips;
}

}  // namespace vellicor::net
