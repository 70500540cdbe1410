#pragma once

#include <cstdint>
#include <functional>
#include <future>
#include <memory>
#include <vector>

#include "engine/drawing/TextureUploader.h"

namespace vellicor::engine {

// Brings the textures that a frame lacks to the graphics card, on another thread. Those of a new screen take the time of
// several frames. Meanwhile the game goes on, and the window keeps its last picture until all of them are there.
class TextureLoader {
public:
    // The pixels of one texture, which are unpacked when it is first drawn.
    class Pixels {
    public:
        Pixels(int width, int height, bool withMipmaps, std::function<std::vector<uint8_t>()> unpack);
        ~Pixels();
        Pixels(const Pixels&) = delete;
        Pixels& operator=(const Pixels&) = delete;

        unsigned TakeId();  // the texture that the other thread has filled, or 0
        void Upload();      // into the texture that is bound, unless the other thread has filled it

    private:
        friend TextureLoader;

        TextureUploader::Upload _upload;
        std::function<std::vector<uint8_t>()> _unpack;
        std::shared_ptr<bool> _contextLife;
        bool _wasTried = false;  // by the other thread
        bool _isPrepared = false;
    };

    ~TextureLoader();

    // Calls a function that draws, which may leave out what isn't there yet. Returns whether all of it was there.
    bool DrawWhatIsThere(const std::function<void()>& draw);
    // Returns true if the frame being drawn has to do without these pixels.
    bool IsLeftOut(const std::shared_ptr<Pixels>& pixels);

    bool IsBusy() const;
    void Wait();

    const std::shared_ptr<TextureUploader>& Uploader();

private:
    bool _mayLeaveOut = false;
    std::vector<std::shared_ptr<Pixels>> _lacking;  // the other thread's while it is busy
    std::shared_ptr<TextureUploader> _uploader;
    std::future<void> _work;
};

}  // namespace vellicor::engine
