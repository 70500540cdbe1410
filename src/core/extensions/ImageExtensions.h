#pragma once

#include "engine/drawing/Image.h"

namespace vellicor::core {

// Frees the image's sprite with its texture, whoever else shows them, and leaves the image empty.
inline void DestroySprite(Image* image) {
    if (!image) return;
    if (image->GetSprite()) image->GetSprite()->DestroyWithTexture();
    image->SetSprite(nullptr);
}

}  // namespace vellicor::core
