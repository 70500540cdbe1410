#include "engine/drawing/TextureLoader.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <chrono>
#include <stdexcept>
#include <utility>

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/UploadRgba.h"

namespace vellicor::engine {

// ---- The pixels of a texture ----

TextureLoader::Pixels::Pixels(int width, int height, bool withMipmaps, std::function<std::vector<uint8_t>()> unpack)
    : _upload{{width, height, withMipmaps}},
      _unpack(std::move(unpack)),
      _contextLife(App().GetRenderer().ContextLife()) {}

TextureLoader::Pixels::~Pixels() {
    if (_upload.Id && *_contextLife) glDeleteTextures(1, &_upload.Id);
}

unsigned TextureLoader::Pixels::TakeId() {
    return std::exchange(_upload.Id, 0);
}

void TextureLoader::Pixels::Upload() {
    PackedTexture& source = _upload.Source;
    if (_isPrepared && source.Pixels.empty()) return;
    const size_t wanted = static_cast<size_t>(source.Width) * static_cast<size_t>(source.Height) * 4;
    Contain([&] {
        if (!_isPrepared) source.Pixels = _unpack();
        if (source.Pixels.size() < wanted) throw std::invalid_argument("too few pixels from a texture's source");
    });
    source.Pixels.resize(wanted);  // a damaged picture stays clear
    UploadRgba(source.Width, source.Height, source.Pixels.data(), source.Mipmaps);
    source.Pixels = {};
}

// ---- The other thread ----

TextureLoader::~TextureLoader() {
    Wait();
}

bool TextureLoader::IsBusy() const {
    return _work.valid() && _work.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
}

void TextureLoader::Wait() {
    if (_work.valid()) _work.wait();
}

const std::shared_ptr<TextureUploader>& TextureLoader::Uploader() {
    if (!_uploader) _uploader = std::make_shared<TextureUploader>();
    return _uploader;
}

bool TextureLoader::IsLeftOut(const std::shared_ptr<Pixels>& pixels) {
    if (!_mayLeaveOut) Wait();
    if (IsBusy()) return true;
    if (!_mayLeaveOut || pixels->_wasTried) return false;
    if (std::ranges::find(_lacking, pixels) == _lacking.end()) _lacking.push_back(pixels);
    return true;
}

bool TextureLoader::DrawWhatIsThere(const std::function<void()>& draw) {
    struct Permission {
        bool& May;
        explicit Permission(bool& may) : May(may) { May = true; }
        ~Permission() { May = false; }
    };
    if (!IsBusy()) _lacking.clear();
    {
        Permission permission(_mayLeaveOut);
        draw();
    }
    if (IsBusy()) return false;
    if (_lacking.empty()) return true;
    _work = std::async(std::launch::async, [this, uploader = Uploader()] {
        for (const auto& pixels : _lacking) {
            // The frame began before the last work had ended.
            if (std::exchange(pixels->_wasTried, true)) continue;
            try {
                PackedTexture source = pixels->_upload.Source;
                source.Pixels = pixels->_unpack();
                pixels->_upload = uploader->Prepare(std::move(source));
                pixels->_isPrepared = true;
            } catch (...) {
                // The main thread tries again when it draws them, and reports it.
            }
        }
    });
    return false;
}

}  // namespace vellicor::engine
