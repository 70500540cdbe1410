#pragma once

#include "engine/DateTime.h"
#include "levels/model/LevelContentMeta.h"
#include "liveops/events/core/EventPlayRequest.h"

namespace vellicor::levels {

// Levels of the modules that bring catalogues of their own. A module that isn't there has none.

class IDailyChallengeLevels : public Object {
public:
    virtual bool TryGetLevel(DateTime date, LevelContentMeta& level) { return false; }
    virtual bool GetIsCompletedByDate(DateTime date) { return false; }
    virtual bool IsBonusLevelIsDc(int orvilId) { return false; }
    virtual int GetCompletedLevelsCount() { return 0; }
};

class ITodaysGoalsLevels : public Object {
public:
    virtual bool TryGetLevel(const std::string& packId, int levelId, LevelContentMeta& level) { return false; }
};

class IEventsCoreLevels : public Object {
public:
    virtual bool TryGetLevel(const events::EventPlayRequest&, LevelContentMeta& level) { return false; }
};

}  // namespace vellicor::levels
