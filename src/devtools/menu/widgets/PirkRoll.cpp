/*
 * Turns drags, flicks and taps into steps of a value that wraps around its range. Every motion
 * goes through Move, which converts pixels to whole items and a leftover offset of the strip. A
 * drag moves the strip directly, while OnUpdate plays the tap or glide that a release has started.
 * The snapping Move at the end of a motion is the one place that calls ChangeValueCallback, so
 * SetCurrentValue and SetMaxValue don't report.
 */
#include "devtools/menu/widgets/PirkRoll.h"

#include "engine/Application.h"
#include "engine/Clock.h"

namespace vellicor::devtools {

namespace {

constexpr int RollHalfRange = 3;
constexpr float SwipeThreshold = 30;  // pixels in the last frame of a drag
constexpr float ClickDurationSec = 0.2f;

}  // namespace

void PirkRoll::SetCurrentValue(int value) {
    _current = std::clamp(value, _min, _max);
    ShowItems();
}

void PirkRoll::SetMaxValue(int max) {
    _max = max;
    SetCurrentValue(_current);
}

void PirkRoll::OnCreated() {
    ShowItems();
    App().FocusChanged.AddCall(this, [this](bool hasFocus) {
        if (!hasFocus) _isDragged = _isTap = false;
    });
}

// The time is real, so that a roll also comes to rest while the game is paused.
void PirkRoll::OnUpdate() {
    if (_isDragged) return;
    const float seconds = App().GetClock().UnscaledDeltaTime();
    _tapDistance != 0 ? FollowTap(seconds) : Glide(seconds);
}

void PirkRoll::OnPointerDown(PointerEvent&) {
    if (_tapDistance != 0) return;
    _isTap = true;
    // This ends a running glide: the next OnUpdate finds its time used up and snaps.
    _elapsed = SwipeDurationSec;
}

void PirkRoll::OnPointerUp(PointerEvent& event) {
    if (_tapDistance != 0 || !std::exchange(_isTap, false)) return;
    const Node* strip = _strip->GetNode();
    // At rest, with the strip at 500 and a tap at 420, the distance is 80 pixels, which adds 2 to
    // the value if items are 40 pixels high.
    _tapDistance = strip->WorldScale().y * _strip->AnchoredPosition().y + strip->WorldPosition().y - event.Position.y;
    _tapRemainder = _tapDistance;
    _elapsed = 0;
}

void PirkRoll::OnBeginDrag(PointerEvent&) {
    if (_tapDistance != 0) return;
    _swipeSpeed = 0;
    _isDragged = true;
    _isTap = false;
    _elapsed = SwipeDurationSec;
}

void PirkRoll::OnDrag(PointerEvent& event) {
    if (!_isDragged || event.Delta.y == 0) return;
    Move(event.Delta.y, false);
    _swipeSpeed = event.Delta.y;
}

void PirkRoll::OnEndDrag(PointerEvent& event) {
    if (!std::exchange(_isDragged, false)) return;
    if (std::abs(_swipeSpeed) >= SwipeThreshold) {
        _elapsed = 0;
        return;
    }
    _swipeSpeed = 0;
    Move(event.Delta.y, true);
}

int PirkRoll::ProcessValue(int value) const {
    const int range = _max - _min + 1;
    // The second remainder is for values below the minimum, as % keeps the sign: with a range of 1
    // to 12, 0 gives 12 and 13 gives 1.
    return _min + ((value - _min) % range + range) % range;
}

void PirkRoll::ShowItems() {
    int value = _current - RollHalfRange;
    for (Text* item : _strip->GetNode()->GetAllInChildren<Text>(true)) {
        const int shown = ProcessValue(value++);
        const auto label = static_cast<size_t>(shown - _min);
        item->SetText(label < _labels.size() ? _labels[label] : std::to_string(shown));
    }
}

// Whole items change the value, and only the rest moves the strip.
void PirkRoll::Move(float pixels, bool snap) {
    const float itemHeight = _strip->GetNode()->Child(0)->GetRectangle()->Size().y;
    _offset += pixels / _strip->GetNode()->WorldScale().y;
    // With items 40 high, an offset of 70 gives 1 item and leaves 30, but when snapping it gives 2
    // items and leaves 0.
    const int items = snap ? RoundToInt(_offset / itemHeight) : static_cast<int>(_offset / itemHeight);
    _offset = snap ? 0 : _offset - static_cast<float>(items) * itemHeight;
    _strip->SetAnchoredPosition({_strip->AnchoredPosition().x, _offset});
    if (items != 0) SetCurrentValue(ProcessValue(_current + items));
    if (snap && ChangeValueCallback) ChangeValueCallback(_current);
}

void PirkRoll::FollowTap(float seconds) {
    // Taken before the time is added, so the last step, with nothing remaining, is the one that
    // snaps.
    const bool hasArrived = _elapsed >= ClickDurationSec;
    const float remaining = _tapDistance * (1 - Clamp01(_elapsed / ClickDurationSec));
    const float step = std::exchange(_tapRemainder, remaining) - remaining;
    _elapsed += seconds;
    if (hasArrived) _tapDistance = 0;
    Move(step, hasArrived);
}

void PirkRoll::Glide(float seconds) {
    // Without this, a roll at rest would snap and report in every frame.
    if (_swipeSpeed == 0) return;
    if (_elapsed < SwipeDurationSec) {
        Move(_swipeSpeed * (1 - _elapsed / SwipeDurationSec), false);
        _elapsed += seconds;
        return;
    }
    _swipeSpeed = 0;
    Move(0, true);
}

}  // namespace vellicor::devtools
