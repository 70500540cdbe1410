#pragma once

#include <cstddef>
#include <cstdint>
#include <random>
#include <vector>

// For tests that feed damaged data to a reader.
namespace vellicor::tests {

// A copy with one to three wounds: a changed byte, a 32-bit field at an extreme, or a cut.
std::vector<uint8_t> Mutated(std::vector<uint8_t> bytes, std::mt19937& chance);

// Notes the largest single allocation of this thread since it was made. Only the sanitised build sees any.
class LargestAllocation {
public:
    LargestAllocation();
    size_t Bytes() const;
};

}  // namespace vellicor::tests
