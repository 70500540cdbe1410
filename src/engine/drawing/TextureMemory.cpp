/*
 * Adds up what the listed textures take on the graphics card, and lets go of those drawn longest
 * ago when the sum passes the budget.
 */
#include "engine/drawing/TextureMemory.h"

#include <algorithm>

#include "engine/Application.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Texture.h"

namespace vellicor::engine {

void TextureMemory::Add(const Texture* texture) {
    _textures.push_back(texture);
    MakeRoom(0);
}

void TextureMemory::Remove(const Texture* texture) {
    std::erase(_textures, texture);
}

size_t TextureMemory::Bytes() const {
    size_t bytes = 0;
    for (const Texture* texture : _textures) bytes += texture->Bytes();
    return bytes;
}

// A still screen draws no frames, so they tell better than time what was last seen.
void TextureMemory::MakeRoom(size_t bytes) {
    const uint64_t frame = App().GetRenderer().DrawnFrames();
    bytes += Bytes();
    while (bytes > Budget) {
        const Texture* oldest = nullptr;
        for (const Texture* texture : _textures) {
            // At a count of 10, textures stamped 9 or 10 stay and one stamped 8 may go.
            const bool isSeen = texture->LastDrawn() + 1 >= frame;
            if (isSeen || !texture->CanLetGo()) continue;
            if (!oldest || texture->LastDrawn() < oldest->LastDrawn()) oldest = texture;
        }
        // The budget gives way if nothing can be spared.
        if (!oldest) return;
        bytes -= oldest->Bytes();
        // This calls `Remove`, which changes `_textures`, so it has to stay outside the loop over
        // them.
        oldest->LetGo();
    }
}

}  // namespace vellicor::engine
