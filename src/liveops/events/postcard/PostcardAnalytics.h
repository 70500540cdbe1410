#pragma once

#include "liveops/events/core/EventsCoreAnalytics.h"
#include "liveops/events/kit/EventMeta.h"

namespace vellicor::events {
struct IncomeSource;
}

namespace vellicor::postcard {

class PostcardEvent;

// The reports that only the postcard event has. All others go through the event's Report().
class PostcardAnalytics {
public:
    using Word = const events::AnalyticsWord&;

    // Where a player stands in an event.
    struct Standing {
        uint32_t LevelNum = 0, Stage = 0, Segment = 0;
    };

    explicit PostcardAnalytics(const PostcardEvent& event) : _event(event) {}

    void CurrencyGot(uint32_t value, const events::IncomeSource& source) const;
    void AnyLevelStart(const events::AnyLevel& level) const { SendAnyLevel("lo_level_start", level); }
    void AnyLevelFinish(const events::AnyLevel& level) const { SendAnyLevel("lo_level_finish", level); }

    // The type is "progress", "promo", "currency" or "locked". A negative amount is left out.
    void WidgetShow(Word type, int position, int amount = -1, bool rewardedEnable = false) const;
    void WidgetAction(Word action, Word type, int position, int amount = -1, bool clickOnRewarded = false) const;

    static void OnEventMigration(uint32_t eventId, Standing standing);
    static void OnFinishedEventMigration(uint32_t eventId);
    static void OnSyncCurrent(uint32_t eventId, events::GeneralState state, Standing after, Standing before);

private:
    void SendAnyLevel(const char* name, const events::AnyLevel& level) const;

    const PostcardEvent& _event;
};

}  // namespace vellicor::postcard
