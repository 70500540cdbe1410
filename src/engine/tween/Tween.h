#pragma once

#include <vector>

#include "engine/tween/Ease.h"
#include "engine/tween/TweenArguments.h"
#include "engine/tween/TweenCore.h"

namespace vellicor::engine {

class Material;

// Something that changes over time. It starts by itself with the next step of the tweens and ends by itself; whoever
// wants to steer it keeps the pointer.
//
//     Tween::MoveTo(_card, {0, 120}, 0.3f)->SetEase(Ease::OutBack)->SetLink(this);
//     Tween::FadeTo(_group, 0, 0.2f)->OnComplete(this, &Card::Hide);
//     Tween::Value(0, score, 1, [this](int v) { Show(v); })->SetLink(this);
//     Tween::Call(2, [] { … })->SetLink(this);
//
// A tween reads its start value when its time comes, and ends at the given value, or at that much more when relative.
// A tween on a destroyed object ends without completing.
class Tween : public TweenSetters<Tween, TweenCore> {
public:
    using Pointer = std::shared_ptr<Tween>;
    enum class Space { Local, World };
    enum class Turn {
        Shortest,  // the shortest way to the end angles
        Full,      // through the whole difference between start and end
    };
    // Lists of points: Cubic takes them in threes: an end, the control point out of the previous one, and the one into
    // this one.
    enum class PathKind { Linear, CatmullRom, Cubic };
    struct PathOptions {
        PathKind Kind = PathKind::Linear;
        bool Closed = false;  // back to the start; not for Cubic
        int Resolution = 10;  // subdivisions of a segment, which pace the way by its length
        Space In = Space::Local;
    };

    // ---- Places; positions are the node's own, in its parent ----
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
    static Pointer ScaleXTo(TweenNode node, float scale, float seconds);
    static Pointer ScaleYTo(TweenNode node, float scale, float seconds);

    // ---- Rectangles ----
    static Pointer AnchoredTo(TweenNode node, Vec2 position, float seconds);
    static Pointer AnchoredXTo(TweenNode node, float x, float seconds);
    static Pointer AnchoredYTo(TweenNode node, float y, float seconds);
    static Pointer AnchoredJumpTo(TweenNode node, Vec2 position, float height, float seconds);
    static Pointer SizeTo(TweenNode node, Vec2 sizeDelta, float seconds);
    static Pointer WidthTo(TweenNode node, float width, float seconds);  // with the anchors as they are
    static Pointer HeightTo(TweenNode node, float height, float seconds);
    static Pointer PivotTo(TweenNode node, Vec2 pivot, float seconds);

    // ---- Looks ----
    // The colour of whatever has GetColor and SetColor.
    template <class T>
    static Pointer ColorTo(const T& target, const Color& color, float seconds);
    // The opacity of a group, graphic or sprite, kept within 0..1.
    template <class T>
    static Pointer FadeTo(const T& target, float alpha, float seconds);
    // A material's named property: a number, a colour or four numbers.
    static Pointer MaterialTo(const std::shared_ptr<Material>& material, std::string_view property, TweenValue value,
                              float seconds);

    // ---- Anything ----
    // Hands the values from one to the other to a function; its argument's type decides (whole numbers are rounded).
    template <class Set>
    static Pointer Value(TweenValue from, TweenValue to, float seconds, Set set);
    // From what the getter answers when the time comes.
    template <class Get, class Set>
    static Pointer ValueTo(Get get, TweenValue to, float seconds, Set set);
    // A delayed call.
    template <class... F>
    static Pointer Call(float seconds, F&&... call) {
        return MakeCall(seconds, MakeTweenCall(std::forward<F>(call)...));
    }

    // ---- All tweens with an id, or on an object; parts of sequences follow their sequence ----
    static int KillAll(const TweenId& idOrTarget, bool complete = false);
    static int CompleteAll(const TweenId& idOrTarget);
    static bool AnyPlaying(const TweenId& idOrTarget);

    // In flight: the tween starts over from a new start; what isn't given stays.
    virtual void Change(std::optional<TweenValue> from, std::optional<TweenValue> to = {},
                        std::optional<float> seconds = {});

protected:
    static Pointer MakeCall(float seconds, TweenCall call);
};

// Ends a tween if there is one and it still runs.
inline void SafeKill(const std::shared_ptr<Tween>& tween, bool complete = false) {
    if (tween) tween->Kill(complete);
}

}  // namespace vellicor::engine

#include "engine/tween/ValueTween.h"
