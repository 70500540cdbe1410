/*
 * Keeps a list of the sources that play and gives each a voice on the device once its start has
 * come. A source reports itself through Begin and End; Run then starts, adjusts and drops voices.
 * Positions follow Now and not the device, so a source keeps its place while there is none.
 */
#include "engine/audio/Audio.h"

#include <algorithm>

#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioSource.h"

namespace vellicor::engine {

namespace {
constexpr double SecondsBetweenTries = 30;
}

Audio::Audio(bool silent) : _silent(silent) {
    App().PauseChanged.Add(this, &Audio::Pause);
}

Audio::~Audio() = default;

double Audio::Now() const {
    // If the game is paused at 10 and goes on at 14, this stays at 10 meanwhile, and at 15 it
    // returns 11.
    return (_paused ? _pausedAt : App().GetClock().UnscaledTime()) - _pauses;
}

void Audio::Pause(bool paused) {
    if (paused == _paused) return;
    double time = App().GetClock().UnscaledTime();
    if (paused) {
        _pausedAt = time;
    } else {
        _pauses += time - _pausedAt;
    }
    _paused = paused;
    if (_device) _device->Pause(paused);
}

void Audio::Begin(AudioSource* source) {
    _playing.push_back(source);
}

void Audio::End(AudioSource* source) {
    Silence(*source);
    std::erase(_playing, source);
}

// The source stays in the list without a voice, so the next Run starts it anew with its current
// settings and position.
void Audio::Restart(AudioSource* source) {
    Silence(*source);
}

void Audio::Silence(AudioSource& source) {
    if (source._voice != AudioDevice::NoVoice && _device) _device->Stop(source._voice);
    source._voice = AudioDevice::NoVoice;
}

void Audio::KeepDevice() {
    double now = App().GetClock().UnscaledTime();
    // A lost device is replaced at once; only after a try is there a wait before the next.
    if (_silent || (_device ? _device->IsConnected() : now < _nextTry)) return;
    // These numbers belong to the old device and mean nothing to a new one.
    for (AudioSource* source : _playing) source->_voice = AudioDevice::NoVoice;
    _device.reset();
    _device = AudioDevice::Open();
    if (!_device && _nextTry == 0) LogWarning("there is no sound device; the game goes on in silence");
    _nextTry = now + SecondsBetweenTries;
}

void Audio::Run() {
    if (_device) _device->Run();
    if (_paused) return;
    // Opening takes a while, so it is done at the start, not with the first sound; later only when one is to be heard.
    if (_nextTry == 0 || !_playing.empty()) KeepDevice();
    double now = Now();
    std::erase_if(_playing, [&](AudioSource* source) {
        if (!source->IsPlaying()) {
            source->_voice = AudioDevice::NoVoice;  // which plays what is left
            source->_playing = false;
            return true;
        }
        if (!_device || now < source->_start || source->_clip->IsDestroyed()) return false;
        float volume = source->_mute ? 0 : std::clamp(source->_volume, 0.0f, 1.0f);
        if (source->_voice != AudioDevice::NoVoice) {
            _device->Change(source->_voice, volume, source->_pitch);
        } else {
            Contain([&] {
                source->_voice =
                    _device->Start(*source->_clip, source->Position(), source->_loop, volume, source->_pitch);
            });
        }
        return false;
    });
}

}  // namespace vellicor::engine
