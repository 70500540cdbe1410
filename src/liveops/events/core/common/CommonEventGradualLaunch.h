#pragma once

#include <cstddef>
#include <cstdint>

#include "engagement/gradual/IGradualController.h"
#include "engine/Event.h"

namespace vellicor::events {

// Says whether this player may see an event's banner yet, and whether the event is unlocked. Each answer turns true
// once. Without gradual conditions both are true from Start on, and neither event is raised.
class CommonEventGradualLaunch : public Object {
public:
    CommonEventGradualLaunch(Ref<engagement::IGradualController> gradualController, uint32_t eventTypeId,
                             uint32_t eventId);

    Event<> OnBannerCanShow;
    Event<> OnReached;

    void Start();  // only the first call counts

    bool IsConditionsExist() const { return static_cast<bool>(_personal); }
    bool IsBannerCanShow() const { return _isBannerCanShow; }
    bool IsReached() const { return _isReached; }
    engagement::GradualConditionsProgress GetConditionCount(size_t index) const;  // zeros if there is no such condition

private:
    void BannerShowReached();
    void UnlockReached();

    Ref<engagement::IGradualController> _gradualController;
    const uint32_t _eventTypeId, _eventId;
    Ref<engagement::IGradualPersonalController> _personal;
    bool _isStarted = false, _isBannerCanShow = false, _isReached = false;
};

}  // namespace vellicor::events
