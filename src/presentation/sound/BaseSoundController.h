/*
 * Handles the sound category on a mixer that music can use as well. Stops and counts by id go
 * straight to the mixer, while PlaySound first applies the sound's own limit.
 */
#pragma once

#include "presentation/sound/BaseMixerController.h"

namespace vellicor::presentation {

// Plays sounds, as many at once as each allows.
class BaseSoundController {
public:
    explicit BaseSoundController(BaseMixerController* baseMixerController)
        : _baseMixerController(baseMixerController) {}

    void UpdateMute(bool mute);
    void StopLast(const std::string& soundId) { _baseMixerController->StopLast(soundId); }
    void StopAll(const std::string& soundId) { _baseMixerController->StopAll(soundId); }
    // Goes by category, so that music on the same mixer isn't asked to stop.
    void StopAll() { _baseMixerController->StopAll(AudioCategory::Sound); }
    void PlaySound(const SoundModel& soundModel, float firstPlayDelaySeconds, uint32_t repeatTime,
                   Action onPlaySoundFinished);
    int GetPlayingSounds(const std::string& soundId) const { return _baseMixerController->GetPlayingSounds(soundId); }

private:
    Ref<BaseMixerController> _baseMixerController;
    // Given to each new clip, since the mixer mutes only those that already play.
    bool _mute = false;
};

}  // namespace vellicor::presentation
