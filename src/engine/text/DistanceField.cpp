/*
 * Turns a letter's coverage into a signed distance field. `Make` fills two padded grids with
 * squared distances, one to the letter and one to what surrounds it; `Spread` widens each along
 * its columns and then its rows, and the difference of the roots becomes a byte. The buffers are
 * members that the next call overwrites, so the returned span is good only until then.
 */
#include "engine/text/DistanceField.h"

#include <algorithm>
#include <cmath>

namespace vellicor::engine {

namespace {
constexpr float Far = 1e10f;
}

// The lower envelope of a parabola above every pixel: the squared distance to the nearest one, in linear time.
void DistanceField::SpreadLine(float* line, int count, int stride) {
    // The results are written back into `line`, so the heights have to be read from a copy.
    for (int i = 0; i < count; ++i) _line[static_cast<size_t>(i)] = line[i * stride];
    const float* f = _line.data();
    int* v = _lowest.data();
    float* z = _bounds.data();
    int k = 0;
    v[0] = 0;
    z[0] = -Far;
    z[1] = Far;
    for (int q = 1; q < count; ++q) {
        // Where the parabolas of `q` and `r` cross: f[0] = 0 and f[4] = 8 give (8 + 16) / 8 = 3,
        // so pixel 0 is the nearer one up to 3.
        auto meet = [&](int r) {
            auto a = static_cast<float>(q), b = static_cast<float>(r);
            return (f[q] - f[r] + a * a - b * b) / (2 * (a - b));
        };
        float s = meet(v[k]);
        while (k > 0 && s <= z[k]) s = meet(v[--k]);
        v[++k] = q;
        z[k] = s;
        z[k + 1] = Far;
    }
    k = 0;
    for (int q = 0; q < count; ++q) {
        while (z[k + 1] < static_cast<float>(q)) ++k;
        auto away = static_cast<float>(q - v[k]);
        line[q * stride] = away * away + f[v[k]];
    }
}

void DistanceField::Spread(std::vector<float>& squares) {
    // Squares of the two directions add up, so the columns' results can serve as the heights for
    // the rows.
    for (int x = 0; x < _width; ++x) SpreadLine(squares.data() + x, _height, _width);
    for (int y = 0; y < _height; ++y) SpreadLine(squares.data() + static_cast<ptrdiff_t>(y) * _width, _width, 1);
}

std::span<const uint8_t> DistanceField::Make(int width, int height, std::span<const uint8_t> coverage, int reach) {
    _width = width + 2 * reach;
    _height = height + 2 * reach;
    auto size = static_cast<size_t>(_width) * static_cast<size_t>(_height);
    auto longest = static_cast<size_t>(std::max(_width, _height)) + 1;
    _outside.assign(size, Far);
    _inside.assign(size, 0);
    _line.resize(longest);
    _lowest.resize(longest);
    _bounds.resize(longest + 1);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            uint8_t covered = coverage[static_cast<size_t>(y * width + x)];
            if (covered == 0) continue;
            size_t place = static_cast<size_t>((y + reach) * _width + x + reach);
            // A half covered pixel has the edge in its middle.
            float beyond = 0.5f - static_cast<float>(covered) / 255;
            _outside[place] = covered == 255 ? 0 : beyond > 0 ? beyond * beyond : 0;
            _inside[place] = covered == 255 ? Far : beyond < 0 ? beyond * beyond : 0;
        }
    }
    Spread(_outside);
    Spread(_inside);
    _field.resize(size);
    for (size_t i = 0; i < size; ++i) {
        float distance = std::sqrt(_inside[i]) - std::sqrt(_outside[i]);
        // With a reach of 8, one pixel outside gives 127.5 - 15.9 + 0.5, stored as 112. The clamp
        // must come before the cast, which can't hold larger or negative values.
        float value = 127.5f + distance / static_cast<float>(reach) * 127.5f;
        _field[i] = static_cast<uint8_t>(std::clamp(value + 0.5f, 0.0f, 255.0f));
    }
    return _field;
}

}  // namespace vellicor::engine
