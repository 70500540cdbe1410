#include "engine/Random.h"

namespace vellicor::engine {

void Random::Seed(uint64_t seed) {
    _state = seed;
}

// SplitMix64: every state is good, so any seed is.
uint64_t Random::Next() {
    uint64_t z = (_state += 0x9E3779B97F4A7C15);
    z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9;
    z = (z ^ (z >> 27)) * 0x94D049BB133111EB;
    return z ^ (z >> 31);
}

float Random::Value() {
    return static_cast<float>(Next() >> 40) / static_cast<float>((1 << 24) - 1);
}

int Random::Range(int from, int below) {
    if (below == from) return from;
    int64_t span = static_cast<int64_t>(below) - from;  // a turned range counts down, without its end
    int64_t step = static_cast<int64_t>(Next() % static_cast<uint64_t>(span < 0 ? -span : span));
    return static_cast<int>(span < 0 ? from - step : from + step);
}

float Random::Range(float from, float upTo) {
    return from + (upTo - from) * Value();
}

}  // namespace vellicor::engine
