/*
 * Turns requests for layout into rebuilds of whole subtrees. A mark climbs from the changed node
 * to the outermost group connected to it, and waits in a list until `Run` drains it or `Finish`
 * picks it out. A rebuild collects the subtree once and goes over it four times: backwards to
 * measure, forwards to arrange, first for widths and then for heights, so that a height can depend
 * on a final width. The collected nodes lie on a shared stack, which lets a step start another
 * rebuild.
 */
#include "engine/ui/Layout.h"

#include <algorithm>

#include "engine/Application.h"
#include "engine/Hooks.h"
#include "engine/Log.h"

namespace vellicor::engine {

namespace {

// The enabled components of a node that play a part in the layout. Their node needn't be active, so that what isn't
// shown yet can be measured.
template <class Call>
void EachElement(const Node* node, Call call) {
    for (size_t i = 0; i < node->Components().size(); ++i) {  // may grow meanwhile
        Component* component = node->Components()[i].get();
        // This is a conversion function held by the type, null for components that are no layout
        // element.
        auto* as = component->Type().AsLayoutElement;
        if (as && component->Enabled() && !component->IsDestroyed()) call(*as(component));
    }
}

template <class Call>
void EachGroup(const Node* node, Call call) {
    for (size_t i = 0; i < node->Components().size(); ++i) {
        Component* component = node->Components()[i].get();
        auto* as = component->Type().AsLayoutGroup;
        if (as && component->Enabled() && !component->IsDestroyed()) call(*as(component));
    }
}

// With `forChildren` false an enabled group of either kind counts, also one that only sizes its
// own rectangle. With true it must place its children.
bool HasGroup(const Node* node, bool forChildren) {
    bool found = false;
    EachGroup(node, [&](ILayoutGroup& group) { found |= !forChildren || group.ArrangesChildren(); });
    return found;
}

// The strongest word on one of the sizes.
struct Wish {
    float Value = 0;
    int Priority = 0;
    bool Set = false;

    void Hear(float value, int priority) {
        // Negative means unset and is dropped. After 50 at priority 0, a 30 at priority 1 replaces
        // it, and then a 40 at priority 1 wins the tie by being larger.
        if (value < 0 || (Set && (priority < Priority || (priority == Priority && value <= Value)))) return;
        *this = {value, priority, true};
    }
};

}  // namespace

LayoutSize Layout::SizeOf(const Node* node, Axis axis) {
    Wish min, preferred, flexible;
    EachElement(node, [&](const ILayoutElement& element) {
        LayoutSize size = element.GetLayoutSize(axis);
        int priority = element.LayoutPriority();
        min.Hear(size.Min, priority);
        preferred.Hear(size.Preferred, priority);
        flexible.Hear(size.Flexible, priority);
    });
    // What nobody set stays 0. A minimum of 80 without a preferred size gives 80 for both.
    return {min.Value, std::max(min.Value, preferred.Value), flexible.Value};
}

bool Layout::Counts(const Node* child) {
    if (!child->ActiveSelf() || child->IsDestroyed() || !child->GetRectangle()) return false;
    bool ignores = false;
    EachElement(child, [&](const ILayoutElement& element) { ignores |= element.IgnoresLayout(); });
    return !ignores;
}

void Layout::Mark(Node* node) {
    if (!node->Active()) return;  // becoming active marks it
    Node* root = HasGroup(node, false) ? node : nullptr;
    // The climb ends at the first parent that doesn't place its children, since a new size below
    // has no effect on the layout above it. Without a group at the node or its parent, nothing is
    // marked.
    for (Node* parent = node->Parent(); parent && HasGroup(parent, true); parent = parent->Parent()) root = parent;
    if (root && std::ranges::find(_marked, root, &Ref<Node>::Get) == _marked.end()) _marked.push_back(root);
}

void Layout::ChildResized(Node* child) {
    // While a group places its children, their new sizes are its own doing. Marking it for them
    // would ask for another rebuild after each one that resized something.
    if (child->Parent() != _arranging && Counts(child)) Mark(child->Parent());
}

void Layout::Collect(Node* node) {
    bool takesPart = std::ranges::any_of(node->Components(), [](const auto& component) {
        return component->Type().AsLayoutElement || component->Type().AsLayoutGroup;
    });
    // Pushing before descending puts parents ahead of their children, which both passes rely on.
    if (takesPart && node->GetRectangle()) _walk.push_back(node);
    for (const auto& child : node->Children()) {
        if (child->ActiveSelf() && !child->IsDestroyed()) Collect(child.get());
    }
}

void Layout::Measure(size_t from, void (ILayoutElement::*step)()) {
    // Counting down visits children first and stops at `from`, because the entries below it belong
    // to an outer rebuild.
    for (size_t i = _walk.size(); i-- > from;) {
        EachElement(_walk[i], [&](ILayoutElement& element) { Contain([&] { (element.*step)(); }); });
    }
}

void Layout::Arrange(size_t from, void (ILayoutGroup::*step)()) {
    for (size_t i = from; i < _walk.size(); ++i) {
        // First the own size, then the children within it.
        for (bool children : {false, true}) {
            EachGroup(_walk[i], [&](ILayoutGroup& group) {
                if (group.ArrangesChildren() != children) return;
                // The former value is put back afterwards, as a step may run a nested rebuild that
                // sets its own.
                const Node* outer = std::exchange(_arranging, children ? _walk[i] : nullptr);
                Contain([&] { (group.*step)(); });
                _arranging = outer;
            });
        }
    }
}

void Layout::RebuildNow(Node* root) {
    size_t from = _walk.size();
    Collect(root);
    Measure(from, &ILayoutElement::MeasureWidth);
    Arrange(from, &ILayoutGroup::ArrangeWidth);
    Measure(from, &ILayoutElement::MeasureHeight);
    Arrange(from, &ILayoutGroup::ArrangeHeight);
    _walk.resize(from);
}

void Layout::Finish(Node* node) {
    for (size_t i = 0; i < _marked.size();) {
        Ref<Node> root = _marked[i];
        // Marks in other branches stay for the next `Run`. The index moves on only here, since
        // erasing brings the next mark to the same place.
        if (root && !root->IsInside(node) && !node->IsInside(root.Get())) {
            ++i;
            continue;
        }
        // The mark goes before the rebuild, which may add new ones. Those land at the end, and the
        // loop still reaches them.
        _marked.erase(_marked.begin() + static_cast<ptrdiff_t>(i));
        if (root && root->Active()) RebuildNow(root.Get());
    }
}

// Arranging resizes rectangles, and what hears of that may ask for more.
void Layout::Run() {
    Hooks& hooks = App().GetHooks();
    // Pending resize calls come first, because they may mark more nodes.
    hooks.RunResized();
    for (int rounds = 0; !_marked.empty(); ++rounds) {
        // Two layouts that keep resizing each other would never settle, so the remaining marks are
        // dropped after 100 rounds.
        if (rounds == 100) {
            LogError("layouts keep changing each other at " + (_marked[0] ? _marked[0]->Path() : "a lost node"));
            _marked.clear();
            return;
        }
        // Marks made during the rebuilds go into the other, empty list, so the loop's iterators
        // stay valid and the new marks wait for the next round.
        std::swap(_marked, _batch);
        for (const Ref<Node>& node : _batch) {
            if (node && node->Active()) RebuildNow(node.Get());
        }
        _batch.clear();
        hooks.RunResized();
    }
}

}  // namespace vellicor::engine
