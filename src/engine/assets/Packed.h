#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Math.h"

// What pictures look like in a bundle. The packer writes these, the drawing makes its textures and sprites of them.
// Reading checks everything: a broken one throws AssetError.
namespace vellicor::engine {

// The asset class "Texture": pixels of 4 bytes (red, green, blue, opacity), premultiplied, the lowest row first, so
// that texture coordinates point up like everything else.
struct PackedTexture {
    int Width = 0, Height = 0;
    bool Mipmaps = false;  // shown smaller than it is
    std::vector<uint8_t> Pixels;

    static PackedTexture Read(std::string_view bytes);
    // Checks as much as Read, from the first bytes and the size of all, but leaves the pixels out.
    static constexpr size_t HeadBytes = 9;
    static PackedTexture ReadHead(std::string_view head, size_t size);
    std::string Write() const;
};

// The asset class "Sprite": a part of a texture. Clear margins were cut off: `Frame` is what is left, in the texture's
// pixels, and stands at `Offset` in the whole picture of `Size`; pivot and border mean the whole picture.
struct PackedSprite {
    std::string Texture;  // its name, in the same bundle
    Area Frame;
    Vec2 Offset, Size;  // pixels, from the lower left
    Vec2 Pivot{0.5f, 0.5f};
    Vec4 Border;  // left, bottom, right, top: pixels that slicing keeps
    float PixelsPerUnit = 1;

    static PackedSprite Read(std::string_view bytes);
    std::string Write() const;
};

// The asset class "Font": a TrueType or OpenType file, and the names of the fonts that have what it lacks.
struct PackedFont {
    std::vector<std::string> Fallbacks;
    std::string File;

    static PackedFont Read(std::string_view bytes);
    std::string Write() const;
};

}  // namespace vellicor::engine
