/*
 * Draws one goal and leads it from the value last seen to the present one. ShowGoal sets the old
 * state at once and returns a sequence for the rest, whose callbacks write to the shared goal
 * model, so that a change once shown isn't played again. SetCheckMarkState applies the look of an
 * open or a reached goal, for still and animated goals alike.
 */
#include "liveops/goals/ui/TodaysGoalBehaviour.h"

#include <fmt/format.h>

#include "presentation/themes/ThemeManager.h"

namespace vellicor::goals {

void TodaysGoalBehaviour::OnCreated() {
    presentation::ThemeManager::OnThemeChanged().Add(this, &TodaysGoalBehaviour::OnThemeChanged);
}

// A goal going from 2 to 5 of 5 shows 2/5, waits 0.5, shows 5/5, waits 0.5, fades the counter for
// 0.3 and grows the check mark for 0.3. One that isn't complete stops after the new value.
Sequence::Pointer TodaysGoalBehaviour::ShowGoal(const std::shared_ptr<TodaysGoalsUiGoalModel>& goal) {
    constexpr float Pause = 0.5f;
    // The name must be stored before SetCheckMarkState, which builds the label from it.
    _goalName = GoalsText(goal->LocalizationKey);
    _icon->SetSprite(_icons->Of(goal->Id));
    _goalNameText->SetAlpha(0);  // until all names have their size
    // An earlier animation may have left the counter faded out or the check mark partly grown.
    _progressText->SetAlpha(1);
    _checkMark->SetScale(1);
    if (!goal->IsNeedAnimation) goal->PreviousValue = goal->Value;
    SetProgress(goal->PreviousValue, goal->Goal);
    SetCheckMarkState(goal->IsComplete && !goal->IsNeedAnimation);
    if (!goal->IsNeedAnimation) return nullptr;

    const auto steps = Sequence::Make()->AppendInterval(Pause)->AppendCallback(this, [this, goal] {
        goal->PreviousValue = goal->Value;
        SetProgress(goal->Value, goal->Goal);
        // A complete goal keeps its flag until its counter has faded. If the sequence is cut short
        // before that, the next ShowGoal still plays the check mark.
        if (!goal->IsComplete) goal->IsNeedAnimation = false;
    });
    if (!goal->IsComplete) return steps;
    return steps->AppendInterval(Pause)
        ->Append(Tween::FadeTo(_progressText, 0, ChangeDuration))
        ->AppendCallback(this, [goal] { goal->IsNeedAnimation = false; })
        ->Append(ShowCheckMark());
}

void TodaysGoalBehaviour::SetProgress(int value, int goal) {
    _progressText->SetText(fmt::format("{}/{}", value, goal));
}

void TodaysGoalBehaviour::SetCheckMarkState(bool isEnabled) {
    _isChecked = isEnabled;
    _checkMark->SetActive(isEnabled);
    _progressText->GetNode()->SetActive(!isEnabled);
    _outerShadow->SetActive(_showOuterShadow && !isEnabled);
    _innerShadow->SetActive(_showInnerShadow && isEnabled);
    _background->SetColor(GetBackgroundImageColor(isEnabled));
    _goalNameText->SetText(isEnabled ? "<s>" + _goalName + "</s>" : _goalName);
}

Sequence::Pointer TodaysGoalBehaviour::ShowCheckMark() {
    // The colors are looked up at each step, so a theme change during the growth is picked up.
    const auto grow = [this](float share) {
        _checkMark->SetScale(share);
        _background->SetColor(Lerp(GetBackgroundImageColor(false), GetBackgroundImageColor(true), share));
    };
    return Sequence::Make()
        ->AppendCallback(this, [this] { SetCheckMarkState(true); })
        ->Append(Tween::Value(0.0f, 1.0f, ChangeDuration, grow)->SetLink(this));
}

Color TodaysGoalBehaviour::GetBackgroundImageColor(bool isCompleted) const {
    Color color = Clear;
    const auto keys = std::ranges::find(_layoutVariantDatas, _layoutVariant, &LayoutVariantData::Variant);
    // A layout without an entry gets a clear background.
    if (keys == _layoutVariantDatas.end()) return color;
    presentation::ThemeManager::GetColorStatic(isCompleted ? keys->BackgroundCompletedKey : keys->BackgroundKey, color);
    return color;
}

float TodaysGoalBehaviour::ResizeGoalNameFont() {
    // Auto-size is on only while the size is measured, so that it doesn't override one set later.
    _goalNameText->SetAutoSize(true);
    const float size = _goalNameText->FontSize();
    _goalNameText->SetAutoSize(false);
    return size;
}

}  // namespace vellicor::goals
