#pragma once

#include <memory>

#include "engine/drawing/Sprite.h"
#include "engine/drawing/Texture.h"
#include "storage/Bytes.h"

namespace vellicor::postcard {

// Makes pictures of the bytes of a file. Each logs an error and returns null if it can't read them.
struct PostcardEventExt {
    static std::shared_ptr<Texture> ToTexture(storage::ByteView png);
    static std::shared_ptr<Texture> ToTexturePvr(storage::ByteView pvr, TextureFilter filter);
    static std::shared_ptr<Sprite> ToSprite(storage::ByteView bytes, bool isPvr, float pixelsPerUnit);
};

}  // namespace vellicor::postcard
