/*
 * Shows the changed goals one after another on a single line of text while a progress bar fills,
 * and then waits to hide or changes to the reward. The whole run is built in advance as one
 * sequence behind the slide, so values that belong to a later goal are either computed ahead or
 * set by callbacks. The tongue resets both sections before each show, because a run can be cut
 * short at any point.
 */
#include "liveops/goals/ui/banners/TodaysGoalsTongue.h"

#include "engine/text/Utf8.h"
#include "liveops/goals/uidata/TodaysGoalsProgressCalculator.h"
#include "liveops/goals/uidata/TodaysGoalsWidgetDataController.h"

namespace vellicor::goals {

// ---- The line ----

// A goal that is reached is struck through with its whole target.
void TodaysGoalBehaviourTongue::SetInitialState(const TodaysGoalsUiGoalModel& goal) {
    // With a target of 10 and a value of 7 the text says 3. At 10 or above nothing is left, and it
    // says 10.
    const int left = goal.Goal - goal.Value;
    _goalNameText->SetText(GoalsText(goal.LocalizationKeyTongue, left >= 1 ? left : goal.Goal));
    // The finished text is read back and decoded into whole code points, so that a cut can't fall
    // inside a UTF-8 character.
    _baseText = DecodeUtf8(_goalNameText->GetText());
    _struckShare = 0;
    _checkMark->SetActive(goal.IsComplete);
}

Tween::Pointer TodaysGoalBehaviourTongue::AnimateStrikethrough() {
    return Tween::Value(0.0f, 1.0f, Duration, [this](float share) { StrikeThrough(share); })->SetLink(this);
}

// The line grows in a few steps, because each of them lays the text out anew.
void TodaysGoalBehaviourTongue::StrikeThrough(float share) {
    constexpr float LeastStep = 0.15f;
    // After a step at 0.16 the next one waits until the share is above 0.31. A share of 1 is let
    // through however small the step, so the line always reaches the end.
    if (share - _struckShare <= LeastStep && share < 1) return;
    _struckShare = share;
    // Rounding up, 10 characters at 0.16 give 2 struck ones. At 1 the second part starts at the
    // end of the text and is empty.
    const auto struck = static_cast<size_t>(std::ceil(Clamp01(share) * static_cast<float>(_baseText.size())));
    _goalNameText->SetText("<s>" + EncodeUtf8(_baseText.substr(0, struck)) + "</s>" +
                           EncodeUtf8(_baseText.substr(struck)));
}

// ---- The goals ----

void TodaysGoalsTongueGoals::Initialize(Ref<TodaysGoalsUiDataProvider> uiDataProvider) {
    _uiDataProvider = std::move(uiDataProvider);
    _progressBar->Initialize(&_uiDataProvider->WidgetDataController());
}

void TodaysGoalsTongueGoals::SetInitialState() {
    SetActive(true);
    SetRootAlpha(1);
    // A run that was stopped between two goals may have left the line faded out.
    _goal->Get<CanvasGroup>()->SetAlpha(1);
    _progressBar->SetInitialState();
}

Sequence::Pointer TodaysGoalsTongueGoals::CreateGoalsAnimation() {
    const auto data = _uiDataProvider->Data();
    _progressBar->ConfigureSeparators(data->UiSettings.ProgressBarPercents);
    _progressBar->SetActualValue();
    TodaysGoalsUiGoals changed;
    if (!TodaysGoalsProgressCalculator::TryFilterGoalsToAnimate(data->Goals, changed)) {
        if (const auto open = TodaysGoalsProgressCalculator::TryGetUnfinishedGoalWithProgress(data->Goals))
            _goal->SetInitialState(*open);
        return nullptr;
    }
    // The walk reads the stored progress while it is being built, so it has to come before the
    // save below.
    const Sequence::Pointer animation = WalkThrough(changed);
    if (data->IsCompletedGoals)
        animation->Append(_progressBar->CreateGiftBoxAnimation())->Join(_progressBar->CreateBarHideAnimation());
    _progressBar->SaveProgressFromGoals(data->Goals);
    // The changes count as shown once the animation is built, not when it ends. A banner that is
    // closed early doesn't play them again.
    for (const auto& goal : changed) goal->IsNeedAnimation = false;
    return animation;
}

Sequence::Pointer TodaysGoalsTongueGoals::WalkThrough(const TodaysGoalsUiGoals& goals) {
    const Sequence::Pointer walk = Sequence::Make();
    float shown = _uiDataProvider->WidgetDataController().GetProgress();
    _goal->SetInitialState(*goals.front());
    for (const auto& goal : goals) {
        // The first goal is already on the line during the slide. The others wait for their turn
        // in a callback, since setting them now would leave only the last one to be seen.
        if (goal != goals.front())
            walk->AppendCallback(this, [this, goal] { _goal->SetInitialState(*goal); })->Append(_goal->FadeRoot(1));
        // From 0.2, goals worth 0.3 and 0.6 move the bar to 0.5 and then to 1, as 1.1 is clamped.
        const float next = Clamp01(shown + TodaysGoalsProgressCalculator::CalculateGoalProgress(*goal));
        walk->AppendInterval(1)->Append(_progressBar->CreateProgressBarAnimation(std::exchange(shown, next), next));
        if (goal->IsComplete) walk->Join(_goal->AnimateStrikethrough());
        walk->AppendInterval(0.5f);
        if (goal != goals.back()) walk->Append(_goal->FadeRoot(0));
        walk->AppendInterval(0.3f);
    }
    return walk;
}

// ---- The reward ----

void TodaysGoalsTongueReward::Initialize() {
    _giftBoxPosition = _giftBox->AnchoredPosition();
    _giftBoxSize = _giftBox->SizeDelta();
    _bodyPosition = _bodyText->GetRectangle()->AnchoredPosition();
}

void TodaysGoalsTongueReward::SetInitialState() {
    SetActive(false);
    _giftBox->SetAnchoredPosition(_giftBoxPosition);
    _giftBox->SetSizeDelta(_giftBoxSize);
}

Sequence::Pointer TodaysGoalsTongueReward::PlayRewardAnimation() {
    constexpr float Duration = 0.7f, JumpHeight = 20, BodyTravel = 45;
    _bodyText->SetText(GoalsText("um_tg_available"));
    // The text is hidden and moved aside while the sequence is being built, so it doesn't show
    // during the cross-fade that runs before it.
    _bodyText->SetAlpha(0);
    _bodyText->GetRectangle()->SetAnchoredPosition(_bodyPosition - Vec2{BodyTravel, 0});
    return Sequence::Make()
        ->Append(Tween::SizeTo(_giftBox, _giftBoxTarget->SizeDelta(), Duration))
        ->Join(Tween::AnchoredJumpTo(_giftBox, _giftBoxTarget->AnchoredPosition(), JumpHeight, Duration))
        ->Join(Tween::FadeTo(_bodyText, 1, Duration)->SetEase(Ease::OutQuint))
        ->Join(Tween::AnchoredTo(_bodyText, _bodyPosition, Duration))
        ->AppendInterval(1);
}

// ---- The tongue ----

void TodaysGoalsTongue::Initialize(Ref<TodaysGoalsUiDataProvider> uiDataProvider, const Rectangle& container) {
    TodaysGoalsGameBanner::Initialize(uiDataProvider, container);
    _goals->Initialize(uiDataProvider);
    _reward->Initialize();
}

void TodaysGoalsTongue::SetInitialState() {
    StopAnimations();
    _goals->SetInitialState();
    _reward->SetInitialState();
}

void TodaysGoalsTongue::PlayShow() {
    const Sequence::Pointer show = SlideIn();
    // Read together with the animation, so that the ending fits what was played even if the data
    // changes meanwhile.
    const bool isCompleted = _uiDataProvider->Data()->IsCompletedGoals;
    show->Append(_goals->CreateGoalsAnimation())->OnComplete(this, [this, isCompleted] {
        isCompleted ? PlaySecretLevel() : HideAfterShowDuration();
    });
}

void TodaysGoalsTongue::PlaySecretLevel() {
    const Sequence::Pointer change = _goals->CrossFadeTo(*_reward);
    Keep(change->Append(_reward->PlayRewardAnimation())->OnComplete(this, [this] { PlayHide(true); }));
}

}  // namespace vellicor::goals
