/*
 * Shows progress as a ring with a text, and runs a count of whole seconds on it. The count uses
 * two tweens: an endless one-second loop that advances the number and the text, and a linear one
 * that fills the ring over the seconds left. Disabling kills both but keeps the playing flag and
 * the number, so enabling goes on from there; Stop clears the flag as well.
 */
#include "ui/controls/RoundedProgressBar.h"

#include "engine/tween/Sequence.h"

namespace vellicor::ui {

void RoundedProgressBar::OnCreated() {
    ProgressRing::OnCreated();
    // A text that is already there is kept; only an empty one gets the percentage.
    if (_value->GetText().empty()) SetProgress(Progress());
}

void RoundedProgressBar::SetProgress(float progress) {
    SetProgressValue(progress);
    // The cast cuts the fraction off: 0.996 reads 99%.
    SetTextValue(std::to_string(static_cast<int>(Progress() * 100)) + "%");
}

void RoundedProgressBar::UpdateSize() {
    constexpr float SideInDots = 11.33333f;
    LayoutElement& element = *Ref(Get<LayoutElement>());
    float side = element.MinWidth();
    element.SetMinHeight(side);
    for (Rectangle* square : {GetRectangle(), Background->GetRectangle(), Fill->GetRectangle()}) {
        square->SetSize({side, side});
    }
    // A ring 34 units wide gets dots of about 3.
    for (const Ref<Image>& dot : {DotStatic, DotDynamic}) dot->GetRectangle()->SetSize(Vec2{side, side} / SideInDots);
    if (_isFontSizeAdjusting) _value->SetFontSize(side * _fontSizeScale);
}

float ProgressBarAnimation::Share() const {
    // A total of zero counts as full, which also avoids the division by zero.
    return _totalSeconds > 0 ? static_cast<float>(_currentSeconds) / static_cast<float>(_totalSeconds) : 1;
}

void ProgressBarAnimation::Play(int totalSeconds, int startSeconds) {
    _totalSeconds = totalSeconds;
    _currentSeconds = startSeconds;
    _target->SetProgressValue(Share());
    _target->SetTextValue(std::to_string(startSeconds));
    // The loop keeps its beat when it already runs; only the ring starts anew.
    if (_isAnimationPlaying) return UpdateCurrentValue(startSeconds);
    if (_target->GetNode()->Active()) Start();
}

void ProgressBarAnimation::Start() {
    Stop();
    if (_currentSeconds >= _totalSeconds) return;
    _isAnimationPlaying = true;
    _ticks = Sequence::Make()->AppendInterval(1)->AppendCallback(this, &ProgressBarAnimation::Tick);
    _ticks->SetLoops(-1)->SetUnscaled()->SetLink(this);
    // Must follow the creation of the loop, since RunRing does nothing without active ticks.
    UpdateCurrentValue(_currentSeconds);
}

void ProgressBarAnimation::RunRing(float from, float seconds) {
    SafeKill(_ring);
    if (!_ticks || !_ticks->IsActive()) return;
    _ring = Tween::Value(from, 1, seconds, [this](float value) { _target->SetProgressValue(value); });
    _ring->SetEase(Ease::Linear)->SetLink(this);
}

void ProgressBarAnimation::Tick() {
    int seconds = ++_currentSeconds;
    _target->SetTextValue(std::to_string(seconds));
    if (seconds >= _totalSeconds) {
        Stop();
        // After Stop, so that the ring's tween can't write over the full value.
        _target->SetProgressValue(1);
    }
    // Comes last, so that a handler may call Play without the Stop above ending the new run.
    if (OnCurrentSeconds) OnCurrentSeconds(seconds);
}

void ProgressBarAnimation::UpdateCurrentValue(int currentSeconds) {
    _currentSeconds = currentSeconds;
    RunRing(Share(), static_cast<float>(std::max(_totalSeconds - _currentSeconds, 0)));
}

void ProgressBarAnimation::UpdateMaximumValue(int totalSeconds) {
    if (totalSeconds <= _totalSeconds) return;
    _totalSeconds = totalSeconds;
    // Starts from the ring as drawn, not from the new share, so it never jumps back. At 5 of 10
    // seconds, a new total of 20 leaves it at half and fills the rest in 15.
    float ring = _target->Progress();
    RunRing(ring, static_cast<float>(totalSeconds - _currentSeconds));
}

void ProgressBarAnimation::Stop() {
    _isAnimationPlaying = false;
    KillTweens();
}

void ProgressBarAnimation::KillTweens() {
    SafeKill(_ticks);
    SafeKill(_ring);
}

void ProgressBarAnimation::OnEnabled() {
    if (_isAnimationPlaying) Start();
}

}  // namespace vellicor::ui
