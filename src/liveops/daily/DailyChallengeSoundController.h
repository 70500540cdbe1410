/*
 * Plays the module's sounds through the static PlaybackController. Initialize hands over the
 * host's sound settings, so it should run before the first sound is played.
 */
#pragma once

#include "presentation/sound/PlaybackController.h"

namespace vellicor::daily {

// A sound's id is its member's name.
enum class DailyChallengeSoundType { StarFlyAnimation, CalendarMonthAnimation, CupScreenAnimation };

class DailyChallengeSoundController : public Object {
public:
    DailyChallengeSoundController(std::shared_ptr<presentation::ISoundEngineSettings> settings, std::string clickId)
        : _settings(std::move(settings)), _clickId(std::move(clickId)) {}

    void Initialize() {
        // Settings may be null. Then nothing is added, and the play calls still go to
        // PlaybackController.
        if (_settings) presentation::PlaybackController::AddSettings(_settings);
    }
    // The click's id is configured text, unlike the other sounds, which are named by the enum.
    void PlayClick() { presentation::PlaybackController::PlaySound(_clickId); }
    void PlaySound(DailyChallengeSoundType type) { presentation::PlaybackController::PlaySound(type); }

private:
    std::shared_ptr<presentation::ISoundEngineSettings> _settings;
    std::string _clickId;
};

}  // namespace vellicor::daily
