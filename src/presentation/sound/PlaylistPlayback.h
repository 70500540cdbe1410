#pragma once

#include <deque>

#include "presentation/sound/SoundModels.h"

namespace vellicor::presentation {

// In which order the clips of a playlist follow one another, without end.
class IPlaylistPlayback {
public:
    virtual ~IPlaylistPlayback() = default;
    virtual AudioClipModel Next() = 0;
};

class DefaultPlaylistPlayback : public IPlaylistPlayback {
public:
    explicit DefaultPlaylistPlayback(std::vector<AudioClipModel> models) : _models(std::move(models)) {}
    AudioClipModel Next() override;

private:
    std::vector<AudioClipModel> _models;
    size_t _currentIndex = 0;
};

// In another order each time round.
class ShuffledPlaylistPlayback : public IPlaylistPlayback {
public:
    explicit ShuffledPlaylistPlayback(std::vector<AudioClipModel> models);
    AudioClipModel Next() override;

private:
    void ResetQueue();

    std::vector<AudioClipModel> _models;
    std::deque<AudioClipModel> _currentQueue;
};

}  // namespace vellicor::presentation
