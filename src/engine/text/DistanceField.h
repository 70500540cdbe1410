#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace vellicor::engine {

// Makes distance fields from drawn letters: for every pixel how far the letter's edge is, 128 at the edge, more inside.
// (FreeType's own fields take 2 milliseconds a letter, these a tenth of one.)
class DistanceField {
public:
    // `coverage` is 0 to 255 a pixel. The field is larger by `reach` pixels on every side, and ends at that distance.
    std::span<const uint8_t> Make(int width, int height, std::span<const uint8_t> coverage, int reach);

    int Width() const { return _width; }
    int Height() const { return _height; }

private:
    void Spread(std::vector<float>& squares);
    void SpreadLine(float* line, int count, int stride);

    int _width = 0, _height = 0;
    std::vector<float> _outside, _inside;  // squared distances
    std::vector<float> _line, _bounds;
    std::vector<int> _lowest;
    std::vector<uint8_t> _field;
};

}  // namespace vellicor::engine
