/*
 * Flattens the node trees into one sorted list of drawables, each with indices of the group, clip
 * and mask that apply to it. Walk goes from parent to child with its own copy of the branch, so
 * nothing leaks to siblings. Build leaves every group's alpha at 1, so RefreshGroups must run
 * before alphas are read.
 */
#include "engine/drawing/DrawingList.h"

#include <algorithm>

#include "engine/Node.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Graphic.h"
#include "engine/drawing/Mask.h"

namespace vellicor::engine {

void DrawingList::Build(std::initializer_list<Node*> roots) {
    Items.clear();
    Groups.clear();
    Clips.clear();
    Masks.clear();
    SpriteMasks.clear();
    for (Node* root : roots) Walk(root, {});
    // Place breaks ties between equal keys, as this sort is not stable: children come after their
    // parents and so lie on top.
    std::ranges::sort(Items,
                      [](const Item& a, const Item& b) { return a.Key != b.Key ? a.Key < b.Key : a.Place < b.Place; });
    for (size_t i = 0; i < Items.size(); ++i) Items[i].What->_depth = static_cast<int>(i);
}

void DrawingList::Walk(Node* node, DrawingBranch branch) {
    if (!node->Active()) return;
    const auto& components = node->Components();
    bool seen = false;
    for (const auto& component : components) {
        if (!component->Type().Draws || !component->IsActive()) continue;
        seen = true;
        auto* part = static_cast<DrawingPart*>(component.get());
        part->_isListed = true;
        part->OpenBranch(branch, *this);
    }
    // Joining waits until all parts have opened the branch, so a group listed after a graphic on
    // the same node still applies to it.
    if (seen) {
        for (const auto& component : components) {
            if (!component->Type().Draws || !component->IsActive()) continue;
            static_cast<DrawingPart*>(component.get())->Join(branch, *this);
        }
    }
    // A mask cuts what is below it, not its own shape.
    if (branch.OwnMask >= 0) branch.Mask = branch.OwnMask;
    branch.OwnMask = -1;
    for (const auto& child : node->Children()) Walk(child.get(), branch);
}

void DrawingList::RefreshGroups() {
    for (Group& group : Groups) {
        // A parent is added before its children, so one forward pass is enough: 0.5 inside 0.5
        // gives 0.25.
        float outer = group.Parent >= 0 ? Groups[static_cast<size_t>(group.Parent)].Alpha : 1;
        group.Alpha = outer * group.What->Alpha();
    }
}

void DrawingList::Add(Drawable* what, const DrawingBranch& branch, int layer, int order, MaskInteraction interaction) {
    // Adding keeps negative orders in their layer: layer 1, order -1 gives 4294967295, just below
    // order 0 of layer 1 and above all of layer 0.
    int64_t key = (static_cast<int64_t>(layer) << 32) + order;
    Items.push_back({key, static_cast<int>(Items.size()), what, what->GetNode(), branch.Root, branch.Group, branch.Clip,
                     branch.Mask, interaction});
}

int DrawingList::AddGroup(CanvasGroup* group, int parent) {
    Groups.push_back({group, parent, 1});
    return static_cast<int>(Groups.size()) - 1;
}

int DrawingList::AddClip(RectangleMask* clip, int parent) {
    Clips.push_back({clip, parent});
    return static_cast<int>(Clips.size()) - 1;
}

int DrawingList::AddMask(Mask* mask, Graphic* shape, const DrawingBranch& branch) {
    int depth = branch.Mask >= 0 ? Masks[static_cast<size_t>(branch.Mask)].Depth + 1 : 1;
    Masks.push_back({mask, shape, branch.Mask, depth, branch.Clip});
    return static_cast<int>(Masks.size()) - 1;
}

}  // namespace vellicor::engine
