/*
 * Runs one playlist at a time as a routine that starts a clip, waits for its end and goes on to
 * the next. Playlists are switched at once, overlapping, or one after the other; in the last case
 * the new start waits until FadedOut runs it. `_fades` numbers the orders: a start or a stop
 * raises it, so a fade that ends late finds another number and does nothing.
 */
#include "presentation/sound/BaseMusicController.h"

#include "presentation/sound/PlaylistPlayback.h"

namespace vellicor::presentation {

void BaseMusicController::UpdateMute(bool mute) {
    // Kept for PlayClips, which hands it to each later clip; the mixer call reaches only those
    // already playing.
    _mute = mute;
    _baseMixerController->SetCategoryMute(AudioCategory::Music, mute);
}

void BaseMusicController::PlayPlaylist(const MusicPlaylist& musicPlaylist,
                                       SwitchPlaylistsTransitionType switchPlaylistsTransitionType,
                                       float fadeInDurationSeconds, float fadeOutDurationSeconds) {
    auto start = [this, musicPlaylist, fadeInDurationSeconds] { Start(musicPlaylist, fadeInDurationSeconds); };
    if (switchPlaylistsTransitionType == SwitchPlaylistsTransitionType::FadeInFadeOut) {
        // Stored before the fade is asked for: when nothing plays, FadedOut runs inside that call
        // and takes it from here.
        _currentMusicFadedOutCallback = start;
        return FadeOutCurrentMusicPlaylist(fadeOutDurationSeconds, {});
    }
    _currentMusicFadedOutCallback = nullptr;
    if (switchPlaylistsTransitionType == SwitchPlaylistsTransitionType::Crossfade) {
        // Start raises the fade number right after this, so the end of the old clips' fade can't
        // reset the id of the new playlist. The clips themselves go on fading in the mixer.
        FadeOutCurrentMusicPlaylist(fadeOutDurationSeconds, {});
    } else {
        StopCurrentMusicPlaylist();
    }
    start();
}

void BaseMusicController::StopCurrentMusicPlaylist() {
    ForgetFade();
    // Stopping the clips alone would leave the routine waiting, as a stopped clip never reports
    // its end.
    _playing.Stop();
    if (!_currentMusicPlaylist) return;
    std::string id = *std::exchange(_currentMusicPlaylist, std::nullopt);
    _baseMixerController->StopAll(id);
}

void BaseMusicController::FadeOutCurrentMusicPlaylist(float fadeOutDurationSeconds, Action callback) {
    _fadedOutCallbacks.push_back(std::move(callback));
    // A further order joins the running fade: its callback waits with the others, and its own
    // duration isn't used.
    if (_fadingOutCurrentMusic) return;
    const int fade = ++_fades;
    _playing.Stop();
    if (!_currentMusicPlaylist || _baseMixerController->GetPlayingSounds(*_currentMusicPlaylist) == 0) {
        return FadedOut(fade);
    }
    _fadingOutCurrentMusic = true;
    _baseMixerController->StopAll(*_currentMusicPlaylist, fadeOutDurationSeconds,
                                  WhileAlive(this, [this, fade] { FadedOut(fade); }));
}

// Of several clips that fade, the first to end counts; a fade that was overtaken by another order tells nobody.
void BaseMusicController::FadedOut(int fade) {
    if (fade != _fades) return;
    // The callbacks are moved out before ForgetFade clears the list, and so one that orders other
    // music can't change the list that is being walked.
    const std::vector<Action> callbacks = std::move(_fadedOutCallbacks);
    ForgetFade();
    _currentMusicPlaylist.reset();
    auto next = std::exchange(_currentMusicFadedOutCallback, nullptr);
    for (const Action& callback : callbacks) Call(callback);
    Call(next);
}

void BaseMusicController::ForgetFade() {
    ++_fades;
    _fadingOutCurrentMusic = false;
    _fadedOutCallbacks.clear();
}

void BaseMusicController::Start(const MusicPlaylist& musicPlaylist, float fadeInDurationSeconds) {
    // Makes fades ordered before this start count as overtaken.
    ForgetFade();
    _currentMusicPlaylist = musicPlaylist.Id;
    if (musicPlaylist.AudioClipModels.empty()) return;
    std::shared_ptr<IPlaylistPlayback> playback;
    if (musicPlaylist.ShuffleClips) {
        playback = std::make_shared<ShuffledPlaylistPlayback>(musicPlaylist.AudioClipModels);
    } else {
        playback = std::make_shared<DefaultPlaylistPlayback>(musicPlaylist.AudioClipModels);
    }
    _playing = _baseMixerController->StartRoutine(PlayClips(
        this, musicPlaylist.Id, std::move(playback), musicPlaylist.AudioClipModels.size(), fadeInDurationSeconds));
}

// Clips that can't be had are passed over; when none of them can, the music ends.
Routine BaseMusicController::PlayClips(Ref<BaseMusicController> self, std::string id,
                                       std::shared_ptr<IPlaylistPlayback> playback, size_t clipsCount,
                                       float fadeInDurationSeconds) {
    // `missing` counts the clips in a row that didn't start, and one that plays sets it back to 0.
    // With three clips, two failures still lead to another try, and the third in a row ends the
    // loop. `self` is tested again after the waiting, because the controller may be gone by then.
    for (size_t missing = 0; self && missing < clipsCount;) {
        // Shared with the callback, which may still be held by the mixer when this routine has
        // been stopped.
        auto isFinished = std::make_shared<bool>(false);
        // The repeat time of 1 plays the clip once and reports its end; 0 would loop it, and the
        // next clip would never come. The fade-in applies to each clip.
        self->_baseMixerController->Play(
            id, playback->Next(), self->_mute, AudioCategory::Music, 0, 1, [isFinished] { *isFinished = true; },
            fadeInDurationSeconds);
        bool isPlaying = self->_baseMixerController->GetPlayingSounds(id) > 0;
        missing = isPlaying ? 0 : missing + 1;
        while (isPlaying && !*isFinished) co_await NextFrame();
    }
}

}  // namespace vellicor::presentation
