#pragma once

#include "liveops/goals/uidata/TodaysGoalsWidgetModel.h"

namespace vellicor::goals {

// The numbers that the widget, its bar and the game's banners show. Each goal is a third of the day's progress.
class TodaysGoalsProgressCalculator : public Object {
public:
    static float CalculateGoalProgress(const TodaysGoalsUiGoalModel& goal);
    static float CalculateGoalsProgress(const TodaysGoalsUiGoals& goals);
    static int CalculateGoalsProgressPercents(const TodaysGoalsUiGoals& goals);  // halves round to even
    static int GetCompletedGoalsCount(const TodaysGoalsUiGoals& goals);

    static bool IsProgressChanged(float previous, float current) { return current - previous > 0.01f; }
    // Returns whether a goal was reached that the screens have yet to show.
    static bool HasReachedGoal(const TodaysGoalsUiGoals& goals);
    // Returns whether the progress has crossed the end of a block. The percents are the blocks' widths.
    static bool HasReachedBlock(float previous, float current, const std::vector<float>& percents);

    // The completed goals come first, the last of them at the front.
    static bool TryFilterGoalsToAnimate(const TodaysGoalsUiGoals& input, TodaysGoalsUiGoals& output);
    // Returns the open goal that is furthest, or null.
    static std::shared_ptr<TodaysGoalsUiGoalModel> TryGetUnfinishedGoalWithProgress(const TodaysGoalsUiGoals& input);
};

}  // namespace vellicor::goals
