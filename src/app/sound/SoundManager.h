#pragma once

#include "app/sound/ISoundManager.h"

namespace vellicor::app {

// Plays the game's sounds through the sound engine, each at once and once. An unknown one is an error in the log.
class SoundManager : public ISoundManager {
public:
    void Init(bool isSoundsMute);

    bool SoundMute() override;
    void AddSoundMuteReason(MuteReasonType reason) override;
    void RemoveSoundMuteReason(MuteReasonType reason) override;
    void PlayButtonClick() override { PlayClip("ButtonClick"); }
    void PlayPutPiece() override { PlayClip("PutPiece"); }
    void PlayWin() override { PlayClip("Win"); }
    void PlayClip(const std::string& clipName) override;
    void StopAllSounds() override;
};

}  // namespace vellicor::app
