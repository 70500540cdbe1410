/*
 * Passes the game's sound calls on to PlaybackController, which holds the mute state, so this
 * class keeps none.
 */
#include "app/sound/SoundManager.h"

#include "presentation/sound/PlaybackController.h"

namespace vellicor::app {

using presentation::PlaybackController;

void SoundManager::Init(bool isSoundsMute) {
    if (isSoundsMute) AddSoundMuteReason(MuteReasonType::DisabledInSettings);
}

bool SoundManager::SoundMute() {
    return PlaybackController::SoundMute();
}

void SoundManager::AddSoundMuteReason(MuteReasonType reason) {
    // The engine is given the enumerator's name as the reason, so adding and removing must use the
    // same enumerator.
    PlaybackController::AddSoundMuteReason(EnumName(reason));
}

void SoundManager::RemoveSoundMuteReason(MuteReasonType reason) {
    PlaybackController::RemoveSoundMuteReason(EnumName(reason));
}

void SoundManager::PlayClip(const std::string& clipName) {
    PlaybackController::PlaySound(clipName);
}

void SoundManager::StopAllSounds() {
    PlaybackController::StopAllSounds();
}

}  // namespace vellicor::app
