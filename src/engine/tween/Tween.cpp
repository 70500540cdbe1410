/*
 * Builds the ready-made tweens. Each animated property is a constant pair of functions that read
 * and write an object's value as one to three doubles; a factory method picks one, hands it to
 * ValueTween::Make with the object, end value and duration, and sets extras such as an arc or a
 * path on the result. MaterialTo passes its own getter and setter instead, and MakeCall builds on
 * an empty Sequence. KillAll and CompleteAll work on the tweens that the application's collection
 * finds.
 */
#include "engine/tween/Tween.h"

#include "engine/Application.h"
#include "engine/Rectangle.h"
#include "engine/drawing/Material.h"
#include "engine/tween/Sequence.h"
#include "engine/tween/TweenPath.h"
#include "engine/tween/Tweens.h"

namespace vellicor::engine {

namespace {

// The cast is unchecked, so node properties may only be paired with objects that are nodes. The
// factories see to this by passing node.Get() with them, and node.GetRectangle() with the
// rectangle properties.
const Node& AsNode(const Object& object) {
    return static_cast<const Node&>(object);
}
Node& AsNode(Object& object) {
    return static_cast<Node&>(object);
}

// Values travel as doubles and are narrowed to float only when they are written to the object.
float F(double number) {
    return static_cast<float>(number);
}
void Put(Vec3 v, double* n) {
    n[0] = v.x, n[1] = v.y, n[2] = v.z;
}
void Put(Vec2 v, double* n) {
    n[0] = v.x, n[1] = v.y;
}
Vec3 Take3(const double* n) {
    return {F(n[0]), F(n[1]), F(n[2])};
}
Vec2 Take2(const double* n) {
    return {F(n[0]), F(n[1])};
}

// Whole vectors, and their single axes.
template <auto Get, auto Set>
constexpr TweenProperty Whole3{3, [](const Object& o, double* n) { Put((AsNode(o).*Get)(), n); },
                               [](Object& o, const double* n) { (AsNode(o).*Set)(Take3(n)); }};
// The getter, setter and axis are template arguments, so the lambdas capture nothing and each
// combination is a constant of its own.
template <auto Get, auto Set, float Vec3::* Axis>
constexpr TweenProperty Axis3{1, [](const Object& o, double* n) { n[0] = (AsNode(o).*Get)().*Axis; },
                              [](Object& o, const double* n) {
                                  // Reads the current vector again on every write and replaces one
                                  // axis, so tweens of x and y can run on the same node. Writing x
                                  // = 5 over (1, 2, 3) gives (5, 2, 3).
                                  Vec3 v = (AsNode(o).*Get)();
                                  v.*Axis = F(n[0]);
                                  (AsNode(o).*Set)(v);
                              }};
template <auto Get, auto Set>
constexpr TweenProperty Whole2{2, [](const Object& o, double* n) { Put((static_cast<const Rectangle&>(o).*Get)(), n); },
                               [](Object& o, const double* n) { (static_cast<Rectangle&>(o).*Set)(Take2(n)); }};
template <auto Get, auto Set, float Vec2::* Axis>
constexpr TweenProperty Axis2{
    1, [](const Object& o, double* n) { n[0] = (static_cast<const Rectangle&>(o).*Get)().*Axis; },
    [](Object& o, const double* n) {
        // Works like the setter of Axis3: the other axis keeps whatever value it has at this
        // moment.
        auto& rectangle = static_cast<Rectangle&>(o);
        Vec2 v = (rectangle.*Get)();
        v.*Axis = F(n[0]);
        (rectangle.*Set)(v);
    }};

// The cast names the overload that takes a Vec3, because an auto template parameter cannot choose
// between overloads.
constexpr auto SetNodeScale = static_cast<void (Node::*)(Vec3)>(&Node::SetScale);
constexpr const TweenProperty& LocalPosition = Whole3<&Node::Position, &Node::SetPosition>;
constexpr const TweenProperty& WorldPosition = Whole3<&Node::WorldPosition, &Node::SetWorldPosition>;

// Marked as angles because there are two ways round to an end angle; RotateTo chooses between
// them.
constexpr TweenProperty LocalAngles{3, [](const Object& o, double* n) { Put(AsNode(o).Euler(), n); },
                                    [](Object& o, const double* n) { AsNode(o).SetEuler(Take3(n)); },
                                    TweenProperty::Way::Angles};
// These angles are derived from a quaternion, so the ones read back can differ from the ones
// written and still mean the same rotation.
constexpr TweenProperty WorldAngles{
    3, [](const Object& o, double* n) { Put(AsNode(o).WorldRotation().Euler(), n); },
    [](Object& o, const double* n) { AsNode(o).SetWorldRotation(Quat::FromEuler(Take3(n))); },
    TweenProperty::Way::Angles};

const TweenProperty& PositionIn(Tween::Space space) {
    return space == Tween::Space::World ? WorldPosition : LocalPosition;
}

}  // namespace

Tween::Pointer Tween::MoveTo(TweenNode node, Vec3 position, float seconds, Space space) {
    return ValueTween::Make(node.Get(), PositionIn(space), position, seconds);
}

Tween::Pointer Tween::MoveXTo(TweenNode node, float x, float seconds, Space space) {
    static constexpr auto& local = Axis3<&Node::Position, &Node::SetPosition, &Vec3::x>;
    static constexpr auto& world = Axis3<&Node::WorldPosition, &Node::SetWorldPosition, &Vec3::x>;
    return ValueTween::Make(node.Get(), space == Space::World ? world : local, x, seconds);
}

Tween::Pointer Tween::MoveYTo(TweenNode node, float y, float seconds, Space space) {
    static constexpr auto& local = Axis3<&Node::Position, &Node::SetPosition, &Vec3::y>;
    static constexpr auto& world = Axis3<&Node::WorldPosition, &Node::SetWorldPosition, &Vec3::y>;
    return ValueTween::Make(node.Get(), space == Space::World ? world : local, y, seconds);
}

Tween::Pointer Tween::JumpTo(TweenNode node, Vec3 position, float height, float seconds, Space space) {
    // An ordinary move to the end position; the arc is an extra on top, set before the caller gets
    // the tween.
    auto tween = ValueTween::Make(node.Get(), PositionIn(space), position, seconds);
    tween->_arc = height;
    return tween;
}

Tween::Pointer Tween::PathTo(TweenNode node, std::vector<Vec3> points, float seconds, PathOptions options) {
    // The last point serves as the end value, or a default vector if there are no points. It has
    // to be read here, before the next line moves the points away.
    auto tween = ValueTween::Make(node.Get(), PositionIn(options.In), points.empty() ? Vec3() : points.back(), seconds);
    tween->_path = std::make_shared<TweenPath>(std::move(points), options);
    return tween;
}

Tween::Pointer Tween::RotateTo(TweenNode node, Vec3 euler, float seconds, Turn turn, Space space) {
    auto tween = ValueTween::Make(node.Get(), space == Space::World ? WorldAngles : LocalAngles, euler, seconds);
    // With an end three quarters of a turn ahead, Full goes through all three quarters, while
    // Shortest goes a quarter the other way.
    tween->_fullTurn = turn == Turn::Full;
    return tween;
}

Tween::Pointer Tween::ScaleTo(TweenNode node, Vec3 scale, float seconds) {
    return ValueTween::Make(node.Get(), Whole3<&Node::Scale, SetNodeScale>, scale, seconds);
}

Tween::Pointer Tween::ScaleYTo(TweenNode node, float scale, float seconds) {
    // Only y is written back changed, so x and z can be scaled by other tweens in the meantime.
    return ValueTween::Make(node.Get(), Axis3<&Node::Scale, SetNodeScale, &Vec3::y>, scale, seconds);
}

Tween::Pointer Tween::AnchoredTo(TweenNode node, Vec2 position, float seconds) {
    return ValueTween::Make(node.GetRectangle(), Whole2<&Rectangle::AnchoredPosition, &Rectangle::SetAnchoredPosition>,
                            position, seconds);
}

Tween::Pointer Tween::AnchoredXTo(TweenNode node, float x, float seconds) {
    static constexpr auto& property = Axis2<&Rectangle::AnchoredPosition, &Rectangle::SetAnchoredPosition, &Vec2::x>;
    return ValueTween::Make(node.GetRectangle(), property, x, seconds);
}

Tween::Pointer Tween::AnchoredYTo(TweenNode node, float y, float seconds) {
    static constexpr auto& property = Axis2<&Rectangle::AnchoredPosition, &Rectangle::SetAnchoredPosition, &Vec2::y>;
    return ValueTween::Make(node.GetRectangle(), property, y, seconds);
}

Tween::Pointer Tween::AnchoredJumpTo(TweenNode node, Vec2 position, float height, float seconds) {
    auto tween = AnchoredTo(node, position, seconds);
    // The cast holds because AnchoredTo returns what ValueTween::Make created. It must be kept in
    // step if AnchoredTo ever builds another kind of tween.
    static_cast<ValueTween&>(*tween)._arc = height;
    return tween;
}

Tween::Pointer Tween::SizeTo(TweenNode node, Vec2 sizeDelta, float seconds) {
    return ValueTween::Make(node.GetRectangle(), Whole2<&Rectangle::SizeDelta, &Rectangle::SetSizeDelta>, sizeDelta,
                            seconds);
}

// Animates Size, whereas SizeTo animates SizeDelta, so the same number can mean different things
// to the two. The height is read and written back unchanged.
Tween::Pointer Tween::WidthTo(TweenNode node, float width, float seconds) {
    static constexpr auto& property = Axis2<&Rectangle::Size, &Rectangle::SetSize, &Vec2::x>;
    return ValueTween::Make(node.GetRectangle(), property, width, seconds);
}

Tween::Pointer Tween::HeightTo(TweenNode node, float height, float seconds) {
    static constexpr auto& property = Axis2<&Rectangle::Size, &Rectangle::SetSize, &Vec2::y>;
    return ValueTween::Make(node.GetRectangle(), property, height, seconds);
}

Tween::Pointer Tween::PivotTo(TweenNode node, Vec2 pivot, float seconds) {
    return ValueTween::Make(node.GetRectangle(), Whole2<&Rectangle::Pivot, &Rectangle::SetPivot>, pivot, seconds);
}

Tween::Pointer Tween::MaterialTo(const std::shared_ptr<Material>& material, std::string_view property, TweenValue value,
                                 float seconds) {
    // Fails at the call, where the mistake is made, rather than in a later tween step.
    if (!material) throw NoneError("Material");
    Ref<Material> target(material);
    PropertyName name(property);
    // The end value alone decides the type: one number uses the float functions of the material,
    // anything else the vector functions. Both lambdas share this choice, so start and end have
    // the same form.
    bool single = value.Count == 1;
    auto tween = ValueTween::Make(
        [target, name, single]() -> TweenValue {
            // The reference can become empty while the tween exists, so it is tested on every read
            // and write. An empty value then stands for no start value.
            if (!target) return {};
            return single ? TweenValue(target->GetFloat(name)) : TweenValue(target->GetVector(name));
        },
        [target, name, single](const TweenValue& v) {
            if (!target) return;
            single ? target->SetFloat(name, v.As<float>()) : target->SetVector(name, v.As<Vec4>());
        },
        value, seconds);
    // Make received only functions here and cannot tell which object they serve. Setting the
    // target by hand makes this a tween on the material, like those made from an object.
    tween->_target = material;
    tween->_onObject = true;
    return tween;
}

// Every pass calls, so that a looping one is a ticker.
Tween::Pointer Tween::MakeCall(float seconds, TweenCall call) {
    // The sequence holds no items, only a duration, and the callback is a loop hook.
    // AppendInterval turns a negative delay into 0.
    return Sequence::Make()->AppendInterval(seconds)->OnLoop(std::move(call));
}

// The matches are gathered before the first one is killed. The result is the number found, which
// is 0 if nothing matches.
int Tween::KillAll(const TweenId& idOrTarget, bool complete) {
    auto tweens = App().GetTweens().Find(idOrTarget);
    for (const Pointer& tween : tweens) tween->Kill(complete);
    return static_cast<int>(tweens.size());
}

// Counts like KillAll: the tweens found, whatever completing them does.
int Tween::CompleteAll(const TweenId& idOrTarget) {
    auto tweens = App().GetTweens().Find(idOrTarget);
    for (const Pointer& tween : tweens) tween->Complete();
    return static_cast<int>(tweens.size());
}

// The default for tweens without a start and end value of their own. Sequence does not override
// it, so calling Change on a sequence throws.
void Tween::Change(std::optional<TweenValue>, std::optional<TweenValue>, std::optional<float>) {
    throw std::logic_error("only a tween of values has them to change");
}

}  // namespace vellicor::engine
