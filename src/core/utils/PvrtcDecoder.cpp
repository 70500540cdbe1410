#include "core/utils/PvrtcDecoder.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cstring>
#include <stdexcept>

// A PVRTC picture is two small ones, A and B, with one pixel a block, and for every pixel of the large picture how much
// of each it shows. The small ones are enlarged smoothly, across the edges of the picture to its other side.
namespace vellicor::core {

namespace {

using Channels = std::array<int, 4>;  // red, green and blue of 5 bits, opacity of 4

constexpr int Weights[] = {0, 3, 5, 8};

struct Block {
    uint32_t Modulation = 0, Colors = 0;
    bool Mode() const { return Colors & 1; }
};

int Bits(uint32_t word, int from, int count) {
    return static_cast<int>(word >> from & ((1u << count) - 1));
}
int From4(int channel) {
    return channel << 1 | channel >> 3;
}
int From3(int channel) {
    return channel << 2 | channel >> 1;
}

Channels ColorA(uint32_t word) {
    if (Bits(word, 15, 1)) return {Bits(word, 10, 5), Bits(word, 5, 5), From4(Bits(word, 1, 4)), 15};
    return {From4(Bits(word, 8, 4)), From4(Bits(word, 4, 4)), From3(Bits(word, 1, 3)), Bits(word, 12, 3) << 1};
}

Channels ColorB(uint32_t word) {
    if (Bits(word, 31, 1)) return {Bits(word, 26, 5), Bits(word, 21, 5), Bits(word, 16, 5), 15};
    return {From4(Bits(word, 24, 4)), From4(Bits(word, 20, 4)), From4(Bits(word, 16, 4)), Bits(word, 28, 3) << 1};
}

class Picture {
public:
    Picture(std::span<const uint8_t> data, int width, int height, int bitsPerPixel)
        : _blockWidth(bitsPerPixel == 2 ? 8 : 4), _columns(width / _blockWidth), _rows(height / 4) {
        for (int i = 0; i < _columns * _rows; ++i) {
            Block block;
            std::memcpy(&block.Modulation, data.data() + i * 8, 4);
            std::memcpy(&block.Colors, data.data() + i * 8 + 4, 4);
            _blocks.push_back(block);
        }
    }

    void Write(int x, int y, uint8_t* pixel) const {
        auto [weight, isClear] = _blockWidth == 4 ? Weight4(x, y) : std::pair(Weight2(x, y), false);
        Channels a = Enlarged(x, y, &ColorA), b = Enlarged(x, y, &ColorB);
        for (size_t i = 0; i < 4; ++i) pixel[i] = static_cast<uint8_t>((a[i] * (8 - weight) + b[i] * weight) / 8);
        if (isClear) pixel[3] = 0;
    }

private:
    // Blocks are stored along a curve that winds through squares: the bits of column and row take turns.
    const Block& At(int column, int row) const {
        auto x = static_cast<uint32_t>(column & (_columns - 1)), y = static_cast<uint32_t>(row & (_rows - 1));
        uint32_t index = 0;
        int shared = std::countr_zero(static_cast<uint32_t>(std::min(_columns, _rows)));
        for (int bit = 0; bit < shared; ++bit) index |= (y >> bit & 1) << 2 * bit | (x >> bit & 1) << (2 * bit + 1);
        return _blocks[index | (_columns > _rows ? x : y) >> shared << 2 * shared];
    }

    // The colour of a block stands in its middle. The result has 8 bits a channel.
    Channels Enlarged(int x, int y, Channels (*color)(uint32_t)) const {
        int left = x - _blockWidth / 2, below = y - 2;
        int column = left >> (_blockWidth == 8 ? 3 : 2), row = below >> 2;
        int right = left & (_blockWidth - 1), up = below & 3;
        Channels sum{};
        for (int i = 0; i < 4; ++i) {
            int share = (i & 1 ? right : _blockWidth - right) * (i & 2 ? up : 4 - up);
            Channels part = color(At(column + (i & 1), row + (i >> 1)).Colors);
            for (size_t c = 0; c < 4; ++c) sum[c] += part[c] * share;
        }
        int extra = _blockWidth == 8 ? 1 : 0;  // twice the pixels, one bit more
        for (size_t c = 0; c < 3; ++c) sum[c] = (sum[c] >> (1 + extra)) + (sum[c] >> (6 + extra));
        sum[3] = (sum[3] >> extra) + (sum[3] >> (4 + extra));
        return sum;
    }

    std::pair<int, bool> Weight4(int x, int y) const {
        const Block& block = At(x / 4, y / 4);
        int value = Bits(block.Modulation, 2 * (y % 4 * 4 + x % 4), 2);
        constexpr int weightsWithCutOuts[] = {0, 4, 4, 8};
        return block.Mode() ? std::pair(weightsWithCutOuts[value], value == 2) : std::pair(Weights[value], false);
    }

    // Either one bit a pixel, or two bits for every other one, and the pixels between take after their neighbours.
    int Weight2(int x, int y) const {
        const Block& block = At(x >> 3, y >> 2);
        if (!block.Mode()) return Bits(block.Modulation, (y & 3) * 8 + (x & 7), 1) * 8;
        if (((x ^ y) & 1) == 0) return Stored2(x, y);
        bool alongOneAxis = block.Modulation & 1, upright = block.Modulation >> 20 & 1;
        int across = Stored2(x - 1, y) + Stored2(x + 1, y), along = Stored2(x, y - 1) + Stored2(x, y + 1);
        if (!alongOneAxis) return (across + along + 2) / 4;
        return ((upright ? along : across) + 1) / 2;
    }

    // The lowest bits of the first and the middle pixel tell how to fill the gaps; these two have one bit for
    // themselves.
    int Stored2(int x, int y) const {
        const Block& block = At(x >> 3, y >> 2);
        if (!block.Mode()) return Bits(block.Modulation, (y & 3) * 8 + (x & 7), 1) * 8;
        int index = (y & 3) * 4 + (x & 7) / 2;
        int value = Bits(block.Modulation, 2 * index, 2);
        bool tellsTheWay = index == 0 || (index == 10 && (block.Modulation & 1));
        return tellsTheWay ? (value & 2 ? 8 : 0) : Weights[value];
    }

    int _blockWidth, _columns, _rows;
    std::vector<Block> _blocks;
};

}  // namespace

std::vector<uint8_t> DecodePvrtc(std::span<const uint8_t> data, int width, int height, int bitsPerPixel) {
    constexpr int largest = 8192;
    if (width < 1 || height < 1 || width > largest || height > largest ||
        !std::has_single_bit(static_cast<unsigned>(width)) || !std::has_single_bit(static_cast<unsigned>(height))) {
        throw std::runtime_error("the sides of a PVRTC picture are powers of two");
    }
    // Smaller pictures are stored as two blocks by two.
    int storedWidth = std::max(width, bitsPerPixel == 2 ? 16 : 8), storedHeight = std::max(height, 8);
    if (data.size() <
        static_cast<size_t>(storedWidth) * static_cast<size_t>(storedHeight) * static_cast<size_t>(bitsPerPixel) / 8) {
        throw std::runtime_error("the PVRTC picture is cut off");
    }
    Picture picture(data, storedWidth, storedHeight, bitsPerPixel);
    std::vector<uint8_t> pixels(static_cast<size_t>(width) * static_cast<size_t>(height) * 4);
    uint8_t* pixel = pixels.data();
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x, pixel += 4) picture.Write(x, y, pixel);
    }
    return pixels;
}

}  // namespace vellicor::core
