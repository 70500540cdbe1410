/*
 * Holds a tree of nodes: a parent owns its children and components, and they point back to it with
 * plain pointers. World places are cached and worked out on demand, after MarkMoved has marked a
 * branch. Activity flows down the same tree, and its hooks run once the whole branch is updated.
 * Destroy marks a branch at once but leaves hooks and removal to Hooks, so counts and searches
 * here skip destroyed children. A copy is built in two passes, objects first and fields second.
 */
#include "engine/Node.h"

#include <algorithm>
#include <unordered_map>

#include "engine/Application.h"
#include "engine/AssignFields.h"
#include "engine/Hooks.h"
#include "engine/Rectangle.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "engine/drawing/Renderer.h"
#include "engine/ui/Layout.h"

namespace vellicor::engine {

std::shared_ptr<Node> Node::Make(std::string name) {
    auto node = std::make_shared<Node>();
    node->_name = std::move(name);
    return node;
}

Node::~Node() {
    // Someone else may still hold a component or child; its pointer back must not dangle.
    for (const auto& component : _components) component->_node = nullptr;
    for (const auto& child : _children) child->_parent = nullptr;
}

void Node::SetLayer(int layer, bool wholeTree) {
    _layer = layer;
    if (!wholeTree) return;
    for (const auto& child : _children) child->SetLayer(layer, true);
}

// ---- Tree ----

Node* Node::Parent() const {
    // Nodes at the top of a scene hang under its root, but answer null here. Code that walks the
    // real tree uses _parent.
    return _parent && !_parent->_isSceneRoot ? _parent : nullptr;
}

int Node::ChildCount() const {
    return static_cast<int>(std::ranges::count_if(_children, [](const auto& child) { return !child->IsDestroyed(); }));
}

Node* Node::Child(int index) const {
    for (const auto& child : _children) {
        // index counts down on living children alone: of a living, a destroyed and a living one,
        // index 1 finds the third. A negative index matches none and throws.
        if (!child->IsDestroyed() && index-- == 0) return child.get();
    }
    throw std::out_of_range("no such child of " + Path());
}

Node* Node::AddChild(std::string name) {
    auto child = Make(std::move(name));
    child->_layer = _layer;
    return Adopt(std::move(child));
}

Node* Node::Adopt(std::shared_ptr<Node> node) {
    Node* adopted = node.get();
    // The node must have left its old parent already. The new one is set first, because the calls
    // below read it.
    adopted->_parent = this;
    _children.push_back(std::move(node));
    if (adopted->_rectangle) adopted->_rectangle->ParentChanged(true);
    adopted->MarkMoved();
    adopted->RefreshActive();
    ChildrenChanged();
    return adopted;
}

void Node::ChildrenChanged() {
    if (_active) App().GetRenderer().MarkOrderChanged();
    if (_hasLayoutGroup) App().GetLayout().ChildrenChanged(this);
}

std::shared_ptr<Node> Node::Detach() {
    // The parent may be the last owner, so the node is held before it is erased. _active stays as
    // it was, so a move between two active parents runs no activation hooks.
    auto self = Shared(this);
    if (_parent) {
        std::erase(_parent->_children, self);
        _parent->ChildrenChanged();
    }
    _parent = nullptr;
    return self;
}

void Node::SetParent(Node* parent, bool keepWorldPlace) {
    Node* target = parent ? parent : App().GetScenes().Root();
    if (target == _parent || IsDestroyed()) return;  // what is destroyed ends where it is
    if (target->IsInside(this)) throw std::logic_error("a node can't hang inside itself: " + Path());
    // Read before Detach, after which these would no longer count the old parent.
    Transform3 world = World();
    Quat rotation = WorldRotation();
    Vec3 scale = WorldScale();
    std::shared_ptr<Node> self = Detach();
    if (keepWorldPlace) {
        Vec3 outer = target->WorldScale();
        // World scale 4 under an outer scale of 2 gives 2. Under an outer scale of 0, the world
        // scale is taken over as it is.
        auto divide = [](float a, float b) { return b == 0 ? a : a / b; };
        _rotation = target->WorldRotation().Inverse() * rotation;
        _scale = {divide(scale.x, outer.x), divide(scale.y, outer.y), divide(scale.z, outer.z)};
        self->_parent = target;  // so that a rectangle finds its new anchors
        SetPosition(target->ToLocal(world.origin));
    }
    target->Adopt(std::move(self));
    if (_active) App().GetLayout().Mark(this);  // what the old parent decided may be its own now
}

int Node::SiblingIndex() const {
    int index = 0;
    if (!_parent) return index;
    for (const auto& sibling : _parent->_children) {
        if (sibling.get() == this) return index;
        if (!sibling->IsDestroyed()) ++index;
    }
    return index;
}

void Node::SetSiblingIndex(int index) {
    if (!_parent) return;
    auto& siblings = _parent->_children;
    auto self = Shared(this);
    // Taken out first, so that index counts the others. A negative index goes last, as does one
    // past the end. With A, a destroyed one and B, index 1 reaches 0 after A, and the node lands
    // right behind it.
    std::erase(siblings, self);
    auto place = siblings.begin();
    if (index < 0) place = siblings.end();
    for (; index > 0 && place != siblings.end(); ++place) index -= !(*place)->IsDestroyed();
    siblings.insert(place, std::move(self));
    _parent->ChildrenChanged();
}

bool Node::IsInside(const Node* ancestor) const {
    // A node counts as inside itself, which is how SetParent refuses a node as its own parent.
    for (const Node* node = this; node; node = node->_parent) {
        if (node == ancestor) return true;
    }
    return false;
}

Node* Node::Find(std::string_view path) const {
    size_t slash = path.find('/');
    std::string_view first = path.substr(0, slash);
    for (const auto& child : _children) {
        if (child->IsDestroyed() || child->_name != first) continue;
        // Names may repeat: if the first "a" has no "b", the path "a/b" is tried in the next "a".
        Node* found = slash == std::string_view::npos ? child.get() : child->Find(path.substr(slash + 1));
        if (found) return found;
    }
    return nullptr;
}

std::string Node::Path() const {
    Node* parent = Parent();
    return parent ? parent->Path() + "/" + _name : _name;
}

// ---- Life ----

void Node::SetActive(bool active) {
    if (_activeSelf == active) return;
    _activeSelf = active;
    RefreshActive();
    if (_parent) _parent->ChildrenChanged();
}

// First the whole tree knows whether it is active, then the hooks run, over components that may go away meanwhile.
void Node::RefreshActive() {
    // Without a parent, just a scene's root can be active; a detached branch gets its state when
    // it is adopted.
    bool parentActive = _parent ? _parent->_active : _isSceneRoot;
    std::vector<std::shared_ptr<Component>> changed;
    CollectActivation(parentActive, changed);
    for (const auto& component : changed) {
        // A hook that ran before may have destroyed or removed this one; the list's shared_ptr
        // keeps it readable.
        if (component->_node && !component->IsDestroyed()) {
            if (!component->_node->_active) component->StopRoutines();
            component->RefreshRunning();
        }
    }
}

void Node::CollectActivation(bool parentActive, std::vector<std::shared_ptr<Component>>& changed) {
    bool active = parentActive && _activeSelf && !IsDestroyed();
    // Nothing below changes if this node doesn't, since children look no further than their
    // parent's _active.
    if (active == _active) return;
    _active = active;
    changed.insert(changed.end(), _components.begin(), _components.end());
    for (const auto& child : _children) child->CollectActivation(active, changed);
}

void Node::EndLives() {
    EndLife();
    for (const auto& component : _components) component->EndLife();
    for (const auto& child : _children) child->EndLives();
}

void Node::Destroy() {
    if (IsDestroyed()) return;
    // The whole branch counts as destroyed from here on, while its destroy hooks and removal wait
    // for RunDestructions.
    EndLives();
    if (_parent) _parent->ChildrenChanged();
    App().GetHooks().WaitForDestruction(shared_from_this());
}

void Node::DestroyNow() {
    if (!_parent) return;
    EndLives();
    RunDestroyHooks();
    App().GetHooks().KeepUntilFrameEnd(Detach());
}

void Node::RunDestroyHooks() {
    _active = false;
    // Walks copies, since a hook may add or remove components and children.
    for (const auto& component : std::vector(_components)) component->RunDestroyed();
    for (const auto& child : std::vector(_children)) child->RunDestroyHooks();
}

Component* Node::Add(const ComponentType& type) {
    if (!type.Make) throw std::logic_error(type.Class->name + " can't be added: it is abstract");
    if (type.Class == &ClassOf<Rectangle>() && _rectangle) return _rectangle;
    std::shared_ptr<Component> component = type.Make();
    component->_node = this;
    component->_type = &type;
    if (auto* rectangle = dynamic_cast<Rectangle*>(component.get())) {
        // What had a place keeps it.
        Vec3 position = Position();
        // Position() was read before this line, because it answers from the rectangle once there
        // is one. A place of (100, 50) with the anchor point at (80, 50) becomes an offset of (20,
        // 0).
        _rectangle = rectangle;
        if (_parent) rectangle->_anchoredPosition = position.XY() - rectangle->AnchorPoint();
        MarkMoved();
    }
    _components.push_back(component);
    _hasLayoutGroup |= type.AsLayoutGroup != nullptr;
    if (_active) component->RefreshRunning();
    return component.get();
}

// ---- Copies ----

namespace {

using Copies = std::unordered_map<const Object*, Object*>;

void CopyTree(const Node& from, Node& to, Copies& copies) {
    to.SetName(from.Name());
    to.SetLayer(from.Layer());
    to.SetActive(from.ActiveSelf());
    to.SetRotation(from.Rotation());
    to.SetScale(from.Scale());
    to.SetPosition(from.Position());
    copies[&from] = &to;
    for (const auto& component : from.Components()) {
        // Its fields wait for the second pass, since they may refer to objects that aren't copied
        // yet.
        if (!component->IsDestroyed()) copies[component.get()] = to.Add(component->Type());
    }
    for (const auto& child : from.Children()) {
        if (!child->IsDestroyed()) CopyTree(*child, *to.AddChild(), copies);
    }
}

// Leads a copied value's references to the copies of what they meant, and gives it records of its own.
void Remap(const ValueType& type, void* value, const Copies& copies);

void RemapFields(const ClassInfo& info, void* object, const Copies& copies) {
    for (const Field& field : info.fields) Remap(field.type(), field.In(object), copies);
}

void CopyFields(const ClassInfo& info, const void* from, void* to, const Copies& copies) {
    // After this the copy still refers to the original's objects; RemapFields then leads it over.
    AssignFields(info, to, from);
    RemapFields(info, to, copies);
}

// A record that a component holds by pointer belongs to it; assets are shared.
void CopyRecord(const ValueType& type, void* pointer, const Copies& copies) {
    void* record = type.get(pointer);
    if (!record || !type.describedClass || type.describedClass().Is(ClassOf<Asset>())) return;
    if (!type.setShared) {
        RemapFields(type.describedClass(), record, copies);
    } else if (!type.setObject) {
        std::shared_ptr<void> copy = type.describedClass().make();
        CopyFields(type.describedClass(), record, copy.get(), copies);
        type.setShared(pointer, copy);
    } else if (Object* object = type.object(pointer)) {
        // The object may be of a class derived from the declared one. Copying it as the declared
        // class would lose the rest.
        const ClassInfo* info = App().GetAssets().Registry().ClassOfObject(*object, type.describedClass());
        if (!info) return;
        std::shared_ptr<Object> copy = info->makeObject();
        CopyFields(*info, info->fromObject(object), info->fromObject(copy.get()), copies);
        type.setObject(pointer, copy.get());
    }
}

void Remap(const ValueType& type, void* value, const Copies& copies) {
    switch (type.kind) {
        case ValueKind::Reference: {
            auto copy = copies.find(type.object(value));
            // What lies outside the copied branch isn't in the map and stays shared: a copied
            // button refers to its own label, but to the same camera.
            if (copy != copies.end()) type.setObject(value, copy->second);
            break;
        }
        case ValueKind::Class:
            RemapFields(type.describedClass(), value, copies);
            break;
        case ValueKind::List: {
            const ValueType& element = type.element();
            // Elements of these kinds are left as they were assigned, so the list needs no walk.
            // This relies on the order in ValueKind.
            if (element.kind < ValueKind::Class || element.kind == ValueKind::Text) break;
            auto* item = static_cast<char*>(type.data(value));
            for (size_t i = 0; i < type.count(value); ++i) Remap(element, item + i * element.size, copies);
            break;
        }
        case ValueKind::Map:
            // Values alone are led over; keys stay as they are, so the cast doesn't upset the
            // map's lookup.
            type.each(value,
                      [&](const void*, const void* item) { Remap(type.element(), const_cast<void*>(item), copies); });
            break;
        case ValueKind::Pointer:
            CopyRecord(type, value, copies);
            break;
        default:
            break;
    }
}

}  // namespace

std::shared_ptr<Node> Node::CopyDetached() const {
    std::shared_ptr<Node> copy = Make();
    Copies copies;
    CopyTree(*this, *copy, copies);
    for (const auto& [original, target] : copies) {
        auto* from = dynamic_cast<const Component*>(original);
        if (!from) continue;
        const ClassInfo& info = *from->Type().Class;
        // Fields are found from the address of the described class, which may differ from that of
        // its Object.
        void* to = info.fromObject(target);
        void* source = info.fromObject(const_cast<Object*>(original));
        CopyFields(info, source, to, copies);
    }
    return copy;
}

Node* Node::Copy(Node* parent) const {
    // Adopt is what can switch the copy on, so its fields are filled in before activation hooks
    // run.
    return (parent ? parent : App().GetScenes().Root())->Adopt(CopyDetached());
}

// ---- Transform ----

Vec3 Node::Position() const {
    if (!_rectangle) return _position;
    Vec2 place = _rectangle->AnchorPoint() + _rectangle->_anchoredPosition;
    return {place.x, place.y, _position.z};
}

void Node::SetPosition(Vec3 position) {
    if (_rectangle) _rectangle->_anchoredPosition = position.XY() - _rectangle->AnchorPoint();
    // Kept for a rectangle too, as its z comes from here.
    _position = position;
    MarkMoved();
}

void Node::SetRotation(const Quat& rotation) {
    if (rotation == _rotation) return;
    _rotation = rotation;
    MarkMoved();
}

void Node::SetScale(Vec3 scale) {
    if (scale == _scale) return;
    _scale = scale;
    MarkMoved();
}

// A node that has moved has moved all below it, so a marked branch needs no second walk.
void Node::MarkMoved() const {
    // World() updates a parent before its child, so no unmarked node hangs below a marked one.
    if (_moved) return;
    _moved = true;
    for (const auto& child : _children) child->MarkMoved();
    if (Application* application = Application::Running()) application->MarkChanged();
}

const Transform3& Node::World() const {
    if (_moved) {
        Transform3 local = Transform3::Of(Position(), _rotation, _scale);
        _world = _parent ? _parent->World() * local : local;
        _moved = false;
        // Rises when World() is next asked for, not at the moment the node moves.
        ++_placeVersion;
    }
    return _world;
}

void Node::SetWorldPosition(Vec3 position) {
    SetPosition(_parent ? _parent->ToLocal(position) : position);
}

Quat Node::WorldRotation() const {
    return _parent ? _parent->WorldRotation() * _rotation : _rotation;
}

void Node::SetWorldRotation(const Quat& rotation) {
    // Under a parent turned by 30 degrees around z, 90 in the world is 60 here.
    SetRotation(_parent ? _parent->WorldRotation().Inverse() * rotation : rotation);
}

Vec3 Node::WorldScale() const {
    // Multiplies axis by axis and ignores rotation: a child of scale 1, turned by 90 degrees under
    // a parent of scale (2, 1), gets (2, 1), though its right axis has length 1 in World().
    return _parent ? _parent->WorldScale() * _scale : _scale;
}

}  // namespace vellicor::engine
