#pragma once

#include "liveops/goals/ui/TodaysGoalsProgressBar.h"
#include "liveops/goals/ui/banners/TodaysGoalsGameBanner.h"

namespace vellicor::goals {

// The tongue's one line of text: what is left to do for a goal. Its node has a CanvasGroup.
class TodaysGoalBehaviourTongue : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalBehaviourTongue, Component>();
        fields("goalNameText", &TodaysGoalBehaviourTongue::_goalNameText);
        fields("checkMark", &TodaysGoalBehaviourTongue::_checkMark);
    }

    void SetInitialState(const TodaysGoalsUiGoalModel& goal);
    Tween::Pointer FadeRoot(float alpha) { return Tween::FadeTo(Get<CanvasGroup>(), alpha, Duration); }
    Tween::Pointer AnimateStrikethrough();

private:
    static constexpr float Duration = 0.3f;

    void StrikeThrough(float share);

    Ref<Text> _goalNameText;
    Ref<Node> _checkMark;

    std::u32string _baseText;
    float _struckShare = 0;
};

// Walks through the goals that have changed, and fills the bar for each.
class TodaysGoalsTongueGoals : public TodaysGoalsSection {
public:
    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsTongueGoals, TodaysGoalsSection>();
        fields("goal", &TodaysGoalsTongueGoals::_goal);
        fields("progressBar", &TodaysGoalsTongueGoals::_progressBar);
    }

    void Initialize(Ref<TodaysGoalsUiDataProvider> uiDataProvider);
    void SetInitialState();
    // Without a change it only shows the open goal that is furthest, and returns null.
    Sequence::Pointer CreateGoalsAnimation();

private:
    Sequence::Pointer WalkThrough(const TodaysGoalsUiGoals& goals);

    Ref<TodaysGoalBehaviourTongue> _goal;
    Ref<TodaysGoalsProgressBar> _progressBar;

    Ref<TodaysGoalsUiDataProvider> _uiDataProvider;
};

// The gift jumps from the bar's end to the tongue's middle, and says that it is waiting.
class TodaysGoalsTongueReward : public TodaysGoalsSection {
public:
    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsTongueReward, TodaysGoalsSection>();
        fields("bodyText", &TodaysGoalsTongueReward::_bodyText);
        fields("giftBox", &TodaysGoalsTongueReward::_giftBox);
        fields("giftBoxTarget", &TodaysGoalsTongueReward::_giftBoxTarget);
    }

    void Initialize();
    void SetInitialState();
    Sequence::Pointer PlayRewardAnimation();  // expects the section to fade in first

private:
    Ref<Text> _bodyText;
    Ref<Rectangle> _giftBox, _giftBoxTarget;  // these two have the same anchors

    Vec2 _giftBoxPosition, _giftBoxSize, _bodyPosition;
};

// Slides in from the side, with one goal at a time.
class TodaysGoalsTongue : public TodaysGoalsGameBanner {
public:
    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsTongue, TodaysGoalsGameBanner>();
        fields("goals", &TodaysGoalsTongue::_goals);
        fields("reward", &TodaysGoalsTongue::_reward);
    }

    void Initialize(Ref<TodaysGoalsUiDataProvider> uiDataProvider, const Rectangle& container) override;
    void SetInitialState() override;
    void PlayShow() override;

private:
    Vec2 AnimationOffset() const override { return {-147, 0}; }
    void PlaySecretLevel();

    Ref<TodaysGoalsTongueGoals> _goals;
    Ref<TodaysGoalsTongueReward> _reward;
};

}  // namespace vellicor::goals
