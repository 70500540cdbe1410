#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/tween/Curve.h"
#include "engine/tween/Ease.h"
#include "engine/tween/TweenArguments.h"

namespace vellicor::engine {

class Sequence;
class TweenCore;
class Tweens;
struct WaitAwaiter;

// Timelines count whole microseconds, so that equal times are equal however they were summed up.
using Micros = int64_t;
Micros ToMicros(double seconds);

enum class LoopKind {
    Restart = 0,      // every pass begins at the start value
    Yoyo = 1,         // every second pass runs backwards
    Incremental = 2,  // every pass continues from the previous end value
};

// Describes how one step advances a tween and its items.
struct TweenTravel {
    TweenCore& Root;
    int Changes;             // the root's count when the step began; a Kill or Complete meanwhile ends the step
    bool TimedCalls = true;  // run the callbacks on the timelines of sequences
    bool Hooks = true;       // run OnUpdate and the other hooks
    bool Backwards = false;  // the item's sequence is playing backwards
    bool Stopped() const;
};

// The timeline of a tween: a delay, then passes of equal length. Rules that the game relies on:
// - The first step shows time 0. No callback runs inside the call that creates the tween.
// - At the end: end values, OnUpdate, OnComplete, OnKill. The kill is automatic unless switched off.
// - One step runs every callback that it passes, in the order of the timeline.
// - Callbacks may do anything to their tween and its object; an error in one ends that call alone.
class TweenCore : public Object {
public:
    ~TweenCore() override;

    // Ends the tween now and leaves the values as they are. With completion it first applies the end values and calls
    // OnComplete, but skips the remaining callbacks on the timelines of sequences.
    void Kill(bool complete = false);
    // Jumps to the end and runs every callback on the way. An endless tween ends with its current pass.
    void Complete();

    bool IsActive() const { return !_dead; }  // true until the tween is killed
    bool IsPlaying() const;
    bool IsComplete() const { return _complete; }
    float Duration() const;  // includes the delay and all passes; infinite for an endless tween
    float Delay() const { return static_cast<float>(_delay) * 1e-6f; }
    int Loops() const { return _loops; }
    float Elapsed() const;  // from the start of the delay
    const TweenId& Id() const { return _id; }

    // `co_await tween->Ended()` waits until the tween completes or is killed.
    WaitAwaiter Ended() const;

protected:
    friend class Sequence;
    friend class Tweens;
    friend struct TweenTravel;

    enum class Hook : uint8_t { Play, Update, Pause, Loop, Complete, Kill };
    static constexpr Micros Before = INT64_MIN / 4;  // a time before every other
    static constexpr Micros Never = INT64_MAX / 4;

    // ---- Settings ----
    void ChangeEase(Ease ease, double strength, double period);
    void ChangeEase(std::function<double(double)> ease);
    void ChangeLoops(int loops, LoopKind kind);
    void ChangeDelay(float seconds);
    void ChangeLink(const Object* object, bool onDisable);
    virtual void ChangeRelative(bool relative);
    virtual void ChangeFrom(const TweenValue& from);
    void AddHook(Hook hook, TweenCall call);

    // ---- Steering ----
    void Resume();
    void Halt();
    void GoBack();

    // ---- Timeline ----
    Micros Length() const { return _loops < 0 ? Never : _delay + _duration * _loops; }
    void Step(double scaled, double unscaled);
    void Advance(Micros to, TweenTravel& travel);
    void Retreat(Micros to, TweenTravel& travel);
    void Reset(bool restoreValues);  // goes back to before the delay and calls no callbacks
    void StartOver();                // restarts from the end of the delay
    void Forget();                   // re-arms the callbacks for a new pass of its sequence
    bool IsSkipped() const { return _parent && _linked && !_link; }
    double Eased(double time) const;
    bool OnWayBack() const { return _loopKind == LoopKind::Yoyo && (_pass & 1); }

    virtual void Begin() = 0;  // called when the tween first starts, and when it continues
    virtual void ShowPass(Micros within, TweenTravel& travel) = 0;
    virtual void BeginPass(bool backwards) {}  // called for every pass but the first
    virtual void Prepare(bool atEnd) {}        // prepares the items for a pass from that end
    virtual void RestoreStart() = 0;
    virtual void Continue() { _continues = true; }
    virtual Micros NextStop() const;  // the next local time at which something begins, ends or is called
    virtual bool IsPointless() const { return false; }  // true if the tween has no visible effect
    virtual bool IsOn(const TweenId& target) const { return false; }
    virtual void KillParts() {}
    virtual void Release();  // releases everything that the tween holds

    Micros _position = Before;
    Micros _delay = 0, _duration = 0;
    int _loops = 1;
    int _pass = 0;
    LoopKind _loopKind = LoopKind::Restart;
    bool _begun = false;      // start values are known
    bool _continues = false;  // in an incremental sequence, it starts again from the current values
    Ease _ease = Ease::Unset;
    Sequence* _parent = nullptr;

private:
    bool IsOrphan() const { return (_linked && !_link) || IsPointless(); }
    void Finish(bool timedCalls);
    void KillNow();
    void SkipLatePasses();
    void Enter(TweenTravel& travel);
    void TellEnd(TweenTravel& travel);
    void RunHooks(Hook hook, const TweenTravel* travel = nullptr);

    struct HookCall {
        Hook When;
        TweenCall Call;
    };

    bool _dead = false, _complete = false, _paused = false, _started = false, _autoKill = true;
    bool _unscaled = false, _fixedSteps = false;
    bool _linked = false, _endsOnDisable = false;
    bool _toldPlay = false;
    uint8_t _toldAtEnd = 0;  // how many of the final hooks have been called
    bool _lastPass = false;  // an endless tween was completed and plays its last pass
    float _timeScale = 1;
    int _changes = 0;
    double _elapsed = 0, _waiting = 0;  // seconds; not yet a whole fixed step
    double _easeStrength = DefaultOvershoot, _easePeriod = 0;
    std::function<double(double)> _ownEase;
    std::vector<std::unique_ptr<HookCall>> _hooks;
    Ref<const Object> _link;
    TweenId _id;

    template <class Self, class Base>
    friend class TweenSetters;
};

// Adds the setters. Each returns the tween, so that calls can be chained.
template <class Self, class Base>
class TweenSetters : public Base {
public:
    using Pointer = std::shared_ptr<Self>;

    // Strength is the overshoot of Back or the amplitude of Elastic, period is Elastic's as a fraction of the duration.
    Pointer SetEase(Ease ease, double strength = DefaultOvershoot, double period = 0) {
        return this->ChangeEase(ease, strength, period), Me();
    }
    Pointer SetEase(Curve curve) {
        return this->ChangeEase([curve = std::move(curve)](double t) { return curve(static_cast<float>(t)); }), Me();
    }
    Pointer SetEase(std::function<double(double)> ease) { return this->ChangeEase(std::move(ease)), Me(); }
    Pointer SetDelay(float seconds) { return this->ChangeDelay(seconds), Me(); }
    // A count of -1 loops for ever; 0 and 1 play once.
    Pointer SetLoops(int loops, LoopKind kind = LoopKind::Restart) { return this->ChangeLoops(loops, kind), Me(); }
    // The end value is added to the start value.
    Pointer SetRelative(bool relative = true) { return this->ChangeRelative(relative), Me(); }
    // Sets the start value and applies it at once, even if there is a delay.
    Pointer From(const TweenValue& value) { return this->ChangeFrom(value), Me(); }

    Pointer SetId(TweenId id) { return this->_id = std::move(id), Me(); }
    // Destroying the node or component kills the tween without completing it, after its own destroyed hook.
    Pointer SetLink(const Object* object) { return this->ChangeLink(object, false), Me(); }
    template <class T>
    Pointer SetLink(const Ref<T>& object) {
        return SetLink(ObjectOf(&*object));
    }
    // Deactivating the node kills the tween too.
    Pointer SetLinkUntilDisabled(Node* node) { return this->ChangeLink(node, true), Me(); }

    // Set the kind of time on the outermost sequence; its items follow it.
    Pointer SetUnscaled(bool unscaled = true) { return this->_unscaled = unscaled, Me(); }
    Pointer SetTimeScale(float scale) { return this->_timeScale = scale, Me(); }
    Pointer SetFixedSteps(bool fixed = true) { return this->_fixedSteps = fixed, Me(); }
    // If auto-kill is off, a completed tween stays available for Rewind and Restart until it is killed.
    Pointer SetAutoKill(bool autoKill) { return this->_autoKill = autoKill, Me(); }

    // ---- Callbacks. Pass a lambda, or an owner and a method or lambda that runs only while the owner lives. ----
    template <class... F>
    Pointer OnPlay(F&&... call) {  // when the tween starts, after its delay, or resumes
        return Add(Base::Hook::Play, std::forward<F>(call)...);
    }
    template <class... F>
    Pointer OnUpdate(F&&... call) {
        return Add(Base::Hook::Update, std::forward<F>(call)...);
    }
    template <class... F>
    Pointer OnPause(F&&... call) {
        return Add(Base::Hook::Pause, std::forward<F>(call)...);
    }
    template <class... F>
    Pointer OnLoop(F&&... call) {  // at the end of every pass
        return Add(Base::Hook::Loop, std::forward<F>(call)...);
    }
    template <class... F>
    Pointer OnComplete(F&&... call) {
        return Add(Base::Hook::Complete, std::forward<F>(call)...);
    }
    template <class... F>
    Pointer OnKill(F&&... call) {  // however it ends
        return Add(Base::Hook::Kill, std::forward<F>(call)...);
    }

    // ---- Control. An item of a sequence is controlled only by that sequence. ----
    Pointer Play() { return this->Resume(), Me(); }
    Pointer Pause() { return this->Halt(), Me(); }
    // Goes back to before the delay, restores the start values and pauses.
    Pointer Rewind() { return this->GoBack(), Me(); }
    Pointer Restart() { return this->GoBack(), this->Resume(), Me(); }

private:
    Pointer Me() { return std::static_pointer_cast<Self>(this->shared_from_this()); }
    template <class... F>
    Pointer Add(typename Base::Hook hook, F&&... call) {
        return this->AddHook(hook, MakeTweenCall(std::forward<F>(call)...)), Me();
    }
};

}  // namespace vellicor::engine
