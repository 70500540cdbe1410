#pragma once

#include "liveops/events/kit/lasting/LastingEvent.h"
#include "liveops/events/preparation/records/PreparationBalance.h"

namespace vellicor::preparation {

class PreparationEvent;

// The reports that only the preparation sends, and the parameters that it adds to the common ones.
class EventPreparationAnalytics {
public:
    using Args = platform::EventArgs;

    explicit EventPreparationAnalytics(const PreparationEvent& event) : _event(event) {}

    void StageFinish(const RewardInfo& reward) const;
    void CurrencyGot(uint32_t value, const events::IncomeSource& source) const;

    Args GetAdditions() const;
    Args GetFinishEventAdditions() const;
    Args GetWidgetAdditions(const events::LastingWidgetReport& widget) const;

private:
    int EarnedUnits() const;

    const PreparationEvent& _event;
};

}  // namespace vellicor::preparation
