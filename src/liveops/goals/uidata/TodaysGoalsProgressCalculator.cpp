/*
 * Turns goals into progress as a fraction, where 1 is the whole day, and picks the goals worth
 * showing. The day's sum and its percents rest on CalculateGoalProgress, while the checks for
 * reached goals and blocks compare an earlier value with the current one. Nothing is stored here,
 * and the goals in the results are the caller's own objects, not copies.
 */
#include "liveops/goals/uidata/TodaysGoalsProgressCalculator.h"

#include <cmath>

namespace vellicor::goals {

float TodaysGoalsProgressCalculator::CalculateGoalProgress(const TodaysGoalsUiGoalModel& goal) {
    // A target below 1 gives 0 and avoids dividing by zero, and the cap keeps a goal within its
    // third: 5 of 10 gives about 0.167, 12 of 10 about 0.333.
    return goal.Goal < 1 ? 0 : std::min(static_cast<float>(goal.Value) / goal.Goal, 1.0f) * (1.0f / 3);
}

float TodaysGoalsProgressCalculator::CalculateGoalsProgress(const TodaysGoalsUiGoals& goals) {
    float progress = 0;
    for (const auto& goal : goals) progress += CalculateGoalProgress(*goal);
    return progress;
}

int TodaysGoalsProgressCalculator::CalculateGoalsProgressPercents(const TodaysGoalsUiGoals& goals) {
    return static_cast<int>(std::lrint(CalculateGoalsProgress(goals) * 100));
}

int TodaysGoalsProgressCalculator::GetCompletedGoalsCount(const TodaysGoalsUiGoals& goals) {
    return static_cast<int>(std::ranges::count_if(goals, &TodaysGoalsUiGoalModel::IsComplete));
}

bool TodaysGoalsProgressCalculator::HasReachedGoal(const TodaysGoalsUiGoals& goals) {
    return std::ranges::any_of(goals, [](const auto& goal) {
        return goal->IsNeedAnimation && goal->PreviousValue < goal->Goal && goal->Goal <= goal->Value;
    });
}

bool TodaysGoalsProgressCalculator::HasReachedBlock(float previous, float current, const std::vector<float>& percents) {
    float end = 0;
    for (float percent : percents) {
        end += percent * 0.01f;
        // Widths 30, 30 and 40 end at about 0.3, 0.6 and 1, so going from 0.25 to 0.35 crosses the
        // first end.
        if (previous < end && end <= current) return true;
    }
    return false;
}

bool TodaysGoalsProgressCalculator::TryFilterGoalsToAnimate(const TodaysGoalsUiGoals& input,
                                                            TodaysGoalsUiGoals& output) {
    output.clear();
    for (const auto& goal : input) {
        // A done, B open and C done come out as C, A, B.
        if (goal->IsNeedAnimation) output.insert(goal->IsComplete ? output.begin() : output.end(), goal);
    }
    return !output.empty();
}

std::shared_ptr<TodaysGoalsUiGoalModel> TodaysGoalsProgressCalculator::TryGetUnfinishedGoalWithProgress(
    const TodaysGoalsUiGoals& input) {
    std::shared_ptr<TodaysGoalsUiGoalModel> furthest;
    for (const auto& goal : input) {
        if (goal->IsComplete) continue;
        // Compares shares, not counts, so 3 of 5 beats 10 of 20; of equal goals the first stays.
        if (!furthest || CalculateGoalProgress(*goal) > CalculateGoalProgress(*furthest)) furthest = goal;
    }
    return furthest;
}

}  // namespace vellicor::goals
