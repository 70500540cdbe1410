/*
 * Plays clips on audio sources that are used again, each of them listed either under the id of its
 * sound or as free. Play takes a source, gives it a new play number and starts the routines that
 * fade it and wait for its end; StopSource sets the number to 0 and frees it. The routines outlive
 * a stop, so they compare the number they were started with before they touch the source.
 */
#include "presentation/sound/BaseMixerController.h"

#include <algorithm>
#include <set>

#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Routine.h"
#include "engine/audio/AudioSource.h"

namespace vellicor::presentation {

void BaseMixerController::Play(const std::string& soundId, const AudioClipModel& audioClipModel, bool muted,
                               AudioCategory audioCategory, float firstPlayDelaySeconds, uint32_t repeatTime,
                               Action onPlaySoundFinished, float fadeInDurationSeconds) {
    std::shared_ptr<AudioClip> clip;
    Contain([&] { clip = audioClipModel.AudioClip.Get(); });  // a missing one is noted, and nothing plays
    if (!clip) return;
    Source source = TakeSource();
    // The count is raised before it is used, so the first play is 1 and 0 stays the mark of a free
    // source.
    uint64_t play = source->Play = ++_plays;
    source->SoundId = soundId;
    source->Category = audioCategory;
    source->Volume = audioClipModel.VolumeFactor;
    _playingSounds[soundId].push_back(source);

    AudioSource& audio = *source->AudioSource;
    audio.SetClip(std::move(clip));
    audio.SetLoop(repeatTime == 0);
    audio.SetPitch(audioClipModel.GetRandomPitchBetweenMinAndMax());
    audio.SetVolume(source->Volume);
    audio.SetMute(muted);
    audio.Play(firstPlayDelaySeconds);

    if (fadeInDurationSeconds > 0) {
        audio.SetVolume(0);
        StartRoutine(RampVolume(source, play, 0, source->Volume, fadeInDurationSeconds, {}));
    }
    // A looping clip has no end to wait for: its callback is dropped, and it stays listed until
    // something stops it.
    if (repeatTime != 0) {
        StartRoutine(WatchEnd(source, play, firstPlayDelaySeconds, std::move(onPlaySoundFinished)));
    }
}

// Takes the source that was freed last. Entries whose audio source is gone are thrown away on the
// way, and a new component is added only when no usable one is left.
BaseMixerController::Source BaseMixerController::TakeSource() {
    while (!_availableAudioSources.empty()) {
        Source source = std::move(_availableAudioSources.back());
        _availableAudioSources.pop_back();
        if (source->AudioSource) return source;
    }
    auto source = std::make_shared<ExtendedAudioSource>();
    source->AudioSource = GetNode()->Add<AudioSource>();
    return source;
}

// Whether the source still plays what it was taken for is told by the number of its play: by now somebody may have
// stopped it, and another sound may have taken it.
Routine BaseMixerController::WatchEnd(Source source, uint64_t play, float delaySeconds,
                                      Action onFinished) {
    // The end is looked for only after the start delay and one more frame, so that a clip that
    // hasn't begun isn't taken for one that has ended.
    co_await WaitReal(delaySeconds);
    co_await NextFrame();
    while (source->Play == play && source->AudioSource && source->AudioSource->IsPlaying()) co_await NextFrame();
    // After a stop the number differs and the callback is left out. After the clip's own end the
    // source is freed first, so the callback can already start another sound on it.
    if (source->Play != play) co_return;
    StopSource(source);
    Call(onFinished);
}

// Moves the volume in a straight line: from 0.5 to 0 in 2 seconds, it is 0.375 after half a
// second. A duration of 0 skips the loop and sets the target directly. The callback runs even if
// the play was stopped on the way.
Routine BaseMixerController::RampVolume(Source source, uint64_t play, float startVolume, float targetVolume,
                                        float durationSeconds, Action callback) {
    auto isPlaying = [&] { return source->Play == play && source->AudioSource; };
    for (float elapsed = 0; elapsed < durationSeconds && isPlaying(); elapsed += App().GetClock().DeltaTime()) {
        source->AudioSource->SetVolume(Lerp(startVolume, targetVolume, Clamp01(elapsed / durationSeconds)));
        co_await NextFrame();
    }
    if (isPlaying()) source->AudioSource->SetVolume(targetVolume);
    Call(callback);
}

void BaseMixerController::StopSource(const Source& source) {
    // A second stop must end here, or the source would be listed as free twice and handed to two
    // sounds.
    if (source->Play == 0) return;
    source->Play = 0;
    if (source->AudioSource) {
        source->AudioSource->Stop();
        source->AudioSource->SetClip(nullptr);
    }
    // The id keeps its entry with an empty list, so look-ups have to expect an empty list as well
    // as a missing one.
    std::erase(_playingSounds[source->SoundId], source);
    _availableAudioSources.push_back(source);
}

void BaseMixerController::StopLast(const std::string& soundId) {
    auto playing = _playingSounds.find(soundId);
    if (playing == _playingSounds.end() || playing->second.empty()) return;
    // This has to be a copy, because StopSource erases the list entry that a reference would point
    // to.
    Source last = playing->second.back();
    StopSource(last);
}

void BaseMixerController::StopAll(const std::string& soundId) {
    auto playing = _playingSounds.find(soundId);
    if (playing == _playingSounds.end()) return;
    // Walks over a copy, since each stop erases from the list itself.
    for (const Source& source : std::vector(playing->second)) StopSource(source);
}

// Clips go on counting as playing until their fade is over and they are stopped. With no clip
// under the id, the callback doesn't run at all.
void BaseMixerController::StopAll(const std::string& soundId, float fadeDurationSeconds,
                                  Action callback) {
    auto playing = _playingSounds.find(soundId);
    if (playing == _playingSounds.end()) return;
    Ref<BaseMixerController> self(this);
    for (const Source& source : std::vector(playing->second)) {
        const uint64_t play = source->Play;
        // The number is kept for each source, so the end of a fade can't stop a later sound that
        // has taken the source meanwhile.
        auto stop = [self, source, play, callback] {
            if (source->Play == play) self->StopSource(source);
            Call(callback);
        };
        float volume = source->AudioSource ? source->AudioSource->Volume() : 0;
        StartRoutine(RampVolume(source, play, volume, 0, fadeDurationSeconds, stop));
    }
}

// One matching source is enough to stop its whole id, including sources of another category under
// it. The ids are gathered first, because stopping changes the lists.
void BaseMixerController::StopAll(AudioCategory audioCategory) {
    std::set<std::string> ids;
    for (const auto& [id, sources] : _playingSounds) {
        bool has =
            std::ranges::any_of(sources, [&](const Source& source) { return source->Category == audioCategory; });
        if (has) ids.insert(id);
    }
    for (const std::string& id : ids) StopAll(id);
}

int BaseMixerController::GetPlayingSounds(const std::string& soundId) const {
    auto playing = _playingSounds.find(soundId);
    return playing == _playingSounds.end() ? 0 : static_cast<int>(playing->second.size());
}

// Reaches only clips that are listed now. Later ones get their state from the `muted` argument of
// Play, so the callers keep the flag themselves.
void BaseMixerController::SetCategoryMute(AudioCategory audioCategory, bool mute) {
    for (const auto& [id, sources] : _playingSounds) {
        for (const Source& source : sources) {
            if (source->Category == audioCategory && source->AudioSource) source->AudioSource->SetMute(mute);
        }
    }
}

}  // namespace vellicor::presentation
