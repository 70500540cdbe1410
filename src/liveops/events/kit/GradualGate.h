#pragma once

#include <memory>

#include "liveops/events/core/common/CommonEventGradualLaunch.h"
#include "liveops/events/kit/EventFlag.h"

namespace vellicor::events {

struct GradualRules {
    bool ScreenSkipsGate = true;               // an event whose screen was shown is not locked again
    bool UnlockResetsBannerReport = false;     // so that the banner is reported once more, as an active one
    bool ShownBannerIsOfferedAtLaunch = true;  // even if the banner's own condition is not met any more
};

// Keeps an event locked until the player has come far enough, and remembers what the player has seen of that.
class GradualGate : public Object {
public:
    GradualGate(const GradualRules& rules, IEventRecord& record) : _rules(rules), _record(record) {}

    Event<> Unlocked;  // the conditions were met, after the gate had found that they apply

    // Looks the conditions up, and opens the gate if they are met or don't apply. They don't apply to an event that
    // can't show itself locked. A call with another id begins anew; a repeated one changes nothing.
    void Check(Ref<engagement::IGradualController> controller, uint32_t typeId, uint32_t eventId, bool canShowLocked);
    void Stop();  // forgets the conditions
    void Skip();  // opens a locked event for good, without a word to the player

    bool HasConditions() const { return _launch && _launch->IsConditionsExist(); }
    bool IsPassed() const { return _record.HasFlag(EventFlag::GradualConditionsPassed); }
    bool IsLocked() const { return HasConditions() && !IsPassed(); }
    bool MeetsBannerCondition() const { return _launch && _launch->IsBannerCanShow(); }
    bool LetsBannerShow() const;

    // The first condition, which is the one that the locked views show. It is all zeros if there is none.
    engagement::GradualConditionsProgress Condition() const;
    uint32_t ShownValue() const;  // of that condition
    bool HasShownAnyValue() const;
    void MarkValueShown();
    void MarkLockShown();  // even if nothing has moved in it, so that the player sees it open one day
    void MarkUnlockShown(bool isOnBanner);

private:
    void OnReached();
    void Pass(bool skipsAnimations);

    const GradualRules _rules;
    IEventRecord& _record;
    std::shared_ptr<CommonEventGradualLaunch> _launch;
    uint32_t _eventId = 0;
};

}  // namespace vellicor::events
