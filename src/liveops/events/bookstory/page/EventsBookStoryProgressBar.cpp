/*
 * Lays out and animates a bar made of a fill, an optional count on its left and a row of
 * separators. Configure sets the resting state and has to come first: it decides whether the count
 * is visible, which ShowCount reads, and gives the separators the values that Pulse compares.
 * CreateAnimation then moves the fill and the count, and starts a pulse that runs as a sequence of
 * the separator's own.
 */
#include "liveops/events/bookstory/page/EventsBookStoryProgressBar.h"

#include "core/extensions/TextMask.h"
#include "ui/controls/TextPill.h"

namespace vellicor::bookstory {

// ---- A separator ----

void EventsBookStoryProgressBarSeparator::Configure(float fraction, int value, bool isLast, bool isPassed) {
    // Separators are reused, so a pulse may still be running here. Left alive, it would go on
    // scaling the gift and show the passed sign over the new state.
    SafeKill(_sequence);
    _value = value;
    GetRectangle()->SetAnchors({fraction, 0.5f}, {fraction, 0.5f});
    _notch->SetActive(!isLast);
    if (_text) _text->SetText(std::to_string(value));
    ShowPassed(isPassed);
    if (!_giftBox) return;
    // A finished pulse leaves the gift at scale 0, so it has to be restored before the gift can be
    // seen again.
    _giftBox->SetScale(1);
    _giftBox->SetActive(!isPassed);
}

void EventsBookStoryProgressBarSeparator::ShowPassed(bool isPassed) {
    if (_passed) _passed->SetActive(isPassed);
}

void EventsBookStoryProgressBarSeparator::RunScaleAnimation(float upscaleDuration, float downscaleDuration) {
    SafeKill(_sequence);
    if (!_giftBox) return;
    _sequence = Sequence::Make()
                    ->Append(Tween::ScaleTo(_giftBox, ScaleFactor, upscaleDuration))
                    ->Append(Tween::ScaleTo(_giftBox, 1, downscaleDuration))
                    ->AppendCallback(this, [this] { ShowPassed(true); })
                    ->Append(Tween::ScaleTo(_giftBox, 0, downscaleDuration))
                    ->SetLink(this);
}

// ---- The bar ----

void EventsBookStoryProgressBar::Configure(const EventsBookStoryProgressBarData& data, bool needText) {
    Ref(Get<CanvasGroup>())->SetAlpha(1);
    _progressText->GetNode()->SetActive(needText);
    ShowCount(data.Progress, data.Target);
    _bar->Configure(data.Progress, data.Target);

    // Separators are added but not removed; those beyond the current list are hidden below and
    // wait for a longer one.
    while (_separators.size() < data.Percents.size()) {
        _separators.emplace_back(_separator->Instantiate<EventsBookStoryProgressBarSeparator>(_bar->GetNode()));
    }
    float reached = 0;
    for (size_t i = 0; i < _separators.size(); ++i) {
        _separators[i]->GetNode()->SetActive(i < data.Percents.size());
        if (i >= data.Percents.size()) continue;
        const auto [percent, value] = data.Percents[i];
        // Each percent is the length of one stretch of the bar, so a separator's place is the sum
        // up to and including its own.
        reached += percent / 100;
        _separators[i]->Configure(reached, value, i + 1 == data.Percents.size(), data.Progress >= value);
    }
}

// The bar starts where the count ends: a text 60 wide puts its left edge at 83, and a hidden one
// at 8. The width must be read after the text is set, or it would belong to the old count.
void EventsBookStoryProgressBar::ShowCount(int progress, int target) {
    constexpr float Margin = 8, RoomBesideText = 23;
    float left = Margin;
    if (_progressText->GetNode()->ActiveSelf()) {
        ui::PrepareFont(*_progressText);
        _progressText->SetText(FillMask(_progressFormat, progress, target));
        _progressText->GetRectangle()->SetWidth(_progressText->PreferredWidth());
        left = _progressText->PreferredWidth() + RoomBesideText;
    }
    Rectangle& bar = *_bar->GetRectangle();
    bar.SetOffsetMin({left, bar.OffsetMin().y});
}

// The normal pulse starts at 0.3 s, when the fill is done, and the added 0.7 s ends just as the
// gift gives way to the passed sign. The fast one starts at 0.2 s, during the fill, and the
// sequence ends at 0.3 s without waiting.
Sequence::Pointer EventsBookStoryProgressBar::CreateAnimation(int previous, int current, int count, bool isFast) {
    constexpr float FillDuration = 0.3f;
    const float up = isFast ? 0.3f : 0.4f, down = isFast ? 0.2f : 0.3f;
    const auto fill = WhileAlive(this, [this](float fraction) { _bar->SetFraction(fraction); });
    return Sequence::Make()
        ->AppendCallback(this, [this, current, count] { ShowCount(current, count); })
        ->Append(Tween::Value(_bar->FractionOf(previous, count), _bar->FractionOf(current, count), FillDuration, fill))
        ->InsertCallback(isFast ? 0.2f : FillDuration, this, [=, this] { Pulse(previous, current, up, down); })
        ->AppendInterval(isFast ? 0 : up + down);
}

// The lower bound is exclusive because Configure has already shown a value equal to the previous
// progress as passed. Going from 2 to 4 pulses a separator at 3 or 4, but not one at 2.
void EventsBookStoryProgressBar::Pulse(int previous, int current, float upscaleDuration, float downscaleDuration) {
    const auto passed = std::ranges::find_if(_separators, [=](const auto& separator) {
        return previous < separator->Value() && separator->Value() <= current;
    });
    if (passed != _separators.end()) (*passed)->RunScaleAnimation(upscaleDuration, downscaleDuration);
}

Tween::Pointer EventsBookStoryProgressBar::CreateHideAnimation(float duration) {
    return Tween::FadeTo(Ref(Get<CanvasGroup>()), 0, duration);
}

}  // namespace vellicor::bookstory
