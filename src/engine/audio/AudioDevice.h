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

    // Returns null if the machine has no sound output.
    static std::unique_ptr<AudioDevice> Open();
    // Opens a device that nobody hears. Render returns what it would play.
    static std::unique_ptr<AudioDevice> OpenSilent();
    ~AudioDevice();

    bool IsConnected() const;  // false once it was unplugged
    void Pause(bool pause);
    void Run();  // queues the next part of long clips, which are decoded while they play

    // The number of voices is limited, and a clip that finds no free voice is not heard.
    int Start(const AudioClip& clip, float position, bool loop, float volume, float pitch);
    void Change(int voice, float volume, float pitch);
    void Stop(int voice);

    // The result has two interleaved channels.
    std::vector<int16_t> Render(int samples);

private:
    struct Parts;
    explicit AudioDevice(std::unique_ptr<Parts> parts);
    static std::unique_ptr<AudioDevice> Make(std::unique_ptr<Parts> parts);

    std::unique_ptr<Parts> _parts;
};

}  // namespace vellicor::engine
