#pragma once

#include <vector>

#include "engine/ui/LayoutElement.h"

namespace vellicor::engine {

// Sizes and places whatever asked for it, and tells rectangles that were resized. Runs twice a frame, and costs nothing
// when nothing was marked.
class Layout {
public:
    // The node's wishes or its group have changed: the outermost group that this may concern is arranged again in this
    // frame's layout step.
    void Mark(Node* node);
    // Arranges everything from `root` down at once, also while it is inactive.
    void RebuildNow(Node* root);
    // Brings forward what is marked around or below the node, for those who read or set places before the layout step.
    void Finish(Node* node);

    // What the elements on a node ask for together; no value is below 0, and no preferred size below the minimum.
    static LayoutSize SizeOf(const Node* node, Axis axis);
    static float PreferredWidth(const Node* node) { return SizeOf(node, Axis::Horizontal).Preferred; }
    static float PreferredHeight(const Node* node) { return SizeOf(node, Axis::Vertical).Preferred; }
    // Whether a group counts the child: active, with a rectangle, and not ignoring the layout.
    static bool Counts(const Node* child);

    void Run();

    // From the tree: children came, went, changed places or activity; a child's rectangle was resized.
    void ChildrenChanged(Node* parent) { Mark(parent); }
    void ChildResized(Node* child);

private:
    void Collect(Node* node);
    void Measure(size_t from, void (ILayoutElement::*step)());
    void Arrange(size_t from, void (ILayoutGroup::*step)());

    std::vector<Ref<Node>> _marked, _batch;
    std::vector<Node*> _walk;  // parents first; a rebuild within a rebuild goes on top
    const Node* _arranging = nullptr;
};

}  // namespace vellicor::engine
