/*
 * Turns flags into the bits a type stores, joins another device's dates into a record, and marks a
 * record that leaves the configuration or returns to it. The record's methods that take an
 * EventFlag rest on the mask. Nothing is saved here: the changes stay in memory until the caller
 * stores them.
 */
#include "liveops/events/kit/EventMeta.h"

#include "core/time/WrongClock.h"
#include "liveops/events/core/common/EventsTimerBehaviour.h"

namespace vellicor::events {

uint64_t FlagBits::Mask(EventFlag flag) const {
    // Tests the first bit, not the sum, so a type without a group gets 0 for all of it. With
    // Gradual = 30, offset 2 gives bit 32, hence the 64-bit one.
    auto bit = [](int first, int offset = 0) { return first == None ? 0 : uint64_t{1} << (first + offset); };
    // clang-format off
    switch (flag) {
        case EventFlag::ConditionsPassed:              return bit(0);
        case EventFlag::RemovedFromConfig:             return bit(1);
        case EventFlag::SegmentSelected:               return bit(2);
        case EventFlag::BannerShown:                   return bit(10);
        case EventFlag::BannerShownWithReadyResources: return bit(11);
        case EventFlag::BannerShownAfterFinish:        return bit(12);
        case EventFlag::BannerDisappearShown:          return bit(13);
        case EventFlag::ScreenShown:                   return bit(20);
        case EventFlag::FinishPopupShown:              return bit(21);
        case EventFlag::Terminated:                    return bit(Terminated);
        case EventFlag::BalanceApplied:                return bit(BalanceApplied);
        case EventFlag::LastChanceUsed:                return bit(LastChanceUsed);
        case EventFlag::PromoPopupShown:               return bit(PromoPopupShown);
        case EventFlag::GradualConditionsPassed:       return bit(Gradual);
        case EventFlag::GradualAnimationShown:         return bit(Gradual, 1);
        case EventFlag::GradualBannerAnimationShown:   return bit(Gradual, 2);
        case EventFlag::AppearedFromSync:              return bit(Sync);
        case EventFlag::ConditionsPassedFromSync:      return bit(Sync, 1);
    }
    // clang-format on
    return 0;
}

void EventMetaFields::JoinDates(const EventMetaFields& copy) {
    // A StartDate of 0 means that no start is known here, so the copy's counts as earlier. With
    // 500 here and 300 there, 300 is taken.
    const bool isEarlier = StartDate == 0 || copy.StartDate < StartDate;
    if (isEarlier && !IsLostTime(copy.StartDate)) StartDate = copy.StartDate;
    if (Duration == 0) Duration = copy.Duration;
}

bool EventMetaFields::IsEndedBy(const EventMetaFields& copy) const {
    if (copy.GeneralState != GeneralState::Finished) return false;
    // Joined in a scratch record, so that asking changes nothing. Started at 1000 here and 800
    // there, with a Duration of 100, the event ends at 900.
    EventMetaFields joined = *this;
    joined.JoinDates(copy);
    return copy.FinishReason == FinishReason::Complete || joined.FinishDate() <= LocalNowUnix();
}

bool EventMeta::MayComeBack() const {
    return HasFlag(EventFlag::RemovedFromConfig) && GeneralState != GeneralState::Finished &&
           LocalNowUnix() < FinishDate();
}

// GeneralState stays untouched, and MayComeBack relies on that to tell a withdrawn event from a
// finished one.
void EventMeta::TransformToFinished(bool isRemovedFromConfig) {
    if (isRemovedFromConfig) SetFlag(EventFlag::RemovedFromConfig);
    MarkedFinishedDate = LocalNowUnix();
}

void EventMeta::TransformToActual() {
    ClearFlag(EventFlag::RemovedFromConfig);
    MarkedFinishedDate = 0;
}

}  // namespace vellicor::events
