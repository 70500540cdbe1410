/*
 * Decides which clip of a playlist comes next, without an end. One playback walks its list by
 * index and wraps round; the other empties a shuffled queue and refills it from its own list once
 * the queue has run out.
 */
#include "presentation/sound/PlaylistPlayback.h"

#include "core/extensions/Shuffle.h"
#include "engine/Application.h"

namespace vellicor::presentation {

AudioClipModel DefaultPlaylistPlayback::Next() {
    const AudioClipModel& next = _models.at(_currentIndex);
    // With three clips the index runs 0, 1, 2, 0.
    _currentIndex = (_currentIndex + 1) % _models.size();
    return next;
}

ShuffledPlaylistPlayback::ShuffledPlaylistPlayback(std::vector<AudioClipModel> models) : _models(std::move(models)) {
    ResetQueue();
}

AudioClipModel ShuffledPlaylistPlayback::Next() {
    if (_currentQueue.empty()) ResetQueue();
    // Moving the clip out is harmless to later rounds, since the queue holds copies and _models
    // keeps the full set.
    AudioClipModel next = std::move(_currentQueue.front());
    _currentQueue.pop_front();
    return next;
}

void ShuffledPlaylistPlayback::ResetQueue() {
    core::Shuffle(_models, App().GetRandom());
    _currentQueue.assign(_models.begin(), _models.end());
}

}  // namespace vellicor::presentation
