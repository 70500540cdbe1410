/*
 * Owns the shared model of the day's goals and hands it out through Model(). The pointer starts
 * out null, and Initialize is the one public call that can set the loading going. The parts and
 * the two managers are held by reference only, so whoever creates this object must keep them alive
 * for as long as it lives.
 */
#pragma once

#include "liveops/goals/TodaysGoalsParts.h"
#include "liveops/goals/uidata/TodaysGoalsWidgetModel.h"

namespace vellicor::goals {

class TodaysGoalsUIDataAnalytics;
class TodaysGoalsUIDataRewards;
struct TodaysGoalsTask;

// Builds the screens' model of the day, and keeps it current.
class TodaysGoalsUIDataUpdateManager : public Object {
public:
    TodaysGoalsUIDataUpdateManager(const TodaysGoalsParts& parts, TodaysGoalsUIDataAnalytics& analyticsManager,
                                   TodaysGoalsUIDataRewards& rewardsUiManager)
        : _parts(parts), _analyticsManager(analyticsManager), _rewardsUiManager(rewardsUiManager) {}
    void Initialize();

    // Gives a reference to the member itself, so a caller that must keep one model across a
    // replacement needs its own copy of the pointer.
    const std::shared_ptr<TodaysGoalsWidgetModel>& Model() const { return _model; }  // null until the module is ready

private:
    void LoadData();
    void FillData();
    TodaysGoalsUiSettingsModel SettingsModel() const;
    TodaysGoalsUiGoalModel GoalModel(const TodaysGoalsTask& task) const;
    void OnEventHandled(const std::string& id, int value);

    const TodaysGoalsParts& _parts;
    TodaysGoalsUIDataAnalytics& _analyticsManager;
    TodaysGoalsUIDataRewards& _rewardsUiManager;
    std::shared_ptr<TodaysGoalsWidgetModel> _model;
};

}  // namespace vellicor::goals
