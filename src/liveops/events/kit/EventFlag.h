#pragma once

#include <cstdint>

#include "core/extensions/OrderedMap.h"
#include "engine/Namespaces.h"

namespace vellicor::events {

// What has happened to one event. Each type stores these in its own way; see FlagBits.
enum class EventFlag {
    ConditionsPassed,
    RemovedFromConfig,
    SegmentSelected,
    BalanceApplied,
    Terminated,
    LastChanceUsed,  // a level has counted after the time ran out
    BannerShown,
    BannerShownWithReadyResources,
    BannerShownAfterFinish,
    BannerDisappearShown,
    ScreenShown,
    FinishPopupShown,
    PromoPopupShown,
    GradualConditionsPassed,
    GradualAnimationShown,        // the unlocking, on a card or on the banner
    GradualBannerAnimationShown,  // the unlocking, on the banner
    AppearedFromSync,             // the record came from another device
    ConditionsPassedFromSync,
};

// The values that a locked event has last shown to the player, by the id of their condition.
using ShownValues = OrderedMap<uint32_t, uint32_t>;

// The stored side of an event, whatever its records look like.
class IEventRecord {
public:
    virtual ~IEventRecord() = default;

    // A flag that the type doesn't store is never set. Setting one doesn't save it.
    virtual bool HasFlag(EventFlag flag) const = 0;
    virtual void SetFlag(EventFlag flag) = 0;
    virtual void SaveFlags() = 0;

    virtual ShownValues* GradualShownValues() { return nullptr; }  // they are saved with the progress
    virtual void SaveProgress() = 0;
};

}  // namespace vellicor::events
