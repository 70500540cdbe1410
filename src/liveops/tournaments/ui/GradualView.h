#pragma once

#include <memory>
#include <string>

#include "engagement/gradual/IGradualController.h"

namespace vellicor::tournaments {

class TournamentEvent;
class TournamentsController;
class TournamentsGradualLaunchController;

// The lock of the current tournament: its first condition, and how much of that the player has seen. The banner, the
// cards and the locked popup all show it.
class GradualView {
public:
    explicit GradualView(const TournamentsController& controller);

    bool IsLocked() const;  // there are conditions, and the player has not met them
    // The conditions are met, but the player has not seen the lock open on a card or on the banner.
    bool IsCardUnlockDue() const;
    bool IsBannerUnlockDue() const;

    engagement::GradualConditionsProgress Condition() const;  // zeros if there is none
    uint32_t ShownValue() const;
    float FractionOf(uint32_t value) const;                // of the target; 0 if that is 0
    std::string TextKey(const std::string& ending) const;  // "tournaments_gradual_5_" and the ending

    // These save. An unlock that the banner has shown counts for the cards too.
    void MarkValueShown() const;
    void MarkUnlockShown(bool onBanner) const;

private:
    std::shared_ptr<const TournamentsGradualLaunchController> _gate;
    std::shared_ptr<TournamentEvent> _tournament;
};

}  // namespace vellicor::tournaments
