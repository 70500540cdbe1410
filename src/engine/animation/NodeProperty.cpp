/*
 * Turns a property name into an object that reads and writes one number of a node or of its
 * components. Find searches tables of named getters and setters and wraps the first match in a
 * PropertyOf, while names that begin with "material." become a MaterialNumber. Both hold their
 * target through a Ref: once it is gone they read 0, ignore writes and report IsGone.
 */
#include "engine/animation/NodeProperty.h"

#include "engine/Rectangle.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/drawing/SpriteRenderer.h"

namespace vellicor::engine {

namespace {

// One row of a table. Get and Set are plain function pointers, so the lambdas in the tables can't
// capture anything.
template <class T>
struct Access {
    std::string_view Name;
    float (*Get)(const T&);
    void (*Set)(T&, float);
};

template <class T>
class PropertyOf : public NodeProperty {
public:
    PropertyOf(T* target, const Access<T>& access) : _target(target), _access(access) {}
    float Get() const override { return _target ? _access.Get(*_target) : 0; }
    void Set(float value) override {
        if (T* target = _target.Get()) _access.Set(*target, value);
    }
    bool IsGone() const override { return !_target; }

private:
    Ref<T> _target;
    // A reference to the row, which must therefore outlive the property. The tables below are at
    // namespace scope and do.
    const Access<T>& _access;
};

// Reading takes the material in use, whichever that is, and a write goes to the drawable's own
// material. Just reading a value thus doesn't ask for an own material.
class MaterialNumber : public NodeProperty {
public:
    MaterialNumber(Drawable* target, std::string_view name) : _target(target), _name(name) {}
    float Get() const override { return _target ? _target->MaterialInUse()->GetFloat(_name) : 0; }
    void Set(float value) override {
        if (_target) _target->OwnMaterial()->SetFloat(_name, value);
    }
    bool IsGone() const override { return !_target; }

private:
    Ref<Drawable> _target;
    PropertyName _name;
};

// The axis is a template argument, so each instance is a plain function that fits Access::Set. The
// position is read and written back whole, which leaves the other two coordinates as they were and
// lets separate tracks drive x and y.
template <float Vec3::*Axis>
void MoveAxis(Node& node, float value) {
    Vec3 position = node.Position();
    position.*Axis = value;
    node.SetPosition(position);
}
template <float Vec3::*Axis>
void ScaleAxis(Node& node, float value) {
    Vec3 scale = node.Scale();
    scale.*Axis = value;
    node.SetScale(scale);
}
// Makes the row for one channel of a class that has GetColor and SetColor. The other three
// channels are kept, so a track for alpha doesn't disturb one for red.
template <class T, float Color::*Part>
Access<T> ColorPart(std::string_view name) {
    return {name, [](const T& t) { return t.GetColor().*Part; },
            [](T& t, float value) {
                Color color = t.GetColor();
                color.*Part = value;
                t.SetColor(color);
            }};
}

const Access<Node> OfNode[] = {
    {"x", [](const Node& n) { return n.Position().x; }, &MoveAxis<&Vec3::x>},
    {"y", [](const Node& n) { return n.Position().y; }, &MoveAxis<&Vec3::y>},
    {"z", [](const Node& n) { return n.Position().z; }, &MoveAxis<&Vec3::z>},
    {"angle", [](const Node& n) { return n.Euler().z; },
     [](Node& n, float v) {
         // Writing the angle also sets the other two Euler angles to 0.
         n.SetEuler({0, 0, v});
     }},
    {"scale", [](const Node& n) { return n.Scale().x; }, [](Node& n, float v) { n.SetScale(v); }},
    {"scaleX", [](const Node& n) { return n.Scale().x; }, &ScaleAxis<&Vec3::x>},
    {"scaleY", [](const Node& n) { return n.Scale().y; }, &ScaleAxis<&Vec3::y>},
    {"active", [](const Node& n) { return n.ActiveSelf() ? 1.0f : 0.0f; },
     [](Node& n, float v) {
         // Above 0.5 is on, and 0.5 itself is off. SetActive is called on a change alone, so a
         // clip that writes 1 in every frame doesn't switch the node on again each time.
         if (n.ActiveSelf() != (v > 0.5f)) n.SetActive(v > 0.5f);
     }},
};
const Access<Rectangle> OfRectangle[] = {
    {"width", [](const Rectangle& r) { return r.Size().x; }, [](Rectangle& r, float v) { r.SetWidth(v); }},
    {"height", [](const Rectangle& r) { return r.Size().y; }, [](Rectangle& r, float v) { r.SetHeight(v); }},
};
const Access<CanvasGroup> OfGroup[] = {
    {"alpha", [](const CanvasGroup& g) { return g.Alpha(); }, [](CanvasGroup& g, float v) { g.SetAlpha(v); }},
};
template <class T>
const Access<T> OfColor[] = {ColorPart<T, &Color::a>("alpha"), ColorPart<T, &Color::r>("red"),
                             ColorPart<T, &Color::g>("green"), ColorPart<T, &Color::b>("blue")};
const Access<Image> OfImage[] = {
    {"fill", [](const Image& i) { return i.FillAmount(); }, [](Image& i, float v) { i.SetFillAmount(v); }},
};

// A null target gives null just as an unknown name does, so Find can pass on whatever component
// lookup returns without a check.
template <class T, size_t Count>
std::unique_ptr<NodeProperty> Look(T* target, const Access<T> (&table)[Count], std::string_view name) {
    if (!target) return nullptr;
    for (const Access<T>& access : table) {
        if (access.Name == name) return std::make_unique<PropertyOf<T>>(target, access);
    }
    return nullptr;
}

}  // namespace

std::unique_ptr<NodeProperty> NodeProperty::Find(Node* node, std::string_view name) {
    constexpr std::string_view OfMaterial = "material.";
    // This prefix settles the matter: without a drawable the result is null and the tables aren't
    // tried. For "material._Name" the material is asked for "_Name"; whether it has such a value
    // isn't checked here.
    if (name.starts_with(OfMaterial)) {
        auto* drawable = node->Get<Drawable>();
        if (!drawable) return nullptr;
        return std::make_unique<MaterialNumber>(drawable, name.substr(OfMaterial.size()));
    }
    std::unique_ptr<NodeProperty> found = Look(node, OfNode, name);
    if (!found) found = Look(node->GetRectangle(), OfRectangle, name);
    // The order decides who gets a name that is in several tables. "alpha" goes to the group, then
    // the graphic, then the sprite, while "red" on a node with a group still reaches its graphic.
    if (!found) found = Look(node->Get<CanvasGroup>(), OfGroup, name);
    if (!found) found = Look(node->Get<Graphic>(), OfColor<Graphic>, name);
    if (!found) found = Look(node->Get<SpriteRenderer>(), OfColor<SpriteRenderer>, name);
    if (!found) found = Look(node->Get<Image>(), OfImage, name);
    return found;
}

}  // namespace vellicor::engine
