/*
 * Declares two sections of the goals views: one with play buttons, counters and decorations that
 * run as tweens, and one with just a title and a body text. The first takes a data provider, then
 * a callback that is told the number of a button, and has a list of its own for the tweens it
 * starts. The second keeps no data and has to be told the widget state by its owner.
 */
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/LayoutElement.h"
#include "liveops/goals/ui/GoalsViewTools.h"
#include "ui/controls/ProgressRing.h"

namespace vellicor::goals {

// The invitation to the secret level, once the day's goals are reached.
class TodaysGoalsWidgetSecretLevel : public TodaysGoalsSection {
public:
    // The strings are names of their own and need not match the members: "title" stands for
    // _secretLevelTitle. Changing a member's name therefore leaves the described name as it was.
    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsWidgetSecretLevel, TodaysGoalsSection>();
        fields("title", &TodaysGoalsWidgetSecretLevel::_secretLevelTitle);
        fields("buttonsPlay", &TodaysGoalsWidgetSecretLevel::_buttonsPlay);
        fields("buttonPlayText", &TodaysGoalsWidgetSecretLevel::_buttonPlayText);
        fields("buttonPlayLayout", &TodaysGoalsWidgetSecretLevel::_buttonPlayLayout);
        fields("tickets", &TodaysGoalsWidgetSecretLevel::_tickets);
        fields("ticketsCountText", &TodaysGoalsWidgetSecretLevel::_ticketsCountText);
        fields("progressRing", &TodaysGoalsWidgetSecretLevel::_progressRing);
        fields("progressBarText", &TodaysGoalsWidgetSecretLevel::_progressBarText);
        fields("noProgressObject", &TodaysGoalsWidgetSecretLevel::_noProgressObject);
        fields("gradients", &TodaysGoalsWidgetSecretLevel::_gradients);
        fields("flare", &TodaysGoalsWidgetSecretLevel::_flare);
        fields("hand", &TodaysGoalsWidgetSecretLevel::_hand);
    }

    void Initialize(Ref<TodaysGoalsUiDataProvider> uiDataProvider) { _uiDataProvider = std::move(uiDataProvider); }
    void Subscribe(const std::function<void(int buttonNumber)>& onPlayButtonClick);  // buttons count from 1
    void Unsubscribe();

    void SetSecretState();
    void PlayAnimations(float flareInterval);
    void ClearSequences();

private:
    void UpdateTicketsCount();
    Tween::Pointer GradientLoop();
    Tween::Pointer FlareLoop(float interval);
    Tween::Pointer HandLoop();

    Ref<Text> _secretLevelTitle, _buttonPlayText, _ticketsCountText, _progressBarText;
    std::vector<Ref<Button>> _buttonsPlay;
    Ref<LayoutElement> _buttonPlayLayout;
    Ref<Node> _tickets;
    Ref<ui::ProgressRing> _progressRing;  // for a day with several levels
    Ref<Node> _noProgressObject;          // for a day with one
    std::vector<Ref<Rectangle>> _gradients;
    Ref<Rectangle> _flare;
    Ref<CanvasGroup> _hand;

    Ref<TodaysGoalsUiDataProvider> _uiDataProvider;
    std::vector<Tween::Pointer> _loops;
};

// Tells in a banner that the reward or the secret level is waiting.
class TodaysGoalsWidgetReward : public TodaysGoalsSection {
public:
    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsWidgetReward, TodaysGoalsSection>();
        fields("titleText", &TodaysGoalsWidgetReward::_titleText);
        fields("bodyText", &TodaysGoalsWidgetReward::_bodyText);
    }

    // The toast calls this right before it cross-fades to this section, with the state calculated
    // at that moment. The section holds no provider, so it can't follow later changes by itself.
    void SetSecretState(TodaysGoalsWidgetState state);

private:
    Ref<Text> _titleText, _bodyText;
};

}  // namespace vellicor::goals
