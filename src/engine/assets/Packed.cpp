/*
 * Turns textures, sprites and fonts into bytes and back, where each Read takes the values in the
 * order in which its Write put them. A texture's rows are filtered one by one: Write tries the
 * filters on a row, and stores the cheapest one's number in a byte before it. Read undoes them
 * from the lowest row up, since a row may build on the finished one below. Input that is cut off
 * ends in an AssetError.
 */
#include "engine/assets/Packed.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>

#include "engine/assets/Bundle.h"
#include "engine/assets/ByteStream.h"

namespace vellicor::engine {

namespace {

constexpr int LargestSide = 8192;
constexpr float MostUnits = 1e6f;  // of a sprite's side

// A row is stored as its differences to what is known already, whichever are smallest: that compresses.
enum class Filter : uint8_t { None, Left, Below, Count };

// The loops here and below have no branches, so that the compiler vectorises them.
void Subtract(Filter filter, const uint8_t* row, const uint8_t* below, size_t size, uint8_t* to) {
    // The differences wrap at 256, so each fits into a byte: 3 - 250 is stored as 9, and 9 + 250
    // gives 3 again.
    std::copy_n(row, size, to);
    if (filter == Filter::Left) {
        // Four bytes back is the same channel of the pixel before, so the first pixel stays as it
        // is. The neighbour comes from `row`, because `to` already holds differences.
        for (size_t i = 4; i < size; ++i) to[i] -= row[i - 4];
    } else if (filter == Filter::Below && below) {
        for (size_t i = 0; i < size; ++i) to[i] -= below[i];
    }
}

Filter BestFilter(const uint8_t* row, const uint8_t* below, size_t size, uint8_t* scratch) {
    std::array<int, static_cast<size_t>(Filter::Count)> costs{};
    for (size_t f = 0; f < costs.size(); ++f) {
        Subtract(static_cast<Filter>(f), row, below, size, scratch);
        int cost = 0;
        // Read as signed, a stored 255 is a step of -1 and costs 1. A row of 8192 pixels costs at
        // most 32768 * 128 = 4194304, which fits an int.
        for (size_t i = 0; i < size; ++i) cost += std::abs(static_cast<int8_t>(scratch[i]));
        costs[f] = cost;
    }
    // The first of equal costs wins. In the lowest row Below subtracts nothing and costs the same
    // as None, so that row is never marked Below.
    return static_cast<Filter>(std::min_element(costs.begin(), costs.end()) - costs.begin());
}

}  // namespace

std::string PackedTexture::Write() const {
    ByteWriter out;
    out.Put(static_cast<int32_t>(Width));
    out.Put(static_cast<int32_t>(Height));
    out.Put(static_cast<uint8_t>(Mipmaps));
    size_t size = static_cast<size_t>(Width) * 4;
    size_t start = out.Bytes().size();
    // Each row has one byte more than its pixels, for the filter: 2 by 3 pixels take 3 * (8 + 1) =
    // 27 bytes after the head.
    out.Bytes().resize(start + static_cast<size_t>(Height) * (size + 1));
    auto* to = reinterpret_cast<uint8_t*>(out.Bytes().data() + start);
    for (size_t y = 0; y < static_cast<size_t>(Height); ++y, to += size + 1) {
        const uint8_t* row = Pixels.data() + y * size;
        const uint8_t* below = y ? row - size : nullptr;
        // The row's final place serves as scratch and is left with the last filter tried, so the
        // chosen one has to be applied again.
        Filter filter = BestFilter(row, below, size, to + 1);
        to[0] = static_cast<uint8_t>(filter);
        Subtract(filter, row, below, size, to + 1);
    }
    return std::move(out.Bytes());
}

PackedTexture PackedTexture::ReadHead(std::string_view head, size_t size) {
    ByteReader in(head);
    PackedTexture texture;
    texture.Width = in.Get<int32_t>();
    texture.Height = in.Get<int32_t>();
    texture.Mipmaps = in.Get<uint8_t>() != 0;
    if (!in.Valid() || texture.Width < 1 || texture.Height < 1 || texture.Width > LargestSide ||
        texture.Height > LargestSide) {
        throw AssetError("a texture of impossible size");
    }
    // Read walks through the rows without checking bounds, and relies on this exact match of the
    // sizes.
    if (size - HeadBytes != static_cast<size_t>(texture.Height) * (static_cast<size_t>(texture.Width) * 4 + 1)) {
        throw AssetError("a texture with missing pixels");
    }
    return texture;
}

PackedTexture PackedTexture::Read(std::string_view bytes) {
    PackedTexture texture = ReadHead(bytes, bytes.size());
    auto size = static_cast<size_t>(texture.Width) * 4;
    auto rows = static_cast<size_t>(texture.Height);
    texture.Pixels.resize(rows * size);
    const auto* from = reinterpret_cast<const uint8_t*>(bytes.data() + HeadBytes);
    for (size_t y = 0; y < rows; ++y) {
        uint8_t* row = texture.Pixels.data() + y * size;
        const uint8_t* below = row - size;
        auto filter = static_cast<Filter>(*from++);
        if (filter == Filter::Left) {
            std::copy_n(from, 4, row);
            // Adds to the pixel just restored, so this has to run from left to right.
            for (size_t i = 4; i < size; ++i) row[i] = static_cast<uint8_t>(from[i] + row[i - 4]);
        } else if (filter == Filter::Below && y) {
            for (size_t i = 0; i < size; ++i) row[i] = static_cast<uint8_t>(from[i] + below[i]);
        } else {
            std::copy_n(from, size, row);
        }
        from += size;
    }
    return texture;
}

std::string PackedSprite::Write() const {
    ByteWriter out;
    out.PutText(Texture);
    out.Put(Frame);
    out.Put(Offset);
    out.Put(Size);
    out.Put(Pivot);
    out.Put(Border);
    out.Put(PixelsPerUnit);
    return std::move(out.Bytes());
}

PackedSprite PackedSprite::Read(std::string_view bytes) {
    ByteReader in(bytes);
    PackedSprite sprite;
    sprite.Texture = in.GetText();
    sprite.Frame = in.Get<Area>();
    sprite.Offset = in.Get<Vec2>();
    sprite.Size = in.Get<Vec2>();
    sprite.Pivot = in.Get<Vec2>();
    sprite.Border = in.Get<Vec4>();
    sprite.PixelsPerUnit = in.Get<float>();
    // Bytes left over are refused just like missing ones.
    if (!in.Valid() || !in.Rest().empty()) throw AssetError("a sprite that is cut off");
    const Vec2 units = sprite.Size / sprite.PixelsPerUnit, place = sprite.Offset + sprite.Pivot;
    auto isProper = [](float side) { return side > 0 && side < MostUnits; };
    // The comparisons are put so that a NaN fails them. A sum that isn't finite gives away an
    // infinite or NaN part, so one test covers both coordinates.
    if (!(sprite.PixelsPerUnit > 0) || !isProper(units.x) || !isProper(units.y) ||
        !std::isfinite(place.x + place.y)) {
        throw AssetError("a sprite without a proper size and place");
    }
    return sprite;
}

std::string PackedFont::Write() const {
    ByteWriter out;
    out.Put(static_cast<uint32_t>(Fallbacks.size()));
    for (const std::string& name : Fallbacks) out.PutText(name);
    // The font file goes last and without a length: Read takes all that remains after the names.
    out.Bytes() += File;
    return std::move(out.Bytes());
}

PackedFont PackedFont::Read(std::string_view bytes) {
    ByteReader in(bytes);
    PackedFont font;
    // The test of Valid ends the loop at the first failed read, however large the count claims to
    // be.
    for (auto count = in.Get<uint32_t>(); count && in.Valid(); --count) font.Fallbacks.push_back(in.GetText());
    if (!in.Valid()) throw AssetError("a font that is cut off");
    font.File = in.Rest();
    return font;
}

}  // namespace vellicor::engine
