/*
 * Decides when a locked event opens, and keeps that in the event's flags. Check sets up the launch
 * that watches the conditions, then passes the gate silently, opens it through OnReached, or
 * leaves it waiting for the launch's own event. Both ways of opening end in Pass, which sets the
 * flag that IsPassed reads, but only OnReached raises Unlocked.
 */
#include "liveops/events/kit/GradualGate.h"

namespace vellicor::events {

void GradualGate::Check(Ref<engagement::IGradualController> controller, uint32_t typeId, uint32_t eventId,
                        bool canShowLocked) {
    // Stop drops the launch, so the next Check builds a new one even for the same id.
    if (!_launch || eventId != _eventId) {
        _eventId = eventId;
        _launch = std::make_shared<CommonEventGradualLaunch>(std::move(controller), typeId, eventId);
        _launch->OnReached.Add(this, &GradualGate::OnReached);
        _launch->Start();
    }
    if (IsPassed()) return;
    const bool wasPlayed = _rules.ScreenSkipsGate && _record.HasFlag(EventFlag::ScreenShown);
    if (!HasConditions() || !canShowLocked || wasPlayed) return Pass(true);
    if (_launch->IsReached()) OnReached();
}

void GradualGate::Stop() {
    _launch.reset();
}

void GradualGate::Skip() {
    if (!IsPassed()) Pass(true);
}

bool GradualGate::LetsBannerShow() const {
    return MeetsBannerCondition() || IsPassed() || _record.HasFlag(EventFlag::BannerShown);
}

engagement::GradualConditionsProgress GradualGate::Condition() const {
    return _launch ? _launch->GetConditionCount(0) : engagement::GradualConditionsProgress{};
}

uint32_t GradualGate::ShownValue() const {
    const ShownValues* shown = _record.GradualShownValues();
    const uint32_t* value = shown ? shown->Find(Condition().ConditionId) : nullptr;
    return value ? *value : 0;
}

bool GradualGate::HasShownAnyValue() const {
    const ShownValues* shown = _record.GradualShownValues();
    return shown && shown->size() > 0;
}

void GradualGate::MarkValueShown() {
    ShownValues* shown = _record.GradualShownValues();
    if (!shown) return;
    (*shown)[Condition().ConditionId] = Condition().CurrentValue;
    _record.SaveProgress();
}

void GradualGate::MarkLockShown() {
    ShownValues* shown = _record.GradualShownValues();
    // The 0 goes only into an empty table, so it can't overwrite progress already shown. The entry
    // alone makes HasShownAnyValue true, and OnReached then leaves the unlock animations to be
    // played.
    if (!shown || HasShownAnyValue()) return;
    (*shown)[Condition().ConditionId] = 0;
    _record.SaveProgress();
}

void GradualGate::MarkUnlockShown(bool isOnBanner) {
    _record.SetFlag(EventFlag::GradualAnimationShown);
    if (isOnBanner) _record.SetFlag(EventFlag::GradualBannerAnimationShown);
    _record.SaveFlags();
}

void GradualGate::OnReached() {
    // The launch's event and Check can both lead here; a second call must not raise Unlocked
    // again.
    if (IsPassed()) return;
    Pass(!HasShownAnyValue());  // a player who never saw the lock needn't see it open
    Unlocked();
}

void GradualGate::Pass(bool skipsAnimations) {
    _record.SetFlag(EventFlag::GradualConditionsPassed);
    skipsAnimations ? MarkUnlockShown(true) : _record.SaveFlags();
}

}  // namespace vellicor::events
