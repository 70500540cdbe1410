#pragma once

#include <vector>

#include "engine/ui/LayoutElement.h"

namespace vellicor::engine {

// Arranges the nodes that were marked, and calls OnResized for rectangles that changed. It runs twice a frame, and
// costs nothing if nothing was marked.
class Layout {
public:
    // Call this when a node's layout sizes or its group have changed. The outermost group that may be affected is
    // arranged again in this frame's layout step.
    void Mark(Node* node);
    // Arranges everything from `root` down at once, also while it is inactive.
    void RebuildNow(Node* root);
    // Arranges now whatever is marked around or below the node, for callers that need positions before the layout step.
    void Finish(Node* node);

    // Returns the combined sizes of a node's elements. No value is negative, and no preferred size is below the
    // minimum.
    static LayoutSize SizeOf(const Node* node, Axis axis);
    static float PreferredWidth(const Node* node) { return SizeOf(node, Axis::Horizontal).Preferred; }
    static float PreferredHeight(const Node* node) { return SizeOf(node, Axis::Vertical).Preferred; }
    // Returns true if a group arranges this child: it is active, has a rectangle and does not ignore the layout.
    static bool Counts(const Node* child);

    void Run();

    // The tree calls these when children are added, removed, reordered, switched on or off, or resized.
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
