#pragma once

#include "engine/Component.h"

namespace vellicor::engine {

struct DrawingBranch;
class DrawingList;

// A component that affects what is drawn and how: either something visible, or a canvas, group or mask that applies to
// everything below it.
class DrawingPart : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<DrawingPart, Component>(); }

    // The renderer calls these while it builds its list. First every part on a node may change the state of the branch,
    // and then the visible ones add themselves.
    virtual void OpenBranch(DrawingBranch& branch, DrawingList& list) {}
    virtual void Join(const DrawingBranch& branch, DrawingList& list) {}

    ~DrawingPart() override;
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    // Makes the renderer rebuild its list before it next draws.
    void MarkOrderChanged();

private:
    friend class DrawingList;
    bool _isListed = false;
};

}  // namespace vellicor::engine
