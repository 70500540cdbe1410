#pragma once

#include <optional>

#include "liveops/events/core/EventsCoreAnalytics.h"

namespace vellicor::events {
struct IncomeSource;
}

namespace vellicor::watersort {

class WaterSortEvent;

// Analytics sends the names of these.
enum class ScreenType { g_event_screen, g_get_more_moves, ge_rewarded_no_ads, ge_rewarded };
enum class ScreenAction { play, cancel, back, tutorial, g_event_get_more_moves };

// The reports that only water sort has. All others go through the event's Report().
class WaterSortAnalytics {
public:
    explicit WaterSortAnalytics(const WaterSortEvent& event) : _event(event) {}

    void CurrencyGot(uint32_t value, const events::IncomeSource& source) const;
    void LevelStarted() const;
    void LevelFinished() const;

private:
    platform::TalvenorAnalytics& Create(const char* name) const;

    const WaterSortEvent& _event;
};

}  // namespace vellicor::watersort
