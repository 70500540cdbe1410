/*
 * Holds the view of a single goal and the asset that supplies its picture. The owner calls
 * Initialize to choose the layout, then ShowGoal, and plays the sequence if it gets one. ShowGoal
 * leaves the name invisible, so the owner can measure names with ResizeGoalNameFont, size them
 * through GoalName and then reveal them. The view keeps its layout and its checked state, from
 * which it recolors the background when the theme changes.
 */
#pragma once

#include "engine/drawing/Image.h"
#include "liveops/goals/ui/GoalsViewTools.h"
#include "liveops/goals/ui/TodaysGoalsTheme.h"

namespace vellicor::goals {

// The picture of each kind of goal.
class TodaysGoalsIcons : public Asset {
public:
    struct Icon {
        static void Describe(auto& fields) {
            fields.template Class<Icon>();
            fields("goal", &Icon::GoalId);
            fields("sprite", &Icon::Picture);
        }
        std::string GoalId;
        std::shared_ptr<Sprite> Picture;
    };

    // The quoted names are separate from the members' own names, so renaming a member doesn't call
    // for a new quoted name.
    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsIcons, Asset>();
        fields("icons", &TodaysGoalsIcons::_icons);
        fields("other", &TodaysGoalsIcons::_other);
    }

    // The first match wins if an id is listed twice. An unknown id gets the other picture, but a
    // listed icon without a sprite returns null.
    std::shared_ptr<Sprite> Of(const std::string& goalId) const {
        const auto icon = std::ranges::find(_icons, goalId, &Icon::GoalId);
        return icon == _icons.end() ? _other : icon->Picture;
    }

private:
    std::vector<Icon> _icons;
    std::shared_ptr<Sprite> _other;
};

// One goal: its name, and its counter, or a check mark once it is reached.
class TodaysGoalBehaviour : public Component {
public:
    // Used twice for a goal being reached: for the fade of the counter and for the growth of the
    // check mark.
    static constexpr float ChangeDuration = 0.3f;

    // The background colors for one placement, before and after the goal is reached. The first
    // entry for a placement is used.
    struct LayoutVariantData {
        static void Describe(auto& fields) {
            fields.template Class<LayoutVariantData>();
            fields("variant", &LayoutVariantData::Variant);
            fields("background", &LayoutVariantData::BackgroundKey);
            fields("completed", &LayoutVariantData::BackgroundCompletedKey);
        }
        TodaysGoalsWidgetPlacement Variant{};
        // These are theme keys, not colors, so the same entry serves whatever theme is active.
        TgThemeColorsKey BackgroundKey{}, BackgroundCompletedKey{};
    };

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalBehaviour, Component>();
        fields("progressText", &TodaysGoalBehaviour::_progressText);
        fields("goalNameText", &TodaysGoalBehaviour::_goalNameText);
        fields("icon", &TodaysGoalBehaviour::_icon);
        fields("icons", &TodaysGoalBehaviour::_icons);
        fields("checkMark", &TodaysGoalBehaviour::_checkMark);
        fields("background", &TodaysGoalBehaviour::_background);
        fields("outerShadow", &TodaysGoalBehaviour::_outerShadow);
        fields("innerShadow", &TodaysGoalBehaviour::_innerShadow);
        fields("showOuterShadow", &TodaysGoalBehaviour::_showOuterShadow);
        fields("showInnerShadow", &TodaysGoalBehaviour::_showInnerShadow);
        fields("layoutVariants", &TodaysGoalBehaviour::_layoutVariantDatas);
    }

    // Call this before ShowGoal, which picks the background by layout. Without it the layout is
    // Main, the zero value.
    void Initialize(TodaysGoalsWidgetPlacement layoutVariant) { _layoutVariant = layoutVariant; }
    // Shows the goal as the player has last seen it. Returns what leads from there to its present value, or null.
    Sequence::Pointer ShowGoal(const std::shared_ptr<TodaysGoalsUiGoalModel>& goal);

    // The caller has to raise the alpha of this text after ShowGoal, which sets it to 0.
    Text& GoalName() const { return *_goalNameText; }
    float ResizeGoalNameFont();  // returns the largest size at which the name fits

    void OnCreated() override;

private:
    void SetProgress(int value, int goal);
    // Switches the check mark, counter, shadows, background and struck-through name together, so
    // they can't disagree.
    void SetCheckMarkState(bool isEnabled);
    Sequence::Pointer ShowCheckMark();
    Color GetBackgroundImageColor(bool isCompleted) const;
    // Goes by the stored state, since the view doesn't keep the goal model.
    void OnThemeChanged() { _background->SetColor(GetBackgroundImageColor(_isChecked)); }

    Ref<Text> _progressText, _goalNameText;
    Ref<Image> _icon, _background;
    std::shared_ptr<TodaysGoalsIcons> _icons;
    Ref<Node> _checkMark, _outerShadow, _innerShadow;
    // Each allows its shadow but doesn't show it by itself: the outer one appears only on an open
    // goal, the inner one only on a reached goal.
    bool _showOuterShadow = true, _showInnerShadow = true;
    std::vector<LayoutVariantData> _layoutVariantDatas;

    TodaysGoalsWidgetPlacement _layoutVariant{};
    // The plain name, without the strike-through tags, so that the label can be rebuilt in either
    // state.
    std::string _goalName;
    // What is shown, not what the goal has reached: a complete goal stays unchecked here until its
    // check mark starts to grow.
    bool _isChecked = false;
};

}  // namespace vellicor::goals
