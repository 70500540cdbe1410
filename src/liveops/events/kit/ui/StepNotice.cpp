/*
 * Plays notices for reached steps, one at a time, until none is left. TryStartAnimation takes a
 * step, creates a view for it and calls itself again when that view is done. Within a view, Fill
 * sets the content, Enter brings in the bubble and the card, and Celebrate and Leave follow as one
 * sequence. That second sequence is built only after the first has ended, because it measures
 * where things stand at that moment.
 */
#include "liveops/events/kit/ui/StepNotice.h"

#include "core/extensions/TextMask.h"
#include "liveops/events/ui/BindToEvent.h"
#include "ui/controls/Curves.h"

namespace vellicor::events {

namespace {

constexpr float BubbleFade = 0.3f, BubbleShrunk = 0.5f;
constexpr float CardWay = 130;

void FillNoticeBlock(const StepNoticeView::Block& block, const NoticedStep::Texts& texts, float fraction) {
    Ref(block.Title->Get<Text>())->SetText(texts.Title);
    Ref(block.Remark->Get<Text>())->SetText(texts.Text);
    Ref(block.Bar->Get<ui::FillBar>())->SetFraction(fraction);
}

// The three lines move a little to the right as they fade in or out, one after the other.
Sequence::Pointer SlideNoticeBlock(const StepNoticeView::Block& block, bool appears) {
    constexpr float Way = 8, Duration = 0.3f, Stagger = 0.05f;
    const Sequence::Pointer slide = Sequence::Make();
    float at = 0;
    // An appearing line is first set back by Way, so it ends where it was laid out: from 20 it
    // jumps to 12 and slides to 20. A leaving one slides from 20 to 28. The starts at 0, 0.05 and
    // 0.1 s make the whole slide last 0.4 s.
    for (const Ref<CanvasGroup>& line : {block.Title, block.Bar, block.Remark}) {
        Rectangle& place = *line->GetRectangle();
        if (appears) place.SetAnchoredPosition(place.AnchoredPosition() - Vec2(Way, 0));
        slide->Insert(at, Tween::FadeTo(line, appears ? 1 : 0, Duration)->SetEase(ui::Curves::Default()))
            ->Join(
                Tween::AnchoredXTo(line, place.AnchoredPosition().x + Way, Duration)->SetEase(ui::Curves::Default()));
        at += Stagger;
    }
    return slide;
}

}  // namespace

// ---- One after the other ----

bool StepNotice::TryStartAnimation(Action onComplete) {
    // The check for being active comes first, because taking a step also marks it as announced. An
    // inactive notice leaves the step for later.
    const std::optional<NoticedStep> step = IsActive() ? TakeNextStep() : std::nullopt;
    if (!step) return false;
    // A running notice is removed only when there is a new step to show; a call that finds none
    // leaves it alone.
    StopAnimation();

    auto* view = Ref(ViewTemplate.get())->Instantiate<StepNoticeView>(GetNode());
    _view = view->GetNode();
    view->Play(*step, WhileAlive(this, [this, onComplete] {
        _view->Destroy();
        // onComplete is passed along the chain and called once no further step can start.
        if (!TryStartAnimation(onComplete)) Call(onComplete);
    }));
    return true;
}

void StepNotice::StopAnimation() {
    if (_view) _view->Destroy();
}

std::string StepNotice::MessageText(const std::string& mask, uint32_t points, bool isArabic,
                                    const std::function<std::string(const std::string&)>& fix) {
    // Hex CC is 204 of 255, so the words have 80% opacity. The number switches to full opacity and
    // back to pale for the words after it.
    const std::string pale = "<alpha=#CC>";
    const std::string number = "<alpha=#FF>" + std::to_string(points) + pale;
    if (!isArabic) return pale + FillMask(mask, number);

    // Shaping would tear the tags apart, so a star keeps the number's place meanwhile.
    std::string text = fix(FillMask(mask, "*"));
    // If shaping has left no star, the text is returned without the number.
    const size_t star = text.find('*');
    return star == std::string::npos ? text : text.replace(star, 1, number);
}

// ---- One notice ----

void StepNoticeView::Play(const NoticedStep& step, Action onComplete) {
    Fill(step);
    // The second half is planned when the card stands in its place.
    Enter()->SetLink(this)->OnComplete(
        this, [this, onComplete] { Celebrate()->Append(Leave())->SetLink(this)->OnComplete(onComplete); });
}

void StepNoticeView::Fill(const NoticedStep& step) {
    BindToEvent(*GetNode(), step.EventType, step.EventId);
    _bubbleIcon->SetSprite(step.Icon);
    _cardIcon->SetSprite(step.Icon);
    // The width limit leaves the padding free on both sides: 600 wide with a padding of 24 gives
    // 552.
    _bubble->MaxWidth = GetRectangle()->Size().x - 2 * _messagePadding;
    _bubble->SetText(step.Message);
    FillNoticeBlock(_reached, step.Reached, 1);
    FillNoticeBlock(_next, step.Next, 0);
    // The lines of the next step stay invisible until TurnToNextStep fades them in.
    for (const Ref<CanvasGroup>& line : {_next.Title, _next.Bar, _next.Remark}) line->SetAlpha(0);
}

Sequence::Pointer StepNoticeView::Enter() {
    constexpr int ConfettiCount = 50;
    // Both curves rise above 1, so the bubble and the card overshoot a little before they settle.
    const Curve pop = CreateCurve(0.6f, 3.21f, 0.43f, 0.87f), drop = CreateCurve(0.13f, 1.45f, 0.4f, 0.99f);
    const Ref bubble = _bubble->Get<CanvasGroup>();
    Rectangle& card = *_card->GetRectangle();
    // The resting place must be read before the card is moved up, as it is the goal of the slide.
    const Vec2 place = card.AnchoredPosition();

    bubble->SetAlpha(0);
    bubble->GetNode()->SetScale(BubbleShrunk);
    _card->SetAlpha(0);
    card.SetAnchoredPosition(place + Vec2(0, CardWay));
    const auto fillRing = [this](float value) { _ring->SetProgressValue(value); };
    // The bubble pops until 0.3 s, the ring fills from 0.4 to 1.4 s, and the card slides in from
    // 1.6 s. The confetti bursts at 0.1 s, while the bubble is still growing.
    return Sequence::Make()
        ->Append(Tween::FadeTo(bubble, 1, BubbleFade)->SetEase(pop))
        ->Join(Tween::ScaleTo(bubble, 1, BubbleFade)->SetEase(pop))
        ->InsertCallback(0.1f, this, [this] { _confetti ? _confetti->Emit(ConfettiCount) : void(); })
        ->AppendInterval(0.1f)
        ->Append(Tween::Value(0.f, 1.f, 1, fillRing)->SetEase(Ease::Linear))
        ->AppendInterval(0.2f)
        ->Append(Tween::AnchoredTo(_card, place, _slideDuration)->SetEase(drop))
        ->Join(Tween::FadeTo(_card, 1, _slideDuration)->SetEase(drop));
}

Sequence::Pointer StepNoticeView::Celebrate() {
    const Curve even = CreateCurve(0.42f, 0, 0.58f, 1);
    const Ref bubble = _bubble->Get<CanvasGroup>();
    // The shine travels the width of the card plus its own, which takes it from outside the left
    // edge to just past the right one.
    const float pastCard = _shine->AnchoredPosition().x + _card->GetRectangle()->Size().x + _shine->Size().x;
    return FlyIcon()
        ->Append(Tween::ScaleTo(_card, 0.97f, 0.15f)->SetEase(Ease::InSine))
        ->Append(Tween::ScaleTo(_card, 1, 0.1f)->SetEase(Ease::OutSine))
        ->AppendInterval(0.2f)
        ->Append(Tween::AnchoredXTo(_shine, pastCard, 0.7f)->SetEase(ui::Curves::Default()))
        ->Join(Sequence::Make()
                   ->AppendInterval(0.1f)
                   ->Append(Tween::FadeTo(bubble, 0, BubbleFade)->SetEase(even))
                   ->Join(Tween::ScaleTo(bubble, BubbleShrunk, BubbleFade)->SetEase(even)));
}

// The icon leaves a check mark behind.
Sequence::Pointer StepNoticeView::FlyIcon() {
    constexpr float Duration = 0.45f, CheckAt = 0.2f, StrokeDuration = 0.12f, StrokeDelay = 0.1f;
    // The card must already be in place here; before Enter has ended, this would aim at a point
    // above it.
    const Vec3 target = _cardIcon->GetNode()->WorldPosition();
    // A card icon 60 wide and a bubble icon 80 wide give 0.75, so the flying icon arrives at the
    // size of the one it covers. It is then hidden, and the card's icon with the same sprite
    // remains.
    const float scale = _cardIcon->GetRectangle()->Size().x / _bubbleIcon->GetRectangle()->Size().x;
    const auto world = Tween::Space::World;
    const Sequence::Pointer flight =
        Sequence::Make()
            ->Append(
                Tween::MoveXTo(_bubbleIcon, target.x, Duration, world)->SetEase(CreateCurve(.11f, .29f, .43f, .86f)))
            ->Join(Tween::MoveYTo(_bubbleIcon, target.y, Duration, world)->SetEase(CreateCurve(.42f, .01f, .99f, .99f)))
            ->Join(Tween::ScaleTo(_bubbleIcon, scale, Duration))
            ->InsertCallback(Duration, this, [this] { _bubbleIcon->SetAlpha(0); })
            ->Insert(CheckAt, Tween::FadeTo(Ref(_ring->Get<CanvasGroup>()), 0, 0.2f));

    float at = CheckAt;
    for (const Ref<Rectangle>& stroke : _checkStrokes) {
        // The full height is read into the tween before the stroke is set to zero; swapped, it
        // would never grow. The strokes are active at once but have no height until their turn, at
        // 0.2 s, 0.3 s and so on.
        flight->Insert(at, Tween::HeightTo(stroke, stroke->Size().y, StrokeDuration)->SetEase(ui::Curves::Default()));
        stroke->SetHeight(0);
        stroke->GetNode()->SetActive(true);
        at += StrokeDelay;
    }
    return flight;
}

Sequence::Pointer StepNoticeView::TurnToNextStep() {
    // The next step starts to appear at 0.25 s, while the old lines are still leaving until 0.4 s.
    // The turn ends at 0.65 s.
    return Sequence::Make()->Append(SlideNoticeBlock(_reached, false))->Insert(0.25f, SlideNoticeBlock(_next, true));
}

Sequence::Pointer StepNoticeView::Leave() {
    // This relies on the card resting in its place when the sequence is built, so that it leaves
    // by the same distance it came. The curve starts below zero, so the card dips before it rises,
    // and it fades only after the slide.
    const float above = _card->GetRectangle()->AnchoredPosition().y + CardWay;
    return TurnToNextStep()
        ->AppendInterval(_pauseBeforeLeaving)
        ->Append(Tween::AnchoredYTo(_card, above, _slideDuration)->SetEase(CreateCurve(0.68f, -0.38f, 0.58f, 1)))
        ->Append(Tween::FadeTo(_card, 0, _slideDuration)->SetEase(Ease::InOutSine));
}

}  // namespace vellicor::events
