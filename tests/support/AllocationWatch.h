#pragma once

#include <string>

namespace vellicor::tests {

// Notices where this program's own code asks for memory, between its making and the question. What the graphics driver
// does by itself doesn't count. One at a time.
class AllocationWatch {
public:
    AllocationWatch();
    ~AllocationWatch();
    AllocationWatch(const AllocationWatch&) = delete;
    AllocationWatch& operator=(const AllocationWatch&) = delete;

    // The callers, innermost first, an allocation a line; empty when there was none.
    std::string Callers();
};

}  // namespace vellicor::tests
