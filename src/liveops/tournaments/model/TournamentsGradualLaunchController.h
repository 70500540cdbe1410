#pragma once

#include <optional>

#include "liveops/events/core/common/CommonEventGradualLaunch.h"

namespace vellicor::tournaments {

// Says whether the player may see the current tournament's banner yet, and whether the tournament is unlocked. Without
// the host's service, or without conditions for the tournament, both hold from Start on.
class TournamentsGradualLaunchController : public Object {
public:
    explicit TournamentsGradualLaunchController(Ref<engagement::IGradualController> gradualController)
        : _gradualController(std::move(gradualController)) {}

    Event<> OnBannerCanShow;
    Event<> OnReached;

    void Start(uint32_t eventId);  // does nothing for the id of the last call, even after Dispose
    void UnlockWithoutGradualSettings();
    void Dispose();  // stops listening, and drops the listeners of both events

    bool IsConditionsExist() const { return _isConditionsExist; }
    bool IsBannerCanShow() const { return _isBannerCanShow; }
    bool IsReached() const { return _isReached; }
    bool HasActiveConditions() const;
    engagement::GradualConditionsProgress GetConditionCount(uint32_t idx) const;  // zeros if there is no such condition

private:
    void BannerShowReached();
    void UnlockReached();

    Ref<engagement::IGradualController> _gradualController;
    std::shared_ptr<events::CommonEventGradualLaunch> _launch;  // null without a service, and after Dispose
    std::optional<uint32_t> _eventId;
    bool _isConditionsExist = false, _isBannerCanShow = false, _isReached = false;
};

}  // namespace vellicor::tournaments
