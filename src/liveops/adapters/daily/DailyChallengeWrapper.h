/*
 * Declares the object that ties the daily challenge controller to the game. It is constructed
 * first and given its services later through Init, and it shares its parts with other code through
 * constant public pointers.
 */
#pragma once

#include "app/navigation/IDailyChallengeCalendar.h"
#include "liveops/adapters/daily/DailyChallengeAppStateSender.h"
#include "liveops/daily/DailyChallengeController.h"

namespace vellicor::core {
class IContext;
}

namespace vellicor::adapters {

class DailyChallengeAdapterUi;
class DailyChallengeNotificationAdapter;

// Holds the daily challenge and the game's side of its contract, and opens its calendar for the game's screens.
class DailyChallengeWrapper : public app::IDailyChallengeCalendar {
public:
    explicit DailyChallengeWrapper(Ref<daily::DailyChallengeController> controller);
    void Init(IContext& services, std::shared_ptr<daily::DailyChallengeSettings> settings);

    bool Open(app::ShowCalendarPlacement placement, std::optional<app::StarCorners> corners,
              bool resetSelectedMonth) override;
    bool OpenFromAwards(const DateTime& month) override;

    // These pointers can't be replaced after construction, so a copy bound elsewhere keeps naming
    // the same object that Init fills.
    const Ref<daily::DailyChallengeController> Controller;
    const std::shared_ptr<DailyChallengeAppStateSender> AppStateSender;
    const std::shared_ptr<DailyChallengeNotificationAdapter> NotificationAdapter;

private:
    std::shared_ptr<DailyChallengeAdapterUi> _adapterUi;
};

}  // namespace vellicor::adapters
