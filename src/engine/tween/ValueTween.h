/*
 * Holds the state of a tween over numbers, and builds such tweens for colors, alpha and plain
 * setter functions. The templates at the end turn typed getters and setters into a TweenProperty
 * or a Reader and Writer, so that ValueTween itself deals in TweenValue alone. They pass these to
 * Make, which registers the tween. The private overrides then supply the steps of Tween for this
 * kind of value, sharing the start, change and end kept in the fields.
 */
#pragma once

#include "engine/tween/Tween.h"

namespace vellicor::engine {

class TweenPath;

// Reads and writes a property of an object as numbers.
struct TweenProperty {
    // How many of the numbers are used, at most four.
    int Count;
    void (*Read)(const Object& target, double* numbers);
    void (*Write)(Object& target, const double* numbers);
    // With Angles, a change to an absolute goal is cut to at most half a turn, unless the tween
    // asks for full turns.
    enum class Way { Straight, Angles } Going = Way::Straight;
};

// Animates up to four numbers, and writes them to an object's property or passes them to a function.
class ValueTween final : public Tween {
public:
    using Reader = std::function<TweenValue()>;
    using Writer = std::function<void(const TweenValue&)>;

    // The property must outlive the tween.
    static std::shared_ptr<ValueTween> Make(Object* target, const TweenProperty& property, const TweenValue& to,
                                            float seconds);
    // Such a tween belongs to no object, so it does not end with one; the functions must stay
    // callable until it is released.
    static std::shared_ptr<ValueTween> Make(Reader read, Writer write, const TweenValue& to, float seconds);

    // An argument left out keeps its present value. If the tween has begun, it starts over with
    // the new ones.
    void Change(std::optional<TweenValue> from, std::optional<TweenValue> to = {},
                std::optional<float> seconds = {}) override;

private:
    friend class Tween;

    void Begin() override;
    void ShowPass(Micros within, TweenTravel& travel) override;
    void RestoreStart() override;
    void ChangeRelative(bool relative) override { _relative = relative; }
    void ChangeFrom(const TweenValue& from) override;
    // A tween made from functions has no target either, but still has work to do, hence the flag.
    bool IsPointless() const override { return _onObject && !_target; }
    bool IsOn(const TweenId& target) const override;
    void Release() override;

    void Read(TweenValue& value) const;
    void Write(const TweenValue& value);
    void FindChange();
    void Show(double progress);

    Ref<Object> _target;
    // Null for a tween made from functions; Read and Write choose their way by it.
    const TweenProperty* _property = nullptr;
    Reader _read;
    Writer _write;
    // While _from moves on when a tween continues, _first keeps the start that RestoreStart goes
    // back to.
    TweenValue _from, _to, _change, _first;
    bool _onObject = false;
    bool _failed = false;
    // If _relative is set, _to is the change itself: from 5 with 3 ends at 8 instead of 3. If
    // _hasFrom is set, Begin does not read the start from the target.
    bool _relative = false, _hasFrom = false, _fullTurn = false;
    double _arc = 0;  // height of a jump
    std::shared_ptr<TweenPath> _path;
};

namespace detail {

// Finds the value type that a setter takes, so a setter of const Vec3& gives Vec3. It must return
// void and take one argument of a definite type: a generic lambda does not compile here.
template <class T>
struct TweenSetterArgument;
template <class T>
struct TweenSetterArgument<std::function<void(T)>> {
    using Type = std::remove_cvref_t<T>;
};

// Accepts raw pointers and handles that can be dereferenced. A null raw pointer passes through,
// and Make throws on it.
template <class T>
auto* TweenTarget(const T& target) {
    if constexpr (std::is_pointer_v<T>) {
        return target;
    } else {
        return &*target;
    }
}

}  // namespace detail

template <class T>
Tween::Pointer Tween::ColorTo(const T& target, const Color& color, float seconds) {
    auto* object = detail::TweenTarget(target);
    using Target = std::remove_pointer_t<decltype(object)>;
    // Static, because the tween keeps a pointer to it beyond this call. There is one for each
    // target type, so the casts inside match the object that is passed.
    static constexpr TweenProperty property{
        4,
        [](const Object& o, double* n) {
            Color c = static_cast<const Target&>(o).GetColor();
            n[0] = c.r, n[1] = c.g, n[2] = c.b, n[3] = c.a;
        },
        [](Object& o, const double* n) {
            static_cast<Target&>(o).SetColor({float(n[0]), float(n[1]), float(n[2]), float(n[3])});
        }};
    return ValueTween::Make(object, property, color, seconds);
}

template <class T>
Tween::Pointer Tween::FadeTo(const T& target, float alpha, float seconds) {
    auto* object = detail::TweenTarget(target);
    using Target = std::remove_pointer_t<decltype(object)>;
    // Alpha is limited on writing, since progress can go past the end: a second incremental pass
    // from 0.5 to 1 reaches 1.5 and is set as 1.
    static constexpr TweenProperty property{
        1, [](const Object& o, double* n) { n[0] = static_cast<const Target&>(o).Alpha(); },
        [](Object& o, const double* n) { static_cast<Target&>(o).SetAlpha(Clamp01(static_cast<float>(n[0]))); }};
    return ValueTween::Make(object, property, alpha, seconds);
}

template <class Set>
Tween::Pointer Tween::Value(TweenValue from, TweenValue to, float seconds, Set set) {
    using T = typename detail::TweenSetterArgument<decltype(std::function(set))>::Type;
    // The reader returns the fixed start, which Begin then reads like any current value. The
    // setter is copied into a mutable lambda, so it may keep state of its own between calls.
    return ValueTween::Make([from] { return from; }, [set](const TweenValue& v) mutable { set(v.As<T>()); }, to,
                            seconds);
}

template <class Get, class Set>
Tween::Pointer Tween::ValueTo(Get get, TweenValue to, float seconds, Set set) {
    using T = typename detail::TweenSetterArgument<decltype(std::function(set))>::Type;
    // Unlike in Value, the start is what the getter returns when the tween begins, not when it is
    // made.
    return ValueTween::Make([get]() -> TweenValue { return get(); },
                            [set](const TweenValue& v) mutable { set(v.As<T>()); }, to, seconds);
}

}  // namespace vellicor::engine
