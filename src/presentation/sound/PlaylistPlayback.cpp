#include "presentation/sound/PlaylistPlayback.h"

#include "engine/Application.h"
#include "engine/Random.h"

namespace vellicor::presentation {

AudioClipModel DefaultPlaylistPlayback::Next() {
    const AudioClipModel& next = _models.at(_currentIndex);
    _currentIndex = (_currentIndex + 1) % _models.size();
    return next;
}

ShuffledPlaylistPlayback::ShuffledPlaylistPlayback(std::vector<AudioClipModel> models) : _models(std::move(models)) {
    ResetQueue();
}

AudioClipModel ShuffledPlaylistPlayback::Next() {
    if (_currentQueue.empty()) ResetQueue();
    AudioClipModel next = std::move(_currentQueue.front());
    _currentQueue.pop_front();
    return next;
}

// Into an order in which nothing stays in its place.
void ShuffledPlaylistPlayback::ResetQueue() {
    for (size_t i = _models.size(); i-- > 1;) {
        std::swap(_models[i], _models[static_cast<size_t>(App().GetRandom().Range(0, static_cast<int>(i)))]);
    }
    _currentQueue.assign(_models.begin(), _models.end());
}

}  // namespace vellicor::presentation
