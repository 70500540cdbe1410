#pragma once

#include <memory>
#include <mutex>

#include "engine/assets/Packed.h"

struct SDL_Window;

namespace vellicor::engine {

// Puts large textures on the graphics card from another thread, through a graphics context of its own. Allocating and
// filling a texture of 2048 x 2048 and its mipmaps can take a driver several frames.
class TextureUploader {
public:
    struct Upload {
        PackedTexture Source;  // keeps its pixels only if the device has no second context
        unsigned Id = 0;
    };

    TextureUploader();  // on the main thread
    ~TextureUploader();
    TextureUploader(const TextureUploader&) = delete;
    TextureUploader& operator=(const TextureUploader&) = delete;

    // Runs on any thread but the main one. Pass every result to a TextureSource, which takes ownership.
    Upload Prepare(PackedTexture source) const;

private:
    mutable std::mutex _mutex;  // a context serves one thread at a time
    SDL_Window* _hiddenWindow = nullptr;
    void* _context = nullptr;
};

}  // namespace vellicor::engine
