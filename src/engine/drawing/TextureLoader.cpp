/*
 * Draws frames with the textures that are there, and prepares the others in one background task at
 * a time. While `DrawWhatIsThere` runs the drawing, `Texture::Id` asks `IsLeftOut`, which collects
 * the lacking sources; the task then prepares them for a later drawing. The task reads `_lacking`
 * without a lock, so the list must not be touched while `IsBusy`.
 */
#include "engine/drawing/TextureLoader.h"

#include <algorithm>
#include <chrono>

#include "engine/Application.h"
#include "engine/drawing/TextureMemory.h"
#include "engine/drawing/TextureSource.h"

namespace vellicor::engine {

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

bool TextureLoader::IsLeftOut(const std::shared_ptr<TextureSource>& texture) {
    if (!_mayLeaveOut) {
        // Outside such a drawing the texture is needed now, and the task may still be working on
        // its source.
        Wait();
        return false;
    }
    if (_leavesAllOut) return true;
    // Also lets through a source that failed, or the frame would never be complete.
    if (texture->WasTried()) return false;
    if (std::ranges::find(_lacking, texture) == _lacking.end()) _lacking.push_back(texture);
    return true;
}

bool TextureLoader::DrawWhatIsThere(const std::function<void()>& draw) {
    struct Permission {
        bool& May;
        explicit Permission(bool& may) : May(may) { May = true; }
        ~Permission() { May = false; }
    };
    // Textures that arrive in the middle of a drawing are for the next one, which knows what it needs of them.
    _leavesAllOut = IsBusy();
    std::vector<std::shared_ptr<TextureSource>> prepared;
    if (!_leavesAllOut) prepared.swap(_lacking);
    {
        Permission permission(_mayLeaveOut);
        draw();
    }
    for (const auto& texture : prepared) texture->ForgetPrepared();  // what has gone from the screen meanwhile
    if (_leavesAllOut) return false;
    if (_lacking.empty()) return true;
    size_t bytes = 0;
    for (const auto& texture : _lacking) bytes += texture->Bytes();
    // Done before the task starts, because letting go deletes GL textures and changes `Texture`
    // objects.
    App().Shared<TextureMemory>().MakeRoom(bytes);
    _work = std::async(std::launch::async, [this, uploader = Uploader()] {
        for (const auto& texture : _lacking) texture->Prepare(*uploader);
    });
    return false;
}

}  // namespace vellicor::engine
