#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/assets/AssetLink.h"
#include "engine/audio/AudioClip.h"

namespace vellicor::presentation {

enum class AudioCategory : uint8_t { Sound = 0, Music = 1 };

struct AudioClipModel {
    AssetLink<engine::AudioClip> AudioClip;
    float MinPitch = 1;
    float MaxPitch = 1;
    float VolumeFactor = 1;

    float GetRandomPitchBetweenMinAndMax() const;

    static void Describe(auto& fields) {
        fields.template Class<AudioClipModel>();
        fields("clip", &AudioClipModel::AudioClip);
        fields("minPitch", &AudioClipModel::MinPitch);
        fields("maxPitch", &AudioClipModel::MaxPitch);
        fields("volume", &AudioClipModel::VolumeFactor);
    }
};

// A sound: each time one of its clips is picked by chance.
struct SoundModel {
    std::string Id;
    float MaxCountSameTime = 0;  // how many may play at once; 0: any number
    std::vector<AudioClipModel> AudioClipModels;

    static void Describe(auto& fields) {
        fields.template Class<SoundModel>();
        fields("id", &SoundModel::Id);
        fields("maxCountSameTime", &SoundModel::MaxCountSameTime);
        fields("clips", &SoundModel::AudioClipModels);
    }
};

// Pieces of music that play one after the other, without end.
struct MusicPlaylist {
    std::string Id;
    bool ShuffleClips = false;
    bool SavePositionBetweenReloads = false;  // nothing follows from it yet
    std::vector<AudioClipModel> AudioClipModels;

    static void Describe(auto& fields) {
        fields.template Class<MusicPlaylist>();
        fields("id", &MusicPlaylist::Id);
        fields("shuffle", &MusicPlaylist::ShuffleClips);
        fields("savePositionBetweenReloads", &MusicPlaylist::SavePositionBetweenReloads);
        fields("clips", &MusicPlaylist::AudioClipModels);
    }
};

// A module's sounds and playlists. Of equal ids the source with the highest priority is heard.
class ISoundEngineSettings {
public:
    virtual ~ISoundEngineSettings() = default;

    virtual const std::vector<SoundModel>& SoundsModels() const = 0;
    virtual const std::vector<MusicPlaylist>& Playlists() const = 0;
    virtual uint8_t Priority() const = 0;
};

// Settings as the modules ship them: "sounds/Game".
class SoundEngineSettingsScriptable : public Asset, public ISoundEngineSettings {
public:
    static void Describe(auto& fields) {
        fields.template Class<SoundEngineSettingsScriptable, Asset>();
        fields("sounds", &SoundEngineSettingsScriptable::_soundModels);
        fields("playlists", &SoundEngineSettingsScriptable::_playlists);
        fields("priority", &SoundEngineSettingsScriptable::_priority);
    }

    const std::vector<SoundModel>& SoundsModels() const override { return _soundModels; }
    const std::vector<MusicPlaylist>& Playlists() const override { return _playlists; }
    uint8_t Priority() const override { return _priority; }

private:
    std::vector<SoundModel> _soundModels;
    std::vector<MusicPlaylist> _playlists;
    uint8_t _priority = 127;
};

// Settings that are put together while the application runs.
class SoundEngineSettingsDynamic : public ISoundEngineSettings {
public:
    SoundEngineSettingsDynamic(std::vector<SoundModel> soundsModels, std::vector<MusicPlaylist> playlists,
                               uint8_t priority)
        : _soundsModels(std::move(soundsModels)), _playlists(std::move(playlists)), _priority(priority) {}

    const std::vector<SoundModel>& SoundsModels() const override { return _soundsModels; }
    const std::vector<MusicPlaylist>& Playlists() const override { return _playlists; }
    uint8_t Priority() const override { return _priority; }

private:
    std::vector<SoundModel> _soundsModels;
    std::vector<MusicPlaylist> _playlists;
    uint8_t _priority;
};

}  // namespace vellicor::presentation
