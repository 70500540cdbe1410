#pragma once

#include "app/events/ITodaysGoalsWrapper.h"
#include "liveops/adapters/goals/TodaysGoalsAppStateSender.h"
#include "liveops/goals/TodaysGoalsController.h"
#include "liveops/goals/records/TodaysGoalsStateRecords.h"

namespace vellicor::core {
class IContext;
}

namespace vellicor::adapters {

class TodaysGoalsChecker;
class TodaysGoalsProjectEventHandler;
class TodaysGoalsRewardsAdapter;
class TodaysGoalsUiAdapter;

// Holds today's goals and the game's side of their contract.
class TodaysGoalsWrapper : public app::ITodaysGoalsWrapper {
public:
    TodaysGoalsWrapper(IContext& services, std::shared_ptr<goals::TodaysGoalsSettings> settings);
    void Init() override;  // only the first call has an effect

    goals::TodaysGoalsController& Controller();  // initialises it if nobody has yet
    bool IsWidgetAvailableForGameType(levels::LevelModelData& levelModelData) override;

    // Before Init a record is dropped, and there is none to upload.
    void SyncData(const goals::TodaysGoalsSyncData& data);
    std::optional<goals::TodaysGoalsSyncData> GetTodaysGoalsData() const;

    const std::shared_ptr<TodaysGoalsAppStateSender> AppStateSender = std::make_shared<TodaysGoalsAppStateSender>();

private:
    void RequestScheduleNotifications();

    std::shared_ptr<TodaysGoalsChecker> _checker;
    std::shared_ptr<TodaysGoalsProjectEventHandler> _projectEventHandler;
    std::shared_ptr<TodaysGoalsUiAdapter> _uiAdapter;
    std::shared_ptr<TodaysGoalsRewardsAdapter> _rewardsAdapter;
    std::shared_ptr<goals::TodaysGoalsController> _controller;
    bool _initialized = false;
};

}  // namespace vellicor::adapters
