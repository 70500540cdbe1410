/*
 * Moves numbers from a start to an end over time, through either an object's property or a pair of
 * functions. Both forms of Make register the tween with the application at once. Begin later fixes
 * the start and the change, ShowPass turns the time within a pass into progress, and Show turns
 * progress into numbers and hands them to Write. Begin has to come before the first Show, because
 * Show builds on the start and the change found there.
 */
#include "engine/tween/ValueTween.h"

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/tween/TweenPath.h"
#include "engine/tween/Tweens.h"

namespace vellicor::engine {

// Throws on a null object before anything is registered, so no half-made tween stays behind. A
// negative time becomes 0.
std::shared_ptr<ValueTween> ValueTween::Make(Object* target, const TweenProperty& property, const TweenValue& to,
                                             float seconds) {
    if (!target) throw NoneError("Object");
    auto tween = std::make_shared<ValueTween>();
    tween->_target = target;
    tween->_onObject = true;
    tween->_property = &property;
    tween->_to = to;
    tween->_duration = std::max<Micros>(ToMicros(seconds), 0);
    App().GetTweens().Add(tween);
    return tween;
}

std::shared_ptr<ValueTween> ValueTween::Make(Reader read, Writer write, const TweenValue& to, float seconds) {
    auto tween = std::make_shared<ValueTween>();
    tween->_read = std::move(read);
    tween->_write = std::move(write);
    tween->_to = to;
    tween->_duration = std::max<Micros>(ToMicros(seconds), 0);
    App().GetTweens().Add(tween);
    return tween;
}

// If the object is gone, the count is set but the numbers stay as they were.
void ValueTween::Read(TweenValue& value) const {
    if (_property) {
        value.Count = _property->Count;
        if (_target) _property->Read(*_target.Get(), value.Numbers);
    } else {
        Contain([&] { value = _read(); });
    }
}

// One that fails would fail in every frame: it is left alone from then on, and the tween keeps its time.
void ValueTween::Write(const TweenValue& value) {
    if (!_property) {
        if (_failed) return;
        // Set before the call and cleared after it, so an exception from the function leaves it
        // set.
        _failed = true;
        Contain([&] {
            _write(value);
            _failed = false;
        });
    } else if (Object* target = _target.Get()) {
        _property->Write(*target, value.Numbers);
    }
}

void ValueTween::Begin() {
    if (_continues) {
        // The old change is kept: a tween that went from 0 to 10 now goes from 10 to 20. The very
        // first start also stays, for RestoreStart.
        Read(_from);  // goes on from here by the same amount
    } else {
        if (!_hasFrom) Read(_from);
        _first = _from;
        FindChange();
    }
    if (_path) _path->Start(_from.As<Vec3>(), _relative);
}

void ValueTween::FindChange() {
    _change.Count = _from.Count;
    for (int i = 0; i < _from.Count; ++i) {
        double change = _relative ? _to.Numbers[i] : _to.Numbers[i] - _from.Numbers[i];
        if (_property && _property->Going == TweenProperty::Way::Angles && !_relative && !_fullTurn) {
            // Takes the shorter way round: from 10 to 350 degrees the change is -20, not 340.
            change = std::remainder(change, 360);
        }
        _change.Numbers[i] = change;
    }
}

void ValueTween::ShowPass(Micros within, TweenTravel&) {
    // Without a duration the pass counts as complete, which also avoids a division by zero.
    double time = _duration ? static_cast<double>(within) / static_cast<double>(_duration) : 1;
    double progress = Eased(OnWayBack() ? 1 - time : time);
    // Earlier passes add up: a quarter into pass 2, counted from 0, linear progress is 2.25.
    if (_loopKind == LoopKind::Incremental) progress += _pass;
    Show(progress);
}

void ValueTween::Show(double progress) {
    TweenValue value;
    value.Count = _from.Count;
    for (int i = 0; i < _from.Count; ++i) value.Numbers[i] = _from.Numbers[i] + _change.Numbers[i] * progress;
    if (_path) {
        // A path covers one pass, so whole passes are added as shifts from its start to its end.
        // Progress 2.25 gives 2 shifts and the place at 0.25; exactly 2 gives 1 shift and the
        // path's end, not a jump to its start.
        double passes = _loopKind == LoopKind::Incremental && progress > 1 ? std::ceil(progress) - 1 : 0;
        Vec3 way = _path->End() - _from.As<Vec3>();
        value = _path->At(progress - passes) + way * static_cast<float>(passes);
    }
    // A parabola that is 0 at both ends and reaches the full height at progress 0.5.
    if (_arc != 0) value.Numbers[1] += _arc * 4 * progress * (1 - progress);
    Write(value);
}

void ValueTween::RestoreStart() {
    _from = _first;
    Write(_from);
}

void ValueTween::ChangeFrom(const TweenValue& from) {
    _from = from;
    _hasFrom = true;
    if (_property) _from.Count = _property->Count;
    // A single number stands for all components, so 0 starts a four-number property at 0, 0, 0, 0.
    if (from.Count == 1) std::fill(_from.Numbers + 1, _from.Numbers + 4, from.Numbers[0]);
    Write(_from);
}

void ValueTween::Change(std::optional<TweenValue> from, std::optional<TweenValue> to, std::optional<float> seconds) {
    if (!IsActive()) return;
    if (to) _to = *to;
    if (seconds) _duration = std::max<Micros>(ToMicros(*seconds), 0);
    if (from) {
        _hasFrom = true;
        _from = _first = *from;
    }
    // Before the start the new values are enough, as Begin works out the rest. A running tween has
    // to renew its change and path before it starts over.
    if (!_begun) return;
    FindChange();
    if (_path) _path->Start(_from.As<Vec3>(), _relative);
    StartOver();
}

bool ValueTween::IsOn(const TweenId& target) const {
    return _target && TweenId(_target) == target;
}

void ValueTween::Release() {
    Tween::Release();
    // Frees whatever the functions have captured, even if someone still holds the tween.
    _read = nullptr;
    _write = nullptr;
}

}  // namespace vellicor::engine
