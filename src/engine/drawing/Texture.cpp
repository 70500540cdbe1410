/*
 * Makes pictures on the graphics card, changes them, reads them back and frees them. The factories
 * check size, format and data, then pass their GL work to `Send`, which runs it at once or puts it
 * in a queue that `Id` and `Framebuffer` later run in order, with the texture bound. A texture
 * with a source gets its GL name from that source, usually when `Id` is first asked, and can lose
 * it through `LetGo` and get a new one the same way. The state that drawing brings about is
 * mutable, because asking for the id of a const texture may create it.
 */
#include "engine/drawing/Texture.h"

#include <GLES3/gl3.h>

#include <cstring>
#include <stdexcept>
#include <string>
#include <utility>

#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/TextureLoader.h"
#include "engine/drawing/TextureMemory.h"
#include "engine/drawing/TextureSource.h"
#include "engine/drawing/UploadRgba.h"
#include "engine/platform/Window.h"

namespace vellicor::engine {

namespace {

// `Open` refuses longer sides, so the largest level of a picture takes at most 8192 * 8192 * 4 =
// 268435456 bytes.
constexpr int LargestSide = 8192;

struct FormatInfo {
    const char* Name;
    GLenum Internal;
    // Data is counted in whole blocks. A width of 1 marks plain pixels, which go through
    // `glTexImage2D` and may be changed by `Update`.
    int BlockWidth, BlockHeight, BlockBytes;
    const char* Extension;  // null if every device supports the format
};

// In the order of TextureFormat.
constexpr FormatInfo Formats[] = {
    {"RGBA", GL_RGBA8, 1, 1, 4, nullptr},
    {"alpha", GL_R8, 1, 1, 1, nullptr},
    {"ETC1", GL_COMPRESSED_RGB8_ETC2, 4, 4, 8, nullptr},  // each ETC1 picture is one of ETC2 too
    {"ETC2 RGB", GL_COMPRESSED_RGB8_ETC2, 4, 4, 8, nullptr},
    {"ETC2 RGBA", GL_COMPRESSED_RGBA8_ETC2_EAC, 4, 4, 16, nullptr},
    {"ETC2 RGB with cut-outs", GL_COMPRESSED_RGB8_PUNCHTHROUGH_ALPHA1_ETC2, 4, 4, 8, nullptr},
    {"DXT1", 0x83F1, 4, 4, 8, "texture_compression_s3tc"},
    {"DXT5", 0x83F3, 4, 4, 16, "texture_compression_s3tc"},
    {"BC4", 0x8DBB, 4, 4, 8, "texture_compression_rgtc"},
    {"BC5", 0x8DBD, 4, 4, 16, "texture_compression_rgtc"},
    {"BC7", 0x8E8C, 4, 4, 16, "texture_compression_bptc"},
    {"YUY2", GL_RGBA8, 2, 1, 4, nullptr},
    {"PVRTC RGB 2", 0x8C01, 8, 4, 8, "texture_compression_pvrtc"},
    {"PVRTC RGBA 2", 0x8C03, 8, 4, 8, "texture_compression_pvrtc"},
    {"PVRTC RGB 4", 0x8C00, 4, 4, 8, "texture_compression_pvrtc"},
    {"PVRTC RGBA 4", 0x8C02, 4, 4, 8, "texture_compression_pvrtc"},
    {"ASTC 4x4", 0x93B0, 4, 4, 16, "texture_compression_astc_ldr"},
    {"ASTC 5x5", 0x93B2, 5, 5, 16, "texture_compression_astc_ldr"},
    {"ASTC 6x6", 0x93B4, 6, 6, 16, "texture_compression_astc_ldr"},
    {"ASTC 8x8", 0x93B7, 8, 8, 16, "texture_compression_astc_ldr"},
    {"ASTC 10x10", 0x93BB, 10, 10, 16, "texture_compression_astc_ldr"},
    {"ASTC 12x12", 0x93BD, 12, 12, 16, "texture_compression_astc_ldr"},
};

// The enum's value is the index, so a new format needs its row at the same place in the table.
const FormatInfo& InfoOf(TextureFormat format) {
    return Formats[static_cast<size_t>(format)];
}

// Looks for a part of the name because the full ones carry a prefix: "texture_compression_s3tc" is
// found in "GL_EXT_texture_compression_s3tc". GL can only be asked once the graphics are open.
bool HasExtension(std::string_view part) {
    App().GetWindow().OpenGraphics();
    GLint count = 0;
    glGetIntegerv(GL_NUM_EXTENSIONS, &count);
    for (GLint i = 0; i < count; ++i) {
        auto* name = reinterpret_cast<const char*>(glGetStringi(GL_EXTENSIONS, static_cast<GLuint>(i)));
        if (name && std::string_view(name).find(part) != std::string_view::npos) return true;
    }
    return false;
}

size_t BytesOf(const FormatInfo& info, int width, int height) {
    // Rounds up, since a block that is partly outside the picture is stored in full: 5 x 5 pixels
    // in blocks of 4 x 4 with 8 bytes take 2 * 2 * 8 = 32 bytes.
    auto blocks = [](int size, int block) { return static_cast<size_t>((size + block - 1) / block); };
    return blocks(width, info.BlockWidth) * blocks(height, info.BlockHeight) * static_cast<size_t>(info.BlockBytes);
}

void Premultiply(std::vector<uint8_t>& pixels) {
    for (size_t i = 0; i + 3 < pixels.size(); i += 4) {
        unsigned alpha = pixels[i + 3];
        if (alpha == 255) continue;
        // Adding 127 rounds to the nearest value: 100 at alpha 127 gives 12827 / 255 = 50, where
        // plain division would give 49.
        for (size_t c = i; c < i + 3; ++c) pixels[c] = static_cast<uint8_t>((pixels[c] * alpha + 127) / 255);
    }
}

// Expects the levels one after another without gaps, the largest first. Sides halve but stay at
// least 1, so 8 x 2 is followed by 4 x 1 and 2 x 1.
void UploadLevels(int width, int height, TextureFormat format, const uint8_t* data, int levels) {
    const FormatInfo& info = InfoOf(format);
    for (int i = 0; i < levels; ++i) {
        int w = std::max(1, width >> i), h = std::max(1, height >> i);
        size_t size = BytesOf(info, w, h);
        if (info.BlockWidth == 1) {
            GLenum layout = format == TextureFormat::Alpha8 ? GL_RED : GL_RGBA;
            glTexImage2D(GL_TEXTURE_2D, i, static_cast<GLint>(info.Internal), w, h, 0, layout, GL_UNSIGNED_BYTE, data);
        } else {
            glCompressedTexImage2D(GL_TEXTURE_2D, i, info.Internal, w, h, 0, static_cast<GLsizei>(size), data);
        }
        data += size;
    }
    // Without this GL would expect levels down to 1 x 1, and treat a shorter chain as incomplete
    // under a mipmap filter.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, levels - 1);
    if (format == TextureFormat::Alpha8) {
        // A texture with one channel is sampled as (red, 0, 0, 1). Copying red to the others makes
        // it white, premultiplied by its opacity.
        for (GLenum channel : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A}) {
            glTexParameteri(GL_TEXTURE_2D, channel, GL_RED);
        }
    }
}

// Two pixels share their colour: brightness, blue difference, brightness, red difference.
std::vector<uint8_t> DecodeYuy2(std::span<const uint8_t> data, int width, int height) {
    std::vector<uint8_t> pixels;
    pixels.reserve(static_cast<size_t>(width) * static_cast<size_t>(height) * 4);
    // An odd width still stores a whole last pair: 5 pixels take 3 pairs, or 12 bytes. `FromData`
    // counts the same way through the block width of 2.
    size_t row = static_cast<size_t>((width + 1) / 2) * 4;
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const uint8_t* pair = data.data() + static_cast<size_t>(y) * row + static_cast<size_t>(x / 2) * 4;
            // Brightness runs from 16 to 235 here: 16 becomes 0, and 235 becomes 1.164 * 219 =
            // 254.9.
            float luma = 1.164f * (static_cast<float>(pair[x % 2 ? 2 : 0]) - 16);
            float u = static_cast<float>(pair[1]) - 128, v = static_cast<float>(pair[3]) - 128;
            for (float channel : {luma + 1.596f * v, luma - 0.813f * v - 0.391f * u, luma + 2.018f * u}) {
                // Strong colours leave the range of a byte, and converting such a float without
                // the clamp would be undefined.
                pixels.push_back(static_cast<uint8_t>(std::clamp(channel, 0.0f, 255.0f)));
            }
            pixels.push_back(255);
        }
    }
    return pixels;
}

}  // namespace

void Texture::Open(int width, int height, TextureFormat format) {
    if (width <= 0 || height <= 0 || width > LargestSide || height > LargestSide) {
        throw std::invalid_argument("a texture can't be " + std::to_string(width) + " x " + std::to_string(height));
    }
    _width = width;
    _height = height;
    _format = format;
    // `RunWaitingCommands` reads through this pointer, so a factory has to call `Open` before its
    // first `Send`.
    _contextLife = App().GetRenderer().ContextLife();
    _isOpen = true;
}

// Once a command waits, all later ones queue up behind it.
bool Texture::MustWait() const {
    // A texture whose source hasn't delivered must wait too, or `RunWaitingCommands` would make an
    // empty GL texture in place of the source's.
    return !_waitingCommands.empty() || (_source && !_id) || App().GetRenderer().IsPaused();
}

void Texture::Send(std::function<void()> command) const {
    // Asked before the command is added, because a queue that isn't empty is itself a reason to
    // wait.
    const bool mustWait = MustWait();
    _waitingCommands.push_back(std::move(command));
    if (!mustWait) RunWaitingCommands();
}

// The bytes are the caller's, so a command that waits needs a copy.
void Texture::Send(std::span<const uint8_t> bytes, std::function<void(const uint8_t*)> command) const {
    if (!MustWait()) return Send([&] { command(bytes.data()); });
    Send([copy = std::string(TextOf(bytes)), command = std::move(command)] { command(engine::BytesOf(copy).data()); });
}

void Texture::RunWaitingCommands() const {
    // The queue is checked first, as `_contextLife` is null until `Open`.
    if (_waitingCommands.empty() || !*_contextLife) return;
    // Takes the queue out before running it. If a command throws, as `MakeFramebuffer` can, it
    // isn't tried again, and those behind it are dropped.
    const auto commands = std::exchange(_waitingCommands, {});
    App().GetWindow().OpenGraphics();
    if (!_id) {
        glGenTextures(1, &_id);
        App().Shared<TextureMemory>().Add(this);
    }
    glBindTexture(GL_TEXTURE_2D, _id);
    // Rows come without padding. With GL's default of 4, a row of 5 alpha bytes would be read as
    // 8.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    for (const auto& command : commands) command();
}

unsigned Texture::Id() const {
    if (_source && !_id && *_contextLife) {
        // Leaves before the frame is noted and the queue is run, so a texture that is left out
        // stays as it was.
        if (App().Shared<TextureLoader>().IsLeftOut(_source)) return 0;
        TakeFromSource();
    }
    // `TextureMemory` goes by this number when it chooses what to let go.
    _lastDrawn = App().GetRenderer().DrawnFrames();
    RunWaitingCommands();
    return _id;
}

void Texture::TakeFromSource() const {
    _id = _source->Deliver();
    // Must come before `Add`, which may make room at once: with an old number, this texture could
    // be the first to go.
    _lastDrawn = App().GetRenderer().DrawnFrames();
    App().Shared<TextureMemory>().Add(this);
}

unsigned Texture::Framebuffer() const {
    // A target made while the renderer was paused gets its framebuffer only here or in `Id`.
    // Textures that aren't targets return 0, which GL takes for the default framebuffer.
    RunWaitingCommands();
    return _framebuffer;
}

std::shared_ptr<Texture> Texture::FromPixels(int width, int height, std::span<const uint8_t> rgba, bool premultiplied,
                                             bool withSmallerCopies) {
    auto texture = std::make_shared<Texture>();
    // Negative sides count as 0 here, as they would turn into huge numbers in `size_t`. `Open`
    // then refuses them with a message about the size.
    if (rgba.size() < static_cast<size_t>(std::max(0, width)) * static_cast<size_t>(std::max(0, height)) * 4) {
        throw std::invalid_argument("too few pixels for a texture of " + std::to_string(width) + " x " +
                                    std::to_string(height));
    }
    texture->Open(width, height, TextureFormat::Rgba8);
    std::vector<uint8_t> changed;
    if (!premultiplied) {
        changed.assign(rgba.begin(), rgba.end());
        Premultiply(changed);
        // The span now looks into `changed`, which lives until the end of this function; `Send`
        // makes its own copy if the upload has to wait.
        rgba = changed;
    }
    texture->Send(rgba, [=](const uint8_t* pixels) { UploadRgba(width, height, pixels, withSmallerCopies); });
    // Has to be set before `ApplySampling`, which chooses the mipmap filter by it.
    texture->_hasLevels = withSmallerCopies;
    texture->ApplySampling();
    return texture;
}

std::shared_ptr<Texture> Texture::FromSource(int width, int height, std::function<std::vector<uint8_t>()> source,
                                             bool withSmallerCopies) {
    // Carries the size but no pixels, so the source doesn't count as prepared and is unpacked
    // later.
    const TextureUploader::Upload nothingYet{{width, height, withSmallerCopies}};
    return FromSource(std::make_shared<TextureSource>(nothingYet, std::move(source)));
}

// Templates and settings load many sprites that are never shown, so the pixels usually wait for the first drawing.
std::shared_ptr<Texture> Texture::FromSource(std::shared_ptr<TextureSource> source) {
    auto texture = std::make_shared<Texture>();
    texture->Open(source->Width(), source->Height(), TextureFormat::Rgba8);
    texture->_hasLevels = source->HasMipmaps();
    texture->_source = std::move(source);
    // With the GL name taken here, the sampling below needn't wait for `Id` unless the renderer is
    // paused.
    if (texture->_source->IsPrepared()) texture->TakeFromSource();
    texture->ApplySampling();
    return texture;
}

std::shared_ptr<Texture> Texture::FromData(int width, int height, TextureFormat format, std::span<const uint8_t> data,
                                           int levels) {
    const FormatInfo& info = InfoOf(format);
    if (info.Extension && !HasExtension(info.Extension)) {
        throw std::invalid_argument(std::string("this device can't show textures in ") + info.Name);
    }
    size_t wanted = 0;
    // Counts all levels: DXT1 of 8 x 8 with 4 levels needs 32 + 8 + 8 + 8 = 56 bytes, as even 1 x
    // 1 fills a block.
    for (int i = 0; i < levels; ++i) wanted += BytesOf(info, std::max(1, width >> i), std::max(1, height >> i));
    if (width <= 0 || height <= 0 || levels < 1 || data.size() < wanted) {
        throw std::invalid_argument(std::string("too few bytes for a texture in ") + info.Name);
    }
    if (format == TextureFormat::Rgba8 && levels == 1) return FromPixels(width, height, data);
    // Decoded in main memory and uploaded as RGBA, from the first level only. The result is
    // opaque, so straight and premultiplied colours are the same.
    if (format == TextureFormat::Yuy2) return FromPixels(width, height, DecodeYuy2(data, width, height), true);

    auto texture = std::make_shared<Texture>();
    texture->Open(width, height, format);
    texture->Send(data, [=](const uint8_t* bytes) { UploadLevels(width, height, format, bytes, levels); });
    texture->_hasLevels = levels > 1;
    texture->ApplySampling();
    return texture;
}

std::shared_ptr<Texture> Texture::MakeTarget(int width, int height) {
    auto texture = std::make_shared<Texture>();
    texture->Open(width, height, TextureFormat::Rgba8);
    // Set before the first command runs, because that one adds the texture to `TextureMemory`,
    // which should count the stencil too.
    texture->_isTarget = true;
    texture->ApplySampling();
    // Holds a plain pointer: the queue belongs to the texture, so a shared one in it would keep
    // the texture alive for as long as the command waits.
    texture->Send([target = texture.get()] { target->MakeFramebuffer(); });
    return texture;
}

// This may happen in the middle of drawing into another target.
void Texture::MakeFramebuffer() {
    GLint before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    UploadRgba(_width, _height, nullptr, false);
    glGenRenderbuffers(1, &_stencil);
    glBindRenderbuffer(GL_RENDERBUFFER, _stencil);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_STENCIL_INDEX8, _width, _height);
    glGenFramebuffers(1, &_framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, _framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _id, 0);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, _stencil);
    bool complete = glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
    glClearColor(0, 0, 0, 0);
    // New storage has no defined contents, so a target starts out transparent. Clearing an
    // incomplete framebuffer would be a GL error.
    if (complete) glClear(GL_COLOR_BUFFER_BIT);
    // Bound again before the throw, so that a failure doesn't leave later drawing in the wrong
    // framebuffer.
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(before));
    if (!complete) throw std::runtime_error("this device can't draw into a texture");
}

std::shared_ptr<Texture> Texture::White() {
    struct OneWhite {
        std::shared_ptr<Texture> Picture = FromPixels(1, 1, std::vector<uint8_t>(4, 255), true);
    };
    return App().Shared<OneWhite>().Picture;
}

Texture::~Texture() {
    // May be the second call after an earlier `OnDestroyed`. That changes nothing, as the GL names
    // are 0 and `_isOpen` is false by then.
    Texture::OnDestroyed();
}

void Texture::OnDestroyed() {
    FreeGraphics();
    // A texture can go when no application is running, so there may be nobody to tell.
    if (Application* application = Application::Running(); application && _isOpen) application->MarkChanged();
    _isOpen = _isTarget = false;
    _waitingCommands.clear();
    _source.reset();
    _pixels.clear();
}

void Texture::FreeGraphics() const {
    // When the context has ended its names ended with it, so they are only forgotten; in a newer
    // context the same numbers could belong to other objects.
    if (_id && *_contextLife) {
        App().Shared<TextureMemory>().Remove(this);
        glDeleteTextures(1, &_id);
        if (_framebuffer) glDeleteFramebuffers(1, &_framebuffer);
        if (_stencil) glDeleteRenderbuffers(1, &_stencil);
    }
    _id = _framebuffer = _stencil = 0;
}

size_t Texture::Bytes() const {
    const size_t bytes = BytesOf(InfoOf(_format), _width, _height);
    // One byte of stencil for each 4 of colour: 256 x 256 takes 262144 + 65536 = 327680 bytes.
    if (_isTarget) return bytes + bytes / 4;  // the stencil
    // Each level has a quarter of the pixels of the one before, and 1 + 1/4 + 1/16 and so on comes
    // to 4/3.
    return _hasLevels ? bytes * 4 / 3 : bytes;
}

bool Texture::CanLetGo() const {
    // Only a source can bring the pixels back. It doesn't know what `Update` wrote or what still
    // waits in the queue, and a damaged one would have to be unpacked and reported again.
    return _source && _id && _waitingCommands.empty() && !_isChanged && !_source->IsDamaged();
}

void Texture::LetGo() const {
    if (!CanLetGo()) return;
    FreeGraphics();
    // The next GL texture starts with GL's own sampling settings. This command waits, as the id is
    // 0 now, and runs once `Id` has taken the new texture.
    ApplySampling();
}

void Texture::ApplySampling() const {
    GLint near = _filter == TextureFilter::Point ? GL_NEAREST : GL_LINEAR;
    // Only shrinking can use mipmaps; GL accepts no mipmap filter for enlarging.
    GLint far = _filter == TextureFilter::Point ? GL_NEAREST : _hasLevels ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR;
    GLint wrap = _wrap == TextureWrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    Send([=] {
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, near);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, far);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    });
}

void Texture::SetFilter(TextureFilter filter) {
    _filter = filter;
    // Without this, `Send` could make a new GL texture for one that was destroyed.
    if (!_isOpen) return;
    ApplySampling();
    App().MarkChanged();
}

void Texture::SetWrap(TextureWrap wrap) {
    _wrap = wrap;
    if (!_isOpen) return;
    ApplySampling();
    App().MarkChanged();
}

void Texture::Update(int x, int y, int width, int height, std::span<const uint8_t> pixels) {
    if (!_isOpen) return;
    const FormatInfo& info = InfoOf(_format);
    if (info.BlockWidth != 1) throw std::logic_error(std::string("a texture in ") + info.Name + " can't be changed");
    // An update may touch the edge but not cross it: in a texture 64 wide, x = 60 allows a width
    // of 4 but not 5.
    if (x < 0 || y < 0 || width < 0 || height < 0 || x + width > _width || y + height > _height ||
        pixels.size() < BytesOf(info, width, height)) {
        throw std::invalid_argument("an update must lie inside its texture and bring all its pixels");
    }
    // From now on `CanLetGo` says no, since the source would bring back the old pixels.
    _isChanged = true;
    GLenum layout = _format == TextureFormat::Alpha8 ? GL_RED : GL_RGBA;
    Send(pixels, [=, hasLevels = _hasLevels](const uint8_t* bytes) {
        glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, layout, GL_UNSIGNED_BYTE, bytes);
        // The smaller levels are made from the first one and would otherwise go on showing the old
        // picture.
        if (hasLevels) glGenerateMipmap(GL_TEXTURE_2D);
    });
    // Reads the whole picture back, however small the update, so frequent updates of a readable
    // texture are slow.
    if (IsReadable()) KeepReadable();
    App().MarkChanged();
}

void Texture::KeepReadable() {
    // If reading back fails this is empty, and the texture no longer counts as readable.
    _pixels = ReadPixels();
}

Color Texture::PixelAt(int x, int y) const {
    if (!IsReadable() || x < 0 || y < 0 || x >= _width || y >= _height) return Clear;
    const uint8_t* pixel =
        _pixels.data() + (static_cast<size_t>(y) * static_cast<size_t>(_width) + static_cast<size_t>(x)) * 4;
    // Avoids dividing by 0 below.
    if (pixel[3] == 0) return Clear;
    float alpha = pixel[3];
    // Undoes the premultiplication: a stored 50 at alpha 127 gives 50 / 127 = 0.39, and the
    // straight colour was 100 / 255 = 0.39.
    return {pixel[0] / alpha, pixel[1] / alpha, pixel[2] / alpha, alpha / 255};
}

Color Texture::SampleAt(Vec2 place) const {
    // Pixel middles lie at halves. In a width of 4, the place 0.5 gives 0.5 * 4 - 0.5 = 1.5,
    // halfway between pixels 1 and 2; the place 0 gives -0.5, whose two neighbours, -1 and 0, both
    // clamp to pixel 0.
    Vec2 at = place * Size() - Vec2{0.5f, 0.5f};
    float x = std::floor(at.x), y = std::floor(at.y);
    auto pixel = [&](int dx, int dy) {
        int px = static_cast<int>(x) + dx, py = static_cast<int>(y) + dy;
        return PixelAt(std::clamp(px, 0, _width - 1), std::clamp(py, 0, _height - 1));
    };
    return Lerp(Lerp(pixel(0, 0), pixel(1, 0), at.x - x), Lerp(pixel(0, 1), pixel(1, 1), at.x - x), at.y - y);
}

std::vector<uint8_t> Texture::ReadPixels() const {
    // `Id` also fetches the source's pixels and runs what waits, so the result includes earlier
    // updates. It gives 0 if the current frame does without the texture.
    if (!Id()) return {};
    std::vector<uint8_t> pixels(static_cast<size_t>(_width) * static_cast<size_t>(_height) * 4);
    GLuint framebuffer = 0;
    glGenFramebuffers(1, &framebuffer);
    // Binds for reading only, so the framebuffer that is drawn into stays.
    glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
    glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _id, 0);
    // Compressed formats can't be attached to a framebuffer, so for them the result is empty.
    bool readable = glCheckFramebufferStatus(GL_READ_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    if (readable) glReadPixels(0, 0, _width, _height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    glBindFramebuffer(GL_READ_FRAMEBUFFER, 0);
    glDeleteFramebuffers(1, &framebuffer);
    if (_format == TextureFormat::Alpha8) {
        // Reading ignores the swizzle set in `UploadLevels` and returns (red, 0, 0, 255), so the
        // copying is done again here.
        for (size_t i = 0; i < pixels.size(); i += 4) pixels[i + 1] = pixels[i + 2] = pixels[i + 3] = pixels[i];
    }
    return readable ? pixels : std::vector<uint8_t>();
}

}  // namespace vellicor::engine
