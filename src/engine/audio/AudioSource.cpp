/*
 * Plays a clip by arithmetic on the application's clock. Play notes when the sound starts, and
 * IsPlaying and Position work out the rest from `_start`, `_offset` and `_pitch`. Audio is told of
 * beginnings, ends and restarts.
 */
#include "engine/audio/AudioSource.h"

#include <algorithm>
#include <cmath>

#include "engine/Application.h"
#include "engine/audio/Audio.h"

namespace vellicor::engine {

namespace {
constexpr float LowestPitch = 0.01f;
}

void AudioSource::OnEnabled() {
    if (_playOnEnable) Play();
}

void AudioSource::Play(float delay) {
    Stop();
    if (!_clip || _clip->IsDestroyed() || !IsActive()) return;
    _playing = true;
    _offset = 0;
    _start = App().GetAudio().Now() + std::max(delay, 0.0f);
    App().GetAudio().Begin(this);
}

void AudioSource::Stop() {
    if (!_playing) return;
    _playing = false;
    App().GetAudio().End(this);
}

bool AudioSource::IsPlaying() const {
    if (!_playing) return false;
    double played = _offset + (App().GetAudio().Now() - _start) * _pitch;
    // A clip that ran out is over here although `_playing` is still set.
    return _loop || played < _clip->Length();
}

float AudioSource::Position() const {
    if (!_playing) return 0;
    double played = std::max(0.0, _offset + (App().GetAudio().Now() - _start) * _pitch);
    double length = _clip->Length();
    if (length <= 0) return 0;
    return static_cast<float>(_loop ? std::fmod(played, length) : std::min(played, length));
}

void AudioSource::SetClip(std::shared_ptr<AudioClip> clip) {
    if (clip == _clip) return;
    Stop();
    _clip = std::move(clip);
}

void AudioSource::SetLoop(bool loop) {
    if (loop == _loop) return;
    // A clip that has run out is ended first, or turning the loop on would bring it back to life.
    if (!IsPlaying()) Stop();
    Rebase();
    _loop = loop;
    if (_playing) App().GetAudio().Restart(this);
}

void AudioSource::SetPitch(float pitch) {
    // Time so far counts at the old pitch: 2 s at pitch 1, then 1 s at pitch 2, gives position 4.
    Rebase();
    _pitch = std::max(pitch, LowestPitch);
}

void AudioSource::Rebase() {
    double now = _playing ? App().GetAudio().Now() : 0;
    // During a delay nothing has been played, so the planned start stays.
    if (!_playing || now <= _start) return;
    _offset = Position();
    _start = now;
}

}  // namespace vellicor::engine
