/*
 * Draws a chapter as a bar of segments, each ending in a gift, and animates the way from one
 * number of steps to another. Configure replaces the segments and has to come before GetAnimation,
 * which walks through them in order. The chapter passes its progress to each segment, which works
 * out its own share of the fill. When the fill reaches a gift, that segment's flight is played
 * before the bar goes on.
 */
#include "liveops/events/bookstory/cards/ChapterBar.h"

#include "engine/drawing/Canvas.h"
#include "ui/controls/Curves.h"

namespace vellicor::bookstory {

using BarSegment = EventsBookStoryWidgetProgressBarSeparator;

// ---- A segment ----

void BarSegment::Configure(int start, int value, int count, int done) {
    _start = start;
    _value = value;
    // A segment from 2 to 5 out of 10 steps spans the bar from 0.2 to 0.5.
    GetRectangle()->SetAnchors({float(start) / float(count), 0}, {float(value) / float(count), 1});
    _giftBox->SetActive(done < value);
    if (_text) _text->SetText(std::to_string(value));
}

void BarSegment::SetProgress(float steps) {
    // In a segment from 2 to 5, 3.5 steps fill one half; the clamp keeps it empty before 2 and
    // full after 5. The value has to be greater than the start.
    _bar->SetFraction(std::clamp((steps - float(_start)) / float(_value - _start), 0.f, 1.f));
}

Sequence::Pointer BarSegment::GetGiftAnimation(const GiftFlight& flight) {
    constexpr float Large = 6, Rise = 0.5f, Fall = 0.4f;
    Node* box = _flyingBox->GetNode();
    // The places are read when the sequence is built, not when it plays, so the nodes should
    // already be where they belong.
    const Vec3 start = box->Position(), stage = box->Parent()->ToLocal(flight.Stage->WorldPosition());
    const Vec3 target = box->Parent()->ToLocal(flight.Target->WorldPosition());
    const Vec3 way = stage - start;
    // Bends the path sideways by a third of its height: a way of (30, 40) gives a bow of about
    // (-10.7, 8). A level way stays straight, and a way of no length would divide by zero.
    const Vec3 bow = way.Length() > 0 ? Vec3(-way.y, way.x, 0) * (way.y / 3 / way.Length()) : Vec3();
    const int order = Ref(GetInParents<Canvas>())->SortingOrder();

    const auto takeOff = [this, order] {
        _giftBox->SetActive(false);
        _flyingBox->GetNode()->SetActive(true);
        // The box sorts above the burst, and the burst above the card's canvas.
        Ref(_flyingBox->Get<Canvas>())->SetSortingOrder(order + 2);
    };
    const auto burst = [particles = flight.Burst, order] {
        particles->SetSortingOrder(order + 1);
        particles->Play();
    };
    const Curve& gently = ui::Curves::Default();
    // Arrival is called while this is being built, so it must return a sequence at once; its
    // interval lets it begin 0.15 into the fall.
    return Sequence::Make()
        ->AppendCallback(this, takeOff)
        ->Append(Tween::PathTo(box, {start + way / 3 + bow, start + way * 2 / 3 + bow, stage}, Rise,
                               Tween::PathKind::CatmullRom))
        ->Join(Tween::ScaleTo(box, Large, Rise)->SetEase(gently))
        ->Append(Tween::ScaleTo(box, Vec3(7.5f, 5.25f, Large), 0.2f)->SetEase(gently))
        ->AppendCallback(this, burst)
        ->Append(Tween::ScaleTo(box, Large, 0.1f)->SetEase(gently))
        ->AppendInterval(0.25f)
        ->Append(Tween::MoveXTo(box, target.x, Fall)->SetEase(Ease::OutSine))
        ->Join(Tween::MoveYTo(box, target.y, Fall)->SetEase(Ease::InBack))
        ->Join(Tween::ScaleTo(box, 1, Fall)->SetEase(gently))
        ->Join(Tween::FadeTo(_flyingBox, 0, Fall / 2)->SetDelay(Fall / 2)->SetEase(gently))
        ->Join(flight.Arrival()->PrependInterval(0.15f))
        ->AppendCallback(this, [this] { _flyingBox->GetNode()->SetActive(false); });
}

// ---- The chapter ----

void EventsBookStoryWidgetContentInProgress::Configure(const ChapterInfo& chapter, int done,
                                                       std::function<std::string(int, int)> count) {
    const EventsBookStoryProgressBarData data =
        EventScreenHelper::GetProgressBarPercents(chapter.ProgressInfoList, done, 0, LevelsMode::Default, 0);
    _count = std::move(count);
    _maxValue = data.Target;
    for (const auto& old : std::exchange(_separators, {})) old->GetNode()->Destroy();
    for (int start = 0; const auto& section : data.Percents) {
        auto* segment = _segment->Instantiate<BarSegment>(_bar.Get());
        segment->GetNode()->SetAsFirstSibling();  // so that its bar lies under the gift before it
        // Each segment starts where the one before it ended: sections at 3 and 7 give 0 to 3 and 3
        // to 7.
        segment->Configure(std::exchange(start, section.Value), section.Value, _maxValue, done);
        _separators.emplace_back(segment);
    }
    SetProgress(float(done));
}

void EventsBookStoryWidgetContentInProgress::SetProgress(float steps) {
    // The cast drops the fraction, so 3.9 still reads as 3 and the number changes only when a step
    // is full.
    _progressText->SetText(_count(static_cast<int>(steps), _maxValue));
    for (const auto& segment : _separators) segment->SetProgress(steps);
}

Sequence::Pointer EventsBookStoryWidgetContentInProgress::GetAnimation(int previousValue, int currentValue,
                                                                       const GiftFlight& flight) {
    int shown = std::clamp(previousValue, 0, _maxValue);
    const int last = std::clamp(currentValue, 0, _maxValue);
    if (shown >= last) return nullptr;

    const Sequence::Pointer whole = Sequence::Make();
    const auto fillTo = [&](int value) {
        const auto show = WhileAlive(this, [this](float steps) { SetProgress(steps); });
        whole->Append(Tween::Value(float(std::exchange(shown, value)), float(value), 0.3f, show));
    };
    for (const auto& segment : _separators) {
        // From 2 to 5 with gifts at 3 and 7, the bar fills to 3, plays that gift, skips 7 and then
        // fills to 5. A gift at the starting value was reached earlier and is skipped too.
        if (segment->Value() <= shown || segment->Value() > last) continue;
        fillTo(segment->Value());
        whole->AppendInterval(0.1f)->Append(segment->GetGiftAnimation(flight));
    }
    if (shown < last) fillTo(last);
    return whole;
}

}  // namespace vellicor::bookstory
