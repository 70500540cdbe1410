/*
 * Runs each clip as a chain of background jobs that pass one decoder to and from the main thread.
 * Play starts a job that reads the file and decodes frame 0. OnUpdate polls it, TakeFrame takes
 * the decoder back and uploads its pixels, and RequestDueFrame gives it away again once a later
 * frame is due. The decoder is never in _decoder and in a running job at once, so the pixels
 * aren't read while they are being written.
 */
#include "engine/video/VideoPlayer.h"

#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/drawing/Renderer.h"
#include "engine/video/VideoDecoder.h"

namespace vellicor::engine {

void VideoPlayer::Play(const std::string& path, std::shared_ptr<Sprite> placeholder) {
    Stop();
    if (!_isShowingVideo || PlaceholderImage->GetSprite() != placeholder) {
        PlaceholderImage->SetSprite(std::move(placeholder));
        ShowVideo(false);
    }
    _state = State::Preparing;
    _path = path;
    _time = 0;
    // Stands until TakeFrame learns the real length. If decoding fails it remains, and the clip
    // ends after 2 seconds.
    _length = FailedClipSeconds;
    _isPaused = false;
    _job = std::async(std::launch::async, [path] {
        auto decoder = std::make_shared<VideoDecoder>(ReadWholeFile(path));
        decoder->DecodeUpTo(0);
        return decoder;
    });
}

void VideoPlayer::Stop() {
    _state = State::Stopped;
    _job = {};  // waits for at most one job
    _decoder.reset();
}

void VideoPlayer::WaitForDecoder() const {
    if (_job.valid()) _job.wait();
}

void VideoPlayer::OnUpdate() {
    if (_state == State::Stopped || _isPaused) return;
    // While nothing is drawn, a clip needs only its length and its first frame, and takes the same frames in every run.
    const bool isDrawn = !App().GetRenderer().IsPaused();
    if (!isDrawn) WaitForDecoder();
    // Time stands still while preparing, so a slow load doesn't cut off the start of the clip.
    if (_state != State::Preparing) _time += App().GetClock().DeltaTime();
    if (_job.valid() && _job.wait_for(std::chrono::seconds(0)) == std::future_status::ready) TakeFrame();
    if (_time >= _length) {
        // Must come before Ended: a handler may call Play, and a later Stop would cancel the new
        // clip.
        Stop();
        Ended();
    } else if (_decoder && isDrawn) {
        RequestDueFrame();
    }
}

void VideoPlayer::TakeFrame() {
    try {
        _decoder = _job.get();
    } catch (const std::exception& error) {
        LogWarning("The video " + _path + " can't be played: " + error.what());
        _state = State::Failed;
        return ShowVideo(false);
    }
    const WebmTrack& track = _decoder->Track();
    // The old state tells the first frame, which needs a new texture, from later ones, which
    // overwrite it.
    if (std::exchange(_state, State::Playing) == State::Playing) {
        return VideoImage->GetTexture()->Update(0, 0, track.Width, track.Height, _decoder->Pixels());
    }
    _length = static_cast<float>(track.Length);
    VideoImage->SetTexture(Texture::FromPixels(track.Width, track.Height, _decoder->Pixels(), true));
    ShowVideo(true);
}

void VideoPlayer::RequestDueFrame() {
    const size_t due = _decoder->Track().FrameAt(_time);
    if (due < _decoder->FramesDecoded()) return;
    _job = std::async(std::launch::async, [decoder = std::move(_decoder), due] {
        decoder->DecodeUpTo(due);
        return decoder;
    });
}

void VideoPlayer::ShowVideo(bool isShown) {
    _isShowingVideo = isShown;
    VideoImage->SetEnabled(isShown);
    PlaceholderImage->SetEnabled(!isShown && PlaceholderImage->GetSprite());
}

}  // namespace vellicor::engine
