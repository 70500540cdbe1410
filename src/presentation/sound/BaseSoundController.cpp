/*
 * Starts one clip of a sound, drawn at random, if the sound's limit leaves room for it, and keeps
 * the mute state that new clips begin with.
 */
#include "presentation/sound/BaseSoundController.h"

#include "engine/Random.h"

namespace vellicor::presentation {

void BaseSoundController::UpdateMute(bool mute) {
    _mute = mute;
    _baseMixerController->SetCategoryMute(AudioCategory::Sound, mute);
}

void BaseSoundController::PlaySound(const SoundModel& soundModel, float firstPlayDelaySeconds, uint32_t repeatTime,
                                    Action onPlaySoundFinished) {
    // A limit of 0 means no limit. With a limit of 2, a third request while two clips play is
    // dropped, and its callback never runs.
    bool hasRoom = soundModel.MaxCountSameTime == 0 ||
                   soundModel.MaxCountSameTime > static_cast<float>(GetPlayingSounds(soundModel.Id));
    int count = static_cast<int>(soundModel.AudioClipModels.size());
    if (!hasRoom || count == 0) return;
    const AudioClipModel& clip = soundModel.AudioClipModels[static_cast<size_t>(App().GetRandom().Range(0, count))];
    _baseMixerController->Play(soundModel.Id, clip, _mute, AudioCategory::Sound, firstPlayDelaySeconds, repeatTime,
                               std::move(onPlaySoundFinished), 0);
}

}  // namespace vellicor::presentation
