/*
 * Plays sounds and playlists by id and mutes them for named reasons. The calls go to the Playback
 * of the run, which merges all added settings into tables by id and hands the work to a sound and
 * a music controller on one mixer. An id can be played only while settings that contain it are
 * added. A change of mute travels as an event from the set of reasons to the controller, and
 * outside listeners can join the same event.
 */
#include "presentation/sound/PlaybackController.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "presentation/sound/BaseMusicController.h"
#include "presentation/sound/BaseSoundController.h"

namespace vellicor::presentation {

namespace {

// Why something isn't heard.
class MuteReasons {
public:
    Event<bool> Changed;

    bool Mute() const { return !_reasons.empty(); }
    // Only the step from no reason to one is announced. With two reasons added, the event fires
    // for the first, stays silent for the second, and fires again when both are gone. Adding the
    // same reason twice counts once, so one removal takes it away.
    void Add(const std::string& reason) {
        if (_reasons.insert(reason).second && _reasons.size() == 1) Changed(true);
    }
    void Remove(const std::string& reason) {
        // The count of erased entries matters: without it, removing an unknown reason from an
        // empty set would announce false again.
        if (_reasons.erase(reason) && _reasons.empty()) Changed(false);
    }

private:
    std::set<std::string> _reasons;
};

// The sound of one run. Its sources live on a node that survives every change of scene.
class Playback : public Object {
public:
    MuteReasons SoundMute, MusicMute;
    std::map<std::string, SoundModel> SoundModels;
    std::map<std::string, MusicPlaylist> Playlists;
    BaseSoundController Sounds;
    std::shared_ptr<BaseMusicController> Music;

    // The mixer is made first and passed on, because both controllers need the same one.
    Playback() : Playback(MakeMixer()) {}

    void AddSettings(const std::shared_ptr<ISoundEngineSettings>& settings) {
        // Null is ignored, and so are settings that are already in the list, so that each is there
        // once.
        if (!settings || std::ranges::find(_settings, settings) != _settings.end()) return;
        auto priority = [](const auto& own) { return own->Priority(); };
        // Keeps the list sorted by rising priority and puts a newcomer behind its equals. Into 0,
        // 5, 5 a 3 goes second and another 5 goes last, so of equal priorities the one added later
        // wins.
        _settings.insert(std::ranges::upper_bound(_settings, settings->Priority(), {}, priority), settings);
        Rebuild();
    }
    void RemoveSettings(const std::shared_ptr<ISoundEngineSettings>& settings) {
        if (std::erase(_settings, settings)) Rebuild();
    }

private:
    explicit Playback(BaseMixerController* mixer) : Sounds(mixer), Music(std::make_shared<BaseMusicController>(mixer)) {
        SoundMute.Changed.Add(this, &Playback::MuteSounds);
        MusicMute.Changed.Add(this, &Playback::MuteMusic);
    }
    static BaseMixerController* MakeMixer() {
        return App().GetScenes().PersistentRoot()->AddChild("MixerController")->Add<BaseMixerController>();
    }
    void MuteSounds(bool mute) { Sounds.UpdateMute(mute); }
    void MuteMusic(bool mute) { Music->UpdateMute(mute); }

    // Fills the tables again from the start, so that removing settings brings back the models they
    // had covered. A later entry with the same id replaces the whole model and isn't merged with
    // it. Only the tables change; this stops nothing that plays.
    void Rebuild() {
        SoundModels.clear();
        Playlists.clear();
        for (const auto& settings : _settings) {
            for (const SoundModel& model : settings->SoundsModels()) SoundModels[model.Id] = model;
            for (const MusicPlaylist& playlist : settings->Playlists()) Playlists[playlist.Id] = playlist;
        }
    }

    std::vector<std::shared_ptr<ISoundEngineSettings>> _settings;  // the highest priority last: it wins
};

struct PlaybackOfRun {
    // Making this also adds the mixer's node to the persistent root, so the scenes have to exist
    // by then.
    std::shared_ptr<Playback> Instance = std::make_shared<Playback>();
};

Playback& Current() {
    return *App().Shared<PlaybackOfRun>().Instance;
}

}  // namespace

void PlaybackController::AddSettings(const std::shared_ptr<ISoundEngineSettings>& soundEngineSettings) {
    Current().AddSettings(soundEngineSettings);
}

void PlaybackController::RemoveSettings(const std::shared_ptr<ISoundEngineSettings>& soundEngineSettings) {
    Current().RemoveSettings(soundEngineSettings);
}

void PlaybackController::PlaySound(const std::string& id, float firstPlayDelaySeconds, uint32_t repeatTime,
                                   Action onPlaySoundFinished) {
    Playback& playback = Current();
    auto model = playback.SoundModels.find(id);
    if (model == playback.SoundModels.end()) {
        // Nobody would notice a missing sound, so the log tells of it. Without any settings the game is mute on purpose.
        if (!playback.SoundModels.empty()) LogError("No sound is called " + id);
        // The callback is dropped as well, so a caller can't rely on it to learn that the sound is
        // over.
        return;
    }
    playback.Sounds.PlaySound(model->second, firstPlayDelaySeconds, repeatTime, std::move(onPlaySoundFinished));
}

bool PlaybackController::TryPlaySound(const std::string& id, float firstPlayDelaySeconds, uint32_t repeatTime,
                                      Action onPlaySoundFinished) {
    // Tested here first, so that an unknown id gives false without the error that PlaySound would
    // log.
    if (!Current().SoundModels.contains(id)) return false;
    // PlaySound returns nothing, so success is read from the count: from 2 to 3 is true, while a
    // sound at its limit of 2 or without clips leaves it unchanged and gives false.
    int before = GetPlayingSounds(id);
    PlaySound(id, firstPlayDelaySeconds, repeatTime, std::move(onPlaySoundFinished));
    return GetPlayingSounds(id) > before;
}

void PlaybackController::StopLastSound(const std::string& soundId) {
    Current().Sounds.StopLast(soundId);
}

// The id isn't looked up in the tables, so a sound can still be stopped after its settings were
// removed.
void PlaybackController::StopAllSounds(const std::string& soundId) {
    Current().Sounds.StopAll(soundId);
}

void PlaybackController::StopAllSounds() {
    Current().Sounds.StopAll();
}

int PlaybackController::GetPlayingSounds(const std::string& soundId) {
    return Current().Sounds.GetPlayingSounds(soundId);
}

void PlaybackController::PlayPlaylist(const std::string& id) {
    Playback& playback = Current();
    auto playlist = playback.Playlists.find(id);
    // An unknown id is passed over without a log entry, and the present music goes on. A known one
    // replaces it at once, without fades.
    if (playlist != playback.Playlists.end()) playback.Music->PlayPlaylist(playlist->second);
}

void PlaybackController::StopCurrentMusicPlaylist() {
    Current().Music->StopCurrentMusicPlaylist();
}

// Reasons are matched by their text, so whoever adds one has to remove it with the same string.
// Sounds stay muted while another reason is left.
void PlaybackController::AddSoundMuteReason(const std::string& reason) {
    Current().SoundMute.Add(reason);
}
void PlaybackController::RemoveSoundMuteReason(const std::string& reason) {
    Current().SoundMute.Remove(reason);
}
// Music has its own set, so a reason that should silence everything must be added to both.
void PlaybackController::AddMusicMuteReason(const std::string& reason) {
    Current().MusicMute.Add(reason);
}
void PlaybackController::RemoveMusicMuteReason(const std::string& reason) {
    Current().MusicMute.Remove(reason);
}
bool PlaybackController::SoundMute() {
    return Current().SoundMute.Mute();
}
bool PlaybackController::MusicMute() {
    return Current().MusicMute.Mute();
}
// Tells of changes only; the present state is read from SoundMute.
Event<bool>& PlaybackController::OnSoundMuteChanged() {
    return Current().SoundMute.Changed;
}
Event<bool>& PlaybackController::OnMusicMuteChanged() {
    return Current().MusicMute.Changed;
}

}  // namespace vellicor::presentation
