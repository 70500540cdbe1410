#pragma once

#include <cstddef>
#include <functional>
#include <memory>

#include "engine/drawing/TextureUploader.h"

namespace vellicor::engine {

// Where the pixels of a texture come from, whenever the graphics card needs them.
class TextureSource {
public:
    using Unpack = std::function<std::vector<uint8_t>()>;  // returns them premultiplied, on any thread

    // The upload tells the size, and brings the pixels if they are prepared already.
    TextureSource(TextureUploader::Upload upload, Unpack unpack);
    ~TextureSource();
    TextureSource(const TextureSource&) = delete;
    TextureSource& operator=(const TextureSource&) = delete;

    // Runs on any thread but the main one. What fails is left to `Deliver`, which reports it.
    void Prepare(const TextureUploader& uploader);
    bool WasTried() const { return _wasTried; }
    bool IsPrepared() const { return _upload.Id || !_upload.Source.Pixels.empty(); }
    // Returns a filled texture on the graphics card, which is the caller's. A damaged one is reported, and clear.
    unsigned Deliver();
    void ForgetPrepared();

    int Width() const { return _upload.Source.Width; }
    int Height() const { return _upload.Source.Height; }
    bool HasMipmaps() const { return _upload.Source.Mipmaps; }
    size_t Bytes() const;  // on the graphics card
    bool IsDamaged() const { return _isDamaged; }

private:
    std::vector<uint8_t> Pixels() const;

    TextureUploader::Upload _upload;
    const Unpack _unpack;
    std::shared_ptr<bool> _contextLife;
    bool _wasTried = false, _isDamaged = false;
};

}  // namespace vellicor::engine
