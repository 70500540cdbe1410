/*
 * Checks the PVRTC decoder on small pictures put together from hand-made blocks, reading one
 * decoded pixel at a time. Each block holds 4 bytes of modulation and 4 bytes of two colours, A
 * and B. Where a test is about modulation, all blocks carry the same colours, so fading between
 * neighbours changes nothing and the expected values follow from the modulation bits alone.
 */
#include <gtest/gtest.h>

#include <cstring>

#include "core/utils/PvrtcDecoder.h"

namespace vellicor::core {
namespace {

// A lies in the lower 16 bits and B in the upper. The top bit of each half marks it as opaque;
// ClearB lacks it and has an alpha of 0.
constexpr uint32_t RedA = 0xFC00, BlueB = 0x801F0000, ClearB = 0x00000000;

struct Blocks {
    std::vector<uint8_t> Data;
    Blocks& Add(uint32_t modulation, uint32_t colors, int count = 1) {
        for (; count > 0; --count) {
            Data.resize(Data.size() + 8);
            std::memcpy(&Data[Data.size() - 8], &modulation, 4);
            std::memcpy(&Data[Data.size() - 4], &colors, 4);
        }
        return *this;
    }
    std::string Pixel(int width, int height, int bits, int x, int y) const {
        // Decodes the whole picture for one pixel, then gives its red, green, blue and alpha as
        // text, each followed by a space.
        std::vector<uint8_t> pixels = DecodePvrtc(Data, width, height, bits);
        const uint8_t* pixel = &pixels.at(static_cast<size_t>(y * width + x) * 4);
        std::string text;
        for (int i = 0; i < 4; ++i) text += std::to_string(pixel[i]) + " ";
        return text;
    }
};

TEST(PvrtcDecoder, MixesTheTwoColoursOfFourBitPictures) {
    Blocks picture;
    // Two bits per pixel, the lowest first, so the first row reads 0, 1, 2, 3. These mean 0, 3/8,
    // 5/8 and all of B: 255 * 5/8 leaves 159 of red for the second pixel.
    picture.Add(0b11100100, RedA | BlueB, 4);
    const char* mixed[] = {"255 0 0 255 ", "159 0 95 255 ", "95 0 159 255 ", "0 0 255 255 "};
    for (int x = 0; x < 4; ++x) EXPECT_EQ(picture.Pixel(8, 8, 4, x, 4), mixed[x]);
    Blocks cutOut;
    // The lowest colour bit switches the modulation: 1 and 2 both mix half and half, and 2 also
    // makes the pixel transparent.
    cutOut.Add(0b11100100, RedA | BlueB | 1, 4);
    EXPECT_EQ(cutOut.Pixel(8, 8, 4, 1, 0), "127 0 127 255 ");
    EXPECT_EQ(cutOut.Pixel(8, 8, 4, 2, 0), "127 0 127 0 ");
    // Even a picture of 4 by 2 pixels is stored as four blocks.
    EXPECT_EQ(Blocks().Add(~0u, RedA | ClearB, 4).Pixel(4, 2, 4, 3, 1), "0 0 0 0 ");
}

TEST(PvrtcDecoder, FindsBlocksAlongTheirCurveAndFadesBetweenThem) {
    // Sixteen by eight pixels: columns 0 and 1 of both rows come first.
    Blocks picture;
    // Block i has a red of i * 4 out of 31, and a modulation of 0 shows A alone, so a pixel's red
    // tells which block it came from.
    for (uint32_t i = 0; i < 8; ++i) picture.Add(0, 0x8000 | (i * 4) << 10);
    const int reds[2][4] = {{0, 2, 4, 6}, {1, 3, 5, 7}};
    for (int row = 0; row < 2; ++row) {
        for (int column = 0; column < 4; ++column) {
            // Pixel (2, 2) of a block shows its colour unmixed, with a weight of 16. For block 7
            // that is 28 * 16 = 448, and 224 + 7 gives a red of 231.
            int red = reds[row][column] * 4 * 16;
            EXPECT_EQ(picture.Pixel(16, 8, 4, column * 4 + 2, row * 4 + 2),
                      std::to_string((red >> 1) + (red >> 6)) + " 0 0 255 ");
        }
    }
    EXPECT_EQ(picture.Pixel(16, 8, 4, 4, 2), "33 0 0 255 ");  // half way from 0 to 8 of 31
}

TEST(PvrtcDecoder, FillsTheGapsOfTwoBitPictures) {
    Blocks plain;
    plain.Add(0b10, RedA | BlueB, 4);
    EXPECT_EQ(plain.Pixel(16, 8, 2, 0, 0), "255 0 0 255 ");
    EXPECT_EQ(plain.Pixel(16, 8, 2, 1, 0), "0 0 255 255 ");

    // Upper and lower neighbours show B, left and right ones A.
    uint32_t rows = 0xFF << 8 | 0xFFu << 24;
    // Without flags a gap is the mean of its four neighbours. Bit 0 limits it to two of them: left
    // and right, or upper and lower if bit 20 is set as well.
    for (auto [flags, wanted] :
         {std::pair(0u, "127 0 127 255 "), {1u, "255 0 0 255 "}, {1u | 1u << 20, "0 0 255 255 "}}) {
        Blocks gaps;
        gaps.Add(rows | flags, RedA | BlueB | 1, 4);
        EXPECT_EQ(gaps.Pixel(16, 8, 2, 3, 2), wanted) << flags;
        // Pixel (4, 2) is stored in bits 20 and 21. Bit 20 serves as the flag, so setting it must
        // not change the pixel's own colour.
        EXPECT_EQ(gaps.Pixel(16, 8, 2, 4, 2), "255 0 0 255 ") << flags;
    }
}

TEST(PvrtcDecoder, RefusesImpossiblePictures) {
    std::vector<uint8_t> data(32);
    EXPECT_EQ(DecodePvrtc(data, 8, 8, 4).size(), 256u);
    EXPECT_THROW(DecodePvrtc(data, 16, 8, 4), std::runtime_error);
    EXPECT_THROW(DecodePvrtc(data, 6, 8, 4), std::runtime_error);
    EXPECT_THROW(DecodePvrtc(data, 0, 8, 4), std::runtime_error);
    // 31 bytes are one short of the four blocks that even a single pixel needs.
    EXPECT_THROW(DecodePvrtc(std::span(data).first(31), 1, 1, 2), std::runtime_error);
}

}  // namespace
}  // namespace vellicor::core
