#pragma once

#include "engine/Component.h"

namespace vellicor::engine {

struct DrawingBranch;
class DrawingList;

// A component that has a say in what is drawn and how: things that are seen, and canvases, groups and masks that rule
// over all below them.
class DrawingPart : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<DrawingPart, Component>(); }

    // For the renderer, when it lists what there is to draw: first everything on a node may change what holds for its
    // branch, then what is seen joins the list.
    virtual void OpenBranch(DrawingBranch& branch, DrawingList& list) {}
    virtual void Join(const DrawingBranch& branch, DrawingList& list) {}

    ~DrawingPart() override;
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    // The list is made anew before the next drawing.
    void MarkOrderChanged();

private:
    friend class DrawingList;
    bool _isListed = false;
};

}  // namespace vellicor::engine
