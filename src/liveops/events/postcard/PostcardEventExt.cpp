#include "liveops/events/postcard/PostcardEventExt.h"

#include <png.h>

#include "core/utils/PVRImage.h"
#include "engine/Log.h"

namespace vellicor::postcard {

std::shared_ptr<Texture> PostcardEventExt::ToTexture(storage::ByteView png) {
    constexpr png_uint_32 LongestSide = 4096;  // a few bytes can claim a picture of any size
    png_image image{.version = PNG_IMAGE_VERSION};
    if (png_image_begin_read_from_memory(&image, png.data(), png.size()) &&
        std::max(image.width, image.height) <= LongestSide) {
        image.format = PNG_FORMAT_RGBA;
        std::vector<uint8_t> pixels(PNG_IMAGE_SIZE(image));
        const int upwards = -static_cast<int>(PNG_IMAGE_ROW_STRIDE(image));
        if (png_image_finish_read(&image, nullptr, pixels.data(), upwards, nullptr)) {
            return Texture::FromPixels(static_cast<int>(image.width), static_cast<int>(image.height), pixels);
        }
    }
    png_image_free(&image);
    LogError(std::string("[LiveOpsUtils] ToTexture: ") + (PNG_IMAGE_FAILED(image) ? image.message : "it is too large"));
    return nullptr;
}

std::shared_ptr<Texture> PostcardEventExt::ToTexturePvr(storage::ByteView pvr, TextureFilter filter) {
    try {
        std::shared_ptr<Texture> texture = PvrTextureExt::LoadIntoTexture(PVRImage({pvr.begin(), pvr.end()}));
        texture->SetFilter(filter);
        return texture;
    } catch (const std::exception& error) {
        LogError(std::string("[LiveOpsUtils] ToTexturePvr: ") + error.what());
        return nullptr;
    }
}

std::shared_ptr<Sprite> PostcardEventExt::ToSprite(storage::ByteView bytes, bool isPvr, float pixelsPerUnit) {
    const std::shared_ptr<Texture> texture = isPvr ? ToTexturePvr(bytes, TextureFilter::Bilinear) : ToTexture(bytes);
    if (!texture) return nullptr;
    return Sprite::Make(texture, {0, 0, texture->Size().x, texture->Size().y}, {0.5f, 0.5f}, pixelsPerUnit);
}

}  // namespace vellicor::postcard
