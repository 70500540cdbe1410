#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/Namespaces.h"

namespace vellicor::engine {
class Texture;
enum class TextureFormat;
}  // namespace vellicor::engine

namespace vellicor::core {

// The head of a PVR file of version 3, as it stands in the file.
struct PVRHeader {
    uint32_t Version, Flags;
    uint64_t PixelFormat;
    uint32_t ColorSpace, ChannelType, Height, Width, Depth, NumSurfaces, NumFaces, MipMapCount, MetaDataSize;
};

enum class PVRPixelFormat : uint64_t {
    PVRTC_2bpp_RGB = 0,
    PVRTC_2bpp_RGBA = 1,
    PVRTC_4bpp_RGB = 2,
    PVRTC_4bpp_RGBA = 3,
    PVRTC2_2bpp = 4,
    PVRTC2_4bpp = 5,
    ETC1 = 6,
    DXT1 = 7,
    DXT2 = 8,
    DXT3 = 9,
    DXT4 = 10,
    DXT5 = 11,
    BC4 = 12,
    BC5 = 13,
    BC6 = 14,
    BC7 = 15,
    UYVY = 16,
    YUY2 = 17,
    BW1bpp = 18,
    R9G9B9E5 = 19,
    RGBG8888 = 20,
    GRGB8888 = 21,
    ETC2_RGB = 22,
    ETC2_RGBA = 23,
    ETC2_RGB_A1 = 24,
    EAC_R11 = 25,
    EAC_RG11 = 26,
    ASTC_4x4 = 27,
    ASTC_5x4 = 28,
    ASTC_5x5 = 29,
    ASTC_6x5 = 30,
    ASTC_6x6 = 31,
    ASTC_8x5 = 32,
    ASTC_8x6 = 33,
    ASTC_8x8 = 34,
    ASTC_10x5 = 35,
    ASTC_10x6 = 36,
    ASTC_10x8 = 37,
    ASTC_10x10 = 38,
    ASTC_12x10 = 39,
    ASTC_12x12 = 40,
    ASTC_3x3x3 = 41,
    ASTC_4x3x3 = 42,
    ASTC_4x4x3 = 43,
    ASTC_4x4x4 = 44,
    ASTC_5x4x4 = 45,
    ASTC_5x5x4 = 46,
    ASTC_5x5x5 = 47,
    ASTC_6x5x5 = 48,
    ASTC_6x6x5 = 49,
    ASTC_6x6x6 = 50,
    BC1 = DXT1,
    BC2 = DXT3,
    BC3 = DXT5,
};

// A picture file for graphics cards, held in memory. The file may come from anywhere: sizes that it states are only
// believed as far as it has the bytes; reading more throws std::runtime_error.
class PVRImage {
public:
    static constexpr uint32_t HeaderVersion = 55727696;    // "PVR" and 3
    static constexpr uint32_t BadEndianness = 1347834371;  // the same from a device of the other byte order
    static constexpr size_t HeaderSize = 52;

    explicit PVRImage(std::vector<uint8_t> rawData);  // throws when it is shorter than the header

    bool IsValid() const { return _header.Version == HeaderVersion || _header.Version == BadEndianness; }
    bool EndianMatch() const { return _header.Version == HeaderVersion; }  // bytes are never swapped
    const PVRHeader& RawHeaderData() const { return _header; }
    PVRPixelFormat PixelFormat() const { return static_cast<PVRPixelFormat>(_header.PixelFormat); }
    bool IsPremultiplied() const { return _header.Flags & 2; }
    bool IsLinear() const { return _header.ColorSpace == 0; }
    uint32_t Width() const { return _header.Width; }
    uint32_t Height() const { return _header.Height; }
    uint32_t MipMapCount() const { return _header.MipMapCount; }

    std::span<const uint8_t> GetMetaData() const;
    std::span<const uint8_t> GetTextureData() const;  // to the end of the file

private:
    std::vector<uint8_t> _rawData;
    PVRHeader _header;
};

struct PvrTextureExt {
    static bool IsValidTextureFormat(const PVRImage& image);
    // Throws for a format that textures can't have.
    static TextureFormat GetTextureFormat(const PVRImage& image);
    // Throws when the file's data is too short for its picture, or the device can't show it.
    static std::shared_ptr<Texture> LoadIntoTexture(const PVRImage& image);
};

}  // namespace vellicor::core
