/*
 * Reads the head of a PVR file and turns its picture into a texture. The constructor copies the
 * header out of the bytes, GetMetaData and GetTextureData slice what follows, and LoadIntoTexture
 * maps the format, checks the stated sizes and passes the data on. PVRTC is decoded to pixels
 * first, while other supported formats go to the texture as they stand. The spans point into the
 * image's own bytes, so they must not outlive it.
 */
#include "core/utils/PVRImage.h"

#include <cstring>
#include <optional>
#include <stdexcept>

#include "core/extensions/NameOrNumber.h"
#include "core/utils/PvrtcDecoder.h"
#include "engine/drawing/Texture.h"

namespace vellicor::core {

namespace {

// The fields follow each other in the file without gaps, so they are taken one by one.
PVRHeader ReadHeader(const std::vector<uint8_t>& file) {
    // Must come before the copies below, which don't look for the end of the file themselves.
    if (file.size() < PVRImage::HeaderSize) throw std::runtime_error("a PVR file is longer than this");
    size_t at = 0;
    auto take = [&](auto& field) {
        std::memcpy(&field, file.data() + at, sizeof field);
        at += sizeof field;
    };
    // The fields add up to 52 bytes, but the struct usually takes 56, as its 8-byte PixelFormat
    // rounds the size up. Copying it whole would read past the end of a file of 52 bytes.
    PVRHeader header{};
    take(header.Version);
    take(header.Flags);
    take(header.PixelFormat);
    // This is the order in the file, with Height before Width. Swapping entries would put values
    // into the wrong fields.
    for (uint32_t* field : {&header.ColorSpace, &header.ChannelType, &header.Height, &header.Width, &header.Depth,
                            &header.NumSurfaces, &header.NumFaces, &header.MipMapCount, &header.MetaDataSize}) {
        take(*field);
    }
    return header;
}

// A format that isn't listed gives nothing, which IsValidTextureFormat reports as false and
// GetTextureFormat as an exception. BC1 and BC3 share their values with DXT1 and DXT5, so a case
// of their own would not compile.
std::optional<TextureFormat> FormatOf(PVRPixelFormat format) {
    switch (format) {
        case PVRPixelFormat::PVRTC_2bpp_RGB:
            return TextureFormat::PvrtcRgb2;
        case PVRPixelFormat::PVRTC_2bpp_RGBA:
            return TextureFormat::PvrtcRgba2;
        case PVRPixelFormat::PVRTC_4bpp_RGB:
            return TextureFormat::PvrtcRgb4;
        case PVRPixelFormat::PVRTC_4bpp_RGBA:
            return TextureFormat::PvrtcRgba4;
        case PVRPixelFormat::ETC1:
            return TextureFormat::Etc1;
        case PVRPixelFormat::DXT1:
            return TextureFormat::Dxt1;
        case PVRPixelFormat::DXT5:
            return TextureFormat::Dxt5;
        case PVRPixelFormat::BC4:
            return TextureFormat::Bc4;
        case PVRPixelFormat::BC5:
            return TextureFormat::Bc5;
        case PVRPixelFormat::BC7:
            return TextureFormat::Bc7;
        case PVRPixelFormat::YUY2:
            return TextureFormat::Yuy2;
        case PVRPixelFormat::ETC2_RGB:
            return TextureFormat::Etc2Rgb;
        case PVRPixelFormat::ETC2_RGBA:
            return TextureFormat::Etc2Rgba;
        case PVRPixelFormat::ETC2_RGB_A1:
            return TextureFormat::Etc2RgbA1;
        case PVRPixelFormat::ASTC_4x4:
            return TextureFormat::Astc4x4;
        case PVRPixelFormat::ASTC_5x5:
            return TextureFormat::Astc5x5;
        case PVRPixelFormat::ASTC_6x6:
            return TextureFormat::Astc6x6;
        case PVRPixelFormat::ASTC_8x8:
            return TextureFormat::Astc8x8;
        case PVRPixelFormat::ASTC_10x10:
            return TextureFormat::Astc10x10;
        case PVRPixelFormat::ASTC_12x12:
            return TextureFormat::Astc12x12;
        default:
            return std::nullopt;
    }
}

// Bits per pixel of a PVRTC format; 0 tells LoadIntoTexture that there is nothing to decode.
int PvrtcBits(TextureFormat format) {
    switch (format) {
        case TextureFormat::PvrtcRgb2:
        case TextureFormat::PvrtcRgba2:
            return 2;
        case TextureFormat::PvrtcRgb4:
        case TextureFormat::PvrtcRgba4:
            return 4;
        default:
            return 0;
    }
}

}  // namespace

// Members are filled in the order of their declaration, so _rawData must stay declared before
// _header: ReadHeader reads the bytes from there, after rawData was moved from.
PVRImage::PVRImage(std::vector<uint8_t> rawData) : _rawData(std::move(rawData)), _header(ReadHeader(_rawData)) {}

std::span<const uint8_t> PVRImage::GetMetaData() const {
    // ReadHeader has made sure of at least HeaderSize bytes, so the subtraction can't wrap around.
    // A file of 100 bytes that states 60 of metadata has only 48 left and throws.
    if (_header.MetaDataSize > _rawData.size() - HeaderSize) throw std::runtime_error("the PVR file is cut off");
    return std::span(_rawData).subspan(HeaderSize, _header.MetaDataSize);
}

std::span<const uint8_t> PVRImage::GetTextureData() const {
    // Going through GetMetaData brings its check along. With 12 bytes of metadata the picture
    // starts at byte 64; the span is empty when nothing follows.
    return std::span(_rawData).subspan(HeaderSize + GetMetaData().size());
}

bool PvrTextureExt::IsValidTextureFormat(const PVRImage& image) {
    return FormatOf(image.PixelFormat()).has_value();
}

TextureFormat PvrTextureExt::GetTextureFormat(const PVRImage& image) {
    std::optional<TextureFormat> format = FormatOf(image.PixelFormat());
    if (!format) throw std::runtime_error("Unsupported PixelFormat! " + NameOrNumber(image.PixelFormat()));
    return *format;
}

std::shared_ptr<Texture> PvrTextureExt::LoadIntoTexture(const PVRImage& image) {
    TextureFormat format = GetTextureFormat(image);
    // Keeps the casts to int below in range. A side up to INT32_MAX has at most 31 levels down to
    // a single pixel, so 32 leaves room for every full chain.
    if (image.Width() > INT32_MAX || image.Height() > INT32_MAX || image.MipMapCount() > 32) {
        throw std::runtime_error("the PVR file states an impossible size");
    }
    int width = static_cast<int>(image.Width()), height = static_cast<int>(image.Height());
    // No desktop's graphics card reads PVRTC.
    if (int bits = PvrtcBits(format)) {
        // The pixels go in with a flag for whether the file states more than one level, not with
        // their number.
        return Texture::FromPixels(width, height, DecodePvrtc(image.GetTextureData(), width, height, bits),
                                   image.IsPremultiplied(), image.MipMapCount() > 1);
    }
    // A file that states 0 levels is loaded as having one.
    return Texture::FromData(width, height, format, image.GetTextureData(),
                             static_cast<int>(std::max(1u, image.MipMapCount())));
}

}  // namespace vellicor::core
