#pragma once

#include "liveops/events/core/EventsCoreAnalytics.h"
#include "liveops/events/teamgoal/records/TeamGoalLevels.h"

namespace vellicor::teamgoal {

class TeamGoalEvent;

// Analytics sends the names of these.
enum class ScreenType { g_event_screen, g_get_more_moves, ge_rewarded_no_ads, ge_rewarded };
enum class ScreenAction { play, cancel, back, tutorial, g_event_get_more_moves };

// The reports that only the team goal has. All others go through the event's Report().
class TeamGoalAnalytics {
public:
    explicit TeamGoalAnalytics(const TeamGoalEvent& event) : _event(event) {}

    void CurrencyGot(uint32_t value, const std::string& source) const;
    void ProgressChanged(uint32_t memberId, Cell cell, bool isJewel) const;
    void LevelStarted() const;
    void LevelFinished() const;
    void StageFinished() const;  // the one at the current index

private:
    platform::TalvenorAnalytics& Create(const char* name) const;
    void Send(platform::TalvenorAnalytics& report) const;
    std::string Difficulty() const;
    std::string GetEventStateString() const;

    const TeamGoalEvent& _event;
};

}  // namespace vellicor::teamgoal
