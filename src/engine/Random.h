#pragma once

#include <cstdint>

namespace vellicor::engine {

// The only source of random numbers. The same seed produces the same sequence.
class Random {
public:
    explicit Random(uint64_t seed) { Seed(seed); }
    void Seed(uint64_t seed);
    uint64_t Next();
    float Value();                        // 0 to 1, both included
    int Range(int from, int below);       // returns `from` if the range is empty
    float Range(float from, float upTo);  // both included

private:
    uint64_t _state = 0;
};

}  // namespace vellicor::engine
