/*
 * Moves a tween along its timeline of whole microseconds, a delay and then equal passes, which
 * derived types display through ShowPass. Step turns frame time into a target for Advance, which
 * enters after the delay, shows pass after pass and finishes in TellEnd; Retreat goes the other
 * way. Callbacks can kill, complete or rewind the tween in the middle of this, so those calls
 * raise _changes, and a step stops once the count in its TweenTravel is out of date. A tween with
 * a parent ignores the steering calls, because its sequence moves it.
 */
#include "engine/tween/TweenCore.h"

#include <limits>

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Rectangle.h"
#include "engine/Routine.h"
#include "engine/tween/Sequence.h"
#include "engine/tween/Tweens.h"

namespace vellicor::engine {

namespace {

constexpr double FixedStep = 0.02;
constexpr Micros MostLatePasses = 16;
constexpr Micros LongestTime = 1'000'000'000'000'000;  // some thirty years

// Hears that its node is deactivated.
struct TweenStop : Component {
    static void Describe(auto& fields) { fields.template Class<TweenStop, Component>(); }
    void OnDisabled() override {
        if (Application::Running()) App().GetTweens().EndLinkedTo(GetNode());
    }
};

}  // namespace

Rectangle* TweenNode::GetRectangle() const {
    Rectangle* rectangle = _node->GetRectangle();
    return rectangle ? rectangle : throw std::logic_error(_node->Path() + " has no rectangle");
}

Micros ToMicros(double seconds) {
    // NaN and anything above the limit fail the comparison below and become LongestTime, so the
    // cast gets only values that fit. 0.02 seconds gives 20000.
    double micros = std::nearbyint(seconds * 1e6);
    return micros < LongestTime ? static_cast<Micros>(std::max<double>(micros, -LongestTime)) : LongestTime;
}

bool TweenTravel::Stopped() const {
    return Root._changes != Changes;
}

TweenCore::~TweenCore() = default;

// ---- Settings ----

void TweenCore::ChangeEase(Ease ease, double strength, double period) {
    _ease = ease;
    _easeStrength = strength;
    _easePeriod = period;
}

// An empty function returns to Unset. A later ChangeEase with an Ease leaves _ownEase stored, but
// Eased asks it only while _ease is Curve.
void TweenCore::ChangeEase(std::function<double(double)> ease) {
    _ease = ease ? Ease::Curve : Ease::Unset;
    _ownEase = std::move(ease);
}

void TweenCore::ChangeLoops(int loops, LoopKind kind) {
    _loops = loops < 0 ? -1 : std::max(loops, 1);
    _loopKind = kind;
}

void TweenCore::ChangeDelay(float seconds) {
    _delay = std::max<Micros>(ToMicros(seconds), 0);
}

void TweenCore::ChangeLink(const Object* object, bool onDisable) {
    if (!object) throw NoneError("Object");
    _link = object;
    _linked = true;
    _endsOnDisable = onDisable;
    if (onDisable) {
        auto* node = dynamic_cast<Node*>(const_cast<Object*>(object));
        if (node) node->GetOrAdd<TweenStop>();
    }
}

void TweenCore::ChangeRelative(bool) {
    throw std::logic_error("only a tween of values can be relative");
}

void TweenCore::ChangeFrom(const TweenValue&) {
    throw std::logic_error("only a tween of values has a start value");
}

void TweenCore::AddHook(Hook hook, TweenCall call) {
    // Each call has its own allocation, so the pointer held by RunHooks outlasts a growth of the
    // vector when a callback adds hooks.
    if (call) _hooks.push_back(std::make_unique<HookCall>(hook, std::move(call)));
}

double TweenCore::Eased(double time) const {
    if (_ownEase && _ease == Ease::Curve) return _ownEase(time);
    return _ease == Ease::Linear ? time : Progress(_ease, time, _easeStrength, _easePeriod);
}

// ---- Steering ----

bool TweenCore::IsPlaying() const {
    if (_dead || _complete || _paused) return false;
    return !_parent || static_cast<const TweenCore*>(_parent)->IsPlaying();
}

float TweenCore::Duration() const {
    return _loops < 0 ? std::numeric_limits<float>::infinity() : static_cast<float>(Length()) * 1e-6f;
}

float TweenCore::Elapsed() const {
    return _position < 0 ? 0 : static_cast<float>(_position) * 1e-6f;
}

WaitAwaiter TweenCore::Ended() const {
    // The captured pointer keeps the tween alive while something waits, since the condition reads
    // its members.
    return Until([tween = shared_from_this(), this] { return _dead || _complete; });
}

void TweenCore::Kill(bool complete) {
    if (_dead || _parent) return;
    // A callback may drop the last outside reference while the members are still needed. If Finish
    // has already killed the tween through auto-kill, KillNow returns at once.
    auto keep = shared_from_this();
    if (complete && !_complete) Finish(false);
    KillNow();
}

void TweenCore::Complete() {
    if (_dead || _complete || _parent) return;
    auto keep = shared_from_this();
    Finish(true);
}

void TweenCore::Finish(bool timedCalls) {
    _started = true;
    _lastPass = _loops < 0;
    // The raised count stops a step already under way, and this travel takes over. An endless
    // tween goes to the end of its current pass: delay 500000, duration 1000000 and _pass 2 give
    // 3500000.
    TweenTravel travel{*this, ++_changes, timedCalls};
    Advance(_loops < 0 ? _delay + _duration * (_pass + 1) : Length(), travel);
}

void TweenCore::KillNow() {
    if (_dead) return;
    // Set before the hooks run, so that a Kill from inside OnKill does nothing.
    _dead = true;
    ++_changes;
    RunHooks(Hook::Kill);
    KillParts();
}

void TweenCore::Resume() {
    if (_dead || _parent || !_paused) return;
    _paused = false;
    // Before the delay has passed, OnPlay is left to Enter, or one start would call it twice.
    if (_toldPlay && !_complete) RunHooks(Hook::Play);
}

void TweenCore::Halt() {
    if (_dead || _parent || _paused) return;
    _paused = true;
    if (_started && !_complete) RunHooks(Hook::Pause);
}

void TweenCore::GoBack() {
    if (_dead || _parent) return;
    ++_changes;
    Reset(true);
    Forget();
    _elapsed = _waiting = 0;
    // With _started cleared, the next Step adds no time and shows time 0 again.
    _started = _complete = _lastPass = false;
    _paused = true;
}

void TweenCore::StartOver() {
    if (_parent) return;
    ++_changes;
    _position = _delay;
    _pass = 0;
    // Must match _position, or the next Step would ask for an earlier time and Advance would
    // ignore it.
    _elapsed = static_cast<double>(_delay) * 1e-6;
    _complete = false;
    _toldAtEnd = 0;
}

void TweenCore::Forget() {
    _toldPlay = false;
    _toldAtEnd = 0;
}

void TweenCore::RunHooks(Hook hook, const TweenTravel* travel) {
    for (size_t i = 0; i < _hooks.size(); ++i) {  // may grow meanwhile
        HookCall* call = _hooks[i].get();
        if (call->When != hook) continue;
        Contain(call->Call);
        if (travel && travel->Stopped()) return;
    }
}

void TweenCore::Release() {
    _hooks.clear();
    _ownEase = nullptr;
}

// ---- Timeline ----

void TweenCore::Step(double scaled, double unscaled) {
    if (_paused || _complete) return;
    if (_started) {
        double passed = (_unscaled ? unscaled : scaled) * _timeScale;
        if (_fixedSteps) {
            _waiting += passed;
            // With 0.05 seconds waiting, two steps or 0.04 pass and 0.01 stays. The small addend
            // keeps a whole step from being lost to rounding.
            passed = std::floor(_waiting / FixedStep + 1e-6) * FixedStep;
            _waiting -= passed;
        }
        _elapsed += passed;
    }
    _started = true;
    SkipLatePasses();
    TweenTravel travel{*this, _changes};
    Advance(std::min(ToMicros(_elapsed), Length()), travel);
}

// When the machine has slept, an endless tween needn't make up for all that it has missed.
void TweenCore::SkipLatePasses() {
    if (_loops > 0 || _duration == 0 || _position < _delay) return;
    Micros late = (ToMicros(_elapsed) - _position) / _duration;
    // Dropping an even number of passes keeps the direction of a yoyo: of 21 late passes 20 are
    // dropped and one is played.
    if (late > MostLatePasses) _elapsed -= static_cast<double>(late / 2 * 2 * _duration) * 1e-6;
}

void TweenCore::Advance(Micros to, TweenTravel& travel) {
    if (to < _position || IsSkipped()) return;
    if (to < _delay) {
        _position = to;
        return;
    }
    if (_position < _delay || !_begun) {
        Enter(travel);
        if (travel.Stopped()) return;
    }
    // A boundary is shown from both sides. With no delay, duration 100 and three loops, going from
    // 0 to 250 shows 100, 100 and 50; going to exactly 100 shows the first pass at 100 and the
    // second at 0.
    while (true) {
        Micros start = _delay + _duration * _pass;
        Micros within = std::min(to - start, _duration);
        _position = start + within;
        ShowPass(within, travel);
        if (travel.Stopped()) return;
        if (within < _duration) break;
        if (_loops > 0 ? _pass + 1 >= _loops : _lastPass) return TellEnd(travel);
        if (travel.Hooks) RunHooks(Hook::Loop, &travel);
        if (travel.Stopped()) return;
        ++_pass;
        BeginPass(travel.Backwards);
        if (_duration == 0 && _loops < 0) break;  // an endless nothing: one pass a step
    }
    if (travel.Hooks) RunHooks(Hook::Update, &travel);
}

void TweenCore::Enter(TweenTravel& travel) {
    _position = _delay;
    _pass = 0;
    // Start values are kept when the tween is entered again, unless Continue asked for new ones.
    if (!_begun || _continues) {
        _begun = true;
        Begin();
        _continues = false;
    }
    Prepare(false);
    if (!travel.Hooks || _toldPlay) return;
    _toldPlay = true;
    RunHooks(Hook::Play, &travel);
}

// Each is told once, also when one of them completes or kills the tween.
void TweenCore::TellEnd(TweenTravel& travel) {
    static constexpr Hook Last[] = {Hook::Update, Hook::Loop, Hook::Complete};
    if (!travel.Hooks) return;
    while (_toldAtEnd < std::size(Last)) {
        // Counted before the call, so if OnUpdate calls Complete, the nested TellEnd goes on with
        // OnLoop and the outer one then stops.
        Hook hook = Last[_toldAtEnd++];
        if (hook == Hook::Complete) {
            if (!_parent) _complete = true;
            RunHooks(hook);
        } else {
            RunHooks(hook, &travel);
        }
        // A Restart from OnComplete also ends up here, which spares the tween the automatic kill.
        if (travel.Stopped()) return;
    }
    if (!_parent && _autoKill) KillNow();
}

void TweenCore::Retreat(Micros to, TweenTravel& travel) {
    if (to >= _position || IsSkipped()) return;
    if (!_begun || _position < _delay) {
        _position = to;
        return;
    }
    Micros shown = std::max(to, _delay);
    int pass = _duration ? static_cast<int>((shown - _delay) / _duration) : 0;
    // Each pass left behind is first shown at its start. With no delay and duration 100, going
    // from 250 to 120 shows pass 2 at 0, then pass 1 at 20.
    while (_pass > pass) {
        ShowPass(0, travel);
        if (travel.Stopped()) return;
        --_pass;
        BeginPass(true);
    }
    _position = travel.Hooks ? to : shown;  // a passing look back doesn't make it begin again
    ShowPass(shown - _delay - _duration * _pass, travel);
    if (!travel.Stopped() && travel.Hooks) RunHooks(Hook::Update, &travel);
}

void TweenCore::Reset(bool restoreValues) {
    // Checked before _position is overwritten, as a tween still in its delay has changed no
    // values.
    if (restoreValues && _begun && _position >= _delay) RestoreStart();
    _position = Before;
    _pass = 0;
}

Micros TweenCore::NextStop() const {
    if (_position < _delay) return _delay;
    return _position < Length() ? Length() : Never;
}

}  // namespace vellicor::engine
