#pragma once

#include <vector>

#include "engine/tween/Ease.h"
#include "engine/tween/TweenArguments.h"
#include "engine/tween/TweenCore.h"

namespace vellicor::engine {

class Material;

// Changes a value over time. A tween starts by itself in the next tween step and ends by itself; the caller keeps the
// pointer only if it wants to control the tween.
//
//     Tween::MoveTo(_card, {0, 120}, 0.3f)->SetEase(Ease::OutBack)->SetLink(this);
//     Tween::FadeTo(_group, 0, 0.2f)->OnComplete(this, &Card::Hide);
//     Tween::Value(0, score, 1, [this](int v) { Show(v); })->SetLink(this);
//     Tween::Call(2, [] { … })->SetLink(this);
//
// A tween reads its start value when it starts, and ends at the given value; a relative tween adds that value to the
// start. If its object is destroyed, the tween is killed without completing.
class Tween : public TweenSetters<Tween, TweenCore> {
public:
    using Pointer = std::shared_ptr<Tween>;
    enum class Space { Local, World };
    enum class Turn {
        Shortest,  // the shortest way to the end angles
        Full,      // through the whole difference between start and end
    };
    // Decides how a path runs through its points. Cubic takes them in threes: an end point, the control point that
    // leaves the previous end, and the control point that enters this one.
    enum class PathKind { Linear, CatmullRom, Cubic };
    struct PathOptions {
        PathKind Kind = PathKind::Linear;
        bool Closed = false;  // returns to the start; Cubic ignores it
        int Resolution = 10;  // subdivisions of a segment, used to move at constant speed
        Space In = Space::Local;
    };

    // ---- Transforms. Positions are local, in the parent's space. ----
    static Pointer MoveTo(TweenNode node, Vec3 position, float seconds, Space space = Space::Local);
    static Pointer MoveXTo(TweenNode node, float x, float seconds, Space space = Space::Local);
    static Pointer MoveYTo(TweenNode node, float y, float seconds, Space space = Space::Local);
    static Pointer JumpTo(TweenNode node, Vec3 position, float height, float seconds, Space space = Space::Local);
    static Pointer PathTo(TweenNode node, std::vector<Vec3> points, float seconds, PathOptions options);
    static Pointer PathTo(TweenNode node, std::vector<Vec3> points, float seconds, PathKind kind = PathKind::Linear) {
        return PathTo(node, std::move(points), seconds, PathOptions{kind});
    }
    static Pointer RotateTo(TweenNode node, Vec3 euler, float seconds, Turn turn = Turn::Shortest,
                            Space space = Space::Local);
    static Pointer ScaleTo(TweenNode node, Vec3 scale, float seconds);
    static Pointer ScaleTo(TweenNode node, float scale, float seconds) {
        return ScaleTo(node, Vec3(scale, scale, scale), seconds);
    }
    static Pointer ScaleYTo(TweenNode node, float scale, float seconds);

    // ---- Rectangles ----
    static Pointer AnchoredTo(TweenNode node, Vec2 position, float seconds);
    static Pointer AnchoredXTo(TweenNode node, float x, float seconds);
    static Pointer AnchoredYTo(TweenNode node, float y, float seconds);
    static Pointer AnchoredJumpTo(TweenNode node, Vec2 position, float height, float seconds);
    static Pointer SizeTo(TweenNode node, Vec2 sizeDelta, float seconds);
    static Pointer WidthTo(TweenNode node, float width, float seconds);  // leaves the anchors as they are
    static Pointer HeightTo(TweenNode node, float height, float seconds);
    static Pointer PivotTo(TweenNode node, Vec2 pivot, float seconds);

    // ---- Looks ----
    // Animates the colour of any object that has GetColor and SetColor.
    template <class T>
    static Pointer ColorTo(const T& target, const Color& color, float seconds);
    // Animates the opacity of a group, graphic or sprite, clamped to 0..1.
    template <class T>
    static Pointer FadeTo(const T& target, float alpha, float seconds);
    // Animates a named property of a material: a number, a colour or four numbers.
    static Pointer MaterialTo(const std::shared_ptr<Material>& material, std::string_view property, TweenValue value,
                              float seconds);

    // ---- Anything ----
    // Passes each value to the setter, whose parameter decides the type. Integers are rounded.
    template <class Set>
    static Pointer Value(TweenValue from, TweenValue to, float seconds, Set set);
    // The start value is read from the getter when the tween starts.
    template <class Get, class Set>
    static Pointer ValueTo(Get get, TweenValue to, float seconds, Set set);
    // Runs a callback after a delay. Pass an owner before it, so that it does not run once the owner is destroyed.
    template <class... F>
    static Pointer Call(float seconds, F&&... call) {
        return MakeCall(seconds, MakeTweenCall(std::forward<F>(call)...));
    }

    // ---- All tweens with an id, or on an object. Items of a sequence follow their sequence. ----
    static int KillAll(const TweenId& idOrTarget, bool complete = false);
    static int CompleteAll(const TweenId& idOrTarget);

    // Restarts a running tween from a new start value. Whatever the caller does not pass keeps its value.
    virtual void Change(std::optional<TweenValue> from, std::optional<TweenValue> to = {},
                        std::optional<float> seconds = {});

protected:
    static Pointer MakeCall(float seconds, TweenCall call);
};

// Kills the tween, unless it is null or has already ended.
inline void SafeKill(const std::shared_ptr<Tween>& tween, bool complete = false) {
    if (tween) tween->Kill(complete);
}

}  // namespace vellicor::engine

#include "engine/tween/ValueTween.h"
