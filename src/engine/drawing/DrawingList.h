#pragma once

#include <cstdint>
#include <initializer_list>
#include <vector>

#include "engine/drawing/Drawable.h"

namespace vellicor::engine {

class Canvas;
class CanvasGroup;
class Graphic;
class Mask;
class Node;
class RectangleMask;
class SpriteMask;

// The state that a branch of the tree inherits. Groups, clips and masks are indices into the list's vectors, or -1.
struct DrawingBranch {
    Canvas* Root = nullptr;
    int Layer = 0, Order = 0;  // of the canvas that sorts the branch
    int Group = -1, Clip = -1, Mask = -1;
    int OwnMask = -1;  // of the node itself: holds for its children
};

// Lists everything in the scene that is drawn, in drawing order. It is rebuilt only when that order may have changed,
// not when something moves, fades or changes its look.
class DrawingList {
public:
    struct Item {
        int64_t Key;  // sorting layer, then order
        int Place;    // in the tree
        Drawable* What;
        Node* Where;
        Canvas* Root;
        int Group, Clip, Mask;
        MaskInteraction Interaction;
    };
    struct Group {
        CanvasGroup* What;
        int Parent;
        float Alpha;  // with the parents'
    };
    struct Clip {
        RectangleMask* What;
        int Parent;
    };
    struct StencilMask {
        Mask* What;
        Graphic* Shape;
        int Parent, Depth;  // the outermost has depth 1
        int Clip;
    };

    void Build(std::initializer_list<Node*> roots);
    void RefreshGroups();

    void Add(Drawable* what, const DrawingBranch& branch, int layer, int order, MaskInteraction interaction);
    void AddSpriteMask(SpriteMask* mask) { SpriteMasks.push_back(mask); }
    int AddGroup(CanvasGroup* group, int parent);
    int AddClip(RectangleMask* clip, int parent);
    int AddMask(Mask* mask, Graphic* shape, const DrawingBranch& branch);

    std::vector<Item> Items;
    std::vector<Group> Groups;
    std::vector<Clip> Clips;
    std::vector<StencilMask> Masks;
    std::vector<SpriteMask*> SpriteMasks;

private:
    void Walk(Node* node, DrawingBranch branch);
};

}  // namespace vellicor::engine
