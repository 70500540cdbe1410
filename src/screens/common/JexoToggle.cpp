/*
 * Switches a toggle by touch or from code, sliding the handle to the mirrored x while the
 * background changes colour. A touch goes through SetState and then tells the listener; code that
 * sets the state tells nobody.
 */
#include "screens/common/JexoToggle.h"

#include "engine/tween/Tween.h"

namespace vellicor::screens {

void JexoToggle::OnPointerDown(PointerEvent& event) {
    if (!IsInteractable || _animation || !event.MayClick) return;
    SetState(!_state);
    // The callback may unsubscribe or replace itself, so a copy is called.
    if (std::function<void(bool)> callback = _callback) callback(_state);
}

void JexoToggle::SetState(bool state) {
    if (state == _state) return;
    // The new target is the mirror of the current x, so the handle must first reach its end:
    // stopped at 10 on its way to 30, it would go to -10. The local copy keeps the sequence alive
    // while its completion clears the member.
    if (std::shared_ptr<Sequence> running = _animation) running->Complete();
    constexpr float Duration = 0.2f;
    _state = state;
    float place = _handle->GetRectangle()->AnchoredPosition().x;
    _animation = Sequence::Make()
                     ->Join(Tween::ColorTo(_back, state ? _enableBackColor : _disableBackColor, Duration))
                     ->Join(Tween::AnchoredXTo(_handle, -place, Duration));
    _animation->OnComplete(this, [this] { _animation = nullptr; });
}

void JexoToggle::SetStartValue(bool state) {
    if (std::shared_ptr<Sequence> running = _animation) running->Complete();
    _back->SetColor(state ? _enableBackColor : _disableBackColor);
    Rectangle* handle = _handle->GetRectangle();
    Vec2 place = handle->AnchoredPosition();
    // The sign of x shows the side: turning on with x at -30 moves it to 30, and at 30 it stays.
    if (state != place.x > 0) handle->SetAnchoredPosition({-place.x, place.y});
    _state = state;
}

// A theme gives it its colours when it becomes active, which may be after its start value was set.
void JexoToggle::OnStarted() {
    if (!_animation) _back->SetColor(_state ? _enableBackColor : _disableBackColor);
}

void JexoToggle::OnDestroyed() {
    SafeKill(std::exchange(_animation, nullptr));
}

void SettingsToggle::Subscribe(std::function<void(bool)> callback) {
    if (_toggle->GetNode()->Active()) _toggle->Subscribe(std::move(callback));
}

void SettingsToggle::Unsubscribe() {
    if (_toggle->GetNode()->Active()) _toggle->Unsubscribe();
}

}  // namespace vellicor::screens
