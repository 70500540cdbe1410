#include "engine/drawing/TextureUploader.h"

#include <GLES3/gl3.h>
#include <SDL.h>

#include "engine/drawing/UploadRgba.h"

namespace vellicor::engine {

TextureUploader::TextureUploader() {
    SDL_Window* window = SDL_GL_GetCurrentWindow();
    SDL_GLContext drawing = SDL_GL_GetCurrentContext();
    if (!window || !drawing) return;
    // A context can only be current with a window, and a window only on one thread.
    _hiddenWindow = SDL_CreateWindow("", 0, 0, 1, 1, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
    if (!_hiddenWindow) return;
    SDL_GL_SetAttribute(SDL_GL_SHARE_WITH_CURRENT_CONTEXT, 1);
    _context = SDL_GL_CreateContext(_hiddenWindow);
    SDL_GL_SetAttribute(SDL_GL_SHARE_WITH_CURRENT_CONTEXT, 0);
    SDL_GL_MakeCurrent(window, drawing);
}

// This may run on the other thread, so the window is left for SDL to destroy when it shuts down.
TextureUploader::~TextureUploader() {
    if (_context) SDL_GL_DeleteContext(_context);
}

TextureUploader::Upload TextureUploader::Prepare(PackedTexture source) const {
    std::lock_guard lock(_mutex);
    if (!_context || SDL_GL_MakeCurrent(_hiddenWindow, _context) != 0) return {std::move(source)};
    const int width = source.Width, height = source.Height;
    GLuint id = 0;
    glGenTextures(1, &id);
    glBindTexture(GL_TEXTURE_2D, id);
    UploadRgba(width, height, source.Pixels.data(), source.Mipmaps);
    glBindTexture(GL_TEXTURE_2D, 0);
    glFinish();  // the other context may only use what is complete
    SDL_GL_MakeCurrent(nullptr, nullptr);
    SDL_TLSCleanup();  // SDL only cleans up after threads that it has started itself
    return {{width, height, source.Mipmaps}, id};
}

}  // namespace vellicor::engine
