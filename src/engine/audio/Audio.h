#pragma once

#include <memory>
#include <vector>

#include "engine/Object.h"

namespace vellicor::engine {

class AudioDevice;
class AudioSource;

// Lets the playing sources be heard, as long as there is a device. Without one, or when it is unplugged, everything
// goes on in silence, and is heard again once there is one.
class Audio : public Object {
public:
    explicit Audio(bool silent);
    ~Audio() override;

    void Run();
    // Seconds that sounds have had to play; it stands still while the game is paused.
    double Now() const;

private:
    friend class AudioSource;

    void Begin(AudioSource* source);
    void End(AudioSource* source);
    void Restart(AudioSource* source);  // another way of playing from where it is
    void Silence(AudioSource& source);
    void KeepDevice();
    void Pause(bool paused);

    bool _silent;
    std::unique_ptr<AudioDevice> _device;
    double _nextTry = 0;  // to open a device
    std::vector<AudioSource*> _playing;
    bool _paused = false;
    double _pausedAt = 0, _pauses = 0;
};

}  // namespace vellicor::engine
