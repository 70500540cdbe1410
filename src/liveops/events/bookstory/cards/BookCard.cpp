/*
 * Runs the life of a card's content: it fills the card when shown and then plays the pending step
 * once. OnInit notes whether there is anything to play, ShowLogic draws the card, and
 * LaunchAnimation chains the unlock and the step. The NeedWidgetAnimation flag of the saved
 * progress ties them together: it decides which step is shown, and it is dropped as soon as the
 * animation has been built.
 */
#include "liveops/events/bookstory/cards/BookCard.h"

#include "core/extensions/TextMask.h"

namespace vellicor::bookstory {

std::string BookLine(events::KitEvent& event, const std::string& name, int64_t value, int64_t target) {
    const events::EventTexts& texts = event.Texts();
    return texts.Fix(FillMask(texts.Own(name, events::EventTexts::Mask), value, target));
}

// ---- A content's life ----

bool BookCardContent::OnInit(std::shared_ptr<ui::cards::JexoAbstractWidgetContentData> data) {
    if (!EventCardContent::OnInit(std::move(data))) return false;
    _isNeedFocusForAnimation = PlaysSteps();
    // A value already set by the base is kept, so its animation still launches when no step is
    // pending.
    _hasAnimation = _hasAnimation || (PlaysSteps() && IsStepPending());
    return true;
}

void BookCardContent::ShowLogic() {
    EventCardContent::ShowLogic();
    if (!CanShow()) return;
    Card().ButtonBadge->SetAlpha(Variant().Has(BookStoryEventDataFlags::NeedWidgetBadge) ? 1 : 0);
    if (PlaysSteps()) Ev().MarkWidgetShown();
    Fill();
}

void BookCardContent::HideLogic() {
    EventCardContent::HideLogic();  // an unlock that ends here may still start the step
    // The member is emptied before Complete, so a callback that this sets off finds no running
    // animation here.
    const Sequence::Pointer running = std::exchange(_progressAnimation, nullptr);
    if (running && running->IsActive()) running->Complete();
}

void BookCardContent::LaunchAnimation(Action onComplete) {
    _isNeedFocusForAnimation = false;
    // The exchange lets the animations start once; a repeated call goes straight to onComplete.
    if (!std::exchange(_hasAnimation, false)) return Call(onComplete);
    LaunchUnlockAnimation(WhileAlive(this, [this, onComplete] { LaunchProgressAnimation(onComplete); }));
}

void BookCardContent::LaunchProgressAnimation(Action onComplete) {
    if (IsLocked() || !PlaysSteps() || !CanShow() || !IsStepPending()) return Call(onComplete);
    // Built before the flag is dropped, because the levels card reads ShownStep, which depends on
    // that flag.
    _progressAnimation = CreateProgressAnimation();
    DropPendingStep();
    if (!_progressAnimation) return Call(onComplete);
    _progressAnimation->SetLink(this)->OnComplete(std::move(onComplete));
}

void BookCardContent::DropPendingStep() {
    if (!CanShow() || !IsStepPending()) return;
    Variant().Set(BookStoryEventDataFlags::NeedWidgetAnimation, false);
    Ev().SaveProgress();
}

ui::cards::UnlockStyle BookCardContent::GetUnlockStyle() const {
    using enum ui::cards::UnlockStyle::HeightMove;
    return {.Height = PlaysSteps() ? WithPop : AfterPop};
}

// ---- Where the player is ----

EventsBookStoryBaseWidgetController& BookCardContent::Card() const {
    return dynamic_cast<EventsBookStoryBaseWidgetController&>(*WidgetController);
}

const ProgressInfo& BookCardContent::StepAt(int progress) const {
    const std::vector<ProgressInfo>& steps = Ev().GetSegmentBalance()->ProgressInfoList;
    // The list needs at least one step, or the upper bound would be -1.
    return steps.at(std::clamp(progress, 0, static_cast<int>(steps.size()) - 1));
}

// The position of a completed book stays on its last step.
const ProgressInfo& BookCardContent::ShownStep() const {
    // At position 5 a pending step gives step 4; at position 0 the clamp in StepAt keeps the
    // result at 0.
    return StepAt(Ev().Progress().EventProgress() - (IsStepPending() && !Ev().IsWon() ? 1 : 0));
}

const ChapterInfo& BookCardContent::ChapterOf(const ProgressInfo& step) const {
    return Ev().GetSegmentBalance()->ChapterInfoDictionary.at(step.ChapterNumber);
}

int BookCardContent::StepsInChapterOf(const ProgressInfo& step) const {
    return static_cast<int>(ChapterOf(step).ProgressInfoList.size());
}

}  // namespace vellicor::bookstory
