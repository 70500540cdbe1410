#pragma once

#include <string>

#include "engine/Object.h"

namespace vellicor::app {

enum class MuteReasonType { NotAvailable = 0, DisabledInSettings = 1, ShowingAds = 2 };

// The game's fixed sounds. On its own it is silent.
class ISoundManager : public Object {
public:
    virtual bool SoundMute() { return true; }
    // Silent as long as there is any reason.
    virtual void AddSoundMuteReason(MuteReasonType) {}
    virtual void RemoveSoundMuteReason(MuteReasonType) {}
    virtual void PlayButtonClick() {}
    virtual void PlayPutPiece() {}
    virtual void PlayWin() {}
    virtual void PlayClip(const std::string& clipName) {}
    virtual void StopAllSounds() {}
};

}  // namespace vellicor::app
