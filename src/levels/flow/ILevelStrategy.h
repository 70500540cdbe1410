#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/Object.h"
#include "levels/model/LevelTypes.h"

namespace vellicor::levels {

class LevelModel;
class LevelModelData;

// Everything that differs between the types of levels, apart from how their models are made.
class ILevelStrategy : public Object {
public:
    using Completion = Action;
    using GoalCall = std::function<void(const std::string& id, int value)>;
    using EventLevelCall = std::function<void(const std::string& eventType, const std::string& eventId, int levelId)>;

    virtual std::string AnalyticsMode() const = 0;
    virtual std::string GetDefaultPlaySourcePlacement() = 0;
    virtual void BackFromGame(LevelModel& level, Completion onComplete, const std::string& sourceScreen) = 0;
    virtual void BackFromWin(LevelModelData& level, Completion onComplete, const std::string& sourceScreen) = 0;
    // With how often each kind of booster was used.
    virtual void OnLevelCompleted(LevelModel& level, const std::map<std::string, std::string>& boosters) = 0;
    virtual void HandleLevelCompletedForTdg(GoalCall onEventHandled) = 0;
    virtual void HandleLevelStartedForCleaner(LevelModel& level, EventLevelCall addLevelToEvent) = 0;
    virtual void HandleLevelCompletedForCleaner(LevelModel& level, EventLevelCall removeLevelToEvent) = 0;
    virtual int GetTournamentStars() = 0;  // for a first completion
    virtual void OnPieceMatched(LevelModel& level, float levelProgress) = 0;
    virtual std::string GetWinScreenButtonLockKey() = 0;  // the text of its upper button
    virtual void Init() = 0;
};

}  // namespace vellicor::levels
