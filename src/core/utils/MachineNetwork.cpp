/*
 * Tells whether the machine has a running network interface besides loopback, and whether an
 * address names the machine itself, judged by its text without a name lookup.
 */
#include "core/utils/MachineNetwork.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <sys/socket.h>

#include <algorithm>
#include <memory>

namespace vellicor::core {

bool MachineNetwork::IsAnyInterfaceUp() {
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0) return true;  // the calls themselves will tell
    const std::unique_ptr<ifaddrs, void (*)(ifaddrs*)> all(first, &freeifaddrs);
    for (const ifaddrs* each = first; each; each = each->ifa_next) {
        // An interface can be listed with a null ifa_addr, so that is tested before the family is
        // read.
        const bool hasAddress =
            each->ifa_addr && (each->ifa_addr->sa_family == AF_INET || each->ifa_addr->sa_family == AF_INET6);
        if (hasAddress && (each->ifa_flags & IFF_RUNNING) && !(each->ifa_flags & IFF_LOOPBACK)) return true;
    }
    return false;
}

bool MachineNetwork::IsOfThisMachine(std::string_view url) {
    std::string_view host = url.substr(std::min(url.find("://"), url.size()));
    host.remove_prefix(std::min<size_t>(3, host.size()));
    host = host.substr(0, host.find_first_of("/?#"));
    if (host.starts_with("[::1]") || host.starts_with("127.")) return true;
    // The port is cut off only after the test for "[::1]", which holds colons itself.
    host = host.substr(0, host.find(':'));
    return host == "localhost" || host.ends_with(".localhost");
}

}  // namespace vellicor::core
