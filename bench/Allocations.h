#pragma once

#include <cstdint>

namespace vellicor::bench {

// How often memory was asked for since the start, by any thread.
uint64_t Allocations();

}  // namespace vellicor::bench
