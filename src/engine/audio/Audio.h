#pragma once

#include <memory>
#include <vector>

#include "engine/Object.h"

namespace vellicor::engine {

class AudioDevice;
class AudioSource;

// Sends the playing sources to the sound device. If there is no device, or it is unplugged, they go on playing in
// silence and become audible again once there is one.
class Audio : public Object {
public:
    explicit Audio(bool silent);
    ~Audio() override;

    void Run();
    // Returns the seconds for which sounds have been playing. This time stands still while the game is paused.
    double Now() const;

private:
    friend class AudioSource;

    void Begin(AudioSource* source);
    void End(AudioSource* source);
    void Restart(AudioSource* source);  // applies changed settings and continues from the same position
    void Silence(AudioSource& source);
    void KeepDevice();
    void Pause(bool paused);

    bool _silent;
    std::unique_ptr<AudioDevice> _device;
    double _nextTry = 0;  // when to try again to open a device
    std::vector<AudioSource*> _playing;
    bool _paused = false;
    double _pausedAt = 0, _pauses = 0;
};

}  // namespace vellicor::engine
