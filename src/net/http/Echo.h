#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace vellicor::net {

// One echo request on its way. Destroying it gives it up.
class IEcho {
public:
    virtual ~IEcho() = default;
    virtual bool HasReplied() = 0;  // never blocks
};

// Where the system allows no unprivileged ICMP, nothing can be learnt, and the echo counts as answered.
std::unique_ptr<IEcho> StartIcmpEcho(const std::string& ip);

bool IsIpAddress(std::string_view text);
// Blocks. Returns each address once, and none for an unknown host.
std::vector<std::string> ResolveHost(const std::string& host);

}  // namespace vellicor::net
