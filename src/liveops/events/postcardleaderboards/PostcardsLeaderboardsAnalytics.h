#pragma once

#include "liveops/events/kit/EventReporter.h"
#include "liveops/events/kit/stages/StageRecords.h"
#include "liveops/events/postcardleaderboards/records/PostcardsLeaderboardsMessages.h"

namespace vellicor::events {
struct IncomeSource;
}

namespace vellicor::postcardleaderboards {

class PostcardsLeaderboardsEvent;

// The reports that only this type has, and what it adds to those that go through the event's Report().
class PostcardsLeaderboardsAnalytics {
public:
    using Args = platform::EventArgs;
    using Word = const events::AnalyticsWord&;

    explicit PostcardsLeaderboardsAnalytics(const PostcardsLeaderboardsEvent& event) : _event(event) {}

    Args GetAdditionsDict() const;  // what nearly every report ends with
    Args Additions(events::ReportKind report) const;
    Args ScreenShowAdditions() const;

    void StageFinish(uint32_t stage, uint32_t timeSec) const;
    void RewardsClaimWithCustomMessage(uint32_t awardId, MedalSubType crown, uint32_t rank) const;
    void SendCalibrationFinish(uint32_t teamId, uint32_t stage) const;
    void CurrencyGot(uint32_t value, const events::IncomeSource& source, events::StageLevelResult result) const;
    void AnyLevelStart(const events::AnyLevel& level) const { SendAnyLevel("lo_level_start", level); }
    void AnyLevelFinish(const events::AnyLevel& level) const { SendAnyLevel("lo_level_finish", level); }
    void AnyLevelLose(const events::AnyLevel& level) const { SendAnyLevel("lo_level_lose", level); }

    // The type is "progress", "promo", "no_internet" or "currency". A negative amount is left out.
    void WidgetShow(Word type, int position, int amount = -1, bool rewardedEnable = false) const;
    void WidgetAction(Word action, Word type, int position, int amount = -1, bool clickOnRewarded = false) const;

private:
    Args Identity() const;
    Args GetTeamIdAndPlace() const;  // in the current stage
    void SendAnyLevel(const char* name, const events::AnyLevel& level) const;

    const PostcardsLeaderboardsEvent& _event;
};

}  // namespace vellicor::postcardleaderboards
