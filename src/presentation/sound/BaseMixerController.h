#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/Component.h"
#include "presentation/sound/SoundModels.h"

namespace vellicor::engine {
class AudioSource;
}

namespace vellicor::presentation {

// Plays clips under the ids of their sounds. Sources that have ended are taken again for later clips.
class BaseMixerController : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<BaseMixerController, Component>(); }

    // `repeatTime` 0 loops; anything else plays once, and the callback follows the clip's own end, never a stop.
    void Play(const std::string& soundId, const AudioClipModel& audioClipModel, bool muted, AudioCategory audioCategory,
              float firstPlayDelaySeconds, uint32_t repeatTime, Action onPlaySoundFinished,
              float fadeInDurationSeconds);
    void StopLast(const std::string& soundId);
    void StopAll(const std::string& soundId);
    // The callback runs once for each clip, also for one that ends before it has faded out.
    void StopAll(const std::string& soundId, float fadeDurationSeconds, Action callback);
    void StopAll(AudioCategory audioCategory);
    int GetPlayingSounds(const std::string& soundId) const;
    void SetCategoryMute(AudioCategory audioCategory, bool mute);

private:
    struct ExtendedAudioSource {
        Ref<engine::AudioSource> AudioSource;  // on the own node
        std::string SoundId;
        presentation::AudioCategory Category{};
        float Volume = 1;   // as its play was set up
        uint64_t Play = 0;  // counts the plays; 0 while it is free
    };
    using Source = std::shared_ptr<ExtendedAudioSource>;

    Source TakeSource();
    void StopSource(const Source& source);
    Routine WatchEnd(Source source, uint64_t play, float delaySeconds, Action onFinished);
    Routine RampVolume(Source source, uint64_t play, float startVolume, float targetVolume, float durationSeconds,
                       Action callback);

    std::vector<Source> _availableAudioSources;
    std::map<std::string, std::vector<Source>> _playingSounds;  // in the order of their start
    uint64_t _plays = 0;
};

}  // namespace vellicor::presentation
