/*
 * Unpacks a texture's pixels and turns them into a GL texture, either ahead of time or on demand.
 * `Prepare` leaves its result in `_upload`, where `Deliver` picks it up; without one, `Deliver`
 * unpacks and uploads by itself. Both `Deliver` and `ForgetPrepared` reset `_wasTried`, so the
 * source can be prepared again.
 */
#include "engine/drawing/TextureSource.h"

#include <GLES3/gl3.h>

#include <stdexcept>
#include <utility>

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/UploadRgba.h"
#include "engine/platform/Window.h"

namespace vellicor::engine {

TextureSource::TextureSource(TextureUploader::Upload upload, Unpack unpack)
    : _upload(std::move(upload)), _unpack(std::move(unpack)), _contextLife(App().GetRenderer().ContextLife()) {}

TextureSource::~TextureSource() {
    ForgetPrepared();
}

size_t TextureSource::Bytes() const {
    const size_t bytes = RgbaBytes(Width(), Height());
    return HasMipmaps() ? bytes * 4 / 3 : bytes;
}

std::vector<uint8_t> TextureSource::Pixels() const {
    std::vector<uint8_t> pixels = _unpack();
    if (pixels.size() < RgbaBytes(Width(), Height())) {
        throw std::invalid_argument("too few pixels from a texture's source");
    }
    return pixels;
}

void TextureSource::Prepare(const TextureUploader& uploader) {
    if (std::exchange(_wasTried, true)) return;
    try {
        PackedTexture source = _upload.Source;
        // If this throws, `_upload` is still as it was, and `Deliver` unpacks again.
        source.Pixels = Pixels();
        _upload = uploader.Prepare(std::move(source));
    } catch (...) {
    }
}

unsigned TextureSource::Deliver() {
    _wasTried = false;
    // Sets the stored name to 0, so `ForgetPrepared` can't delete what the caller now owns.
    if (_upload.Id) return std::exchange(_upload.Id, 0);
    PackedTexture source = _upload.Source;
    source.Pixels = std::exchange(_upload.Source.Pixels, {});
    if (source.Pixels.empty()) {
        // Stays true unless the unpacking below reaches its end.
        _isDamaged = true;
        Contain([&] {
            source.Pixels = Pixels();
            _isDamaged = false;
        });
        // After a failure this fills the picture with zeros, which are transparent; surplus bytes
        // are cut off.
        source.Pixels.resize(RgbaBytes(Width(), Height()));
    }
    App().GetWindow().OpenGraphics();
    GLuint id = 0;
    glGenTextures(1, &id);
    glBindTexture(GL_TEXTURE_2D, id);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    UploadRgba(source.Width, source.Height, source.Pixels.data(), source.Mipmaps);
    return id;
}

void TextureSource::ForgetPrepared() {
    _wasTried = false;
    _upload.Source.Pixels = {};
    const GLuint id = std::exchange(_upload.Id, 0);
    if (id && *_contextLife) glDeleteTextures(1, &id);
}

}  // namespace vellicor::engine
