/*
 * Declares a banner made of a goals section and a reward section that can take its place. Besides
 * the swipe and the timer of its base, it has a button that closes it.
 */
#pragma once

#include "liveops/goals/ui/TodaysGoalsWidgetGoals.h"
#include "liveops/goals/ui/TodaysGoalsWidgetSecretLevel.h"
#include "liveops/goals/ui/banners/TodaysGoalsGameBanner.h"

namespace vellicor::goals {

// Drops in from the top with all three goals, as the widget shows them.
class TodaysGoalsToast : public TodaysGoalsGameBanner {
public:
    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsToast, TodaysGoalsGameBanner>();
        fields("closeButton", &TodaysGoalsToast::_closeButton);
        fields("goals", &TodaysGoalsToast::_goals);
        fields("reward", &TodaysGoalsToast::_reward);
    }

    void Initialize(Ref<TodaysGoalsUiDataProvider> uiDataProvider, const Rectangle& container) override;
    void Subscribe() override;
    void Unsubscribe() override { _closeButton->Clicked.RemoveAll(this); }
    void SetInitialState() override;
    void PlayShow() override;

private:
    // This is also the direction of the closing swipe: the toast starts 140 units above its
    // resting place, so it has to be swiped upwards.
    Vec2 AnimationOffset() const override { return {0, 140}; }
    void CheckSecretLevel();

    Ref<Button> _closeButton;
    Ref<TodaysGoalsWidgetGoals> _goals;
    Ref<TodaysGoalsWidgetReward> _reward;
};

}  // namespace vellicor::goals
