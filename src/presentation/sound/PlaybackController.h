#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <type_traits>

#include "engine/EnumNames.h"
#include "engine/Event.h"

namespace vellicor::presentation {

class ISoundEngineSettings;

// Sounds and music by id, which is a text or an enumeration member's name. To play an unknown sound is an error in the
// log; TryPlaySound only answers false, and an unknown playlist leaves the music as it is.
struct PlaybackController {
    static void AddSettings(const std::shared_ptr<ISoundEngineSettings>& soundEngineSettings);
    static void RemoveSettings(const std::shared_ptr<ISoundEngineSettings>& soundEngineSettings);

    // `repeatTime` 0 loops until it is stopped; any other value plays once, and the callback follows the sound's end.
    // Nothing plays, and nothing is called, when as many as the sound allows are playing already.
    static void PlaySound(const std::string& id, float firstPlayDelaySeconds = 0, uint32_t repeatTime = 1,
                          Action onPlaySoundFinished = {});
    static bool TryPlaySound(const std::string& id, float firstPlayDelaySeconds = 0, uint32_t repeatTime = 1,
                             Action onPlaySoundFinished = {});
    // Stopped sounds call nothing back.
    static void StopLastSound(const std::string& soundId);
    static void StopAllSounds(const std::string& soundId);
    static void StopAllSounds();
    static int GetPlayingSounds(const std::string& soundId);

    static void PlayPlaylist(const std::string& id);
    static void StopCurrentMusicPlaylist();

    // Sound is heard while nobody has a reason against it; so is music. What is muted goes on in silence.
    static void AddSoundMuteReason(const std::string& reason);
    static void RemoveSoundMuteReason(const std::string& reason);
    static void AddMusicMuteReason(const std::string& reason);
    static void RemoveMusicMuteReason(const std::string& reason);
    static bool SoundMute();
    static bool MusicMute();
    static Event<bool>& OnSoundMuteChanged();
    static Event<bool>& OnMusicMuteChanged();

    template <class E>
        requires std::is_enum_v<E>
    static void PlaySound(E id, float firstPlayDelaySeconds = 0, uint32_t repeatTime = 1,
                          Action onPlaySoundFinished = {}) {
        PlaySound(EnumName(id), firstPlayDelaySeconds, repeatTime, std::move(onPlaySoundFinished));
    }
    template <class E>
        requires std::is_enum_v<E>
    static bool TryPlaySound(E id, float firstPlayDelaySeconds = 0, uint32_t repeatTime = 1,
                             Action onPlaySoundFinished = {}) {
        return TryPlaySound(EnumName(id), firstPlayDelaySeconds, repeatTime, std::move(onPlaySoundFinished));
    }
    template <class E>
        requires std::is_enum_v<E>
    static void StopLastSound(E soundId) {
        StopLastSound(EnumName(soundId));
    }
    template <class E>
        requires std::is_enum_v<E>
    static void StopAllSounds(E soundId) {
        StopAllSounds(EnumName(soundId));
    }
    template <class E>
        requires std::is_enum_v<E>
    static int GetPlayingSounds(E soundId) {
        return GetPlayingSounds(EnumName(soundId));
    }
    template <class E>
        requires std::is_enum_v<E>
    static void PlayPlaylist(E id) {
        PlayPlaylist(EnumName(id));
    }
};

}  // namespace vellicor::presentation
