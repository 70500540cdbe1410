/*
 * Fills the progress card in each of the book's modes, and builds the animation of a step where
 * the mode plays one. Fill draws the state before the pending step, and CreateProgressAnimation
 * goes on from there, so Fill has to run first. The levels card hands the bar to its chapter view
 * and crossfades to the next chapter or the closing word. The points card keeps the start and the
 * end of its fill in fields, and the currency card just shows numbers.
 */
#include "liveops/events/bookstory/cards/BookCardContents.h"

#include "ui/controls/Curves.h"

namespace vellicor::bookstory {

using LevelsCard = EventsBookStoryWidgetContent;
using PointsCard = EventsBookStoryWidgetContentScorePoints;

// ---- Levels ----

void LevelsCard::Fill() {
    // A won book with a pending step still shows its chapter, so that the animation can lead from
    // there to the closing word.
    const bool isOver = Ev().IsWon() && !IsStepPending();
    _contentInProgress->GetNode()->SetActive(!isOver);
    // CreateCrossfade fades this group to 0, so a later showing has to restore it.
    Ref(_contentInProgress->Get<CanvasGroup>())->SetAlpha(1);
    _nextChapter->GetNode()->SetActive(false);
    _contentCompleted->GetNode()->SetActive(isOver);
    if (!isOver) ShowChapter(*_contentInProgress, ShownStep());
}

void LevelsCard::ShowChapter(EventsBookStoryWidgetContentInProgress& view, const ProgressInfo& step) {
    // The view keeps this function after the call, so it holds a share of the event.
    const auto count = [event = Shared(&Ev())](int done, int all) {
        return BookLine(*event, "progress_mask", done, all);
    };
    view.Configure(ChapterOf(step), step.ProgressInChapter, count);
}

Sequence::Pointer LevelsCard::CreateProgressAnimation() {
    const auto popButton = [this] {
        constexpr float Half = 0.3f;
        return Card()
            .PopButton(Half, ui::Curves::Default())
            ->Insert(Half, Tween::FadeTo(Card().ButtonBadge, 1, 0.2f)->SetEase(ui::Curves::Default()));
    };
    // With ProgressInChapter at 3 the bar fills from 3 to 4. Both steps are looked up while the
    // step is still pending; afterwards ShownStep would give the current one.
    const ProgressInfo &step = ShownStep(), &next = StepAt(Ev().Progress().EventProgress());
    const Sequence::Pointer whole = _contentInProgress->GetAnimation(
        step.ProgressInChapter, step.ProgressInChapter + 1,
        {_giftBoxAnimationTarget, _giftBoxAnimationParticleSystem, Card().AnimationTarget, popButton});
    if (!whole) return nullptr;
    if (Ev().IsWon()) return whole->Append(CreateCrossfade(_contentCompleted, _completedIcon));
    if (next.ChapterNumber == step.ChapterNumber) return whole;
    // The next chapter is set up while its node is inactive, and shows itself only in the
    // crossfade.
    ShowChapter(*_nextChapter, next);
    return whole->Append(CreateCrossfade(_nextChapter->Get<CanvasGroup>(), _nextChapter->Icon));
}

Sequence::Pointer LevelsCard::CreateCrossfade(const Ref<CanvasGroup>& next, const Ref<Node>& icon) {
    constexpr float Duration = 0.3f, NextAt = 0.2f;
    const Ref old = _contentInProgress->Get<CanvasGroup>();
    // Set at once, before the callback activates the node, so that the next view does not flash at
    // full alpha. It fades in from 0.2 to 0.5 while the old one fades out from 0 to 0.3, so the
    // two overlap.
    next->SetAlpha(0);
    icon->SetScale(0.8f);
    return Sequence::Make()
        ->AppendCallback(this, [next] { next->GetNode()->SetActive(true); })
        ->Append(Tween::FadeTo(old, 0, Duration)->SetEase(ui::Curves::Default()))
        ->Insert(NextAt, Tween::FadeTo(next, 1, Duration)->SetEase(ui::Curves::Default()))
        ->Join(Tween::ScaleTo(icon, 1, Duration)->SetEase(ui::Curves::Overshoot()))
        ->AppendCallback(this, [old] { old->GetNode()->SetActive(false); });
}

// ---- Currency ----

void EventsBookStoryWidgetContentProgress::Fill() {
    const ProgressInfo& step = ShownStep();
    // The pieces and the bar count within the chapter, this total within the book.
    const int64_t chapters = std::ssize(Ev().GetSegmentBalance()->ChapterInfoDictionary);
    _pieces->SetText(BookLine(Ev(), "widget_pieces_progress_mask", step.ProgressInChapter, StepsInChapterOf(step)));
    _chapters->SetText(BookLine(Ev(), "widget_chapters_progress_mask", step.ChapterNumber, chapters));
    _bar->Configure(step.ProgressInChapter, StepsInChapterOf(step));
}

// ---- Points: what is shown ----

PointsCard::Figures PointsCard::FiguresOf(int progress, float itemProgress) const {
    const ProgressInfo& step = StepAt(progress);
    // A progress of 0.25 in a step of 200 gives 50 points. A float cannot hold every large whole
    // number: 16777219 becomes 16777220, and the min below brings it back to the step's points.
    const auto points = static_cast<int64_t>(std::nearbyint(std::clamp(itemProgress, 0.f, 1.f) * float(step.Points)));
    return {std::min<int64_t>(points, step.Points), step.Points, step.ProgressInChapter, StepsInChapterOf(step)};
}

void PointsCard::Fill() {
    // These are the current figures; for a pending step the calculation replaces them with those
    // that the bar starts from.
    _shown = FiguresOf(Ev().Progress().EventProgress(), Variant().ItemProgress);
    if (IsStepPending()) CalculateWidgetDataForAnimation();
    ShowCompleted(Ev().IsWon() && !IsStepPending());
    ShowLines(_shown);
    _progress->SetFraction(float(_shown.Points) / float(_shown.Target));
}

// Points that spill over into the next step fill only that one, and bring no gift.
void PointsCard::CalculateWidgetDataForAnimation() {
    EventProgressVariantModel& variant = Variant();
    const int current = Ev().Progress().EventProgress();
    // Completing a step leaves ItemProgress at 0, so the step before the position is played to its
    // end. With 200 points a step, last shown at position 3 with 0.25, a move to position 4 with 0
    // fills from 50 to 200, and a move to 0.75 within position 3 fills from 50 to 150.
    const bool isStepJustDone = variant.ItemProgress == 0 && current > 0;
    const int played = isStepJustDone ? current - 1 : current;
    // If the card last showed another step, the bar starts empty. A negative mark counts as
    // position 0. The marks have to be read before they are overwritten below.
    const bool wasBegun = played == std::max(variant.LastAwardedOnWidgetEventProgress, 0);
    _shown = FiguresOf(played, wasBegun ? variant.LastAwardedOnWidgetItemProgress : 0);
    _itemProgressNext = FiguresOf(played, isStepJustDone ? 1 : variant.ItemProgress).Points;
    _isNewAwards = isStepJustDone || Ev().IsWon();

    // In a won book the notice over a level may have set this mark past the last step. The current
    // position would bring it back into range, and the last piece could be announced again.
    if (!Ev().IsWon()) variant.LastAwardedOnWidgetEventProgress = current;
    variant.LastAwardedOnWidgetItemProgress = variant.ItemProgress;
    if (_isNewAwards) variant.Set(BookStoryEventDataFlags::NeedWidgetBadge);
    Ev().SaveProgress();
}

void PointsCard::ShowLines(const Figures& figures) {
    _title->SetText(BookLine(Ev(), "widget_subtitle_score_points", figures.Points, figures.Target));
    _text->SetText(BookLine(Ev(), "widget_description_score_points", figures.StepsDone, figures.Steps));
}

void PointsCard::ShowCompleted(bool isCompleted) {
    _inProgress->GetNode()->SetActive(!isCompleted);
    _giftBox->GetNode()->SetActive(!isCompleted);
    _completed->GetNode()->SetActive(isCompleted);
    _checkbox->GetNode()->SetActive(isCompleted);
}

// ---- Points: the animation ----

Sequence::Pointer PointsCard::CreateProgressAnimation() {
    // Insertion times count from the start of the whole sequence: the bar is full at 0.5, and the
    // reset or the check mark begins at 1.
    constexpr float FillDuration = 0.5f, ResetAt = 1, BadgeAt = 1.05f;
    const auto count = WhileAlive(this, [this](float done) {
        Figures now = _shown;
        // Going from 50 to 200, half of the way adds 75 and shows 125. The copy leaves _shown as
        // the fixed start.
        now.Points += std::llround(double(done) * double(_itemProgressNext - _shown.Points));
        ShowLines(now);
    });
    const Sequence::Pointer whole = Sequence::Make()
                                        ->Append(CreateFill(_itemProgressNext, FillDuration))
                                        ->Join(Tween::Value(0.f, 1.f, FillDuration, count));
    if (!_isNewAwards) return whole;
    const auto showCompleted = WhileAlive(this, [this] { ShowCompleted(true); });
    return whole->Append(Card().FlyGift(_giftBox, 0.55f, true))
        ->Join(Card().PopButton(0.25f, CreateCurve(0.45f, 0, 0.55f, 1))->PrependInterval(0.05f))
        ->InsertCallback(BadgeAt, this, [this] { Card().ButtonBadge->SetAlpha(1); })
        ->Insert(ResetAt, Ev().IsWon() ? events::TurnToCheckMark(_inProgress, _completed, _checkbox, showCompleted)
                                       : CreateNextStep());
}

Tween::Pointer PointsCard::CreateFill(int64_t points, float duration) {
    const Tween::Pointer fill = _progress->FillTo(float(points) / float(_shown.Target), duration);
    // The inner curve eases the fill and the outer one the sequence around it, so both act on the
    // bar.
    return Sequence::Make()->Append(fill->SetEase(Ease::InOutSine))->SetEase(ui::Curves::Default());
}

Sequence::Pointer PointsCard::CreateNextStep() {
    constexpr float Duration = 0.3f;
    // The figures are taken when the sequence is built, and shown when it gets here. Zero points
    // fit, as this is built only for a step just completed, with ItemProgress at 0.
    return Sequence::Make()
        ->AppendCallback(this, [this, next = FiguresOf(Ev().Progress().EventProgress(), 0)] { ShowLines(next); })
        ->Append(CreateFill(0, Duration))
        ->Join(Tween::ScaleTo(_giftBox, 1, Duration)->SetEase(Ease::OutBack))
        ->Join(Tween::FadeTo(_giftBox, 1, Duration)->SetEase(Ease::OutBack));
}

}  // namespace vellicor::bookstory
