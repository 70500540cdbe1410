#pragma once

#include <functional>
#include <future>
#include <memory>
#include <vector>

namespace vellicor::engine {

class TextureSource;
class TextureUploader;

// Brings the textures that a frame lacks to the graphics card, on another thread. Those of a new screen take the time of
// several frames. Meanwhile the game goes on, and the window keeps its last picture until all of them are there.
class TextureLoader {
public:
    ~TextureLoader();

    // Calls a function that draws, which may leave out what isn't there yet. Returns whether all of it was there.
    bool DrawWhatIsThere(const std::function<void()>& draw);
    // Returns true if the frame being drawn has to do without this texture.
    bool IsLeftOut(const std::shared_ptr<TextureSource>& texture);

    bool IsBusy() const;
    void Wait();

    const std::shared_ptr<TextureUploader>& Uploader();

private:
    bool _mayLeaveOut = false;
    bool _leavesAllOut = false;                            // the other thread was busy when the drawing began
    std::vector<std::shared_ptr<TextureSource>> _lacking;  // the other thread's while it is busy
    std::shared_ptr<TextureUploader> _uploader;
    std::future<void> _work;
};

}  // namespace vellicor::engine
