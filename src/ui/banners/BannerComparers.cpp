/*
 * Compares two banner holders to decide which one stands further left. Compare goes through its
 * criteria from strongest to weakest and returns at the first that prefers a side: missing data,
 * CompareBeforeDates, start date and then the present index. GradualOrderComparer replaces only
 * the second step.
 */
#include "ui/banners/BannerComparers.h"

#include <algorithm>

#include "ui/banners/BannersAnalytics.h"

namespace vellicor::ui::banners {

namespace {

// The one for which something holds goes to the left.
int FirstWhere(bool holdsForX, bool holdsForY) {
    // True for x alone gives 0 - 1 = -1, which puts x to the left; equal values give 0.
    return static_cast<int>(holdsForY) - static_cast<int>(holdsForX);
}

bool IsListed(const JexoId& id, const std::vector<uint32_t>& systems, const std::vector<uint32_t>& subsystems) {
    return std::ranges::count(systems, id.SystemId) > 0 || std::ranges::count(subsystems, id.SubsystemId) > 0;
}

}  // namespace

int OrderComparer::Compare(const IBannerHolder* x, const IBannerHolder* y) {
    const BannerData* xData = x ? x->CreationData.BannerData.get() : nullptr;
    const BannerData* yData = y ? y->CreationData.BannerData.get() : nullptr;
    if (!xData || !yData) {
        ReportBannersError(Source(), platform::HandledExceptionReason::invalid_usage,
                           "banner or meta to compare is null");
        return FirstWhere(!xData, !yData);
    }
    if (int order = CompareBeforeDates(*xData, *yData)) return order;
    if (int order = FirstWhere(xData->StartDate > yData->StartDate, yData->StartDate > xData->StartDate)) return order;
    return FirstWhere(x->Index < y->Index, y->Index < x->Index);
}

int GradualOrderComparer::CompareBeforeDates(const BannerData& x, const BannerData& y) {
    bool xHasPriority = HasPriority(x.JexoId), yHasPriority = HasPriority(y.JexoId);
    if (xHasPriority || yHasPriority) return FirstWhere(xHasPriority, yHasPriority);
    // Once either banner carries a state, the unlock conditions are not asked. Locked goes left of
    // the other states, and two locked banners tie.
    if (x.CurrentBannerState != BannerState::None || y.CurrentBannerState != BannerState::None) {
        return FirstWhere(x.CurrentBannerState == BannerState::Locked, y.CurrentBannerState == BannerState::Locked);
    }
    bool xIsLocked = IsStillLocked(x.JexoId);
    return FirstWhere(xIsLocked, IsStillLocked(y.JexoId));
}

bool GradualOrderComparer::HasPriority(const JexoId& id) const {
    return IsListed(id, _data.PrioritySystems, _data.PrioritySubsystems);
}

bool GradualOrderComparer::IsStillLocked(const JexoId& id) const {
    // The ignored lists are checked before the conditions, so a listed event counts as unlocked
    // whatever they say.
    if (!_conditions || IsListed(id, _data.IgnoredSystems, _data.IgnoredSubsystems)) return false;
    return !_conditions->IsEventUnlockConditionsReached(id.SubsystemId, id.ItemId);
}

}  // namespace vellicor::ui::banners
