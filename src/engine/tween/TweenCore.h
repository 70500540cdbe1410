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
    Restart = 0,      // every pass from the first start
    Yoyo = 1,         // every second pass backwards
    Incremental = 2,  // every pass on from the last end
};

// How a step goes through a tween and its parts.
struct TweenTravel {
    TweenCore& Root;
    int Changes;             // of the root when the step began: whoever kills or completes it meanwhile ends the step
    bool TimedCalls = true;  // those on the timelines of sequences
    bool Hooks = true;       // OnUpdate and the like
    bool Backwards = false;  // time flows back for the part: its sequence is on its way back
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

    // Ends it now; values stay as they are. With completion: end values and OnComplete first, but no more calls from
    // the timelines of sequences.
    void Kill(bool complete = false);
    // Goes to the end and runs what lies on the way. An endless one ends with its current pass.
    void Complete();

    bool IsActive() const { return !_dead; }  // until it is killed
    bool IsPlaying() const;
    bool IsComplete() const { return _complete; }
    float Duration() const;  // delay and all passes; infinite for an endless one
    float PassDuration() const { return static_cast<float>(_duration) * 1e-6f; }
    float Delay() const { return static_cast<float>(_delay) * 1e-6f; }
    int Loops() const { return _loops; }
    float Elapsed() const;  // from the start of the delay
    const TweenId& Id() const { return _id; }

    // co_await tween->Ended(): until it completes or is killed.
    WaitAwaiter Ended() const;

protected:
    friend class Sequence;
    friend class Tweens;
    friend struct TweenTravel;

    enum class Hook : uint8_t { Play, Update, Pause, Loop, Complete, Kill };
    static constexpr Micros Before = INT64_MIN / 4;  // a place ahead of everything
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
    void Reset(bool restoreValues);  // back to before the delay, without a word
    void StartOver();                // from the end of the delay
    void Forget();                   // a new pass of its sequence: everything is told again
    bool IsSkipped() const { return _parent && _linked && !_link; }
    double Eased(double time) const;
    bool OnWayBack() const { return _loopKind == LoopKind::Yoyo && (_pass & 1); }

    virtual void Begin() = 0;  // its time has come for the first time, or it continues
    virtual void ShowPass(Micros within, TweenTravel& travel) = 0;
    virtual void BeginPass(bool backwards) {}  // all but the first
    virtual void Prepare(bool atEnd) {}        // the parts, for a pass from there
    virtual void RestoreStart() = 0;
    virtual void Continue() { _continues = true; }
    virtual Micros NextStop() const;  // the next moment, in its own time, at which something begins, ends or is called
    virtual bool IsPointless() const { return false; }  // nothing that it does could be noticed
    virtual bool IsOn(const TweenId& target) const { return false; }
    virtual void KillParts() {}
    virtual void Release();  // lets go of everything held

    Micros _position = Before;
    Micros _delay = 0, _duration = 0;
    int _loops = 1;
    int _pass = 0;
    LoopKind _loopKind = LoopKind::Restart;
    bool _begun = false;      // start values are known
    bool _continues = false;  // in an incremental sequence: begins anew where things have got to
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
    uint8_t _toldAtEnd = 0;  // how many of the last hooks
    bool _lastPass = false;  // of an endless one that is completed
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

// The settings, each answering the tween itself, so that they chain.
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
    // -1 is endless, 0 and 1 play once.
    Pointer SetLoops(int loops, LoopKind kind = LoopKind::Restart) { return this->ChangeLoops(loops, kind), Me(); }
    // The end value counts from the start value.
    Pointer SetRelative(bool relative = true) { return this->ChangeRelative(relative), Me(); }
    // Starts from this value, which shows at once, even before a delay.
    Pointer From(const TweenValue& value) { return this->ChangeFrom(value), Me(); }

    Pointer SetId(TweenId id) { return this->_id = std::move(id), Me(); }
    // Destroying the node or component kills the tween without completing it, after its own destroyed hook.
    Pointer SetLink(const Object* object) { return this->ChangeLink(object, false), Me(); }
    template <class T>
    Pointer SetLink(const Ref<T>& object) {
        return SetLink(ObjectOf(&*object));
    }
    // So does deactivating the node.
    Pointer SetLinkUntilDisabled(Node* node) { return this->ChangeLink(node, true), Me(); }

    // Time is set on the outermost sequence; its parts follow.
    Pointer SetUnscaled(bool unscaled = true) { return this->_unscaled = unscaled, Me(); }
    Pointer SetTimeScale(float scale) { return this->_timeScale = scale, Me(); }
    Pointer SetFixedSteps(bool fixed = true) { return this->_fixedSteps = fixed, Me(); }
    // Without it a completed tween stays, for Rewind and Restart, until it is killed.
    Pointer SetAutoKill(bool autoKill) { return this->_autoKill = autoKill, Me(); }

    // ---- Callbacks: a closure, or (owner, method or closure), which runs only while the owner lives ----
    template <class... F>
    Pointer OnPlay(F&&... call) {  // starts, after its delay, or resumes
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

    // ---- Steering; parts of a sequence are steered by it alone ----
    Pointer Play() { return this->Resume(), Me(); }
    Pointer Pause() { return this->Halt(), Me(); }
    // Back to before the delay, values restored, paused.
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
