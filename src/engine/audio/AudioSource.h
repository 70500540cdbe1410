#pragma once

#include "engine/Component.h"
#include "engine/audio/AudioClip.h"

namespace vellicor::engine {

// Plays one clip at a time. It starts and ends by the application's clock, even if nothing can be heard: when muted,
// without a sound device, or in a test.
class AudioSource : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<AudioSource, Component>();
        fields("clip", &AudioSource::_clip);
        fields("loop", &AudioSource::_loop);
        fields("pitch", &AudioSource::_pitch);
        fields("volume", &AudioSource::_volume);
        fields("mute", &AudioSource::_mute);
        fields("playOnEnable", &AudioSource::_playOnEnable);
    }

    // Plays from the start after a delay in real seconds. Nothing plays without a clip or on an inactive node.
    void Play(float delay = 0);
    void Stop();
    bool IsPlaying() const;  // also while it is delayed
    float Position() const;  // seconds into the clip

    const std::shared_ptr<AudioClip>& Clip() const { return _clip; }
    void SetClip(std::shared_ptr<AudioClip> clip);  // stops any other clip
    bool Loop() const { return _loop; }
    void SetLoop(bool loop);
    float Pitch() const { return _pitch; }  // 2 plays an octave higher, in half the time
    void SetPitch(float pitch);
    float Volume() const { return _volume; }  // 0 to 1
    void SetVolume(float volume) { _volume = volume; }
    bool Mute() const { return _mute; }
    void SetMute(bool mute) { _mute = mute; }

    void OnEnabled() override;
    void OnDisabled() override { Stop(); }

private:
    friend class Audio;

    void Rebase();  // what has been played so far stays played

    std::shared_ptr<AudioClip> _clip;
    bool _loop = false, _mute = false, _playOnEnable = false;
    float _pitch = 1, _volume = 1;
    bool _playing = false;
    double _start = 0;  // when the sound was, or will be, at `_offset`
    double _offset = 0;
    int _voice = -1;
};

}  // namespace vellicor::engine
