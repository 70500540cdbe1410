#pragma once

#include <future>

#include "engine/Event.h"
#include "engine/drawing/Image.h"
#include "engine/drawing/RawImage.h"

namespace vellicor::engine {

class VideoDecoder;

// Plays a WebM file, without sound, in a RawImage. Reading and decoding happen on another thread; the main thread only
// uploads finished frames. A clip keeps the application's time and leaves out frames that come late.
//
// Every clip ends. If it can't be decoded, its placeholder is shown instead, and it ends all the same.
class VideoPlayer : public Component {
public:
    static constexpr float FailedClipSeconds = 2;  // for a clip whose length is not known

    static void Describe(auto& fields) {
        fields.template Class<VideoPlayer, Component>();
        fields("video", &VideoPlayer::VideoImage);
        fields("placeholder", &VideoPlayer::PlaceholderImage);
    }

    // The player enables one of these two at a time.
    Ref<RawImage> VideoImage;
    Ref<Image> PlaceholderImage;

    Event<> Ended;  // the last frame stays; a handler may start the next clip

    // Replaces the clip that is playing, which then doesn't end. The placeholder shows until the first frame is ready.
    // If it is the same as the last clip's, that clip's frame stays meanwhile, so that clips follow without a flicker.
    void Play(const std::string& path, std::shared_ptr<Sprite> placeholder);
    void Stop();  // whatever is shown stays
    void SetPaused(bool isPaused) { _isPaused = isPaused; }

    bool IsPlaying() const { return _state != State::Stopped; }
    bool IsShowingVideo() const { return _isShowingVideo; }

    // Blocks until the frame in work is decoded. It is for those who step frames faster than real time passes.
    void WaitForDecoder() const;

    void OnUpdate() override;
    void OnDestroyed() override { Stop(); }

private:
    enum class State { Stopped, Preparing, Playing, Failed };
    using Decoder = std::shared_ptr<VideoDecoder>;

    void TakeFrame();
    void RequestDueFrame();
    void ShowVideo(bool isShown);

    State _state = State::Stopped;
    std::string _path;
    float _time = 0, _length = 0;
    bool _isPaused = false, _isShowingVideo = false;
    Decoder _decoder;  // null while the job has it
    std::future<Decoder> _job;
};

}  // namespace vellicor::engine
