#pragma once

#include <vector>

#include "ui/banners/IBannerHolder.h"

namespace vellicor::ui::banners {

// Decides where a new banner lands: below 0 puts x to the left of y, and 0 has no preference. A comparer need not be a
// strict weak order, so never sort with one.
class IBannerComparer {
public:
    virtual ~IBannerComparer() = default;
    virtual int Compare(const IBannerHolder* x, const IBannerHolder* y) = 0;
};

// Later start dates first; equal ones keep their present order. Holders without data are reported and go first.
class OrderComparer : public IBannerComparer {
public:
    int Compare(const IBannerHolder* x, const IBannerHolder* y) override;

protected:
    virtual const char* Source() const { return "order_comparer"; }
    virtual int CompareBeforeDates(const BannerData& x, const BannerData& y) { return 0; }
};

// The gradual launch of events, as far as the order of banners needs it.
class IEventUnlockConditions {
public:
    virtual ~IEventUnlockConditions() = default;
    // True also for an event that has no conditions.
    virtual bool IsEventUnlockConditionsReached(uint32_t subsystemId, uint32_t eventId) = 0;
};

struct GradualOrderComparerData {
    std::vector<uint32_t> IgnoredSystems, IgnoredSubsystems;    // count as unlocked
    std::vector<uint32_t> PrioritySystems, PrioritySubsystems;  // go first
};

// Priority banners first, then locked events, then by date.
class GradualOrderComparer : public OrderComparer {
public:
    // Without conditions every event counts as unlocked.
    GradualOrderComparer(GradualOrderComparerData data, IEventUnlockConditions* conditions)
        : _data(std::move(data)), _conditions(conditions) {}

private:
    const char* Source() const override { return "gradual_order_comparer"; }
    int CompareBeforeDates(const BannerData& x, const BannerData& y) override;
    bool HasPriority(const JexoId& id) const;
    bool IsStillLocked(const JexoId& id) const;

    GradualOrderComparerData _data;
    Ref<IEventUnlockConditions> _conditions;
};

}  // namespace vellicor::ui::banners
