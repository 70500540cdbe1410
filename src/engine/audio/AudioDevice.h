#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace vellicor::engine {

class AudioClip;

// The machine's sound output. A voice plays one clip and frees itself at the clip's end.
class AudioDevice {
public:
    static constexpr int NoVoice = -1;
    static constexpr int Rate = 44100;

    // None when the machine has none.
    static std::unique_ptr<AudioDevice> Open();
    // One that nobody hears: what it would play is asked for with Render.
    static std::unique_ptr<AudioDevice> OpenSilent();
    ~AudioDevice();

    bool IsConnected() const;  // false once it was unplugged
    void Pause(bool pause);
    void Run();  // hands on the next part of long clips, which are read while they play

    // Voices are limited: what finds none isn't heard.
    int Start(const AudioClip& clip, float position, bool loop, float volume, float pitch);
    void Change(int voice, float volume, float pitch);
    void Stop(int voice);

    // Two channels, one sample after the other.
    std::vector<int16_t> Render(int samples);

private:
    struct Parts;
    explicit AudioDevice(std::unique_ptr<Parts> parts);
    static std::unique_ptr<AudioDevice> Make(std::unique_ptr<Parts> parts);

    std::unique_ptr<Parts> _parts;
};

}  // namespace vellicor::engine
