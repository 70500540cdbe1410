#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "engine/Math.h"
#include "engine/assets/Asset.h"

namespace vellicor::engine {

class TextureSource;

enum class TextureFilter { Point, Bilinear };
enum class TextureWrap { Clamp, Repeat };

// Pixels as they are stored. What this device's graphics can't read is refused when the texture is made.
enum class TextureFormat {
    Rgba8,
    Alpha8,  // white with this opacity
    Etc1,
    Etc2Rgb,
    Etc2Rgba,
    Etc2RgbA1,
    Dxt1,
    Dxt5,
    Bc4,
    Bc5,
    Bc7,
    Yuy2,
    PvrtcRgb2,
    PvrtcRgba2,
    PvrtcRgb4,
    PvrtcRgba4,
    Astc4x4,
    Astc5x5,
    Astc6x6,
    Astc8x8,
    Astc10x10,
    Astc12x12,
};

// A picture on the graphics card. Rows run upwards: the first one is the lowest, as in texture rectangles.
// `Destroy` frees the memory at once; what still shows the texture then draws nothing.
class Texture : public Asset {
public:
    static void Describe(auto& fields) { fields.template Class<Texture, Asset>(); }

    // These take straight colours, or colours that are already premultiplied by their opacity.
    static std::shared_ptr<Texture> FromPixels(int width, int height, std::span<const uint8_t> rgba,
                                               bool premultiplied = false, bool withSmallerCopies = false);
    // Takes premultiplied pixels from a function, which is called when they are needed: for the first drawing, and
    // again if the texture has had to give way to others (`TextureMemory`).
    static std::shared_ptr<Texture> FromSource(int width, int height, std::function<std::vector<uint8_t>()> source,
                                               bool withSmallerCopies);
    static std::shared_ptr<Texture> FromSource(std::shared_ptr<TextureSource> source);
    // Takes data in any format, followed by its mipmaps. Throws if the data cannot be used.
    static std::shared_ptr<Texture> FromData(int width, int height, TextureFormat format, std::span<const uint8_t> data,
                                             int levels = 1);
    // Creates a render target with 32 bits per pixel and no depth buffer.
    static std::shared_ptr<Texture> MakeTarget(int width, int height);
    static std::shared_ptr<Texture> White();

    ~Texture() override;

    int Width() const { return _width; }
    int Height() const { return _height; }
    Vec2 Size() const { return {static_cast<float>(_width), static_cast<float>(_height)}; }
    bool IsTarget() const { return _isTarget; }

    TextureFilter Filter() const { return _filter; }
    void SetFilter(TextureFilter filter);
    TextureWrap Wrap() const { return _wrap; }
    void SetWrap(TextureWrap wrap);

    // Replaces a part, for videos, glyphs and pictures made at run time.
    void Update(int x, int y, int width, int height, std::span<const uint8_t> pixels);
    // Also keeps the pixels in main memory, for `PixelAt`.
    void KeepReadable();
    bool IsReadable() const { return !_pixels.empty(); }
    Color PixelAt(int x, int y) const;  // clear outside and when not readable
    Color SampleAt(Vec2 place) const;   // by fractions of the size, between the pixels' middles
    // Reads the picture back from the graphics card: slow.
    std::vector<uint8_t> ReadPixels() const;

    unsigned Id() const;  // the graphics card's; 0 once destroyed
    unsigned Framebuffer() const;

    // `TextureMemory` lets go of the graphics card's copy where that can be made again.
    size_t Bytes() const;                              // of the copy
    uint64_t LastDrawn() const { return _lastDrawn; }  // by the renderer's count of frames
    bool CanLetGo() const;
    void LetGo() const;

protected:
    void OnDestroyed() override;

private:
    void Open(int width, int height, TextureFormat format);
    void ApplySampling() const;
    void MakeFramebuffer();
    void TakeFromSource() const;
    void FreeGraphics() const;
    // Runs a command with the texture bound. While the renderer is paused, commands wait until somebody asks for the
    // id, so scripted play pays only for the pictures that are looked at.
    void Send(std::function<void()> command) const;
    void Send(std::span<const uint8_t> bytes, std::function<void(const uint8_t* bytes)> command) const;
    bool MustWait() const;
    void RunWaitingCommands() const;

    int _width = 0, _height = 0;
    TextureFormat _format = TextureFormat::Rgba8;
    TextureFilter _filter = TextureFilter::Bilinear;
    TextureWrap _wrap = TextureWrap::Clamp;
    bool _hasLevels = false;
    bool _isOpen = false, _isTarget = false;
    bool _isChanged = false;  // since it was made
    mutable unsigned _id = 0;
    mutable unsigned _framebuffer = 0, _stencil = 0;
    mutable uint64_t _lastDrawn = 0;
    std::shared_ptr<TextureSource> _source;  // null if the pixels were handed in
    mutable std::vector<std::function<void()>> _waitingCommands;
    std::shared_ptr<bool> _contextLife;
    std::vector<uint8_t> _pixels;  // premultiplied
};

}  // namespace vellicor::engine
