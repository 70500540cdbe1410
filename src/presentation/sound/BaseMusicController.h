#pragma once

#include <optional>

#include "engine/Routine.h"
#include "presentation/sound/BaseMixerController.h"

namespace vellicor::presentation {

class IPlaylistPlayback;

enum class SwitchPlaylistsTransitionType { Instant = 0, Crossfade = 1, FadeInFadeOut = 2 };

// Plays one playlist at a time, without end.
class BaseMusicController : public Object {
public:
    explicit BaseMusicController(BaseMixerController* baseMixerController)
        : _baseMixerController(baseMixerController) {}

    void UpdateMute(bool mute);
    void PlayPlaylist(const MusicPlaylist& musicPlaylist) {
        PlayPlaylist(musicPlaylist, SwitchPlaylistsTransitionType::Instant, 0, 0);
    }
    // While another playlist still fades out, the switch that was asked for last counts.
    void PlayPlaylist(const MusicPlaylist& musicPlaylist, SwitchPlaylistsTransitionType switchPlaylistsTransitionType,
                      float fadeInDurationSeconds, float fadeOutDurationSeconds);
    void StopCurrentMusicPlaylist();
    // No further clip of it starts. The callback runs once, at once when nothing plays; while the playlist already fades
    // out, at the end of that fade.
    void FadeOutCurrentMusicPlaylist(float fadeOutDurationSeconds, Action callback);

private:
    void Start(const MusicPlaylist& musicPlaylist, float fadeInDurationSeconds);
    void FadedOut(int fade);
    void ForgetFade();
    static Routine PlayClips(Ref<BaseMusicController> self, std::string id, std::shared_ptr<IPlaylistPlayback> playback,
                             size_t clipsCount, float fadeInDurationSeconds);

    Ref<BaseMixerController> _baseMixerController;
    std::optional<std::string> _currentMusicPlaylist;
    RoutineHandle _playing;
    Action _currentMusicFadedOutCallback;  // the switch that waits for the fade
    std::vector<Action> _fadedOutCallbacks;
    bool _fadingOutCurrentMusic = false;
    int _fades = 0;
    bool _mute = false;
};

}  // namespace vellicor::presentation
