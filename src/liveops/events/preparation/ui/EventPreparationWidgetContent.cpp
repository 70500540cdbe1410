/*
 * Shows an event's current step as a bar, a count and a gift, and animates the progress made since
 * the last show. UpdateState takes the event and decides whether there is something to animate.
 * ShowLogic then works out _figures, paints the state before the animation and saves the flags.
 * LaunchAnimation plays from those figures to the new state, so it needs ShowLogic first. One
 * progress sequence runs at a time: FinishAnimation ends it before a new show, a new animation or
 * hiding.
 */
#include "liveops/events/preparation/ui/EventPreparationWidgetContent.h"

#include <algorithm>

#include "liveops/events/preparation/PreparationEvent.h"
#include "liveops/events/preparation/ui/StepTexts.h"
#include "ui/controls/Curves.h"

namespace vellicor::preparation {

namespace {

using VariantFlags = PreparationEventVariantFlags;

Tween::Pointer FadeCardPart(const Ref<Component>& part, float alpha, float duration) {
    return Tween::FadeTo(Ref(part->Get<CanvasGroup>()), alpha, duration)->SetEase(ui::Curves::Default());
}

}  // namespace

// ---- Coming and going ----

bool EventPreparationWidgetContent::OnInit(std::shared_ptr<ui::cards::JexoAbstractWidgetContentData> data) {
    if (!EventCardContent::OnInit(std::move(data))) return false;
    _isNeedFocusForAnimation = _hasAnimation;
    return true;
}

void EventPreparationWidgetContent::UpdateState(events::KitEvent& event) {
    _ev = Shared(&event.As<PreparationEvent>());
    if (_ev->IsWon()) Card().Button->GetNode()->SetActive(false);
    // Kept in a field because ShowLogic clears the flag before LaunchAnimation asks for it.
    _hasAnimation = IsLocked() || _ev->Data().HasFlag(VariantFlags::NeedWidgetAnimation);
}

void EventPreparationWidgetContent::ShowLogic() {
    // The callback of AddNextStep reads _figures when it runs, so a running sequence must end
    // before they are replaced.
    FinishAnimation();
    EventCardContent::ShowLogic();
    if (!_ev || _ev->IsTerminated() || !_ev->IsLevelsValid()) return;

    EventPersistantData& record = _ev->Data();
    _figures =
        record.HasFlag(VariantFlags::NeedWidgetAnimation) ? CalculateWidgetDataForAnimation() : CalculateWidgetData();
    // The badge follows the flag as it was before this show. A new award sets the flag afterwards,
    // since AddButtonPulse fades that badge in.
    Card().ButtonBadge->GetNode()->SetActive(record.HasFlag(VariantFlags::NeedBadgeOnWidget));
    if (_figures.IsNewAward) record.SetFlag(VariantFlags::NeedBadgeOnWidget);
    record.SetFlag(VariantFlags::NeedWidgetAnimation, false);
    record.SetFlag(PreparationEventFlags::IsWidgetShown);
    _ev->SaveProgress();

    ShowStep(_figures.Index, _figures.Progress, _figures.Target);
    ShowCompleted(_figures.IsCompleted);
    // The host launches nothing for a win that no level has brought.
    if (_figures.IsNewAward && !_hasAnimation) ActiveStateAnimation({});
}

void EventPreparationWidgetContent::HideLogic() {
    FinishAnimation();
    EventCardContent::HideLogic();
}

ui::cards::UnlockStyle EventPreparationWidgetContent::GetUnlockStyle() const {
    return {.Times = ui::cards::UnlockStyle::Timeline::FixedTimes};
}

EventPreparationBaseWidgetController& EventPreparationWidgetContent::Card() const {
    return dynamic_cast<EventPreparationBaseWidgetController&>(*WidgetController);
}

// ---- What it shows ----

auto EventPreparationWidgetContent::CalculateWidgetData() const -> Figures {
    const SegmentBalance& balance = *_ev->GetSegmentBalance();
    const RewardInfo& step = *balance.GetRewardInfo(_ev->EventProgress());
    if (!_ev->IsWon()) {
        // Progress and ProgressNext are equal, so the bar stands still: at progress 12 in a step
        // from 10, both are 2.
        const int done = _ev->EventProgress() - step.EventProgressFrom;
        return {step.Index, done, done, step.Size()};
    }
    // The first show after a win counts as a new award and plays the completion. Once the flag is
    // set, the card goes straight to its check mark.
    const bool wasSeen = _ev->Data().HasFlag(PreparationEventFlags::IsWidgetCompleted);
    return {static_cast<int>(balance.RewardsInfo.size()), step.Size(), step.Size(), step.Size(), 1, !wasSeen, wasSeen};
}

// Takes the step of the last unit reached, so that a step just completed is still the one shown.
// For a step from 10 to 14, with 12 shown before and 15 reached, the bar goes from 2 to 5, and 15
// > 14 makes it a new award. A mark before the step starts the bar at 0: the notice over the level
// can leave it at 14 when the next step begins at 15.
auto EventPreparationWidgetContent::CalculateWidgetDataForAnimation() -> Figures {
    const SegmentBalance& balance = *_ev->GetSegmentBalance();
    const int reached = _ev->EventProgress() + _ev->IsWon();
    const int shown = std::exchange(_ev->Variant().LastAwardedOnWidgetEventProgress, _ev->EventProgress());
    const RewardInfo& step = *balance.GetRewardInfo(reached - 1);
    return {.Index = step.Index,
            .Progress = std::max(shown - step.EventProgressFrom, 0),
            .ProgressNext = reached - step.EventProgressFrom,
            .Target = step.Size(),
            .TargetNext = balance.GetRewardInfo(int64_t{step.EventProgressTo} + 1)->Size(),
            .IsNewAward = reached > step.EventProgressTo};
}

void EventPreparationWidgetContent::ShowStep(int index, int progress, int target) {
    const StepTexts texts(*_ev);
    if (_ev->Mode() == LevelsMode::ScorePoints) {
        _text->SetText(texts.GetItemsText(index));
    } else {
        _title->SetText(texts.GetTitle());
    }
    _progress->Configure(progress, target);
    ShowCount(progress, target);
}

void EventPreparationWidgetContent::ShowCount(int progress, int target) {
    // In score-points mode the title holds the count and the text holds the items. Otherwise the
    // text holds the count under a fixed title.
    const Ref<Text>& label = _ev->Mode() == LevelsMode::ScorePoints ? _title : _text;
    label->SetText(StepTexts(*_ev).GetProgressText(progress, target));
}

void EventPreparationWidgetContent::ShowCompleted(bool isCompleted) {
    for (Node* part : {_completed->GetNode(), _checkbox->GetNode()}) part->SetActive(isCompleted);
    for (Node* part : {_progress->GetNode(), _giftBox->GetNode(), _text->GetNode()}) part->SetActive(!isCompleted);
    if (isCompleted) _title->SetText(_ev->Texts().Own("title"));
}

// ---- Animations ----

void EventPreparationWidgetContent::LaunchAnimation(Action onComplete) {
    // Taking the flag lets this play at most once per UpdateState. onComplete is called even if
    // there is nothing to play, so that the host is not left waiting.
    if (!std::exchange(_hasAnimation, false) || _figures.IsCompleted) return Call(onComplete);
    IsLocked() ? LaunchUnlockAnimation(std::move(onComplete)) : ActiveStateAnimation(std::move(onComplete));
}

void EventPreparationWidgetContent::FinishAnimation() {
    // Cleared before Complete, so that an onComplete that comes back here finds nothing to finish.
    // The spring goes last, since the sequence's callback can start it.
    if (const Sequence::Pointer running = std::exchange(_progressSequence, nullptr)) running->Complete();
    SafeKill(_giftSpring, true);
}

void EventPreparationWidgetContent::ActiveStateAnimation(Action onComplete) {
    constexpr float FillDuration = 0.3f;
    FinishAnimation();
    const float filled = _progress->FractionOf(_figures.ProgressNext, _figures.Target);
    const auto count = [this, target = _figures.Target](int progress) { ShowCount(progress, target); };
    _progressSequence = Sequence::Make()
                            ->Append(_progress->FillTo(filled, FillDuration)->SetEase(Ease::InOutSine))
                            ->Join(Tween::Value(_figures.Progress, _figures.ProgressNext, FillDuration, count))
                            ->SetLink(this);
    // The fill ends at 0.3, the gift flies from 0.4 and the button pulses from 0.7. The check mark
    // follows at 1.0, or the next step from 1.25.
    if (_figures.IsNewAward) {
        _progressSequence->Insert(0.4f, Card().FlyGift(_giftBox, 0.45f, false));
        AddButtonPulse(*_progressSequence);
        _ev->IsWon() ? AddCompletion(*_progressSequence) : AddNextStep(*_progressSequence);
    }
    _progressSequence->OnComplete([onComplete] { Call(onComplete); });
}

void EventPreparationWidgetContent::AddButtonPulse(Sequence& sequence) const {
    constexpr float Start = 0.7f, Half = 0.3f;
    const Ref<CanvasGroup>& badge = Card().ButtonBadge;
    // Made invisible before it is active, so that it does not flash up ahead of its fade at 1.0.
    badge->SetAlpha(0);
    badge->GetNode()->SetActive(true);
    sequence.Insert(Start, Card().PopButton(Half, ui::Curves::Default()))
        ->Insert(Start + Half, FadeCardPart(badge, 1, 0.2f));
}

void EventPreparationWidgetContent::AddCompletion(Sequence& sequence) {
    // Saved before the sequence plays, so that a card closed midway does not celebrate the same
    // win again.
    _ev->Data().SetFlag(PreparationEventFlags::IsWidgetCompleted);
    _ev->SaveProgress();
    sequence.Insert(1, events::TurnToCheckMark(_progress->Get<CanvasGroup>(), _completed, _checkbox,
                                               WhileAlive(this, [this] { ShowCompleted(true); })));
}

void EventPreparationWidgetContent::AddNextStep(Sequence& sequence) {
    constexpr float Leave = 1.25f, Turn = 1.45f, Duration = 0.3f, SpringDuration = 2;
    std::vector<Ref<Component>> parts = {_progress, _text};
    if (_ev->Mode() == LevelsMode::ScorePoints) parts.emplace_back(_title);
    // The parts fade out from 1.25 to 1.45, ShowStep swaps their contents while they are
    // invisible, and they are back at 1.75. The title joins them only where it holds the count.
    for (const Ref<Component>& part : parts) {
        sequence.Insert(Leave, FadeCardPart(part, 0, Turn - Leave))->Insert(Turn, FadeCardPart(part, 1, Duration));
    }
    // The spring swings on after the card has told its host that it is done.
    sequence.Insert(Turn, Tween::FadeTo(_giftBox, 1, Duration)->SetEase(Ease::OutBack))
        ->InsertCallback(Turn, this, [this] {
            ShowStep(_figures.Index + 1, 0, _figures.TargetNext);
            _giftSpring = Tween::ScaleTo(_giftBox, 1, SpringDuration)->SetEase(ui::Curves::Spring());
        });
}

}  // namespace vellicor::preparation
