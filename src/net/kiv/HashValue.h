#pragma once

#include <cstdint>
#include <string_view>

namespace vellicor::net {

struct HashValue {
    // The hash by which packages know their resources: Jenkins' lookup2 over the UTF-16 code units of the name.
    static uint32_t Hash(std::string_view name);
    static void Mix(uint32_t& a, uint32_t& b, uint32_t& c);
};

}  // namespace vellicor::net
